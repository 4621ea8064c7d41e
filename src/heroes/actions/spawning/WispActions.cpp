#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/data/Describe.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// The hero has at most `wispCountMax` wisps. Any more are counted, but don't appear.
class WispAction : public Action {
 protected:
  template <class Self>
  static engine::Describe<Self>& describeCount(engine::Describe<Self>& type) {
    return type.template base<Action>()
        .field("wispCountKey", &Self::_wispCountKey)
        .field("heroKey", &Self::_heroKey)
        .field("wispCountMax", &Self::_wispCountMax);
  }

  std::optional<int> countWisps(const BoardEventContext& context) const {
    const BoardActor* hero = context.getActor(_heroKey);
    if (!hero) return std::nullopt;
    const ContextEntry* count = hero->findContextEntry(_wispCountKey);
    return count ? count->getIntValue() : 0;
  }

  ContextKey _wispCountKey = ContextNamespace::KEY_WISP_COUNT;
  ContextKey _heroKey = ContextNamespace::KEY_HERO;
  int _wispCountMax = 10;
};

class TryAddWispAction final : public WispAction {
 public:
  static void describe(engine::Describe<TryAddWispAction>& type) {
    using Self = TryAddWispAction;
    describeCount(type)
        .required("spawnBoardActorAction", &Self::_spawnBoardActorAction)
        .required("incrementContextEntryAction", &Self::_incrementContextEntryAction);
  }

  void trigger(BoardEventContext& context) const override {
    if (countWisps(context).value_or(_wispCountMax) < _wispCountMax) {
      _spawnBoardActorAction->trigger(context);
    }
    _incrementContextEntryAction->trigger(context);
  }
  void getStats(std::vector<const Stat*>& stats) const override {
    _spawnBoardActorAction->getStats(stats);
  }

 private:
  const Action* _spawnBoardActorAction = nullptr;
  const Action* _incrementContextEntryAction = nullptr;
};

class TryRemoveWispAction final : public WispAction {
 public:
  static void describe(engine::Describe<TryRemoveWispAction>& type) {
    using Self = TryRemoveWispAction;
    describeCount(type)
        .required("removeBoardActorAction", &Self::_removeBoardActorAction)
        .required("decrementContextEntryAction", &Self::_decrementContextEntryAction);
  }

  // Wisps above the maximum are only counted, so there is none to remove.
  void trigger(BoardEventContext& context) const override {
    if (countWisps(context).value_or(_wispCountMax + 1) <= _wispCountMax) {
      _removeBoardActorAction->trigger(context);
    }
    _decrementContextEntryAction->trigger(context);
  }

 private:
  const Action* _removeBoardActorAction = nullptr;
  const Action* _decrementContextEntryAction = nullptr;
};

const engine::Registered<TryAddWispAction> registered{"TryAddWispAction"};
const engine::Registered<TryRemoveWispAction> registered{"TryRemoveWispAction"};

}  // namespace
}  // namespace N_game
