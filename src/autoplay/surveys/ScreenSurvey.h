#pragma once

#include <string>
#include <vector>

namespace engine {
class Content;
}

namespace N_game {

// Opens a screen of the board and at once another one, closes what has come up, and plays on. Says
// what went wrong, or nothing.
struct ScreenPair {
  std::string first, second;
  int pause = 0;  // frames between the two
  bool isInFlight = false;
};
std::string tryScreens(const engine::Content& content, const ScreenPair& pair);

// Wins a board, opens this screen at each moment from the last blow to the way through a door, so
// many frames later, closes it and leaves the board. By keys alone.
struct ScreenAtEnd {
  std::string screen;
  int pause = 0;
};
std::string tryScreenAtEnd(const engine::Content& content, const ScreenAtEnd& one);

// What comes by itself in play: "Armor", "Skill", "Trinket", "Dialog".
void bringUpScreen(const std::string& screen);

// All pairs with this screen, or with any when there is none of that name.
std::vector<ScreenPair> screenPairs(const std::string& screen);

// For one screen, or for each when the player has none of that name.
std::vector<ScreenAtEnd> screensAtEnd(const std::string& screen);

// Tries all of these and tells of those that leave the play frozen or the player without hands.
bool surveyScreens(const engine::Content& content, const std::string& screen);

}  // namespace N_game
