#pragma once

#include "heroes/abilities/AbilityInstance.h"

namespace N_game {

struct AbilityUsedData;

// Of a monster or any other peg. Somebody asks for it: the round, the hero's flight or an action;
// it then waits until it may be used.
class MonsterAbilityInstance final : public AbilityInstance {
 public:
  using AbilityInstance::AbilityInstance;

  void requestAbilityUse() { _hasUseRequestPending |= !_ignoreIncomingRequests; }
  void setIgnoreRequests(bool ignore) override { _ignoreIncomingRequests = ignore; }

 protected:
  void registerEventListeners() override;
  bool isAbilityRequested() override;
  bool canBeActivated() const override;
  void activate() override;

 private:
  void dropRequest() { _hasUseRequestPending = false; }
  bool isModelIdle() const;
  void onAbilityUsed(const AbilityUsedData& use);

  bool _hasUseRequestPending = false;
  bool _ignoreIncomingRequests = false;
};

}  // namespace N_game
