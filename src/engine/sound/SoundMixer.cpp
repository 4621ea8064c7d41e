#include "engine/sound/SoundMixer.h"

#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundGroup.h"
#include "engine/sound/SoundSource.h"

namespace engine {

void SoundGroup::describe(Describe<SoundGroup>& type) {
  type.base<Asset>()
      .field("parent", &SoundGroup::parent)
      .field("volume", &SoundGroup::volume)
      .field("parameter", &SoundGroup::parameter);
}
static const Registered<SoundGroup> registered{"SoundGroup"};

void SoundMixer::set(std::string_view parameter, float decibels) {
  _parameters.insert_or_assign(std::string(parameter), decibels);
}

float SoundMixer::gainOf(const SoundGroup* group) const {
  float decibels = 0;
  for (; group; group = group->parent) {
    const auto set = _parameters.find(group->parameter);
    decibels += set == _parameters.end() ? group->volume : set->second;
  }
  return std::pow(10.0f, decibels / 20);
}

void SoundMixer::add(SoundSource& source) {
  std::erase(_playing, Ref<SoundSource>(&source));
  _playing.emplace_back(&source);
}

void SoundMixer::frame(SoundDevice& device, float time) {
  std::erase_if(_playing, [](const auto& source) { return !source || !source->isPlaying(); });
  std::vector<Ref<SoundSource>> ranked(_playing.rbegin(), _playing.rend());
  std::stable_sort(ranked.begin(), ranked.end(),
                   [](const auto& a, const auto& b) { return a->priority() < b->priority(); });
  // Those that yield go first, which frees their voices for the others.
  const std::size_t heard = std::min<std::size_t>(device.voiceCount(), ranked.size());
  for (std::size_t i = heard; i < ranked.size(); ++i) ranked[i]->goOnUnheard(device, time);
  for (std::size_t i = 0; i < heard; ++i) {
    ranked[i]->goOnHeard(device, gainOf(ranked[i]->group()));
  }
}

}  // namespace engine
