#pragma once

namespace N_game {

// Whoever hurries the gold count presses on for a moment, whatever has come up meanwhile. Such
// presses mean nothing until there is a pause.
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
