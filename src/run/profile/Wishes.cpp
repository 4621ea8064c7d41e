#include "run/profile/Wishes.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <ranges>

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroDefinition.h"
#include "heroes/items/BonusProperty.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/LastShot.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/UnlockableRewardListDefinition.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {
namespace {

struct Wish {
  std::string text;
  float done = 0;  // of all that it takes
};
using Maybe = std::optional<Wish>;

// How near those are that can't be counted.
constexpr float nextRank = 0.6f, unwonRelic = 0.55f, untriedHero = 0.9f, firstVictory = 0.3f;

constexpr auto heroes = std::views::iota(0, static_cast<int>(E_Hero::EH_COUNT));

std::string textWith(const char* id, const std::string& first, const std::string& second = "") {
  std::string text = DKStringTable::getEntry(E_StringTable::Scene, id);
  for (const std::string& value : {first, second}) {
    const std::size_t place = text.find('^');
    if (place != std::string::npos) text.replace(place, 1, value);
  }
  return text;
}

std::string nameOf(E_Hero hero) {
  return DKStringTable::getEntry(E_StringTable::Scene, GameParams::getHeroDefinition(hero)->nameId);
}

std::string nameOf(const RelicDefinition& relic) {
  return relic.iconString + " " + relic.playerFacingName();
}

// The first reward that isn't reached, and how much the one before it took.
struct NextReward {
  const UnlockableRewardData* reward = nullptr;
  int before = 0;
};
NextReward nextOf(const char* list, int UnlockableRewardData::*threshold, int reached) {
  NextReward next;
  const auto* rewards = engine::current().content().find<UnlockableRewardListDefinition>(list);
  if (!rewards) return next;
  for (const UnlockableRewardData& reward : rewards->unlockableRewards) {
    next.reward = &reward;
    if (reward.*threshold > reached) return next;
    next.before = reward.*threshold;
  }
  return {};
}

// Counted from the best run everywhere, so that two pages never differ.
Maybe relicForGold(const Profile& profile) {
  const int best = UnlockableRewardListDefinition::bestScore();
  const auto [reward, before] =
      nextOf("RelicsForGold", &UnlockableRewardData::scoreThreshold, best);
  if (!reward || profile.getRelicUnlockState(reward->relicToUnlock) != E_RelicState::Locked) {
    return {};
  }
  const int needed = reward->scoreThreshold;
  return Wish{textWith("s_wish_gold", StringProcessor::grouped(needed - best),
                       nameOf(*GameParams::getRelicDefinition(reward->relicToUnlock))),
              static_cast<float>(best) / static_cast<float>(needed)};
}

std::string prizeOf(const UnlockableRewardData& reward) {
  if (const RelicDefinition* relic = GameParams::getRelicDefinition(reward.relicToUnlock)) {
    return nameOf(*relic);
  }
  const bool isLegendary = reward.bonusPropertyToUnlock->legendary;
  return textWith(isLegendary ? "s_wish_extra_legendary" : "s_wish_extra_rare", "");
}

Maybe puzzlePieces(const Profile& profile) {
  const int pieces = profile.totalPuzzlePoints();
  const auto [reward, before] =
      nextOf("RewardsForPuzzles", &UnlockableRewardData::puzzlePieceThreshold, pieces);
  if (!reward) return {};
  const int missing = reward->puzzlePieceThreshold - pieces;
  return Wish{textWith(missing == 1 ? "s_wish_piece" : "s_wish_pieces",
                       missing == 1 ? prizeOf(*reward) : std::to_string(missing), prizeOf(*reward)),
              static_cast<float>(pieces - before) /
                  static_cast<float>(reward->puzzlePieceThreshold - before)};
}

bool isPlayable(const Profile& profile, E_Hero hero) {
  return hero != E_Hero::EH_Dryad || profile.hasUnlockedDruid();
}

// Rank 0 counts as a wish of its own.
Maybe rankOf(const Profile& profile, E_Hero hero) {
  const int next = profile.getHighestCompletedEncoreRank(hero) + 1;
  if (next >= static_cast<int>(profile.encoreRanks()[0].areCompleted.size())) return {};
  if (next == 0) return Wish{textWith("s_wish_victory", nameOf(hero)), firstVictory};
  return Wish{textWith("s_wish_rank", nameOf(hero), std::to_string(next)), nextRank};
}

E_Hero whoHasTheLeastToDo(const Profile& profile) {
  const auto nextOfHero = [&](int hero) {
    const auto type = static_cast<E_Hero>(hero);
    const int won = profile.getHighestCompletedEncoreRank(type);
    return std::pair(!isPlayable(profile, type), won < 0 ? 0 : won);
  };
  return static_cast<E_Hero>(*std::ranges::min_element(heroes, {}, nextOfHero));
}

// The dryad comes once each of the others has set out.
Maybe newHero(const Profile& profile) {
  if (profile.hasUnlockedDruid()) return {};
  for (const int hero : heroes) {
    if (profile.classAttempts()[hero] > 0) continue;
    return Wish{textWith("s_wish_hero", nameOf(static_cast<E_Hero>(hero))), untriedHero};
  }
  return {};
}

Maybe relicToWinWith(const Profile& profile) {
  for (int i = 0; i < profile.getRelicCount(); ++i) {
    const auto relic = static_cast<E_Relic>(i);
    if (profile.getRelicUnlockState(relic) != E_RelicState::Unlocked) continue;
    return Wish{textWith("s_wish_relic", nameOf(*GameParams::getRelicDefinition(relic))),
                unwonRelic};
  }
  return {};
}

// What takes a season of evenings, with how far it has come.
std::string allRanks(const Profile& profile) {
  int won = 0, all = 0;
  for (const EncoreRecord& record : profile.encoreRanks()) {
    const auto above = record.areCompleted | std::views::drop(1);  // the first isn't an encore
    won += static_cast<int>(std::ranges::count(above, true));
    all += static_cast<int>(std::ranges::size(above));
  }
  return won == all ? "" : textWith("s_wish_all_ranks", std::to_string(won), std::to_string(all));
}

std::string whoWasLeft() {
  const auto& [name, health] = LastShot::strongest;
  const auto* kind = engine::current().content().find<PegDefinition>(name);
  if (!kind) return "";
  return textWith("s_wish_left", kind->displayName(), StringProcessor::grouped(std::ceil(health)));
}

}  // namespace

