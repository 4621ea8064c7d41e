#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Life.h"
#include "engine/sound/VoiceTone.h"

namespace engine {

class SoundClip;
class SoundDevice;
class SoundGroup;
class SoundSnapshot;
class SoundSource;

// How loud every group is now, and which of the playing sources are heard when there are more of
// them than voices.
class SoundMixer {
 public:
  // The volume of the group that names this parameter, in decibels, in place of its authored one.
  void set(std::string_view parameter, float decibels);
  // Another balance, over so many seconds. None: as authored.
  void goTo(const SoundSnapshot* snapshot, float seconds);

  VoiceTone toneOf(const SoundGroup* group) const;  // all 1: as recorded

  void add(SoundSource& source);
  // Whether the clip has just begun twice: a third time would only be louder.
  bool isCrowded(const SoundClip& clip) const;
  void frame(SoundDevice& device, float time);

 private:
  struct Bend {  // of a group by snapshots
    float volume = 0;
    float pitch = 1;
    float treble = 0;
  };
  static Bend bendBy(const SoundSnapshot* snapshot, const SoundGroup* group);
  Bend bendOf(const SoundGroup* group) const;
  void hush(float time);

  std::map<std::string, float, std::less<>> _parameters;
  std::vector<Ref<SoundSource>> _playing;  // the newest last

  std::map<const SoundGroup*, float> _hushed;  // by so many decibels now

  const SoundSnapshot* _snapshot = nullptr;
  std::map<const SoundGroup*, Bend> _before;  // where each stood when that was asked for
  float _seconds = 0;                         // that it takes from there
  float _passed = 0;
};

}  // namespace engine
