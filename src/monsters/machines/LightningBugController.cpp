#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/hero/UIHeroModel.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

// A bug that crawls up and down a side wall and keeps a wire stretched between itself and the hero.
class LightningBugController final : public engine::Component {
 public:
  static void describe(engine::Describe<LightningBugController>& type) {
    using Self = LightningBugController;
    type.base<engine::Component>()
        .required("lightningBugAbilityDefinition", &Self::_lightningBugAbilityDefinition)
        .field("bugSpeed", &Self::_bugSpeed)
        .required("verticalBounds", &Self::_verticalBounds)
        .required("visuals", &Self::_visuals)
        .required("physics", &Self::_physics)
        .required("lightningSpawnTransform", &Self::_lightningSpawnTransform)
        .field("bonusPropertyPreVisPrefab", &Self::_bonusPropertyPreVisPrefab)
        .field("bonusPropertyHeroBuff", &Self::_bonusPropertyHeroBuff)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override {
    if (object().getInParents<UIHeroModel>()) return object().destroy();
    const BoardActor* hero = ObjectMan::getHeroActor();
    const ContextEntry* count =
        hero ? hero->findContextEntry(ContextNamespace::KEY_LIGHTNING_BUG_COUNT) : nullptr;
    _myBugIndex = count ? static_cast<int>(count->getFloatValue()) : 0;
  }

  void onStart() override {
    using Self = LightningBugController;
    using enum E_GameEvent;
    _selfActor = object().getInParents<BoardActor>();
    conditionallyRefreshActiveState();
    _events.join<&Self::conditionallyRefreshActiveState>(EGE_RoundIntroBeginning, this);
    _events.join<&Self::onHeroLaunchCompleted>(EGE_HeroLaunchCompleted, this);
    _events.join<&Self::tryMakePreVis>(EGE_RoundBeginning, this);
    _events.join<&Self::onRoundEnding>(EGE_RoundEnding, this);
    takePlace();
    tryMakePreVis();
  }

  void onFrame(float time) override {
    if (!_isActive) return;
    crawl(SimulationTime::getDeltaSimulationTime(time));
    if (const BoardActor* hero = ObjectMan::getHeroActor()) {
      stretchWire(hero->object().worldPosition());
    }
  }

  void onDestroyed() override {
    if (BoardActor* hero = ObjectMan::getHeroActor()) {
      hero->setFloatContextEntry(ContextNamespace::KEY_LIGHTNING_BUG_COUNT, 0);
    }
    if (_preVisGO) _preVisGO->destroy();
  }

 private:
  void check(const engine::Value& where) const {
    if (_verticalBounds.x >= _verticalBounds.y) where.fail("the lower bound comes first");
  }

  // The first bug sits on the left wall, the second on the right one, and so on.
  void takePlace() {
    constexpr float height = 54;  // above the floor, in the middle of the board
    const bool isOnTheRight = _myBugIndex % 2;
    const float x = SimParams::wallDistance() * (isOnTheRight ? -0.99f : 0.985f);
    object().setWorldPosition({x, height, 0});
    const engine::Vec3 scale = _visuals->scale();  // not its own, or the wire would be mirrored
    _visuals->setScale({isOnTheRight ? scale.x : -scale.x, scale.y, scale.z});
    _direction = 1;
    if (_myBugIndex >= 2) turnRound();
  }

  void turnRound() {
    _direction = -_direction;
    const engine::Vec3 scale = _visuals->scale();
    _visuals->setScale({scale.x, -scale.y, scale.z});
  }

  void conditionallyRefreshActiveState() {
    const HeroState* hero = ObjectMan::getHeroState();
    setActive(hero && hero->hasAbility(_lightningBugAbilityDefinition));
  }

  void setActive(bool value) {
    if (_selfActor) _selfActor->setBoolContextEntry("IS_ACTIVE", value);
    _isActive = value;
    _visuals->setActive(value);
    _physics->setActive(value);
  }

  void crawl(float time) {
    engine::Vec3 place = object().worldPosition();
    place.y += time * _bugSpeed * static_cast<float>(_direction);
    object().setWorldPosition(place);
    const bool isAtEnd = _direction < 0 ? place.y < _verticalBounds.x : place.y > _verticalBounds.y;
    if (isAtEnd) turnRound();
  }

  void stretchWire(const engine::Vec3& hero) {
    const engine::Vec3 bug = object().worldPosition(), way = hero - bug;
    const engine::Vec3 scale{glm::length(way), 1, 1};
    engine::SceneObject& anchor = *_lightningSpawnTransform;
    anchor.setWorldPosition((hero + bug) / 2.0f);
    anchor.setWorldRotation(engine::turned(glm::degrees(std::atan2(way.y, way.x))));
    if (_preVisGO) {
      _preVisGO->setWorldPosition(anchor.worldPosition());
      _preVisGO->setWorldRotation(anchor.worldRotation());
      _preVisGO->setScale(scale);
    }
    const auto parts = anchor.children();
    if (parts.empty()) return;
    parts.front()->setScale(scale);
    parts.front()->setPosition(engine::Vec3(0));  // its body has kept it where it was
    parts.front()->setRotation(engine::noRotation);
    auto* wire = parts.front()->get<EnginePhysicsObject>();
    if (wire && wire->isColliderEnabled()) {  // its body takes the new length
      wire->setEnabled(false);
      wire->setEnabled(true);
    }
  }

  // --- The wire shown before it is live

  void tryMakePreVis() {
    if (!_isActive || _preVisGO || !_bonusPropertyPreVisPrefab) return;
    if (!BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), _bonusPropertyHeroBuff, "")) return;
    _preVisGO = &engine::current().instantiate(*_bonusPropertyPreVisPrefab);
    _preVisGO->setActive(false);
  }
  void onHeroLaunchCompleted() { showPreVis(true); }
  void onRoundEnding() { showPreVis(false); }
  void showPreVis(bool isShown) {
    if (_isActive && _preVisGO) _preVisGO->setActive(isShown);
  }

  // Authored
  const Ability* _lightningBugAbilityDefinition = nullptr;  // without it the hero has no bugs
  float _bugSpeed = 10;                                     // units a second
  engine::Vec2 _verticalBounds{0};                          // lowest and highest
  engine::Ref<engine::SceneObject> _visuals;
  engine::Ref<engine::SceneObject> _physics;
  engine::Ref<engine::SceneObject> _lightningSpawnTransform;  // its first child is the wire, 1 long
  const engine::Template* _bonusPropertyPreVisPrefab = nullptr;
  const BuffDefinition* _bonusPropertyHeroBuff = nullptr;

  // Running
  engine::Ref<engine::SceneObject> _preVisGO;
  engine::Ref<BoardActor> _selfActor;
  int _direction = 1;  // up
  int _myBugIndex = -1;
  bool _isActive = false;
  Subscriptions _events;
};
const engine::Registered<LightningBugController> registered{"LightningBugController"};

}  // namespace
}  // namespace N_game
