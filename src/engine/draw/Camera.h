#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// Looks at the scene along the depth axis, without perspective, and draws the object layers that
// it names. The window's middle shows the camera's position.
class Camera final : public Component {
 public:
  static void describe(Describe<Camera>&);
  Camera();
  ~Camera() override;

  // The enabled ones, the first to draw first. The main one is the first of those marked so.
  static std::vector<Camera*> all();
  static Camera* main();
  static Camera* showing(const SceneObject& object);  // the first that sees it, or none

  // Half the height that is seen, in world units. `fit` enlarges it so that a rectangle of that
  // size is always seen whole, whatever the window's shape.
  float size() const;
  void setSize(float size) { _size = size; }
  Vec2 fit() const { return _fit; }
  // How much larger everything is seen than that: 2 shows half the height.
  void setZoom(float zoom) { _zoom = zoom; }
  float aspect() const;  // width by height
  glm::ivec2 pixels() const;
  Rect view() const;  // what is seen, in world units

  Vec3 toWorld(Vec2 pixels) const;  // pixels from the lower left; the depth is 0
  Vec2 toPixels(const Vec3& world) const;
  Mat4 projection() const;  // from the world to the picture's -1 to 1

  bool sees(const SceneObject& object) const { return (layerBits() & object.layerBit()) != 0; }
  std::uint64_t layerBits() const { return _layerBits; }
  int order() const { return _order; }
  const std::optional<Color>& background() const { return _background; }

 protected:
  void onCreated() override;

 private:
  // Authored
  float _size = 45;
  Vec2 _fit{0};
  std::vector<std::string> _layers{"default"};
  std::optional<Color> _background;  // clears the picture before drawing
  int _order = 0;
  bool _isMain = true;

  std::uint64_t _layerBits = 0;
  float _zoom = 1;
};

}  // namespace engine
