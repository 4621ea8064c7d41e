#include "app/ListEx.h"
#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroModel.h"
#include "hud/board/UIBuffIndicator.h"
#include "hud/board/UIBuffIndicatorArena.h"
#include "hud/frame/CardText.h"
#include "hud/frame/HoverOnData.h"
#include "hud/frame/UIHoverTextHelper.h"
#include "hud/hero/UIHeroModel.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

constexpr auto anyMenu = static_cast<Menu>(~0U);  // talks and shows, too

// Explains what on the board the mouse has come to rest on, since whoever aims passes over
// everything. What a monster's card says isn't said again, only what the words there mean.
class BoardCaption final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardCaption>& type) {
    type.base<engine::Component>()
        .field("secondsOfRest", &BoardCaption::_secondsOfRest)
        .required("unknownBottle", &BoardCaption::_unknownBottle);
  }

 protected:
  void onEnabled() override {
    using Self = BoardCaption;
    _events.join<&Self::onPanelAsked>(E_UIEvent::UIEnemyPanelHoverOn, this);
    _events.join<&Self::onPanelLeft>(E_UIEvent::UIEnemyPanelHoverOff, this);
  }
  void onDisabled() override {
    _events.leave();
    show("");
  }

  void onFrame(float time) override {
    const engine::Vec2 mouse = engine::services().input.mousePosition();
    const bool rests = std::exchange(_mouse, mouse) == mouse;
    _resting = rests ? _resting + time : 0;
    _hasAsked = isTimeToRead() && (_hasAsked || !rests);
    const bool isAsking = _hasAsked && (_resting >= _secondsOfRest || !_shown.text.empty());
    show(isAsking ? captionAt(mouse) : "");
  }

 private:
  using Kind = const PegDefinition*;
  void onPanelAsked(const Kind& kind) { _onPanel = kind; }
  void onPanelLeft(const Kind&) { _onPanel = nullptr; }

  static bool isTimeToRead() {
    const HeroModel* hero = ObjectMan::getHeroModel();
    return hero && hero->isInBallista() && !OpenMenus::isAny(anyMenu) &&
           !GameParams::disableHoverText() &&
           Control::getLastActiveDevice() == E_Device::KeyboardMouse;
  }

  std::string captionAt(const engine::Vec2& mouse) const {
    if (_onPanel) return meaningsIn(_onPanel->abilityText(0));
    const engine::SceneObject* panel = ObjectMan::getUIHero();
    for (const auto& sign :
         signsAt(panel ? panel->get<UIHeroModel>()->statusIconAnchor() : nullptr)) {
      if (isNear(mouse, sign->object(), 3)) return sign->caption();
    }
    if (const auto* thing = UIHoverTextHelper::at(mouse)) return thing->text();
    for (const PegState* peg : ObjectMan::getPegs()) {
      constexpr float margin = 0.6f;  // around a small one
      if (peg->health() <= 0 || !isNear(mouse, peg->object(), peg->getRadius() + margin)) continue;
      if (std::string text = captionOf(*peg); !text.empty()) return text;
    }
    return "";
  }

  static bool isNear(const engine::Vec2& mouse, const engine::SceneObject& thing, float radius) {
    const engine::Camera* camera = engine::Camera::showing(thing);
    return camera &&
           glm::length(engine::Vec2(camera->toWorld(mouse) - thing.worldPosition())) <= radius;
  }

  static std::vector<engine::Ref<UIBuffIndicator>> signsAt(const engine::SceneObject* anchor) {
    const auto* arena = anchor ? anchor->get<UIBuffIndicatorArena>() : nullptr;
    return arena ? arena->indicators() : std::vector<engine::Ref<UIBuffIndicator>>();
  }

  // What it is and does, and what lies on it.
  std::string captionOf(const PegState& peg) const {
    const PegDefinition& kind = *peg.definition();
    const bool isOfUse = !kind.speaksOfMonsters || !ObjectMan::hasDefeatedRequiredEnemies();
    const std::string habit = isOfUse ? kind.abilityText(peg.level()) : "";
    const bool hasCard = kind.requiresUIEnemyPanel && kind.uiDefinitionId() == kind.name();
    std::string text;
    const auto add = [&text](const std::string& line) {
      if (!line.empty()) text += (text.empty() ? "" : "\n") + line;
    };
    if (kind.needsRandomPotionModelPrefab && !isKnown(kind)) {
      add(sceneText(_unknownBottle));
    } else {
      if (!hasCard && !habit.empty()) add(N_game::captionOf(kind.displayName(), habit));
      add(meaningsIn(habit));
    }
    if (!peg.model()) return text;
    for (const auto& sign : signsAt(&peg.model()->getStatusIconAnchor())) add(sign->caption());
    return text;
  }

  static std::string meaningsIn(const std::string& habit) {
    std::string text;
    for (const std::string& effect : effectsNamedIn(habit)) {
      text += (text.empty() ? "" : "\n") + withCues(effect, "cue");
    }
    return text;
  }

  static bool isKnown(const PegDefinition& bottle) {
    return N_extensions::ListEx::Contains(Profile::singleton()->randomPotionsLearned(), &bottle);
  }

  void show(const std::string& text) {
    if (text == _shown.text) return;
    if (!_shown.text.empty()) UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOff, _shown);
    _shown.text = text;
    if (!text.empty()) UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOn, _shown);
  }

  // Authored
  float _secondsOfRest = 1;
  TextId _unknownBottle;  // until one of its kind was drunk

  // Running
  engine::Vec2 _mouse{0};
  float _resting = 0;       // seconds
  bool _hasAsked = false;   // the mouse has moved since the board can be read
  Kind _onPanel = nullptr;  // that the player looks at in the list of monsters
  HoverOnData _shown{.isForRestingMouse = true};
  Subscriptions _events;
};
const engine::Registered<BoardCaption> registered{"BoardCaption"};

}  // namespace
}  // namespace N_game
