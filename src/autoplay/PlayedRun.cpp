// Many runs at once. A game is alone in its process, so each worker is one.
#include "autoplay/PlayedRun.h"

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "engine/system/Log.h"

namespace N_game {
namespace {

// Shared by all workers: each that is done takes the number of the next run from it.
class SharedCounter {
 public:
  SharedCounter() {
    void* memory = mmap(nullptr, sizeof(std::atomic<std::size_t>), PROT_READ | PROT_WRITE,
                        MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::runtime_error("no memory for simulated players to share");
    _next = new (memory) std::atomic<std::size_t>(0);
  }
  ~SharedCounter() { munmap(_next, sizeof(*_next)); }
  SharedCounter(const SharedCounter&) = delete;

  std::size_t take() { return (*_next)++; }

 private:
  std::atomic<std::size_t>* _next;
};

class Worker {
 public:
  Worker(const engine::Content& content, const std::vector<PlayedRun>& runs, SharedCounter& next)
      : _reports(std::tmpfile()) {
    if (!_reports) throw std::runtime_error("no file for what a simulated player reports");
    std::fflush(stdout);
    _process = fork();
    if (_process < 0) throw std::runtime_error("no process for a simulated player");
    if (_process == 0) {
      play(content, runs, next);
      std::fflush(_reports);
      _exit(0);
    }
  }

  void collect(std::vector<PlayedRun>& runs) {
    waitpid(_process, nullptr, 0);
    std::rewind(_reports);
    std::string text;
    for (char part[4096]; const std::size_t size = std::fread(part, 1, sizeof(part), _reports);) {
      text.append(part, size);
    }
    std::fclose(_reports);
    std::istringstream in(text);
    RunReport run;
    for (std::size_t i = 0; in >> i && run.read(in);) runs[i].run = std::exchange(run, {});
  }

 private:
  void play(const engine::Content& content, const std::vector<PlayedRun>& runs,
            SharedCounter& next) const {
    engine::log().setPrinting(false);
    for (std::size_t i = next.take(); i < runs.size(); i = next.take()) {
      RunReport run;
      try {
        run = simulateRun(content, runs[i].plan);
      } catch (const std::exception& error) {
        run.mistakes = {error.what()};
      }
      std::ostringstream out;
      out << i << ' ';
      run.write(out);
      std::fputs(out.str().c_str(), _reports);
      std::fflush(_reports);  // the next run may crash this worker
    }
  }

  std::FILE* _reports;
  pid_t _process;
};

}  // namespace

void playAll(const engine::Content& content, std::vector<PlayedRun>& runs, int atOnce) {
  for (PlayedRun& played : runs) {
    played.run.mistakes = {"the game crashes on " +
                           (played.plan.board.empty() ? "a run" : played.plan.board) + ", seed " +
                           std::to_string(played.plan.seed)};  // unless its worker reports
  }
  const unsigned cores = std::max(std::thread::hardware_concurrency(), 1u);
  const std::size_t count = std::min<std::size_t>(atOnce > 0 ? atOnce : cores, runs.size());
  SharedCounter next;
  std::vector<Worker> workers;
  workers.reserve(count);
  for (std::size_t i = 0; i < count; ++i) workers.emplace_back(content, runs, next);
  for (Worker& worker : workers) worker.collect(runs);
}

}  // namespace N_game
