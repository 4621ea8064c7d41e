#pragma once

#include <string>
#include <vector>

#include "engine/data/Value.h"

namespace engine {
class Reader;
}

namespace N_game {

// Names scenes that are loaded later. One without a file is a mistake.
class SceneNames : public std::vector<std::string> {
 public:
  static constexpr auto told = "names of scenes";
  using std::vector<std::string>::vector;
  void read(const engine::Value& from, engine::Reader& reader);
  std::string text() const;  // as --classes and its like tell them
};

}  // namespace N_game
