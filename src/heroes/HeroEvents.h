#pragma once

#include <memory>

#include "engine/data/Enum.h"
#include "engine/data/Math.h"
#include "engine/objects/Life.h"

namespace engine {
class SceneObject;
}

namespace N_game {

class HeroBase;
class ItemInstance;
class LootChest;

struct ItemSlottedData {
  std::shared_ptr<ItemInstance> item;
};

struct HeroCreatedData {
  engine::Ref<engine::SceneObject> heroGameObject;
  engine::Ref<HeroBase> heroInstance;
  float radius = 0;
};

// Whatever the hero runs into: pegs, walls, the floor.
struct HeroCollisionData {
  engine::Ref<engine::SceneObject> collider;
  engine::Vec3 contactPosition{0};
  engine::Vec3 contactNormal{0};  // toward the hero
};

struct HeroReachedFloorData {
  engine::Vec3 heroPosition{0};
  float heroHealth = 0;
  bool hitCushion = false;
};

struct HeroReachedFinalePlatformData {
  int platformIndex = 0;
  engine::Ref<LootChest> lootChest;  // none: the platform had no chest
};

struct BroadcastSpikeDamageData {
  int amount = 0;
};

ENGINE_ENUM(E_Source, int, ES_GameInit, ES_Peg, ES_Debug, ES_ChallengeComplete)

struct HeroXpModifiedData {
  E_Source source = E_Source::ES_GameInit;
  int delta = 0;
  int totalXp = 0;
  int xpTowardNextLevel = 0;
  int requiredXpForLevel = 0;
  int pegIndex = -1;
};

struct HeroLevelModifiedData {
  int level = 0;
};

}  // namespace N_game
