#include "engine/draw/Drawable.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"

namespace N_game {
namespace {

// A word, a figure, a sign or a strip of paper on the board that is read by itself. None lies on
// another: whoever yields more steps aside, and of two alike the later one.
class BoardSign final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardSign>& type) {
    type.base<engine::Component>()
        .field("yields", &BoardSign::_yields)
        .field("ways", &BoardSign::_ways)
        .field("moves", &BoardSign::_moves)
        .field("isSaidOnce", &BoardSign::_isSaidOnce);
  }

 protected:
  void onCreated() override {
    if (!_moves) _moves = &object();
    _drawable = object().get<engine::Drawable>();
  }
  void onEnabled() override { all().push_back(this); }
  void onDisabled() override { std::erase(all(), this); }

  void onLateFrame(float) override {
    if (_isSaidOnce && isSaidAlready()) return object().setActive(false);
    if (!_ways.empty()) stepAside();
  }

 private:
  static std::vector<BoardSign*>& all() {
    static std::vector<BoardSign*> signs;
    return signs;
  }

  // Those for which it makes room.
  template <class Test>
  bool isAnyBefore(Test test) const {
    bool isLater = false;
    for (const BoardSign* other : all()) {
      isLater |= other == this;
      const bool isFirst = other->_yields < _yields || (other->_yields == _yields && !isLater);
      if (isFirst && other->object().layer() == object().layer() && test(*other)) return true;
    }
    return false;
  }

  bool isSaidAlready() const {
    const auto* words = object().get<engine::TextRenderer>();
    return words && isAnyBefore([&](const BoardSign& other) {
             const auto* others = other.object().get<engine::TextRenderer>();
             return other._isSaidOnce && others && others->text() == words->text();
           });
  }

  // It stays where it has found room, until somebody comes there or what it belongs to moves on.
  void stepAside() {
    constexpr float far = 3;
    if (_moves->position() != _place) _home = _place = _moves->position();
    const engine::SceneObject* owner = _moves->parent();
    const engine::Vec3 around = owner ? owner->worldPosition() : engine::Vec3(0);
    const bool isElsewhere = glm::distance(around, _around) > far;
    if (isElsewhere) _around = around;
    if (!isElsewhere && isFree()) return;
    put(engine::Vec2(0));
    for (auto way = _ways.begin(); !isFree() && way != _ways.end(); ++way) put(*way);
    if (!isFree()) put(engine::Vec2(0));
  }
  void put(const engine::Vec2& way) {
    _place = _home + engine::Vec3(way, 0);
    _moves->setPosition(_place);
  }
  bool isFree() const {
    const engine::Rect own = room();
    return !isAnyBefore([&](const BoardSign& other) {
      const engine::Rect taken = other.room();
      return own.least.x < taken.most.x && taken.least.x < own.most.x &&
             own.least.y < taken.most.y && taken.least.y < own.most.y;
    });
  }

  // Nothing where it can't be seen yet.
  engine::Rect room() const {
    if (!_drawable) return {};
    const engine::Rect bounds = _drawable->bounds();
    const engine::Mat4& matrix = object().worldMatrix();
    const engine::Vec2 middle(matrix * engine::Vec4(bounds.middle(), 0, 1));
    const engine::Vec2 half(glm::length(engine::Vec3(matrix[0])) * bounds.size().x / 2,
                            glm::length(engine::Vec3(matrix[1])) * bounds.size().y / 2);
    return {.least = middle - half, .most = middle + half};
  }

  // Authored
  int _yields = 0;
  std::vector<engine::Vec2> _ways;          // from its place, the best first; none: it stays
  engine::Ref<engine::SceneObject> _moves;  // itself where nothing is said
  bool _isSaidOnce = false;                 // it leaves where another one says the same

  // Running
  engine::Ref<engine::Drawable> _drawable;
  engine::Vec3 _home{0}, _place{0};  // the latter as it was put there
  engine::Vec3 _around{0};           // where its owner was then
};
const engine::Registered<BoardSign> registered{"BoardSign"};

}  // namespace
}  // namespace N_game
