#include "TestBed.h"
#include "save/ConsoleSaveUtilities.h"
#include "save/Meta.h"
#include "save/SavePayload.h"

using namespace N_game;
using engine::Bytes;
using N_application::Meta;
using testing::ElementsAre;
using testing::IsEmpty;
using Saves = ConsoleSaveUtilities;

namespace {

class CloudPayload : public testing::Test {
 protected:
  CloudPayload() { *Meta::singleton() = {}; }
  ~CloudPayload() override { Saves::ClearLocalSaveData(); }

  ContentFolder folder;
  TestBed bed{folder.path()};
};

Bytes operator+(Bytes left, const Bytes& right) {
  left.insert(left.end(), right.begin(), right.end());
  return left;
}

const Bytes nothing(4), noSlot(12);  // a length of 0, three of them

}  // namespace

TEST_F(CloudPayload, AllSlotsTravelAsLengthsAndBlocks) {
  EXPECT_EQ(Saves::ConcatinateDataSaves(), Bytes{4} + Bytes(40));

  Saves::LastMetaRead = {9, 8};
  Saves::LastDataRead[0] = Bytes(300, 5);
  Saves::LastLeaderboardsRead[2] = {6};
  const Bytes payload = Bytes{4, 2, 0, 0, 0, 9, 8} + Bytes{0x2C, 1, 0, 0} + nothing + nothing +
                        Bytes(300, 5) + noSlot + nothing + nothing + Bytes{1, 0, 0, 0, 6};
  EXPECT_EQ(Saves::ConcatinateDataSaves(), payload);

  Saves::ClearLocalSaveData();
  Saves::SetLastReadsFromRawData(payload);
  EXPECT_TRUE(Saves::HasReadDataForCurrentUser);
  EXPECT_EQ(Saves::ConcatinateDataSaves(), payload);
  EXPECT_THAT(Saves::LastOptionsVersion, ElementsAre(4, 4, 4));
}

TEST_F(CloudPayload, SettingsOfAnotherMachineAreNotTakenOver) {
  const Bytes payload = Bytes{4} + nothing + noSlot + nothing + Bytes{5, 0, 0, 0} + nothing +
                        Bytes{1, 2, 3, 4, 5} + noSlot;
  Saves::SetLastReadsFromRawData(payload, -1, false);
  EXPECT_THAT(Saves::LastOptionsRead[1], IsEmpty());
  EXPECT_FALSE(Saves::HasReadDataForCurrentUser);
  EXPECT_EQ(Saves::LastOptionsVersion[1], 4);

  Saves::SetLastReadsFromRawData(payload);
  EXPECT_THAT(Saves::LastOptionsRead[1], ElementsAre(1, 2, 3, 4, 5));
  EXPECT_TRUE(Saves::HasReadDataForCurrentUser);
}

TEST_F(CloudPayload, ASingleSlotTravelsWithItsSummaryBitByBit) {
  Saves::LastDataRead[2] = {0xFF};
  // The version, a bit for "no summary", a length of 1 one bit on, and so is the block.
  EXPECT_EQ(Saves::ConcatinateDataSaves(2), (Bytes{4, 2} + Bytes(11) + Bytes{0xFE, 1}));

  Meta& meta = *Meta::singleton();
  meta.firstTimeInit(2);
  meta.updateLastPlayedTime(2, 1000);
  meta.updateTopScore(2, 50);
  const Bytes payload = Saves::ConcatinateDataSaves(2);
  EXPECT_EQ(payload.size(), 1u + 8 + 4 + 12 + 1 + 1);
  EXPECT_EQ(Saves::GetDataVersion(payload, 2), 4);

  struct {
    std::uint64_t time, timeAfter;
    std::uint32_t score, scoreAfter;
  } cases[] = {{999, 1000, 51, 51}, {1001, 1001, 10, 50}};
  for (const auto& [time, timeAfter, score, scoreAfter] : cases) {
    meta.updateLastPlayedTime(2, time);
    meta.updateTopScore(2, score);
    Saves::SetLastReadsFromRawData(payload, 2, true);
    EXPECT_EQ(meta.getTopScore(2), score) << "our own payload tells nothing new";
    Saves::SetLastReadsFromRawData(payload, 2, false);
    EXPECT_EQ(meta.getLastPlayedTime(2), timeAfter);
    EXPECT_EQ(meta.getTopScore(2), scoreAfter);
  }
  meta.deleteSlot(2);
  Saves::SetLastReadsFromRawData(payload, 2, false);
  EXPECT_EQ(meta.getLastPlayedTime(2), 1000u);
}

TEST_F(CloudPayload, ADamagedPayloadChangesNothing) {
  Saves::LastMetaRead = {1, 2, 3};
  Saves::LastDataRead[2] = Bytes(20, 7);
  const Bytes payload = Saves::ConcatinateDataSaves();
  Saves::ClearLocalSaveData();
  for (std::size_t length = 1; length < payload.size(); ++length) {
    const Bytes cut(payload.begin(), payload.begin() + length);
    EXPECT_ANY_THROW(Saves::SetLastReadsFromRawData(cut)) << length;
  }
  Bytes endless = payload;
  endless[4] = 0x7F;  // the meta block would take 2 GB
  EXPECT_ANY_THROW(Saves::SetLastReadsFromRawData(endless));
  EXPECT_THAT(Saves::LastMetaRead, IsEmpty());
  EXPECT_FALSE(Saves::HasReadDataForCurrentUser || Saves::HasAnswerFromCloud());

  Saves::SetLastReadsFromRawData(Bytes{4, 1, 0, 0, 0x80} + Bytes(36));
  EXPECT_THAT(Saves::LastMetaRead, IsEmpty()) << "a length below 0 is none";
  EXPECT_TRUE(Saves::HasAnswerFromCloud());
}

TEST_F(CloudPayload, FramesAddATimeATailOrASum) {
  constexpr std::int64_t base = 637'055'528'240'000'000;
  const Bytes abc{'a', 'b', 'c'};
  const Bytes timed = Saves::CreateBufferWithTimestamp(base + 2'589'999'999, abc);
  EXPECT_THAT(timed, ElementsAre(2, 1, 0, 0, 'a', 'b', 'c'));
  EXPECT_EQ(Saves::GetTimeStamp(timed), base + 2'580'000'000);
  EXPECT_EQ(Saves::GetBufferWithoutTimestamp(timed), abc);
  EXPECT_EQ(Saves::CreateBufferWithTimestamp(base - 30'000'000, {}), (Bytes{0xFD, 255, 255, 255}));

  const Bytes tailed = Saves::CreateBufferWithTail(abc, 0x01020304);
  EXPECT_THAT(tailed, ElementsAre('a', 'b', 'c', 4, 3, 2, 1));
  EXPECT_EQ(Saves::GetTail(tailed), 0x01020304u);
  EXPECT_EQ(Saves::GetBufferWithoutTail(tailed), abc);
  EXPECT_EQ(Saves::GetTimeStamp(abc), 0);
  EXPECT_EQ(Saves::GetTail(abc), 0u);

  EXPECT_EQ(Saves::GetChecksum(abc), "6513249/3");
  EXPECT_EQ(Saves::GetChecksum({0, 0, 0, 0x80, 1}), "-2147483647/5");
  EXPECT_EQ(Saves::GetChecksum({}), "0/0");
}
