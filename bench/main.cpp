/*
 * Runs the registered figures and checks that each stays within its limit: the median of the work
 * divided by the median of the bare work. Figures register two benchmarks and a promise while
 * static objects are built, before main begins. Without arguments the program starts itself once
 * for each promise, with a filter; such a child measures, prints the ratio, and reports a broken
 * promise through its exit code.
 */
#include "bench/Figure.h"

#include <QGuiApplication>
#include <QProcess>
#include <QRegularExpression>

#include <benchmark/benchmark.h>

#include <cstdio>
#include <map>

namespace {

constexpr auto BARE = " (bare)";
constexpr auto AMOUNT = "amount";

struct Promise {
    std::string name;
    double limit;
};

std::vector<Promise>& promises()
{
    // Inside a function, since figures in other files add to it during static initialization,
    // whose order across files isn't fixed.
    static std::vector<Promise> promises;
    return promises;
}

class Medians : public benchmark::ConsoleReporter {
public:
    void ReportRuns(const std::vector<Run>& runs) override
    {
        for (const Run& run : runs)
            if (run.aggregate_name == "median") {
                ConsoleReporter::ReportRuns({ run });
                const auto amount = run.counters.find(AMOUNT);
                // An amount goes before time. Otherwise an empty time type means the default, CPU
                // time; with manual time the "real" time is what the part itself returned.
                results[run.run_name.function_name] = amount != run.counters.end() ? amount->second.value
                    : run.run_name.time_type.empty()                               ? run.GetAdjustedCPUTime()
                                                     : run.GetAdjustedRealTime();
            }
    }

    std::map<std::string, double> results;
};

} // namespace

Figure::Figure(
    const char* name, double limit, std::function<void()> work, std::function<void()> bare, int measurements)
{
    const auto measure = [](std::function<void()> part) {
        return [part](benchmark::State& state) {
            for (auto _ : state)
                part();
        };
    };
    promises().push_back({ name, limit });
    for (const auto& [title, part] :
        { std::pair(std::string(name), work), { name + std::string(BARE), bare } })
        benchmark::RegisterBenchmark(title.c_str(), measure(part))
            ->Unit(benchmark::kMillisecond)
            ->Repetitions(measurements);
}

// The parts return seconds, which replace the time that the library would measure around them.
Figure Figure::ofTimes(
    const char* name, double limit, std::function<double()> work, std::function<double()> bare)
{
    const auto measure = [](const std::string& title, std::function<double()> part) {
        benchmark::RegisterBenchmark(title.c_str(),
            [part](benchmark::State& state) {
                for (auto _ : state)
                    state.SetIterationTime(part());
            })
            ->Unit(benchmark::kMillisecond)
            ->UseManualTime();
    };
    promises().push_back({ name, limit });
    measure(name, work);
    measure(std::string(name) + BARE, bare);
    return {};
}

// The value travels as a counter. Each iteration overwrites it, so there is just one, and the
// repetitions supply the median.
Figure Figure::ofAmounts(
    const char* name, double limit, std::function<double()> work, std::function<double()> bare)
{
    const auto measure = [](const std::string& title, std::function<double()> part) {
        benchmark::RegisterBenchmark(title.c_str(), [part](benchmark::State& state) {
            for (auto _ : state)
                state.counters[AMOUNT] = part();
        })->Iterations(1);
    };
    promises().push_back({ name, limit });
    measure(name, work);
    measure(std::string(name) + BARE, bare);
    return {};
}

/// Each figure in a process of its own, so that none changes the grounds that another one measures.
int measureAll(const QString& program)
{
    static const QRegularExpression special("[^\\w ]");
    int failures = 0;
    for (const auto& [name, limit] : promises()) {
        const QString pattern = QString::fromStdString(name).replace(special, ".");
        // The dots stand for the brackets of " (bare)". A slash may follow, because the library
        // appends settings such as "/manual_time" to a name. A child that crashes or can't start
        // counts as a failure too.
        failures += QProcess::execute(program, { "--benchmark_filter=^" + pattern + "( .bare.)?(/|$)" }) != 0;
    }
    return failures;
}

int main(int argc, char** argv)
{
    if (argc == 1)
        return measureAll(argv[0]);
    qputenv("QT_QPA_PLATFORM", "offscreen");
    std::vector<char*> arguments(argv, argv + argc);
    char repetitions[] = "--benchmark_repetitions=5";
    char interleaving[] = "--benchmark_enable_random_interleaving=true"; // other load meets both
    // Right behind the program's name, so that the same options given by the caller come later and
    // win. Without repetitions there would be no medians to compare.
    arguments.insert(arguments.begin() + 1, { repetitions, interleaving });
    int count = int(arguments.size());
    // Not counted: argv ends with a null pointer by convention.
    arguments.push_back(nullptr);
    benchmark::Initialize(&count, arguments.data());
    QGuiApplication application(count, arguments.data());

    Medians reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);

    bool kept = true;
    for (const auto& [name, limit] : promises()) {
        const auto work = reporter.results.find(name);
        const auto bare = reporter.results.find(name + BARE);
        if (work == reporter.results.end() || bare == reporter.results.end())
            continue; // filtered out
        const double ratio = work->second / bare->second;
        std::printf("%-50s %6.2f times the bare work, at most %g\n", name.c_str(), ratio, limit);
        kept = kept && ratio <= limit;
    }
    return kept ? 0 : 1;
}
