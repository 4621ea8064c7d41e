// The dialogs of the game, as a player meets them.
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateTitle.h"
#include "app/texts/StringTable.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegDefinition.h"
#include "engine/text/TextRenderer.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/ItemDefinition.h"
#include "play/Player.h"
#include "run/challenges/Challenge.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

using namespace N_game;

namespace {

class DialogContent : public testing::Test {
 protected:
  const engine::Content& content() { return player.bed->content; }

  static std::set<const DialogSequenceData*> all() {
    std::set<const DialogSequenceData*> dialogs;
    for (int hero = 0; hero < static_cast<int>(E_Hero::EH_COUNT); ++hero) {
      const auto own = DialogSequenceDatabase::getRelevantDialogs(static_cast<E_Hero>(hero));
      dialogs.insert(own.begin(), own.end());
    }
    return dialogs;
  }

  // Of a filter that names something of the game: whether there is such a thing.
  bool isKnown(const DialogFilter& filter) {
    const auto isOne = [&](auto* type, const std::string& name) {
      return content().find<std::remove_pointer_t<decltype(type)>>(name) != nullptr;
    };
    if (filter.key == DialogFilterKeys::NextNode) {
      return isOne((NodeDefinition*)nullptr, filter.optionalValue);
    }
    if (filter.key == DialogFilterKeys::HasArmor || filter.key == DialogFilterKeys::HasWeapon) {
      return isOne((ItemDefinition*)nullptr, filter.optionalValue);
    }
    if (filter.key == "FELLEDBY" && filter.optionalValue != "Spikes") {
      return isOne((PegDefinition*)nullptr, filter.optionalValue);
    }
    constexpr std::string_view peg = DialogFilterKeys::HasPeg;
    if (!filter.key.starts_with(peg) || filter.key == DialogFilterKeys::HasPegAnyMonster) {
      return true;
    }
    return isOne((PegDefinition*)nullptr, filter.key.substr(peg.size()));
  }

