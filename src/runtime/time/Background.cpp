/*
 * Gives work to Qt's thread pool and brings the outcome back as a queued event of the main thread.
 * `run` puts a job into the list and `finish` takes it out, so the bare pointer that the worker
 * holds stays valid in between.
 */
#include "runtime/time/Background.h"

#include "runtime/app/Errors.h"

#include <QCoreApplication>
#include <QThreadPool>
#include <QTimer>

namespace background {

namespace {

    /// Made and destroyed on the main thread; a worker only runs its work.
    struct Job {
        std::function<void()> work;
        Callback<> done;
        Lifetime lifetime;
        // Counts until `finish` has called `done`.
        Awaited awaited;
        std::exception_ptr error;
    };

    std::vector<std::unique_ptr<Job>>& jobs()
    {
        static auto& jobs = *new std::vector<std::unique_ptr<Job>>;
        return jobs;
    }

    void finish(const Job* finished)
    {
        const auto found = std::ranges::find(jobs(), finished, &std::unique_ptr<Job>::get);
        // Taken out of the list first, because `done` may start another job and so change the
        // list.
        const std::unique_ptr<Job> job = std::move(*found);
        jobs().erase(found);
        if (job->error)
            reportError("working in the background", job->error);
        guarded("receiving a result", [&] { job->done(); });
    }

} // namespace

int Awaited::s_count = 0;

void run(std::function<void()> work, const Callback<>& done, Lifetime lifetime)
{
    Job* job = jobs().emplace_back(new Job { std::move(work), done, lifetime }).get();
    QThreadPool::globalInstance()->start([job] {
        try {
            job->work();
        } catch (...) {
            job->error = std::current_exception();
        }
        QMetaObject::invokeMethod(
            qApp, [job] { finish(job); }, Qt::QueuedConnection);
    });
}

void endRun()
{
    // The jobs themselves stay, as a worker may still be using them.
    for (const auto& job : jobs())
        if (job->lifetime == Lifetime::Run)
            job->done = {};
}

void receive(int milliseconds)
{
    QCoreApplication::processEvents();
    if (Awaited::count() == 0)
        return;
    // Wakes the waiting event loop if nothing else does in time.
    QTimer::singleShot(milliseconds, Qt::PreciseTimer, [] {});
    QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

} // namespace background
