#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;
class Callout;
struct ActorHealthModifiedData;
struct ActorManaModifiedData;
struct HeroXpModifiedData;

// Shows the short floating texts of the board. None is shown where callouts are switched off.
class CalloutMan final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_ResourceBarType, int, HEALTH, MANA, XP)

  static void describe(engine::Describe<CalloutMan>&);
  static CalloutMan* singleton() { return _singleton.get(); }

  static Callout* spawnCallout(const engine::Template* callout, BoardActor* actor,
                               const std::string& message);
  static Callout* spawnUIHeroCallout(const engine::Template* callout, E_ResourceBarType barType,
                                     const std::string& message);
  static Callout* spawnPegScore(const engine::Vec3& position, int value, bool scarabPowered);
  static Callout* spawnGoldScore(const engine::Vec3& position, int value);
  static Callout* spawnHeroLevelUpCallout();
  static Callout* spawnChallengeCompletedCallout(bool isSuccess);
  static Callout* spawnImmuneCallout(BoardActor& target);

  float heroCalloutSize() const { return _heroCalloutSize; }
  float monsterCalloutSize() const { return _monsterCalloutSize; }
  float radialJitterMaxAngle() const { return _radialJitterMaxAngle; }
  float verticalJitterMaxDistance() const { return _verticalJitterMaxDistance; }

 protected:
  void onCreated() override { _singleton = this; }
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  static Callout* spawn(const engine::Template* callout, const engine::Vec3& subject,
                        const std::string& message);
  const engine::Template* calloutFor(const ActorHealthModifiedData& change, bool isHero) const;

  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onActorManaModified(const ActorManaModifiedData& change);
  void onHeroEvaded();
  void onHeroXpModified(const HeroXpModifiedData& change);

  // Authored
  float _heroCalloutSize = 3;
  float _monsterCalloutSize = 2;
  float _radialJitterMaxAngle = 25;  // degrees
  float _verticalJitterMaxDistance = 1.5f;
  const engine::Template* _pegScoreCallout = nullptr;
  const engine::Template* _pegScoreCalloutScarabPowered = nullptr;
  const engine::Template* _heroHealthUpCallout = nullptr;
  const engine::Template* _heroHealthDownCallout = nullptr;
  const engine::Template* _heroManaUpCallout = nullptr;
  const engine::Template* _heroManaDownCallout = nullptr;
  const engine::Template* _heroXPUpCallout = nullptr;
  const engine::Template* _heroPoisonHealthDownCallout = nullptr;
  const engine::Template* _heroBleedHealthDownCallout = nullptr;
  const engine::Template* _heroShockHealthDownCallout = nullptr;
  const engine::Template* _heroEvadedCallout = nullptr;
  const engine::Template* _heroLevelUpCallout = nullptr;
  const engine::Template* _heroChallengeCompletedCallout = nullptr;
  const engine::Template* _heroChallengeFailedCallout = nullptr;
  const engine::Template* _enemyHealthUpCallout = nullptr;
  const engine::Template* _enemyHealthDownCallout = nullptr;
  const engine::Template* _enemyPoisonHealthDownCallout = nullptr;
  const engine::Template* _enemyBleedHealthDownCallout = nullptr;
  const engine::Template* _enemyShockHealthDownCallout = nullptr;
  const engine::Template* _immuneCallout = nullptr;

  Subscriptions _events;
  static inline engine::Ref<CalloutMan> _singleton;
};

}  // namespace N_game
