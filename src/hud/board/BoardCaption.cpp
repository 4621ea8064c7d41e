#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroModel.h"
#include "hud/frame/CardText.h"
#include "hud/frame/HoverOnData.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

constexpr float margin = 0.6f;  // around a small peg

// Explains what on the board does something, once the mouse has come to rest there: whoever aims
// passes over it. Monsters have their cards.
class BoardCaption final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardCaption>& type) {
    type.base<engine::Component>().field("secondsOfRest", &BoardCaption::_secondsOfRest);
  }

 protected:
  void onFrame(float time) override {
    const engine::Vec2 mouse = engine::services().input.mousePosition();
    const bool rests = std::exchange(_mouse, mouse) == mouse;
    _resting = rests ? _resting + time : 0;
    const bool isAsking = _resting >= _secondsOfRest || !_shown.text.empty();
    const PegState* peg = isAsking ? pegBelow(mouse) : nullptr;
    show(peg ? textOf(*peg) : "");
  }
  void onDisabled() override { show(""); }

 private:
  static std::string textOf(const PegState& peg) {
    const PegDefinition& kind = *peg.definition();
    return "<s=1.2>" + kind.displayName() + "</s>\n" +
           withCues(kind.abilityText(peg.level()), "cue");
  }

  static const PegState* pegBelow(const engine::Vec2& mouse) {
    const bool isAsked = Control::getLastActiveDevice() == E_Device::KeyboardMouse &&
                         !OpenMenus::isAny() && !GameParams::disableHoverText();
    const HeroModel* hero =
        ObjectMan::getHeroModel();  // before it is loaded, the curtain is closed
    if (!isAsked || !hero || !hero->isInBallista()) return nullptr;
    for (const PegState* peg : ObjectMan::getPegs()) {
      const PegDefinition& kind = *peg->definition();
      if (kind.requiresUIEnemyPanel || peg->health() <= 0 || !kind.hasAbilityText()) continue;
      const engine::Camera* camera = engine::Camera::showing(peg->object());
      if (!camera) continue;
      const engine::Vec2 way(camera->toWorld(mouse) - peg->object().worldPosition());
      if (glm::length(way) <= peg->getRadius() + margin) return peg;
    }
    return nullptr;
  }

  void show(const std::string& text) {
    if (text == _shown.text) return;
    if (!_shown.text.empty()) UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOff, _shown);
    _shown = {.text = text, .isWaitedFor = true};
    if (!text.empty()) UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOn, _shown);
  }

  float _secondsOfRest = 0.5f;

  engine::Vec2 _mouse{0};
  float _resting = 0;  // seconds
  HoverOnData _shown;
};
const engine::Registered<BoardCaption> registeredCaption{"BoardCaption"};

}  // namespace
}  // namespace N_game
