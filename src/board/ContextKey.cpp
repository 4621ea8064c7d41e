#include "board/ContextKey.h"

#include <set>

#include "engine/data/Value.h"

namespace N_game {

ContextKey::ContextKey(std::string_view text) {
  static std::set<std::string, std::less<>> texts;
  const auto known = texts.find(text);
  _text = known == texts.end() ? &*texts.emplace(text).first : &*known;
}

void ContextKey::read(const engine::Value& from, engine::Reader&) { *this = from.asText(); }

}  // namespace N_game
