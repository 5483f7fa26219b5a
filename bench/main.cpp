#include <benchmark/benchmark.h>

#include <cstdio>
#include <fstream>
#include <string>

static std::string machine() {
    std::ifstream about("/proc/cpuinfo");
    for (std::string line; std::getline(about, line);)
        if (line.starts_with("model name")) return line.substr(line.find(':') + 2);
    return "unknown";
}

// Medians beside their limits. Another machine may take twice as long; what takes longer still fails the check.
class Medians : public benchmark::BenchmarkReporter {
  public:
    bool good = true;
    bool ReportContext(const Context& context) override {
        std::printf("%s, %d cores\n", machine().c_str(), context.cpu_info.num_cpus);
        return true;
    }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) {
                good = false;
                std::printf("%s: %s\n", run.run_name.function_name.c_str(), run.error_message.c_str());
            }
            if (run.aggregate_name != "median") continue;
            std::printf("%9.1f %s  %s", run.GetAdjustedRealTime(), benchmark::GetTimeUnitString(run.time_unit),
                        run.run_name.function_name.c_str());
            for (const auto& [name, value] : run.counters) std::printf(", %s %.0f", name.c_str(), value.value);
            std::printf("%s%s\n", run.report_label.empty() ? "" : ": ", run.report_label.c_str());
            const auto over = [&](const char* limit, double value) {
                const auto at = run.counters.find(limit);
                return at != run.counters.end() && value > 2 * at->second;
            };
            const auto memory = run.counters.find("megabytes");
            if (over("limit", run.GetAdjustedRealTime()) ||
                (memory != run.counters.end() && over("most", memory->second))) {
                good = false;
                std::printf("          far too much\n");
            }
        }
        std::fflush(stdout);
    }
};

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    Medians medians;
    benchmark::RunSpecifiedBenchmarks(&medians);
    return medians.good ? 0 : 1;
}
