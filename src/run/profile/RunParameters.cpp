#include "run/profile/RunParameters.h"

#include "app/Settings.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/pegs/PegDefinition.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/objects/Template.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/ItemDefinition.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapGenerationParameters.h"
#include "run/profile/RelicDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleFigures.h"

namespace N_game {
namespace {

const engine::Registered<RunParameters> registered{"RunParameters"};

}  // namespace

void StartingHeroLoadout::describe(engine::Describe<StartingHeroLoadout>& type) {
  using Self = StartingHeroLoadout;
  type.field("weapon", &Self::weapon)
      .field("weaponLevel", &Self::weaponLevel)
      .field("armor", &Self::armor)
      .field("armorLevel", &Self::armorLevel)
      .field("ability1", &Self::ability1)
      .field("ability1Level", &Self::ability1Level)
      .field("ability2", &Self::ability2)
      .field("ability2Level", &Self::ability2Level)
      .field("trinket", &Self::trinket);
}

void RuleStringData::describe(engine::Describe<RuleStringData>& type) {
  using Self = RuleStringData;
  type.field("stringID", &Self::stringID)
      .field("relic", &Self::relic)
      .field("figures", &Self::figures)
      .field("pegDefinitions", &Self::pegDefinitions);
}

void RunParameters::describe(engine::Describe<RunParameters>& type) {
  using Self = RunParameters;
  type.base<engine::Asset>()
      .field("seedOverride", &Self::seedOverride)
      .field("difficultyLevel", &Self::difficultyLevel)
      .field("encoreRankNameID", &Self::encoreRankNameID)
      .field("encoreRank", &Self::encoreRank)
      .field("startingHero", &Self::startingHero)
      .field("startingHeroLoadout", &Self::startingHeroLoadout)
      .field("ruleStringDatas", &Self::ruleStringDatas)
      .field("poster", &Self::poster)
      .field("onBoard", &Self::onBoard)
      .required("mapGenParams", &Self::mapGenParams)
      .field("rules", &Self::rules)
      .check<&Self::check>();
}

void RunParameters::check(const engine::Value& where) const {
  for (const RuleStringData& line : ruleStringDatas) RuleFigures::check(line.figures, rules, where);
}

namespace {

// "+ Padded Floor: Spikes hurt half"
std::string textOf(const RelicDefinition& relic) {
  const Settings* settings = Settings::singleton();
  const bool isJapanese = settings && settings->currentLanguage() == E_AppLanguage::Japanese;
  const std::string gap = isJapanese ? "" : " ";
  const std::string name = relic.playerFacingName();
  return relic.iconString + gap + (isJapanese ? name + "・" : StringProcessor::withColon(name)) +
         gap + relic.playerFacingDescription();
}

std::string namesOf(const std::vector<const PegDefinition*>& pegs) {
  std::string names;
  for (const PegDefinition* peg : pegs) names += (names.empty() ? "" : ", ") + peg->displayName();
  return names;
}

std::string textOf(const RuleStringData& rule, const RuleFigures::Rules& rules) {
  if (rule.stringID.empty()) {
    const RelicDefinition* relic = GameParams::getRelicDefinition(rule.relic);
    return relic ? textOf(*relic) : "";
  }
  const std::string text = RuleFigures::fill(sceneText(rule.stringID), rule.figures, rules);
  if (rule.pegDefinitions.empty()) return text;
  return StringProcessor::fill(text, namesOf(rule.pegDefinitions));
}

}  // namespace

std::vector<std::string> RunParameters::getRuleStrings() const {
  std::vector<std::string> texts;
  for (const RuleStringData& rule : ruleStringDatas) texts.push_back(textOf(rule, rules));
  return texts;
}

bool RunParameters::isPuzzle() const { return mapGenParams && mapGenParams->floorsPerWorld == 1; }

// Ranks without a name are numbered. The numbers are those that players know: the second and the
// third are both 2.
std::string RunParameters::getEncoreRankName() const {
  if (!encoreRankNameID.empty()) return sceneText(encoreRankNameID);
  return StringProcessor::fill(sceneText("P_EncoreMenu_rank_label"),
                               std::to_string(encoreRank < 2 ? encoreRank + 1 : encoreRank));
}

}  // namespace N_game
