#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include "TestBed.h"

using namespace engine;

namespace {

constexpr int componentCount = 2000;

class Counter : public Component {
 public:
  std::uint64_t sum = 0;

  [[gnu::noinline]] void onFrame(float) override { ++sum; }
};

class Listener : public Living {
 public:
  [[gnu::noinline]] virtual void hear(int number) { sum += number; }
  std::uint64_t sum = 0;
};

// The yardstick: the same objects, called in a bare loop.
void bareVirtualCalls(benchmark::State& state) {
  ContentFolder folder;
  TestBed bed(folder.path());
  std::vector<Component*> components;
  for (int i = 0; i < componentCount; ++i) {
    components.push_back(&SceneObject::make("Counter").add<Counter>());
  }
  for (auto _ : state) {
    for (Component* component : components) static_cast<Counter*>(component)->onFrame(0.016f);
  }
}
BENCHMARK(bareVirtualCalls);

void frameOfComponents(benchmark::State& state) {
  ContentFolder folder;
  TestBed bed(folder.path());
  for (int i = 0; i < componentCount; ++i) SceneObject::make("Counter").add<Counter>();
  for (auto _ : state) bed.engine->frame();
}
BENCHMARK(frameOfComponents);

void virtualCall(benchmark::State& state) {
  Listener listener;
  Listener* target = &listener;
  for (auto _ : state) {
    benchmark::DoNotOptimize(target);
    target->hear(1);
  }
}
BENCHMARK(virtualCall);

void delegateCall(benchmark::State& state) {
  Listener listener;
  auto call = Delegate<int>::to<&Listener::hear>(&listener);
  for (auto _ : state) {
    benchmark::DoNotOptimize(call);
    call(1);
  }
}
BENCHMARK(delegateCall);

void refRead(benchmark::State& state) {
  Listener listener;
  Ref<Listener> ref = &listener;
  for (auto _ : state) {
    benchmark::DoNotOptimize(ref);
    benchmark::DoNotOptimize(ref.get());
  }
}
BENCHMARK(refRead);

std::vector<std::string> contentTexts() {
  std::vector<std::string> texts;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(CONTENT_FOLDER)) {
    if (entry.path().extension() != ".json") continue;
    std::ifstream file(entry.path());
    texts.emplace_back(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
  }
  return texts;
}

// The yardstick for the next one: the same files, parsed and thrown away.
void parseContentAlone(benchmark::State& state) {
  for (auto _ : state) {
    for (const std::string& text : contentTexts()) {
      rapidjson::Document document;
      document.Parse(text.c_str());
      benchmark::DoNotOptimize(document.HasParseError());
    }
  }
}
BENCHMARK(parseContentAlone);

void readContent(benchmark::State& state) {
  for (auto _ : state) {
    Content content(CONTENT_FOLDER);
    content.load();
    for (const std::string& scene : content.sceneNames()) {
      benchmark::DoNotOptimize(content.readScene(scene));
    }
  }
}
BENCHMARK(readContent);

}  // namespace
