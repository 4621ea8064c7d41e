#include "board/finale/FinalePlatform.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/StageEvents.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootChest.h"
#include "heroes/items/LootTableDefinition.h"
#include "presentation/effects/ParticleMan.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<FinalePlatform> registered{"FinalePlatform"};

constexpr float seatHeight = 3.7f;  // of the hero above the platform

}  // namespace

bool FinalePlatform::isLootAllowedAt(int platform) {
  const auto refuses = [&](const RuleDefinition& rule) {
    const std::vector<bool>& hasLoot = rule.finalePlatformHasLoot;
    return hasLoot.size() == PLATFORM_COUNT && !hasLoot[platform];
  };
  return !RuleMan::any(refuses);
}

void FinalePlatform::describe(engine::Describe<FinalePlatform>& type) {
  using Self = FinalePlatform;
  type.base<engine::Component>()
      .required("index", &Self::_index)
      .required("width", &Self::_width)
      .field("heroLandingVfx", &Self::_heroLandingVfx)
      .required("lootChestPrefabArmor", &Self::_lootChestPrefabArmor)
      .required("lootChestPrefabWeapon", &Self::_lootChestPrefabWeapon)
      .required("lootChestPrefabSkill", &Self::_lootChestPrefabSkill)
      .required("lootChestPrefabTrinket", &Self::_lootChestPrefabTrinket)
      .required("lootChestPrefabDailyPuzzle", &Self::_lootChestPrefabDailyPuzzle)
      .required("lootChestAnchor", &Self::_lootChestAnchor)
      .field("landingAudienceSound", &Self::_landingAudienceSound);
}

void FinalePlatform::onCreated() {
  object().getInParents<EnginePhysicsObject>()->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&FinalePlatform::onCollision>(this));
}

void FinalePlatform::onEnabled() {
  using Self = FinalePlatform;
  using Event = E_GameEvent;
  _events.join<&Self::onHeroReachedFinalePlatform>(Event::EGE_HeroReachedFinalePlatform, this);
  _events.join<&Self::onScarabTriggered>(Event::EGE_ScarabTriggered, this);
  _events.join<&Self::onRoundBeginning>(Event::EGE_RoundBeginning, this);
  _events.join<&Self::onRoundEnding>(Event::EGE_RoundEnding, this);
}

// --- Its chest

void FinalePlatform::addLootChest(const LootTableDefinition* lootTable) {
  if (!lootTable || !isLootAllowedAt(_index)) return;
  const LootObject loot = chooseLoot(*lootTable);
  if (loot.isEmpty()) return;
  engine::SceneObject& chest = engine::current().instantiate(*chestFor(loot), &*_lootChestAnchor);
  _lootChest = chest.get<LootChest>();
  _lootChest->setLootDrop(loot);
  Profile::singleton()->saveLoot(_index, loot);
}

// The gifts that are fixed for the first rooms go first, then what the save says.
LootObject FinalePlatform::chooseLoot(const LootTableDefinition& lootTable) const {
  const E_Hero hero = ObjectMan::getHeroState()->getType();
  const int room = Profile::singleton()->getCurrentLevelIndex();
  if (const auto* item = GameParams::getIntroItemLootOverrideFor(room, hero)) {
    return {.itemInstance = std::make_shared<ItemInstance>(item, Owned::BonusProperties(), 0)};
  }
  if (const auto* ability = GameParams::getIntroAbilityLootOverrideFor(room, hero)) {
    return {.abilityInstance =
                std::make_shared<HeroAbilityInstance>(ability, Owned::BonusProperties(), 0, -1)};
  }
  return _savedLootData ? LootObject::from(*_savedLootData) : lootTable.getLootFromTable(hero);
}

const engine::Template* FinalePlatform::chestFor(const LootObject& loot) const {
  if (loot.isDailyPuzzleReward) return _lootChestPrefabDailyPuzzle;
  if (!loot.itemInstance) return _lootChestPrefabSkill;
  switch (loot.itemInstance->definition()->type) {
    case ItemDefinition::E_Type::Armor:
      return _lootChestPrefabArmor;
    case ItemDefinition::E_Type::Weapon:
      return _lootChestPrefabWeapon;
    default:
      return _lootChestPrefabTrinket;
  }
}

// --- The landing

void FinalePlatform::onRoundBeginning() {
  _scarabTriggered = false;
  _alreadyTriggeredThisRound = false;
}

void FinalePlatform::onScarabTriggered() {
  _scarabTriggered = true;
  ++_totalScarabActivatedCount;
}

void FinalePlatform::onCollision(const CollisionInfo& collision) {
  if (!collision.other || _alreadyTriggeredThisRound) return;
  engine::SceneObject& hero = collision.other->object();
  if (!hero.get<HeroBase>() || !isAbove(hero.worldPosition())) return;
  _alreadyTriggeredThisRound = true;
  announceLanding();
  seat(hero);
}

bool FinalePlatform::isAbove(const engine::Vec3& place) const {
  const float left = object().worldPosition().x - _width / 2;
  return place.x >= left && place.x < left + _width;
}

void FinalePlatform::announceLanding() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_SessionCompleted,
                                 SessionCompletedData{.isVictory = true});
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_HeroReachedFinalePlatform,
      HeroReachedFinalePlatformData{.platformIndex = _index, .lootChest = _lootChest});
  if (_lootChest) ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestRetrieved);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameRoundCompleted);
}

void FinalePlatform::seat(engine::SceneObject& hero) {
  hero.get<EnginePhysicsObject>()->setEnabled(false);
  const engine::Vec3 place = hero.worldPosition();
  hero.setWorldPosition({place.x, object().worldPosition().y + seatHeight, place.z});
  hero.setParent(&object());
}

void FinalePlatform::onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing) {
  if (landing.platformIndex != _index) return;
  const engine::Vec3 hero = ObjectMan::getHeroBase()->object().worldPosition();
  if (_heroLandingVfx)
    ParticleMan::singleton()->spawnVfx(*_heroLandingVfx, hero, engine::noRotation);
  int score = GameParams::getFinalePlatformScore(_index);
  if (_scarabTriggered) score *= GameParams::getScarabMultiplier() * _totalScarabActivatedCount;
  CalloutMan::spawnGoldScore(hero + engine::Vec3(0, 5, 0), score);
  AudioMan::singleton()->playSFXClip(_landingAudienceSound, 0.9f, 1.1f, 0.6f);
}

}  // namespace N_game
