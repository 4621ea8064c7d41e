/*
 * Declares the conversion of run records to FlatBuffers and back. Writing returns offsets that
 * hold within the given builder only, and the caller has to finish the buffer.
 */
#pragma once

#include <flatbuffers/flatbuffers.h>

#include "services/leaderboards/DatabaseFile.h"

namespace N_saveData {
struct EntrySaveData;
struct LeaderboardSaveData;
}  // namespace N_saveData

namespace N_game {

// Run records as files and messages hold them.
flatbuffers::Offset<N_saveData::EntrySaveData> serializeRecord(
    flatbuffers::FlatBufferBuilder& builder, const std::string& key, const DatabaseEntry& record);
DatabaseEntry deserializeRecord(const N_saveData::EntrySaveData& saved);

flatbuffers::Offset<N_saveData::LeaderboardSaveData> serializeRecords(
    flatbuffers::FlatBufferBuilder& builder, const DatabaseFile& file);
// Merges into the file by key; a caller who wants just the saved records empties it first.
void deserializeRecords(const N_saveData::LeaderboardSaveData& saved, DatabaseFile& file);

}  // namespace N_game
