#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/ActorAction.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

class RemoveBuffAction final : public ActorAction {
 public:
  static void describe(engine::Describe<RemoveBuffAction>& type) {
    using Self = RemoveBuffAction;
    type.base<ActorAction>()
        .field("stacksToRemoveKey", &Self::_stacksToRemoveKey)
        .field("stacksToRemoveValue", &Self::_stacksToRemoveValue)
        .field("shouldRemoveAllStacks", &Self::_shouldRemoveAllStacks)
        .required("definition", &Self::_definition)
        .field("additionalDefinitions", &Self::_additionalDefinitions);
  }

 private:
  void act(const Roles& roles, BoardEventContext& context) const override {
    const std::optional<int> count = countFor(context);
    if (!count) return;
    const auto remove = [&](const BuffDefinition* definition) {
      BuffMan::removeBuff({.definition = definition,
                           .uniqueId = definition->name(),
                           .stackCount = *count,
                           .shouldRemoveAllStacks = _shouldRemoveAllStacks,
                           .target = &roles.target});
    };
    remove(_definition);
    for (const BuffDefinition* definition : _additionalDefinitions) remove(definition);
  }

  // None when nobody says how many. To the buffs, 0 means whole applications: the actions that
  // they play at their end rely on it.
  std::optional<int> countFor(const BoardEventContext& context) const {
    if (_shouldRemoveAllStacks) return 0;
    if (_stacksToRemoveValue > 0) return _stacksToRemoveValue;
    return context.get<int>(_stacksToRemoveKey);
  }

  ContextKey _stacksToRemoveKey = ContextNamespace::KEY_STACKCOUNT;
  int _stacksToRemoveValue = 0;  // 0: as many as the event says
  bool _shouldRemoveAllStacks = false;
  const BuffDefinition* _definition = nullptr;
  std::vector<const BuffDefinition*> _additionalDefinitions;
};
const engine::Registered<RemoveBuffAction> registered{"RemoveBuffAction"};

}  // namespace
}  // namespace N_game
