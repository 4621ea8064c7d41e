#include "engine/draw/pictures/PictureMaker.h"

#include <librsvg/rsvg.h>
#include <malloc.h>
#include <zlib.h>

#include <cstdio>
#include <cstring>
#include <fstream>

namespace engine {
namespace {

constexpr double unit = 10;  // of the file, in a world unit

constexpr float sketchPixels = 64 * 64;  // as coarse as a picture may be for a moment

template <auto Free>
struct Freed {
  void operator()(auto* thing) const { Free(thing); }
};
using Drawing = std::unique_ptr<RsvgHandle, Freed<g_object_unref>>;
using Surface = std::unique_ptr<cairo_surface_t, Freed<cairo_surface_destroy>>;
using Pen = std::unique_ptr<cairo_t, Freed<cairo_destroy>>;

[[noreturn]] void fail(GError* error) {
  const std::string what = error ? error->message : "unknown error";
  g_clear_error(&error);
  throw std::runtime_error(what);
}

Drawing openDrawing(const std::string& file) {
  GError* error = nullptr;
  Drawing drawing(rsvg_handle_new_from_file(file.c_str(), &error));
  if (!drawing) fail(error);
  return drawing;
}

Vec2 sizeOf(RsvgHandle& drawing) {
  double width = 0, height = 0;
  rsvg_handle_get_intrinsic_size_in_pixels(&drawing, &width, &height);
  if (!(width > 0 && height > 0)) throw std::runtime_error("it has no width and height");
  return Vec2(width / unit, height / unit);
}

struct Pixels {
  const std::uint8_t* bytes;
  int stride;
  std::uint32_t at(int x, int y) const {
    return reinterpret_cast<const std::uint32_t*>(bytes + static_cast<std::size_t>(y) * stride)[x];
  }
};

// Making pictures leaves gaps in the memory, which go back to the system. The address sanitizer has
// a memory of its own, where this must not be called.
void giveBackGaps() {
#if defined(__GLIBC__) && !defined(__SANITIZE_ADDRESS__)
  malloc_trim(0);
#endif
}

// Leaves out the empty margins, but for what lets a turned picture's edges fade out.
void crop(const Pixels& pixels, int width, int height, PictureJob& job) {
  int left = width, right = 0, top = height, bottom = 0;
  for (int y = 0; y < height; ++y) {
    int first = 0, last = width;
    while (first < width && !pixels.at(first, y)) ++first;
    if (first == width) continue;
    while (!pixels.at(last - 1, y)) --last;
    left = std::min(left, first);
    right = std::max(right, last);
    top = std::min(top, y);
    bottom = y + 1;
  }
  if (left >= right) return;
  constexpr int kept = 2;
  left = std::max(left - kept, 0);
  right = std::min(right + kept, width);
  top = std::max(top - kept, 0);
  bottom = std::min(bottom + kept, height);
  const Vec2 whole(width, height);
  job.part = {Vec2(left, height - bottom) / whole, Vec2(right, height - top) / whole};

  std::vector<std::uint8_t> rgba(static_cast<std::size_t>(right - left) * (bottom - top) * 4);
  std::uint8_t* out = rgba.data();
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      const std::uint32_t argb = pixels.at(x, y);
      *out++ = static_cast<std::uint8_t>(argb >> 16);
      *out++ = static_cast<std::uint8_t>(argb >> 8);
      *out++ = static_cast<std::uint8_t>(argb);
      *out++ = static_cast<std::uint8_t>(argb >> 24);
    }
  }
  if (job.isSketch) {
    job.packed = PackedPixels(right - left, bottom - top, rgba);
  } else {
    job.bitmap = AtlasBitmap(right - left, bottom - top, rgba.data());
  }
}

// What is shown for a picture that can't be read.
AtlasBitmap stripes() {
  constexpr int side = 16;
  std::array<std::uint32_t, side * side> pixels;
  for (int i = 0; i < side * side; ++i) {
    pixels[i] = (i + i / side) / 4 % 2 ? 0xff3f38b5 : 0xff7ad2ff;
  }
  return {side, side, reinterpret_cast<const std::uint8_t*>(pixels.data())};
}

}  // namespace

// Nearly every file says it in its first line, and reading all of it takes a hundred times longer.
Vec2 readPictureSize(const std::string& file) {
  char start[256] = {};
  std::ifstream(file).read(start, sizeof(start) - 1);
  float width = 0, height = 0;
  const char* sizes = std::strstr(start, "<svg ") ? std::strstr(start, " width=\"") : nullptr;
  if (sizes && std::sscanf(sizes, " width=\"%f\" height=\"%f\"", &width, &height) == 2 &&
      width > 0 && height > 0) {
    return Vec2(width, height) / static_cast<float>(unit);
  }
  return sizeOf(*openDrawing(file));
}

