#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <string>
#include <vector>

static std::string machine() {
    std::ifstream about("/proc/cpuinfo");
    for (std::string line; std::getline(about, line);)
        if (line.starts_with("model name")) return line.substr(line.find(':') + 2);
    return "unknown";
}

// How many times slower this machine is at this moment than the one on which the limits were set. Measured with a fixed
// piece of work that resembles the game's: mixing two pictures and sorting.
static double slowness() {
    constexpr double there = 9;  // milliseconds of processor time that the same work took on the machine of the limits
    double best = 1e9;
    for (int round = 0; round < 5; ++round) {
        const std::clock_t begun = std::clock();
        std::vector<std::uint32_t> picture(1280 * 720), order(100'000);
        std::uint32_t seed = 1;
        for (int layer = 0; layer < 4; ++layer)
            for (std::uint32_t& pixel : picture)
                pixel = (pixel >> 1 & 0x7f7f7f) + ((seed = seed * 1664525 + 1013904223) >> 9);
        for (std::uint32_t& one : order) one = seed = seed * 1664525 + 1013904223;
        std::ranges::sort(order);
        benchmark::DoNotOptimize(picture.data());
        benchmark::DoNotOptimize(order.data());
        best = std::min(best, 1000.0 * static_cast<double>(std::clock() - begun) / CLOCKS_PER_SEC);
    }
    return std::max(1.0, best / there);
}

// The error message of a benchmark. Debian 12 and 13 have versions of the library that name this field differently.
template <class Run>
static const std::string& problem(const Run& run) {
    if constexpr (requires { run.skip_message; })
        return run.skip_message;
    else
        return run.error_message;
}

// Processor time, which other programs hardly change. Some benchmarks measure it themselves.
static double time_of(const benchmark::BenchmarkReporter::Run& run) {
    return run.run_name.time_type.empty() ? run.GetAdjustedCPUTime() : run.GetAdjustedRealTime();
}

// Prints the best time of each benchmark beside its limit. Times are corrected with slowness(), so that a slow or busy
// machine does not make a benchmark fail. Each limit is 2 to 2.5 times the usual time: chance does not reach it, but
// work that has become three times slower does.
class Times : public benchmark::BenchmarkReporter {
  public:
    bool good = true;
    bool ReportContext(const Context& context) override {
        std::printf("%s, %d cores\n", machine().c_str(), context.cpu_info.num_cpus);
        return true;
    }
    void ReportRuns(const std::vector<Run>& runs) override {
        if (runs.empty() || runs.front().run_type == Run::RT_Aggregate) return;
        const Run& best = *std::ranges::min_element(runs, {}, time_of);
        const char* name = best.run_name.function_name.c_str();
        if (!problem(best).empty()) {
            good = false;
            std::printf("%s: %s\n", name, problem(best).c_str());
            return;
        }
        std::printf("%9.1f %s  %s", time_of(best), benchmark::GetTimeUnitString(best.time_unit), name);
        for (const auto& [counter, value] : best.counters) std::printf(", %s %.4g", counter.c_str(), value.value);
        std::printf("%s%s\n", best.report_label.empty() ? "" : ": ", best.report_label.c_str());
        const auto over = [&](const char* limit, double value) {
            const auto at = best.counters.find(limit);
            return at != best.counters.end() && value > at->second;
        };
        const auto memory = best.counters.find("megabytes");
        const bool hungry = memory != best.counters.end() && over("most", memory->second);
        if (hungry || over("limit", time_of(best) / slowness())) {
            good = false;
            std::printf("          too much\n");
        }
        std::fflush(stdout);
    }
};

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    Times times;
    benchmark::RunSpecifiedBenchmarks(&times);
    return times.good ? 0 : 1;
}
