#include "save/Meta.h"

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "meta_file_generated.h"
#include "save/DuskbannerStorage.h"

namespace N_application {
namespace {

using N_game::DuskbannerStorage;

Meta::SlotData newSlot() {
  const std::int64_t now = engine::ticksSinceYearOne(engine::services().clock.localNow());
  return {.lastPlayedTime = static_cast<std::uint64_t>(now)};
}

Meta::SlotData read(const N_saveData::SlotMetaData& saved) {
  return {saved.TopScore(), saved.LastPlayedTime(), saved.AlreadyDisplayedNotificationPermPrompt(),
          saved.AlreadyDisplayedReviewRequestPrompt(),
          saved.ProfileUnlocks() ? saved.ProfileUnlocks()->str() : std::string()};
}

}  // namespace

Meta* Meta::singleton() {
  static Meta meta;
  return &meta;
}

void Meta::selectSlot(int slot) {
  if (!hasSlotData(slot)) return firstTimeInit(slot);
  _lastProfileSlot = slot;
  DuskbannerStorage::saveMeta();
}

void Meta::firstTimeInit(int slot) {
  if (!isSlot(slot)) return;
  _slotData[slot] = newSlot();
  _lastProfileSlot = slot;
  DuskbannerStorage::saveMeta();
}

void Meta::deleteSlot(int slot) {
  if (!isSlot(slot)) return;
  _slotData[slot].reset();
  DuskbannerStorage::saveMeta();
  DuskbannerStorage::eraseSlotData(slot);
}

// A slot can be in play without data: its file could not be read, or it was deleted just now.
template <class T, class Value>
void Meta::update(int slot, T SlotData::* field, Value&& value) {
  if (!isSlot(slot)) return;
  if (!_slotData[slot]) _slotData[slot] = newSlot();
  (*_slotData[slot]).*field = std::forward<Value>(value);
  DuskbannerStorage::saveMeta();
}

void Meta::updateTopScore(int slot, std::uint32_t topScore) {
  update(slot, &SlotData::topScore, topScore);
}
void Meta::updateLastPlayedTime(int slot, std::uint64_t dateTime) {
  update(slot, &SlotData::lastPlayedTime, dateTime);
}
void Meta::updateProfileUnlockString(int slot, std::string text) {
  update(slot, &SlotData::profileUnlocksDisplayString, std::move(text));
}
void Meta::setNotificationPermPromptAlreadyViewed(int slot) {
  update(slot, &SlotData::alreadyDisplayedNotificationPermPrompt, true);
}
void Meta::setReviewRequestPromptAlreadyViewed(int slot) {
  update(slot, &SlotData::alreadyDisplayedReviewRequestPrompt, true);
}

bool Meta::anySlot(bool SlotData::* flag) const {
  return std::ranges::any_of(_slotData, [&](const auto& slot) { return slot && (*slot).*flag; });
}
bool Meta::hasAlreadyViewedNotificationPermPrompt() const {
  return anySlot(&SlotData::alreadyDisplayedNotificationPermPrompt);
}
bool Meta::hasAlreadyViewedReviewRequestPrompt() const {
  return anySlot(&SlotData::alreadyDisplayedReviewRequestPrompt);
}

flatbuffers::Offset<N_saveData::SlotMetaData> Meta::SlotData::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  flatbuffers::Offset<flatbuffers::String> unlocks;
  if (!profileUnlocksDisplayString.empty())
    unlocks = builder.CreateString(profileUnlocksDisplayString);
  return N_saveData::CreateSlotMetaData(builder, topScore, lastPlayedTime,
                                        alreadyDisplayedNotificationPermPrompt,
                                        alreadyDisplayedReviewRequestPrompt, unlocks);
}

flatbuffers::Offset<N_saveData::MetaSaveData> Meta::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::array<flatbuffers::Offset<N_saveData::SlotMetaData>, 3> slots;
  for (int i = 0; i < 3; ++i) {
    if (_slotData[i]) slots[i] = _slotData[i]->serialize(builder);
  }
  return N_saveData::CreateMetaSaveData(builder, _lastProfileSlot, slots[0], slots[1], slots[2]);
}

void Meta::deserialize(const N_saveData::MetaSaveData& saved) {
  _lastProfileSlot = isSlot(saved.LastProfileSlot()) ? saved.LastProfileSlot() : 0;
  const N_saveData::SlotMetaData* slots[] = {saved.Slot1Data(), saved.Slot2Data(),
                                             saved.Slot3Data()};
  for (int i = 0; i < 3; ++i) {
    if (slots[i]) _slotData[i] = read(*slots[i]);
  }
}

}  // namespace N_application
