#include <fstream>
#include <regex>
#include <sstream>

#include "TestBed.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundStream.h"

using namespace engine;

namespace {

// Its loops go through plain arrays: tests aren't optimized, and these are two hundred million
// samples.
struct Recording {
  std::string name;
  bool isMusic = false;
  int rate = 0;
  int channels = 1;
  std::vector<float> samples;  // of all channels, one after the other
  float peak = 0;

  // A filter of two poles and two zeros, as the loudness standard has it.
  struct Filter {
    double b0, b1, b2, a1, a2;
  };
  void pass(const Filter& f) {
    float* const all = samples.data();
    const std::size_t count = samples.size();
    for (int channel = 0; channel < channels; ++channel) {
      double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
      for (std::size_t i = channel; i < count; i += channels) {
        const double x = all[i];
        const double y = f.b0 * x + f.b1 * x1 + f.b2 * x2 - f.a1 * y1 - f.a2 * y2;
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        all[i] = static_cast<float>(y);
      }
    }
  }

  // Low notes count for less to the ear.
  void weigh() {
    const double k = std::tan(3.14159265 * 60 / rate), q = 1 / (1 + 2 * k + k * k);
    pass({q, -2 * q, q, 2 * (k * k - 1) * q, (1 - 2 * k + k * k) * q});
  }

  // The largest step from one sample to the next, just there.
  float jumpNear(float seconds) const {
    const auto middle = static_cast<std::size_t>(seconds * static_cast<float>(rate)) * channels;
    float most = 0;
    for (std::size_t i = middle - 8 * channels; i < middle + 8 * channels; ++i) {
      most = std::max(most, std::abs(samples[i] - samples[i - channels]));
    }
    return most;
  }

  // The loudest stretch of that many seconds, in decibels below full scale.
  float loudest(float seconds) const {
    const std::size_t size = std::min(
        samples.size(), static_cast<std::size_t>(seconds * static_cast<float>(rate)) * channels);
    const float* const all = samples.data();
    const std::size_t count = samples.size();
    double power = 0, most = 0;
    for (std::size_t i = 0; i < count; ++i) {
      power += all[i] * all[i];
      if (i >= size) power -= all[i - size] * all[i - size];
      if (i + 1 >= size && power > most) most = power;
    }
    return static_cast<float>(10 * std::log10(most / static_cast<double>(size) * channels));
  }
};

Recording listenTo(const SoundClip& clip) {
  Recording heard{clip.name(), clip.isStreamed()};
  std::vector<std::int16_t> values;
  if (const auto stream = heard.isMusic ? clip.stream() : nullptr) {
    heard.rate = stream->rate();
    heard.channels = stream->channels();
    // Ten seconds before the seam and ten after it, where some pieces rest; then twenty more.
    values.resize(static_cast<std::size_t>(40 * heard.rate) * heard.channels);
    const std::span<std::int16_t> all = values;
    stream->seek(clip.length() - 10);
    stream->read(all.first(all.size() / 2), true);
    stream->seek(clip.length() / 4);
    stream->read(all.last(all.size() / 2), true);
  } else {
    SoundClip::Samples samples = clip.samples();
    heard.rate = samples.rate;
    heard.channels = samples.channels;
    values = std::move(samples.values);
  }
  heard.samples.resize(values.size());
  float* sample = heard.samples.data();
  const std::int16_t* const end = values.data() + values.size();
  for (const std::int16_t* value = values.data(); value != end; ++value) {
    *sample = static_cast<float>(*value) / 32768;
    heard.peak = std::max(heard.peak, std::abs(*sample++));
  }
  return heard;
}

// "board/peg-12" and "board/peg-1" are of one kind, as are all takes of a sound.
std::string kindOf(const std::string& name) {
  return std::regex_replace(name, std::regex("[-~][0-9]+$"), "");
}

}  // namespace

TEST(SoundContent, IsEvenlyLoudWithoutClippingOrSeams) {
  const TestBed bed(CONTENT_FOLDER);
  std::map<std::string, std::pair<float, float>> kinds;  // the softest and the loudest
  for (const SoundClip* clip : bed.content.all<SoundClip>()) {
    Recording heard = listenTo(*clip);
    ASSERT_FALSE(heard.samples.empty()) << heard.name;
    EXPECT_LT(heard.peak, 0.98f) << heard.name << " clips";

    if (heard.isMusic) {
      EXPECT_LT(heard.jumpNear(10), 0.06f) << heard.name << " has a seam";
    }
    heard.weigh();
    const float loudness = heard.loudest(heard.isMusic ? 20 : 0.2f);
    if (heard.isMusic) {
      EXPECT_TRUE(loudness > -25 && loudness < -16) << heard.name << " " << loudness;
    } else {
      EXPECT_TRUE(loudness > -33 && loudness < -12) << heard.name << " " << loudness;
    }
    auto& kind = kinds.try_emplace(kindOf(heard.name), loudness, loudness).first->second;
    kind = {std::min(kind.first, loudness), std::max(kind.second, loudness)};
  }
  for (const auto& [name, kind] : kinds) EXPECT_LT(kind.second - kind.first, 4) << name;
}

TEST(SoundContent, IsAllPlayed) {
  const TestBed bed(CONTENT_FOLDER);
  std::string all;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(CONTENT_FOLDER)) {
    if (entry.path().extension() != ".json") continue;
    std::ostringstream text;
    text << std::ifstream(entry.path()).rdbuf();
    all += text.str();
  }
  for (const SoundClip* clip : bed.content.all<SoundClip>()) {
    const std::string name = clip->name().substr(0, clip->name().find('~'));  // not its takes
    EXPECT_NE(all.find('"' + name + '"'), std::string::npos) << name;
  }
}
