#include "physics/PhysicsBed.h"

using namespace N_game;
using engine::Vec3;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// Writes down what a body is told, and does as it was asked to at a word.
class Ear : public engine::Living {
 public:
  Ear(EnginePhysicsObject& body, std::vector<std::string>& diary) : _body(&body), _diary(diary) {
    body.addOnEnterListener(OnEnter::to<&Ear::enter>(this));
    body.addCollisionListener(OnEnter::to<&Ear::collision>(this));
    body.addSkippedCollisionListener(OnEnter::to<&Ear::skipped>(this));
    body.addOnExitListener(EnginePhysicsObject::OnExitDelegate::to<&Ear::exit>(this));
  }

  std::function<void(const std::string& what)> atWord;
  std::vector<CollisionInfo> infos;

 private:
  using OnEnter = EnginePhysicsObject::OnEnterDelegate;

  void enter(const CollisionInfo& info) {
    infos.push_back(info);
    note("enter");
  }
  void collision(const CollisionInfo&) { note("collision"); }
  void skipped(const CollisionInfo&) { note("skipped"); }
  void exit(const CollisionPair&) { note("exit"); }
  void note(const std::string& what) {
    _diary.push_back((_body ? _body->object().name() : "(gone)") + " " + what);
    if (atWord) atWord(what);
  }

  engine::Ref<EnginePhysicsObject> _body;
  std::vector<std::string>& _diary;
};

class PhysicsContacts : public testing::Test {
 protected:
  std::vector<std::string> takeDiary() { return std::exchange(diary, {}); }

  ContentFolder folder;
  std::vector<std::string> diary;
};

}  // namespace

TEST_F(PhysicsContacts, AreToldOnceToBothSidesAndEndOnce) {
  PhysicsBed bed(folder);
  EnginePhysicsObject& peg = bed.place("peg", {0, 0, 0});
  EnginePhysicsObject& ball = bed.place("ball", {0, 4, 0});
  Ear atPeg(peg, diary), atBall(ball, diary);
  bed.seconds(1);
  EXPECT_THAT(takeDiary(),
              ElementsAre("peg enter", "ball enter", "peg collision", "ball collision"));
  EXPECT_TRUE(EnginePhysicsWorld::isOverlappingSomething(ball.getPhysicsWorldId(), ball));

  const CollisionInfo ofPeg = atPeg.infos.at(0), ofBall = atBall.infos.at(0);
  EXPECT_EQ(ofPeg.mine, &peg);
  EXPECT_EQ(ofPeg.other, &ball);
  EXPECT_NEAR(ofBall.contact.position.y, 2, 0.01f);  // on the peg's surface
  EXPECT_NEAR(ofBall.contact.normal.y, 1, 0.01f);    // from the peg toward the ball
  EXPECT_EQ(ofPeg.contact.normal, -ofBall.contact.normal);

  ball.setLinearVelocity({0, 100, 0});
  bed.frames(2);
  EXPECT_THAT(takeDiary(), ElementsAre("peg exit", "ball exit"));
  EXPECT_FALSE(EnginePhysicsWorld::isOverlappingSomething(ball.getPhysicsWorldId(), ball));
}

TEST_F(PhysicsContacts, OfSkippedGroupsAreToldAsSkippedToBothSides) {
  PhysicsBed bed(folder);
  Ear atPeg(bed.place("ghostly-peg", {0, 0, 0}), diary);
  EnginePhysicsObject& ball = bed.place("ball", {0, 4, 0});
  Ear atBall(ball, diary);
  bed.seconds(1);
  EXPECT_THAT(takeDiary(), ElementsAre("peg skipped", "ball skipped"));
  ball.setLinearVelocity({0, 100, 0});
  bed.frames(2);
  EXPECT_THAT(takeDiary(), IsEmpty());
}

