#pragma once

#include "engine/data/Calls.h"
#include "engine/objects/Component.h"

namespace engine {

// Makes one of its calls now and then, at random, but not the same one twice in a row.
class NowAndThen final : public Component {
 public:
  static void describe(Describe<NowAndThen>&);

 protected:
  void onEnabled() override;
  void onFrame(float time) override;

 private:
  // Authored
  Vec2 _pause{3, 8};  // seconds, the shortest and the longest
  std::vector<Calls<>> _calls;

  // Running
  float _left = 0;
  int _last = -1;
};

}  // namespace engine
