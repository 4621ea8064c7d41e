#include "run/dialogs/DialogFilter.h"

#include "engine/data/Lowered.h"

namespace N_game {
// Backwards, since those that differ mostly begin alike.
bool isSameFilterText(std::string_view one, std::string_view other) {
  return std::equal(one.rbegin(), one.rend(), other.rbegin(), other.rend(),
                    [](char a, char b) { return engine::lowered(a) == engine::lowered(b); });
}

void DialogFilter::describe(engine::Describe<DialogFilter>& type) {
  type.required("key", &DialogFilter::key).field("optionalValue", &DialogFilter::optionalValue);
}

DialogFilter DialogFilter::parse(std::string_view text) {
  const std::size_t equals = text.find('=');
  if (equals == text.npos) return {std::string(text), {}};
  const std::string_view value = text.substr(equals + 1);
  return {std::string(text.substr(0, equals)), std::string(value.substr(0, value.find('=')))};
}

DialogFilter DialogFilter::normalized() const {
  return {engine::lowered(key), engine::lowered(optionalValue)};
}

bool DialogFilter::isAmong(const std::vector<DialogFilter>& normalized) const {
  return std::any_of(normalized.begin(), normalized.end(), [&](const DialogFilter& one) {
    return isSameFilterText(key, one.key) && isSameFilterText(optionalValue, one.optionalValue);
  });
}

}  // namespace N_game
