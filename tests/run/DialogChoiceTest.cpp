#include "play/Player.h"
#include "run/dialogs/DialogSequenceDatabase.h"

using namespace N_game;

namespace {

// A run of the warrior's in which nobody has said anything yet, with dialogs of its own.
class DialogChoice : public testing::Test {
 protected:
  DialogChoice() {
    std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  }
  static std::string dialog(const std::string& id, const std::string& rest) {
    return R"({ "Id": ")" + id + R"(", )" + rest +
           R"(, "dialogEntries": [{ "speakerIndex": 1, "dialog": "button_1" }] })";
  }
  Player& playWith(const std::string& dialogs) {
    folder.add("definitions/talks/dialogs.json",
               R"({ "_MasterDialogSequenceDatabase": { "DialogSequenceDatabase": {
                   "dialogSequences": [)" +
                   dialogs + "] } } }");
    player.emplace(Player::OnBoard{.node = "Meadow", .content = folder.path()});
    EXPECT_TRUE(player->wait([] { return Profile::singleton()->mapState(); }));
    return *player;
  }
  static std::string chosen(E_DialogCategory category = E_DialogCategory::RunReview) {
    const DialogSequenceData* sequence = DialogSequenceDatabase::getValidSequence(category);
    return sequence ? sequence->Id : "";
  }

  ContentFolder folder;
  std::optional<Player> player;
};

TEST_F(DialogChoice, WhoKnowsMostSpeaksFirstAndNobodyTwice) {
  playWith(dialog("anybody", R"("category": "RunReview")") + "," +
           dialog("armed", R"("category": "RunReview", "requiredFilters": [{ "key": "HASWEAPON",
             "optionalValue": "broomlance" }, { "key": "DEPTHATLEAST", "optionalValue": "1" }])") +
           "," + dialog("rogue", R"("category": "RunReview", "isValidForWarrior": false,
             "requiredFilters": [{ "key": "A" }, { "key": "B" }])"));
  Profile& profile = *Profile::singleton();
  profile.setRunDialogFilter({"a", ""});
  profile.setRunDialogFilter({"b", ""});
  profile.setRunDialogFilter({"HasWeapon", "BroomLance"});
  EXPECT_EQ(chosen(), "armed");
  profile.trackDialogSeen(*DialogSequenceDatabase::getDialogSequenceById("armed"));
  EXPECT_EQ(chosen(), "anybody");
}

TEST_F(DialogChoice, BetweenBoardsOnlyThoseSpeakWhoHaveSomethingToGive) {
  playWith(dialog("talk", R"("category": "Gameplay")") + "," +
           dialog("gift", R"("category": "Gameplay", "itemReward": "LuckyButton",
             "precludedByFilters": [{ "key": "SHY" }])") +
           "," + dialog("flavor", R"("category": "Flavor")"));
  EXPECT_EQ(chosen(E_DialogCategory::Gameplay), "gift");
  EXPECT_EQ(chosen(E_DialogCategory::Flavor), "");
  Profile::singleton()->setRunDialogFilter({"shy", ""});
  EXPECT_EQ(chosen(E_DialogCategory::Gameplay), "");
}

TEST_F(DialogChoice, FiltersCanAskForNumbers) {
  playWith(dialog("any", R"("category": "RunReview")"));
  const struct {
    DialogFilter filter;
    bool holds;
  } cases[] = {{{"DepthAtLeast", "3"}, true},          {{"DepthAtLeast", "4"}, false},
               {{"DepthNoMoreThan", "3"}, true},       {{"DepthNoMoreThan", "2"}, false},
               {{"DepthAtLeast", "two"}, false},       {{"DepthNoMoreThan", ""}, false},
               {{"TotalRunCountAtLeast", "99"}, false}};
  Profile::singleton()->setTestDepth(3);
  for (const auto& [filter, holds] : cases) {
    DialogSequenceData sequence;
    sequence.requiredFilters = {filter};
    EXPECT_EQ(DialogSequenceDatabase::isAllowedByFilters(sequence), holds)
        << filter.key << " " << filter.optionalValue;
  }
}

}  // namespace
