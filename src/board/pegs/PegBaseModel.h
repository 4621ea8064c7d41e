#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
}

namespace N_game {

struct ActorHealthModifiedData;

// What a peg stands on: it shakes, from the start again, whenever the peg is damaged.
class PegBaseModel final : public engine::Component {
 public:
  static void describe(engine::Describe<PegBaseModel>&);

  void setPegIndex(int pegIndex) { _pegIndex = pegIndex; }

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change);

  engine::Ref<engine::AnimationPlayer> _animation;  // its own when none is named
  int _pegIndex = -1;
  Subscriptions _events;
};

}  // namespace N_game
