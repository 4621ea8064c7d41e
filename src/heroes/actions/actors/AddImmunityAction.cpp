#include "board/BoardActor.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

class AddImmunityAction final : public ActorAction {
 public:
  static void describe(engine::Describe<AddImmunityAction>& type) {
    type.base<ActorAction>().required("types", &AddImmunityAction::_types);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    for (const BuffDefinition::E_Type type : _types) roles.target.addImmunity(type);
  }

  std::vector<BuffDefinition::E_Type> _types;
};
const engine::Registered<AddImmunityAction> registered{"AddImmunityAction"};

}  // namespace
}  // namespace N_game
