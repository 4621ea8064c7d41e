#include "heroes/stats/TextAmounts.h"

#include "heroes/stats/Stat.h"

namespace N_game {
namespace {

void replaceAll(std::string& text, const std::string& what, const std::string& by) {
  for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size()) {
    text.replace(at, what.size(), by);
  }
}

std::string wholeNumber(float amount) { return std::to_string(static_cast<int>(amount)); }

}  // namespace

void TextAmounts::add(const std::vector<const Stat*>& stats) {
  for (const Stat* stat : stats) {
    if (!stat->IDstring().empty()) add(stat->IDstring(), stat->getNonFlooredValue(_level));
  }
}

std::string TextAmounts::fill(std::string text, const std::string& owner) const {
  std::string own = "-1";
  for (const auto& [name, value] : _amounts) {
    if (name == owner) own = wholeNumber(value);
  }
  text = fillNames(std::move(text));
  replaceAll(text, "^", own);
  return text;
}

std::string TextAmounts::fillNames(std::string text) const {
  for (auto amount = _amounts.rbegin(); amount != _amounts.rend(); ++amount) {
    const auto& [name, value] = *amount;
    replaceAll(text, "[" + name + "]", wholeNumber(value));
    replaceAll(text, "[" + name + "%]", wholeNumber(std::round(value * 100)));
  }
  return text;
}

}  // namespace N_game
