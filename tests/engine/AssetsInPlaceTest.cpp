#include "TestBed.h"
#include "engine/objects/SceneReader.h"

using namespace engine;

namespace {

// Made to hold one another, as conditions do.
class Toy final : public Asset {
 public:
  static void describe(Describe<Toy>& type) {
    type.base<Asset>()
        .field("inner", &Toy::inner)
        .field("parts", &Toy::parts)
        .field("owner", &Toy::owner)
        .field("isBroken", &Toy::isBroken)
        .check<&Toy::check>();
  }
  struct Part {
    static void describe(Describe<Part>& type) {
      type.namesWithin("event").field("event", &Part::event).field("toys", &Part::toys);
    }
    std::string event;
    std::vector<const Toy*> toys;
  };
  void check(const Value& where) const {
    if (isBroken) where.fail("broken");
  }
  const Toy* inner = nullptr;
  std::vector<Part> parts;
  Ref<SceneObject> owner;
  bool isBroken = false;
};
const Registered<Toy> registered{"Toy"};

class ToyBox final : public Component {
 public:
  static void describe(Describe<ToyBox>& type) { type.field("toy", &ToyBox::toy); }
  const Toy* toy = nullptr;
};
const Registered<ToyBox> registered{"ToyBox"};

const Toy* toyIn(const SceneObject& object) { return object.get<ToyBox>()->toy; }

}  // namespace

// Saves find them again by these names.
TEST(AssetsInPlace, AreNamedAfterTheirOwnerAndItsPart) {
  ContentFolder folder;
  folder.add("definitions/toys.json", R"({ "Doll": { "Toy": {
    "inner": { "Toy": { "inner": { "Toy": {} } } },
    "parts": [{ "event": "Hit", "toys": [{ "Toy": {} }, "Ball", { "Toy": {} }] },
              { "event": "Fall", "toys": [{ "Toy": {} }] },
              { "event": "Hit", "toys": [{ "Toy": {} }] }] } },
    "Ball": { "Toy": {} } })");
  const TestBed bed(folder.path());
  const Toy* doll = bed.content.find<Toy>("Doll");
  EXPECT_EQ(doll->inner->name(), "Toy/Doll/Toy");
  EXPECT_EQ(doll->inner->inner->name(), "Toy/Doll/Toy/Toy");
  std::vector<std::string> names;
  for (const Toy::Part& part : doll->parts) {
    for (const Toy* toy : part.toys) {
      names.push_back(toy->name());
      EXPECT_EQ(bed.content.find<Toy>(toy->name()), toy);
    }
  }
  EXPECT_THAT(names, testing::ElementsAre("Toy/Doll/Hit/Toy", "Ball", "Toy/Doll/Hit/Toy-2",
                                          "Toy/Doll/Fall/Toy", "Toy/Doll/Hit/Toy-3"));
}

TEST(AssetsInPlace, OnePlaceIsOneAssetHoweverManyCopiesAreMade) {
  ContentFolder folder;
  folder
      .add("templates/box.json",
           R"({ "name": "Box", "components": [{ "ToyBox": { "toy": { "Toy": {} } } }] })")
      .add("scenes/attic.json",
           R"({ "objects": [{ "template": "box" }, { "template": "box", "name": "Other" },
        { "template": "box", "name": "Own", "changes": { ".": { "set": { "ToyBox": { "toy": { "Toy": {} } } } } } }] })")
      .add("scenes/yard.json", R"({ "objects": [] })");
  TestBed bed(folder.path());
  bed.open("attic");
  const auto toyOf = [&](const char* name) { return toyIn(*bed.engine->findRoot(name)); };
  const Toy* const shared = toyOf("Box");
  const Toy* const own = toyOf("Own");
  EXPECT_EQ(shared->name(), "templates/box/Box/Toy");
  EXPECT_EQ(own->name(), "scenes/attic/Own/Toy");
  EXPECT_EQ(toyOf("Other"), shared);
  EXPECT_EQ(toyIn(bed.content.find<Template>("box")->prototype()), shared);

  bed.open("yard");
  EXPECT_EQ(own->name(), "scenes/attic/Own/Toy");  // something may still use it
  bed.open("attic");
  EXPECT_EQ(toyOf("Own"), own);
  EXPECT_EQ(bed.content.all<Toy>().size(), 2);
}

TEST(AssetsInPlace, MistakesAreFoundEachTime) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({ "ToyBox": {} })", "ToyBox is no Toy"},
      {R"({ "Toy": { "colour": 1 } })", "Toy has no field \"colour\""},
      {R"({ "Toy": { "owner": "." } })", "only scenes and templates can refer to an object"},
      {R"({ "Toy": { "isBroken": true } })", "broken"},  // found once all is read
  };
  for (const auto& [toy, mistake] : cases) {
    ContentFolder folder;
    folder.add("scenes/attic.json", std::string(R"({ "objects": [{ "components": [
      { "ToyBox": { "toy": )") + toy + " } }] }] }");
    const TestBed bed(folder.path());
    for (int time = 0; time < 2; ++time) {
      try {
        SceneReader(bed.content).readScene(*bed.content.readScene("attic"));
        ADD_FAILURE() << toy;
      } catch (const ContentError& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr(mistake));
      }
    }
  }
}

TEST(Assets, MayBeLikeAnotherButForWhatTheySay) {
  ContentFolder folder;
  folder.add("definitions/toys.json", R"({
    "RedDoll": { "Toy": { "inner": "Ball" }, "like": "Doll" },
    "OldRedDoll": { "like": "RedDoll", "Toy": { "parts": [] } },
    "Doll": { "Toy": { "parts": [{ "event": "Hit" }] } },
    "Ball": { "Toy": {} } })");
  const TestBed bed(folder.path());
  const Toy* doll = bed.content.find<Toy>("RedDoll");
  EXPECT_EQ(doll->inner, bed.content.find<Toy>("Ball"));
  EXPECT_EQ(doll->parts.size(), 1u);
  EXPECT_TRUE(bed.content.find<Toy>("OldRedDoll")->parts.empty());
  EXPECT_EQ(bed.content.find<Toy>("Doll")->inner, nullptr);
}

TEST(Assets, CannotAllBeLikeOneAnother) {
  ContentFolder folder;
  folder.add("definitions/toys.json", R"({
    "Doll": { "Toy": {}, "like": "Ball" }, "Ball": { "Toy": {}, "like": "Doll" } })");
  EXPECT_THROW(TestBed(folder.path()), ContentError);
}

TEST(Assets, OfOneNameAreToldWithTheFile) {
  ContentFolder folder;
  for (const char* file : {"definitions/attic.json", "definitions/cellar.json"})
    folder.add(file, R"({ "Doll": { "Toy": {} } })");
  EXPECT_THAT([&] { TestBed bed(folder.path()); },
              testing::ThrowsMessage<ContentError>(testing::HasSubstr("definitions/cellar.json")));
}
