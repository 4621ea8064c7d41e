#include "menus/leaderboards/UILeaderboardLoadoutDetailsHelper.h"

#include "app/texts/DKStringTable.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/ItemDefinition.h"
#include "hud/cards/SilentCopy.h"
#include "hud/hero/HeroFigure.h"
#include "menus/leaderboards/UILeaderboardEntry.h"
#include "run/definitions/GameParams.h"
#include "run/profile/RelicDefinition.h"
#include "services/leaderboards/LeaderboardDetails.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UILeaderboardLoadoutDetailsHelper> registered{
    "UILeaderboardLoadoutDetailsHelper"};

constexpr int originalRelicCount = 11;
constexpr int sideshowRank = 3;

void clear(engine::SceneObject& anchor) {
  for (engine::SceneObject* old : anchor.children()) old->destroyNow();
}

std::string iconsOf(std::uint32_t mask, int firstRelic, int lastRelic) {
  std::string icons;
  for (int i = 0; firstRelic + i < lastRelic; ++i) {
    const auto* relic = GameParams::getRelicDefinition(static_cast<E_Relic>(firstRelic + i));
    if (relic && mask >> i & 1) icons += relic->iconString + " ";
  }
  return icons;
}

}  // namespace

void UILeaderboardLoadoutDetailsHelper::describe(
    engine::Describe<UILeaderboardLoadoutDetailsHelper>& type) {
  using Self = UILeaderboardLoadoutDetailsHelper;
  type.base<engine::Component>()
      .required("handle", &Self::_handle)
      .required("score", &Self::_score)
      .required("relics", &Self::_relics)
      .required("encoreRank", &Self::_encoreRank)
      .required("encoreRankNames", &Self::_encoreRankNames)
      .required("skill1Anchor", &Self::_skill1Anchor)
      .required("skill2Anchor", &Self::_skill2Anchor)
      .field("skill1Name", &Self::_skill1Name)
      .field("skill2Name", &Self::_skill2Name)
      .required("heroAnchor", &Self::_heroAnchor)
      .required("druidSideshowWeapon", &Self::_druidSideshowWeapon);
}

void UILeaderboardLoadoutDetailsHelper::reset() {
  for (const auto& text : {_handle, _score, _relics, _encoreRank}) text->setText("");
  for (const auto& anchor : {_skill1Anchor, _skill2Anchor, _heroAnchor}) clear(*anchor);
  object().setActive(false);
}

void UILeaderboardLoadoutDetailsHelper::populateDetails(
    LeaderboardProvider::E_Leaderboard scoreType, const LeaderboardEntry& entry) {
  using Details = LeaderboardDetails;
  reset();
  object().setActive(true);
  _handle->setText(ConsoleHelper::ConvertIDNameToEntryDisplayName(entry.DisplayName));
  // For a lost run, time and shots are kept as 1, so that it has a row. They aren't shown.
  const bool isScore = scoreType == LeaderboardProvider::E_Leaderboard::Score;
  if (entry.Value > (isScore ? 0 : 1)) {
    _score->setText("<c=gold-victory>" + UILeaderboardEntry::textOf(scoreType, entry.Value));
  }

  E_Hero hero = Details::getHeroType(entry.Data, entry.ExtendedData);
  if (!GameParams::getHeroDefinition(hero)) hero = E_Hero::EH_Warrior;
  const int rank = Details::getExtendedEncoreRank(entry.ExtendedData);
  const bool isSideshow = hero == E_Hero::EH_Dryad && rank == sideshowRank;
  makeHeroFigure(
      hero, Details::getArmorIndex(entry.Data),
      isSideshow ? _druidSideshowWeapon->assetIndex : Details::getWeaponIndex(entry.Data),
      *_heroAnchor);
  showSkill(hero, Details::getSkill1Index(entry.Data), *_skill1Anchor, _skill1Name.get());
  showSkill(hero, Details::getSkill2Index(entry.Data), *_skill2Anchor, _skill2Name.get());

  if (rank > 0 && rank <= std::ssize(_encoreRankNames)) {
    _encoreRank->setText(sceneText(_encoreRankNames[rank - 1]));
  }
  _relics->setText(iconsOf(Details::getRelicMask(entry.Data), 0, originalRelicCount) +
                   iconsOf(Details::getExtendedRelicMask(entry.ExtendedData), originalRelicCount,
                           static_cast<int>(E_Relic::COUNT)));
}

void UILeaderboardLoadoutDetailsHelper::showSkill(E_Hero hero, int index,
                                                  engine::SceneObject& anchor,
                                                  engine::TextRenderer* name) {
  const Ability* skill = index == 0 ? nullptr : GameParams::getAbilityDefinition(hero, index);
  if (skill && skill->iconPrefab) makeSilentCopy(*skill->iconPrefab, anchor);
  if (name) name->setText(skill ? skill->playerFacingName() : "");
}

}  // namespace N_game
