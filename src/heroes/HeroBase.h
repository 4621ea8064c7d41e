#pragma once

#include "engine/objects/SceneObject.h"
#include "heroes/HeroState.h"

namespace N_game {

// The hero as an object of the scene. It stays with the profile from the run's start to its end.
class HeroBase final : public engine::Component {
 public:
  static HeroBase& createHero(const HeroDefinition& definition, const StartingHeroLoadout& loadout);
  static HeroBase& createHeroFromSave(const N_saveData::HeroSaveData& saved);
  void destroyHero() { object().destroy(); }

  HeroState& state() { return *_state; }

 protected:
  void onDestroyed() override;

 private:
  static HeroBase& make(const HeroDefinition& definition, std::unique_ptr<HeroState> state);

  std::unique_ptr<HeroState> _state;
};

}  // namespace N_game
