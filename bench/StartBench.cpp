#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "runtime/display/Painting.h"

#include <QDateTime>
#include <QDirIterator>
#include <QProcess>

#include <sys/resource.h>

#include <algorithm>
#include <array>
#include <functional>
#include <stdexcept>

namespace {

/// A screen that nobody sees.
class Screen {
public:
    Screen()
    {
        m_server.start("Xvfb", { "-displayfd", "1", "-screen", "0", "1920x1080x24" });
        if (!m_server.waitForReadyRead())
            throw std::runtime_error("Xvfb doesn't start");
        name = ':' + m_server.readAllStandardOutput().trimmed();
    }
    ~Screen()
    {
        m_server.kill();
        m_server.waitForFinished();
    }

    QString name;

private:
    QProcess m_server;
};

/// Of a process or a thread: the CPU time that it has taken, in seconds.
double timeOf(int who)
{
    rusage usage;
    getrusage(who, &usage);
    const auto seconds = [](const timeval& time) { return time.tv_sec + time.tv_usec / 1e6; };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

/// The CPU time that a program takes, from its start to its end, on a machine where it has run before.
double run(const QString& program, const QStringList& arguments, const QTemporaryDir& home = {})
{
    static const Screen screen;
    static const QTemporaryDir caches;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("DISPLAY", screen.name);
    environment.insert("QT_QPA_PLATFORM", "xcb");
    environment.insert("SDL_AUDIODRIVER", "dummy");
    environment.insert("XDG_DATA_HOME", home.path());
    environment.insert("XDG_CACHE_HOME", caches.path());
    environment.insert("VELMORA_APP_SECRET", Stadium::SECRET);

    const double before = timeOf(RUSAGE_CHILDREN);
    QProcess process;
    process.setProcessEnvironment(environment);
    process.start(program, arguments);
    if (!process.waitForFinished() || process.exitCode() != 0)
        throw std::runtime_error(program.toStdString() + ": " + process.readAllStandardError().toStdString());
    return timeOf(RUSAGE_CHILDREN) - before;
}

const Figure start = Figure::ofTimes(
    "from the start to the first picture", 3,
    [] { return run(GAME, { "--lastPicture=PreloaderProgressbar" }); }, [] { return run(EMPTY_WINDOW, {}); });

/// Somebody who has played before, with the backend that knows them.
struct KnownPlayer {
    KnownPlayer()
    {
        backend.start();
        run(GAME, arguments("--steps=enter; wait GuiModule/shop; wait 3000"), home);
        QDirIterator files(home.path(), { "*.png", "*.jpg" }, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext())
            pictures << files.next();
    }
    QStringList arguments(const QString& task) const
    {
        const auto baseUrl = QString::fromStdString(backend.baseUrl());
        return { task, "--baseUrl=" + baseUrl, "--graphUrl=" + baseUrl + "v2.1",
            "--apiBaseURL=" + QString::fromStdString(backend.apiBaseUrl()),
            "--store=" SOURCE_DIR "/localbackend/store.json" }; // else a message lies over the stadium
    }
    /// The time that the game takes until its player can do something, but for decoding the pictures that it
    /// has read by then.
    double start()
    {
        const auto longAgo = QDateTime::fromSecsSinceEpoch(0);
        for (const QString& picture : pictures) {
            QFile file(picture);
            file.open(QFile::ReadWrite);
            file.setFileTime(longAgo, QFile::FileAccessTime);
        }
        const double all = run(GAME, arguments("--lastPicture=GuiModule/shop"), home);
        const double before = timeOf(RUSAGE_THREAD);
        std::vector<QImage> decoded; // all are there at once, as in the game
        for (const QString& picture : pictures)
            if (QFileInfo(picture).lastRead() > longAgo)
                decoded.push_back(drawable(QImage(picture)));
        return all - (timeOf(RUSAGE_THREAD) - before);
    }

    const QTemporaryDir home;
    QStringList pictures; // that the game has stored
    LocalBackend backend { { .content = { BUILD_DIR "/content/server" }, .secret = Stadium::SECRET } };
};

/// Single starts differ by more than what is left up to the limit.
double middleOfFive(const std::function<double()>& start)
{
    std::array<double, 5> times;
    std::ranges::generate(times, start);
    std::ranges::sort(times);
    return times[2];
}

const Figure knownPlayer = Figure::ofTimes(
    "from the start to the own stadium", 4,
    [] {
        static auto& player = *new KnownPlayer;
        return middleOfFive([] { return player.start(); });
    },
    [] { return middleOfFive([] { return run(EMPTY_WINDOW, {}); }); });

} // namespace
