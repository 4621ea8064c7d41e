#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroBase.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// How the last boss takes its leave, while the hero hangs in the air, and what goes with it. A clip
// says when the outro is over; an endless run goes on.
class BossWormVictoryAnimHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<BossWormVictoryAnimHelper>& type) {
    using Self = BossWormVictoryAnimHelper;
    type.base<engine::Component>()
        .field("pegModel", &Self::_pegModel)
        .field("pegAnimToTrigger", &Self::_pegAnimToTrigger)
        .field("pegAnimToTriggerEndlessWin", &Self::_pegAnimToTriggerEndlessWin)
        .field("animator", &Self::_animator)
        .field("triggerToSet", &Self::_triggerToSet)
        .field("triggerToSetOnEndlessWin", &Self::_triggerToSetOnEndlessWin)
        .method("VictoryAnimsComplete", &Self::VictoryAnimsComplete);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = BossWormVictoryAnimHelper;
    _events.join<&Self::onVictoryStartOutroAnims>(Event::EGE_VictoryStartOutroAnims, this);
    _events.join<&Self::onEndlessVictoryTriggered>(Event::EGE_EndlessVictoryTriggered, this);
    _events.join<&Self::onLoadSaveGameComplete>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onVictoryStartOutroAnims() {
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (hero && hero->physics()) hero->physics()->setEnabled(false);
    play(_pegAnimToTrigger);
    set(_triggerToSet);
  }
  void onEndlessVictoryTriggered() {
    play(_pegAnimToTriggerEndlessWin);
    set(_triggerToSetOnEndlessWin);
  }
  void onLoadSaveGameComplete() {
    if (ObjectMan::hasDefeatedRequiredEnemies()) set(_triggerToSetOnEndlessWin);
  }
  void VictoryAnimsComplete() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_VictoryCompleteOutroAnims);
  }

  void play(E_PegAnimationType animation) const {
    if (animation != E_PegAnimationType::INVALID && _pegModel) _pegModel->playAnimation(animation);
  }
  void set(const std::string& trigger) const {
    if (_animator && !trigger.empty()) _animator->setTrigger(trigger);
  }

  engine::Ref<PegModel> _pegModel;
  E_PegAnimationType _pegAnimToTrigger = E_PegAnimationType::INVALID;
  E_PegAnimationType _pegAnimToTriggerEndlessWin = E_PegAnimationType::INVALID;
  engine::Ref<engine::Animator> _animator;
  std::string _triggerToSet;
  std::string _triggerToSetOnEndlessWin;
  Subscriptions _events;
};
const engine::Registered<BossWormVictoryAnimHelper> registered{"BossWormVictoryAnimHelper"};

}  // namespace
}  // namespace N_game
