#include "engine/draw/pictures/Picture.h"

#include "engine/data/Content.h"
#include "engine/data/Describe.h"
#include "engine/draw/pictures/PictureMaker.h"
#include "engine/system/Log.h"

namespace engine {
namespace {

const AssetFiles<Picture> files{"art", ".svg"};

constexpr float enlargement = 1.25f;  // by so much pixels may grow before it shows

constexpr float halfStep = 1.414f;  // towards twice as many, for what is stretched a little

// In pixels. Larger pictures are softer where they are stretched, or when the camera nears.
constexpr float largestStretched = 3'000'000;
constexpr float largestCloseUp = 1'000'000;

// How large figures are drawn that come close to the audience. What is even larger is a backdrop.
constexpr float leastClose = 2.5f, mostClose = 6;

constexpr int patience = 300;  // frames out of sight, until finer pixels are given up

std::vector<const Picture*> refined;  // that have finer pixels under way

}  // namespace

Picture::~Picture() { std::erase(refined, this); }

// One a frame: all that a board never showed is 60 MB, and giving them back at once takes longer
// than a frame has, in the midst of the first shot.
void Picture::dropUnseen() {
  bool hasDropped = false;
  std::erase_if(refined, [&](const Picture* picture) {
    Drawn& finer = picture->_finer;
    if (finer.job && ++picture->_framesUnseen > patience && !std::exchange(hasDropped, true)) {
      PictureMaker::get().forget(finer.job);
      finer = {};
    }
    return !finer.job;
  });
}

// Pixels a unit for a picture that is drawn at this scale. Small ones keep their full size, since
// most will grow to it; what is stretched a lot is a flat backdrop. For a near camera it doubles,
// so that a slow approach doesn't draw everything again and again.
float Picture::densityFor(const Atlas& atlas, float nearness, float scale) const {
  float density = atlas.usualDensity();
  const auto canDouble = [&](float mostPixels) {
    return size().x * size().y * 4 * density * density <= mostPixels;
  };
  if (scale > enlargement && canDouble(largestStretched)) {
    density *= scale > enlargement * halfStep ? 2 : halfStep;
  }
  if (scale > leastClose && scale < mostClose && canDouble(largestCloseUp)) density *= 2;
  for (; nearness > enlargement && canDouble(largestCloseUp); nearness /= 2) density *= 2;
  return density;
}

Vec2 Picture::size() const {
  if (!_size) {
    try {
      _size = readPictureSize(_file.string());
    } catch (const std::exception& error) {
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
  Atlas* atlas = Atlas::inUse();
  if (!atlas) return;
  const Vec2 placeScale(glm::length(Vec3(place[0])), glm::length(Vec3(place[1])));
  const Vec2 stretch = border > 0 ? Vec2(1) : glm::abs(rect.size()) / size();
  const Vec2 scale = placeScale * stretch;
  const float nearness = painter.pixelsPerUnit() / atlas->usualDensity();
  const float density = densityFor(*atlas, nearness, std::max(scale.x, scale.y));
  if (!makeReady(*atlas, painter, density)) return;
  if (!_shown.piece) return;  // there is nothing to see

  if (border <= 0) return drawPart(painter, place, {{0, 0}, {1, 1}}, rect, color);

  const Vec2 direction = glm::sign(rect.size());
  const Vec2 edge = glm::min(Vec2(border), glm::abs(rect.size()) / 2.0f) * direction;
  const Vec2 share = glm::min(border / *_size, Vec2(0.5f));
  const Vec2 cuts[4] = {rect.least, rect.least + edge, rect.most - edge, rect.most};
  const Vec2 shares[4] = {Vec2(0), share, 1.0f - share, Vec2(1)};
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      drawPart(painter, place, {{shares[x].x, shares[y].y}, {shares[x + 1].x, shares[y + 1].y}},
               {{cuts[x].x, cuts[y].y}, {cuts[x + 1].x, cuts[y + 1].y}}, color, true);
    }
  }
}

void Picture::drawPiece(Painter& painter, const Mat4& place, const Rect& share,
                        const std::array<Vec2, 4>& corners) const {
  if (!_shown.piece || !_shown.piece->isThere) return;
  AtlasRegion region = _shown.piece->region;
  const Vec2 corner = region.least, size = region.most - region.least;
  region.least = corner + share.least * size;
  region.most = corner + share.most * size;
  painter.shape(region, place, corners, {});
}

// Draws what of that share of the picture is not empty.
void Picture::drawPart(Painter& painter, const Mat4& place, const Rect& share, const Rect& rect,
                       const Color& color, bool isEven) const {
  const Rect& part = _shown.job->part;
  const Rect seen{glm::max(share.least, part.least), glm::min(share.most, part.most)};
  if (seen.size().x <= 0 || seen.size().y <= 0) return;
  const AtlasRegion& whole = _shown.piece->region;
  const auto onRect = [&](Vec2 point) {
    return rect.least + (point - share.least) / share.size() * rect.size();
  };
  const auto onPage = [&](Vec2 point) {
    return whole.least + (point - part.least) / part.size() * (whole.most - whole.least);
  };
  AtlasRegion region = whole;
  region.least = onPage(seen.least);
  region.most = onPage(seen.most);
  region.isEven = isEven;
  painter.quad(region, place, {onRect(seen.least), onRect(seen.most)}, color);
}

void Picture::sketch() const {
  if (_sketch) return;
  _sketch = std::make_shared<PictureJob>();
  _sketch->file = _file.string();
  _sketch->isSketch = true;
  PictureMaker::get().begin(_sketch, PictureMaker::Turn::Sometime);
}

std::size_t Picture::bytesKept() const {
  std::size_t bytes = 0;
  for (const auto& job : {_sketch, _shown.job, _finer.job}) {
    if (job && job->isDone) bytes += job->bytes();
  }
  return bytes;
}

bool Picture::isThere() const { return _shown.job && (!_shown.piece || _shown.piece->isThere); }

bool Picture::isFine(float density) const {
  return isThere() && (_isBroken || !_shown.piece || density <= _shown.job->density * enlargement);
}

// Shows what there is until finer pixels are done. False when there is nothing yet.
bool Picture::makeReady(Atlas& atlas, Painter& painter, float density) const {
  _framesUnseen = 0;
  if (_finer.job && _finer.job->isDone) takeFiner(atlas, painter);
  if (!isThere()) {
    // Its place was given away, and others may have made way, too: there may be room for fine
    // pixels again.
    if (std::exchange(_shown, {}).job) _mostDensity = std::numeric_limits<float>::max();
    if (!atlas.takesAllAtOnce()) showSketch(atlas);
  }
  density = std::min(density, _mostDensity);
  if (!isFine(density)) {
    if (!_finer.job) {
      _finer.job = std::make_shared<PictureJob>();
      _finer.job->file = _file.string();
      _finer.job->density = density;
      PictureMaker::get().begin(_finer.job);
      if (std::ranges::count(refined, this) == 0) refined.push_back(this);
    }
    if (!isThere() || atlas.takesAllAtOnce()) PictureMaker::get().await(_finer.job);
  }
  if (_shown.piece) atlas.see(*_shown.piece);
  return isThere();
}

void Picture::takeFiner(Atlas& atlas, Painter& painter) const {
  const PictureJob& job = *_finer.job;
  if (!job.mistake.empty() && !_isBroken) setBroken(job.mistake);
  if (job.mistake.empty()) _size = job.size;
  if (!job.bitmap.isEmpty()) {
    if (!_finer.piece || !_finer.piece->isThere) _finer.piece = atlas.reserve(job.bitmap);
    if (!_finer.piece) {
      _mostDensity = job.density / 2;
      _finer = {};
      return;
    }
    atlas.see(*_finer.piece);
    while (!_finer.piece->isWhole(job.bitmap)) {
      if (!painter.hasTimeFor(Atlas::texelsInStrip(job.bitmap))) return;
      atlas.fillStrip(*_finer.piece, job.bitmap);
    }
  }
  _finer.job->bitmap = {};
  _shown = std::exchange(_finer, {});
}

void Picture::showSketch(Atlas& atlas) const {
  if (!_sketch || !_sketch->isDone || !_sketch->mistake.empty()) return;
  Drawn sketch{nullptr, _sketch};
  if (const AtlasBitmap bitmap = _sketch->packed.unpack(); !bitmap.isEmpty()) {
    sketch.piece = atlas.reserve(bitmap);
    if (!sketch.piece) return;
    while (!sketch.piece->isWhole(bitmap)) atlas.fillStrip(*sketch.piece, bitmap);
  }
  _shown = sketch;
}

}  // namespace engine
