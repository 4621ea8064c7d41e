#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/Math.h"

namespace engine {

class ScriptedHands;

// What a player does, written down by frame, so that the game can be driven without a screen:
//   30 click 640 360
//   40 key Enter
//   60 picture shot1.png
class HandScript {
 public:
  static const char* const help;  // every command

  HandScript() = default;
  HandScript(const std::filesystem::path& file, int pictureHeight);  // throws on a mistake

  int lastFrame() const;
  void perform(int frame, ScriptedHands& hands) const;
  std::vector<std::string> picturesOf(int frame) const;  // files to save when it has been drawn
  bool tellsPaceAt(int frame) const;
  bool tellsPace() const;  // ever

 private:
  struct Line {
    int frame = 0;
    std::function<void(ScriptedHands&)> act;
    std::string picture;
    bool tellsPace = false;
  };
  static Line read(const std::string& text, int pictureHeight);

  std::vector<Line> _lines;
};

}  // namespace engine
