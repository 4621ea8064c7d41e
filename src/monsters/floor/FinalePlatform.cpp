#include "monsters/floor/FinalePlatform.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/events/StageEvents.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/items/LootChest.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<FinalePlatform> registered{"FinalePlatform"};

constexpr float seatHeight = 3.7f;

}  // namespace

void FinalePlatform::describe(engine::Describe<FinalePlatform>& type) {
  type.base<engine::Component>()
      .field("index", &FinalePlatform::_index)
      .required("lootChest", &FinalePlatform::_lootChest)
      .field("heroLandingVfx", &FinalePlatform::_heroLandingVfx)
      .field("landingAudienceSound", &FinalePlatform::_landingAudienceSound);
}

void FinalePlatform::onCreated() {
  object().get<EnginePhysicsObject>()->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&FinalePlatform::onCollision>(this));
}

void FinalePlatform::onEnabled() {
  _events.join<&FinalePlatform::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
}

void FinalePlatform::addLootChest(const LootTableDefinition* lootTable) {
  _hasLoot = lootTable != nullptr;
  _lootChest->object().setActive(_hasLoot);
}

void FinalePlatform::onCollision(const CollisionInfo& collision) {
  if (!collision.other || _alreadyTriggeredThisRound) return;
  engine::SceneObject& hero = collision.other->object();
  if (!hero.get<HeroBase>()) return;
  _alreadyTriggeredThisRound = true;
  announceLanding();
  seat(hero);
  celebrate(hero);
}

void FinalePlatform::announceLanding() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_SessionCompleted,
                                 SessionCompletedData{.isVictory = true});
  const engine::Ref<LootChest> chest = _hasLoot ? _lootChest : nullptr;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_HeroReachedFinalePlatform,
      HeroReachedFinalePlatformData{.platformIndex = _index, .lootChest = chest});
  if (chest) ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestRetrieved);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameRoundCompleted);
}

void FinalePlatform::seat(engine::SceneObject& hero) {
  hero.get<EnginePhysicsObject>()->setEnabled(false);
  const engine::Vec3 place = hero.worldPosition();
  hero.setWorldPosition({place.x, object().worldPosition().y + seatHeight, place.z});
  hero.setParent(&object());
}

void FinalePlatform::celebrate(const engine::SceneObject& hero) const {
  if (_heroLandingVfx) {
    engine::current().instantiate(*_heroLandingVfx, hero.worldPosition(), engine::noRotation);
  }
  AudioMan::singleton()->playSFXClip(_landingAudienceSound, 0.9f, 1.1f, 0.6f);
}

}  // namespace N_game
