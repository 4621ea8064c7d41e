#pragma once

#include <optional>
#include <string>

#include "engine/data/Math.h"

namespace N_game {

// What a developer may say on the command line. Players need none of it.
struct RunOptions {
  // Prints the help, or throws at a mistake; `isHelp` then says that there is nothing to run.
  RunOptions(int count, char** words);

  bool isHelp = false;
  std::optional<std::string> classes;  // to tell about: one, or all when empty
  std::string scene = "splashscreens";
  std::string run;    // begins with this run instead
  std::string test;   // with these switches
  std::string today;  // "2026-10-25"
  glm::ivec2 size{1280, 720};
  int frames = 0;  // 0: to the script's end
  std::string script;
  std::string picture;  // of the last frame
  std::string sound;    // recorded in this file
  std::string saves;
  int surveyedMaps = 0;
  std::string surveyedScreen;
  std::optional<std::string> laidOutLanguage;  // empty: English, a third longer
  std::string cardsFolder;                     // for pictures of all cards
  int simulatedRuns = 0;                       // of every hero and player
  int roundsToMeet = 0;                        // with every monster
  int presses = 0;                             // of somebody who presses anything
  int seed = 1;
  std::string board;   // simulated alone
  int world = 1;       // that it stands in
  std::string player;  // of the simulated ones; empty: both
  int atOnce = 0;      // simulated runs; 0: one for each core

  // At a show, a station keeps the records of all devices.
  bool isAtShow = false;
  std::string stationIp = "127.0.0.1";
  int stationPort = 7777;

  bool playsByItself() const {
    return presses + simulatedRuns + roundsToMeet + surveyedMaps > 0 || !surveyedScreen.empty() ||
           !cardsFolder.empty() || laidOutLanguage;
  }
  // Played by a script or by nobody, at a fixed pace, away from the player's files.
  bool isRehearsal() const {
    return frames > 0 || !script.empty() || !picture.empty() || !sound.empty();
  }
};

}  // namespace N_game
