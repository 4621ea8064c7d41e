#pragma once

#include "monsters/hazards/PerchingController.h"

namespace N_game {

class Callout;
class PegDefinition;

// Drinks the board's potions, one sip a round, and is worth more with each. Whoever hits the bottle
// that it sits on knocks it off and gets the gold.
class PotionImpController final : public PerchingController {
 public:
  static constexpr E_State ES_Dead = E_State::ES_Agitated;  // knocked off, for good

  static void describe(engine::Describe<PotionImpController>&);

  void setSavedPerchIndex(int perchIndex, int impCountIndex, int drinkCounter);  // -1: none yet
  void setTargetPegIndex(int index) override;
  int currentGoldValue() const { return _currentGoldValue; }

 protected:
  void onStart() override;

 private:
  int choosePerch(int previousPerchIndex) const override;
  void beHit() override;
  bool isFinal(E_State state) const override;
  void turnToward(const engine::Vec3& velocity) override;
  void onPegTallyPublished() override;
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void triggerDrink();
  void setScaleAndPosOffset();
  void setCurrentGoldValue();

  // Authored
  const engine::Template* _potionStolenCallout = nullptr;
  std::vector<const PegDefinition*> _perchTargetPegDefinitions;
  std::vector<int> _impValuesPerPotionConsumed;  // by drinks; the last also for more
  float _startingScale = 1;
  float _scaleUpPerPotion = 0;
  float _scaleMax = 1;
  float _yOffsetPerPotion = 0;  // downward
  float _yOffsetMax = 0;

  // Running
  int _impCountIndex = 0;
  int _currentGoldValue = 0;
  int _drinkCount = 0;
};

}  // namespace N_game
