#include "menus/runsetup/UIEncoreMenuItem.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

const engine::Registered<UIEncoreMenuItem> registered{"UIEncoreMenuItem"};

constexpr int lastFreeRank = 3;

}  // namespace

void EncoreEntryData::describe(engine::Describe<EncoreEntryData>& type) {
  using Self = EncoreEntryData;
  type.field("heroType", &Self::heroType)
      .required("runParams", &Self::runParams)
      .field("relicCountRequired", &Self::relicCountRequired)
      .field("relicRequirementStringID", &Self::relicRequirementStringID)
      .field("unlockDescriptionStringID", &Self::unlockDescriptionStringID)
      .field("enemyDifficultyString", &Self::enemyDifficultyString)
      .field("scarabMultiplierString", &Self::scarabMultiplierString);
}

void UIEncoreMenuItem::describe(engine::Describe<UIEncoreMenuItem>& type) {
  using Self = UIEncoreMenuItem;
  type.base<engine::Component>()
      .required("rank", &Self::_rank)
      .required("perHeroRankData", &Self::_perHeroRankData)
      .required("animator", &Self::_animator)
      .required("coverCompleteSticker", &Self::_coverCompleteSticker)
      .required("coverLockedImage", &Self::_coverLockedImage)
      .method("triggerMouseover", &Self::triggerMouseover)
      .check<&Self::check>();
}

void UIEncoreMenuItem::check(const engine::Value& where) const {
  if (_perHeroRankData.empty()) where.fail("the rank has no run");
  for (const EncoreEntryData& data : _perHeroRankData) {
    if (data.runParams->encoreRank != _rank) where.fail("the run is of another rank");
  }
}

void UIEncoreMenuItem::initialize(E_Hero heroType) {
  _heroType = heroType;
  for (const EncoreEntryData& data : _perHeroRankData) {
    if (data.heroType == heroType || data.heroType == E_Hero::EH_INVALID) _currentData = &data;
  }
}

void UIEncoreMenuItem::lateInitialize() {
  _coverCompleteSticker->setActive(isWon());
  _coverLockedImage->setActive(isLocked());
  _animator->setBool("IsLocked", isLocked());
}

void UIEncoreMenuItem::setSelected(bool isSelected) {
  _animator->setBool("IsSelected", isSelected);
  _animator->setBool("IsHovering", isSelected);
}

void UIEncoreMenuItem::triggerMouseover(bool isOver) { _animator->setBool("IsHovering", isOver); }

bool UIEncoreMenuItem::isLocked() const {
  if (_rank <= lastFreeRank || GameParams::debugUnlockAllEncoreRanks()) return false;
  const auto& isWon =
      Profile::singleton()->progressRecord().encore[static_cast<int>(_heroType)].areCompleted;
  return !isWon[_rank - 1] && !(_rank == lastFreeRank + 1 && isWon[_rank - 2]);
}

bool UIEncoreMenuItem::isWon() const {
  return Profile::singleton()
      ->progressRecord()
      .encore[static_cast<int>(_heroType)]
      .areCompleted[_rank];
}

bool UIEncoreMenuItem::isRelicRequirementMet() const {
  return _currentData->relicCountRequired <= 0 ||
         Profile::singleton()->getActiveRelicCount() >= _currentData->relicCountRequired;
}

std::string UIEncoreMenuItem::getRulesText() const {
  std::string text;
  if (_currentData->relicCountRequired > 0) {
    const std::string requirement =
        StringProcessor::fill(sceneText(_currentData->relicRequirementStringID),
                              std::to_string(_currentData->relicCountRequired));
    text += "<q=star-empty> ";
    text += isRelicRequirementMet() ? requirement : "<c=red>" + requirement + "</c>";
    text += "<br>";
  }
  for (const std::string& rule : _currentData->runParams->getRuleStrings()) {
    text += "<q=star-empty> " + rule + "<br>";
  }
  return text;
}

}  // namespace N_game
