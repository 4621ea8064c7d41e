#include "engine/text/TextRenderer.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

// Writes a challenge in larger letters, for whoever points at its card.
class UIQuestQuickTabHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIQuestQuickTabHelper>& type) {
    using Self = UIQuestQuickTabHelper;
    type.base<engine::Component>()
        .required("hoverText", &Self::_hoverText)
        .required("hoverTextBigUI", &Self::_hoverTextBigUI)
        .method("setQuestText", &Self::setQuestText);
  }

 private:
  void setQuestText(int questIndex) {
    const ChallengeMan::Instances& challenges = ChallengeMan::singleton()->challengeInstances();
    if (questIndex >= static_cast<int>(challenges.size())) return;
    const std::string text = challenges[questIndex]->playerFacingText();
    _hoverText->setText(text);
    _hoverTextBigUI->setText(text);
  }

  engine::Ref<engine::TextRenderer> _hoverText;
  engine::Ref<engine::TextRenderer> _hoverTextBigUI;  // on small screens
};
const engine::Registered<UIQuestQuickTabHelper> registered{"UIQuestQuickTabHelper"};

}  // namespace
}  // namespace N_game