std::string Wishes::afterRun() {
  const Profile& profile = *Profile::singleton();
  const PlayerInfoSnapshot& run = profile.lastRunSnapshot();
  std::vector<std::string> texts;
  const std::string left = run.isVictory ? "" : whoWasLeft();
  if (!left.empty()) texts.push_back(left);
  if (run.runType == LeaderboardProvider::E_LeaderboardRunType::Normal) {
    if (const Maybe relic = relicForGold(profile)) texts.push_back(relic->text);
    const int missing = UnlockableRewardListDefinition::bestScore() - run.score;
    if (missing > 0) texts.push_back(textWith("s_wish_best", StringProcessor::grouped(missing)));
  }
  if (texts.empty()) texts = nearest(1, profile.heroType());
  return texts.empty() ? "" : texts[profile.gameId() % texts.size()];
}

std::vector<std::string> Wishes::nearest(std::size_t most, E_Hero hero) {
  const Profile& profile = *Profile::singleton();
  const bool hasWon = profile.hasEverKilledFinalBoss();
  if (hero == E_Hero::EH_INVALID) hero = whoHasTheLeastToDo(profile);
  std::vector<Wish> wishes;
  for (Maybe& wish :
       std::array{newHero(profile), relicForGold(profile), puzzlePieces(profile),
                  rankOf(profile, hero), hasWon ? relicToWinWith(profile) : std::nullopt}) {
    if (wish) wishes.push_back(std::move(*wish));
  }
  std::ranges::stable_sort(wishes, std::greater(), &Wish::done);
  const std::string farOne = hasWon && most > 1 ? allRanks(profile) : "";
  if (!farOne.empty()) --most;
  std::vector<std::string> texts;
  const std::string revenge = most > 1 && !profile.hasActiveRun() ? whoWasLeft() : "";
  if (!revenge.empty()) {
    --most;
    texts.push_back(revenge);
  }
  for (Wish& wish : wishes | std::views::take(most)) texts.push_back(std::move(wish.text));
  if (!farOne.empty()) texts.push_back(farOne);
  return texts;
}

std::string Wishes::ofPuzzles() {
  const Maybe wish = puzzlePieces(*Profile::singleton());
  return wish ? wish->text : "";
}

}  // namespace N_game
