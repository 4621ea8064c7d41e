#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "hud/challenges/UIChallengeElement.h"
#include "hud/frame/PanelPlace.h"

namespace N_game {
namespace {

// Finds room for the challenges' cards: below one another beside the hero's buffs, or in a row
// below the board where the window is narrow. A new one is read in the middle of the window, among
// the others. Once there was time to read them they are but signs. During a shot, when the board
// comes nearer, only those that have news come back, in the lower corner. After the shot, the
// others wait for the next round, since what it did to the hero is told in their place. While the
// map is open, its legend hangs there, and they stand on the other side.
class UIChallengeShelf final : public engine::Component {
 public:
  static void describe(engine::Describe<UIChallengeShelf>& type) {
    using Self = UIChallengeShelf;
    type.base<engine::Component>()
        .required("boardSize", &Self::_boardSize)
        .required("cardSize", &Self::_cardSize)
        .required("cards", &Self::_cards)
        .required("buffDetails", &Self::_buffDetails)
        .field("top", &Self::_top)
        .field("buffsWidth", &Self::_buffsWidth)
        .field("bottom", &Self::_bottom)
        .field("rowBottom", &Self::_rowBottom)
        .field("mapTop", &Self::_mapTop)
        .field("middleScale", &Self::_middleScale)
        .field("inMiddle", &Self::_inMiddle)
        .method("comeForward", &Self::comeForward)
        .method("stepBack", &Self::stepBack)
        .lateOrder(engine::LateOrder::Camera);
  }

 protected:
  void onCreated() override {
    using Self = UIChallengeShelf;
    _events.join<&Self::beginFlight>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::endFlight>(E_GameEvent::EGE_RoundBeginning, this);
    _stays.resize(_cards.size());
  }
  void onStart() override { place(); }
  void onLateFrame(float time) override {
    const Home home = OpenMenus::isAny(Menu::Map) ? Home::Map
                      : _isInFlight               ? Home::Flight
                                                  : Home::Rest;
    for (std::size_t i = 0; i < _cards.size(); ++i) {
      Stay& stay = _stays[i];
      const bool isAtHome = stay.home == home;
      const float goal = isAtHome && !isAway(*_cards[i]) ? 0 : 1;
      stay.away += (goal - stay.away) * std::min(time * 14, 1.0f);
      if (stay.away > 0.95f) stay.home = home;
      auto* card = _cards[i]->get<UIChallengeElement>();
      const bool isSign = card->isKnown() && !_isForward && _inMiddle <= 0;
      stay.folded += ((isSign ? 1.0f : 0.0f) - stay.folded) * std::min(time * 10, 1.0f);
      card->fold(stay.folded > 0.5f);
    }
    place();
  }

 private:
  enum class Home { Rest, Flight, Map };
  struct Place {
    engine::Vec2 position;
    float scale;
  };

  // Cards change their place out of sight.
  struct Stay {
    Home home = Home::Rest;
    float away = 0;    // 1 is out of sight
    float folded = 0;  // 1 is a sign
  };

  // In front of what darkens the screen for a menu. A row lies where a narrow window has its map.
  void comeForward() {
    _isForward = true;
    putOn(_isRow ? "UI-front" : "top-banner");
  }
  void stepBack() {
    _isForward = false;
    putOn("UI");
  }
  void putOn(const char* sortingLayer) {
    for (const auto& card : _cards) {
      for (auto* drawable : card->getAllInChildren<engine::Drawable>(true)) {
        drawable->setSortingLayer(sortingLayer);
      }
    }
  }

  void beginFlight() { _isInFlight = true; }
  void endFlight() { _isInFlight = false; }
  bool isAway(engine::SceneObject& card) const {
    if (_isForward) return false;
    if (OpenMenus::isAny(Menu::Entrance | Menu::Fall)) return true;
    if (!_isRow && _buffDetails->isActive()) return true;
    return _isInFlight && !card.get<UIChallengeElement>()->hasNews();
  }

  void place() {
    for (const engine::Camera* camera : engine::Camera::all()) {
      if (camera->sees(object())) return placeIn(camera->view());
    }
  }

