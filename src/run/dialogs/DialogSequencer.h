#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "run/dialogs/DialogSequenceDatabase.h"

namespace N_game {

struct DialogSequenceStartRequestedData;

// Who says the lines of a speaker: what is shown for it alone, and where the bubble is then.
struct DialogFigure {
  static void describe(engine::Describe<DialogFigure>&);

  std::string speaker;
  engine::Ref<engine::SceneObject> figure;
  engine::Vec2 bubblePlace{0};
};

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
  void showFigure(const std::string& speaker);
  void finish();
  void complete();

  // Authored
  engine::Ref<engine::SceneObject> _bubble;
  engine::Ref<engine::TextRenderer> _speaker;
  engine::Ref<engine::TextRenderer> _line;
  std::vector<DialogFigure> _figures;
  float _delayWithoutDialog = 0.2f;  // seconds

  // Running
  const DialogSequenceData* _sequence = nullptr;
  std::size_t _entry = 0;
  bool _isBusy = false;
  Subscriptions _events;
};

}  // namespace N_game
