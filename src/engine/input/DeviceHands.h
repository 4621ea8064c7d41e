#pragma once

#include "engine/input/InputSource.h"

struct _SDL_GameController;

namespace engine {

class Window;

// The player's real hands, on keyboard, mouse, touch screen and controllers. Controllers may come
// and go at any time.
class DeviceHands final : public InputSource {
 public:
  explicit DeviceHands(const Window& window);
  ~DeviceHands();

  void nextFrame() override;
  void rumble(float heavy, float light) override;
  void expectText(bool isExpected) override;

 private:
  struct Close {
    void operator()(_SDL_GameController* controller) const;
  };

  void takeKey(int symbol, int place, bool isDown);
  void takeMouseButton(int button, bool isDown);
  void takeFinger(std::int64_t finger, Touch::Phase phase, Vec2 part);
  void restFingers();
  bool isAnyFingerLifted() const;

  void plugIn(int deviceIndex);
  void unplug(int id);
  void takePadButton(int id, int button, bool isDown);
  void takePadAxis(int id, int axis, int value);
  Pad* padOf(int id);

  const Window& _window;
  std::vector<std::int64_t> _liftedEarly;  // fingers that came and went within one frame
  std::map<std::int64_t, Vec2> _landings;  // of fingers that still rest there
  std::map<int, std::unique_ptr<_SDL_GameController, Close>> _controllers;
  int _lastUsed = -1;
};

}  // namespace engine
