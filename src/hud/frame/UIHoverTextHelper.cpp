#include "app/events/UIEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/SceneObject.h"
#include "hud/frame/HoverOnData.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

// Has a caption, which shows while the pointer rests on its object.
class UIHoverTextHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHoverTextHelper>& type) {
    type.base<engine::Component>()
        .required("hoverText", &UIHoverTextHelper::_hoverText)
        .field("relic", &UIHoverTextHelper::_relic)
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
    const HoverOnData caption{.text = text(), .position = engine::Vec2(object().worldPosition())};
    UIEventDispatcher::fireEvent(event, caption);
  }

  std::string text() const {
    const RelicDefinition* relic = GameParams::getRelicDefinition(_relic);
    if (!relic) return DKStringTable::getEntry(E_StringTable::Scene, _hoverText);
    const bool isLocked = Profile::singleton()->getRelicUnlockState(_relic) == E_RelicState::Locked;
    return relic->iconString + " " + relic->playerFacingName() + "<br>" +
           relic->playerFacingDescription() +
           (isLocked ? "<br><q=lock> " + relic->lockedText() : "");
  }

  std::string _hoverText;             // id of a text in the table Scene
  E_Relic _relic = E_Relic::INVALID;  // or all that there is to say about this one
};
const engine::Registered<UIHoverTextHelper> registered{"UIHoverTextHelper"};

}  // namespace
}  // namespace N_game
