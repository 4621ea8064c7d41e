#pragma once

#include "app/events/Subscriptions.h"
#include "app/flow/SceneState.h"
#include "heroes/E_Hero.h"
#include "run/profile/E_RunType.h"

namespace N_game {

class RunDetails;
class RunParameters;
struct CharacterSelectOptionChangedData;
struct EncoreMenuOptionChangedData;
struct NormalGameSeedUpdatedData;

// Hero select. Keeps the details of the run that begins when the choice is made.
class StateCharacterSelect final : public SceneState, public engine::Living {
 public:
  static constexpr std::string_view C_CHARACTER_SELECT_SCENE = "character_select";

 protected:
  void onEnter(const EventArgs& args) override;
  void onSceneLoaded() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
  void onExit() override { _events.leave(); }

 private:
  void onOptionChanged(const CharacterSelectOptionChangedData& option);
  void onEncoreOptionChanged(const EncoreMenuOptionChangedData& change);
  void onSeedUpdated(const NormalGameSeedUpdatedData& change);
  void updateRunDetails();
  void goBack();
  void startRun();
  void leaveWithHero();

  E_RunType _runType = E_RunType::Normal;
  E_Hero _hero = E_Hero::EH_Warrior;
  std::uint64_t _gameSeed = 0;
  bool _isGameSeedOverridden = false;
  bool _isGameSeedOverriddenByDirectSeedInput = false;
  std::shared_ptr<const RunDetails> _runDetails;
  const RunParameters* _runParams = nullptr;
  int _encoreRank = 0;
  Subscriptions _events;
};

}  // namespace N_game
