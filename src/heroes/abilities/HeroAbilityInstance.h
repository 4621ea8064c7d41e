#pragma once

#include "heroes/abilities/AbilityInstance.h"

namespace N_game {

// In one of the hero's two slots: the player's button starts it, and may end it.
class HeroAbilityInstance final : public AbilityInstance {
 public:
  using AbilityInstance::AbilityInstance;

  const char* getControlTrigger() const;
  bool canBeUsed() const { return owner() && canBeActivated(); }  // now
  void holdOnScreen(bool isHeld);             // the button on the screen works like the key
  int refusals() const { return _refusals; }  // how many presses led to nothing

 protected:
  void registerEventListeners() override;
  void additionalProcessing() override;
  bool isAbilityRequested() override;
  bool canBeActivated() const override;
  void activate() override;
  void refuse() override;
  void processPerformingState() override;
  bool shouldBeDeactivated() override;
  void deactivate(bool wasInterrupted) override;

 private:
  void onButtonHighlighted() { _mouseBlocked = true; }
  void onButtonNotHighlighted() { _mouseBlocked = false; }
  void onPresentationStarted() { _blockedByPresentation = true; }
  void onPresentationCompleted() { _blockedByPresentation = false; }
  bool isHeld() const;
  bool isRequestedByKey() const;
  bool isCovered() const;  // by a menu, so that nobody can aim
  bool isWindowOpen() const;
  bool isFarEnough() const;

  engine::Vec3 _begunAt{0};
  bool _mouseBlocked = false;  // the pointer is over a button of the screen
  bool _blockedByPresentation = false;
  bool _stillHeldFromLastCast = false;
  bool _isHeldOnScreen = false;
  bool _isPressedOnScreen = false;  // and not answered yet
  int _refusals = 0;
};

}  // namespace N_game
