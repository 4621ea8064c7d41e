/*
 * Draws a picture from the atlas and has its pixels made when they are missing or too coarse.
 * draw() works out the density it needs, makeReady() takes in a finished job or begins one, and
 * drawPart() maps the filled part of the picture onto the target. What was kept counts only while
 * _atlasAge equals the painter's age. A picture has at most one job under way.
 */
#include "engine/draw/Picture.h"

#include "engine/data/Content.h"
#include "engine/data/Describe.h"
#include "engine/draw/PictureMaker.h"
#include "engine/system/Log.h"

namespace engine {
namespace {

const AssetFiles<Picture> files{"art", ".svg"};

constexpr float enlargement = 1.25f;  // by so much pixels may grow before it shows

// Pixels a unit for a picture that is drawn at this scale. Small ones keep their full size, since
// most will grow to it; what is stretched a lot is a flat backdrop.
float neededDensity(const Painter& painter, float scale) {
  // Two steps only, so that a picture that grows steadily isn't made anew each frame: past 1.25 it
  // is made at double density, and that also serves a scale of 5.
  return painter.pixelsPerUnit() * (scale > enlargement ? 2.0f : 1.0f);
}

}  // namespace

Vec2 Picture::size() const {
  if (!_size) {
    try {
      _size = readPictureSize(_file.string());
    } catch (const std::exception& error) {
      // This sets a size too, so there is one to return and the file isn't read again.
      setBroken(error.what());
    }
  }
  return *_size;
}

void Picture::setBroken(const std::string& mistake) const {
  log().error("cannot read the picture \"" + name() + "\": " + mistake);
  _isBroken = true;
  if (!_size) _size = Vec2(6.4f);
}

void Picture::draw(Painter& painter, const Mat4& place, const Rect& rect, const Color& color,
                   float border) const {
  const Vec2 placeScale(glm::length(Vec3(place[0])), glm::length(Vec3(place[1])));
  // With a border the edges keep their own scale, so stretching doesn't count. Without one, a
  // picture 2 wide on a rectangle 6 wide has a stretch of 3.
  const Vec2 stretch = border > 0 || !_size ? Vec2(1) : glm::abs(rect.size()) / *_size;
  const Vec2 scale = placeScale * stretch;
  makeReady(painter, neededDensity(painter, std::max(scale.x, scale.y)));
  if (_atlasAge != painter.atlasAge() || _part.size().x <= 0) return;

  if (border <= 0) return drawPart(painter, place, {{0, 0}, {1, 1}}, rect, color);

  // Negative where the rectangle runs backwards, so that the border still goes inwards.
  const Vec2 direction = glm::sign(rect.size());
  const Vec2 edge = glm::min(Vec2(border), glm::abs(rect.size()) / 2.0f) * direction;
  const Vec2 share = glm::min(border / *_size, Vec2(0.5f));
  // A border of 1 on a picture 4 wide, drawn 10 wide, cuts the picture at 0.25 and 0.75 and the
  // rectangle at 1 and 9: the middle grows from 2 to 8.
  const Vec2 cuts[4] = {rect.least, rect.least + edge, rect.most - edge, rect.most};
  const Vec2 shares[4] = {Vec2(0), share, 1.0f - share, Vec2(1)};
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      drawPart(painter, place, {{shares[x].x, shares[y].y}, {shares[x + 1].x, shares[y + 1].y}},
               {{cuts[x].x, cuts[y].y}, {cuts[x + 1].x, cuts[y + 1].y}}, color, true);
    }
  }
}

// Draws what of that share of the picture is not empty.
void Picture::drawPart(Painter& painter, const Mat4& place, const Rect& share, const Rect& rect,
                       const Color& color, bool isEven) const {
  const Rect seen{glm::max(share.least, _part.least), glm::min(share.most, _part.most)};
  if (seen.size().x <= 0 || seen.size().y <= 0) return;
  const auto onRect = [&](Vec2 point) {
    return rect.least + (point - share.least) / share.size() * rect.size();
  };
  // The page holds only the filled part, so shares count from its edge: if that part runs from 0.2
  // to 0.8, share 0.5 is the middle of the region.
  const auto onPage = [&](Vec2 point) {
    return _region.least + (point - _part.least) / _part.size() * (_region.most - _region.least);
  };
  AtlasRegion region = _region;
  region.least = onPage(seen.least);
  region.most = onPage(seen.most);
  region.isEven = isEven;
  painter.quad(region, place, {onRect(seen.least), onRect(seen.most)}, color);
}

// What is there is shown until something finer is done.
void Picture::makeReady(Painter& painter, float density) const {
  bool isThere = _atlasAge == painter.atlasAge();
  // With nothing to show, a finished job is taken at once; a finer version waits for a frame with
  // time to spare.
  if (_job && _job->isDone && (!isThere || painter.hasTimeFor(_job->width * _job->height))) {
    take(painter, *std::exchange(_job, nullptr));
    isThere = true;
  }
  // Pixels made at density 100 serve up to 125. A broken file isn't tried again until the atlas
  // ages.
  if (isThere && (_isBroken || density <= _density * enlargement)) return;
  if (!_job) {
    _job = std::make_shared<PictureJob>();
    _job->file = _file.string();
    _job->density = density;
    PictureMaker::get().begin(_job);
  }
  if (!isThere) PictureMaker::get().await(_job);
}

void Picture::take(Painter& painter, const PictureJob& job) const {
  _density = job.density;
  _part = job.part;
  if (!job.mistake.empty()) {
    // After the atlas ages the file fails again, but is not logged again.
    if (!_isBroken) setBroken(job.mistake);
    constexpr int side = 16;
    std::array<std::uint32_t, side * side> stripes;
    for (int i = 0; i < side * side; ++i) {
      // Stripes are four pixels wide and shift by one pixel each row, so they run diagonally.
      stripes[i] = (i + i / side) / 4 % 2 ? 0xff3f38b5 : 0xff7ad2ff;
    }
    _region = painter.keep(side, side, reinterpret_cast<const std::uint8_t*>(stripes.data()));
  } else {
    _size = job.size;
    if (job.width > 0) {
      _region = painter.keep(job.width, job.height, job.rgba.data());
    } else {
      _part = {};
    }
  }
  _atlasAge = painter.atlasAge();
}

}  // namespace engine
