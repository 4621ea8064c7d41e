#pragma once

#include <memory>
#include <vector>

#include "engine/sound/SoundDevice.h"

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace engine {

// The machine's loudspeakers.
class OpenAlSound final : public SoundDevice {
 public:
  // Silence, and a line in the log, where there is nothing to play on.
  static std::unique_ptr<SoundDevice> open();
  ~OpenAlSound() override;

  Voice play(const SoundClip& clip, const VoiceTone& tone, float fromSeconds) override;
  void change(Voice voice, const VoiceTone& tone) override;
  void stop(Voice voice) override;
  bool isPlaying(Voice voice) const override;
  float secondsOf(Voice voice) const override;
  int voiceCount() const override { return static_cast<int>(_speakers.size()); }

 private:
  OpenAlSound(ALCdevice_struct* device, ALCcontext_struct* context);

  struct Speaker {  // one of the device's own sources
    unsigned source = 0;
    Voice voice = 0;
  };
  const Speaker* speakerOf(Voice voice) const;
  unsigned bufferOf(const SoundClip& clip);

  ALCdevice_struct* _device;
  ALCcontext_struct* _context;
  std::vector<Speaker> _speakers;
  std::map<const SoundClip*, unsigned> _buffers;
  Voice _lastVoice = 0;
};

}  // namespace engine
