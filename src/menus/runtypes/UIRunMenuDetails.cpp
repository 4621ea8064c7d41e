#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "engine/ui/WidgetSelection.h"
#include "menus/front/UIListMenu.h"
#include "menus/runtypes/UIPuzzleDisplay.h"
#include "run/profile/E_RunType.h"

namespace N_game {
namespace {

// Shows the page of the run type that the player is looking at. The entries stand in the order of
// E_RunType.
class UIRunMenuDetails final : public engine::Component {
 public:
  using Self = UIRunMenuDetails;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("listMenu", &Self::_listMenu)
        .required("selection", &Self::_selection)
        .required("entries", &Self::_entries)
        .required("descriptionPanels", &Self::_descriptionPanels)
        .required("puzzleDisplay", &Self::_puzzleDisplay)
        .method("requestLeaderboard", &Self::requestLeaderboard);
  }

 protected:
  void onFrame(float) override {
    setOpen(_listMenu->isOpen());
    if (!_isOpen) return;
    // Where the pointer rests beside the entries, the page stays.
    const auto entry = std::ranges::find(_entries, _selection->selected(),
                                         [](const auto& one) { return one.get(); });
    if (_selection->selected() && entry != _entries.end()) {
      setActivePanel(static_cast<int>(entry - _entries.begin()));
    }
    const bool isDaily = _currentIndex == static_cast<int>(E_RunType::DailyPuzzle);
    if (!isDaily && Control::getActionStarted("MenuButton3")) requestLeaderboard();
  }

 private:
  void setOpen(bool isOpen) {
    if (std::exchange(_isOpen, isOpen) == isOpen || isOpen) return;
    setActivePanel(-1);
    _puzzleDisplay->closePuzzleBanner();
  }

  void setActivePanel(int index) {
    if (index == _currentIndex) return;
    _currentIndex = index;
    for (int i = 0; i < std::ssize(_descriptionPanels); ++i) {
      _descriptionPanels[i]->setActive(i == index);
    }
  }

  void requestLeaderboard() {
    const bool isWeekly = _currentIndex == static_cast<int>(E_RunType::WeeklyChallenge);
    UIEventDispatcher::fireEvent(E_UIEvent::TitleLeaderboardRequested,
                                 isWeekly ? E_RunType::WeeklyChallenge : E_RunType::Normal);
  }

  // Authored
  engine::Ref<UIListMenu> _listMenu;
  engine::Ref<engine::WidgetSelection> _selection;
  std::vector<engine::Ref<engine::Widget>> _entries;
  std::vector<engine::Ref<engine::SceneObject>> _descriptionPanels;  // one for each entry
  engine::Ref<UIPuzzleDisplay> _puzzleDisplay;

  // Running
  bool _isOpen = false;
  int _currentIndex = -1;
};
const engine::Registered<UIRunMenuDetails> registered{"UIRunMenuDetails"};

}  // namespace
}  // namespace N_game
