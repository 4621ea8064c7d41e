#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/system/Files.h"

namespace N_game {

// The saves of a player whom the games service knows: they live here while the game runs, and
// travel to and from the service as one payload. A block is the content of the save file of the
// same name; an empty one stands for a file that is not there.
class ConsoleSaveUtilities {
 public:
  using Bytes = engine::Bytes;
  static constexpr int NumberOfSaveSlots = 3;

  static bool HasReadDataForCurrentUser;  // a payload brought at least one block

  static Bytes LastMetaRead;
  static std::array<Bytes, NumberOfSaveSlots> LastDataRead;
  static std::array<Bytes, NumberOfSaveSlots> LastOptionsRead;
  static std::array<Bytes, NumberOfSaveSlots> LastLeaderboardsRead;

  // The version byte of the payload that each block came with.
  static std::uint8_t LastMetaVersion;
  static std::array<std::uint8_t, NumberOfSaveSlots> LastDataVersion;
  static std::array<std::uint8_t, NumberOfSaveSlots> LastOptionsVersion;
  static std::array<std::uint8_t, NumberOfSaveSlots> LastLeaderboardsVersion;

  static void ClearLocalSaveData();

  // Until the service has answered once, nothing here says what the player has: the storage then
  // goes on with its files.
  static bool HasAnswerFromCloud() { return _hasAnswer; }
  // To be asked right before every upload. Without an answer it would empty the cloud; with blocks
  // of a later version it would pass them off as ours.
  static bool MayUpload();

  // Slot -1 stands for all slots, the form that travels. The form of a single slot starts with the
  // slot's summary instead of the meta block.
  static Bytes ConcatinateDataSaves(int slotNumber = -1);

  // A payload that can't be read to its end throws and changes nothing.
  static void SetLastReadsFromRawData(const Bytes& rawData, int slotNumber = -1,
                                      bool fromLocal = true);
  static void SetLastReadsFromRawDataInternal(const Bytes& rawData, int slotNumber, bool fromLocal,
                                              bool setCache, std::uint8_t& version);
  static std::uint8_t GetDataVersion(const Bytes& rawData, int slotNumber);

  // Frames for single blocks. The time is in ticks since the year 1.
  static Bytes CreateBufferWithTimestamp(std::int64_t timestamp, const Bytes& buffer);
  static std::int64_t GetTimeStamp(const Bytes& block);
  static Bytes GetBufferWithoutTimestamp(const Bytes& block);
  static Bytes CreateBufferWithTail(const Bytes& buffer, std::uint32_t tail);
  static std::uint32_t GetTail(const Bytes& block);
  static Bytes GetBufferWithoutTail(const Bytes& block);
  static std::string GetChecksum(const Bytes& block);

 private:
  static bool _hasAnswer;
};

}  // namespace N_game
