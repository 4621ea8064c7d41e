#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Finish.h"

namespace engine {

class Picture;

// Shows a picture, its middle at the object's position.
class SpriteRenderer : public Drawable {
 public:
  static void describe(Describe<SpriteRenderer>&);

  void draw(Painter& painter) const override;
  Rect bounds() const override;

  const Picture* picture() const;  // of the frame that is shown
  void setPicture(const Picture* picture);
  void setFirstPicture(const Picture* picture) { _picture = picture; }  // the other frames stay
  void setFrame(int frame) { _frame = frame; }
  int frame() const { return _frame; }
  int frameCount() const { return static_cast<int>(_pictures.size()) + (_picture ? 1 : 0); }

  const Color& color() const { return _color; }
  void setColor(Color color) { _color = color; }
  const Finish& finish() const { return _finish; }
  void setReplaceColor(const Color& color) { _finish.replaceColor = color; }
  void setReplacePercent(float percent) { _finish.replacePercent = percent; }
  void setDesaturation(float desaturation) { _finish.desaturation = desaturation; }
  void setShines(bool shines) { _shines = shines; }
  Vec2 size() const { return _size; }
  void setSize(Vec2 size) { _size = size; }
  void setFlipX(bool isFlipped) { _flipX = isFlipped; }

 private:
  const Picture* _picture = nullptr;
  std::vector<const Picture*> _pictures;  // the frames after the first
  int _frame = 0;                         // one beyond the ends shows the last or first
  Color _color;
  Vec2 _size{0};  // in place of the picture's own, where it is not 0
  bool _flipX = false;
  float _border = 0;     // keeps its width when the rest is stretched
  bool _shines = false;  // see Finish

  Finish _finish;
};

}  // namespace engine
