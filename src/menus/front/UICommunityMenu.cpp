#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "engine/draw/Camera.h"
#include "engine/ui/WidgetSelection.h"
#include "hud/frame/PageScroll.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
namespace {

constexpr float usualHeight = 90;  // of what a camera shows

// A sheet that is longer than the screen. The player moves it between its two ends; what can be
// pressed stays where it is.
class UICommunityMenu final : public engine::Component {
 public:
  using Self = UICommunityMenu;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("panel", &Self::_panel)
        .required("selection", &Self::_selection)
        .required("back", &Self::_back)
        .required("shade", &Self::_shade)
        .required("page", &Self::_page)
        .required("scroll", &Self::_scroll)
        .required("startingYOffset", &Self::_startingYOffset)
        .required("yScrollLimit", &Self::_yScrollLimit)
        .method("initializeMenu", &Self::initializeMenu)
        .method("close", &Self::close);
  }

 protected:
  void onCreated() override {
    _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onEnterComplete>(this));
    _selection->setEnabled(false);
    _shade->setActive(false);
  }

  void onFrame(float time) override {
    if (_menuOpen) setPageY(_page->position().y + _scroll.read(time));
  }

 private:
  void initializeMenu() {
    setPageY(_startingYOffset);
    _shade->setActive(true);
    _panel->enter();
    UIEventDispatcher::fireEvent(E_UIEvent::CommunityMenuOpened);
  }

  void onEnterComplete() {
    setMenuOpen(true);
    if (!Control::isPointing()) _selection->select(_back.get());
  }

  void close() {
    if (!_menuOpen) return;
    _shade->setActive(false);
    _panel->exit();
    setMenuOpen(false);
  }

  void setMenuOpen(bool isOpen) {
    _menuOpen = isOpen;
    _selection->setEnabled(isOpen);
    if (!isOpen) UIEventDispatcher::fireEvent(E_UIEvent::CommunityMenuClosed);
  }

  void setPageY(float y) {
    const engine::Vec3 place = _page->position();
    const float end = std::max(_startingYOffset, _yScrollLimit - moreInSight());
    _page->setPosition({place.x, std::clamp(y, _startingYOffset, end), place.z});
  }

  // How much further down the page can be seen in a window that is taller than usual.
  float moreInSight() const {
    const engine::Camera* camera = engine::Camera::showing(*_page);
    return camera ? std::max(0.0f, (camera->view().size().y - usualHeight) / 2) : 0;
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::WidgetSelection> _selection;
  engine::Ref<engine::Widget> _back;
  engine::Ref<engine::SceneObject> _shade;  // keeps the pointer from all behind the menu
  engine::Ref<engine::SceneObject> _page;
  PageScroll _scroll;
  float _startingYOffset = 0;
  float _yScrollLimit = 0;

  // Running
  bool _menuOpen = false;
};
const engine::Registered<UICommunityMenu> registered{"UICommunityMenu"};

}  // namespace
}  // namespace N_game
