#include "services/platform/ConsoleHelper.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "engine/system/Log.h"
#include "engine/system/Machine.h"
#include "save/ConsoleSaveUtilities.h"
#include "services/leaderboards/GamesLeaderboards.h"
#include "services/platform/GPGHelper.h"

namespace N_game {
namespace {

using Saves = ConsoleSaveUtilities;

constexpr int framesBetweenNameSetAttempts = 400;

int previousWidth = 0;  // of the screen

void upload() {
  if (!Saves::MayUpload()) {
    engine::log().error("Not uploaded: the cloud's saves are unknown or of a newer version");
  } else if (ConsoleHelper::SaveToCloud) {
    ConsoleHelper::SaveToCloud();
  }
}

void keep(std::array<engine::Bytes, Saves::NumberOfSaveSlots>& blocks, engine::Bytes data,
          int slot) {
  if (slot < 0 || slot >= Saves::NumberOfSaveSlots) return;
  Saves::HasReadDataForCurrentUser |= !data.empty();
  blocks[slot] = std::move(data);
  upload();
}

}  // namespace

N_platform::PlatformProperties ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
bool ConsoleHelper::IsCurrentlyResettingGameToPressAScreen = false;
std::function<void()> ConsoleHelper::OnForceReturnToTitleScreen;

std::function<void()> ConsoleHelper::SaveToCloud;

void ConsoleHelper::OnSaveMataData(engine::Bytes data) {
  Saves::LastMetaRead = std::move(data);
  upload();
}

void ConsoleHelper::OnSaveGameData(engine::Bytes data, int slot) {
  if (slot < 0 || slot >= Saves::NumberOfSaveSlots)
    engine::log().error("OnSaveGameData  Slot " + std::to_string(slot) + " isn't a valid slot''");
  keep(Saves::LastDataRead, std::move(data), slot);
}

void ConsoleHelper::OnSaveOptionsData(engine::Bytes data, int slot) {
  keep(Saves::LastOptionsRead, std::move(data), slot);
}

void ConsoleHelper::OnSaveLeaderboardsData(engine::Bytes data, int slot) {
  keep(Saves::LastLeaderboardsRead, std::move(data), slot);
}

void ConsoleHelper::OnGameStart() {
  previousWidth = engine::services().display.pixels().x;
  IsCurrentlyOnTitleScreen = true;
  GPGHelper::authenticate();
}

void ConsoleHelper::OnUpdate() {
  GPGHelper::update();
  const int width = engine::services().display.pixels().x;
  if (std::exchange(previousWidth, width) != width) OnResolutionChange();
  countDownToNameSetAttempt();
}

void ConsoleHelper::TrySetPlayfabNamePeriodically(bool resetPlayfabDisplayName, int framesToWait) {
  if (resetPlayfabDisplayName) HasSetPlayfabDisplayName = false;
  framesUntilNextPlayFabNameSetAttempt = framesToWait;
}

void ConsoleHelper::countDownToNameSetAttempt() {
  int& frames = framesUntilNextPlayFabNameSetAttempt;
  if (frames < 1) return;
  if (HasSetPlayfabDisplayName) frames = -1;
  if (--frames != 0) return;
  frames = framesBetweenNameSetAttempts;
  const bool hasAccount = !ActiveUserName().empty() && !ActiveIdAsLeaderboardName().empty();
  if (hasAccount) ApplicationStateMachine::loginToAnalytics();
}

void ConsoleHelper::OnActiveUserChanged() {
  TrySetPlayfabNamePeriodically(true);
  ActiveUserReplaced();
}

void ConsoleHelper::OnForcePause() { Control::simulateAction("PauseOpen"); }
void ConsoleHelper::OnForceClearGameCache() { Saves::ClearLocalSaveData(); }

void ConsoleHelper::LaunchVirtualKeyboard(const std::string& text, const std::string&,
                                          const std::string&) {
  OnVirtualKeyboardClosed(text);
}

void ConsoleHelper::OnGameEnd() {}

bool ConsoleHelper::IsOnlineMode() { return GamesLeaderboards::service; }

void ConsoleHelper::SetControllerVibration(float leftMotor, float rightMotor) {
  engine::services().input.rumble(leftMotor, rightMotor);
}

std::string ConsoleHelper::GetSystemLanguage() {
  return engine::services().machine.info().language;
}

}  // namespace N_game
