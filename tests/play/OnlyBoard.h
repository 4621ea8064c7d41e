#pragma once

#include <fstream>
#include <regex>

#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "heroes/HeroModel.h"
#include "play/Player.h"

// A run that is played on one board only: for what a save brings back.

// The game's content, but every room has this board.
inline const std::filesystem::path& playOnlyOn(const std::string& board, ContentFolder& folder) {
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  const std::filesystem::path rooms = folder.path() / "definitions/rooms/rooms.json";
  std::stringstream text;
  text << std::ifstream(rooms).rdbuf();
  const std::regex boards(R"re("boardSceneIds": \[[^\]]*\])re");
  std::ofstream(rooms) << std::regex_replace(text.str(), boards,
                                             "\"boardSceneIds\": [\"" + board + "\"]");
  return folder.path();
}

// The hero waits in the ballista, in this round or a later one.
inline bool reachesRound(Player& player, int round = 0) {
  const bool isThere = player.wait([&] {
    player.readOn();
    return player.isIn<N_game::StatePlaying>() &&
           N_game::ObjectMan::getHeroModel()->isInBallista() &&
           N_game::Profile::singleton()->getCurrentRoundIndex() >= round;
  });
  player.bed->frames(60);  // it begins
  return isThere;
}

// From the title to the second board: the first is never saved.
inline bool reachesSavedBoard(Player& player) {
  if (!player.choose("Play") || !player.goesOnTo<N_game::StatePlaying>()) return false;
  player.defeatMonsters();
  return player.goesOnTo<N_game::StateMap>() && reachesRound(player);
}

// Down to the spikes, and up again to the ballista.
inline bool endsRound(Player& player) {
  const int round = N_game::Profile::singleton()->getCurrentRoundIndex();
  N_game::Game::singleton()->fireBall({54, 14, 0}, {0, -20, 0});
  return reachesRound(player, round + 1);
}

inline bool comesBack(Player& player) {
  player.restart();
  return player.choose("Continue") && reachesRound(player);
}
