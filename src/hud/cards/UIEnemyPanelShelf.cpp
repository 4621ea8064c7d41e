#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/ui/PointerTarget.h"
#include "hud/cards/UIEnemyCard.h"
#include "hud/cards/UIEnemyPanelInfo.h"
#include "hud/frame/PanelPlace.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/front/Transition.h"

namespace N_game {
namespace {

// One way to show a card: the state of its animator, and its size with the gap to the next one.
struct Form {
  const char* name;
  engine::Vec2 size;
};
constexpr Form plainCard{"plain", {29, 13.4f}};  // without words
constexpr Form smallCard{"small", {12.4f, 18}};  // without words, and narrow
constexpr Form wholeCard{"whole", {29, 22.2f}};
constexpr Form briefCard{"brief", {29, 17.2f}};  // as high as few words need
constexpr Form cardInFlight{"in-flight", {11, 13.6f}};

constexpr float smallestWhole = 0.76f;  // its text can still be read
constexpr float lowestRow = 8;          // units that a row below the stage needs
constexpr float bottomMargin = 1.5f;    // below a column that fills the view
constexpr float skillInFlight = 10.8f;  // and in flight: the second skill stands there then
constexpr float sideMargin = 1;         // that of the panels above a column, if there is room
constexpr float peepsBy = 3;            // units that a panel comes forward when it is asked for
constexpr float peepScale = 1.25f;      // and its size then
// Of the way that is left to its new place, a card goes so many parts a second.
constexpr float haste = 14;

// Finds room for the cards of enemies: below one another beside the board, or in a row below it
// where the window is narrow. They leave out their words until somebody asks for them. During a
// shot, when the board comes nearer, they are faces at its edge if there is room. After the
// board is won, they stay so.
class UIEnemyPanelShelf final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyPanelShelf>& type) {
    type.base<engine::Component>()
        .required("boardSize", &UIEnemyPanelShelf::_boardSize)
        .field("top", &UIEnemyPanelShelf::_top)
        .field("rowDepth", &UIEnemyPanelShelf::_rowDepth)
        .field("beforeStage", &UIEnemyPanelShelf::_beforeStage)
        .lateOrder(engine::LateOrder::Camera);
  }

 protected:
  void onCreated() override {
    using Self = UIEnemyPanelShelf;
    _events.join<&Self::beginFlight>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::win>(E_GameEvent::EGE_FinalMonsterDefeated, this);
    _events.join<&Self::endFlight>(E_GameEvent::EGE_PegTallyRequested, this);
    _events.join<&Self::begin>(E_GameEvent::EGE_GameInitialized, this);
    _events.join<&Self::begin>(E_GameEvent::EGE_RoundBeginning, this);
  }
  void onStart() override {
    for (engine::SceneObject* place : object().children()) {
      _slots.push_back({place, place->getInChildren<UIEnemyCard>(true),
                        place->getInChildren<UIEnemyPanelInfo>(true),
                        place->getInChildren<UIAnimatedPanel>(true)});
    }
    place(1);
  }
  void onLateFrame(float time) override { place(std::min(time * haste, 1.0f)); }

 private:
  struct Fit {
    engine::Vec2 size() const { return form.size * scale; }

    Form form;
    float scale;
  };
  // Where the cards stand one after the other, from a corner of the view: in a row, unless said
  // otherwise.
  struct Line {
    // From a card's corner to its middle. `away` moves the card out of the view, by so many of its
    // sizes; `peep` brings it forward.
    engine::Vec2 toMiddle(const engine::Vec2& size, float away, float peep) const {
      const float margin = away > 0 ? 0 : std::clamp(width - size.x, 0.0f, sideMargin);
      return (next - out) * size / 2.0f + out * (size * away - margin - peepsBy * peep);
    }

