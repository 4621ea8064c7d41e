#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// The figure that walks while scenes load.
class LoadingDoodleController final : public engine::Component {
 public:
  static void describe(engine::Describe<LoadingDoodleController>&);
  static LoadingDoodleController* singleton() { return _singleton.get(); }

  void startInitialLoad() { onStartLongLoad(); }
  void registerGameEvents();

 protected:
  void onCreated() override { _singleton = this; }
  void onDisabled() override { _events.leave(); }

 private:
  void onStartLongLoad();
  void onFinishLongLoad();

  engine::Ref<engine::SceneObject> _figure;
  int _numActiveTasks = 0;  // loads that overlap
  Subscriptions _events;
  static engine::Ref<LoadingDoodleController> _singleton;
};

}  // namespace N_game
