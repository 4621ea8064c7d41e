#pragma once

#include <string>
#include <vector>

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

class BoardActor;
class PegPlaceholder;
class PegState;
struct PegCreatedData;

// Where a boss throws its potions: at the hero, or at a group of monsters as long as one of them is
// left.
class AlchemistTarget final : public engine::Component {
 public:
  static void describe(engine::Describe<AlchemistTarget>&);

  BoardActor* boardActor() const { return _boardActor.get(); }
  bool isHeroTarget() const { return _isHeroTarget; }
  bool hasValidMonsters() const;
  bool isActive() const { return _isHeroTarget || hasValidMonsters(); }

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onPegCreated(const PegCreatedData& creation);

  // Authored
  std::vector<engine::Ref<PegPlaceholder>> _watchedPegs;  // where the group stands
  bool _isHeroTarget = false;

  // Running
  engine::Ref<BoardActor> _boardActor;
  std::vector<std::string> _watchedPegIds;
  std::vector<engine::Ref<PegState>> _watchedPegStates;  // as many
  Subscriptions _events;
};

}  // namespace N_game
