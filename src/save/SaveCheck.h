#pragma once

#include <flatbuffers/flatbuffers.h>

#include "engine/system/Files.h"
#include "save/SaveError.h"

namespace N_saveData {
struct BoardSaveData;
struct DuskbannerSaveData;
struct HeroSaveData;
struct LeaderboardSaveData;
struct MetaSaveData;
struct RunSaveData;
struct SettingsSaveData;
}  // namespace N_saveData

namespace N_game {

// These look at values before anything is loaded, so that a load either succeeds or changes
// nothing. What they let pass, the readers may rely on: the parts that are always written are
// there, indices are inside, and numbers that become places on the map are numbers.
inline void check(const N_saveData::MetaSaveData&) {}
inline void check(const N_saveData::SettingsSaveData&) {}
void check(const N_saveData::LeaderboardSaveData& leaderboards);
void check(const N_saveData::DuskbannerSaveData& slot);  // its profile: a bad run must not cost it
void checkRun(const N_saveData::RunSaveData* run);
void checkHero(const N_saveData::HeroSaveData* hero);
void checkBoard(const N_saveData::BoardSaveData* board);

// The root of a file's content, after every offset in it was found to stay inside.
template <class Root>
const Root& openSave(const engine::Bytes& bytes) {
  flatbuffers::Verifier verifier(bytes.data(), bytes.size());
  const bool isWhole =
      bytes.size() < FLATBUFFERS_MAX_BUFFER_SIZE && verifier.VerifyBuffer<Root>(nullptr);
  if (!isWhole) throw SaveError("the tables are damaged");
  const Root& root = *flatbuffers::GetRoot<Root>(bytes.data());
  check(root);
  return root;
}

}  // namespace N_game
