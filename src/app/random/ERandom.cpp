#include "app/random/ERandom.h"

#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "values_generated.h"

namespace N_application {

ERandom ERandom::Default;

void ERandom::SetSeed(std::uint64_t seed) {
  engine::services().random.setSeed(static_cast<std::uint32_t>(seed));
}

std::uint64_t ERandom::Next() {
  const double drawn = engine::services().random.unit() * 18446744073709551616.0;
  return drawn < 18446744073709551616.0 ? static_cast<std::uint64_t>(drawn) : UINT64_MAX;
}

int ERandom::Range(int min, int max) { return engine::services().random.range(min, max); }
float ERandom::Range(float min, float max) { return engine::services().random.range(min, max); }

flatbuffers::Offset<N_saveData::StatefulRandomData> ERandom::serialize(
    flatbuffers::FlatBufferBuilder&) const {
  throw std::logic_error("ERandom::serialize is unimplemented");
}

void ERandom::deserialize(const N_saveData::StatefulRandomData*) {
  throw std::logic_error("ERandom::deserialize is unimplemented");
}

}  // namespace N_application
