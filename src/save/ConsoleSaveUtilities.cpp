#include "save/ConsoleSaveUtilities.h"

#include "save/DuskbannerStorage.h"
#include "save/Meta.h"
#include "save/SavePayload.h"

namespace N_game {
namespace {

using engine::Bytes;
using N_application::Meta;

constexpr std::int64_t baseTime = 637'055'528'240'000'000;  // 1 October 2019, 18:53:44
constexpr std::int64_t ticksPerSecond = 10'000'000;

void setNumber(Bytes& block, std::size_t place, std::uint32_t number) {
  for (int i = 0; i < 4; ++i) block[place + i] = static_cast<std::uint8_t>(number >> 8 * i);
}

std::uint32_t numberAt(const Bytes& block, std::size_t place) {
  std::uint32_t number = 0;
  for (int i = 0; i < 4; ++i) number |= std::uint32_t{block[place + i]} << 8 * i;
  return number;
}

void mergeSummary(int slot, const SavePayload::Summary& summary) {
  Meta& meta = *Meta::singleton();
  const bool isNew = !meta.hasSlotData(slot);
  if (isNew) meta.firstTimeInit(slot);
  if (isNew || meta.getLastPlayedTime(slot) < summary.lastPlayedTime)
    meta.updateLastPlayedTime(slot, summary.lastPlayedTime);
  if (isNew || meta.getTopScore(slot) < summary.topScore)
    meta.updateTopScore(slot, summary.topScore);
}

}  // namespace

bool ConsoleSaveUtilities::HasReadDataForCurrentUser = false;
bool ConsoleSaveUtilities::_hasAnswer = false;
Bytes ConsoleSaveUtilities::LastMetaRead;
std::array<Bytes, 3> ConsoleSaveUtilities::LastDataRead;
std::array<Bytes, 3> ConsoleSaveUtilities::LastOptionsRead;
std::array<Bytes, 3> ConsoleSaveUtilities::LastLeaderboardsRead;
std::uint8_t ConsoleSaveUtilities::LastMetaVersion = 0;
std::array<std::uint8_t, 3> ConsoleSaveUtilities::LastDataVersion{};
std::array<std::uint8_t, 3> ConsoleSaveUtilities::LastOptionsVersion{};
std::array<std::uint8_t, 3> ConsoleSaveUtilities::LastLeaderboardsVersion{};

void ConsoleSaveUtilities::ClearLocalSaveData() {
  HasReadDataForCurrentUser = false;
  _hasAnswer = false;
  LastMetaRead = {};
  LastMetaVersion = 0;
  for (auto* blocks : {&LastDataRead, &LastOptionsRead, &LastLeaderboardsRead}) *blocks = {};
  for (auto* versions : {&LastDataVersion, &LastOptionsVersion, &LastLeaderboardsVersion})
    *versions = {};
}

bool ConsoleSaveUtilities::MayUpload() {
  const auto isOurs = [](std::uint8_t version) { return version <= DuskbannerStorage::C_VERSION; };
  return _hasAnswer && isOurs(LastMetaVersion) && std::ranges::all_of(LastDataVersion, isOurs) &&
         std::ranges::all_of(LastOptionsVersion, isOurs) &&
         std::ranges::all_of(LastLeaderboardsVersion, isOurs);
}

Bytes ConsoleSaveUtilities::ConcatinateDataSaves(int slotNumber) {
  SavePayload payload{.version = DuskbannerStorage::C_VERSION, .meta = LastMetaRead};
  for (int i = 0; i < NumberOfSaveSlots; ++i)
    payload.slots[i] = {LastDataRead[i], LastOptionsRead[i], LastLeaderboardsRead[i]};
  if (const Meta& meta = *Meta::singleton(); meta.hasSlotData(slotNumber))
    payload.summary = {meta.getLastPlayedTime(slotNumber), meta.getTopScore(slotNumber)};
  return payload.write(slotNumber);
}

void ConsoleSaveUtilities::SetLastReadsFromRawData(const Bytes& rawData, int slotNumber,
                                                   bool fromLocal) {
  std::uint8_t version = 0;
  SetLastReadsFromRawDataInternal(rawData, slotNumber, fromLocal, true, version);
}

void ConsoleSaveUtilities::SetLastReadsFromRawDataInternal(const Bytes& rawData, int slotNumber,
                                                           bool fromLocal, bool setCache,
                                                           std::uint8_t& version) {
  version = 0;
  if (rawData.empty()) return;
  SavePayload payload = SavePayload::read(rawData, slotNumber);
  version = payload.version;
  if (!setCache) return;

  const auto keep = [&](Bytes& last, std::uint8_t& lastVersion, Bytes& block) {
    HasReadDataForCurrentUser |= !block.empty();
    last = std::move(block);
    lastVersion = version;
  };
  const bool isWhole = slotNumber == SavePayload::allSlots;
  if (isWhole) {
    keep(LastMetaRead, LastMetaVersion, payload.meta);
    _hasAnswer = true;
  } else if (payload.summary && !fromLocal) {
    mergeSummary(slotNumber, *payload.summary);
  }
  for (int i = 0; i < NumberOfSaveSlots; ++i) {
    if (!isWhole && i != slotNumber) continue;
    keep(LastDataRead[i], LastDataVersion[i], payload.slots[i].save);
    // Each machine keeps its own settings: only the version of another's is noted.
    LastOptionsVersion[i] = version;
    if (fromLocal) keep(LastOptionsRead[i], LastOptionsVersion[i], payload.slots[i].settings);
    keep(LastLeaderboardsRead[i], LastLeaderboardsVersion[i], payload.slots[i].leaderboards);
  }
}

std::uint8_t ConsoleSaveUtilities::GetDataVersion(const Bytes& rawData, int slotNumber) {
  if (rawData.empty() || slotNumber < 0) return DuskbannerStorage::C_VERSION;
  return SavePayload::read(rawData, slotNumber).version;
}

Bytes ConsoleSaveUtilities::CreateBufferWithTimestamp(std::int64_t timestamp, const Bytes& buffer) {
  const double seconds = static_cast<double>(timestamp - baseTime) * 1e-7;
  Bytes block(4 + buffer.size());
  setNumber(block, 0, static_cast<std::uint32_t>(static_cast<std::int64_t>(seconds)));
  std::ranges::copy(buffer, block.begin() + 4);
  return block;
}

std::int64_t ConsoleSaveUtilities::GetTimeStamp(const Bytes& block) {
  return block.size() < 4 ? 0 : baseTime + numberAt(block, 0) * ticksPerSecond;
}

Bytes ConsoleSaveUtilities::GetBufferWithoutTimestamp(const Bytes& block) {
  return block.size() < 4 ? Bytes{} : Bytes(block.begin() + 4, block.end());
}

Bytes ConsoleSaveUtilities::CreateBufferWithTail(const Bytes& buffer, std::uint32_t tail) {
  Bytes block = buffer;
  block.resize(buffer.size() + 4);
  setNumber(block, buffer.size(), tail);
  return block;
}

std::uint32_t ConsoleSaveUtilities::GetTail(const Bytes& block) {
  return block.size() < 4 ? 0 : numberAt(block, block.size() - 4);
}

Bytes ConsoleSaveUtilities::GetBufferWithoutTail(const Bytes& block) {
  return block.size() < 4 ? Bytes{} : Bytes(block.begin(), block.end() - 4);
}

std::string ConsoleSaveUtilities::GetChecksum(const Bytes& block) {
  std::uint32_t sum = 0;
  for (std::size_t i = 0; i < block.size(); ++i) sum ^= std::uint32_t{block[i]} << 8 * (i % 4);
  return std::to_string(static_cast<std::int32_t>(sum)) + "/" + std::to_string(block.size());
}

}  // namespace N_game
