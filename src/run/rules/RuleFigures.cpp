#include "run/rules/RuleFigures.h"

#include <cmath>

#include "app/texts/StringProcessor.h"
#include "engine/objects/Template.h"
#include "heroes/buffs/BuffDefinition.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {
namespace {

// What a rule's field comes to: of a list of figures the largest, of another its length, of a range
// its start. None where there is nothing to count.
std::optional<float> figureOf(const RuleDefinition& rule, std::string_view name) {
  using engine::valueKind;
  const engine::Type::Field* field = engine::typeOf<RuleDefinition>().findField(name).field;
  if (!field) return std::nullopt;
  const void* value = reinterpret_cast<const std::byte*>(&rule) + field->offset;
  const auto is = [&]<class T>(const T*& typed) {
    typed = static_cast<const T*>(value);
    return field->kind == &valueKind<T>();
  };
  if (const float* number; is(number)) return *number;
  if (const int* number; is(number)) return static_cast<float>(*number);
  if (const std::vector<float>* list; is(list) && !list->empty()) {
    return *std::max_element(list->begin(), list->end());
  }
  if (const std::optional<Stat>* stat; is(stat) && *stat) return (*stat)->getValue(0);
  if (const engine::Vec2 * range; is(range)) return range->x;
  if (const RuleDefinition::List<BuffDefinition>* buffs; is(buffs)) {
    return static_cast<float>(buffs->size());
  }
  if (const RuleDefinition::List<engine::Template>* guests; is(guests)) {
    return static_cast<float>(guests->size());
  }
  return std::nullopt;
}

// Of the first rule that sets it.
std::optional<float> figureOf(const RuleFigures::Rules& rules, const std::string& name) {
  static const RuleDefinition unset;
  for (const RuleDefinition* rule : rules) {
    const auto figure = figureOf(*rule, name);
    if (figure != figureOf(unset, name)) return figure;
  }
  return std::nullopt;
}

}  // namespace

std::string RuleFigures::fill(std::string text, const Names& names, const Rules& rules,
                              float factor) {
  for (const std::string& name : names) {
    const float figure = figureOf(rules, name).value_or(0) * factor;
    StringProcessor::fillNext(text, StringProcessor::decimal(std::round(figure * 10) / 10));
  }
  return text;
}

void RuleFigures::check(const Names& names, const Rules& rules, const engine::Value& where) {
  for (const std::string& name : names) {
    if (!figureOf(rules, name)) where.fail("no rule has a figure \"" + name + "\" to tell");
  }
}

}  // namespace N_game
