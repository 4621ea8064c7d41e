// Conditions on the board as it stands, whatever the event says.

#include "board/ObjectMan.h"
#include "board/events/Condition.h"
#include "board/pegs/PegState.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

class ConditionMonstersRemaining final : public Condition {
 public:
  static void describe(engine::Describe<ConditionMonstersRemaining>& type) {
    type.base<Condition>().required("count", &ConditionMonstersRemaining::_count);
  }
  bool evaluate(const BoardEventContext&) const override {
    const ObjectMan::Pegs pegs = ObjectMan::getPegs();
    return _count == std::count_if(pegs.begin(), pegs.end(), [](const PegState* peg) {
             return peg->isDefeatRequiredToExit() && peg->isAlive();
           });
  }

 private:
  int _count = 0;
};
const engine::Registered<ConditionMonstersRemaining> registered{"ConditionMonstersRemaining"};

class ConditionPegsRemaining final : public Condition {
 public:
  static void describe(engine::Describe<ConditionPegsRemaining>& type) {
    type.base<Condition>()
        .required("count", &ConditionPegsRemaining::_count)
        .required("pegsToCheck", &ConditionPegsRemaining::_pegsToCheck);
  }
  bool evaluate(const BoardEventContext&) const override {
    std::ptrdiff_t found = 0;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->health() <= 0) continue;
      found += std::count(_pegsToCheck.begin(), _pegsToCheck.end(), peg->definition());
    }
    return found == _count;
  }

 private:
  int _count = 0;
  std::vector<const PegDefinition*> _pegsToCheck;  // a kind named twice counts twice
};
const engine::Registered<ConditionPegsRemaining> registered{"ConditionPegsRemaining"};

// Goes by the panel that shows one of each kind of monster on the board.
class ConditionBoardIncludedPeg final : public Condition {
 public:
  static void describe(engine::Describe<ConditionBoardIncludedPeg>& type) {
    type.base<Condition>()
        .field("pegToCheck", &ConditionBoardIncludedPeg::_pegToCheck)
        .field("checkForEmptySpot", &ConditionBoardIncludedPeg::_checkForEmptySpot)
        .check<&ConditionBoardIncludedPeg::check>();
  }
  bool evaluate(const BoardEventContext&) const override {
    if (_checkForEmptySpot) return ObjectMan::getUIEnemyModelCount() < spots;
    return ObjectMan::getUIEnemyModel(_pegToCheck->name());
  }

 private:
  static constexpr int spots = 3;  // for panels of monsters beside the board

  void check(const engine::Value& where) const {
    if (!_pegToCheck && !_checkForEmptySpot) where.fail("there is nothing to check");
  }

  const PegDefinition* _pegToCheck = nullptr;
  bool _checkForEmptySpot = false;
};
const engine::Registered<ConditionBoardIncludedPeg> registered{"ConditionBoardIncludedPeg"};

class ConditionIsScarabInPlay final : public Condition {
 public:
  static void describe(engine::Describe<ConditionIsScarabInPlay>& type) { type.base<Condition>(); }
  bool evaluate(const BoardEventContext&) const override {
    const Profile* profile = Profile::singleton();
    if (!profile) return false;
    const std::vector<int>& others = profile->savedAdditionalScarabPerchIndexes();
    const auto isPerch = [](int pegIndex) { return pegIndex != -1; };
    return isPerch(profile->savedScarabPerchIndex()) ||
           std::any_of(others.begin(), others.end(), isPerch);
  }
};
const engine::Registered<ConditionIsScarabInPlay> registered{"ConditionIsScarabInPlay"};

}  // namespace
}  // namespace N_game
