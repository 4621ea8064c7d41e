#include <gmock/gmock.h>

#include "engine/data/ClassList.h"
#include "engine/objects/Component.h"

using namespace engine;
using testing::HasSubstr;

namespace {

struct Wheel {
  ENGINE_MEMBER_ENUM(Tyre, int, Wood, Lead, Iron)
  friend bool isOutOfUse(Tyre tyre) { return tyre == Tyre::Lead; }
  static void describe(Describe<Wheel>& type) {
    type.field("size", &Wheel::size).field("tyre", &Wheel::tyre);
  }
  float size = 1;
  Tyre tyre = Tyre::Wood;
};

class Cart final : public Component {
 public:
  static void describe(Describe<Cart>& type) {
    type.required("owner", &Cart::owner)
        .field("wheels", &Cart::wheels)
        .field("spare", &Cart::spare)
        .method("roll", &Cart::roll);
  }
  void roll(float) {}

  std::string owner;
  std::vector<Wheel> wheels{2};
  Wheel spare{.size = 0.5f, .tyre = Wheel::Tyre::Iron};
};
const Registered<Cart> registered{"Cart"};

// Each run of blanks as one.
std::string squeezed(std::string text) {
  text.erase(
      std::unique(text.begin(), text.end(), [](char a, char b) { return a == ' ' && b == ' '; }),
      text.end());
  return text;
}

}  // namespace

TEST(ClassList, TellsWhatContentMaySetAndCall) {
  EXPECT_EQ(squeezed(tellClass("Cart")),
            "Cart : Component\n"
            " enabled true or false true\n"
            " owner text needed\n"
            " wheels list of Wheel [{}, {}]\n"
            " spare Wheel { \"size\": 0.5, \"tyre\": \"Iron\" }\n"
            "calls\n"
            " setEnabled(true or false)\n"
            " destroy()\n"
            " roll(number)\n");
  EXPECT_EQ(tellClass("Wheel::Tyre"), "Wheel::Tyre\n  Wood Iron\n");
  EXPECT_EQ(tellClass("tyre"), tellClass("Wheel::Tyre")) << "there is only one like it";
  EXPECT_THAT(tellClass("art"), HasSubstr(" Cart"));
  EXPECT_THAT(tellClass("Component"), HasSubstr(" Cart"));
  EXPECT_THROW(tellClass("Unicycle"), std::runtime_error);
}

// With no game running.
TEST(ClassList, KnowsEveryClassOfTheGame) {
  EXPECT_THAT(tellClasses(), HasSubstr(" Cart"));
  for (const Registration* entry = Registration::first(); entry; entry = entry->next()) {
    const std::string name(entry->name());
    EXPECT_THAT(tellClass(name), testing::StartsWith(name));
  }
}