TEST_F(PhysicsContacts, AListenerThatThrowsSilencesOnlyItsOwnContact) {
  PhysicsBed bed(folder);
  Ear atPeg(bed.place("peg", {0, 0, 0}), diary), atOther(bed.place("peg", {20, 0, 0}), diary);
  EnginePhysicsObject& ball = bed.place("ball", {0, 4, 0});
  EnginePhysicsObject& otherBall = bed.place("ball", {20, 4, 0});
  atPeg.atWord = [](const std::string&) { throw std::runtime_error("ouch"); };
  bed.seconds(1);
  EXPECT_THAT(takeDiary(), ElementsAre("peg enter", "peg enter", "peg collision"));
  EXPECT_THAT(bed.messages, ElementsAre("The contact of peg and ball failed: ouch"));

  ball.setLinearVelocity({0, 100, 0});
  otherBall.setLinearVelocity({0, 100, 0});
  bed.frames(4);
  EXPECT_THAT(takeDiary(), ElementsAre("peg exit", "peg exit"));
}

// The ball lands between two pegs, and the first that it touches takes it away.
TEST_F(PhysicsContacts, EndForABodyThatAListenerTakesAway) {
  const std::map<std::string, std::vector<std::string>> diaryOfWay{
      {"disable",
       {"peg enter", "ball enter", "peg collision", "ball collision", "peg exit", "ball exit"}},
      {"destroy", {"peg enter"}}};
  for (const auto& [way, expected] : diaryOfWay) {
    PhysicsBed bed(folder);
    Ear atLeft(bed.place("peg", {-3, 0, 0}), diary), atRight(bed.place("peg", {3, 0, 0}), diary);
    EnginePhysicsObject& ball = bed.place("ball", {0, 4, 0});
    Ear atBall(ball, diary);
    atLeft.atWord = atRight.atWord = [&, &way = way](const std::string& what) {
      if (what != "enter") return;
      way == "disable" ? ball.setEnabled(false) : ball.object().destroyNow();
    };
    bed.seconds(1);
    EXPECT_EQ(takeDiary(), expected) << way;
  }
}

TEST_F(PhysicsContacts, EndWhenOneSideIsDestroyed) {
  PhysicsBed bed(folder);
  EnginePhysicsObject& peg = bed.place("peg", {0, 0, 0});
  Ear atBall(bed.place("ball", {0, 4, 0}), diary);
  bed.seconds(1);
  peg.object().destroy();
  bed.frames(2);
  EXPECT_THAT(takeDiary(), ElementsAre("ball enter", "ball collision", "ball exit"));
}

// Each change is made by the second of three listeners while all are called.
TEST(ContactListeners, MayChangeWhileTheyAreCalled) {
  struct Hearer : engine::Living {
    Hearer(std::string& diary, char letter) : heard(&diary), name(letter) {}
    void hear(int) {
      *heard += name;
      if (then) std::exchange(then, nullptr)();
    }
    std::string* heard;
    char name;
    std::function<void()> then;
  };
  using Change = std::function<void(ContactListeners<int>&, std::vector<Hearer>&)>;
  const auto of = [](Hearer& hearer) { return engine::Delegate<int>::to<&Hearer::hear>(&hearer); };
  const struct {
    Change change;
    std::string firstCall, secondCall;
  } cases[] = {
      {[&](auto& list, auto& all) { list.remove(of(all[0])); }, "abc", "bc"},
      {[&](auto& list, auto& all) { list.remove(of(all[1])); }, "abc", "ac"},
      {[&](auto& list, auto& all) { list.remove(of(all[2])); }, "ab", "ab"},
      {[&](auto& list, auto& all) { list.add(of(all[3])); }, "abcd", "abcd"},
      {[&](auto& list, auto& all) { list.add(of(all[0])); }, "abca", "abca"},
  };
  for (const auto& [change, firstCall, secondCall] : cases) {
    std::string heard;
    std::vector<Hearer> all;
    for (const char name : {'a', 'b', 'c', 'd'}) all.emplace_back(heard, name);
    ContactListeners<int> list;
    for (int i = 0; i < 3; ++i) list.add(of(all[i]));
    all[1].then = [&, &change = change] { change(list, all); };
    list(0);
    EXPECT_EQ(std::exchange(heard, ""), firstCall);
    list(0);
    EXPECT_EQ(heard, secondCall);
  }
}
