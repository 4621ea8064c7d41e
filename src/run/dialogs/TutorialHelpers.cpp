// What else happens at a line of a dialog, or after a tutorial.
#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroState.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/TutorialEvents.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// The doors open before the board is won.
class TutorialEarlyExitHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<TutorialEarlyExitHelper>& type) {
    type.base<engine::Component>().required("dialogEventIDToTriggerExits",
                                            &TutorialEarlyExitHelper::_dialogEventIDToTriggerExits);
  }

 protected:
  void onEnabled() override {
    _events.join<&TutorialEarlyExitHelper::onDialogEvent>(E_GameEvent::EGE_DialogEntryEvent, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onDialogEvent(const DialogEntryEventData& entry) {
    if (entry.eventID != _dialogEventIDToTriggerExits) return;
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_EarlyExitPresentRequested);
  }

  std::string _dialogEventIDToTriggerExits;
  Subscriptions _events;
};
const engine::Registered<TutorialEarlyExitHelper> registered{"TutorialEarlyExitHelper"};

// Puts things on the board, or takes them away.
class TutorialGOToggler final : public engine::Component {
 public:
  using Self = TutorialGOToggler;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .field("gameObjects", &Self::_gameObjects)
        .field("toggleOnEventID", &Self::_toggleOnEventID)
        .field("toggleOffEventID", &Self::_toggleOffEventID)
        .field("toggleOnTutorialCompleteID", &Self::_toggleOnTutorialCompleteID)
        .field("toggleOffTutorialCompleteID", &Self::_toggleOffTutorialCompleteID)
        .field("valideHeroType", &Self::_valideHeroType);
  }

 protected:
  void onEnabled() override {
    const HeroState* hero = ObjectMan::getHeroState();
    if (_valideHeroType != E_Hero::EH_INVALID && hero && hero->getType() != _valideHeroType) {
      return object().setActive(false);
    }
    _events.join<&Self::onDialogEntryEvent>(E_GameEvent::EGE_DialogEntryEvent, this);
    _events.join<&Self::onTutorialComplete>(E_GameEvent::EGE_TutorialSequenceComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onDialogEntryEvent(const DialogEntryEventData& entry) {
    toggle(entry.eventID, _toggleOnEventID, _toggleOffEventID);
  }
  void onTutorialComplete(const TutorialCompletedData& tutorial) {
    toggle(tutorial.dialogID, _toggleOnTutorialCompleteID, _toggleOffTutorialCompleteID);
  }
  void toggle(const std::string& id, const std::string& on, const std::string& off) {
    if (id.empty() || (id != on && id != off)) return;
    for (const auto& one : _gameObjects) {
      if (one) one->setActive(id == on);
    }
  }

  std::vector<engine::Ref<engine::SceneObject>> _gameObjects;
  std::string _toggleOnEventID;
  std::string _toggleOffEventID;
  std::string _toggleOnTutorialCompleteID;
  std::string _toggleOffTutorialCompleteID;
  E_Hero _valideHeroType = E_Hero::EH_Warrior;
  Subscriptions _events;
};
const engine::Registered<TutorialGOToggler> registered{"TutorialGOToggler"};

// On the practice board the player may go on for as long as he likes. When all monsters have
// fallen, the lesson ends.
class PracticeEnd final : public engine::Component {
 public:
  static void describe(engine::Describe<PracticeEnd>& type) { type.base<engine::Component>(); }

 protected:
  void onCreated() override {
    _events.join<&PracticeEnd::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
  }

 private:
  void onPegDefeated() {
    const Profile& profile = *Profile::singleton();
    if (!profile.isPractising() || !profile.suppressFinale()) return;
    if (!ObjectMan::hasDefeatedRequiredEnemies()) return;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                   DialogEntryEventData{.eventID = "RemoveSkillOnlyEnemy"});
  }

  Subscriptions _events;
};
const engine::Registered<PracticeEnd> registered{"PracticeEnd"};

}  // namespace
}  // namespace N_game
