#include "TestBed.h"
#include "heroes/items/ItemDefinition.h"
#include "run/definitions/GameParams.h"

using namespace N_game;

// What a hero wears comes back after "Continue", also when it is in no pool to be drawn from.
TEST(SavedNames, FindWhateverExistsAndTellWhatIsGone) {
  ContentFolder folder;
  folder.add("definitions/items/hat.json",
             R"({ "Hat": { "ItemDefinition": { "type": "Armor", "assetIndex": 1 } } })");
  const TestBed bed(folder.path());
  EXPECT_EQ(GameParams::getItemDefinition("Hat"), bed.content.find<ItemDefinition>("Hat"));
  EXPECT_EQ(GameParams::getItemDefinition(""), nullptr);
  EXPECT_THAT(bed.messages, testing::IsEmpty());
  EXPECT_EQ(GameParams::getItemDefinition("Wig"), nullptr);
  EXPECT_THAT(bed.messages, testing::ElementsAre("There is no ItemDefinition \"Wig\" any more"));
}
