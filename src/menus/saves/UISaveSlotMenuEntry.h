#pragma once

#include "engine/text/TextRenderer.h"

namespace N_game {

// One of the three profiles, as it is to be chosen from: what was reached in it, and when.
class UISaveSlotMenuEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UISaveSlotMenuEntry>&);

  int index() const { return _index; }
  void populateSlotInfo();

 private:
  int _index = 0;
  engine::Ref<engine::TextRenderer> _textSlotInfo;
  engine::Ref<engine::SceneObject> _textSlotEmpty;
  engine::Ref<engine::SceneObject> _activeHighlightGO;   // marks the one in use
  engine::Ref<engine::SceneObject> _deleteButtonPrompt;  // only what holds something is deleted
};

}  // namespace N_game
