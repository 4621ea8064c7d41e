#include <algorithm>
#include <cmath>
#include <limits>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/Standing.h"
#include "engine/objects/Component.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/buffs/BuffMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// A room's last monster loses heart once it has stood alone for a shot: from then on a single hit
// is too much for it. Whoever never hits it waits for some shots until it loses health as well, but
// for the last of it. What is decided by then should not take long. After very many shots all of
// them tire like that, however few have fallen.
class LastOneFalters final : public engine::Component {
 public:
  using Self = LastOneFalters;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("buff", &Self::_buff)
        .field("shotsBeforeLoss", &Self::_shotsBeforeLoss)
        .field("lostPerShot", &Self::_lostPerShot)
        .field("shotsBeforeAllTire", &Self::_shotsBeforeAllTire);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::look>(E_GameEvent::EGE_RoundIntroPresentationRequested, this);
    _events.join<&Self::giveUp>(E_GameEvent::EGE_RoundEnding, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  // Puzzles and bosses go by figures of their own.
  void look() {
    const Profile& profile = *Profile::singleton();
    if (profile.activeRunType() == E_RunType::DailyPuzzle) return;
    if (profile.getCurrentRoundIndex() >= _shotsBeforeAllTire) return allTire();
    const PegState* last = nullptr;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!stands(*peg) || (peg->isBoss() && isOutOfReach(*peg))) continue;
      if (last || peg->isBoss()) return void(_alone = nullptr);
      last = peg;
    }
    if (!last) return;
    BoardActor* actor = last->boardActor();
    _shotsAlone = _alone.get() == actor ? _shotsAlone + 1 : 0;
    _alone = actor;
    if (_shotsAlone < 1) return;
    discourage(*last);
    // What can't be hurt doesn't lose heart either.
    if (_shotsAlone >= _shotsBeforeLoss && !isOutOfReach(*last)) weaken(*last);
    _healthBefore = last->health();
  }

  void allTire() {
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!stands(*peg)) continue;
      discourage(*peg);
      weaken(*peg);
    }
  }

  static bool isOutOfReach(const PegState& peg) {
    return peg.getStatValue(Stat::E_Type::Invulnerability) > 0;
  }

  void discourage(const PegState& peg) const {
    BoardActor* actor = peg.boardActor();
    BuffMan::applyBuff(_buff, _buff->name(), actor, actor, actor, peg.level(), 1);
  }

  // Elites, the largest of all, see their fight through.
  void giveUp() {
    if (!_alone || _shotsAlone < 1) return;
    const PegState& last = *_alone->peg();
    const bool isHurt = last.health() > 0 && last.health() < _healthBefore;
    if (!isHurt || last.definition()->size == E_PegSize::ExtraLarge) return;
    _alone->modifyOwnHealth(E_HealthModificationReason::Buff, -last.health());
  }

  void weaken(const PegState& peg) const {
    const float lost = std::nearbyint(peg.maxHealth() * _lostPerShot / 100);
    const float most = std::min(lost, peg.health() - 1);
    if (most > 0) peg.boardActor()->modifyOwnHealth(E_HealthModificationReason::Buff, -most);
  }

  // Authored
  const BuffDefinition* _buff = nullptr;  // lasts for a shot
  int _shotsBeforeLoss = 0;
  float _lostPerShot = 0;  // percent of its health
  int _shotsBeforeAllTire = std::numeric_limits<int>::max();

  // Running
  engine::Ref<BoardActor> _alone;
  int _shotsAlone = 0;
  float _healthBefore = 0;  // when the shot began
  Subscriptions _events;
};
const engine::Registered<LastOneFalters> registered{"LastOneFalters"};

}  // namespace
}  // namespace N_game
