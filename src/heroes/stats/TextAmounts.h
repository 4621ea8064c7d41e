#pragma once

#include <string>
#include <utility>
#include <vector>

namespace N_game {

class Stat;

// Fills the figures into a text for players, so that none is ever typed. "^" stands for the amount
// that the text's owner names, "[thorns]" for the one of that name, "[gold%]" for it as a
// percentage. Of two by one name the last counts.
class TextAmounts {
 public:
  explicit TextAmounts(int level) : _level(level) {}

  void add(const std::vector<const Stat*>& stats);
  void add(std::string name, int amount) { add(std::move(name), static_cast<float>(amount)); }
  std::string fill(std::string text, const std::string& owner) const;
  std::string fillNames(std::string text) const;  // leaves "^" to others

 private:
  void add(std::string name, float amount) { _amounts.emplace_back(std::move(name), amount); }

  int _level;
  std::vector<std::pair<std::string, float>> _amounts;
};

}  // namespace N_game
