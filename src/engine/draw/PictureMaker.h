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

// Turns vector files into pixels: on all processors at once what somebody waits for, and on one
// what only gets finer, so that the game goes on meanwhile.
class PictureMaker {
 public:
  using Job = std::shared_ptr<PictureJob>;

  static PictureMaker& get();
  ~PictureMaker();

  void begin(Job job);

  // There is nothing to show until it is done.
  void await(const Job& job);
  // Whether anything was awaited; returns when all that is done.
  bool finishAwaited();

 private:
  void work();
  Job next();  // none for now

  std::mutex _mutex;
  std::condition_variable _jobCame, _jobEnded;
  std::deque<Job> _urgent, _later;
  bool _isOneOfLaterRunning = false;
  bool _isEnding = false;
  std::vector<Job> _awaited;
  std::vector<std::thread> _threads;
};

// The size that the file gives, in world units. Throws with what is wrong with it.
Vec2 readPictureSize(const std::string& file);

}  // namespace engine
