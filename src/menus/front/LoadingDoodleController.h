#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// The figure that walks while scenes load, and how much of the first load is done.
class LoadingDoodleController final : public engine::Component {
 public:
  static void describe(engine::Describe<LoadingDoodleController>&);
  static LoadingDoodleController* singleton() { return _singleton.get(); }

  void startInitialLoad() { onStartLongLoad(); }
  void setPercentageDisplay(float part);  // 0 to 1; never goes back
  void registerGameEvents();

 protected:
  void onCreated() override { _singleton = this; }
  void onDisabled() override { _events.leave(); }

 private:
  void onStartLongLoad();
  void onFinishLongLoad();

  engine::Ref<engine::SceneObject> _figure;
  engine::Ref<engine::TextRenderer> _percentText;
  int _numActiveTasks = 0;  // loads that overlap
  int _percent = 0;
  Subscriptions _events;
  static engine::Ref<LoadingDoodleController> _singleton;
};

}  // namespace N_game
