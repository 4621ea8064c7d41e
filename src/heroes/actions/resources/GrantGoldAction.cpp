#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Gold for the run, as much more as the hero is lucky.
class GrantGoldAction final : public Action {
 public:
  ENGINE_MEMBER_ENUM(E_AmountSource, int, UseInt, UseStat)

  static void describe(engine::Describe<GrantGoldAction>& type) {
    using Self = GrantGoldAction;
    type.base<Action>()
        .field("levelKey", &Self::_levelKey)
        .field("shouldSpawnCallout", &Self::_shouldSpawnCallout)
        .field("amountSource", &Self::_amountSource)
        .field("amount", &Self::_amount)
        .field("amountStat", &Self::_amountStat);
  }

  void trigger(BoardEventContext& context) const override {
    const int gold = amountFor(context);
    BoardActor* hero = ObjectMan::getHeroActor();
    if (_shouldSpawnCallout && hero) {
      CalloutMan::spawnGoldScore(hero->object().worldPosition(), gold);
    }
    Profile::singleton()->modifyLoot(gold);
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    if (_amountSource == E_AmountSource::UseStat) stats.push_back(&_amountStat);
  }

 private:
  int amountFor(const BoardEventContext& context) const {
    if (_amountSource == E_AmountSource::UseInt) return HeroState::multiplyGold(_amount);
    const int level = context.get<int>(_levelKey).value_or(0);
    return HeroState::multiplyGold(static_cast<int>(_amountStat.getValue(level)));
  }

  ContextKey _levelKey = ContextNamespace::KEY_LEVEL;
  bool _shouldSpawnCallout = false;
  E_AmountSource _amountSource = E_AmountSource::UseInt;
  int _amount = 0;
  Stat _amountStat;
};
const engine::Registered<GrantGoldAction> registered{"GrantGoldAction"};

}  // namespace
}  // namespace N_game
