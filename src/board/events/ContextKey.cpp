#include "board/events/ContextKey.h"

#include <unordered_map>

#include "board/events/SpecialContextValue.h"
#include "engine/data/Value.h"

namespace N_game {

ContextKey::ContextKey(std::string_view text) {
  static std::unordered_map<std::string_view, std::unique_ptr<const Name>> names;
  const auto known = names.find(text);
  if (known != names.end()) {
    _name = known->second.get();
    return;
  }
  const SpecialContextValue* special = SpecialContextValue::find(text);
  const bool isPlain = !special && text.find('$') == std::string_view::npos;
  auto name = std::make_unique<const Name>(Name{std::string(text), special, isPlain});
  _name = name.get();
  names.emplace(_name->text, std::move(name));
}

void ContextKey::read(const engine::Value& from, engine::Reader&) { *this = from.asText(); }

}  // namespace N_game
