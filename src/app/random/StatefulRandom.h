#pragma once

#include <flatbuffers/flatbuffers.h>

#include <cstdint>

#include "app/Names.h"

namespace N_saveData {
struct StatefulRandomData;
}

namespace N_application {

// Draws from a generator. Handed about as std::shared_ptr where it is kept, as a plain pointer
// where it is only drawn from.
class StatefulRandom {
 public:
  virtual ~StatefulRandom() = default;

  virtual void SetSeed(std::uint64_t seed) = 0;
  virtual std::uint64_t Next() = 0;
  virtual int Range(int min, int max) = 0;        // `max` itself is never drawn
  virtual float Range(float min, float max) = 0;  // see MRandom before using it

  virtual flatbuffers::Offset<N_saveData::StatefulRandomData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const = 0;
  virtual void deserialize(const N_saveData::StatefulRandomData* saved) = 0;
};

}  // namespace N_application
