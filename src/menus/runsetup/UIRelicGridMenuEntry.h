#pragma once

#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/E_Relic.h"

namespace N_game {

class RelicDefinition;

// One of the relics in the cabinet.
class UIRelicGridMenuEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicGridMenuEntry>&);

  void init();  // as the profile has it
  void highlight() { _animatorHighlight->play("relic-grid-entry-highlighted"); }
  void unhighlight() { _animatorHighlight->play("relic-grid-entry-normal"); }
  void triggerEvent();  // puts it on or off

  E_Relic getRelic() const { return _relic; }
  const RelicDefinition& getRelicDefinition() const;
  bool isLocked() const;
  bool getEquippedState() const { return _equipped; }

 private:
  void showEquipped();

  // Authored
  E_Relic _relic = E_Relic::EasyMode;
  engine::Ref<engine::TextRenderer> _icon;
  engine::Ref<engine::Animator> _animatorHighlight;
  engine::Ref<engine::Animator> _animatorRelicState;
  engine::Ref<engine::Animator> _animatorRelicEquipped;

  bool _equipped = false;
};

}  // namespace N_game
