#include "app/input/Control.h"
#include "menus/HeroChoice.h"
#include "menus/runsetup/UISeedInput.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RunDetails.h"
#include "save/Meta.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

Profile& profile() { return *Profile::singleton(); }

void write(Player& player, const std::string& text) {
  player.tap(engine::Key::LeftControl);
  player.bed->frames(90);
  player.bed->hands.type(text);
  player.bed->frames(3);
  player.tap(engine::Key::Enter);
  player.bed->frames(60);
}

TEST(SeedEntry, TakesNumbersAsTheyAreAndTurnsWordsIntoThem) {
  const struct {
    const char* text;
    std::uint64_t seed;
    bool isNumber;
  } seeds[] = {{"12345", 12345, true},
               {" +12345\t", 12345, true},
               {"18446744073709551615", 18446744073709551615u, true},
               {"abc", 193485963, false},
               {"12a", 193432105, false},
               {"\U0001F3AD", (5381ull * 33 + 0xd83c) * 33 + 0xdfad, false}};
  for (const auto& one : seeds) {
    const NormalGameSeedUpdatedData data = UISeedInput::seedOf(one.text);
    EXPECT_EQ(data.seed, one.seed) << one.text;
    EXPECT_EQ(data.overrideGameSeedWithDirectSeedInput, one.isNumber) << one.text;
    EXPECT_TRUE(data.overrideGameSeed);
  }
  EXPECT_FALSE(UISeedInput::seedOf("18446744073709551616").overrideGameSeedWithDirectSeedInput);
  EXPECT_FALSE(UISeedInput::seedOf("").overrideGameSeed);
}

// Letters that mean something to other menus press nothing, and neither does the Enter at the end.
TEST(SeedEntry, TheNextRunHasTheSeedThatWasTyped) {
  const auto player = choosingAHero();
  write(*player, "12");
  write(*player, "777");
  EXPECT_TRUE(player->isIn<StateCharacterSelect>());
  EXPECT_EQ(Control::actionSets().back(), "CharacterSelectMenu");
  player->tap(engine::Key::Enter);
  ASSERT_TRUE(player->wait([] { return profile().activeRunDetails() != nullptr; }));
  EXPECT_EQ(profile().activeRunDetails()->seed(), 777u);
  EXPECT_TRUE(profile().activeRunHasSeedOverride());
}

// Where the system has its own keyboard, that has the input until it is closed.
TEST(SeedEntry, WaitsForTheKeyboardOfTheSystem) {
  const auto player = choosingAHero();
  ConsoleHelper::PlatformSpecificProperties.RequiresExplicitVirtualKeyboard = true;
  player->tap(engine::Key::LeftControl);
  player->bed->frames(90);
  EXPECT_EQ(Control::actionSets().back(), "SeedMenu");
  EXPECT_TRUE(ConsoleHelper::OnVirtualKeyboardClosed.isEmpty());
  player->tap(engine::Key::Enter);
  player->bed->frames(60);
  EXPECT_EQ(Control::actionSets().back(), "CharacterSelectMenu");
}

TEST(SeedEntry, PhrasesBringSeasonsAndAGateKeepsTheRest) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  const UICheatCodeHelper cheats;
  cheats.tryCheatCode("a creepy hour, frosty winds; see my sled");
  EXPECT_THAT(profile().seasonalEventTags(), ElementsAre("halloween", "snowballing"));

  cheats.tryCheatCode("plinth tundra walnut walnut yawn FTALL");
  EXPECT_FALSE(profile().hasUnlockedScarab()) << "four words";
  cheats.tryCheatCode("plinth tundra walnut quilt yawn FT1");
  EXPECT_TRUE(profile().hasUnlockedScarab());
  EXPECT_FALSE(profile().hasUnlockedRandomPotions());

  cheats.tryCheatCode("DKtrickUP TS10 PZ30 RU20 RM03 parceltwo EN0B");
  EXPECT_EQ(Meta::singleton()->getTopScore(profile().getProfileSlot()), 1000000u);
  EXPECT_EQ(profile().totalPuzzlePoints(), 30);
  EXPECT_EQ(profile().getRelicUnlockState(E_Relic::Update4_Encore_Rogue), E_RelicState::Unlocked);
  EXPECT_EQ(profile().getRelicUnlockState(E_Relic::EnemyLevelUpRareGear), E_RelicState::Mastered);
  EXPECT_THAT(profile().giftGiverWOWTrinketsUnlocked(),
              ElementsAre(true, true, false, false, false));
  EXPECT_TRUE(profile().hasDialogFilter(DialogFilter{.key = "GiftGiver2Completed"}.normalized()));
  const auto& ranks = profile().progressRecord().encore;
  EXPECT_TRUE(ranks[0].areCompleted[2] && ranks[0].areCompleted[4] && ranks[1].areCompleted[2]);
  EXPECT_FALSE(ranks[0].areCompleted[5]);
}

}  // namespace
