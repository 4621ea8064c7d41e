#include "app/ListEx.h"
#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/board/HasCaption.h"
#include "hud/board/UIBuffIndicator.h"
#include "hud/board/UIBuffIndicatorArena.h"
#include "hud/board/UIEnemyPanelInfo.h"
#include "hud/frame/CardText.h"
#include "hud/frame/HoverOnData.h"
#include "hud/hero/UIHeroModel.h"
#include "physics/preview/SimVisualizer.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

constexpr float margin = 0.6f;                    // around a small peg
constexpr auto anyMenu = static_cast<Menu>(~0U);  // talks and shows, too
constexpr float signRadius = 3;                   // of a status

// Explains what on the board somebody points at: where the mouse has come to rest, since whoever
// aims passes over everything, or what the shot would meet while a controller asks for details.
// What a monster's card says isn't said again: the card steps forward.
class BoardCaption final : public engine::Component {
  struct Answer {
    std::string text;
    UIEnemyPanelInfo* card = nullptr;  // that says more
  };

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
        .field("held", &BoardCaption::_held)
        .field("unknownBottle", &BoardCaption::_unknownBottle)
        .field("unknownBottleText", &BoardCaption::_unknownBottleText);
  }

 protected:
  void onFrame(float time) override {
    const engine::Vec2 mouse = engine::services().input.mousePosition();
    const bool rests = std::exchange(_mouse, mouse) == mouse;
    _resting = rests ? _resting + time : 0;
    _hasAsked = isTimeToRead() && (_hasAsked || !rests);
    if (!isTimeToRead()) return show({});
    if (Control::getLastActiveDevice() != E_Device::KeyboardMouse) return showWhatIsAimedAt();
    const bool isAnswered = _card || !_shown.text.empty();
    const bool isAsking = _hasAsked && (_resting >= _secondsOfRest || isAnswered);
    show(isAsking ? answerAt(mouse) : Answer());
  }
  void onEnabled() override {
    using Self = BoardCaption;
    _events.join<&Self::onPanelAsked>(E_UIEvent::UIEnemyPanelHoverOn, this);
    _events.join<&Self::onPanelLeft>(E_UIEvent::UIEnemyPanelHoverOff, this);
  }
  void onDisabled() override {
    _events.leave();
    show({});
  }

 private:
  using Kind = const PegDefinition*;
  void onPanelAsked(const Kind& kind) { _onPanel = kind; }
  void onPanelLeft(const Kind&) { _onPanel = nullptr; }

  // Its card says what a monster does, but has no room for what the words there mean.
  static std::string meaningsOnCard(const PegDefinition& kind, int level = 0) {
    std::string text;
    for (const std::string& effect : effectsNamedIn(kind.abilityText(level))) {
      text += (text.empty() ? "" : "\n") + withCues(effect, "cue");
    }
    return text;
  }

  static bool isTimeToRead() {
    const HeroModel* hero =
        ObjectMan::getHeroModel();  // before it is loaded, the curtain is closed
    return hero && hero->isInBallista() && !OpenMenus::isAny(anyMenu) &&
           !GameParams::disableHoverText();
  }

  void showWhatIsAimedAt() {
    const PegState* peg = Control::getAction("ViewEnemyDetails") ? pegAimedAt() : nullptr;
    const engine::Camera* board = peg ? engine::Camera::showing(peg->object()) : nullptr;
    const engine::Camera* screen = engine::Camera::showing(object());
    if (!board || !screen) return show({});
    const engine::Vec2 pixels = board->toPixels(peg->object().worldPosition());
    show(answerOf(*peg), engine::Vec2(screen->toWorld(pixels)));
  }

  const PegState* pegAimedAt() {
    if (!_preview) {
      const auto previews = engine::current().findAll<SimVisualizer>();
      if (previews.empty()) return nullptr;
      _preview = previews.front();
    }
    const EnginePhysicsObject* met = _preview->whatIsMet();
    return met ? met->object().getInParents<PegState>() : nullptr;
  }

  Answer answerAt(const engine::Vec2& mouse) const {
    if (_onPanel) return {meaningsOnCard(*_onPanel)};
    const engine::SceneObject* panel = ObjectMan::getUIHero();
    if (const UIHeroModel* hero = panel ? panel->get<UIHeroModel>() : nullptr) {
      const UIBuffIndicator* sign = signAt(mouse, hero->statusIconAnchor());
      if (sign) return {sign->caption()};
    }
    if (const HasCaption* thing = HasCaption::at(mouse)) return {thing->caption()};
    const PegState* peg = pegAt(mouse);
    return peg ? answerOf(*peg) : Answer();
  }

  Answer answerOf(const PegState& peg) const {
    for (UIEnemyPanelInfo* card : engine::current().findAll<UIEnemyPanelInfo>()) {
      if (!card->tellsOf(peg)) continue;
      return {withStates(meaningsOnCard(*peg.definition(), peg.level()), peg), card};
    }
    return {captionOf(peg)};
  }

  static bool isNear(const engine::Vec2& mouse, const engine::SceneObject& thing, float radius) {
    const engine::Camera* camera = engine::Camera::showing(thing);
    return camera &&
           glm::length(engine::Vec2(camera->toWorld(mouse) - thing.worldPosition())) <= radius;
  }

  static std::vector<const UIBuffIndicator*> signsAround(const engine::SceneObject* anchor) {
    std::vector<const UIBuffIndicator*> signs;
    const auto* arena = anchor ? anchor->get<UIBuffIndicatorArena>() : nullptr;
    if (!arena) return signs;
    for (const auto& sign : arena->indicators()) {
      if (sign) signs.push_back(sign.get());
    }
    return signs;
  }
  static std::vector<const UIBuffIndicator*> signsOf(const PegState& peg) {
    return signsAround(peg.model() ? &peg.model()->getStatusIconAnchor() : nullptr);
  }
  static const UIBuffIndicator* signAt(const engine::Vec2& mouse,
                                       const engine::SceneObject* anchor) {
    for (const UIBuffIndicator* sign : signsAround(anchor)) {
      if (isNear(mouse, sign->object(), signRadius)) return sign;
    }
    return nullptr;
  }

  const PegState* pegAt(const engine::Vec2& mouse) const {
    for (const PegState* peg : ObjectMan::getPegs()) {
      const bool isGray = peg->definition()->returnsEachRound && peg->getIsActive();
      if ((peg->health() <= 0 && !isGray) || captionOf(*peg).empty()) continue;
      if (isNear(mouse, peg->object(), peg->getRadius() + margin)) return peg;
      if (peg->model() && signAt(mouse, &peg->model()->getStatusIconAnchor())) return peg;
    }
    return nullptr;
  }

  // What it is and does, what it has in hand, and what lies on it.
  std::string captionOf(const PegState& peg) const { return withStates(nameAndHabit(peg), peg); }

  std::string withStates(std::string text, const PegState& peg) const {
    const auto add = [&text](const std::string& line) {
      if (!line.empty()) text += (text.empty() ? "" : "\n") + line;
    };
    for (const Held& held : _held) {
      if (!BuffMan::hasBuffApplied(peg.boardActor(), held.buff, "")) continue;
      add(withCues(
          StringProcessor::process(DKStringTable::getEntry(E_StringTable::Dialog, held.text)),
          "cue"));
    }
    for (const UIBuffIndicator* sign : signsOf(peg)) add(sign->caption());
    return text;
  }

  std::string nameAndHabit(const PegState& peg) const {
    const PegDefinition& kind = *peg.definition();
    if (kind.needsRandomPotionModelPrefab && !isKnown(kind)) {
      return N_game::captionOf(DKStringTable::getEntry(E_StringTable::Game, _unknownBottle),
                               DKStringTable::getEntry(E_StringTable::Game, _unknownBottleText));
    }
    if (!kind.hasAbilityText()) return "";
    const std::string habit = kind.abilityText(peg.level());
    std::string text = N_game::captionOf(kind.displayName(), habit);
    for (const std::string& effect : effectsNamedIn(habit)) text += "\n<c=dusk>" + effect + "</c>";
    return text;
  }

  static bool isKnown(const PegDefinition& bottle) {
    const Profile* profile = Profile::singleton();
    return profile && N_extensions::ListEx::Contains(profile->randomPotionsLearned(), &bottle);
  }

  void show(const Answer& answer, const engine::Vec2& place = engine::Vec2(0)) {
    pointOut(answer.card);
    if (answer.text == _shown.text) return;
    if (!_shown.text.empty()) UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOff, _shown);
    _shown = {.text = answer.text,
              .position = place,
              .isWaitedFor = true,
              .isOfList = _onPanel != nullptr};
    if (!answer.text.empty()) UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOn, _shown);
  }

  void pointOut(UIEnemyPanelInfo* card) {
    if (card == _card.get()) return;
    if (_card) _card->stepForward(false);
    _card = card;
    if (card) card->stepForward(true);
  }

  float _secondsOfRest = 0.5f;
  std::vector<Held> _held;
  TextId _unknownBottle, _unknownBottleText;  // until one of its kind was drunk

  engine::Vec2 _mouse{0};
  float _resting = 0;       // seconds
  bool _hasAsked = false;   // the mouse has moved since there was time to read
  Kind _onPanel = nullptr;  // at which the player looks in the list of monsters
  Subscriptions _events;
  HoverOnData _shown;
  engine::Ref<UIEnemyPanelInfo> _card;  // of whom the player points at
  engine::Ref<SimVisualizer> _preview;
};
const engine::Registered<BoardCaption> registeredCaption{"BoardCaption"};

}  // namespace
}  // namespace N_game
