#include "app/flow/run/RunSnapshot.h"

#include "app/texts/DKStringTable.h"
#include "board/ObjectMan.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/leaderboards/LeaderboardProvider.h"

namespace N_game {
namespace {

// Records are told apart by an address; this one belongs to nobody.
constexpr auto recordSuffix = "@duskbanner.invalid";

std::string heroName(E_Hero hero) {
  std::string name = "Warrior";
  if (hero == E_Hero::EH_Rogue) name = "Rogue";
  if (hero == E_Hero::EH_Wizard) name = "Wizard";
  if (hero == E_Hero::EH_Dryad) name = "Dryad";
  return sceneText("S_character_select_" + name + "_Name");
}

std::string textOf(engine::LocalTime time) {
  const auto day = std::chrono::floor<std::chrono::days>(time);
  const std::chrono::year_month_day date(day);
  const std::chrono::hh_mm_ss clock(std::chrono::floor<std::chrono::seconds>(time - day));
  char text[32];
  std::snprintf(text, sizeof(text), "%04d-%02u-%02u %02d:%02d:%02d", static_cast<int>(date.year()),
                static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                static_cast<int>(clock.hours().count()), static_cast<int>(clock.minutes().count()),
                static_cast<int>(clock.seconds().count()));
  return text;
}

void addEquipment(PlayerInfoSnapshot& snapshot, HeroState& hero) {
  const auto itemIndex = [](const ItemInstance* item) {
    return item ? item->definition()->assetIndex : 0;
  };
  const auto skillIndex = [&](int slot) {
    const AbilityInstance* ability = hero.abilityCaster()->getAbility(slot);
    return ability ? ability->definition()->assetIndex : 0;
  };
  snapshot.armorIndex = itemIndex(hero.getCurrentArmor());
  snapshot.weaponIndex = itemIndex(hero.getCurrentWeapon());
  snapshot.skill1Index = skillIndex(0);
  snapshot.skill2Index = skillIndex(1);
}

bool countsAsSeeded(const Profile& profile) {
  const auto& tags = profile.seasonalEventTags();
  return profile.activeRunDetails()->wasSeedOverridden() ||
         std::find(tags.begin(), tags.end(), "godmode") != tags.end() ||
         RuleMan::any(&RuleDefinition::endlessModeOn);
}

void addRunType(PlayerInfoSnapshot& snapshot, const Profile& profile) {
  const E_RunType type = profile.activeRunType();
  snapshot.runType = LeaderboardProvider::getLeaderboardRunType(type);
  if (type == E_RunType::Normal) {
    snapshot.relicMask = RelicDefinition::constructActiveOriginalRelicMask();
    snapshot.extendedRelicMask = RelicDefinition::constructActiveExtendedRelicMask();
    snapshot.encoreRank = profile.activeRunDetails()->encoreRank();
  } else if (type == E_RunType::WeeklyChallenge) {
    snapshot.weeklyId = profile.weeklyLastStartedID();
    snapshot.runType = LeaderboardProvider::getWeeklyLeaderboardRunTypeByLastStartedID();
    snapshot.shouldSkipPublish =
        profile.wasCurrentWeeklyAlreadyFailed() || profile.wasCurrentWeeklyAlreadyCompleted();
  } else {
    snapshot.shouldSkipPublish = true;
  }
}

}  // namespace

PlayerInfoSnapshot takeRunSnapshot(bool isVictory) {
  const engine::Clock& clock = engine::services().clock;
  const Profile& profile = *Profile::singleton();
  HeroState& hero = *ObjectMan::getHeroState();

  PlayerInfoSnapshot snapshot;
  snapshot.heroType = hero.getType();
  snapshot.isVictory = isVictory;
  snapshot.handle = heroName(hero.getType());
  snapshot.email = snapshot.handle + textOf(clock.localNow()) + recordSuffix;
  snapshot.score = profile.loot();
  if (isVictory) {
    snapshot.duration = profile.duration();
    snapshot.shotCount = profile.shotsFired();
  }
  addEquipment(snapshot, hero);
  snapshot.timestamp = engine::ticksSinceYearOne(clock.utcNow());
  snapshot.wasSeedOverridden = countsAsSeeded(profile);
  addRunType(snapshot, profile);
  return snapshot;
}

std::string nameOfRun(const DatabaseEntry& run) {
  return run.email.ends_with(recordSuffix) ? heroName(run.heroType) : run.handle;
}

}  // namespace N_game
