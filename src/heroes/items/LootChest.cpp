#include "heroes/items/LootChest.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroEvents.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<LootChest> registered{"LootChest"};

constexpr int findsOrder = 20;  // the drawing order of all that lies on a chest
constexpr float findsSize = 9;  // whether drawn for a hand or for a button

void fit(engine::SceneObject& found) {
  float side = 0;
  for (const auto* piece : found.getAllInChildren<engine::Drawable>(true)) {
    const engine::Vec2 size = piece->bounds().size();
    side = std::max(side, (size.x + size.y) / 2);
  }
  if (side > 0) found.setScale(engine::Vec3(findsSize / side));
}

}  // namespace

void LootChest::describe(engine::Describe<LootChest>& type) {
  type.base<engine::Component>()
      .required("animatedPanel", &LootChest::_animatedPanel)
      .required("lootDropParentGO", &LootChest::_lootDropParentGO)
      .field("name", &LootChest::_name)
      .field("dailyPuzzleRewardPrefab", &LootChest::_dailyPuzzleRewardPrefab)
      .field("dailyPuzzleRewardEarnedPrefab", &LootChest::_dailyPuzzleRewardEarnedPrefab)
      .field("dailyPuzzleRewardAmount", &LootChest::_dailyPuzzleRewardAmount)
      .field("openSound", &LootChest::_openSound);
}

// The menu opens when the chest has, and the run waits for the choice.
void LootChest::onCreated() {
  _animatedPanel->enterCompletedListeners().add(
      engine::Delegate<>::to<&LootChest::openEquipMenu>(this));
}

void LootChest::onEnabled() {
  using Self = LootChest;
  _events.join<&Self::nameFind>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&Self::onHeroReachedFinalePlatform>(E_GameEvent::EGE_HeroReachedFinalePlatform,
                                                   this);
  _events.join<&Self::present>(E_GameEvent::EGE_LootChestPresentationRequested, this);
}

void LootChest::setLootDrop(LootObject loot) {
  _loot = std::move(loot);
  engine::SceneObject& place = *_lootDropParentGO;
  if (_loot.itemInstance) {
    if (auto* found = _loot.itemInstance->definition()->makePicture(place)) fit(*found);
  } else if (const AbilityInstance* ability = _loot.abilityInstance.get()) {
    const Ability& definition = *ability->definition();
    const engine::Template* picture =
        definition.lootPrefab ? definition.lootPrefab : definition.iconPrefab;
    if (!picture) return;
    engine::SceneObject& icon = engine::current().instantiate(*picture, &place);
    fit(icon);
    // The icon was made for a button, which is drawn elsewhere.
    for (auto* piece : icon.getAllInChildren<engine::Drawable>(true)) {
      piece->setSortingLayer("default");
      piece->setOrder(findsOrder);
    }
  } else if (const engine::Template* picture = dailyPuzzlePicture()) {
    engine::current().instantiate(*picture, &place);
  }
}

const engine::Template* LootChest::dailyPuzzlePicture() const {
  if (!_loot.isDailyPuzzleReward) return nullptr;
  const bool isEarned = Profile::singleton()->wasCurrentDailyAlreadyCompleted();
  return isEarned ? _dailyPuzzleRewardEarnedPrefab : _dailyPuzzleRewardPrefab;
}

void LootChest::nameFind() {
  if (!_name) return;
  if (_loot.itemInstance) _name->setText(_loot.itemInstance->definition()->playerFacingName());
  if (_loot.abilityInstance) {
    _name->setText(_loot.abilityInstance->definition()->playerFacingName());
  }
}

void LootChest::onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing) {
  if (landing.lootChest == this) _shouldPresent = true;
}

void LootChest::present() {
  if (!std::exchange(_shouldPresent, false)) return;
  AudioMan::singleton()->playSFXClip(_openSound);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_LootRecieved,
                                 LootRecievedData{.ability = _loot.abilityInstance,
                                                  .item = _loot.itemInstance,
                                                  .source = E_LootReceivedSources::LootChest});
  _animatedPanel->enter();
}

// Trinkets have a menu that opens by itself.
void LootChest::openEquipMenu() {
  if (const ItemInstance* item = _loot.itemInstance.get()) {
    if (item->definition()->type == ItemDefinition::E_Type::Trinket) return;
    UIEventDispatcher::fireEvent(E_UIEvent::LootPopupRequestedItem);
  } else if (_loot.abilityInstance) {
    UIEventDispatcher::fireEvent(E_UIEvent::LootPopupRequestedSkill);
  } else {
    if (_dailyPuzzleRewardAmount > 0) {
      Profile::singleton()->setDailyCompleted(_dailyPuzzleRewardAmount);
    }
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted);
  }
}

}  // namespace N_game
