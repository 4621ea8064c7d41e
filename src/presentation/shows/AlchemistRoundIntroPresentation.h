#pragma once

#include <array>

#include "app/events/Subscriptions.h"
#include "app/random/WeightedRandomBag.h"
#include "engine/data/Math.h"
#include "presentation/shows/ExclusivePresentation.h"

namespace engine {
class AnimationPlayer;
class SpriteRenderer;
class Template;
}  // namespace engine

namespace N_game {

class Action;
class AlchemistTarget;
class PegDefinition;
class PegModel;
class PegState;
struct PegCreatedData;
struct PegDefeatedData;

// A bottle of the run, and what the alchemist throws in its place.
struct AlchemistPotionDefinitionSwapInfo {
  static void describe(engine::Describe<AlchemistPotionDefinitionSwapInfo>&);

  const PegDefinition* _regularPotionDefToReplace = nullptr;
  const PegDefinition* _alchemistPotionDefReplacement = nullptr;
};

// The alchemist begins every round by throwing potions at whoever is there: the hero, and the
// groups of its own monsters. The colour of its syringe tells how it will fight until the next.
// Before all that it feeds its friends once, and grows with them.
class AlchemistRoundIntroPresentation final : public ExclusivePresentation {
 public:
  static void describe(engine::Describe<AlchemistRoundIntroPresentation>&);

  void init(const EventArgs&) override;
  engine::Routine doSpecificPresent() override;

  void onSpawnAnimationEvent() { _sawSpawn = true; }
  void onReleaseAnimationEvent() { _sawRelease = true; }

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  static constexpr std::size_t MAX_TARGET_COUNT = 4;
  using Definitions = std::vector<const PegDefinition*>;
  using Targets = std::vector<engine::Ref<AlchemistTarget>>;

  void onPegCreated(const PegCreatedData& creation);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onRoundIntroPresentationRequested();
  void onSkippingRoundIntroPresentation();

  engine::Routine throwPotionVolley(bool includeAlchemist, Definitions potions, Targets targets);
  bool isCasting() const;
  void chooseAttack();
  void makePotions(const Definitions& potions, std::size_t count);
  const engine::Template* modelOf(const PegDefinition& potion) const;
  void movePotions(const engine::Vec3& from, const Targets& targets, float time, float frameTime);
  void applyPotion(const PegDefinition& potion, const AlchemistTarget& target) const;
  void breakPotions();

  Targets chooseTargets(bool areFriendsOnly) const;
  const PegDefinition* drawPotion();
  void playBiggifyAnims();
  void refreshDaggerVisuals(const std::string& attackType);
  void tryToInitUISyringe();

  // Authored
  const PegDefinition* _alchemistPegDefinition = nullptr;
  const PegDefinition* _ratPegDefinition = nullptr;
  const PegDefinition* _enlargePotionDefinition = nullptr;
  const PegDefinition* _targetMonsterDef = nullptr;
  std::vector<AlchemistPotionDefinitionSwapInfo> _potionReplacements;
  bool _onlyUseReplacementPotions = false;
  bool _dontChangeSyringeColor = false;
  bool _skipGrowPotionThrow = false;
  bool _stopThrowingWhenTargetDefeated = false;
  float _tossToTargetDuration = 0;  // seconds
  float _tossMaxHeight = 0;         // how much larger a bottle looks half-way
  float _potionRotationSpeed = 0;   // degrees a second

  // Running
  engine::Ref<PegState> _alchemist;
  engine::Ref<PegModel> _alchemistPegModel;
  engine::Ref<engine::SpriteRenderer> _alchemistSyringeFillRenderer;
  engine::Ref<engine::SpriteRenderer> _uiAlchemistSyringeFillRenderer;
  engine::Ref<engine::AnimationPlayer> _alchemistBiggifyAnimator;
  std::vector<engine::Ref<engine::AnimationPlayer>> _ratBiggifyAnimators;
  Targets _targets;
  std::optional<N_application::WeightedRandomBag> _randomPotionIndices;
  std::optional<N_application::WeightedRandomBag> _randomAttackIndices;
  std::array<engine::Ref<engine::SceneObject>, MAX_TARGET_COUNT> _potionGOs;
  bool _sawSpawn = false;
  bool _sawRelease = false;
  bool _hasCompletedFirstTimePresentation = false;
  int _requiredMonsterForPotionsCount = 0;
  Subscriptions _events;
};

}  // namespace N_game
