#include "board/BoardActor.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/objects/SceneObject.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// Fits a bubble round the peg that it encloses, which it remembers as "BUBBLED".
class BubbleSizer final : public engine::Component {
 public:
  static void describe(engine::Describe<BubbleSizer>& type) {
    type.base<engine::Component>()
        .required("bubbleActor", &BubbleSizer::bubbleActor)
        .required("collider", &BubbleSizer::_collider)
        .required("epo", &BubbleSizer::_epo)
        .required("visualsTransform", &BubbleSizer::_visualsTransform);
  }

 protected:
  void onStart() override {
    const ContextEntry* bubbled = bubbleActor->findContextEntry("BUBBLED");
    const BoardActor* enclosed = bubbled ? bubbled->getBoardActorValue() : nullptr;
    const PegState* peg = enclosed ? enclosed->peg() : nullptr;
    if (!peg) return;
    const float radius = radiusAround(peg->definition()->size);
    const float scale = radius / PegDefinition::getRadiusForSize(E_PegSize::Large);
    _collider->setRadius(radius);
    _epo->forceRecreateInternalState();
    _visualsTransform->setScale({scale, scale, 1});
  }

 private:
  static float radiusAround(E_PegSize size) {
    constexpr float gap = 1.5f;
    const float largest = PegDefinition::getRadiusForSize(E_PegSize::ExtraLarge);
    if (size == E_PegSize::ExtraLarge) return largest + gap;
    return size == E_PegSize::Large ? largest : PegDefinition::getRadiusForSize(E_PegSize::Large);
  }

  engine::Ref<BoardActor> bubbleActor;
  engine::Ref<engine::SphereCollider> _collider;
  engine::Ref<EnginePhysicsObject> _epo;
  engine::Ref<engine::SceneObject> _visualsTransform;
};
const engine::Registered<BubbleSizer> registered{"BubbleSizer"};

}  // namespace
}  // namespace N_game
