#include "menus/runsetup/UICheatCodeHelper.h"

#include "run/dialogs/DialogFilter.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"

namespace N_game {
namespace {

const engine::Registered<UICheatCodeHelper> registered{"UICheatCodeHelper"};

constexpr auto masterCode = "DKtrickUP";
constexpr const char* gateWords[] = {"plinth", "tundra", "tangerines", "walnut", "pilgrimage",
                                     "yawn",   "wyx",    "brisk",      "quilt",  "lanterns"};
constexpr int gateWordsNeeded = 5;

// Codes unlock the relics of victories, from 1 on, and those of encores. A hero's encore relic also
// wins the rank that it belongs to.
constexpr int relicsOfVictories = 10;
constexpr int firstEncoreRelic = 19, lastRelic = 23;

// What the player has typed. It may hold several codes at once.
struct Input {
  const std::string& text;

  bool has(const std::string& word) const { return text.find(word) != std::string::npos; }
  bool hasAny(std::initializer_list<const char*> words) const {
    return std::ranges::any_of(words, [this](const char* word) { return has(word); });
  }
  bool hasNumbered(const std::string& code, int number) const {  // "RU07"
    return has(code + (number < 10 ? "0" : "") + std::to_string(number));
  }
};

Profile& profile() { return *Profile::singleton(); }

void addSeasons(const Input& input) {
  if (input.hasAny({"moonlight vigils", "creepy hour"})) {
    profile().addSeasonalEventTag("halloween");
  } else if (input.has("frosty winds")) {
    profile().addSeasonalEventTag("winter");
  }
  if (input.has("see my sled")) profile().addSeasonalEventTag("snowballing");
  if (input.has("hear us roar")) profile().addSeasonalEventTag("snowstorms");
  if (input.has("pinhighpower")) profile().addSeasonalEventTag("godmode");
}

bool opensGate(const Input& input) {
  const auto words = std::ranges::count_if(gateWords, [&](auto* word) { return input.has(word); });
  return input.has(masterCode) || words >= gateWordsNeeded;
}

void unlockFeatures(const Input& input) {
  const bool hasAll = input.has("FTALL");
  if (hasAll || input.hasAny({"whitegloves", "FT1"})) {
    profile().unlockScarab();
    profile().DEBUG_skipTutorials(E_Hero::EH_Warrior);
  }
  if (hasAll || input.hasAny({"corkscrew", "FT2"})) profile().unlockRandomPotions();
  if (hasAll || input.hasAny({"wrongstage", "FT3"})) profile().unlockChaosRooms();
}

void raiseTopScore(const Input& input) {
  static constexpr std::pair<const char*, std::uint32_t> purses[] = {
      {"TS05", 500000}, {"TS10", 1000000}, {"TS15", 1500000}, {"TS20", 2000000}};
  Meta& meta = *Meta::singleton();
  const int slot = profile().getProfileSlot();
  for (const auto& [code, score] : purses) {
    if (input.has(code) && meta.hasSlotData(slot) && meta.getTopScore(slot) < score) {
      meta.updateTopScore(slot, score);
    }
  }
}

void addPuzzlePoints(const Input& input) {
  static constexpr struct {
    const char* word;
    const char* code;  // may be none
    int points;
  } boxes[] = {{"cornerpiece", nullptr, 5},   {"edgepiece", "PZ15", 15},
               {"bluesky", nullptr, 20},      {"moresky", "PZ30", 30},
               {"underthesofa", nullptr, 35}, {"thecatdidit", nullptr, 45},
               {"lastpiece", "PZ50", 50},     {"wrongpicture", nullptr, 60}};
  for (const auto& box : boxes) {
    if (input.has(box.word) || (box.code && input.has(box.code))) {
      profile().addToPuzzlePieceTotal(box.points);
    }
  }
}

void unlockRelics(const Input& input) {
  const auto isMeant = [&](int relic) {
    return input.has("RUALL") || input.hasNumbered("RU", relic);
  };
  for (int relic = 1; relic <= relicsOfVictories; ++relic) {
    if (isMeant(relic)) profile().unlockRelic(static_cast<E_Relic>(relic));
  }
  for (int relic = firstEncoreRelic; relic <= lastRelic; ++relic) {
    if (!isMeant(relic)) continue;
    profile().unlockRelic(static_cast<E_Relic>(relic));
    if (relic < lastRelic) profile().setEncoreRankCompleted(relic - firstEncoreRelic, 2);
  }
}

void masterRelics(const Input& input) {
  for (int relic = 0; relic <= lastRelic; ++relic) {
    if (input.has("RMALL") || input.hasNumbered("RM", relic)) {
      profile().masterRelicCheat(static_cast<E_Relic>(relic));
    }
  }
}

// Each word brings the presents before it as well.
void bringPresents(const Input& input) {
  static constexpr const char* words[] = {"parcelone", "parceltwo", "parcelthree", "parcelfour",
                                          "parcelfive"};
  for (int last = 1; last <= std::ssize(words); ++last) {
    if (!input.has(words[last - 1])) continue;
    for (int present = 1; present <= last; ++present) {
      profile().unlockGiftGiverWOWTrinkets(present - 1);
      const std::string key = "GiftGiver" + std::to_string(present);
      profile().setProfileDialogFilter({.key = key + "Seen"});
      profile().setProfileDialogFilter({.key = key + "Completed"});
    }
    if (last == std::ssize(words)) profile().unlockGiftGiverEliteFight();
  }
}

void completeRanks(const Input& input) {  // "EN0A" to "EN3C"
  static constexpr int ranks[] = {2, 4, 5};
  for (int hero = 0; hero < static_cast<int>(E_Hero::EH_COUNT); ++hero) {
    for (int count = 1; count <= std::ssize(ranks); ++count) {
      const char letter = static_cast<char>('A' + count - 1);
      if (!input.has("EN" + std::to_string(hero) + letter)) continue;
      for (int i = 0; i < count; ++i) profile().setEncoreRankCompleted(hero, ranks[i]);
    }
  }
}

}  // namespace

void UICheatCodeHelper::describe(engine::Describe<UICheatCodeHelper>& type) {
  type.base<engine::Component>();
}

void UICheatCodeHelper::tryCheatCode(const std::string& text) const {
  const Input input{text};
  addSeasons(input);
  if (!opensGate(input)) return;
  for (auto* command : {unlockFeatures, raiseTopScore, addPuzzlePoints, unlockRelics, masterRelics,
                        bringPresents, completeRanks}) {
    command(input);
  }
  DuskbannerStorage::saveGame(profile().getProfileSlot());
}

}  // namespace N_game
