#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/frame/CardText.h"
#include "hud/frame/HoverOnData.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

constexpr float margin = 0.6f;  // around a small peg

// Explains what on the board does something, once the mouse has come to rest there: whoever aims
// passes over it. Monsters have their cards.
class BoardCaption final : public engine::Component {
  // What somebody has in hand, and what comes of it.
  struct Held {
    static void describe(engine::Describe<Held>& type) {
      type.required("buff", &Held::buff).required("text", &Held::text);
    }
    const BuffDefinition* buff = nullptr;
    TextId text;  // of a lesson
  };

 public:
  static void describe(engine::Describe<BoardCaption>& type) {
    type.base<engine::Component>()
        .field("secondsOfRest", &BoardCaption::_secondsOfRest)
        .field("held", &BoardCaption::_held);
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
  std::string textOf(const PegState& peg) const {
    if (const Held* held = heldBy(peg)) {
      return withCues(
          StringProcessor::process(DKStringTable::getEntry(E_StringTable::Dialog, held->text)),
          "cue");
    }
    const PegDefinition& kind = *peg.definition();
    return "<s=1.2>" + kind.displayName() + "</s>\n" +
           withCues(kind.abilityText(peg.level()), "cue");
  }

  const Held* heldBy(const PegState& peg) const {
    const auto found = std::ranges::find_if(_held, [&](const Held& one) {
      return BuffMan::hasBuffApplied(peg.boardActor(), one.buff, "");
    });
    return found == _held.end() ? nullptr : &*found;
  }

  const PegState* pegBelow(const engine::Vec2& mouse) {
    const bool isAsked = Control::getLastActiveDevice() == E_Device::KeyboardMouse &&
                         !OpenMenus::isAny() && !GameParams::disableHoverText();
    const HeroModel* hero =
        ObjectMan::getHeroModel();  // before it is loaded, the curtain is closed
    if (!isAsked || !hero || !hero->isInBallista()) return nullptr;
    for (const PegState* peg : ObjectMan::getPegs()) {
      const PegDefinition& kind = *peg->definition();
      const bool isKnown = kind.requiresUIEnemyPanel || !kind.hasAbilityText();
      if (peg->health() <= 0 || (isKnown && !heldBy(*peg))) continue;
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
  std::vector<Held> _held;

  engine::Vec2 _mouse{0};
  float _resting = 0;  // seconds
  HoverOnData _shown;
};
const engine::Registered<BoardCaption> registeredCaption{"BoardCaption"};

}  // namespace
}  // namespace N_game
