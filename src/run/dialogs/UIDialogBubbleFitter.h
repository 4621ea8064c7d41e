#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// Makes a speech bubble as large as the lines in it.
class UIDialogBubbleFitter final : public engine::Component {
 public:
  struct PresentationData {
    static void describe(engine::Describe<PresentationData>&);

    float bubbleHeight = 0;
    float bubbleYOffset = 0;
    float textYOffset = 0;
    float nextButtonYOffset = 0;
  };

  static void describe(engine::Describe<UIDialogBubbleFitter>&);

  void refreshPresentation();  // after the text has changed

 private:
  void check(const engine::Value& where) const;

  std::vector<PresentationData> _dataPerLineOfDialog;  // the last for all longer ones
  engine::Ref<engine::TextRenderer> _textMesh;
  engine::Ref<engine::SpriteRenderer> _bubbleTransform;
  engine::Ref<engine::SceneObject> _nextButtonTransform;
};

}  // namespace N_game