  Player player;
};

TEST_F(DialogContent, IsShortAndSpokenBySomebody) {
  EXPECT_GE(all().size(), 80u);
  for (const DialogSequenceData* dialog : all()) {
    EXPECT_LE(dialog->dialogEntries.size(), 4u) << dialog->Id;
    for (const DialogEntry& line : dialog->dialogEntries) {
      const std::string text =
          N_application::StringTable::getEntry(E_StringTable::Dialog, line.dialog);
      EXPECT_LE(text.size(), 85u) << text;  // with the names of keys
      std::string name = line.characterName == "Hero" ? "warrior" : line.characterName;
      for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
      const bool isMonster = content().find<engine::Template>("monsters/" + name);
      EXPECT_TRUE(isMonster || content().find<engine::Template>("portraits/" + name))
          << line.characterName;
      EXPECT_EQ(line.size, isMonster ? 1 : 0)
          << dialog->Id << ": monsters stand on the podium, \"size\": 1, and nobody else";
    }
    for (const DialogFilter& filter : dialog->requiredFilters) {
      EXPECT_TRUE(isKnown(filter)) << dialog->Id << ": " << filter.key << filter.optionalValue;
    }
  }
}

// The shows wait for what is said there.
TEST_F(DialogContent, HasAWordForEveryMomentOfTheShowsAndEveryHero) {
  const struct {
    const char* topic;
    std::vector<const char*> moments;
  } shows[] = {
      {"REVIEW",
       {"MID_FIRST", "MID_1", "MID_2", "MID_3", "END_FIRST", "END", "VICTORY", "GOLD_BAD",
        "GOLD_MEDIUM", "GOLD_GOOD", "WEEKLY_WIN", "WEEKLY_LOSS", "BYE_END", "BYE_VICTORY",
        "BYE_WEEKLY", "BYE_MID_FIRST", "VICTORY_FIRST", "BYE_VICTORY_FIRST"}},
      {"WOES", {"FIRST", "BEFORE_1", "BEFORE_2", "BEFORE_3", "AFTER_1", "AFTER_2", "AFTER_3"}}};
  for (const auto& [topic, moments] : shows) {
    for (const char* moment : moments) {
      int heroes = 0;
      for (const DialogSequenceData* dialog : all()) {
        if (dialog->requiredFilters != std::vector<DialogFilter>{{topic, moment}}) continue;
        heroes |= dialog->isValidForWarrior | dialog->isValidForRogue << 1 |
                  dialog->isValidForMage << 2 | dialog->isValidForDryad << 3;
      }
      EXPECT_EQ(heroes, 15) << topic << " " << moment;
    }
  }
}

// What was heard rests for the next three runs.
TEST_F(DialogContent, HasEnoughToSayHalfway) {
  for (const char* moment : {"MID_1", "MID_2", "MID_3"}) {
    const auto fits = [&](const DialogSequenceData* dialog) {
      return dialog->requiredFilters == std::vector<DialogFilter>{{"REVIEW", moment}};
    };
    EXPECT_GT(std::ranges::count_if(all(), fits), 10) << moment;
  }
}

TEST_F(DialogContent, GivesNothingThatOneWears) {
  int gifts = 0;
  for (const DialogSequenceData* dialog : all()) {
    if (dialog->category != E_DialogCategory::Gameplay || !dialog->itemReward) continue;
    ++gifts;
    const DialogFilter worn{DialogFilterKeys::HasTrinket + dialog->itemReward->name(), ""};
    EXPECT_THAT(dialog->precludedByFilters, testing::Contains(worn)) << dialog->Id;
  }
  EXPECT_GT(gifts, 50);
}

TEST_F(DialogContent, OffersEveryChallenge) {
  std::set<const Challenge*> offered;
  for (const DialogSequenceData* dialog : all()) offered.insert(dialog->challenge);
  std::size_t count = 0;
  for (const Challenge* challenge : content().all<Challenge>()) {
    if (challenge->isAchievement()) continue;
    ++count;
    EXPECT_TRUE(offered.contains(challenge)) << challenge->name();
  }
  EXPECT_GE(count, 25u);
}

// Nobody can refuse one.
TEST_F(DialogContent, NamesWhatALostChallengeBrings) {
  ASSERT_TRUE(player.reaches<StateTitle>());
  const auto small = [](std::string text) {
    for (char& letter : text) letter = static_cast<char>(std::tolower(letter));
    return text;
  };
  int count = 0;
  for (const DialogSequenceData* dialog : all()) {
    const ItemDefinition* loss = dialog->challenge ? dialog->challenge->itemFor(false) : nullptr;
    if (!loss) continue;
    ++count;
    std::string words;
    for (const DialogEntry& line : dialog->dialogEntries) {
      words += N_application::StringTable::getEntry(E_StringTable::Dialog, line.dialog) + " ";
    }
    EXPECT_THAT(small(words), testing::HasSubstr(small(loss->playerFacingName()))) << dialog->Id;
  }
  EXPECT_GT(count, 0);
}

// Its card would stop the flight.
TEST_F(DialogContent, NoChallengeHandsOutAFindInTheAir) {
  const std::set<std::string> endBetweenShots{
      "TurnLimitChallenge", "WinRoomWithoutTakingDamageChallenge", "WinWithoutSkillsChallenge",
      "HeroFinalHealthChallenge", "ConsecutiveExitChallenge"};
  int count = 0;
  for (const Challenge* challenge : content().all<Challenge>()) {
    if (!challenge->itemFor(true) && !challenge->itemFor(false)) continue;
    ++count;
    EXPECT_TRUE(endBetweenShots.contains(engine::readableName(typeid(*challenge))))
        << challenge->name();
  }
  EXPECT_GE(count, 5) << "the Mitten's parcels";
}

// Whoever carries one is asked for the next, over as many runs as it takes.
TEST(DialogsOfARun, TheMittenComesForEachOfItsFiveParcelsOnce) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Profile& profile = *Profile::singleton();
  const auto isAllowed = [](const std::string& id) {
    return DialogSequenceDatabase::getAllowedDialogSequenceById(id) != nullptr;
  };
  EXPECT_TRUE(isAllowed("DARE_HOLDHANDS"));
  EXPECT_FALSE(isAllowed("DARE_INTRODUCTIONS"));
  for (int i = 1; i <= 5; ++i) {
    const std::string number = std::to_string(i), thanks = "MITTEN_PARCEL_" + number;
    EXPECT_FALSE(isAllowed(thanks));
    profile.setRunDialogFilter({"HASTRINKETParcel" + number, ""});
    ASSERT_TRUE(isAllowed(thanks));
    profile.trackDialogSeen(*DialogSequenceDatabase::getDialogSequenceById(thanks));
    EXPECT_FALSE(isAllowed(thanks));
  }
  profile.removeRunDialogFilter("MITTEN_ASKED");  // another run
  for (const char* dare : {"HOLDHANDS", "INTRODUCTIONS", "POCKETMONEY", "BIGHAND", "OVATION"}) {
    EXPECT_FALSE(isAllowed(std::string("DARE_") + dare)) << dare;
  }
}

