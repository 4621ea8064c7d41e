#include "app/events/UIEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/SceneObject.h"
#include "hud/frame/HoverOnData.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

// Has a caption, which shows while the pointer rests on its object.
class UIHoverTextHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHoverTextHelper>& type) {
    type.base<engine::Component>()
        .required("hoverText", &UIHoverTextHelper::_hoverText)
        .method("setHoverText", &UIHoverTextHelper::setHoverText);
  }

 protected:
  void onDisabled() override { request(E_UIEvent::HoverTextOff); }

 private:
  void setHoverText(bool isShown) {
    if (GameParams::disableHoverText()) return;
    request(isShown ? E_UIEvent::HoverTextOn : E_UIEvent::HoverTextOff);
  }

  void request(E_UIEvent event) const {
    const HoverOnData caption{.text = DKStringTable::getEntry(E_StringTable::Scene, _hoverText),
                              .position = engine::Vec2(object().worldPosition())};
    UIEventDispatcher::fireEvent(event, caption);
  }

  std::string _hoverText;  // id of a text in the table Scene
};
const engine::Registered<UIHoverTextHelper> registered{"UIHoverTextHelper"};

}  // namespace
}  // namespace N_game
