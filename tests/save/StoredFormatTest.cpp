#include <gmock/gmock.h>

#include "leaderboards_file_generated.h"
#include "meta_file_generated.h"
#include "save/SaveCheck.h"
#include "save/SavedAsText.h"
#include "settings_file_generated.h"
#include "slot_file_generated.h"

using namespace N_game;
using engine::Bytes;

namespace {

// A file as players have it, and the same in readable form.
struct Golden {
  const char* name;
  const char* rootTable;
  void (*open)(const Bytes&);  // throws a SaveError
  bool hasIdentifier = false;

  Bytes file() const { return files().read(std::string(name) + ".dk"); }
  std::string text() const {
    const Bytes bytes = files().read(std::string(name) + ".json");
    return std::string(bytes.begin(), bytes.end());
  }

 private:
  static engine::RealFiles files() { return engine::RealFiles(TESTS_FOLDER "/save/golden"); }
};

template <class Root>
void open(const Bytes& bytes) {
  openSave<Root>(bytes);
}

void openWithRun(const Bytes& bytes) {
  const auto& slot = openSave<N_saveData::DuskbannerSaveData>(bytes);
  checkRun(slot.Run());
  checkBoard(slot.Board());
}

const Golden goldens[] = {
    {"slot", "N_saveData.DuskbannerSaveData", openWithRun, true},
    {"meta", "N_saveData.MetaSaveData", open<N_saveData::MetaSaveData>},
    {"settings", "N_saveData.SettingsSaveData", open<N_saveData::SettingsSaveData>},
    {"leaderboards", "N_saveData.LeaderboardSaveData", open<N_saveData::LeaderboardSaveData>},
};

class StoredFormat : public testing::TestWithParam<Golden> {};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Files, StoredFormat, testing::ValuesIn(goldens),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_P(StoredFormat, FilesOfOldReadAsTheyWereWritten) {
  const Bytes file = GetParam().file();
  EXPECT_NO_THROW(GetParam().open(file));
  EXPECT_EQ(savedAsText(file, GetParam().rootTable), GetParam().text());
  EXPECT_EQ(std::string(file.begin() + 4, file.begin() + 8) == "SAVE", GetParam().hasIdentifier);
}

// Whatever a disk does to a file: it is refused, or every value in it can be read.
TEST_P(StoredFormat, DamagedFilesAreRefusedOrReadSafely) {
  const auto tryOut = [&](const Bytes& bytes) {
    try {
      GetParam().open(bytes);
      savedAsText(bytes, GetParam().rootTable);
    } catch (const SaveError&) {
      return false;
    }
    return true;
  };
  const Bytes file = GetParam().file();
  for (std::size_t length = 0; length + 4 < file.size(); ++length)
    EXPECT_FALSE(tryOut(Bytes(file.begin(), file.begin() + length))) << length;

  int refused = 0;
  for (std::size_t i = 0; i < file.size(); ++i) {
    Bytes flipped = file;
    flipped[i] ^= 0xFF;
    refused += !tryOut(flipped);
  }
  EXPECT_GT(refused, 0);

  Bytes longer = file;
  longer.resize(file.size() + 4096, 0xFF);
  EXPECT_TRUE(tryOut(longer));
}

namespace {

// Without its line breaks, so that a piece of it can be named in one line.
std::string onOneLine(const std::string& text) {
  std::string line;
  bool isIndent = false;
  for (const char letter : text) {
    isIndent = letter == '\n' || (isIndent && letter == ' ');
    if (!isIndent) line += letter;
  }
  return line;
}

}  // namespace

TEST(SaveCheck, ValuesThatCannotBePlayedOnAreNamed) {
  struct {
    const char* piece;
    const char* instead;
    const char* answer;  // none: it can be played on
  } cases[] = {
      {R"("PlayerGuid": "0)", R"("PlayerGuid": "x)", "the player's id"},
      {R"("RowCount": 2)", R"("RowCount": 4000000000)", "larger than its biomes"},
      {R"("RoomGrid": [{"Position": {"X": 1.0)", R"("RoomGrid": [{"Position": {"X": nan)",
       "a room lies outside"},
      {R"("Destinations": [{"X": 1.0,"Y": 2.0)", R"("Destinations": [{"X": 1, "Y": 3)",
       "leads out"},
      {R"("Path": [{"X": 1.0)", R"("Path": [{"X": -1)", "the way leaves"},
      {R"("Path": [{"X": 1.0)", R"("Path": [{"X": 1.9)", nullptr},
      {R"("Path": [{"X": 1.0,"Y": 2.0})", R"("Path": [)", "the way over the map is empty"},
      {R"("CurrentIndex": 1)", R"("CurrentIndex": 2)", "the bag of dialogs"},
      {R"("Hero": "Wizard")", R"("Hero": 3)", nullptr},
      {R"("HeroType": "Wizard")", R"("HeroType": 4)", "nobody knows the run's hero"},
      {R"("Hero": {"Type": 3)", R"("Hero": {"Type": 4)", "nobody knows the hero"},
      {R"("Pegs": [)", R"("Pegs": [{}, {},)", "lacks actors"},
      {R"("Sprouts": [{"Position": {"X": 1.0,"Y": 2.0},)", R"("Sprouts": [{)",
       "a sprout has no place"},
  };
  const std::string text = onOneLine(goldens[0].text());
  for (const auto& [piece, instead, answer] : cases) {
    std::string changed = text;
    ASSERT_NE(text.find(piece), text.npos) << piece;
    changed.replace(text.find(piece), std::strlen(piece), instead);
    std::string found;
    try {
      openWithRun(textAsSave(changed, goldens[0].rootTable));
    } catch (const SaveError& error) {
      found = error.what();
    }
    if (answer) {
      EXPECT_THAT(found, testing::HasSubstr(answer)) << piece;
    } else {
      EXPECT_EQ(found, "") << piece;
    }
  }
}
