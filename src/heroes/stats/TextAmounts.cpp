#include "heroes/stats/TextAmounts.h"

#include "app/texts/StringProcessor.h"
#include "heroes/stats/Stat.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

std::string wholeNumber(float amount) { return std::to_string(static_cast<int>(amount)); }

}  // namespace

void TextAmounts::add(const std::vector<const Stat*>& stats) {
  for (const Stat* stat : stats) {
    if (stat->IDstring().empty()) continue;
    const bool isInVain = stat->type() == Stat::E_Type::MaxHealth && RuleMan::isHeroHealthSet();
    add(stat->IDstring(), isInVain ? 0 : stat->getNonFlooredValue(_level));
  }
}

std::string TextAmounts::fill(std::string text, const std::string& owner) const {
  std::string own = "-1";
  for (const auto& [name, value] : _amounts) {
    if (name == owner) own = wholeNumber(value);
  }
  return StringProcessor::fill(fillNames(std::move(text)), own);
}

std::string TextAmounts::fillNames(std::string text) const {
  for (auto amount = _amounts.rbegin(); amount != _amounts.rend(); ++amount) {
    const auto& [name, value] = *amount;
    text = StringProcessor::fill(std::move(text), wholeNumber(value), "[" + name + "]");
    text = StringProcessor::fill(std::move(text), wholeNumber(std::round(value * 100)),
                                 "[" + name + "%]");
  }
  return text;
}

}  // namespace N_game
