#pragma once

#include <string>
#include <vector>

#include "app/Names.h"
#include "engine/data/Enum.h"

namespace N_application {

ENGINE_ENUM(E_Level, int, EL_None, EL_Error, EL_Warn, EL_Verbose)

// Messages by channel. A registered channel is heard up to its own level. All others share a level:
// None, unless a developer gives --test. So what must be seen goes to engine::log() itself.
class Log {
 public:
  static void setLevelOfOthers(E_Level level);
  static void registerChannel(const std::string& channel, E_Level level);
  static void getChannelLists(std::vector<std::string>& channelNames,
                              std::vector<E_Level>& channelLevels);

  static void log(const std::string& channel, const std::string& message);
  static void warn(const std::string& channel, const std::string& message);
  static void error(const std::string& channel, const std::string& message);
};

// The application's channels.
struct ALC {
  static constexpr auto Control = "CONTROL";
  static constexpr auto Storage = "STORAGE";
};

}  // namespace N_application

namespace N_game {

// The game's channels.
struct LC {
  static constexpr auto Ability = "ABILITY";
  static constexpr auto Achievements = "ACHIEVEMENTS";
  static constexpr auto Actions = "ACTIONS";
  static constexpr auto BoardEvent = "BOARD_EVENTS";
  static constexpr auto Buffs = "BUFFS";
  static constexpr auto Collision = "COLLISION";
  static constexpr auto Conditions = "CONDITION";
  static constexpr auto Cycloptopus = "CYCLOPTOPUS";
  static constexpr auto Dialog = "DIALOG";
  static constexpr auto DramaCam = "DRAMACAM";
  static constexpr auto GameEvent = "GAME_EVENTS";
  static constexpr auto GameEventListenerRegistration = "GAME_EVENTS_REGISTRATION";
  static constexpr auto Init = "INIT";
  static constexpr auto Leaderboard = "LEADERBOARD";
  static constexpr auto Loot = "LOOT";
  static constexpr auto Physics = "PHYSICS";
  static constexpr auto PhysicsWorldTick = "PHYSICSWORLDTICK";
  static constexpr auto Random = "RANDOM";
  static constexpr auto RunReview = "RUNREVIEW";
  static constexpr auto Scarab = "SCARAB";
  static constexpr auto StateMachine = "STATE_MACHINE";
  static constexpr auto Stats = "STATS";
  static constexpr auto Storage = "STORAGE";
  static constexpr auto Tracker = "TRACKER";
};

}  // namespace N_game
