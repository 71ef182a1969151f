#include "bench/Figure.h"

#include <QProcess>
#include <QTemporaryDir>

#include <sys/resource.h>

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

double timeOfEndedProcesses()
{
    rusage usage;
    getrusage(RUSAGE_CHILDREN, &usage);
    const auto seconds = [](const timeval& time) { return time.tv_sec + time.tv_usec / 1e6; };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

/// The CPU time that a program takes, from its start to its end.
double run(const QString& program, const QStringList& arguments)
{
    static const Screen screen;
    const QTemporaryDir home;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("DISPLAY", screen.name);
    environment.insert("QT_QPA_PLATFORM", "xcb");
    environment.insert("SDL_AUDIODRIVER", "dummy");
    environment.insert("XDG_DATA_HOME", home.path());

    const double before = timeOfEndedProcesses();
    QProcess process;
    process.setProcessEnvironment(environment);
    process.start(program, arguments);
    if (!process.waitForFinished() || process.exitCode() != 0)
        throw std::runtime_error(program.toStdString() + ": " + process.readAllStandardError().toStdString());
    return timeOfEndedProcesses() - before;
}

const Figure start = Figure::ofTimes(
    "from the start to the first picture", 3, [] { return run(GAME, { "--onePicture=true" }); },
    [] { return run(EMPTY_WINDOW, {}); });

} // namespace
