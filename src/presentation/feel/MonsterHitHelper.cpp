#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/data/Calls.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "presentation/feel/ScreenShake.h"
#include "presentation/feel/TornPaper.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;
using Reason = E_HealthModificationReason;

// Lets a shot's hits on monsters be felt, the more the harder they are, and most of all the one
// that fells somebody: the play holds, the camera goes along, paper flies off. What takes health
// slowly isn't felt.
class MonsterHitHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<MonsterHitHelper>& type) {
    type.base<engine::Component>()
        .field("heavyPercent", &MonsterHitHelper::_heavyPercent)
        .field("stop", &MonsterHitHelper::_stop)
        .field("lastStop", &MonsterHitHelper::_lastStop)
        .field("stopsPerSecond", &MonsterHitHelper::_stopsPerSecond)
        .field("kick", &MonsterHitHelper::_kick)
        .field("lastKick", &MonsterHitHelper::_lastKick)
        .field("lastBlow", &MonsterHitHelper::_lastBlow)
        .field("paper", &MonsterHitHelper::_paper)
        .field("scraps", &MonsterHitHelper::_scraps)
        .field("lastScraps", &MonsterHitHelper::_lastScraps)
        .field("onHit", &MonsterHitHelper::_onHit)
        .field("onStrength", &MonsterHitHelper::_onStrength);
  }

 protected:
  void onEnabled() override {
    _events.join<&MonsterHitHelper::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified,
                                                           this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override {
    _stopLeft = std::min(_stopLeft + _stopsPerSecond * time, _stopsPerSecond);
  }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    const bool isHit = change.reason == Reason::Impact || change.reason == Reason::Ability;
    if (!peg || !peg->isMonster() || change.delta >= 0 || !isHit) return;

    const bool isLast = change.finalHealth <= 0;
    const float lost = change.prevHealthPercent - change.finalHealthPercent;
    const float strength = isLast ? 1 : std::min(lost / _heavyPercent, 1.0f);
    _onStrength(strength);
    const Vec3 way = wayOf(change);
    holdPlay(isLast ? _lastStop : glm::mix(_stop.x, _stop.y, strength));
    shakeBoard(way, isLast ? _lastKick : glm::mix(_kick.x, _kick.y, strength));
    if (isLast) showLastBlow(*peg);
    tearPaper(*peg, way,
              isLast ? _lastScraps : static_cast<int>(glm::mix(_scraps.x, _scraps.y, strength)));
  }

  // Many hits in a row would stutter.
  void holdPlay(float seconds) {
    if (seconds > _stopLeft) return;
    _stopLeft -= seconds;
    _onHit(seconds);
  }

  // One at a time: when many fall at once the stage doesn't flicker.
  void showLastBlow(const PegState& peg) {
    if (!_lastBlow || _shown) return;
    _shown = &engine::current().instantiate(*_lastBlow, peg.object().worldPosition(),
                                            engine::noRotation);
  }

  static Vec3 wayOf(const ActorHealthModifiedData& change) {
    constexpr Vec3 down{0, -1, 0};
    if (!change.source) return down;
    const Vec3 way =
        change.target->object().worldPosition() - change.source->object().worldPosition();
    return glm::length(way) > 0.01f ? engine::directionOf(Vec3(Vec2(way), 0)) : down;
  }

  void tearPaper(const PegState& peg, const Vec3& way, int count) const {
    const engine::SceneObject* front = peg.object().findPath("Look/Front");
    const auto* body = front ? front->getInChildren<engine::SpriteRenderer>() : nullptr;
    if (!_paper || !body) return;
    engine::SceneObject& paper =
        engine::current().instantiate(*_paper, peg.object().worldPosition(), engine::noRotation);
    if (auto* scraps = paper.get<TornPaper>()) {
      scraps->tear(*body, way, count);
    }
  }

  // Authored; of two numbers the second one is that of a heavy hit
  float _heavyPercent = 35;       // of all its health
  Vec2 _stop{0.05f, 0.067f};      // seconds
  float _lastStop = 0.1f;         // for the hit that fells it
  float _stopsPerSecond = 0.12f;  // of all hits together, in seconds
  Vec2 _kick{0.5f, 2};            // of the camera, beside a hit on the hero
  float _lastKick = 3;
  const engine::Template* _lastBlow = nullptr;  // is seen where somebody falls
  const engine::Template* _paper = nullptr;
  Vec2 _scraps{4, 16};
  int _lastScraps = 24;
  engine::Calls<float> _onHit;       // with the seconds for which the play is to hold
  engine::Calls<float> _onStrength;  // 1 for a heavy hit, and for the one that fells it

  // Running
  float _stopLeft = _stopsPerSecond;
  engine::Ref<engine::SceneObject> _shown;  // the last blow that is still to be seen
  Subscriptions _events;
};
const engine::Registered<MonsterHitHelper> registered{"MonsterHitHelper"};

}  // namespace
}  // namespace N_game
