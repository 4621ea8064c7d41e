#pragma once

#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "board/DamageTypes.h"
#include "presentation/shows/ExclusivePresentation.h"

namespace engine {
class Template;
}

namespace N_game {

class Action;
class BoardActor;
class PegDefinition;
struct DestroyActorRequestedData;
struct PegCreatedData;
struct PegDefeatedData;
struct PegScoredData;

// The last boss and its two stages. At first its heart feels only the polyps around it, each when
// it is counted. The round after the last blaster among them is gone begins with the change:
// another heart takes the place of the first, less what the polyps have cost it, and the eggs
// hatch.
class PurpleWormRoundIntroPresentation final : public ExclusivePresentation {
 public:
  ENGINE_MEMBER_ENUM(E_State, int, Intro, StageOne, TransitionToStageTwo, StageTwo, Outro, COUNT)

  static void describe(engine::Describe<PurpleWormRoundIntroPresentation>&);

  void init(const EventArgs&) override;
  engine::Routine doSpecificPresent() override;
  E_State currentState() const { return _currentState; }

 protected:
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  struct EggInfo;
  using Definitions = std::vector<const PegDefinition*>;

  void onPegCreated(const PegCreatedData& creation);
  void onPegScored(const PegScoredData& score);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onDestroyActorRequested(const DestroyActorRequestedData& request);
  void onRoundIntroPresentationRequested();
  void onSkippingRoundIntroPresentation();

  void loseBlasterPolyp();
  int calculatePolypHeartDamage(float value) const;
  static void hurtHeart(BoardActor& heart, int amount, E_HealthModificationReason reason,
                        BoardActor* from);
  int startingCount(const char* key, const Definitions& kinds) const;
  static int countPegs(const Definitions& kinds);
  bool hasLivingBlasterPolyp() const;

  engine::Routine transitionToStageTwo();
  engine::Routine haveTheStage();
  void chargeStageTwoHeart() const;
  std::vector<EggInfo> findWormEggs() const;
  void removeWormEggs(const std::vector<EggInfo>& eggs) const;
  void hatch(const std::vector<EggInfo>& eggs, engine::SceneObject& anchor) const;

  static constexpr const char* STARTBASICPOLYPCOUNT_KEY = "STARTBASICPOLYPCOUNT";
  static constexpr const char* STARTBLASTERPOLYPCOUNT_KEY = "STARTBLASTERPOLYCOUNT";  // as saved

  // Authored
  const PegDefinition* _stage1HeartDefinition = nullptr;
  const PegDefinition* _stage2HeartDefinition = nullptr;
  Definitions _basicPolypDefinitions;
  Definitions _blasterPolypDefinitions;
  Definitions _wormEggDefinitions;
  const PegDefinition* _wormDefinition = nullptr;       // for half of the eggs
  const PegDefinition* _wormOuterDefinition = nullptr;  // for the others
  const Action* _strainAction = nullptr;         // for BOSS, once the last blaster has fallen
  const Action* _replaceHeartAction = nullptr;   // for BOSS
  const Action* _removeWormEggAction = nullptr;  // for TARGET
  const engine::Template* _eggHatchParticleGO = nullptr;
  const engine::Template* _stage2HeartTransitionParticleGo = nullptr;
  float _damagePerBasicPolypDeath = 5.27f;
  float _damagePerBlasterPolypDeath = 7.9f;

  // Running
  engine::Ref<BoardActor> _stage1Heart;
  engine::Ref<BoardActor> _stage2Heart;
  int _startBasicPolypCount = 0;
  int _blasterPolypCount = 0;  // still to go
  int _startingBlasterPolypCount = 0;
  E_State _currentState = E_State::Intro;
  OpenMenus::Entry _stage;
  Subscriptions _events;
};

}  // namespace N_game
