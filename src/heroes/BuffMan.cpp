#include "heroes/BuffMan.h"

#include "save_generated.h"

namespace N_game {

engine::Ref<BuffMan> BuffMan::_singleton;

std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> BuffMan::serialize(
    flatbuffers::FlatBufferBuilder&) {
  return {};
}

}  // namespace N_game
