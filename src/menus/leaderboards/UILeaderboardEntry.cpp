#include "menus/leaderboards/UILeaderboardEntry.h"

#include "app/texts/StringProcessor.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UILeaderboardEntry> registered{"UILeaderboardEntry"};

}  // namespace

void UILeaderboardEntry::describe(engine::Describe<UILeaderboardEntry>& type) {
  using Self = UILeaderboardEntry;
  type.base<engine::Component>()
      .required("animator", &Self::_animator)
      .required("rank", &Self::_rank)
      .required("handle", &Self::_handle)
      .required("score", &Self::_score)
      .required("isLocalSticker", &Self::_isLocalSticker)
      .field("thisRunDecorators", &Self::_thisRunDecorators);
}

std::string UILeaderboardEntry::textOf(E_Leaderboard scoreType, std::uint32_t value) {
  if (scoreType == E_Leaderboard::Duration) return StringProcessor::clockTime(value / 1000);
  return StringProcessor::grouped(value);
}

void UILeaderboardEntry::setInfo(E_Leaderboard scoreType, const LeaderboardEntry& entry) {
  _leaderboardEntry = entry;
  object().setActive(entry.Value != 0);
  if (entry.Value == 0) return;
  if (entry.Rank != 0) _rank->setText(std::to_string(entry.Rank) + ".");
  _handle->setText(ConsoleHelper::ConvertIDNameToEntryDisplayName(entry.DisplayName));
  _score->setText(textOf(scoreType, entry.Value));
}

void UILeaderboardEntry::highlight(bool isSelectable) {
  _animator->setBool("IsProfileSelectable", isSelectable);
  _animator->setBool("IsHighlighted", true);
}

void UILeaderboardEntry::unhighlight() {
  _animator->setBool("IsProfileSelectable", false);
  _animator->setBool("IsHighlighted", false);
}

void UILeaderboardEntry::showThisRunDecorators(bool isShown) {
  for (const auto& decorator : _thisRunDecorators) decorator->setActive(isShown);
}

}  // namespace N_game
