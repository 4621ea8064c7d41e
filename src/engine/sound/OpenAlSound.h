#pragma once

#include <AL/alc.h>

#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/sound/SoundDevice.h"

namespace engine {

class SoundStream;

// The machine's loudspeakers.
class OpenAlSound : public SoundDevice {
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

 protected:
  OpenAlSound(ALCdevice* device, ALCcontext* context);
  ALCdevice* device() const { return _device; }
  bool readAhead();       // a little of every stream; false when all are far enough
  void fade(float time);  // those that were stopped

 private:
  // What a streamed clip will sound like in the next seconds.
  struct Ahead {
    std::unique_ptr<SoundStream> stream;
    std::vector<unsigned> free;
    std::vector<unsigned> all;
    float begin = 0;  // of the oldest one that waits or plays, in seconds of the clip
    bool loops = false;
    bool isRead = false;  // to its end
  };
  struct Speaker {  // one of the device's own sources
    unsigned source = 0;
    unsigned filter = 0;
    Voice voice = 0;
    float treble = 1;
    std::optional<float> fade;     // once it is stopped: the seconds until it is silent
    std::unique_ptr<Ahead> ahead;  // none when its clip is in memory as a whole; see _streams
  };
  const Speaker* speakerOf(Voice voice) const;
  Speaker* speakerOf(Voice voice);
  Speaker* freeSpeaker();
  unsigned bufferOf(const SoundClip& clip);
  void dull(Speaker& speaker, float treble);

  bool isBusy(const Speaker& speaker) const;
  void empty(Speaker& speaker);
  static void clear(Speaker& speaker);  // the caller holds _streams
  static std::unique_ptr<Ahead> lookAhead(const SoundClip& clip, const VoiceTone& tone, float from);
  void keepPlaying(const std::stop_token& stopped);
  static void takeBack(Speaker& speaker);
  static bool readOn(Speaker& speaker);

  ALCdevice* _device;
  ALCcontext* _context;
  std::vector<Speaker> _speakers;
  std::map<const SoundClip*, unsigned> _buffers;
  Voice _lastVoice = 0;

  // Streams are read beside the game, so that music plays on while a frame takes long, and what
  // was stopped fades meanwhile. Hold this to read or change a speaker's `ahead` or `fade`.
  mutable std::mutex _streams;
  std::jthread _reader;
};

}  // namespace engine
