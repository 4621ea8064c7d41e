#include <algorithm>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/floor/FreePlace.h"
#include "engine/data/Calls.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

using engine::Vec3;

// Saved with the elite: the number of the mark where it stands.
const ContextKey markKey = "MARK";

// A cross of tape on the stage, where the elite of this board may stand. It comes in at the first.
class StageMark final : public engine::Component {
 public:
  static void describe(engine::Describe<StageMark>& type) { type.base<engine::Component>(); }
};
const engine::Registered<StageMark> registeredMark{"StageMark"};

// Whoever was hurt in a shot hops to the next free mark before the following one, so that the same
// shot never serves twice.
class ChangesPlace final : public engine::Component {
 public:
  using Self = ChangesPlace;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("time", &Self::_time)
        .required("height", &Self::_height)
        .required("room", &Self::_room)
        .field("onLeap", &Self::_onLeap)
        .field("onLanding", &Self::_onLanding)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    _events.join<&Self::onHealthModified>(Event::EGE_ActorHealthModified, this);
    _events.join<&Self::onRoundIntroBeginning>(Event::EGE_RoundIntroBeginning, this);
    _events.join<&Self::standWhereSaved>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    if (!_isInAir) return;
    _share = std::min(_share + time / _time, 1.0f);
    const Vec3 arc(0, _height * 4 * _share * (1 - _share), 0);
    object().setWorldPosition(glm::mix(_from, _to, _share) + arc);
    if (_share < 1) return;
    _isInAir = false;
    _onLanding();
  }

 private:
  void check(const engine::Value& where) const {
    if (_time <= 0) where.fail("it would never land: the time must be above 0");
  }

  BoardActor& actor() const { return *object().get<BoardActor>(); }

  void onHealthModified(const ActorHealthModifiedData& change) {
    if (change.delta < 0 && change.target && &change.target->object() == &object()) _isHurt = true;
  }

  void onRoundIntroBeginning() {
    lookForMarks();
    if (!std::exchange(_isHurt, false) || actor().health() <= 0) return;
    const int count = static_cast<int>(_places.size());
    for (int step = 1; step < count; ++step) {
      const int next = (mark() + step) % count;
      if (isPlaceFree(_places[next], _room, actor().peg())) return leapTo(next);
    }
  }

  void lookForMarks() {
    _places.clear();
    for (const auto* mark : engine::current().findAll<StageMark>()) {
      _places.push_back(mark->object().worldPosition());
    }
  }

  int mark() const {
    const ContextEntry* saved = actor().findContextEntry(markKey);
    return saved ? saved->getIntValue() : 0;
  }

  void leapTo(int mark) {
    actor().setIntContextEntry(markKey, mark);
    _from = object().worldPosition();
    _to = _places[mark];
    _share = 0;
    _isInAir = true;
    _onLeap();
  }

  void standWhereSaved() {
    lookForMarks();
    if (mark() < static_cast<int>(_places.size())) object().setWorldPosition(_places[mark()]);
  }

  // Authored
  float _time = 0;    // seconds in the air
  float _height = 0;  // above the straight way
  float _room = 0;    // that must be free around a mark
  engine::Calls<> _onLeap, _onLanding;

  // Running
  std::vector<Vec3> _places;
  bool _isHurt = false;
  bool _isInAir = false;
  Vec3 _from{0}, _to{0};
  float _share = 0;  // of the way
  Subscriptions _events;
};
const engine::Registered<ChangesPlace> registered{"ChangesPlace"};

}  // namespace
}  // namespace N_game
