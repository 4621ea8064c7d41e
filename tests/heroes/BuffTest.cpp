#include "GameEventDiary.h"
#include "board/LittleBoard.h"
#include "heroes/buffs/BuffMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;
using Type = BuffDefinition::E_Type;

namespace {

class Buffs : public LittleBoard {
 protected:
  Buffs() {
    folder.add("definitions/buffs.json", R"({ "Venom": { "BuffDefinition": { "type": "Poison" } },
                                             "Mould": { "BuffDefinition": { "type": "Poison" } },
                                             "Nap": { "BuffDefinition": { "type": "Sleep" } } })");
    open();
    engine::SceneObject::make("Buffs").add<BuffMan>();
    venom = find("Venom");
  }
  const BuffDefinition* find(const char* name) { return bed->content.find<BuffDefinition>(name); }
  void apply(BoardActor& target, const BuffDefinition* buff, int stacks) {
    BuffMan::applyBuff(buff, "test", heroActor, heroActor, &target, 0, stacks);
  }
  static void remove(BoardActor& target, const BuffDefinition* buff, int stacks) {
    BuffMan::removeBuff({.definition = buff, .stackCount = stacks, .target = &target});
  }

  const BuffDefinition* venom = nullptr;
};

}  // namespace

TEST_F(Buffs, LieInStacksOnTheirActor) {
  BoardActor& monster = makePeg("Monster");
  GameEventDiary diary;
  apply(monster, venom, 2);
  apply(monster, venom, 3);
  apply(monster, find("Mould"), 1);
  apply(*heroActor, venom, 7);
  EXPECT_THAT(diary.take(),
              ElementsAre("BuffApplied", "BuffApplied", "BuffApplied", "BuffApplied"));
  EXPECT_EQ(BuffMan::getStacksOnTarget(&monster, venom, ""), 5);
  EXPECT_EQ(BuffMan::getStacksAppliedTo(&monster, Type::Poison), 6);
  EXPECT_FALSE(BuffMan::hasBuffApplied(&monster, Type::Sleep));

  remove(monster, venom, 4);
  EXPECT_TRUE(BuffMan::hasBuffApplied(&monster, venom, ""));
  EXPECT_THAT(diary.take(), ElementsAre("BuffStacksRemoved"));
  remove(monster, venom, 4);
  remove(monster, venom, 4);
  EXPECT_FALSE(BuffMan::hasBuffApplied(&monster, venom, ""));
  EXPECT_THAT(diary.take(), ElementsAre("BuffStacksRemoved", "BuffRemoved"));
  EXPECT_EQ(BuffMan::getStacksOnTarget(heroActor, venom, ""), 7);
}

TEST_F(Buffs, LeaveAndStayAwayFromWhoeverIsImmune) {
  BoardActor& monster = makePeg("Monster");
  apply(monster, venom, 2);
  apply(monster, find("Mould"), 2);
  apply(monster, find("Nap"), 2);
  monster.addImmunity(Type::Poison);
  EXPECT_EQ(BuffMan::getStacksAppliedTo(&monster, Type::Poison), 0);
  EXPECT_EQ(BuffMan::getStacksAppliedTo(&monster, Type::Sleep), 2);

  GameEventDiary diary;
  apply(monster, venom, 2);
  EXPECT_THAT(diary.take(), ElementsAre("BuffFailed"));
  monster.setDontDisplayBuffImmuneCallouts(true);
  apply(monster, venom, 2);
  EXPECT_THAT(diary.take(), IsEmpty());
  EXPECT_FALSE(BuffMan::hasBuffApplied(&monster, venom, ""));
}
