#pragma once

#include <filesystem>

#include "engine/data/Asset.h"
#include "engine/draw/Drawable.h"

namespace engine {

struct PictureJob;

// A vector picture, turned into pixels when it is first drawn, as finely as the screen needs it. A
// file that can't be read is logged once and shows as a striped square.
class Picture final : public Asset {
 public:
  explicit Picture(const std::filesystem::path& file) : _file(file) {}

  Vec2 size() const;  // in world units

  // Stretches it over a rectangle in the space of `place`; one whose x runs backwards mirrors it.
  // With a border, as wide as this on all sides, only the middle is stretched.
  void draw(Painter& painter, const Mat4& place, const Rect& rect, const Color& color = {},
            float border = 0) const;

 private:
  void makeReady(Painter& painter, float density) const;
  void take(Painter& painter, const PictureJob& job) const;
  void setBroken(const std::string& mistake) const;
  void drawPart(Painter& painter, const Mat4& place, const Rect& share, const Rect& rect,
                const Color& color, bool isEven = false) const;

  std::filesystem::path _file;
  mutable std::optional<Vec2> _size;
  mutable bool _isBroken = false;

  mutable std::shared_ptr<PictureJob> _job;  // under way
  mutable float _density = 0;                // of what is in the atlas
  mutable std::uint32_t _atlasAge = 0;
  mutable Rect _part;  // what of the picture is in the atlas: all but its empty margins
  mutable AtlasRegion _region;
};

}  // namespace engine
