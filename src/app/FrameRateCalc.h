#pragma once

#include "engine/objects/Component.h"

namespace engine {
class TextRenderer;
}

namespace N_game {

// Shows how many frames there are in a second, and the performance profile in use. For developers:
// the test definition switches it on.
class FrameRateCalc final : public engine::Component {
 public:
  static void describe(engine::Describe<FrameRateCalc>&);

 protected:
  void onCreated() override;
  void onFrame(float time) override;

 private:
  void add(float seconds);

  int _sampleWindow = 50;  // frames
  engine::Ref<engine::TextRenderer> _text;

  double _lastRealtime = 0;
  std::vector<float> _realtimeDeltas;  // the newest takes the place of the oldest
  std::size_t _realtimeDeltaPos = 0;
  float _realtimeDeltasSum = 0;
};

}  // namespace N_game
