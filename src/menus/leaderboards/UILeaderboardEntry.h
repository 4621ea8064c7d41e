#pragma once

#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "services/leaderboards/LeaderboardProvider.h"

namespace N_game {

// A row of the leaderboard.
class UILeaderboardEntry final : public engine::Component {
 public:
  using E_Leaderboard = LeaderboardProvider::E_Leaderboard;

  static constexpr auto DASHED_OUT = "----";

  static void describe(engine::Describe<UILeaderboardEntry>&);

  void setInfo(E_Leaderboard scoreType, const LeaderboardEntry& entry);  // a value of 0 hides it
  void highlight(bool isSelectable);
  void unhighlight();
  void setIsLocal(bool isLocal) { _isLocalSticker->setActive(isLocal); }
  void showThisRunDecorators(bool isShown);
  void dashOutScore() { _score->setText(DASHED_OUT); }
  bool isDashedOut() const { return _score->text() == DASHED_OUT; }

  const LeaderboardEntry& leaderboardEntry() const { return _leaderboardEntry; }
  const std::string& getHandle() const { return _handle->text(); }
  const std::string& getScore() const { return _score->text(); }

  static std::string textOf(E_Leaderboard scoreType, std::uint32_t value);

 private:
  // Authored
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::TextRenderer> _rank;
  engine::Ref<engine::TextRenderer> _handle;
  engine::Ref<engine::TextRenderer> _score;
  engine::Ref<engine::SceneObject> _isLocalSticker;
  std::vector<engine::Ref<engine::SceneObject>> _thisRunDecorators;

  // Running
  LeaderboardEntry _leaderboardEntry;
};

}  // namespace N_game
