#pragma once

#include <string>

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

class EnginePhysicsObject;
struct CollisionInfo;

struct AbilityPortalData {
  std::string portalKey;
  engine::Ref<EnginePhysicsObject> epo;  // what has entered
};

// One of two portals. It tells what enters, but for what has just come out of it.
class AbilityPortal final : public engine::Component {
 public:
  static constexpr auto start = "portal_start";
  static constexpr auto end = "portal_end";

  static void describe(engine::Describe<AbilityPortal>&);

 protected:
  void onCreated() override;
  void onDestroyed() override;

 private:
  void onCollisionEnter(const CollisionInfo& info);
  void onActorEnteredPortal(const AbilityPortalData& entry);

  std::string portalKey;
  engine::Ref<EnginePhysicsObject> epoPostTeleport;  // on its way here
  Subscriptions _events;
};

}  // namespace N_game
