#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"
#include "menus/front/UIListMenu.h"
#include "menus/runtypes/UIPuzzleDisplay.h"
#include "run/profile/E_RunType.h"

namespace N_game {
namespace {

// Opens the run-type menu on the kind of run that the player dealt with last.
class UIRunTypeMenuInitialHighlightHelper final : public engine::Component {
 public:
  using Self = UIRunTypeMenuInitialHighlightHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("listMenu", &Self::_listMenu)
        .required("puzzleDisplay", &Self::_puzzleDisplay)
        .method("setInitialHighlight", &Self::setInitialHighlight);
  }

 protected:
  void onEnabled() override {
    for (E_UIEvent event : {E_UIEvent::RunTypeMenuPreOpen, E_UIEvent::TitleLeaderboardRequested,
                            E_UIEvent::NewRunPromptCanceled}) {
      _events.join<&Self::onRunTypeMenuPreOpen>(event, this);
    }
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onRunTypeMenuPreOpen(const EventArgs& args) {
    if (const E_RunType* runType = args.find<E_RunType>()) _runType = *runType;
  }

  // The entries stand in the order of E_RunType. The mouse that opened the menu lies on one of them
  // by chance only.
  void setInitialHighlight() {
    engine::current().part<engine::Pointers>().rest();
    const bool isPuzzle =
        _runType == E_RunType::DailyPuzzle || _runType == E_RunType::WeeklyChallenge;
    _listMenu->setIndexOfCurrentEntry(isPuzzle ? static_cast<int>(_runType) : 0);
    if (isPuzzle) _puzzleDisplay->openPuzzleBanner();
  }

  engine::Ref<UIListMenu> _listMenu;
  engine::Ref<UIPuzzleDisplay> _puzzleDisplay;
  E_RunType _runType = E_RunType::Normal;
  Subscriptions _events;
};
const engine::Registered<UIRunTypeMenuInitialHighlightHelper> registered{
    "UIRunTypeMenuInitialHighlightHelper"};

}  // namespace
}  // namespace N_game
