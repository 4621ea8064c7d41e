#pragma once

#include <flatbuffers/flatbuffers.h>

#include "engine/system/Files.h"

namespace N_saveData {
struct DuskbannerSaveData;
}

// A slot in the middle of a run: a board of so many pegs, each with its stats, a trigger block, a
// remembered value and a buff.
flatbuffers::Offset<N_saveData::DuskbannerSaveData> buildSampleSave(
    flatbuffers::FlatBufferBuilder& builder, int pegs);
engine::Bytes sampleSave(int pegs);
