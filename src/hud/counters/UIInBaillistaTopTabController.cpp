#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

// The tabs above the board come down while the hero sits in the ballista.
class UIInBaillistaTopTabController final : public engine::Component {
 public:
  static void describe(engine::Describe<UIInBaillistaTopTabController>& type) {
    type.base<engine::Component>().required("animator", &UIInBaillistaTopTabController::_animator);
  }

 protected:
  void onEnabled() override {
    using Self = UIInBaillistaTopTabController;
    _events.join<&Self::EnableTabs>(E_GameEvent::EGE_RoundBeginning, this);
    _events.join<&Self::DisableTabs>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::DisableTabs>(E_UIEvent::PauseMenuOpened, this);
    _events.join<&Self::EnableTabs>(E_UIEvent::PauseMenuClosed, this);
    _events.join<&Self::BlockTabs>(E_GameEvent::EGE_DemoRestart, this);
    _events.join<&Self::BlockTabs>(E_GameEvent::EGE_VictoryStartOutroAnims, this);
    _events.join<&Self::UnblockTabs>(E_UIEvent::TitleScreenFinished, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void EnableTabs() {
    if (_blocked) return;
    const ChallengeMan* challenges = ChallengeMan::singleton();
    const std::size_t count = challenges ? challenges->challengeInstances().size() : 0;
    _animator->setNumber("QuestNumber", static_cast<float>(count));
    _animator->setBool("OnScreen", true);
  }
  void DisableTabs() { _animator->setBool("OnScreen", false); }
  void BlockTabs() {
    DisableTabs();
    _blocked = true;
  }
  void UnblockTabs() { _blocked = false; }

  engine::Ref<engine::Animator> _animator;
  bool _blocked = false;
  Subscriptions _events;
};
const engine::Registered<UIInBaillistaTopTabController> registered{"UIInBaillistaTopTabController"};

}  // namespace
}  // namespace N_game
