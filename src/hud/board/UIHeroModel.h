#pragma once

#include "board/callouts/CalloutMan.h"

namespace N_game {

// The hero on the panel beside the board. It says where callouts about the hero's bars appear.
class UIHeroModel final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroModel>&);
  const engine::SceneObject& anchorOf(CalloutMan::E_ResourceBarType bar) const;
  engine::SceneObject* statusIconAnchor() const { return _statusIconAnchor.get(); }

 protected:
  void onCreated() override;

 private:
  engine::Ref<engine::SceneObject> _calloutAnchor;
  engine::Ref<engine::SceneObject> _statusIconAnchor;  // round which the signs of buffs stand
  engine::Ref<engine::SceneObject> _calloutAnchorHealthbar;
  engine::Ref<engine::SceneObject> _calloutAnchorManabar;
  engine::Ref<engine::SceneObject> _calloutAnchorXPbar;
};

}  // namespace N_game
