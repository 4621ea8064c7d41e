#include "TestBed.h"
#include "save/ConsoleSaveUtilities.h"
#include "save/DuskbannerStorage.h"
#include "save/FrailFiles.h"
#include "save/Meta.h"
#include "save/OlderSave.h"
#include "save/SampleSave.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"

using namespace N_game;
using engine::Bytes;
using N_application::Meta;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

namespace {

// A game whose disk may fail.
class Storage : public testing::Test {
 protected:
  Storage() {
    bed.engine.reset();
    bed.engine.emplace(engine::Services{bed.clock, bed.random, disk, bed.preferences, bed.display,
                                        bed.machine, bed.hands, bed.sound},
                       bed.content);
    meta() = {};
  }
  ~Storage() override {
    GPGHelper::isSignedIn = false;
    ConsoleHelper::SaveToCloud = nullptr;
    ConsoleSaveUtilities::ClearLocalSaveData();
    tellOlderSave();  // or the next title does
  }

  static Meta& meta() { return *Meta::singleton(); }

  ContentFolder folder;
  FrailFiles disk;
  TestBed bed{folder.path()};
};

}  // namespace

TEST_F(Storage, TheMetaFileKeepsWhatIsKnownOfTheSlots) {
  EXPECT_FALSE(DuskbannerStorage::hasMeta());
  meta().firstTimeInit(1);
  meta().updateTopScore(1, 4000);
  meta().selectSlot(0);
  meta().updateProfileUnlockString(0, "<q=rose> 3");
  meta().setReviewRequestPromptAlreadyViewed(0);
  const std::uint64_t now = meta().getLastPlayedTime(0);
  EXPECT_EQ(now, static_cast<std::uint64_t>(engine::ticksSinceYearOne(bed.clock.local)));

  const Bytes file = disk.files.at("test/meta.dk");
  meta() = {};
  meta().firstTimeInit(2);
  meta().updateTopScore(0, 9);
  disk.files["test/meta.dk"] = file;
  ASSERT_TRUE(DuskbannerStorage::hasMeta());
  DuskbannerStorage::loadMeta();
  EXPECT_EQ(meta().lastProfileSlot(), 0);
  EXPECT_EQ(meta().getTopScore(0), 0u);
  EXPECT_EQ(meta().getProfileUnlocksString(0), "<q=rose> 3");
  EXPECT_TRUE(meta().hasAlreadyViewedReviewRequestPrompt());
  EXPECT_FALSE(meta().hasAlreadyViewedNotificationPermPrompt());
  EXPECT_EQ(meta().getTopScore(1), 4000u);
  EXPECT_TRUE(meta().hasSlotData(2)) << "a slot that the file doesn't know stays";
}

TEST_F(Storage, ASlotInPlayWithoutDataGetsSome) {
  meta().updateTopScore(1, 70);
  meta().updateTopScore(999, 80);
  meta().selectSlot(3);
  EXPECT_EQ(meta().getTopScore(1), 70u);
  EXPECT_EQ(meta().lastProfileSlot(), 0);
  EXPECT_FALSE(meta().hasSlotData(-1) || meta().hasSlotData(0) || meta().hasSlotData(3));
}

TEST_F(Storage, ADeletedSlotTakesItsFilesAlong) {
  meta().firstTimeInit(1);
  for (const char* name :
       {"slot1_save.dk", "settings1.dk", "leaderboards1.dk", "TMP_slot1_save.dk", "slot2_save.dk"})
    disk.files[std::string("test/") + name] = {1};
  meta().deleteSlot(1);
  disk.files.erase("test/LAST_meta.dk");
  EXPECT_THAT(disk.files, ElementsAre(Pair("test/meta.dk", testing::_),
                                      Pair("test/slot2_save.dk", testing::_)));
  EXPECT_EQ(meta().lastProfileSlot(), 1);
}

TEST_F(Storage, AFileThatCannotBeTakenUpIsKeptWhenItsNameIsWritten) {
  meta().firstTimeInit(1);
  const Bytes good = disk.files.at("test/meta.dk");
  meta() = {};

  disk.refusesReads = true;  // for a moment only
  DuskbannerStorage::loadMeta();
  EXPECT_THAT(bed.messages, ElementsAre(HasSubstr("meta.dk")));
  EXPECT_FALSE(meta().hasSlotData(1));
  disk.refusesReads = false;
  meta().firstTimeInit(0);
  EXPECT_EQ(disk.files.at("test/DAMAGED_meta.dk"), good);

  disk.files["test/meta.dk"] = {1, 2, 3};
  disk.files.erase("test/LAST_meta.dk");
  DuskbannerStorage::loadMeta();
  EXPECT_THAT(bed.messages.back(), HasSubstr("meta.dk: the tables are damaged"));
  EXPECT_TRUE(meta().hasSlotData(0));
  meta().selectSlot(0);
  EXPECT_EQ(disk.files.at("test/DAMAGED2_meta.dk"), (Bytes{1, 2, 3}));
  meta().selectSlot(0);
  EXPECT_FALSE(disk.files.contains("test/DAMAGED3_meta.dk"));
}

