#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContactEvents.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/data/Calls.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

// Scenery that swings for a while when the hero hits something in front of it, or flies in there.
// Only its looks move, so nothing of the play depends on it.
class AnswersHits final : public engine::Component {
 public:
  static void describe(engine::Describe<AnswersHits>& type) {
    type.base<engine::Component>()
        .field("reach", &AnswersHits::_reach)
        .field("middle", &AnswersHits::_middle)
        .field("pivot", &AnswersHits::_pivot)
        .field("swing", &AnswersHits::_swing)
        .field("drop", &AnswersHits::_drop)
        .field("period", &AnswersHits::_period)
        .field("rest", &AnswersHits::_rest)
        .field("whirl", &AnswersHits::_whirl)
        .field("whirls", &AnswersHits::_whirls)
        .field("follower", &AnswersHits::_follower)
        .field("onHit", &AnswersHits::_onHit)
        .method("stir", &AnswersHits::stir);
  }

  // From 0 to 1; below 0 it swings the other way first.
  void stir(float strength) {
    _push = std::clamp(_push * damping() + strength, -1.3F, 1.3F);
    _time = 0;
  }

 protected:
  void onCreated() override {
    _place = object().position();
    _angle = object().angle();
    if (_whirls) _calmSpeed = _whirls->speed();
  }
  void onEnabled() override {
    if (_reach.x > 0) {
      _events.join<&AnswersHits::onHit>(E_GameEvent::EGE_ActorPerformHit, this);
    }
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    _sinceHit += time;
    if (_reach.x > 0) watchHero();
    if (_push == 0) return;
    _time += time;
    if (_time > _rest) _push = 0;
    const float wave = _push * damping() * std::sin(_time / _period * 2 * glm::pi<float>());
    show(_swing * wave, -_drop * wave);
    if (_whirls) _whirls->setSpeed(_calmSpeed + _whirl * std::abs(_push) * damping());
  }

 private:
  float damping() const {
    const float left = std::max(0.0F, 1 - _time / _rest);
    return left * left;
  }

  void show(float turn, float lift) {
    const Vec3 arm = Vec3(_pivot, 0) * object().scale();
    const engine::Quat rotation = engine::turned(_angle + turn);
    object().setRotation(rotation);
    object().setPosition(_place + engine::turned(_angle) * arm - rotation * arm + Vec3(0, lift, 0));
  }

  // Where a thing is, from the middle of the place in front, in units of the scenery
  Vec2 before(const SceneObject& thing) const {
    const Vec3 place = thing.worldPosition();
    const Vec3 here = object().parent() ? object().parent()->toLocal(place) : place;
    return Vec2((here - _place) / object().scale()) - _middle;
  }
  bool isInReach(const Vec2& place) const {
    return std::abs(place.x) <= _reach.x / 2 && std::abs(place.y) <= _reach.y / 2;
  }

  void onHit(const ActorPerformHitData& hit) {
    if (!hit.isValid() || !(hit.source->hero() || hit.target->hero())) return;
    const BoardActor& struck = hit.source->hero() ? *hit.target : *hit.source;
    const Vec2 place = before(struck.object());
    if (!isInReach(place)) return;
    stir(place.x < 0 ? 1.0F : -1.0F);
    if (_sinceHit < shortestPause) return;
    _sinceHit = 0;
    if (_follower) _follower->setPosition({place.x + _middle.x, _follower->position().y, 0});
    _onHit();
  }

  void watchHero() {
    const BoardActor* hero = ObjectMan::isInitialized() ? ObjectMan::getHeroActor() : nullptr;
    const Vec2 place = hero ? before(hero->object()) : Vec2(0);
    const bool isHere = hero && isInReach(place);
    if (isHere && !_wasHere) stir(place.x < 0 ? 0.4F : -0.4F);
    _wasHere = isHere;
  }

  static constexpr float shortestPause = 0.12F;  // between two calls, in seconds

  // Authored, in units of the scenery
  Vec2 _reach{0};      // width and height of the place before it; 0: it only stirs when told to
  Vec2 _middle{0};     // of that place
  Vec2 _pivot{0};      // where it hangs or stands
  float _swing = 0;    // degrees
  float _drop = 0;     // units that it gives way
  float _period = 1;   // seconds
  float _rest = 2.5F;  // seconds until it is calm
  float _whirl = 1;    // how much faster `_whirls` plays after a hit
  engine::Ref<engine::AnimationPlayer> _whirls;
  engine::Ref<SceneObject> _follower;  // goes along the place to where the hit was
  engine::Calls<> _onHit;

  // Running
  Vec3 _place{0};
  float _angle = 0;
  float _calmSpeed = 0;
  float _push = 0;
  float _time = 0;
  float _sinceHit = 1;
  bool _wasHere = false;
  Subscriptions _events;
};
const engine::Registered<AnswersHits> registered{"AnswersHits"};

}  // namespace
}  // namespace N_game
