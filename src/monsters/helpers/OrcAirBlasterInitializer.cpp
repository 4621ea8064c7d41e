#include "app/random/StatefulRandom.h"
#include "board/BoardActor.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Picks one of a monster's pipes on either side, for as long as the board stands. Its triggers know
// the choice by a key for each pipe.
class OrcAirBlasterInitializer final : public engine::Component {
 public:
  static void describe(engine::Describe<OrcAirBlasterInitializer>& type) {
    using Self = OrcAirBlasterInitializer;
    type.base<engine::Component>()
        .required("leftSideContextEntryIDs", &Self::_leftSideContextEntryIDs)
        .required("rightSideContextEntryIDs", &Self::_rightSideContextEntryIDs)
        .required("leftSideBlasterGOs", &Self::_leftSideBlasterGOs)
        .required("rightSideBlasterGOs", &Self::_rightSideBlasterGOs)
        .check<&Self::check>();
  }

 protected:
  void onFrame(float) override {
    BoardActor* actor = _isDone ? nullptr : object().get<BoardActor>();
    if (!actor) return;
    _isDone = true;
    if (recall(*actor, _leftSideContextEntryIDs, _leftSideBlasterGOs)) {
      recall(*actor, _rightSideContextEntryIDs, _rightSideBlasterGOs);
      return;
    }
    const std::shared_ptr<StatefulRandom> random = Profile::singleton()->getRoomDerivedRandom();
    choose(*actor, _leftSideContextEntryIDs, _leftSideBlasterGOs, *random);
    choose(*actor, _rightSideContextEntryIDs, _rightSideBlasterGOs, *random);
  }

 private:
  using Keys = std::vector<ContextKey>;
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;

  // What a save remembers is shown again, and nothing drawn.
  static bool recall(const BoardActor& actor, const Keys& keys, const Objects& blasters) {
    for (std::size_t i = 0; i < keys.size(); ++i) {
      if (!actor.findContextEntry(keys[i])) continue;
      blasters[i]->setActive(true);
      return true;
    }
    return false;
  }
  static void choose(BoardActor& actor, const Keys& keys, const Objects& blasters,
                     StatefulRandom& random) {
    const int chosen = random.Range(0, static_cast<int>(keys.size()));
    actor.setBoolContextEntry(keys[chosen], true);
    blasters[chosen]->setActive(true);
  }

  void check(const engine::Value& where) const {
    if (_leftSideContextEntryIDs.empty() || _rightSideContextEntryIDs.empty() ||
        _leftSideContextEntryIDs.size() != _leftSideBlasterGOs.size() ||
        _rightSideContextEntryIDs.size() != _rightSideBlasterGOs.size()) {
      where.fail("each side needs a key for each of its blasters, and at least one");
    }
  }

  Keys _leftSideContextEntryIDs, _rightSideContextEntryIDs;
  Objects _leftSideBlasterGOs, _rightSideBlasterGOs;
  bool _isDone = false;
};

const engine::Registered<OrcAirBlasterInitializer> registered{"OrcAirBlasterInitializer"};

}  // namespace
}  // namespace N_game
