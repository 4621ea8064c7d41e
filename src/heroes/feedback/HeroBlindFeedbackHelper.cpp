#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/cards/StaysOnPanel.h"

namespace N_game {
namespace {

// The hero's looks say whether it sees where it goes.
class HeroBlindFeedbackHelper final : public engine::Component, public StaysOnPanel {
 public:
  using Self = HeroBlindFeedbackHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("animator", &Self::_animator);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    _events.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
    _events.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
    _events.join<&Self::lookAgain>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  static constexpr auto blind = BuffDefinition::E_Type::Blind;

  void onBuffApplied(const BuffAppliedData& buff) {
    if (buff.target && buff.target->hero() && buff.definition->hasType(blind)) show(true);
  }
  void onBuffRemoved(const BuffRemovedData& buff) {
    if (buff.target && buff.target->hero()) lookAgain();
  }
  void lookAgain() { show(BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), blind)); }
  void show(bool isBlind) {
    if (_animator) _animator->setBool("Blind", isBlind);
  }

  engine::Ref<engine::Animator> _animator;
  Subscriptions _events;
};
const engine::Registered<HeroBlindFeedbackHelper> registered{"HeroBlindFeedbackHelper"};

}  // namespace
}  // namespace N_game
