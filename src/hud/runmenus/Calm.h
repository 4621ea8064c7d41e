#pragma once

namespace N_game {

// A player who hurries the gold count goes on pressing for a moment after something new has come
// up. These presses are ignored until there is a pause.
class Calm {
 public:
  void await();
  void skip() { _untilPause = 0; }
  void onFrame(float time);
  bool isHere() const { return _untilPause <= 0; }

 private:
  float _untilPause = 0;  // seconds without a press
  float _sinceAwaited = 0;
};

}  // namespace N_game
