#pragma once

#include "engine/draw/Finish.h"
#include "engine/draw/pictures/Atlas.h"

namespace engine {

// Collects what one picture of the scene is made of, in as few batches as its order allows.
class QuadList final : public Painter {
 public:
  struct Vertex {
    Vec2 position;        // -1 to 1
    Vec2 source;          // texels
    std::uint32_t color;  // multiplied by alpha
  };
  struct Batch {
    std::size_t firstQuad;
    bool isOpaque;
    Finish finish;
  };

  explicit QuadList(Atlas& atlas) : _atlas(atlas) {}

  void clear();
  void look(const Mat4& projection, glm::ivec2 pixels, float pixelsPerUnit);

  void quad(const AtlasRegion& region, const Mat4& place, const Rect& rect,
            const Color& color) override;
  void shape(const AtlasRegion& region, const Mat4& place, const std::array<Vec2, 4>& corners,
             const Color& color) override;
  void setFinish(const Finish& finish) override { _finish = finish; }
  AtlasRegion keep(int width, int height, const std::uint8_t* rgba) override {
    return _atlas.keep(width, height, rgba);
  }
  std::uint32_t atlasAge() const override { return _atlas.age(); }
  bool hasTimeFor(int texels) override { return _atlas.hasTimeFor(texels); }
  float pixelsPerUnit() const override { return _pixelsPerUnit; }

  const std::vector<Vertex>& vertices() const { return _vertices; }
  const std::vector<Batch>& batches() const { return _batches; }
  std::size_t quadCount() const { return _vertices.size() / 4; }

 private:
  bool isLargeAndUpright(Vec2 size, const Mat4& place) const;

  Atlas& _atlas;
  Mat4 _projection{1};
  Vec2 _halfPixels{1};
  float _pixelsPerUnit = 1;
  Finish _finish;
  std::vector<Vertex> _vertices;
  std::vector<Batch> _batches;
  std::size_t _batchesBefore = 0;  // of other cameras; theirs are closed
};

}  // namespace engine