    Fit telling, resting;  // with their words, and without
    bool tellsUnasked = false;
    bool isOverBoard = false;
    engine::Vec2 corner;      // of the first card
    engine::Vec2 next{1, 0};  // the way to the one after it
    engine::Vec2 out{0, -1};  // and the nearest out of the view
    float width = 0;          // free beside the board
  };
  struct Slot {
    bool isWanted() const { return info->object().isActive(); }
    bool tells(bool unasked) const {
      return isWanted() && (info->isAskedFor() || (unasked && info->isAnyLeft() && card->tells()));
    }

    engine::Ref<engine::SceneObject> place;
    engine::Ref<UIEnemyCard> card;
    engine::Ref<UIEnemyPanelInfo> info;
    engine::Ref<UIAnimatedPanel> panel;
  };

  void beginFlight() { _isInFlight = true; }
  void endFlight() { _isInFlight = _isWon; }
  void win() { _isWon = true; }
  void begin() { _isInFlight = _isWon = false; }

  void place(float part) {
    for (const engine::Camera* camera : engine::Camera::all()) {
      if (!camera->sees(object())) continue;
      const engine::Vec2 before = std::exchange(_viewSize, camera->view().size());
      return placeIn(camera->view(), _viewSize == before ? part : 1);
    }
  }

  static bool isStageTaken() {
    const Transition* curtain = Transition::singleton();
    return (curtain && curtain->state() == Transition::E_State::Closing) ||
           (OpenMenus::isAny(Menu::Entrance | Menu::Fall) && !OpenMenus::isAny(Menu::Talk));
  }

  void placeIn(const engine::Rect& view, float part) {
    const float count = usedSlots();
    const engine::Vec2 room = roomAroundBoard(view, _boardSize);
    const bool isBelow = room.y > room.x && view.size().y / 2 - _rowDepth > lowestRow;
    const bool isBefore = !isBelow && !hasRoomBeside(room) && isAskedByKey();
    for (const auto& other : _beforeStage) other->setBool("Covered", isBefore);
    const Line line = isBefore  ? beforeStage(view, count)
                      : isBelow ? belowStage(view, count)
                                : besideBoard(view, room, count);
    const float away = isStageTaken() || line.isOverBoard ? 1.2f : 0;
    engine::Vec2 corner = line.corner;
    for (const Slot& slot : _slots) {
      const bool isTelling = slot.tells(line.tellsUnasked);
      const Fit& shown = isTelling ? line.telling : line.resting;
      // With its words it fills its place, and would cover its neighbours.
      const float peep = slot.isWanted() && _isInFlight && !isTelling ? slot.card->peep() : 0;
      if (slot.isWanted()) slot.card->take(shown.form.name);
      move(*slot.place, corner + line.toMiddle(shown.size(), away, peep),
           shown.scale * glm::mix(1.0f, peepScale, peep), part);
      corner += line.next * shown.size();
    }
  }

  Line beforeStage(const engine::Rect& view, float count) const {
    const Fit fit = fitBefore(view.size(), count);
    const float free = view.size().x - fit.size().x * count;
    return {.telling = fit, .resting = fit, .corner = view.least + engine::Vec2(free / 2, 0)};
  }
  Line belowStage(const engine::Rect& view, float count) const {
    const Fit resting = fit(view.size(), 1, true, count);
    const float free = view.size().x - resting.size().x * count;
    return {.telling = fitWords(view.size(), true, count),
            .resting = resting,
            .tellsUnasked = !_isInFlight,
            .corner = view.least + engine::Vec2(std::min(free / 2, 1.5f), 0)};
  }
  Line besideBoard(const engine::Rect& view, const engine::Vec2& room, float count) const {
    const float width = room.x / 2;
    const Fit resting = fit(view.size(), width / plainCard.size.x, false, count);
    return {.telling = fitWords(view.size(), false, count),
            .resting = resting,
            .tellsUnasked = !_isInFlight && hasRoomBeside(room),
            .isOverBoard = _isInFlight && width < resting.size().x,
            .corner = view.most - engine::Vec2(0, _top),
            .next = {0, -1},
            .out = {1, 0},
            .width = width};
  }

