#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

struct RandomPotionIconAssociation {
  static void describe(engine::Describe<RandomPotionIconAssociation>& type) {
    type.required("definition", &RandomPotionIconAssociation::definition)
        .required("textMeshString", &RandomPotionIconAssociation::textMeshString);
  }

  const PegDefinition* definition = nullptr;
  std::string textMeshString;
};

// A bottle's label says nothing until the player has tasted what is in it.
class RandomPotionIconHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<RandomPotionIconHelper>& type) {
    type.base<engine::Component>()
        .required("textMesh", &RandomPotionIconHelper::_textMesh)
        .required("iconList", &RandomPotionIconHelper::_iconList);
  }

 protected:
  void onEnabled() override {
    _events.join<&RandomPotionIconHelper::updatePotionIcon>(E_GameEvent::EGE_RandomPotionLearned,
                                                            this);
  }
  void onStart() override { updatePotionIcon(); }
  void onDisabled() override { _events.leave(); }

 private:
  void updatePotionIcon() {
    const auto* actor = object().getInParents<BoardActor>();
    if (!actor || !actor->peg()) return _textMesh->setText("");
    const PegDefinition* potion = actor->peg()->definition();
    const auto& learned = Profile::singleton()->randomPotionsLearned();
    if (std::find(learned.begin(), learned.end(), potion) == learned.end()) return;
    for (const auto& [definition, text] : _iconList) {
      if (definition == potion) _textMesh->setText(text);
    }
  }

  engine::Ref<engine::TextRenderer> _textMesh;
  std::vector<RandomPotionIconAssociation> _iconList;
  Subscriptions _events;
};
const engine::Registered<RandomPotionIconHelper> registered{"RandomPotionIconHelper"};

}  // namespace
}  // namespace N_game
