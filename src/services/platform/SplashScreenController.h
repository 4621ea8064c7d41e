#pragma once

#include "engine/draw/Camera.h"
#include "engine/objects/Engine.h"

namespace N_game {

// One picture of the start.
struct SplashScreenInfo {
  static void describe(engine::Describe<SplashScreenInfo>&);

  engine::Ref<engine::SceneObject> screen;
  engine::Ref<engine::SceneObject> splashLogo;  // as large as suits the window's shape
  float displayTime = 2;                        // seconds; its own clips fade it in and out
  bool displayOnApple = true;
  bool displayOnConsole = true;
  bool displayOnPC = true;
  bool displayOniiRcade = true;
  bool displayOnAndroid = true;

  bool isForThisMachine() const;
};

// Shows the first pictures, then closes the curtain and brings up the application behind it. Who
// has seen the title once may skip the pictures.
class SplashScreenController final : public engine::Component {
 public:
  static void describe(engine::Describe<SplashScreenController>&);

 protected:
  void onStart() override;

 private:
  engine::Routine run();
  void check(const engine::Value& where) const;
  void show(const SplashScreenInfo& info) const;
  bool isSkipped() const;
  void onTitleOpen();

  std::vector<SplashScreenInfo> _splashScreens;
  engine::Ref<engine::Camera> _camera;
  std::vector<float> _logoScalePerRatio;      // from the widest window to the narrowest
  engine::Ref<engine::SceneObject> _scenery;  // goes when the curtain is closed
  engine::SceneLoadRef _load;                 // of the scene that is waited for
};

}  // namespace N_game
