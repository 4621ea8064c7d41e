#include <benchmark/benchmark.h>

namespace {

#pragma GCC diagnostic ignored "-Wdeprecated-declarations"
using Csv = benchmark::CSVReporter;

// Each benchmark counts things of its own, and the table's head names them all: it is written last.
class CsvOfAll final : public Csv {
 public:
  void ReportRuns(const std::vector<Run>& runs) override {
    _runs.insert(_runs.end(), runs.begin(), runs.end());
  }
  void Finalize() override { Csv::ReportRuns(_runs); }

 private:
  std::vector<Run> _runs;
};

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
  CsvOfAll table;
  benchmark::BenchmarkReporter* reporter = benchmark::CreateDefaultDisplayReporter();
  if (dynamic_cast<Csv*>(reporter)) reporter = &table;
  benchmark::RunSpecifiedBenchmarks(reporter);
  benchmark::Shutdown();
}
