#pragma once

#include <cstdint>
#include <string>

#include "autoplay/RunReport.h"
#include "autoplay/players/AutoPlayer.h"
#include "heroes/E_Hero.h"

namespace engine {
class Content;
}

namespace N_game {
class GameForOneRun;
class RunParameters;
struct TestInfo;

struct RunPlan {
  E_Hero hero = E_Hero::EH_Warrior;
  E_Care care = E_Care::Careless;
  std::uint32_t seed = 1;
  std::string board;     // plays only this scene; empty: a whole run
  int world = 0;         // of that board
  int rounds = 0;        // on that board, anew with each hero in turn; 0: once, to its end
  double minutes = 1e9;  // of play, at most
  const TestInfo* gear = nullptr;  // besides the hero's own: what it equips, and relics
};

// The puzzle, challenge or rank that brings its own rules; none for all other runs and boards.
const RunParameters* givenRun(const engine::Content& content, const std::string& board,
                              const TestInfo& gear);

// Puzzles and challenges bring their own hero. An encore rank is for every hero, unless each hero
// has a version of it.
bool isFor(E_Hero hero, const RunParameters& run, const engine::Content& content);

// From the title into a new run, as somebody who knows the first steps already.
void openHeroes(GameForOneRun& game);
void setOutAs(E_Hero hero);

// Plays a run from the title to its end, in a game of its own without window, sound or files. The
// same plan always goes the same way.
RunReport simulateRun(const engine::Content& content, const RunPlan& plan);

}  // namespace N_game
