#pragma once

#include "app/texts/E_StringTable.h"
#include "engine/objects/Component.h"

namespace engine {
class TextRenderer;
}

namespace N_game {

// Fills the text beside it from a table, and again when the language or the device changes.
class StringTableUITextHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<StringTableUITextHelper>&);
  void populate();
  void setStringId(std::string id);

 protected:
  void onStart() override;
  void onEnabled() override;
  void onDisabled() override;

 private:
  std::string shownText() const;
  void checkText(const engine::Value& where) const;

  // Authored
  E_StringTable _table = E_StringTable::INVALID;  // none: the id is the text itself
  std::string _stringId;
  bool _populateOnEnable = true;
  bool _populateOnStart = false;
  bool _populateOnDeviceChange = true;
  bool _stripCarets = false;  // "^" marks the place of a number that this text goes without
  engine::Ref<engine::TextRenderer> _text;
};

}  // namespace N_game
