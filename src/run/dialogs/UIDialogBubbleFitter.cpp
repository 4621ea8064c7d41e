/*
 * Fits a speech bubble to its text with a table of sizes, one entry per number of lines.
 * `describe` ties the table and the scene references to their data names and hands the table to
 * `check`. `refreshPresentation` then picks one entry and applies it to bubble, text and button,
 * changing heights only.
 */
#include "run/dialogs/UIDialogBubbleFitter.h"

namespace N_game {
namespace {

const engine::Registered<UIDialogBubbleFitter> registered{"UIDialogBubbleFitter"};

void setY(engine::SceneObject& object, float y) {
  const engine::Vec3& place = object.position();
  object.setPosition({place.x, y, place.z});
}

}  // namespace

void UIDialogBubbleFitter::PresentationData::describe(engine::Describe<PresentationData>& type) {
  using Self = PresentationData;
  type.required("bubbleHeight", &Self::bubbleHeight)
      .field("bubbleYOffset", &Self::bubbleYOffset)
      .field("textYOffset", &Self::textYOffset)
      .field("nextButtonYOffset", &Self::nextButtonYOffset);
}

void UIDialogBubbleFitter::describe(engine::Describe<UIDialogBubbleFitter>& type) {
  using Self = UIDialogBubbleFitter;
  type.base<engine::Component>()
      .required("dataPerLineOfDialog", &Self::_dataPerLineOfDialog)
      .required("textMesh", &Self::_textMesh)
      .required("bubbleTransform", &Self::_bubbleTransform)
      .required("nextButtonTransform", &Self::_nextButtonTransform)
      .check<&Self::check>();
}

void UIDialogBubbleFitter::check(const engine::Value& where) const {
  if (_dataPerLineOfDialog.empty()) where.fail("dataPerLineOfDialog needs an entry for one line");
}

void UIDialogBubbleFitter::refreshPresentation() {
  // An empty text counts as one line, and a long one uses the last entry: with 3 entries, 0 lines
  // give index 0 and 5 lines index 2. An empty table would make the index wrap around, hence
  // `check`.
  const std::size_t lines = std::max(_textMesh->lineCount(), 1);
  const PresentationData& data =
      _dataPerLineOfDialog[std::min(lines, _dataPerLineOfDialog.size()) - 1];
  _bubbleTransform->setSize({_bubbleTransform->size().x, data.bubbleHeight});
  setY(_bubbleTransform->object(), data.bubbleYOffset);
  setY(_textMesh->object(), data.textYOffset);
  setY(*_nextButtonTransform, data.nextButtonYOffset);
}

}  // namespace N_game
