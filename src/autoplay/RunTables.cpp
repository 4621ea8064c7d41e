#include "autoplay/RunTables.h"

#include <array>
#include <cstdio>
#include <map>

#include "run/profile/Profile.h"

namespace N_game {
namespace {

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
int percent(double part, std::size_t all) { return int(std::lround(average(part * 100, all))); }

// The value at a part of a sorted list: 0 is its beginning, 1 its end.
double quantile(const std::vector<double>& sorted, double part) {
  return sorted[std::size_t(part * double(sorted.size() - 1))];
}

bool isLost(const RunReport& run) { return !run.isWon && !run.felledBy.empty(); }

void tellPlayer(const std::vector<const PlayedRun*>& runs) {
  std::size_t boards = 0, won = 0;
  double rounds = 0, flight = 0, gold = 0, level = 0, minutes = 0, skills = 0, lost = 0, gained = 0;
  double minutesOfWon = 0;
  Counts felled, losses, gains;
  for (const PlayedRun* played : runs) {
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
    if (run.isWon) minutesOfWon += run.seconds / 60;
    if (isLost(run)) ++felled[run.felledBy];
    for (const auto& [by, amount] : run.losses) lost += amount, losses[by] += amount;
    for (const auto& [by, amount] : run.gains) gained += amount, gains[by] += amount;
  }
  const std::size_t count = runs.size();
  const RunPlan& plan = runs.front()->plan;
  std::printf("%-8s %-8s %5zu %4d %% %7.0f %7.0f %6.1f %6.1f %6.1f %6.0f %6.1f %7.1f\n",
              engine::enumName(plan.hero).substr(3).c_str(), engine::enumName(plan.care).c_str(),
              won, percent(double(won), count), average(minutesOfWon, won), average(minutes, count),
              average(double(boards), count), average(rounds, boards),
              average(flight, std::size_t(rounds)), average(gold, count), average(level, count),
              average(skills, count));
  if (!felled.empty()) {
    std::printf("    felled by %s\n", largest(felled, 5, double(count)).c_str());
  }
  std::printf("    %.0f health a board went to %s\n", average(lost, boards),
              largest(losses, 6, lost).c_str());
  std::printf("    %.0f came from %s\n", average(gained, boards),
              largest(gains, 6, gained).c_str());
}

// How far each hero comes
void tellActs(const std::vector<PlayedRun>& runs) {
  struct Sum {
    std::size_t runs = 0, won = 0;
    std::array<std::size_t, Profile::worldCount> ended{};
  };
  std::map<std::pair<E_Care, E_Hero>, Sum> players;
  for (const auto& [plan, run] : runs) {
    Sum& sum = players[{plan.care, plan.hero}];
    ++sum.runs;
    sum.won += run.isWon;
    if (isLost(run) && !run.boards.empty()) ++sum.ended[run.boards.back().world % sum.ended.size()];
  }
  std::printf("\nplayer   hero      runs   ended in act 1, 2, 3       won\n");
  for (const auto& [who, sum] : players) {
    std::printf("%-8s %-8s %5zu ", engine::enumName(who.first).c_str(),
                engine::enumName(who.second).substr(3).c_str(), sum.runs);
    for (const std::size_t ended : sum.ended) {
      std::printf(" %4d %%", percent(double(ended), sum.runs));
    }
    std::printf("      %4d %%\n", percent(double(sum.won), sum.runs));
  }
}

// Where runs end. Bosses have rows of their own, since some runs reach them after fewer boards.
void tellFloors(const std::vector<PlayedRun>& runs) {
  constexpr int bossFloor = 99;  // a row of its own behind all floors
  struct Sum {
    std::size_t reached = 0, ended = 0;
  };
  std::map<E_Care, std::size_t> players;
  std::map<std::tuple<int, int, std::string>, std::map<E_Care, Sum>> floors;
  for (const auto& [plan, run] : runs) {
    ++players[plan.care];
    std::map<int, int> boards;  // by world
    for (const RunReport::Board& board : run.boards) {
      const int floor = ++boards[board.world];
      Sum& sum = floors[{board.world, board.isBoss ? bossFloor : floor,
                         board.isBoss ? board.scene : ""}][plan.care];
      ++sum.reached;
      sum.ended += isLost(run) && &board == &run.boards.back();
    }
  }
  std::printf("\nworld, board or boss      ");
  for (const auto& [care, count] : players) {
    std::printf("  %s: reached   ended there", engine::enumName(care).c_str());
  }
  for (auto& [where, sums] : floors) {
    const auto& [world, floor, boss] = where;
    std::printf("\n%d %-24s", world + 1,
                boss.empty() ? std::to_string(floor).c_str() : boss.c_str());
    for (const auto& [care, count] : players) {
      const Sum& sum = sums[care];
      std::printf("%13zu %3d %% %6zu %3d %%", sum.reached, percent(double(sum.reached), count),
                  sum.ended, percent(double(sum.ended), sum.reached));
    }
  }
  std::printf("\n");
}

// How near each act came to ending the runs that got through it
void tellDanger(const std::vector<PlayedRun>& runs) {
  std::map<std::pair<E_Care, int>, std::vector<double>> acts;
  for (const auto& [plan, run] : runs) {
    std::map<int, double> least;
    for (const RunReport::Board& board : run.boards) {
      double& ofAct = least.try_emplace(board.world, 1).first->second;
      ofAct = std::min(ofAct, board.leastHealth);
    }
    for (const auto& [world, health] : least) {
      const bool isThrough = run.isWon || run.boards.back().world > world;
      if (isThrough) acts[{plan.care, world}].push_back(health);
    }
  }
  std::printf("\nleast health in an act        runs  1/4 had more   half   1/4 had less\n");
  for (auto& [act, health] : acts) {
    std::sort(health.rbegin(), health.rend());
    std::printf("%-8s act %d %20zu %11d %% %4d %% %12d %%\n", engine::enumName(act.first).c_str(),
                act.second + 1, health.size(), percent(quantile(health, 0.25), 1),
                percent(quantile(health, 0.5), 1), percent(quantile(health, 0.75), 1));
  }
}

// How much health a shot costs the hero, and what takes it: bumps, the spikes below and so on
void tellCosts(const std::vector<PlayedRun>& runs) {
  struct Sum {
    double shots = 0, health = 0;
    Counts costs;
  };
  std::map<std::pair<E_Care, int>, Sum> acts;
  for (const auto& [plan, run] : runs) {
    for (const RunReport::Board& board : run.boards) {
      Sum& sum = acts[{plan.care, board.world}];
      sum.shots += board.rounds;
      for (const auto& [by, amount] : board.costs) sum.health += amount, sum.costs[by] += amount;
    }
  }
  std::printf("\nhealth lost in a shot\n");
  for (const auto& [act, sum] : acts) {
    std::printf("%-8s act %d %6.1f  by %s\n", engine::enumName(act.first).c_str(), act.second + 1,
                average(sum.health, std::size_t(sum.shots)),
                largest(sum.costs, 5, sum.health).c_str());
  }
}

// What filled the longest waits between a door and the next aim
void tellLongWaits(const std::vector<PlayedRun>& runs) {
  constexpr std::size_t part = 10;
  std::vector<const RunReport::Board*> boards;
  for (const auto& [plan, run] : runs) {
    for (const RunReport::Board& board : run.boards) {
      if (board.untilNext > 0) boards.push_back(&board);
    }
  }
  std::ranges::sort(boards, std::greater(), &RunReport::Board::untilNext);
  const std::size_t count = boards.size() / part;
  std::vector<RunReport::Amount> sums;
  for (std::size_t i = 0; i < count; ++i) {
    for (const auto& [by, seconds] : boards[i]->waits) RunReport::add(sums, by, seconds);
  }
  std::ranges::sort(sums, std::greater(), &RunReport::Amount::amount);
  if (count) std::printf("\nSeconds of the longest waits for an aim, each\n");
  for (const auto& [by, seconds] : sums)
    std::printf("%5.1f  %s\n", average(seconds, count), by.c_str());
}

}  // namespace

void tellPlayers(const std::vector<PlayedRun>& runs) {
  std::printf(
      "                            minutes minutes boards  shots   secs                skills\n"
      "hero     player     won        won   a run  a run a board a shot   gold  level    used\n");
  std::map<std::pair<E_Hero, E_Care>, std::vector<const PlayedRun*>> groups;
  for (const PlayedRun& played : runs)
    groups[{played.plan.hero, played.plan.care}].push_back(&played);
  for (const auto& [who, group] : groups) tellPlayer(group);
}

void tellWay(const std::vector<PlayedRun>& runs) {
  tellActs(runs);
  tellFloors(runs);
  tellDanger(runs);
  tellCosts(runs);
}

void tellBoards(const std::vector<PlayedRun>& runs) {
  struct Sum {
    std::size_t count = 0, lost = 0;
    double rounds = 0, flight = 0;
    int most = 0;
    Counts boosts;
  };
  std::map<std::string, Sum> boards;
  for (const auto& [plan, run] : runs) {
    for (const RunReport::Board& board : run.boards) {
      Sum& sum = boards[std::to_string(board.world + 1) + " " + board.room + " " + board.scene];
      sum.lost += isLost(run) && &board == &run.boards.back();
      ++sum.count;
      sum.rounds += board.rounds;
      sum.flight += board.flight;
      sum.most = std::max(sum.most, board.rounds);
      for (const std::string& boost : board.boosts) ++sum.boosts[boost];
    }
  }
  std::printf(
      "\nworld, room, board                            played  lost  shots   most a shot\n");
  for (const auto& [name, sum] : boards) {
    std::printf("%-45s %6zu %3d %% %6.1f %6d %4.1f s\n", name.c_str(), sum.count,
                percent(double(sum.lost), sum.count), average(sum.rounds, sum.count), sum.most,
                average(sum.flight, std::size_t(sum.rounds)));
  }
  const bool hasRests =
      std::ranges::any_of(boards, [](const auto& one) { return !one.second.boosts.empty(); });
  if (hasRests) std::printf("\nWhere heroes came to rest\n");
  for (const auto& [name, sum] : boards) {
    for (const auto& [where, count] : sum.boosts) {
      std::printf("%3.0f  %s %s\n", count, name.c_str(), where.c_str());
    }
  }
}

void tellPace(const std::vector<PlayedRun>& runs) {
  constexpr double tooLong = 12;
  std::vector<double> flights, toDoors, untilNext;
  Counts longFlights;
  for (const auto& [plan, run] : runs) {
    for (const RunReport::Board& board : run.boards) {
      flights.insert(flights.end(), board.flights.begin(), board.flights.end());
      if (board.toDoor > 0) toDoors.push_back(board.toDoor);
      if (board.untilNext > 0) untilNext.push_back(board.untilNext);
      const auto isLong = [](double seconds) { return seconds > tooLong; };
      const auto count = std::ranges::count_if(board.flights, isLong);
      if (count) longFlights[board.scene] += double(count);
    }
  }
  const auto tell = [](const char* what, std::vector<double>& seconds) {
    if (seconds.empty()) return;
    std::sort(seconds.begin(), seconds.end());
    std::printf("%-28s %6zu %6.1f %6.1f %6.1f %6.1f\n", what, seconds.size(),
                quantile(seconds, 0.5), quantile(seconds, 0.9), quantile(seconds, 0.99),
                quantile(seconds, 1));
  };
  std::printf("\nseconds of                    count   half   9/10 99/100    all took no more\n");
  tell("a shot", flights);
  tell("the way to a door", toDoors);
  tell("from there to the next aim", untilNext);
  for (const auto& [board, count] : longFlights) {
    std::printf("%3.0f  took over %.0f s on %s\n", count, tooLong, board.c_str());
  }
  tellLongWaits(runs);
}

void tellLongFights(const std::vector<PlayedRun>& runs) {
  const char* title = "\nWho was left when a board took very many shots\n";
  for (const auto& [plan, run] : runs) {
    for (const RunReport::Board& board : run.boards) {
      if (board.longestLeft.empty()) continue;
      std::printf(
          "%s%d %s, %d shots, %s %s, seed %u: %s\n", std::exchange(title, ""), board.world + 1,
          board.scene.c_str(), board.rounds, engine::enumName(plan.care).c_str(),
          engine::enumName(plan.hero).substr(3).c_str(), plan.seed, board.longestLeft.c_str());
    }
  }
}

// Runs that come far have found more. So whatever is carried seems to win more often than the
// average run.
void tellCarried(const std::vector<PlayedRun>& runs) {
  struct Sum {
    std::size_t carried = 0, won = 0;
  };
  std::map<std::string, Sum> things;
  for (const auto& [plan, run] : runs) {
    for (const std::string& thing : run.carried) {
      ++things[thing].carried;
      things[thing].won += run.isWon;
    }
  }
  std::printf("\ncarried in a run                 runs   won\n");
  for (const auto& [thing, sum] : things) {
    std::printf("%-30s %6zu %5zu %3d %%\n", thing.c_str(), sum.carried, sum.won,
                percent(double(sum.won), sum.carried));
  }
}

// With the first run that met each, so that "--simulate 1 --seed" meets it again
bool tellMistakes(const std::vector<PlayedRun>& runs) {
  struct Mistake {
    int count = 0;
    std::string player;
  };
  std::map<std::string, Mistake> mistakes;
  for (const auto& [plan, run] : runs) {
    for (const std::string& text : run.mistakes) {
      Mistake& mistake = mistakes[text];
      if (mistake.count++ > 0) continue;
      mistake.player = engine::enumName(plan.care) + " " + engine::enumName(plan.hero) + ", seed " +
                       std::to_string(plan.seed);
    }
  }
  if (!mistakes.empty()) std::printf("\nMistakes of the game:\n");
  for (const auto& [text, mistake] : mistakes) {
    std::printf("%4d  %s (%s)\n", mistake.count, text.c_str(), mistake.player.c_str());
  }
  return mistakes.empty();
}

// Goes to stderr, since it is never the same twice. A seed repeats all other tables exactly.
void tellTime(const std::vector<PlayedRun>& runs, std::chrono::steady_clock::time_point start) {
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  double played = 0;
  std::vector<std::pair<double, std::string>> slowest;  // of each run
  for (const PlayedRun& one : runs) {
    played += one.run.seconds;
    slowest.push_back({one.run.slowestFrame, one.run.slowestMoment});
  }
  std::sort(slowest.rbegin(), slowest.rend());
  slowest.resize(std::min<std::size_t>(slowest.size(), 5));
  std::fflush(stdout);
  std::fprintf(stderr, "\n%.0f minutes of play in %.0f seconds; the slowest frames of play:\n",
               played / 60, took.count());
  for (const auto& [milliseconds, moment] : slowest) {
    std::fprintf(stderr, "%5.1f ms  %s\n", milliseconds, moment.c_str());
  }
}

}  // namespace N_game
