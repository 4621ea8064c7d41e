#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/draw/Drawable.h"

namespace engine {

// One picture to be made from its file, and what came of it.
struct PictureJob {
  std::string file;
  float density = 1;  // pixels a world unit

  std::atomic<bool> isDone = false;
  std::string mistake;
  Vec2 size{0};               // of the whole picture, in world units
  Rect part{{0, 0}, {1, 1}};  // what of it is not empty, as shares of the whole
  int width = 0, height = 0;  // of that part, in pixels; 0 when all is empty
  std::vector<std::uint8_t> rgba;

  void run();
};

// Turns vector files into pixels, on all processors at once.
class PictureMaker {
 public:
  static PictureMaker& get();
  ~PictureMaker();

  void begin(std::shared_ptr<PictureJob> job);

  // Someone has nothing to show until its job is done.
  void setAwaited() { _isAwaited = true; }
  // If so, returns when all jobs are done.
  bool finishAwaited();

 private:
  void work();

  std::mutex _mutex;
  std::condition_variable _jobCame, _jobsEnded;
  std::deque<std::shared_ptr<PictureJob>> _jobs;
  int _running = 0;
  bool _isEnding = false;
  bool _isAwaited = false;
  std::vector<std::thread> _threads;
};

// The size that the file gives, in world units. Throws with what is wrong with it.
Vec2 readPictureSize(const std::string& file);

}  // namespace engine
