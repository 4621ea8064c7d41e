#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/Callout.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Template.h"

namespace N_game {
namespace {

constexpr float growth = 0.2f;  // of each number that is called out, over the one before

// The more pegs a shot has lit, the hotter glow the next ones; now and then the number is called
// out, larger each time.
class HitClimb final : public engine::Component {
 public:
  static void describe(engine::Describe<HitClimb>& type) {
    type.base<engine::Component>()
        .required("callout", &HitClimb::_callout)
        .required("pegsAStep", &HitClimb::_pegsAStep)
        .required("colors", &HitClimb::_colors)
        .required("light", &HitClimb::_light)
        .check<&HitClimb::check>();
  }

 protected:
  void onEnabled() override {
    _events.join<&HitClimb::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&HitClimb::beginAnew>(E_GameEvent::EGE_HeroLaunchStarted, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const {
    if (_colors.empty() || _pegsAStep < 1) where.fail("has no steps to climb");
  }

  void beginAnew() { _count = 0; }

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    if (!peg || peg->isMonster() || change.delta >= 0 || change.finalHealth > 0) return;
    light(peg->object());
    if (++_count % _pegsAStep == 0) callOut();
  }

  engine::Color color() const {
    return _colors[std::min<std::size_t>(_count / _pegsAStep, _colors.size() - 1)];
  }

  void light(engine::SceneObject& peg) const {
    engine::SceneObject* light = peg.findPath(_light);
    auto* glow = light ? light->get<engine::SpriteRenderer>() : nullptr;
    if (!glow) return;
    engine::Color hot = color();
    hot.a = glow->color().a;  // its clip lights it
    glow->setColor(hot);
  }

  void callOut() const {
    Callout* callout =
        CalloutMan::spawnCallout(_callout, ObjectMan::getHeroActor(), std::to_string(_count));
    if (!callout) return;
    const int step = std::min<int>(_count / _pegsAStep, static_cast<int>(_colors.size()));
    callout->object().setScale(engine::Vec3(1 + growth * static_cast<float>(step - 1)));
  }

  // Authored
  const engine::Template* _callout = nullptr;
  int _pegsAStep = 5;
  std::vector<engine::Color> _colors;  // of the light behind a lit peg, for each step
  std::string _light;                  // where a peg has it

  // Running
  int _count = 0;  // of this shot
  Subscriptions _events;
};
const engine::Registered<HitClimb> registered{"HitClimb"};

}  // namespace
}  // namespace N_game
