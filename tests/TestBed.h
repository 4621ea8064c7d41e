#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/data/Content.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundDevice.h"
#include "engine/system/Clock.h"
#include "engine/system/Display.h"
#include "engine/system/Files.h"
#include "engine/system/Log.h"
#include "engine/system/Machine.h"
#include "engine/system/Preferences.h"
#include "engine/system/Random.h"

// A content folder that lives as long as the test.
class ContentFolder {
 public:
  ContentFolder() {
    std::string path = (std::filesystem::temp_directory_path() / "duskbanner-XXXXXX").string();
    if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder");
    _path = path;
  }
  ~ContentFolder() { std::filesystem::remove_all(_path); }

  ContentFolder& add(const std::string& file, const std::string& text) {
    std::filesystem::create_directories((_path / file).parent_path());
    std::ofstream(_path / file) << text;
    return *this;
  }
  const std::filesystem::path& path() const { return _path; }

 private:
  std::filesystem::path _path;
};

// An engine with still services: nothing moves but by the test's own hand.
class TestBed {
 public:
  explicit TestBed(const std::filesystem::path& folder) : content(folder) {
    content.load();
    engine.emplace(
        engine::Services{clock, random, files, preferences, display, machine, hands, sound},
        content);
  }
  ~TestBed() { engine.reset(); }

  void frames(int count = 1) {
    for (int i = 0; i < count; ++i) {
      hands.nextFrame();
      engine->frame();
      sound.frame(clock.frameTime());
    }
  }

  // Loads in place of all others, to its end.
  void open(const std::string& scene) {
    const engine::SceneLoadRef load = engine->load(scene);
    for (int i = 0; i < 10 && !load->isDone(); ++i) frames();
    ASSERT_TRUE(load->isDone() && !load->hasFailed()) << testing::PrintToString(messages);
  }

  engine::StillClock clock;
  engine::RealRandom random{7};
  engine::StillFiles files;
  engine::Preferences preferences{files};
  engine::StillDisplay display;
  engine::StillMachine machine;
  engine::ScriptedHands hands;
  engine::SilentSound sound;
  engine::Content content;
  std::optional<engine::Engine> engine;
  std::vector<std::string> messages;  // all that was logged

 private:
  // Takes what is logged, also when the content has a mistake and there will be no bed.
  struct Ear {
    explicit Ear(std::vector<std::string>& messages)
        : number(engine::log().addListener([&messages](const engine::LogMessage& message) {
            messages.push_back(message.text);
          })) {
      engine::log().setPrinting(false);
    }
    ~Ear() {
      engine::log().removeListener(number);
      engine::log().setPrinting(true);
    }
    int number;
  } _ear{messages};
};
