#pragma once

#include <string>
#include <string_view>

namespace engine {
class Reader;
class Value;
}  // namespace engine

namespace N_game {

// The name of a value on the board. Equal names share one text, so that comparing two is comparing
// addresses: triggers look up thousands of them in a round.
class ContextKey {
 public:
  ContextKey() : ContextKey(std::string_view()) {}
  ContextKey(std::string_view text);
  ContextKey(const char* text) : ContextKey(std::string_view(text)) {}
  ContextKey(const std::string& text) : ContextKey(std::string_view(text)) {}
  void read(const engine::Value& from, engine::Reader&);

  const std::string& text() const { return *_text; }
  bool isEmpty() const { return _text->empty(); }
  friend bool operator==(const ContextKey& a, const ContextKey& b) { return a._text == b._text; }

 private:
  const std::string* _text;
};

}  // namespace N_game
