#pragma once

#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/ui/PointerTarget.h"

namespace N_game {

// The tab of a hero: which one is chosen, and which is under the pointer.
class UICharacterSelectTab final : public engine::Component {
 public:
  static void describe(engine::Describe<UICharacterSelectTab>&);

  void setSelection(bool isSelected);
  void setHighlight(bool isHighlighted);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onMenuOpened() { setTakesPointer(false); }
  void onMenuClosed() { setTakesPointer(true); }
  void setTakesPointer(bool takesPointer) const {
    if (_image) _image->setEnabled(takesPointer);
  }

  engine::Ref<engine::Animator> _animator;  // "character-tab-selected", "-unselected", "-hover"
  engine::Ref<engine::PointerTarget> _image;
  bool _currentlySelected = false;
  Subscriptions _events;
};

}  // namespace N_game
