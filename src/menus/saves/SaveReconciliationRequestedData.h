#pragma once

#include <string>

namespace N_game {

// Two saves that differ, in words for the player. Names and dates come from outside.
struct SaveReconciliationRequestedData {
  std::string platformUserName;
  std::string entry1DeviceName;  // of the save that is here
  std::string entry1LastPlayedTime;
  std::string entry2DeviceName;  // of the other one
  std::string entry2LastPlayedTime;
  std::string entry2RelicsUnlocked;  // a number, or a text with tags
};

}  // namespace N_game
