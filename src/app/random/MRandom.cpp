#include "app/random/MRandom.h"

#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "values_generated.h"

namespace N_application {

MRandom::MRandom()
    : MRandom(static_cast<std::uint64_t>(
          engine::ticksSinceYearOne(engine::services().clock.utcNow()))) {}

int MRandom::Range(int min, int max) {
  const std::uint64_t drawn = Next();
  const auto first = static_cast<std::uint32_t>(min);
  const auto span = static_cast<std::int32_t>(static_cast<std::uint32_t>(max) - first);
  if (span == 0) return min;
  const std::uint64_t rest = drawn % static_cast<std::uint64_t>(static_cast<std::int64_t>(span));
  return static_cast<std::int32_t>(first + static_cast<std::uint32_t>(rest));
}

float MRandom::Range(float min, float max) {
  const auto drawn = static_cast<float>(static_cast<double>(Next()));
  const float span = max - min;
  return span > 0.00001f ? std::fmod(drawn, span) + min : min;
}

flatbuffers::Offset<N_saveData::StatefulRandomData> MRandom::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return N_saveData::CreateStatefulRandomData(builder, _state.ExamineState());
}

void MRandom::deserialize(const N_saveData::StatefulRandomData* saved) {
  if (!saved) return;
  // No seed leads to 0, and from there it would draw 0 for ever.
  if (saved->State() == 0) throw std::runtime_error("a saved random generator has no state");
  _state.LoadState(saved->State());
}

}  // namespace N_application
