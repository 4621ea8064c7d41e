#pragma once

#include <filesystem>
#include <limits>

#include "engine/data/Asset.h"
#include "engine/draw/Drawable.h"

namespace engine {

class Atlas;
struct AtlasPiece;
struct PictureJob;

// A vector picture, turned into pixels as finely as the screen needs it. Until that is done a
// sketch of it is shown. A file that can't be read is logged once and shows as a striped square.
class Picture final : public Asset {
 public:
  explicit Picture(const std::filesystem::path& file) : _file(file) {}
  ~Picture() override;

  Vec2 size() const;  // in world units

  // Stretches it over a rectangle in the space of `place`; one whose x runs backwards mirrors it.
  // With a border, as wide as this on all sides, only the middle is stretched.
  void draw(Painter& painter, const Mat4& place, const Rect& rect, const Color& color = {},
            float border = 0) const;

  // A piece cut out of it, its corners pulled to these places, while the picture itself is drawn.
  // `share` counts from 0 to 1 over what of it is not empty.
  void drawPiece(Painter& painter, const Mat4& place, const Rect& share,
                 const std::array<Vec2, 4>& corners) const;

  void sketch() const;  // small enough to be kept for ever

  std::size_t bytesKept() const;  // of pixels, beside those in the atlas

  // Called once a frame. Gives up the finer pixels that are under way for a picture, if it has been
  // out of sight for a while.
  static void dropUnseen();

 private:
  struct Drawn {  // as it is in the atlas
    std::shared_ptr<AtlasPiece> piece;
    std::shared_ptr<PictureJob> job;  // that it came from
  };

  float densityFor(const Atlas& atlas, float nearness, float scale) const;
  bool makeReady(Atlas& atlas, Painter& painter, float density) const;
  bool isThere() const;
  bool isFine(float density) const;
  void takeFiner(Atlas& atlas, Painter& painter) const;
  void showSketch(Atlas& atlas) const;
  void setBroken(const std::string& mistake) const;
  void drawPart(Painter& painter, const Mat4& place, const Rect& share, const Rect& rect,
                const Color& color, bool isEven = false) const;

  std::filesystem::path _file;
  mutable std::optional<Vec2> _size;
  mutable bool _isBroken = false;

  mutable std::shared_ptr<PictureJob> _sketch;
  mutable Drawn _shown;
  mutable Drawn _finer;  // under way; its piece comes once its job is done
  mutable int _framesUnseen = 0;
  mutable float _mostDensity = std::numeric_limits<float>::max();  // for more the atlas has no room
};

}  // namespace engine
