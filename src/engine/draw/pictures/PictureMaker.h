#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/draw/pictures/Atlas.h"

namespace engine {

// One picture to be made from its file, and what came of it.
struct PictureJob {
  std::string file;
  float density = 1;  // pixels a world unit

  std::atomic<bool> isDone = false;
  std::string mistake;
  Vec2 size{0};               // of the whole picture, in world units
  Rect part{{0, 0}, {1, 1}};  // what of it is not empty, as shares of the whole
  AtlasBitmap bitmap;         // of that part; empty when all is

  void run();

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

  // There is nothing to show until it is done.
  void await(const Job& job);
  // Whether anything was awaited; returns when all that is done.
  bool finishAwaited();

 private:
  void work();
  Job next(Turn turn);  // none for now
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
