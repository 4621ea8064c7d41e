#include <gtest/gtest.h>

#include <filesystem>

#include "leaderboards_file_generated.h"
#include "meta_file_generated.h"
#include "save/SaveCheck.h"
#include "save/SavePayload.h"
#include "save/SavedAsText.h"
#include "settings_file_generated.h"
#include "slot_file_generated.h"

using namespace N_game;
using namespace N_saveData;
using engine::Bytes;

namespace {

// Everything in an accepted save must be readable.
template <class Root>
void tryAs(const Bytes& bytes, const char* rootTable) {
  try {
    openSave<Root>(bytes);
  } catch (const SaveError&) {
    return;
  }
  savedAsText(bytes, rootTable);
}

void tryRun(const Bytes& bytes) {
  try {
    const auto& slot = openSave<DuskbannerSaveData>(bytes);
    checkRun(slot.Run());
    checkBoard(slot.Board());
  } catch (const SaveError&) {
  }
}

// An accepted payload says the same once more when it is written again.
void tryPayload(const Bytes& bytes, int slot) {
  SavePayload payload;
  try {
    payload = SavePayload::read(bytes, slot);
  } catch (const std::exception&) {
    return;
  }
  const Bytes again = payload.write(slot);
  if (SavePayload::read(again, slot).write(slot) != again) std::abort();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const Bytes bytes(data, data + size);
  tryAs<DuskbannerSaveData>(bytes, "N_saveData.DuskbannerSaveData");
  tryAs<MetaSaveData>(bytes, "N_saveData.MetaSaveData");
  tryAs<SettingsSaveData>(bytes, "N_saveData.SettingsSaveData");
  tryAs<LeaderboardSaveData>(bytes, "N_saveData.LeaderboardSaveData");
  tryRun(bytes);
  for (int slot = -1; slot < 3; ++slot) tryPayload(bytes, slot);
  return 0;
}

TEST(SaveFuzz, KnownTroublemakersAreReadSafely) {
  for (const auto& file : std::filesystem::directory_iterator(TESTS_FOLDER "/fuzz/saves")) {
    const Bytes bytes = engine::RealFiles(TESTS_FOLDER "/fuzz/saves").read(file.path().filename());
    LLVMFuzzerTestOneInput(bytes.data(), bytes.size());
  }
}
