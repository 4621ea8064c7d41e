#pragma once

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/sound/OpenAlSound.h"

namespace engine {

// Saves what would be heard, at the game's pace and not the clock's, for developers to listen to
// and to measure. Beside the WAV, a diary tells which clips began, ended or changed their loudness.
class SoundRecorder final : public OpenAlSound {
 public:
  explicit SoundRecorder(const std::filesystem::path& file);
  ~SoundRecorder() override;

  Voice play(const SoundClip& clip, const VoiceTone& tone, float fromSeconds) override;
  void change(Voice voice, const VoiceTone& tone) override;
  void stop(Voice voice) override;

 private:
  struct Heard {
    std::string name;
    float decibels = 0;  // as last told
  };
  SoundRecorder(const std::filesystem::path& file, ALCdevice* device);
  void advance(float time) override;
  void writeHead();
  void tell(char what, const Heard& heard);

  std::ofstream _recording;
  std::ofstream _diary;
  std::map<Voice, Heard> _heard;
  std::uint32_t _frames = 0;  // recorded
  double _time = 0;
};

}  // namespace engine
