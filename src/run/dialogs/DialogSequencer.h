#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "run/dialogs/DialogSequenceDatabase.h"

namespace N_game {

struct DialogSequenceStartRequestedData;

// Shows a dialog line by line in its speech bubble. One plays at a time.
class DialogSequencer final : public engine::Component {
 public:
  static void describe(engine::Describe<DialogSequencer>&);

  void next();  // the player has read the line

 protected:
  void onCreated() override;

 private:
  void onDemoRestart();
  void onRequested(const DialogSequenceStartRequestedData& request);
  void showLine();
  void putAway();
  void finish();
  void complete();

  // Authored
  engine::Ref<engine::SceneObject> _bubble;
  engine::Ref<engine::TextRenderer> _speaker;
  engine::Ref<engine::TextRenderer> _line;
  float _delayWithoutDialog = 0.2f;  // seconds

  // Running
  const DialogSequenceData* _sequence = nullptr;
  std::size_t _entry = 0;
  bool _isBusy = false;
  Subscriptions _events;
};

}  // namespace N_game
