#include "board/LittleBoard.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/HeroAbilityInstance.h"

using namespace N_game;

namespace {

// A hero with two skills that fell whoever has 10 and 25 health or less.
class ExecuteIcon : public LittleBoard {
 protected:
  void SetUp() override {
    const auto skill = [](const char* name, int threshold) {
      return std::string("\"") + name +
             R"(": { "Ability": { "deactivationActionPatterns": [{ "ActionPattern": { "sequenceActions": [
               { "action": { "DamageAction": {
                 "damageDerivationMethod": "ActionStat", "healthModificationReason": "Ability", "hasExecuteThreshold": true,
                 "executeThreshold": { "IDstring": "fells", "baseValue": )" +
             std::to_string(threshold) + " } } } }] } }] } }";
    };
    folder
        .add(
            "definitions/skills.json",
            "{" + skill("Snip", 10) + ", " + skill("Chop", 25) +
                R"(, "Giant": { "PegDefinition": { "maxHealth": { "baseValue": 50 }, "isMonster": true } } })")
        .add("templates/weak.json",
             R"({ "components": [{ "SphereCollider": { "radius": 1 } }], "children": [
          { "name": "Weak", "components": [{ "ExecuteIconToggleHelper": {
            "executeIconGO": "Icon", "variableID": "fells" } }],
            "children": [{ "name": "Icon", "active": false }] }] })");
    open();
    enter("Warrior");
  }
  void learn(int slot, const char* name) {
    hero->state().setAbility(
        slot, std::make_shared<HeroAbilityInstance>(bed->content.find<Ability>(name),
                                                    AbilityInstance::BonusProperties(), 0, slot));
  }
};

}  // namespace

TEST_F(ExecuteIcon, MarksWhomOneOfTheTwoSkillsWouldFell) {
  engine::SceneObject& object =
      bed->engine->instantiate(*bed->content.find<engine::Template>("weak"));
  PegState& peg = ::makePeg(object, 50, *bed->content.find<PegDefinition>("Giant"));
  const auto isMarkedAt = [&](float health) {
    peg.setHealth(health + 1);
    peg.takeDamage({.amount = -1, .target = peg.boardActor()});
    return object.findChild("Icon")->isActive();
  };
  EXPECT_FALSE(isMarkedAt(5)) << "without such a skill";
  learn(0, "Snip");
  EXPECT_FALSE(isMarkedAt(25));
  learn(1, "Chop");
  EXPECT_TRUE(isMarkedAt(25));
  EXPECT_FALSE(isMarkedAt(25.5f));
  EXPECT_FALSE(isMarkedAt(0));
}
