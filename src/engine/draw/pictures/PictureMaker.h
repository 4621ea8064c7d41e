#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/draw/pictures/Atlas.h"

namespace engine {

// The pixels of a picture that may not be looked at for long.
class PackedPixels {
 public:
  PackedPixels() = default;
  PackedPixels(int width, int height, const std::vector<std::uint8_t>& rgba);

  AtlasBitmap unpack() const;  // empty when nothing was packed
  std::size_t size() const { return _bytes.capacity(); }

 private:
  int _width = 0, _height = 0;
  std::vector<std::uint8_t> _bytes;
};

// One picture to be made from its file, and what came of it.
struct PictureJob {
  std::string file;
  float density = 1;      // pixels a world unit; a sketch has its own
  bool isSketch = false;  // small, and packed until somebody needs it

  std::atomic<bool> isDone = false;
  std::string mistake;
  Vec2 size{0};               // of the whole picture, in world units
  Rect part{{0, 0}, {1, 1}};  // what of it is not empty, as shares of the whole
  AtlasBitmap bitmap;         // of that part; empty when all is
  PackedPixels packed;        // a sketch has these instead

  void run();
  std::size_t bytes() const { return bitmap.texels.capacity() * 4 + packed.size(); }

 private:
  void draw();
};

// Turns vector files into pixels: on all processors at once what somebody waits for, and on some
// what can come later, so that the game goes on meanwhile.
class PictureMaker {
 public:
  using Job = std::shared_ptr<PictureJob>;
  enum class Turn { Awaited, Soon, Sometime, Count };

  static PictureMaker& get();
  ~PictureMaker();

  void begin(Job job, Turn turn = Turn::Soon);
  void forget(const Job& job);  // unless it is being made

  // Puts the job before all others, because there is nothing to show until it is done.
  void await(const Job& job);
  // Whether anything was awaited; returns when all that is done.
  bool finishAwaited();

 private:
  void work();
  Job next(Turn turn);  // none when no job may begin now
  std::deque<Job>& queue(Turn turn) { return _queues[static_cast<std::size_t>(turn)]; }

  std::mutex _mutex;
  std::condition_variable _jobCame, _jobEnded;
  std::array<std::deque<Job>, static_cast<std::size_t>(Turn::Count)> _queues;
  unsigned _runningForLater = 0;
  bool _isEnding = false;
  std::vector<Job> _awaited;
  std::vector<std::thread> _threads;
};

// The size that the file gives, in world units. Throws with what is wrong with it.
Vec2 readPictureSize(const std::string& file);

}  // namespace engine
