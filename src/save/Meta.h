#pragma once

#include <flatbuffers/flatbuffers.h>

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace N_saveData {
struct MetaSaveData;
struct SlotMetaData;
}  // namespace N_saveData

namespace N_application {

// What is known of the three profile slots without opening them. Every change is kept at once.
class Meta {
 public:
  struct SlotData {
    std::uint32_t topScore = 0;
    std::uint64_t lastPlayedTime = 0;  // local, in ticks since the year 1
    bool alreadyDisplayedNotificationPermPrompt = false;
    bool alreadyDisplayedReviewRequestPrompt = false;
    std::string profileUnlocksDisplayString;  // rich text, made by the profile

    flatbuffers::Offset<N_saveData::SlotMetaData> serialize(
        flatbuffers::FlatBufferBuilder& builder) const;
  };

  static Meta* singleton();  // from its first use to the end of the program

  int lastProfileSlot() const { return _lastProfileSlot; }
  bool hasSlotData(int slot) const { return isSlot(slot) && _slotData[slot].has_value(); }

  // Of a slot without data: 0, 0 and nothing.
  std::uint32_t getTopScore(int slot) const { return dataOf(slot).topScore; }
  std::uint64_t getLastPlayedTime(int slot) const { return dataOf(slot).lastPlayedTime; }
  std::string getProfileUnlocksString(int slot) const {
    return dataOf(slot).profileUnlocksDisplayString;
  }

  void selectSlot(int slot);
  void firstTimeInit(int slot);
  void deleteSlot(int slot);  // with all its files

  void updateTopScore(int slot, std::uint32_t topScore);
  void updateLastPlayedTime(int slot, std::uint64_t dateTime);
  void updateProfileUnlockString(int slot, std::string text);
  void setNotificationPermPromptAlreadyViewed(int slot);
  void setReviewRequestPromptAlreadyViewed(int slot);

  // In any slot: the prompts speak to the person, not to the profile.
  bool hasAlreadyViewedNotificationPermPrompt() const;
  bool hasAlreadyViewedReviewRequestPrompt() const;

  flatbuffers::Offset<N_saveData::MetaSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::MetaSaveData& saved);

 private:
  static bool isSlot(int slot) { return slot >= 0 && slot < 3; }
  SlotData dataOf(int slot) const { return hasSlotData(slot) ? *_slotData[slot] : SlotData{}; }
  bool anySlot(bool SlotData::* flag) const;
  template <class T, class Value>
  void update(int slot, T SlotData::* field, Value&& value);

  int _lastProfileSlot = 0;
  std::array<std::optional<SlotData>, 3> _slotData;
};

}  // namespace N_application
