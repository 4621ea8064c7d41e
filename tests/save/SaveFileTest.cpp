#include <sys/stat.h>

#include "TestBed.h"
#include "save/FrailFiles.h"
#include "save/SampleSave.h"
#include "save/SaveCheck.h"
#include "save/SaveFile.h"
#include "slot_file_generated.h"

using namespace N_game;
using engine::Bytes;
using testing::ElementsAre;
using testing::Pair;

namespace {

bool isWhole(const Bytes& bytes) {
  try {
    openSave<N_saveData::DuskbannerSaveData>(bytes);
    return true;
  } catch (const SaveError&) {
    return false;
  }
}

class SaveFileTest : public testing::Test {
 protected:
  SaveFile file() { return {disk, "test/", "slot0_save.dk", isWhole}; }

  // Starts again after the power came back.
  void restart() { disk.stepsLeft = std::numeric_limits<int>::max(); }

  const Bytes old = sampleSave(2), latest = sampleSave(5), torn{7, 7, 7};
  FrailFiles disk;
};

}  // namespace

TEST(SavesFolder, BelongsToOneGameUntilItEnds) {
  ContentFolder folder;
  auto first = std::make_unique<engine::RealFiles>(folder.path());
  engine::RealFiles second(folder.path());
  first->claim();
  EXPECT_THROW(second.claim(), engine::FileError);
  first.reset();
  EXPECT_NO_THROW(second.claim());
}

TEST(SavesFolder, APipeInAFilesPlaceKeepsNobodyWaiting) {
  ContentFolder folder;
  engine::RealFiles files(folder.path());
  ASSERT_EQ(mkfifo((folder.path() / "slot0_save.dk").c_str(), 0600), 0);
  EXPECT_THROW(files.read("slot0_save.dk"), engine::FileError);
  EXPECT_THROW(files.write("slot0_save.dk", {1}), engine::FileError);
}

TEST_F(SaveFileTest, APowerCutAtAnyStepOfAWriteLeavesTheOldOrTheNewContent) {
  bool isDone = false;
  for (int steps = 0; !isDone; ++steps) {
    disk.files = {{"test/slot0_save.dk", old}, {"test/TMP_slot0_save.dk", torn}};
    disk.stepsLeft = steps;
    try {
      file().write(latest);
      isDone = true;
    } catch (FrailFiles::PowerCut) {
    }
    restart();
    ASSERT_TRUE(file().exists()) << steps;
    const Bytes found = file().read();
    ASSERT_TRUE(found == old || found == latest) << steps;

    // The next write must not cost what was found either.
    disk.stepsLeft = 2;
    EXPECT_THROW(file().write(latest), FrailFiles::PowerCut);
    restart();
    const Bytes next = file().read();
    ASSERT_TRUE(next == found || next == latest) << steps;
  }
  EXPECT_EQ(disk.files.at("test/slot0_save.dk"), latest);
}

TEST_F(SaveFileTest, AFullDiskLeavesWhatWasThere) {
  disk.isFull = true;
  EXPECT_THROW(file().write(latest), engine::FileError);
  EXPECT_FALSE(file().exists());

  disk.files = {{"test/slot0_save.dk", old}};
  EXPECT_THROW(file().write(latest), engine::FileError);
  EXPECT_THAT(disk.files, ElementsAre(Pair("test/slot0_save.dk", old)));
}

TEST_F(SaveFileTest, WhatCannotBeReadIsNeverWrittenOver) {
  disk.files = {{"test/slot0_save.dk", torn}};
  file().write(old);
  disk.files["test/slot0_save.dk"] = Bytes{8};
  file().write(old);
  file().write(latest, true);  // whole, but nobody could use it
  file().write(old);
  EXPECT_THAT(disk.files, ElementsAre(Pair("test/DAMAGED2_slot0_save.dk", Bytes{8}),
                                      Pair("test/DAMAGED3_slot0_save.dk", old),
                                      Pair("test/DAMAGED_slot0_save.dk", torn),
                                      Pair("test/LAST_slot0_save.dk", latest),
                                      Pair("test/slot0_save.dk", old)));

  disk.refusesReads = true;
  file().write(latest);
  EXPECT_EQ(disk.files.at("test/DAMAGED4_slot0_save.dk"), old);
}

TEST_F(SaveFileTest, ADamagedFileGivesWayToWhatItHeldBefore) {
  file().write(old);
  file().write(latest);
  disk.files["test/slot0_save.dk"][0] ^= 0xff;
  const Bytes damaged = disk.files["test/slot0_save.dk"];
  EXPECT_EQ(file().read(), old);
  EXPECT_EQ(disk.files.at("test/DAMAGED_slot0_save.dk"), damaged);

  disk.files = {{"test/TMP_slot0_save.dk", torn}, {"test/LAST_slot0_save.dk", old}};
  EXPECT_EQ(file().read(), old) << "also where it is gone, and the new one is damaged";
}

TEST_F(SaveFileTest, ARemovedFileDoesNotComeBack) {
  for (int steps = 0; steps < 4; ++steps) {
    disk.files = {{"test/slot0_save.dk", latest},
                  {"test/TMP_slot0_save.dk", old},
                  {"test/LAST_slot0_save.dk", old}};
    disk.stepsLeft = steps;
    try {
      file().remove();
    } catch (FrailFiles::PowerCut) {
    }
    restart();
    if (file().exists()) {
      EXPECT_EQ(file().read(), latest);
    }
  }
  EXPECT_THAT(disk.files, testing::IsEmpty());
}