PackedPixels::PackedPixels(int width, int height, const std::vector<std::uint8_t>& rgba)
    : _width(width), _height(height) {
  uLongf size = compressBound(rgba.size());
  std::vector<std::uint8_t> packed(size);
  compress2(packed.data(), &size, rgba.data(), rgba.size(), Z_BEST_SPEED);
  _bytes.assign(packed.begin(), packed.begin() + static_cast<std::ptrdiff_t>(size));
}

AtlasBitmap PackedPixels::unpack() const {
  if (_bytes.empty()) return {};
  uLongf size = static_cast<uLongf>(_width) * _height * 4;
  std::vector<std::uint8_t> rgba(size);
  uncompress(rgba.data(), &size, _bytes.data(), _bytes.size());
  return {_width, _height, rgba.data()};
}

void PictureJob::run() try { draw(); } catch (const std::exception& error) {
  mistake = error.what();
  bitmap = stripes();
}

void PictureJob::draw() {
  const Drawing drawing = openDrawing(file);
  size = sizeOf(*drawing);
  if (isSketch) density = std::sqrt(sketchPixels / (size.x * size.y));
  const float scale =
      std::min(density, static_cast<float>(Atlas::largest) / std::max(size.x, size.y));
  const int fullWidth = std::max(1, static_cast<int>(std::round(size.x * scale)));
  const int fullHeight = std::max(1, static_cast<int>(std::round(size.y * scale)));

  const Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, fullWidth, fullHeight));
  const Pen pen(cairo_create(surface.get()));
  const RsvgRectangle all{0, 0, static_cast<double>(fullWidth), static_cast<double>(fullHeight)};
  GError* error = nullptr;
  if (!rsvg_handle_render_document(drawing.get(), pen.get(), &all, &error)) fail(error);
  cairo_surface_flush(surface.get());
  crop({cairo_image_surface_get_data(surface.get()), cairo_image_surface_get_stride(surface.get())},
       fullWidth, fullHeight, *this);
}

PictureMaker& PictureMaker::get() {
  static PictureMaker maker;
  return maker;
}

PictureMaker::~PictureMaker() {
  {
    const std::lock_guard lock(_mutex);
    _isEnding = true;
  }
  _jobCame.notify_all();
  for (std::thread& thread : _threads) thread.join();
}

void PictureMaker::begin(Job job, Turn turn) {
  if (_threads.empty()) {
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 1u, 8u);
    for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this] { work(); });
  }
  {
    const std::lock_guard lock(_mutex);
    queue(turn).push_back(std::move(job));
  }
  _jobCame.notify_one();
}

void PictureMaker::forget(const Job& job) {
  const std::lock_guard lock(_mutex);
  for (auto& waiting : _queues) std::erase(waiting, job);
}

void PictureMaker::await(const Job& job) {
  if (std::ranges::count(_awaited, job) > 0) return;
  _awaited.push_back(job);
  {
    const std::lock_guard lock(_mutex);
    if (std::erase(queue(Turn::Soon), job) == 0) return;  // it is being made
    queue(Turn::Awaited).push_back(job);
  }
  _jobCame.notify_one();
}

bool PictureMaker::finishAwaited() {
  if (_awaited.empty()) return false;
  std::unique_lock lock(_mutex);
  _jobEnded.wait(lock, [this] {
    return std::ranges::all_of(_awaited, [](const Job& job) { return job->isDone.load(); });
  });
  _awaited.clear();
  return true;
}

PictureMaker::Job PictureMaker::next(Turn turn) {
  if (queue(turn).empty()) return nullptr;
  const auto mostForLater = std::max<std::size_t>(1, _threads.size() / 2);
  if (turn != Turn::Awaited && _runningForLater >= mostForLater) return nullptr;
  Job job = std::move(queue(turn).front());
  queue(turn).pop_front();
  return job;
}

void PictureMaker::work() {
  std::unique_lock lock(_mutex);
  while (true) {
    Job job;
    bool isAwaited = false;
    _jobCame.wait(lock, [&] {
      isAwaited = (job = next(Turn::Awaited)) != nullptr;
      return _isEnding || job || (job = next(Turn::Soon)) || (job = next(Turn::Sometime));
    });
    if (_isEnding) return;
    if (!isAwaited) ++_runningForLater;
    lock.unlock();
    job->run();
    lock.lock();
    job->isDone = true;
    if (!isAwaited) {
      --_runningForLater;
      _jobCame.notify_one();
    }
    _jobEnded.notify_all();
    if (job->isSketch && queue(Turn::Sometime).empty()) {
      job.reset();
      lock.unlock();
      giveBackGaps();
      lock.lock();
    }
  }
}

}  // namespace engine
