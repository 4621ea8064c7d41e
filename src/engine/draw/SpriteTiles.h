#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

class Picture;

// The same picture again and again, at even steps about the object's position: hills, walls,
// floors.
class SpriteTiles final : public Drawable {
 public:
  static void describe(Describe<SpriteTiles>&);

  void draw(Painter& painter) const override;
  Rect bounds() const override;

 private:
  const Picture* _picture = nullptr;
  Color _color;
  std::array<int, 2> _count{1, 1};  // sideways and upward
  Vec2 _step{0};                    // from one to the next; 0: the picture's size
};

}  // namespace engine
