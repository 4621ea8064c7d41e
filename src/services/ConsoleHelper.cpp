#include "services/ConsoleHelper.h"

#include "engine/objects/Engine.h"
#include "engine/system/Machine.h"

namespace N_game {

N_platform::PlatformProperties ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
bool ConsoleHelper::IsCurrentlyResettingGameToPressAScreen = false;
std::function<void()> ConsoleHelper::OnForceReturnToTitleScreen;

void ConsoleHelper::OnGameStart() {}
void ConsoleHelper::OnUpdate() {}
void ConsoleHelper::OnGameEnd() {}

std::string ConsoleHelper::GetSystemLanguage() {
  return engine::services().machine.info().language;
}

}  // namespace N_game