  static void move(engine::SceneObject& place, const engine::Vec2& to, float scale, float part) {
    place.setWorldPosition(glm::mix(place.worldPosition(), engine::Vec3(to, 0), part));
    place.setScale(glm::mix(place.scale(), engine::Vec3(scale, scale, 1), part));
  }

  static bool hasRoomBeside(const engine::Vec2& room) {
    return room.x / 2 >= wholeCard.size.x * smallestWhole;
  }

  // The cards come before the stage only for a key: a card under the pointer would slip away from
  // it.
  bool isAskedByKey() {
    const bool wasAsked = std::exchange(_isAsked, isAskedFor());
    if (_isAsked && !wasAsked) {
      _isPointedAt = std::ranges::any_of(_slots, [](const Slot& slot) {
        const auto* face = slot.place->getInChildren<engine::PointerTarget>();
        return face && face->isUnderPointer();
      });
    }
    return _isAsked && !_isPointedAt;
  }

  // In a row before the stage, where no monster stands.
  static Fit fitBefore(const engine::Vec2& seen, float count) {
    constexpr float largest = 0.92f;  // below a boss's long bar
    return {briefCard, std::min(seen.x / count / briefCard.size.x, largest)};
  }

  // The largest at which all have room, each of them in this form.
  float scaleOf(const Form& form, const engine::Vec2& seen, bool isRow, float count) const {
    const float across = seen.x / count / form.size.x;
    const float below = _isInFlight ? skillInFlight : bottomMargin;
    const float down = (seen.y - _top - below) / count / form.size.y;
    return std::min(isRow ? std::min(across, (seen.y / 2 - _rowDepth) / form.size.y) : down, 1.0f);
  }

  Fit fitWords(const engine::Vec2& seen, bool isRow, float count) const {
    const float scale = scaleOf(wholeCard, seen, isRow, count);
    if (scale >= smallestWhole) return {wholeCard, scale};
    return {briefCard, scaleOf(briefCard, seen, isRow, count)};
  }

  Fit fit(const engine::Vec2& seen, float largest, bool isRow, float count) const {
    if (_isInFlight) return {cardInFlight, scaleOf(cardInFlight, seen, isRow, count)};
    const float scale = std::min(scaleOf(plainCard, seen, isRow, count), largest);
    if (scale >= smallestWhole) return {plainCard, scale};
    return {smallCard, scaleOf(smallCard, seen, isRow, count)};
  }

  bool isAskedFor() const {
    return std::ranges::any_of(
        _slots, [](const Slot& slot) { return slot.isWanted() && slot.info->isAskedFor(); });
  }

  // At most three kinds must fall, which are there from the start. These may bring a fourth later.
  float usedSlots() const {
    std::size_t count = 1;
    for (std::size_t i = 1; i < _slots.size(); ++i) {
      const Slot& slot = _slots[i];
      if (!slot.isWanted()) continue;
      const bool isSeen = slot.panel->isRevealed() || !slot.panel->isFinishedAnimating();
      if (isSeen || (i < 3 && slot.info->isTaken())) count = i + 1;
    }
    return static_cast<float>(count);
  }

  engine::Vec2 _boardSize{1};  // what the board's own camera always shows; only its shape counts
  float _top = 0;              // kept free above a column
  float _rowDepth = 0;         // from the view's middle to a row; dialogs have a button above it
  std::vector<engine::Ref<engine::Animator>>
      _beforeStage;  // hear by "Covered" that cards come there

  std::vector<Slot> _slots;
  bool _isAsked = false;
  bool _isPointedAt = false;  // the player asks by pointing at a card
  bool _isInFlight = false;
  bool _isWon = false;
  engine::Vec2 _viewSize{0};
  Subscriptions _events;
};
const engine::Registered<UIEnemyPanelShelf> registered{"UIEnemyPanelShelf"};

}  // namespace
}  // namespace N_game
