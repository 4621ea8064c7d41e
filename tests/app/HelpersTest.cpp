#include "TestBed.h"
#include "app/Curve.h"
#include "app/Interpolate.h"
#include "app/ListEx.h"
#include "app/Log.h"
#include "app/TransformEx.h"

using namespace N_application;
using namespace N_extensions;
using engine::SceneObject;
using engine::Vec3;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Lists, MergeAndRemoveKeepTheirOrder) {
  std::vector<int> list{1, 2};
  EXPECT_THAT(ListEx::MergeWithoutDuplicates(list, {2, 3, 3}), ElementsAre(1, 2, 3));
  std::vector<std::string> letters{"a", "b", "a"};
  EXPECT_TRUE(ListEx::RemoveLast<std::string>(letters, "a"));
  EXPECT_THAT(letters, ElementsAre("a", "b"));
  EXPECT_FALSE(ListEx::RemoveLast<std::string>(letters, "c"));
  EXPECT_THAT(ArrayEx::ArrayFromRange(2, 4, 1), ElementsAre(2, 3, 4));
  EXPECT_THAT(ArrayEx::ArrayFromRange(0, -1, 1), IsEmpty());
}

TEST(Easing, RunsFromZeroToOne) {
  for (auto ease :
       {Interpolate::Linear, Interpolate::QuadIn, Interpolate::QuadOut, Interpolate::QuadInOut}) {
    EXPECT_EQ(ease(0), 0);
    EXPECT_EQ(ease(1), 1);
  }
  EXPECT_EQ(Interpolate::QuadInOut(0.5f), 0.5f);
  EXPECT_FLOAT_EQ(Interpolate::QuadInOut(0.75f), 0.875f);
  EXPECT_EQ(Interpolate::evaluate(2, {1, 0, 0}, {2, 1, 0}), Vec3(3, 2, 0));
}

TEST(Paths, FollowTheirObject) {
  ContentFolder folder;
  folder.add("scenes/paths.json", R"({ "objects": [
    { "name": "Arc", "position": [10, 0], "components": [
      { "Curve": { "points": [[0, 0, 0], [0, 8, 0], [8, 8, 0]] } } ] },
    { "name": "Ring", "position": [0, 5], "components": [
      { "Curve": { "type": "Circle", "radius": 2 } } ] } ] })");
  TestBed bed(folder.path());
  bed.open("paths");
  Curve& arc = *bed.engine->findRoot("Arc")->get<Curve>();
  EXPECT_EQ(arc.evaluate(0.5f), Vec3(12, 6, 0));
  EXPECT_EQ(arc.evaluate(0.5f) - Vec3(10, 0, 0),
            BezierCurve::evaluateOrder2(0.5f, {0, 0, 0}, {0, 8, 0}, {8, 8, 0}));
  EXPECT_FLOAT_EQ(arc.getLength(), std::sqrt(128.0f));
  arc.setControlPoint(1, {10, 0, 0});
  EXPECT_EQ(arc.evaluate(0.5f), Vec3(12, 2, 0));

  arc.setOrder(3);  // back to a straight line
  EXPECT_EQ(arc.evaluate(0.5f), Vec3(11.5f, 1.5f, 0));

  const Curve& ring = *bed.engine->findRoot("Ring")->get<Curve>();
  EXPECT_NEAR(glm::distance(ring.evaluate(0.25f), Vec3(0, 7, 0)), 0, 1e-5);
  EXPECT_FLOAT_EQ(ring.getLength(), 12.566371f);
}

TEST(Hierarchy, IsWalkedFromTheLastChild) {
  ContentFolder folder;
  TestBed bed(folder.path());
  SceneObject& root = SceneObject::make("Root");
  SceneObject& first = SceneObject::make("Arm", &root);
  SceneObject::make("Hand", &first);
  SceneObject& second = SceneObject::make("Arm", &root);
  std::vector<std::string> names;
  TransformEx::DoOnSelfAndChildren(root, [&](SceneObject& o) { names.push_back(o.name()); });
  EXPECT_THAT(names, ElementsAre("Root", "Arm", "Arm", "Hand"));
  EXPECT_EQ(TransformEx::GetChildByName(root, "Root"), &root);
  EXPECT_EQ(TransformEx::GetChildByName(root, "Arm"), &second);
  EXPECT_EQ(TransformEx::GetChildWithPartialName(root, "and")->name(), "Hand");
  EXPECT_EQ(TransformEx::GetChildByName(root, "hand"), nullptr);
}

TEST(LogChannels, AreHeardUpToTheirLevel) {
  ContentFolder folder;
  TestBed bed(folder.path());
  const auto post = [](const char* channel) {
    Log::log(channel, "noted");
    Log::warn(channel, "odd");
    Log::error(channel, "wrong");
  };
  post("UNREGISTERED");
  Log::registerChannel("A", E_Level::EL_Warn);
  Log::registerChannel("B", E_Level::EL_None);
  Log::registerChannel("C", E_Level::EL_None);
  Log::registerChannel("C", E_Level::EL_Verbose);
  post("A");
  post("B");
  post("C");
  EXPECT_THAT(bed.messages, ElementsAre("A: odd", "A: wrong", "C: noted", "C: odd", "C: wrong"));

  bed.messages.clear();
  Log::setLevelOfOthers(E_Level::EL_Warn);  // as developers have it
  post("UNREGISTERED");
  post("B");
  Log::setLevelOfOthers(E_Level::EL_None);
  EXPECT_THAT(bed.messages, ElementsAre("UNREGISTERED: odd", "UNREGISTERED: wrong"));
}
