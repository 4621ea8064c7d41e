#include "autoplay/Simulation.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <map>
#include <numeric>
#include <sstream>
#include <thread>

#include "autoplay/Meeting.h"
#include "autoplay/SimulatedRun.h"
#include "engine/data/Content.h"
#include "engine/system/Log.h"

namespace N_game {
namespace {

constexpr int roundsOfPairs = 10;

struct Played {
  RunPlan plan;
  RunReport run;
};

// --- Many runs at once. A game is alone in its process, so each worker is one.

class Worker {
 public:
  // Plays every `step`th of the runs.
  Worker(const engine::Content& content, const std::vector<Played>& runs, std::size_t first,
         std::size_t step)
      : _first(first), _step(step) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe for a simulated player");
    std::fflush(stdout);
    _process = fork();
    if (_process < 0) throw std::runtime_error("no process for a simulated player");
    if (_process == 0) {
      close(ends[0]);
      play(content, runs, ends[1]);
      _exit(0);
    }
    close(ends[1]);
    _from = fdopen(ends[0], "r");
  }

  void collect(std::vector<Played>& runs) {
    std::string text;
    for (char part[4096]; const std::size_t size = std::fread(part, 1, sizeof(part), _from);) {
      text.append(part, size);
    }
    std::fclose(_from);
    waitpid(_process, nullptr, 0);
    std::istringstream in(text);
    for (std::size_t i = _first; i < runs.size(); i += _step) {
      RunReport run;
      if (run.read(in)) {
        runs[i].run = std::move(run);
      } else {
        runs[i].run.mistakes = {"the game crashed here or before"};
      }
    }
  }

 private:
  void play(const engine::Content& content, const std::vector<Played>& runs, int to) const {
    engine::log().setPrinting(false);
    for (std::size_t i = _first; i < runs.size(); i += _step) {
      std::ostringstream out;
      try {
        simulateRun(content, runs[i].plan).write(out);
      } catch (const std::exception& error) {
        RunReport run;
        run.mistakes = {error.what()};
        out.str("");
        run.write(out);
      }
      const std::string text = out.str();
      for (std::size_t done = 0; done < text.size();) {
        const ssize_t written = write(to, text.data() + done, text.size() - done);
        if (written <= 0) return;
        done += static_cast<std::size_t>(written);
      }
    }
  }

  std::size_t _first, _step;
  pid_t _process;
  std::FILE* _from = nullptr;
};

void playAll(const engine::Content& content, std::vector<Played>& runs) {
  const std::size_t count =
      std::clamp<std::size_t>(std::thread::hardware_concurrency(), 1, runs.size());
  std::vector<Worker> workers;
  workers.reserve(count);
  for (std::size_t i = 0; i < count; ++i) workers.emplace_back(content, runs, i, count);
  for (Worker& worker : workers) worker.collect(runs);
}

// --- What it says of them

using Counts = std::map<std::string, double>;

std::string largest(const Counts& counts, std::size_t howMany, double total) {
  std::vector<std::pair<double, std::string>> sorted;
  for (const auto& [name, count] : counts) sorted.push_back({-count, name});
  std::sort(sorted.begin(), sorted.end());
  std::string text;
  for (std::size_t i = 0; i < std::min(howMany, sorted.size()); ++i) {
    text += (i ? ", " : "") + sorted[i].second + " " +
            std::to_string(std::lround(-sorted[i].first * 100 / total)) + " %";
  }
  return text;
}

double average(double sum, std::size_t count) { return count ? sum / double(count) : 0; }

void tellPlayer(const std::vector<const Played*>& runs) {
  std::size_t boards = 0;
  double rounds = 0, flight = 0, gold = 0, level = 0, minutes = 0, skills = 0, lost = 0;
  int won = 0, worlds[4] = {};
  Counts felled, losses;
  for (const Played* played : runs) {
    const RunReport& run = played->run;
    boards += run.boards.size();
    for (const RunReport::Board& board : run.boards) {
      rounds += board.rounds;
      flight += board.flight;
    }
    gold += run.gold;
    level += run.level;
    minutes += run.seconds / 60;
    skills += run.skillsUsed;
    won += run.isWon;
    ++worlds[run.boards.empty() ? 0 : std::clamp(run.boards.back().world, 0, 3)];
    if (!run.isWon && !run.felledBy.empty()) ++felled[run.felledBy];
    for (const RunReport::Loss& loss : run.losses) {
      losses[loss.to] += loss.health;
      lost += loss.health;
    }
  }
  const std::size_t count = runs.size();
  const RunPlan& plan = runs.front()->plan;
  std::printf("%-8s %-8s  %5.1f %4d%4d%4d %4d  %6.1f %5.1f %6.1f %5.0f %5.1f %6.1f\n",
              engine::enumName(plan.hero).substr(3).c_str(), engine::enumName(plan.care).c_str(),
              average(double(boards), count), worlds[0], worlds[1], worlds[2] + worlds[3], won,
              average(rounds, boards), average(flight, std::size_t(rounds)),
              average(minutes, count), average(gold, count), average(level, count),
              average(skills, count));
  std::printf("    felled by %s\n    health went to %s\n",
              largest(felled, 5, double(count)).c_str(), largest(losses, 6, lost).c_str());
}

void tellPlayers(const std::vector<Played>& runs) {
  std::printf(
      "                   rooms  world reached      rounds  secs                           skills\n"
      "hero     player    a run    1   2   3  won  a room a shot minutes  gold level   used\n");
  std::map<std::pair<E_Hero, E_Care>, std::vector<const Played*>> groups;
  for (const Played& played : runs) groups[{played.plan.hero, played.plan.care}].push_back(&played);
  for (const auto& [who, group] : groups) tellPlayer(group);
}

void tellBoards(const std::vector<Played>& runs) {
  struct Sum {
    std::size_t count = 0;
    double rounds = 0, flight = 0;
    int most = 0;
    Counts boosts;
  };
  std::map<std::string, Sum> boards;
  for (const Played& played : runs) {
    for (const RunReport::Board& board : played.run.boards) {
      Sum& sum = boards[std::to_string(board.world + 1) + " " + board.room + " " + board.scene];
      ++sum.count;
      sum.rounds += board.rounds;
      sum.flight += board.flight;
      sum.most = std::max(sum.most, board.rounds);
      for (const std::string& boost : board.boosts) ++sum.boosts[boost];
    }
  }
  std::printf(
      "\nworld, room and board                    played  rounds  most  secs a shot  rested\n");
  for (const auto& [name, sum] : boards) {
    const double rests =
        std::accumulate(sum.boosts.begin(), sum.boosts.end(), 0.0,
                        [](double all, const auto& one) { return all + one.second; });
    std::printf("%-40s %6zu %7.1f %5d %12.1f %7.0f\n", name.c_str(), sum.count,
                average(sum.rounds, sum.count), sum.most,
                average(sum.flight, std::size_t(sum.rounds)), rests);
    for (const auto& [where, count] : sum.boosts)
      std::printf("    %2.0f %s\n", count, where.c_str());
  }
}

bool tellMistakes(const std::vector<Played>& runs) {
  std::map<std::string, int> mistakes;
  for (const Played& played : runs) {
    for (const std::string& mistake : played.run.mistakes) ++mistakes[mistake];
  }
  if (!mistakes.empty()) std::printf("\nMistakes of the game:\n");
  for (const auto& [text, count] : mistakes) std::printf("%4d  %s\n", count, text.c_str());
  return mistakes.empty();
}

// Apart from the rest, which a seed repeats to the letter
void tellTime(const std::vector<Played>& runs, std::chrono::steady_clock::time_point start) {
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  double played = 0, slowest = 0;
  for (const Played& one : runs) {
    played += one.run.seconds;
    slowest = std::max(slowest, one.run.slowestFrame);
  }
  std::fprintf(stderr, "\n%.0f minutes of play in %.0f seconds; the slowest frame of play took %.1f ms\n",
               played / 60, took.count(), slowest);
}

}  // namespace