  void placeIn(const engine::Rect& view) {
    object().setWorldPosition(engine::Vec3(view.middle(), 0));
    const auto count = static_cast<float>(std::count_if(
        _cards.begin(), _cards.end(), [](const auto& card) { return card->isActive(); }));
    const engine::Vec2 room = roomAroundBoard(view, _boardSize);
    _isRow = room.y > room.x;
    for (std::size_t i = 0; i < _cards.size(); ++i) {
      const float below = count - 1 - static_cast<float>(i);  // so many others
      const bool isOnMap = _stays[i].home == Home::Map;
      Place aside = _isRow
                        ? inRow(view, room.y / 2, static_cast<float>(i), count)
                        : inColumn(view, room.x / 2, static_cast<float>(i), below, _stays[i].home);
      aside.scale *= glm::mix(1.0f, signScale, _stays[i].folded);
      const engine::Vec2 outside = view.size() / 2.0f + _cardSize * aside.scale;
      const engine::Vec2 hidden =
          _isRow ? engine::Vec2(aside.position.x, -outside.y)
                 : engine::Vec2(isOnMap ? outside.x : -outside.x, aside.position.y);
      aside.position = glm::mix(aside.position, hidden, _stays[i].away);
      const Place middle{{0, (below - (count - 1) / 2) * _cardSize.y * _middleScale}, _middleScale};
      const engine::Vec2 position = glm::mix(aside.position, middle.position, _inMiddle);
      _cards[i]->setPosition(engine::Vec3(position, 0));
      _cards[i]->setScale(engine::Vec3(glm::mix(aside.scale, middle.scale, _inMiddle)));
    }
  }

  // As seen from the view's middle
  Place inColumn(const engine::Rect& view, float width, float above, float below, Home home) const {
    if (home == Home::Map) return onMap(view, above);
    const bool isInFlight = home == Home::Flight;
    const float besideBuffs = (width - _buffsWidth) / _cardSize.x;
    if (besideBuffs > smallestScale && !isInFlight) {
      const float scale = std::min(besideBuffs, 1.0f);
      const engine::Vec2 size = _cardSize * scale;
      return {engine::Vec2(-1, 1) * view.size() / 2.0f +
                  engine::Vec2(_buffsWidth + size.x / 2, -_top - size.y * (above + 0.5f)),
              scale};
    }
    const float scale = std::clamp(width / _cardSize.x, smallestScale, isInFlight ? 0.8f : 1.0f);
    const engine::Vec2 size = _cardSize * scale;
    return {-view.size() / 2.0f + engine::Vec2(size.x / 2, _bottom + size.y * (below + 0.5f)),
            scale};
  }
  Place onMap(const engine::Rect& view, float above) const {
    const engine::Vec2 size = _cardSize * mapScale;
    return {view.size() / 2.0f - engine::Vec2(size.x / 2, _mapTop + size.y * (above + 0.5f)),
            mapScale};
  }
  Place inRow(const engine::Rect& view, float height, float number, float count) const {
    const float free = height - _rowBottom;
    const float scale =
        std::clamp(std::min(view.size().x / static_cast<float>(_cards.size()) / _cardSize.x,
                            free / _cardSize.y),
                   smallestScale, 1.0f);
    return {{(number - (count - 1) / 2) * _cardSize.x * scale,
             -view.size().y / 2 + _rowBottom + free / 2},
            scale};
  }

  // Authored
  engine::Vec2 _boardSize{1};  // what the board's own camera always shows; only its shape counts
  engine::Vec2 _cardSize{1};   // with the gap to the next one
  std::vector<engine::Ref<engine::SceneObject>> _cards;
  engine::Ref<engine::SceneObject> _buffDetails;  // lie where a column stands
  float _top = 0;                                 // kept free above a column
  float _buffsWidth = 0;                          // and to its left
  float _bottom = 0;  // below a column in the corner: during shots, and where buffs leave no room
  float _rowBottom = 0;  // and below a row, for the enemies
  float _mapTop = 0;     // kept free for the way back
  float _middleScale = 1;

  static constexpr float smallestScale = 0.6f;
  static constexpr float signScale = 0.55f;
  static constexpr float mapScale = 0.85f;

  std::vector<Stay> _stays;  // one for each card
  bool _isInFlight = false;
  bool _isForward = false;
  Subscriptions _events;
  bool _isRow = false;
  float _inMiddle = 0;  // 1 is there, 0 beside the board: for clips
};
const engine::Registered<UIChallengeShelf> registered{"UIChallengeShelf"};

}  // namespace
}  // namespace N_game
