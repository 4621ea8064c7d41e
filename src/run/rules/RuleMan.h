#pragma once

#include <functional>
#include <vector>

#include "engine/objects/Component.h"

namespace N_game {

class RuleDefinition;

// Holds the active rules of a run.
class RuleMan final : public engine::Component {
 public:
  using RuleVisitor = std::function<void(const RuleDefinition&)>;

  static RuleMan* singleton() { return _singleton.get(); }

  void addActiveRule(const RuleDefinition* rule);  // once, however often it is added
  void removeRule(const RuleDefinition* rule);
  void resetActiveRules() { _activeRules.clear(); }

  // Without a RuleMan there are no rules.
  static void forEachActiveRule(const RuleVisitor& visitor);  // also those added on the way
  static bool anyActiveRule(const std::function<bool(const RuleDefinition&)>& test);
  static bool isWheelOfWoesEnabled();
  // Whether what a rule says of a kind of room counts here. Special rooms are of no kind.
  static bool appliesToCurrentRoom(const RuleDefinition& rule);

 protected:
  void onCreated() override;

 private:
  std::vector<const RuleDefinition*> _activeRules;
  static engine::Ref<RuleMan> _singleton;
};

}  // namespace N_game
