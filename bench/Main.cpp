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

// Google Benchmark 1.8 has given the field another name.
bool isBroken(const auto& run) {
  if constexpr (requires { run.error_occurred; }) {
    return run.error_occurred;
  } else {
    return run.skipped;
  }
}

// Passes everything on, and remembers whether something went wrong.
class Judge final : public benchmark::BenchmarkReporter {
 public:
  explicit Judge(BenchmarkReporter& table) : _table(table) {}
  bool ReportContext(const Context& context) override { return _table.ReportContext(context); }
  void ReportRuns(const std::vector<Run>& runs) override {
    _hasFailed |= std::ranges::any_of(runs, isBroken<Run>);
    _table.ReportRuns(runs);
  }
  void Finalize() override { _table.Finalize(); }
  bool hasFailed() const { return _hasFailed; }

 private:
  BenchmarkReporter& _table;
  bool _hasFailed = false;
};

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
  CsvOfAll table;
  benchmark::BenchmarkReporter* reporter = benchmark::CreateDefaultDisplayReporter();
  if (dynamic_cast<Csv*>(reporter)) reporter = &table;
  Judge judge(*reporter);
  benchmark::RunSpecifiedBenchmarks(&judge);
  benchmark::Shutdown();
  return judge.hasFailed() ? 1 : 0;
}
