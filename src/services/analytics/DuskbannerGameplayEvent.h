#pragma once

#include "engine/data/Enum.h"
#include "heroes/E_Hero.h"
#include "run/profile/E_RunType.h"
#include "services/analytics/Tracker.h"

namespace N_game {

// Save files hold these numbers.
ENGINE_ENUM(E_TrackerEvent, int, StartRun, VisitRoom, WeaponDrop, ArmorDrop, SkillDrop, TrinketDrop,
            Dialogue, ChallengeReceived, ChallengeCompletion, LevelUp, RunReview, DefeatedBoss,
            Death, CompletedFTUE, FirstWorld1BossKill, FirstWorld2BossKill, FirstWorld3BossKill,
            FirstWorld1MidRunReview, FirstWorld2MidRunReview, FirstWorld3MidRunReview,
            RelicUnlocked, RelicMastered)

// What happened, with the numbers and texts that its kind carries; a save keeps just these.
struct GameplayNote {
  E_TrackerEvent type;
  std::vector<int> intValues;
  std::vector<std::string> stringValues;
};

// A note together with where the run stood when it was made.
class DuskbannerGameplayEvent final : public N_application::TrackerEvent {
 public:
  ENGINE_MEMBER_ENUM(E_RoomType, int, INVALID = -1, Brutes, Underground, Undead, Armor, Weapon,
                     Skill, Elite, Chaos, Boss)
  static E_RoomType currentRoomType();

  // The woe trinkets are those of a hero who fell.
  explicit DuskbannerGameplayEvent(GameplayNote note, std::vector<std::string> woeTrinkets = {});

  std::string ToString() const override;
  flatbuffers::Offset<N_saveData::TrackerEventSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const override;

 protected:
  void serializeDataForPlayfab(N_application::WebEvent& webEvent) const override;

 private:
  std::string withValues(std::string_view form) const;

  GameplayNote _note;
  std::vector<std::string> _woeTrinkets;  // not saved
  std::string _playerGuid;
  std::uint32_t _sessionId, _gameId;
  E_Hero _heroType;
  int _world, _floor = 0, _roomIndex = 0;
  std::string _armorId, _weaponId;  // empty: unknown
  std::string _skillIds[2];
  std::vector<std::string> _activeRelicIds;
  int _encoreRank = 9999;  // while there is no run
  E_RunType _runType = E_RunType::INVALID;
};

}  // namespace N_game
