#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "hud/frame/PanelPlace.h"

namespace N_game {
namespace {

// Finds room for the challenges' cards: below one another beside the board, or in a row below it
// where the window is narrow. A new one is read in the middle of the window, among the others.
class UIChallengeShelf final : public engine::Component {
 public:
  static void describe(engine::Describe<UIChallengeShelf>& type) {
    using Self = UIChallengeShelf;
    type.base<engine::Component>()
        .required("boardSize", &Self::_boardSize)
        .required("cardSize", &Self::_cardSize)
        .required("cards", &Self::_cards)
        .field("bottom", &Self::_bottom)
        .field("rowBottom", &Self::_rowBottom)
        .field("middleScale", &Self::_middleScale)
        .field("inMiddle", &Self::_inMiddle)
        .method("comeForward", &Self::comeForward)
        .method("stepBack", &Self::stepBack)
        .lateOrder(engine::LateOrder::Camera);
  }

 protected:
  void onStart() override { place(); }
  void onLateFrame(float) override { place(); }

 private:
  struct Place {
    engine::Vec2 position;
    float scale;
  };

  // In front of what darkens the screen for a menu. A row lies where a narrow window has its map.
  void comeForward() { putOn(_isRow ? "UI-front" : "top-banner"); }
  void stepBack() { putOn("UI"); }
  void putOn(const char* sortingLayer) {
    for (const auto& card : _cards) {
      for (auto* drawable : card->getAllInChildren<engine::Drawable>(true)) {
        drawable->setSortingLayer(sortingLayer);
      }
    }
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
      const Place aside = _isRow ? inRow(view, room.y / 2, static_cast<float>(i), count)
                                 : inColumn(view, room.x / 2, below);
      const Place middle{{0, (below - (count - 1) / 2) * _cardSize.y * _middleScale}, _middleScale};
      const engine::Vec2 position = glm::mix(aside.position, middle.position, _inMiddle);
      _cards[i]->setPosition(engine::Vec3(position, 0));
      _cards[i]->setScale(engine::Vec3(glm::mix(aside.scale, middle.scale, _inMiddle)));
    }
  }

  // As seen from the view's middle
  Place inColumn(const engine::Rect& view, float width, float below) const {
    const float scale = std::clamp(width / _cardSize.x, 0.55f, 1.0f);
    const engine::Vec2 size = _cardSize * scale;
    return {-view.size() / 2.0f + engine::Vec2(size.x / 2, _bottom + size.y * (below + 0.5f)),
            scale};
  }
  Place inRow(const engine::Rect& view, float height, float number, float count) const {
    const float free = height - _rowBottom;
    const float scale =
        std::clamp(std::min(view.size().x / static_cast<float>(_cards.size()) / _cardSize.x,
                            free / _cardSize.y),
                   0.55f, 1.0f);
    return {{(number - (count - 1) / 2) * _cardSize.x * scale,
             -view.size().y / 2 + _rowBottom + free / 2},
            scale};
  }

  // Authored
  engine::Vec2 _boardSize{1};  // what the board's own camera always shows; only its shape counts
  engine::Vec2 _cardSize{1};   // with the gap to the next one
  std::vector<engine::Ref<engine::SceneObject>> _cards;
  float _bottom = 0;     // kept free below a column
  float _rowBottom = 0;  // and below a row, for the enemies
  float _middleScale = 1;

  bool _isRow = false;
  float _inMiddle = 0;  // 1 is there, 0 beside the board: for clips
};
const engine::Registered<UIChallengeShelf> registered{"UIChallengeShelf"};

}  // namespace
}  // namespace N_game
