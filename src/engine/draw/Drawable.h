#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

struct Finish;

struct Rect {
  Vec2 least{0}, most{0};

  Vec2 size() const { return most - least; }
  Vec2 middle() const { return (least + most) * 0.5f; }
  bool contains(Vec2 point) const {
    return point.x >= least.x && point.y >= least.y && point.x <= most.x && point.y <= most.y;
  }
};

// A part of the atlas.
struct AtlasRegion {
  Vec2 least{0}, most{0};   // in texels; `least` is the lower left of the picture
  Rect solid;               // in texels, from the upper left: nothing shines through
  Vec2 corner{0}, size{0};  // of the place that the whole picture has there
  bool isEven = false;      // its pixels are alike along the side that is stretched

  bool isSolid() const {
    return solid.contains({least.x, most.y}) && solid.contains({most.x, least.y});
  }
};

// Takes what is to be drawn, in order, and batches it.
class Painter {
 public:
  virtual ~Painter() = default;

  // The region stretched over a rectangle that lies in the space of `place`.
  virtual void quad(const AtlasRegion& region, const Mat4& place, const Rect& rect,
                    const Color& color) = 0;

  // The region with its corners pulled to these places, counter-clockwise from the lower left.
  virtual void shape(const AtlasRegion&, const Mat4&, const std::array<Vec2, 4>&, const Color&) {}

  // Of all that follows, until the next one.
  virtual void setFinish(const Finish&) {}

  // Puts a picture made by code, such as a letter, into the atlas: RGBA with the colours multiplied
  // by alpha, the top row first. All of them are lost when `atlasAge` changes.
  virtual AtlasRegion keep(int width, int height, const std::uint8_t* rgba) = 0;
  virtual std::uint32_t atlasAge() const = 0;
  // Whether so many pixels may go into the atlas in this frame. Where something coarser is shown
  // already, the finer pixels can wait, so that no frame takes long.
  virtual bool hasTimeFor(int /*pixels*/) { return true; }

  // How many pixels one world unit covers for the camera that draws now.
  virtual float pixelsPerUnit() const = 0;
};

// A component that shows something. What is drawn later covers what was drawn before: by sorting
// layer, then order, then depth (the larger z is nearer), then age.
class Drawable : public Component {
 public:
  static void describe(Describe<Drawable>&);
  Drawable();
  ~Drawable() override;

  virtual void draw(Painter& painter) const = 0;
  virtual Rect bounds() const = 0;  // in the space of its object, for pointers

  const std::string& sortingLayer() const { return _sortingLayer; }
  void setSortingLayer(std::string_view name);  // an unknown name changes nothing
  int order() const { return _order; }
  void setOrder(int order) { _order = order; }
  int sortingLayerIndex() const;

 protected:
  std::string _sortingLayer = "default";
  int _order = 0;

 private:
  friend class DrawList;
  void checkSortingLayer(const Value& where) const;

  std::size_t _place = 0;               // in the draw list
  mutable int _sortingLayerIndex = -1;  // not looked up yet
};

}  // namespace engine
