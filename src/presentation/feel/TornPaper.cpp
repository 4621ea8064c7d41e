/*
 * Tears scraps out of a sprite's picture and lets them fly, shrink and vanish. `tear` reads the
 * sprite's picture and world matrix once and fills `_scraps`; after that `onFrame` moves and ages
 * them and `draw` shows them as they stand. Scraps keep their places in world units, so the sprite
 * may move on without dragging them along. The picture is merely pointed to and has to outlive
 * them. `tear` must come before the first frame, because a frame that ends without scraps destroys
 * the object.
 */
#include "presentation/feel/TornPaper.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"

namespace N_game {
namespace {

using engine::Vec2;

const engine::Registered<TornPaper> registered{"TornPaper"};

constexpr float edgeWidth = 0.6f;  // of the line around each scrap

float between(const Vec2& ends) { return engine::services().random.range(ends.x, ends.y); }

// No scrap is square.
std::array<Vec2, 4> tornCorners(const Vec2& size) {
  // The corners go round in order, which lets `draw` join neighbours into an outline.
  std::array<Vec2, 4> corners{Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)};
  for (Vec2& corner : corners) {
    // A scrap 10 wide gets corners 2.75 to 5.75 from its middle. The factors are positive, so each
    // corner keeps to its own quarter and the outline can't cross itself.
    corner *= size * 0.5f * Vec2(between({0.55f, 1.15f}), between({0.55f, 1.15f}));
  }
  return corners;
}

}  // namespace

void TornPaper::describe(engine::Describe<TornPaper>& type) {
  type.base<engine::Drawable>()
      .field("share", &TornPaper::_share)
      .field("force", &TornPaper::_force)
      .field("life", &TornPaper::_life)
      .field("spread", &TornPaper::_spread)
      .field("spin", &TornPaper::_spin)
      .field("tumbling", &TornPaper::_tumbling)
      .field("drag", &TornPaper::_drag)
      .field("pull", &TornPaper::_pull)
      .field("edge", &TornPaper::_edge);
}

void TornPaper::tear(const engine::SpriteRenderer& from, const engine::Vec3& direction, int count) {
  _picture = from.picture();
  if (!_picture) return;
  const engine::Mat4& matrix = from.object().worldMatrix();
  const float scale = glm::length(engine::Vec3(matrix[0]));
  const float way = glm::degrees(std::atan2(direction.y, direction.x));
  for (int i = 0; i < count; ++i) {
    const Vec2 size(between(_share), between(_share));
    // Stays 0.12 clear of the picture's borders: a scrap 0.2 wide starts between 0.12 and 0.68 and
    // so ends at 0.88 at most.
    const Vec2 corner(between({0.12f, 0.88f - size.x}), between({0.12f, 0.88f - size.y}));
    // From the picture's middle: corner 0.12 and size 0.2 in a picture 100 wide give (0.12 + 0.1 -
    // 0.5) * 100 = -28.
    const Vec2 place = (corner + size * 0.5f - 0.5f) * _picture->size();
    const float angle = glm::radians(way + between({-_spread, _spread}));
    _scraps.push_back({.share = {corner, corner + size},
                       .corners = tornCorners(size * _picture->size() * scale),
                       .place = Vec2(matrix * engine::Vec4(place, 0, 1)),
                       .movement = Vec2(std::cos(angle), std::sin(angle)) * between(_force),
                       .angle = between({-30, 30}),
                       .spin = between({-_spin, _spin}),
                       .tumble = between({-0.1f, 0.1f}),
                       .tumbling = between({0.4f, 1}) * _tumbling,
                       .age = 0,
                       .life = between(_life)});
  }
}

void TornPaper::onFrame(float time) {
  // Exponential, so two short frames slow a scrap as much as one long one. A drag of 2.6 leaves
  // about 7% of the speed after a second.
  const float kept = std::exp(-_drag * time);
  for (Scrap& scrap : _scraps) {
    scrap.age += time;
    scrap.movement = (scrap.movement + _pull * time) * kept;
    scrap.place += scrap.movement * time;
    scrap.angle += scrap.spin * time;
    scrap.tumble += scrap.tumbling * time;
  }
  // Gone before the next drawing, so the size worked out there stays above 0.
  std::erase_if(_scraps, [](const Scrap& scrap) { return scrap.age >= scrap.life; });
  if (_scraps.empty()) object().destroy();
}

void TornPaper::draw(engine::Painter& painter) const {
  for (const Scrap& scrap : _scraps) {
    constexpr float shrinksFrom = 0.75f;  // of its life
    // Above 1 until three quarters of the life are over, then down to 0: at 0.9 of it, 0.1 / 0.25
    // = 0.4.
    const float left = (1 - scrap.age / scrap.life) / (1 - shrinksFrom);
    const float size = std::min(left, 1.0f);
    engine::Mat4 place = glm::mat4_cast(engine::turned(scrap.angle));
    place[0] *= size;
    // `tumble` counts whole turns. At 0.25 the scrap is seen edge-on with no height, at 0.5 it is
    // upside down.
    place[1] *= size * std::cos(2 * glm::pi<float>() * scrap.tumble);
    place[3] = engine::Vec4(scrap.place, object().worldPosition().z, 1);

    std::array<engine::Vec3, 5> edge;
    // The fifth point is the first again and closes the line.
    for (std::size_t i = 0; i < edge.size(); ++i) edge[i] = {scrap.corners[i % 4], 0};
    _picture->drawPiece(painter, place, scrap.share, scrap.corners);
    engine::drawLine(painter, place, edge, edgeWidth, _edge);
  }
}

}  // namespace N_game
