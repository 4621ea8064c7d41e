#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
}

namespace N_game {

// How the hero looks on the board: an animator with the hero's pictures below it.
class HeroModel final : public engine::Component {
 public:
  static void describe(engine::Describe<HeroModel>&);

  void loadIntoBallista();
  void startLaunchFromBallista();
  void finishLaunchFromBallista();
  bool isInBallista() const { return _isInBallista; }
  void startSpikeTrapReaction();
  void finishSpikeTrapReaction();
  void startCushionReaction();
  void finishCushionReaction();
  void process(float deltaSimTime);  // the board's clock moves it
  void setAnimatorTriggerFromAbility(const std::string& trigger);
  void setAnimatorBool(const std::string& name, bool value);
  void setWindup(bool isWindingUp);  // a monster is near

 protected:
  void onCreated() override;

 private:
  void setLayer(const char* layer);
  void setTrigger(const char* trigger);

  engine::Ref<engine::Animator> _animator;
  bool _isInBallista = false;
};

}  // namespace N_game
