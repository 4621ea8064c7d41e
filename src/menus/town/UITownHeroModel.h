#pragma once

#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "monsters/targeting/EyeTracker.h"

namespace N_game {

class HeroModel;

// The hero of the run on the town's street, in what he has on.
class UITownHeroModel final : public engine::Component {
 public:
  static void describe(engine::Describe<UITownHeroModel>&);

  engine::Animator* getHeroAnimator() const { return _animator.get(); }
  void setEyeTrackers(engine::SceneObject* customTarget);  // none: as it was authored

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  void makeModel();
  void dress();
  std::vector<EyeTracker*> eyes() const { return object().getAllInChildren<EyeTracker>(true); }

  // Authored
  engine::Ref<engine::Animator> _animator;  // none: the hero of the run is made
  EyeTracker::E_Type _eyeTrackerType = EyeTracker::E_Type::INVALID;

  // Running
  engine::Ref<HeroModel> _heroModel;
  Subscriptions _events;
};

}  // namespace N_game
