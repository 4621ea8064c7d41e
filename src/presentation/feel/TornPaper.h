#pragma once

#include "engine/draw/Drawable.h"

namespace engine {
class Picture;
class SpriteRenderer;
}  // namespace engine

namespace N_game {

// Scraps torn out of somebody's own picture. They fly on by themselves, and it is gone with the
// last of them.
class TornPaper final : public engine::Drawable {
 public:
  static void describe(engine::Describe<TornPaper>&);

  void tear(const engine::SpriteRenderer& from, const engine::Vec3& direction, int count);

  void draw(engine::Painter& painter) const override;
  engine::Rect bounds() const override { return {}; }  // the pointer passes through

 protected:
  void onFrame(float time) override;

 private:
  struct Scrap {
    engine::Rect share;  // of the picture
    std::array<engine::Vec2, 4> corners;
    engine::Vec2 place, movement;
    float angle, spin;
    float tumble, tumbling;
    float age, life;
  };

  // Authored; of two numbers each scrap gets one in between
  engine::Vec2 _share{0.13f, 0.26f};  // of the picture's width
  engine::Vec2 _force{50, 110};       // units a second
  engine::Vec2 _life{0.45f, 0.9f};
  float _spread = 65;      // degrees to both sides
  float _spin = 320;       // degrees a second at most, either way
  float _tumbling = 1.6f;  // how often a second it turns over, at most
  float _drag = 2.6f;      // the share of its speed that is lost in a second, roughly
  engine::Vec2 _pull{0, -95};
  engine::Color _edge;  // the line around each

  // Running
  const engine::Picture* _picture = nullptr;
  std::vector<Scrap> _scraps;
};

}  // namespace N_game
