#include "run/dialogs/DialogFilter.h"

namespace N_game {
namespace {

// Whatever the player's language, the keys of the game are plain letters.
std::string lowered(std::string text) {
  for (char& letter : text) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return text;
}

}  // namespace

void DialogFilter::describe(engine::Describe<DialogFilter>& type) {
  type.required("key", &DialogFilter::key).field("optionalValue", &DialogFilter::optionalValue);
}

DialogFilter DialogFilter::parse(std::string_view text) {
  const std::size_t equals = text.find('=');
  if (equals == text.npos) return {std::string(text), {}};
  const std::string_view value = text.substr(equals + 1);
  return {std::string(text.substr(0, equals)), std::string(value.substr(0, value.find('=')))};
}

DialogFilter DialogFilter::normalized() const { return {lowered(key), lowered(optionalValue)}; }

}  // namespace N_game
