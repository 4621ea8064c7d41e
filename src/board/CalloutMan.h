#pragma once

#include "app/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;
class Callout;

// Shows the short floating texts of the board. None is shown where callouts are switched off.
class CalloutMan final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_ResourceBarType, int, HEALTH, MANA, XP)

  static void describe(engine::Describe<CalloutMan>&);

  static Callout* spawnCallout(const engine::Template* callout, BoardActor* actor,
                               const std::string& message);
  static Callout* spawnUIHeroCallout(const engine::Template* callout, E_ResourceBarType barType,
                                     const std::string& message);
  static Callout* spawnPegScore(const engine::Vec3& position, int value, bool scarabPowered);
  static Callout* spawnGoldScore(const engine::Vec3& position, int value);
  static Callout* spawnHeroLevelUpCallout();
  static Callout* spawnChallengeCompletedCallout(bool isSuccess);
  static Callout* spawnImmuneCallout(BoardActor& target);
};

}  // namespace N_game
