#include "engine/sound/SoundMixer.h"

#include "engine/sound/Decibels.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundGroup.h"
#include "engine/sound/SoundSnapshot.h"
#include "engine/sound/SoundSource.h"

namespace engine {

void SoundGroup::describe(Describe<SoundGroup>& type) {
  type.base<Asset>()
      .field("parent", &SoundGroup::parent)
      .field("volume", &SoundGroup::volume)
      .field("parameter", &SoundGroup::parameter)
      .field("hushes", &SoundGroup::hushes)
      .field("hushesBy", &SoundGroup::hushesBy);
}
static const Registered<SoundGroup> registered{"SoundGroup"};

void SoundSnapshot::Change::describe(Describe<Change>& type) {
  type.required("group", &Change::group)
      .field("volume", &Change::volume)
      .field("pitch", &Change::pitch)
      .field("treble", &Change::treble);
}
void SoundSnapshot::describe(Describe<SoundSnapshot>& type) {
  type.base<Asset>().field("changes", &SoundSnapshot::changes);
}
static const Registered<SoundSnapshot> registered{"SoundSnapshot"};

void SoundMixer::set(std::string_view parameter, float decibels) {
  _parameters.insert_or_assign(std::string(parameter), decibels);
}

VoiceTone SoundMixer::toneOf(const SoundGroup* group) const {
  Bend all;
  for (; group; group = group->parent) {
    const auto set = _parameters.find(group->parameter);
    const Bend bend = bendOf(group);
    all.volume += bend.volume + (set == _parameters.end() ? group->volume : set->second);
    if (const auto hushed = _hushed.find(group); hushed != _hushed.end()) {
      all.volume -= hushed->second;
    }
    all.treble += bend.treble;
    all.pitch *= bend.pitch;
  }
  return {.gain = gainOf(all.volume), .pitch = all.pitch, .treble = gainOf(all.treble)};
}

void SoundMixer::goTo(const SoundSnapshot* snapshot, float seconds) {
  std::map<const SoundGroup*, Bend> now;
  for (const auto& [group, bend] : _before) now[group] = bendOf(group);
  for (const SoundSnapshot* one : {_snapshot, snapshot}) {
    if (!one) continue;
    for (const SoundSnapshot::Change& change : one->changes) {
      now[change.group] = bendOf(change.group);
    }
  }
  _before = std::move(now);
  _snapshot = snapshot;
  _seconds = seconds;
  _passed = 0;
}

SoundMixer::Bend SoundMixer::bendBy(const SoundSnapshot* snapshot, const SoundGroup* group) {
  if (!snapshot) return {};
  for (const SoundSnapshot::Change& change : snapshot->changes) {
    if (change.group == group) return {change.volume, change.pitch, change.treble};
  }
  return {};
}

SoundMixer::Bend SoundMixer::bendOf(const SoundGroup* group) const {
  const auto before = _before.find(group);
  if (before == _before.end()) return {};  // no snapshot has touched it
  const Bend after = bendBy(_snapshot, group);
  const float part = _passed < _seconds ? _passed / _seconds : 1;
  // Were it a mix of decibels, both of two pieces would be silent in the middle of a cross-fade.
  return {decibelsOf(glm::mix(gainOf(before->second.volume), gainOf(after.volume), part)),
          glm::mix(before->second.pitch, after.pitch, part),
          glm::mix(before->second.treble, after.treble, part)};
}

void SoundMixer::add(SoundSource& source) {
  std::erase(_playing, Ref<SoundSource>(&source));
  _playing.emplace_back(&source);
}

bool SoundMixer::isCrowded(const SoundClip& clip) const {
  constexpr float justNow = 0.05f;
  return std::ranges::count_if(_playing, [&](const auto& source) {
           return source && source->isPlaying() && source->clip() == &clip &&
                  source->seconds() < justNow;
         }) >= 2;
}

// Others get softer quickly and louder slowly, so that nothing swells between two syllables.
void SoundMixer::hush(float time) {
  constexpr float down = 80, up = 7;  // decibels a second
  std::map<const SoundGroup*, float> asked;
  for (const auto& source : _playing) {
    const SoundGroup* group = source->group();
    if (group && group->hushes) asked[group->hushes] = group->hushesBy;
  }
  for (const auto& [group, decibels] : asked) _hushed.try_emplace(group, 0.0f);
  for (auto& [group, now] : _hushed) {
    const auto wanted = asked.find(group);
    const float most = wanted == asked.end() ? 0 : wanted->second;
    now = now < most ? std::min(most, now + down * time) : std::max(most, now - up * time);
  }
}

void SoundMixer::frame(SoundDevice& device, float time) {
  _passed += time;
  std::erase_if(_playing, [](const auto& source) { return !source || !source->isPlaying(); });
  hush(time);
  std::vector<Ref<SoundSource>> ranked(_playing.rbegin(), _playing.rend());
  std::stable_sort(ranked.begin(), ranked.end(),
                   [](const auto& a, const auto& b) { return a->priority() < b->priority(); });
  // Those that yield go first, which frees their voices for the others.
  const std::size_t heard = std::min<std::size_t>(device.voiceCount(), ranked.size());
  for (std::size_t i = heard; i < ranked.size(); ++i) ranked[i]->goOnUnheard(device, time);
  for (std::size_t i = 0; i < heard; ++i) {
    ranked[i]->goOnHeard(device, toneOf(ranked[i]->group()));
  }
}

}  // namespace engine
