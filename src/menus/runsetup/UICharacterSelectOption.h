#pragma once

#include "engine/animation/Animator.h"
#include "hud/hero/UIHeroModel.h"

namespace N_game {

class PlaySoundPoolHelper;

// A hero who waits to be chosen, and is glad when the run begins.
class UICharacterSelectOption final : public engine::Component {
 public:
  static void describe(engine::Describe<UICharacterSelectOption>&);

  void highlight(bool isHighlighted);  // steps into the light, or out of it
  void activate();
  void activationAnimationComplete();

  bool isSelectable() const { return _isSelectable; }
  void setSelectable(bool isSelectable) { _isSelectable = isSelectable; }

 protected:
  void onEnabled() override;
  void onFrame(float time) override;

 private:
  void setVolume(float volume) const;

  // Authored
  engine::Ref<UIHeroModel> _heroModel;
  engine::Ref<engine::Animator> _animator;  // "UI-char-select-hero-enter" and "-exit"
  engine::Ref<PlaySoundPoolHelper> _soundHelper;
  float _activationDuration = 1;  // seconds
  bool _isSelectable = true;

  // Running
  float _activationTime = 0;  // seconds left
  bool _isHighlighted = false;
  bool _isActive = false;
};

}  // namespace N_game