// The whole way: the slot's file, then the meta file, with the power going at every step.
TEST_F(Storage, APowerCutAnywhereInASaveCostsAtMostThatSave) {
  using Kind = DuskbannerStorage::E_Data;
  const auto save = [&](int pegs) {
    flatbuffers::FlatBufferBuilder builder(1024);
    builder.Finish(buildSampleSave(builder, pegs), "SAVE");
    DuskbannerStorage::saveData(Kind::SaveGame, 0, builder);
    meta().updateTopScore(0, pegs);
  };
  bool isDone = false;
  for (int steps = 0; !isDone; ++steps) {
    disk.files.clear();
    save(2);
    disk.stepsLeft = steps;
    try {
      save(3);
      isDone = true;
    } catch (FrailFiles::PowerCut) {
    }
    disk.stepsLeft = std::numeric_limits<int>::max();

    meta() = {};
    ASSERT_TRUE(DuskbannerStorage::hasMeta() && DuskbannerStorage::hasSaveGame(0)) << steps;
    DuskbannerStorage::loadMeta();
    const Bytes found = *DuskbannerStorage::exportSaveData(0);
    ASSERT_TRUE(found == sampleSave(2) || found == sampleSave(3)) << steps;
    ASSERT_TRUE(meta().getTopScore(0) == 2 || found == sampleSave(3)) << steps;
  }
  EXPECT_EQ(meta().getTopScore(0), 3u);
}

TEST_F(Storage, AFailedWriteIsLoggedAndTheGameGoesOn) {
  meta().firstTimeInit(1);
  const auto before = disk.files;
  disk.refusesWrites = true;
  meta().updateTopScore(1, 5);
  DuskbannerStorage::eraseData(DuskbannerStorage::E_Data::Meta, -1);
  EXPECT_EQ(bed.messages.size(), 2u);
  EXPECT_EQ(disk.files, before);
  EXPECT_FALSE(DuskbannerStorage::isSavingFine());
  disk.refusesWrites = false;
  meta().updateTopScore(1, 6);
  EXPECT_TRUE(DuskbannerStorage::isSavingFine());
}

TEST_F(Storage, SavesGoToTheCloudOnceItHasAnswered) {
  int uploads = 0;
  ConsoleHelper::SaveToCloud = [&] { ++uploads; };
  GPGHelper::isSignedIn = true;
  meta().firstTimeInit(0);
  EXPECT_TRUE(disk.files.contains("test/meta.dk")) << "what the cloud holds is not known yet";
  EXPECT_EQ(uploads, 0);

  disk.files["test/settings2.dk"] = {5};
  ConsoleSaveUtilities::SetLastReadsFromRawData(
      DuskbannerStorage::getConcatenatedSaveDataFromLocal());
  const auto before = disk.files;
  meta().updateTopScore(0, 77);
  EXPECT_EQ(uploads, 1);
  EXPECT_EQ(disk.files, before);
  EXPECT_TRUE(DuskbannerStorage::hasSettings(2));
  EXPECT_FALSE(DuskbannerStorage::hasSettings(1) || DuskbannerStorage::hasSettings(3));
  meta() = {};
  DuskbannerStorage::loadMeta();
  EXPECT_EQ(meta().getTopScore(0), 77u);

  DuskbannerStorage::eraseSlotData(2);
  EXPECT_FALSE(DuskbannerStorage::hasSettings(2));
  EXPECT_TRUE(DuskbannerStorage::hasData(DuskbannerStorage::E_Data::Settings, 2, true));
}

TEST_F(Storage, SavesOfANewerVersionAreNeitherReadNorUploadedOver) {
  meta().firstTimeInit(1);
  Bytes payload = DuskbannerStorage::getConcatenatedSaveDataFromLocal();
  payload[0] = 5;
  meta() = {};
  int uploads = 0;
  ConsoleHelper::SaveToCloud = [&] { ++uploads; };
  GPGHelper::isSignedIn = true;
  ConsoleSaveUtilities::SetLastReadsFromRawData(payload);
  DuskbannerStorage::loadMeta();
  EXPECT_FALSE(meta().hasSlotData(1));
  meta().firstTimeInit(0);
  EXPECT_EQ(uploads, 0);
  EXPECT_THAT(bed.messages, testing::Contains(HasSubstr("newer version")));
}