// A player's life: one talk of a story a night, none too early, none twice, all to their end.
TEST(DialogsOfARun, FourStoriesGoOnFromNightToNight) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile& profile = *Profile::singleton();
  std::map<std::string, std::string> told{
      {"PAGE_NINE_", ""}, {"THIRD_PLANK_", ""}, {"WALTER_", ""}, {"CRITIC_", ""}};
  for (int night = 1; night <= 60; ++night) {
    profile.startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Rogue, night, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    profile.setRunDialogFilter({"HASPEGANYMONSTER", ""});
    profile.setRunDialogFilter({"STORY", "DUE"});
    int stories = 0;
    for (int talks = 0; talks < 3; ++talks) {
      const auto* talk = DialogSequenceDatabase::getValidSequence(E_DialogCategory::Gameplay);
      ASSERT_TRUE(talk);
      for (auto& [story, parts] : told) {
        if (!talk->Id.starts_with(story)) continue;
        parts += talk->Id.back();
        ++stories;
      }
      profile.trackDialogSeen(*talk);
    }
    EXPECT_LE(stories, night < 3 ? 0 : 1) << "night " << night;
  }
  for (const auto& [story, parts] : told) EXPECT_EQ(parts, "123456") << story;
}

// The first fall has a farewell of its own, and each rests for the next three runs.
TEST(DialogsOfARun, WhoEndsEveryNightAlikeHearsOneFarewellAfterTheOther) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile& profile = *Profile::singleton();
  const auto hear = [&](const char* moment) {
    profile.setRunDialogFilter({"REVIEW", moment});
    const auto* talk = DialogSequenceDatabase::getValidSequence(E_DialogCategory::RunReview);
    profile.trackDialogSeen(*talk);
    return talk->Id;
  };
  const auto beginNight = [&](int night) {
    profile.resetRunData();
    profile.startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Warrior, night, ApplicationStateMachine::singleton()->normalRunParameters(),
        false, false, 0));
  };
  std::set<std::string> farewells;
  for (int night = 1; night <= 5; ++night) {
    beginNight(night);
    hear(night == 1 ? "END_FIRST" : "END");
    const std::string farewell = hear("BYE_END");
    EXPECT_EQ(farewell == "REVIEW_BYE_END_FIRST", night == 1);
    farewells.insert(farewell);
  }
  EXPECT_EQ(farewells.size(), 5u);

  farewells.clear();
  for (int night = 6; night <= 9; ++night) {
    beginNight(night);
    farewells.insert(hear("BYE_VICTORY"));
  }
  EXPECT_EQ(farewells.size(), 4u) << "after victories";
}

TEST(DialogsOfARun, AWonBoardLetsTheRanksTalkAndOneOfAStory) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Profile& profile = *Profile::singleton();
  const auto hear = [&](const char* id) {
    const DialogSequenceData* talk = DialogSequenceDatabase::getAllowedDialogSequenceById(id);
    if (talk) profile.trackDialogSeen(*talk);
    return talk != nullptr;
  };
  EXPECT_FALSE(hear("RANK0_WARRIOR_FIRST_TIME"));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted, FinaleStartedData{});
  EXPECT_TRUE(hear("RANK0_WARRIOR_FIRST_TIME"));
  EXPECT_FALSE(hear("RANK0_WARRIOR_FIRST_TIME"));

  EXPECT_TRUE(profile.hasDialogFilter({"STORY", "DUE"}));
  profile.setRunDialogFilter({"STORY", "TOLD"});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted, FinaleStartedData{});
  EXPECT_FALSE(profile.hasDialogFilter({"STORY", "DUE"})) << "one a night";

  profile.setRunDialogFilter({"ENCORERANK", "6"});
  profile.setRunDialogFilter({"REVIEW", "BYE_VICTORY"});
  const auto* farewell = DialogSequenceDatabase::getValidSequence(E_DialogCategory::RunReview);
  ASSERT_TRUE(farewell);
  EXPECT_EQ(farewell->Id, "REVIEW_BYE_RANK6_WARRIOR");
}

}  // namespace
