#include "board/BoardActor.h"
#include "heroes/actions/actors/StatChange.h"
#include "heroes/stats/IStatCollection.h"

namespace N_game {
namespace {

class RemoveStatModifierAction final : public ActorAction {
 public:
  struct StatModification {
    static void describe(engine::Describe<StatModification>& type) {
      type.required("type", &StatModification::type).required("id", &StatModification::id);
    }
    Stat::E_Type type = Stat::E_Type::INVALID;
    std::string id;  // of the modifier
  };

  static void describe(engine::Describe<RemoveStatModifierAction>& type) {
    using Self = RemoveStatModifierAction;
    type.base<ActorAction>()
        .required("modifications", &Self::_modifications)
        .field("shouldMultiplyByStacks", &Self::_shouldMultiplyByStacks)
        .field("shouldRemoveAllWithMatchingID", &Self::_shouldRemoveAllWithMatchingID);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    IStatCollection* stats = roles.target.statCollection();
    if (!stats) return;
    const int times = _shouldMultiplyByStacks ? roles.stacks : 1;
    for (const StatModification& modification : _modifications) {
      Stat* stat = stats->getStat(modification.type);
      for (int i = 0; stat && i < times; ++i) {
        changeStat(roles, *stat, [&] { removeFrom(*stat, modification.id, roles.level); });
      }
    }
  }

  void removeFrom(Stat& stat, const std::string& id, int level) const {
    if (_shouldRemoveAllWithMatchingID) {
      stat.removeModifierAllByID(id);
    } else {
      stat.removeModifier(id, level);
    }
  }

  std::vector<StatModification> _modifications;
  bool _shouldMultiplyByStacks = false;  // one for each stack
  bool _shouldRemoveAllWithMatchingID = false;
};
const engine::Registered<RemoveStatModifierAction> registered{"RemoveStatModifierAction"};

}  // namespace
}  // namespace N_game