bool simulate(const engine::Content& content, int runs, std::uint32_t seed,
              const std::string& board, int world) {
  std::vector<Played> all;
  for (int hero = 0; hero < static_cast<int>(E_Hero::EH_COUNT); ++hero) {
    for (const E_Care care : {E_Care::Careless, E_Care::Careful}) {
      for (int i = 0; i < runs; ++i) {
        all.push_back({{.hero = static_cast<E_Hero>(hero),
                        .care = care,
                        .seed = seed + static_cast<std::uint32_t>(i),
                        .board = board,
                        .world = world},
                       {}});
      }
    }
  }
  const auto start = std::chrono::steady_clock::now();
  playAll(content, all);
  tellPlayers(all);
  tellBoards(all);
  const bool isSound = tellMistakes(all);
  tellTime(all, start);
  return isSound;
}

bool meetEverybody(engine::Content& content, int rounds, std::uint32_t seed,
                   const std::string& only) {
  const auto plan = [&](std::string board, int howManyRounds) {
    const E_Care care = ++seed % 2 ? E_Care::Careless : E_Care::Careful;
    return Played{{.care = care, .seed = seed, .board = std::move(board), .rounds = howManyRounds},
                  {}};
  };
  std::vector<Played> all, pairs;
  for (const std::string& board : boardsOf(content)) all.push_back(plan(board, rounds));
  const std::vector<const PegDefinition*> cast = castOf(content);
  for (std::size_t i = 0; i < cast.size(); ++i) {
    all.push_back(plan(addMeeting(content, {cast[i], cast[i]}), rounds));
    for (std::size_t j = i + 1; j < cast.size(); ++j) {
      pairs.push_back(plan(addMeeting(content, {cast[i], cast[j]}), roundsOfPairs));
    }
  }
  for (std::vector<Played>* runs : {&all, &pairs}) {
    std::erase_if(
        *runs, [&](const Played& one) { return one.plan.board.find(only) == std::string::npos; });
  }
  const auto start = std::chrono::steady_clock::now();
  playAll(content, all);
  tellBoards(all);
  std::fflush(stdout);
  playAll(content, pairs);
  if (!only.empty()) tellBoards(pairs);
  all.insert(all.end(), pairs.begin(), pairs.end());
  const bool isSound = tellMistakes(all);
  tellTime(all, start);
  return isSound;
}

}  // namespace N_game
