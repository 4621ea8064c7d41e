#include "board/ObjectMan.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroRotator.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Makes the hero spin, until another one stops all of it.
class RotateHeroAction final : public Action {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, StartRotating, StopRotating)

  static void describe(engine::Describe<RotateHeroAction>& type) {
    type.base<Action>()
        .required("type", &RotateHeroAction::_type)
        .field("rotationSpeed", &RotateHeroAction::_rotationSpeed);
  }

  void trigger(BoardEventContext&) const override {
    const HeroModel* model = ObjectMan::getHeroModel();
    if (!model) return;
    if (_type == E_Type::StopRotating) {
      for (auto* rotator : model->object().getAll<HeroRotator>()) rotator->stopRotating();
      return;
    }
    HeroRotator& rotator = model->object().add<HeroRotator>();
    rotator.setSpeed(_rotationSpeed);
    rotator.startRotating();
  }

 private:
  E_Type _type = E_Type::StartRotating;
  float _rotationSpeed = 0;
};
const engine::Registered<RotateHeroAction> registered{"RotateHeroAction"};

}  // namespace
}  // namespace N_game
