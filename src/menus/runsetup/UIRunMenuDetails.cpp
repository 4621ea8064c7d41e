#include "engine/ui/WidgetSelection.h"
#include "menus/front/UIListMenu.h"

namespace N_game {
namespace {

// Shows the page of the run type that the player is looking at, if it has one.
class UIRunMenuDetails final : public engine::Component {
 public:
  using Self = UIRunMenuDetails;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("listMenu", &Self::_listMenu)
        .required("selection", &Self::_selection)
        .required("entries", &Self::_entries)
        .required("descriptionPanels", &Self::_descriptionPanels);
  }

 protected:
  void onFrame(float) override {
    if (!_listMenu->isOpen()) return setActivePanel(-1);
    const engine::Widget* selected = _selection->selected();
    if (!selected) return;  // the pointer rests beside the menu
    const auto entry = std::find_if(_entries.begin(), _entries.end(),
                                    [&](const auto& one) { return one.get() == selected; });
    setActivePanel(static_cast<int>(entry - _entries.begin()));
  }

 private:
  void setActivePanel(int index) {
    if (index == _currentIndex) return;
    _currentIndex = index;
    for (int i = 0; i < std::ssize(_descriptionPanels); ++i) {
      _descriptionPanels[i]->setActive(i == index);
    }
  }

  engine::Ref<UIListMenu> _listMenu;
  engine::Ref<engine::WidgetSelection> _selection;
  std::vector<engine::Ref<engine::Widget>> _entries;
  std::vector<engine::Ref<engine::SceneObject>> _descriptionPanels;  // one for each entry
  int _currentIndex = -1;
};
const engine::Registered<UIRunMenuDetails> registered{"UIRunMenuDetails"};

}  // namespace
}  // namespace N_game
