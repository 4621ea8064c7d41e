#pragma once

#include <string>
#include <string_view>

namespace engine {
class Reader;
class Value;
}  // namespace engine

namespace N_game {

struct SpecialContextValue;

// The name of a value on the board. Equal names share one text, so that comparing two is comparing
// addresses: triggers look up thousands of them in a round.
class ContextKey {
 public:
  ContextKey() : ContextKey(std::string_view()) {}
  ContextKey(std::string_view text);
  ContextKey(const char* text) : ContextKey(std::string_view(text)) {}
  ContextKey(const std::string& text) : ContextKey(std::string_view(text)) {}
  void read(const engine::Value& from, engine::Reader&);

  const std::string& text() const { return _name->text; }
  bool isEmpty() const { return _name->text.empty(); }
  // Most keys are plain: their values are stored under them as they are.
  bool isPlain() const { return _name->isPlain; }
  bool takesUniqueId() const { return !isPlain() && !specialValue(); }  // as in "CHILD$"
  // How the board computes the value of a special key; none for other keys.
  const SpecialContextValue* specialValue() const { return _name->specialValue; }
  friend bool operator==(const ContextKey& a, const ContextKey& b) { return a._name == b._name; }

 private:
  struct Name {
    std::string text;
    const SpecialContextValue* specialValue;
    bool isPlain;
  };
  const Name* _name;
};

}  // namespace N_game
