#pragma once

#include "app/flow/CurtainSceneState.h"
#include "app/flow/run/RunReviewStartedData.h"

namespace N_game {

// Looks back on a run: once in every world, and at its end.
class StateRunReview final : public CurtainSceneState {
 public:
  static constexpr std::string_view C_RUN_REVIEW_SCENE = "run_review_rewards";

 protected:
  void onEnter(const EventArgs& args) override;
  void onSceneLoaded() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
  void onExit() override;

 private:
  void leave();

  RunReviewStartedData _rrsData;
};

}  // namespace N_game
