#include "TestBed.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"

using namespace N_game;

namespace {

class EventContext : public testing::Test {
 protected:
  static BoardActor& makeActor(const std::string& name) {
    return engine::SceneObject::make(name).add<BoardActor>();
  }
  static engine::Ref<BoardActor> ref(BoardActor& actor) { return &actor; }

  ContentFolder folder;
  TestBed bed{folder.path()};
  BoardEventContext context;
};

}  // namespace

TEST_F(EventContext, AnswersWithTheTopmostEntryBeforeWhatIsStored) {
  BoardActor &below = makeActor("below"), &above = makeActor("above");
  BoardActor& friendly = makeActor("friend");
  below.setIntContextEntry("COUNT", 1);
  below.setIntContextEntry("FRIEND", 5);
  above.setIntContextEntry("COUNT", 2);
  above.setBoardActorContextEntry("FRIEND", &friendly);
  context.set("COUNT", 3);
  context.set("FRIEND", std::string("stored"));
  below.applyContextEntries(context);
  above.applyContextEntries(context);

  context.modifyLatestContextEntry({"COUNT", 20});
  EXPECT_EQ(context.get<int>("COUNT"), 20);
  EXPECT_FALSE(context.get<float>("COUNT")) << "a number is taken for no other kind";
  EXPECT_EQ(above.findContextEntry("COUNT")->getIntValue(), 2) << "the actor keeps its own";
  EXPECT_EQ(context.getActor("FRIEND"), &friendly);
  friendly.object().destroyNow();
  EXPECT_EQ(context.get<std::string>("FRIEND"), "stored");

  context.popContextEntrySet();
  EXPECT_EQ(context.get<int>("COUNT"), 1);
  context.popContextEntrySet();
  EXPECT_EQ(context.get<int>("COUNT"), 3);
}

TEST_F(EventContext, PutsTheUniqueIdIntoAKeyWithItsMark) {
  context.set("CHILD$", std::string("without an id"));
  context.set("VAR", 12);
  EXPECT_FALSE(context.ContainsKey("CHILD$"));
  context.set("CHILD12", std::string("twelfth"));
  EXPECT_EQ(context.get<std::string>("CHILD$"), "twelfth");
  context.set("A$B", true);
  EXPECT_EQ(context.get<bool>("A12"), true);
}

TEST_F(EventContext, OtherIsTheFirstActorThatIsNotTheOneWhoAsks) {
  BoardActor &a = makeActor("a"), &b = makeActor("b"), &c = makeActor("c");
  context.set("ACTOR0", ref(a));
  context.set("ACTOR1", ref(b));
  context.set("ACTOR0", ref(a));  // stays in its place
  const std::pair<BoardActor*, BoardActor*> cases[] = {{&a, &b}, {&b, &a}, {&c, &a}};
  for (const auto& [self, other] : cases) {
    context.assignKeyOther(*self);
    EXPECT_EQ(context.getActor("OTHER"), other) << self->object().name();
  }
}

TEST_F(EventContext, SpecialKeysAreAnsweredFromTheBoard) {
  engine::SceneObject::make("ObjectMan").add<ObjectMan>();
  BoardActor &hero = makeActor("hero"), &other = makeActor("other");
  other.object().setPosition({3, 4, 0});
  context.set("HERO", ref(other));
  EXPECT_EQ(context.getActor("HERO"), &other) << "there is no hero yet";
  ObjectMan::registerHeroActor(&hero);
  EXPECT_EQ(context.getActor("HERO"), &hero);

  EXPECT_EQ(context.get<bool>("RANDOMMONSTER"), false) << "none is a value";
  EXPECT_FALSE(context.ContainsKey("BOSS"));
  EXPECT_EQ(context.get<engine::Vec2>("LEFTUP"), engine::Vec2(-1, 1));
  EXPECT_NEAR(glm::length(*context.get<engine::Vec2>("RANDOMDIRECTION")), 1, 1e-5);
  EXPECT_NE(context.get<float>("RANDOMVALUE"), context.get<float>("RANDOMVALUE"));
  context.set("INSTIGATOR", ref(hero));
  context.set("OTHER", ref(other));
  const auto way = *context.get<engine::Vec2>("DIRECTION_INSTIGATORTOOTHER");
  EXPECT_FLOAT_EQ(way.x, 0.6f);
  EXPECT_FLOAT_EQ(way.y, 0.8f);
}
