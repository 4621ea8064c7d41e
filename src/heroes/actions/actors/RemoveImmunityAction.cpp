#include "board/BoardActor.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

class RemoveImmunityAction final : public ActorAction {
 public:
  static void describe(engine::Describe<RemoveImmunityAction>& type) {
    type.base<ActorAction>().required("types", &RemoveImmunityAction::_types);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    for (const BuffDefinition::E_Type type : _types) roles.target.removeImmunity(type);
  }

  std::vector<BuffDefinition::E_Type> _types;
};
const engine::Registered<RemoveImmunityAction> registered{"RemoveImmunityAction"};

}  // namespace
}  // namespace N_game
