#pragma once

#include <filesystem>
#include <functional>
#include <iosfwd>
#include <string>
#include <vector>

#include "engine/data/Math.h"

namespace engine {

class ScriptedHands;

// What a player does, written down by frame, so that the game can be driven without a screen:
//   30 click 640 360
//   40 key Enter
//   60 picture shot1.png
// Or told line by line while the game waits: then each frame counts from the line before.
class HandScript {
 public:
  static const char* const help;  // every command

  HandScript() = default;
  HandScript(const std::filesystem::path& file, int pictureHeight);  // throws on a mistake
  HandScript(std::istream& teller, int pictureHeight) : _teller(&teller), _height(pictureHeight) {}

  // While the script is being typed, waits for the next line once the last one is done. False when
  // there are no more.
  bool listen(int frame);
  bool isTold() const { return _teller; }
  int lastFrame() const;
  void perform(int frame, ScriptedHands& hands) const;
  std::vector<std::string> picturesOf(int frame) const;  // files to save when it has been drawn
  bool tellsPaceAt(int frame) const;
  bool tellsPace() const;  // ever
  bool tellsSceneAt(int frame) const;
  // Plays the line that waits for the player's turn now.
  void turnHasCome(int frame);

 private:
  struct Line {
    int frame = 0;
    std::function<void(ScriptedHands&)> act;
    std::string picture;
    bool tellsPace = false;
    bool tellsScene = false;
    bool waitsForTurn = false;
  };
  static Line read(const std::string& text, int pictureHeight);

  std::vector<Line> _lines;
  std::istream* _teller = nullptr;
  int _linesTold = 0;
  int _height = 0;
};

}  // namespace engine
