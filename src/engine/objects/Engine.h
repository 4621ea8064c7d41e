#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

struct RoutineRun;
class Clock;
class Content;
class Display;
class Files;
class InputSource;
class Machine;
class Preferences;
class Random;
class SoundDevice;

// What the engine is given. Each has a real and a still version.
struct Services {
  Clock& clock;
  Random& random;
  Files& files;
  Preferences& preferences;
  Display& display;
  Machine& machine;
  InputSource& input;
  SoundDevice& sound;
};

// A scene on its way. Done turns true when its objects have started, or when it has failed.
class SceneLoad {
 public:
  explicit SceneLoad(std::string name) : _name(std::move(name)) {}
  const std::string& name() const { return _name; }
  float progress() const { return _progress; }
  bool isDone() const { return _isDone; }
  bool hasFailed() const { return _hasFailed; }

 private:
  friend class Engine;
  std::string _name;
  float _progress = 0;
  bool _isDone = false;
  bool _hasFailed = false;
};
using SceneLoadRef = std::shared_ptr<const SceneLoad>;

// Runs the scenes: their objects' hooks, routines and ends, frame by frame. One at a time exists;
// the functions below reach it.
class Engine {
 public:
  Engine(const Services& services, const Content& content);
  ~Engine();  // quits: every object gets its last hooks

  static Engine& current();

  const Services& services() const { return _services; }
  const Content& content() const { return _content; }

  void frame();  // one frame, up to but without drawing

  void setFocus(bool hasFocus);
  bool hasFocus() const { return _hasFocus; }
  void requestQuit() { _wantsToQuit = true; }
  bool wantsToQuit() const { return _wantsToQuit; }

  // Ends the program because it can't go on. Whoever started it is told so by its exit code.
  void giveUp(const std::string& why);
  bool hasGivenUp() const { return _hasGivenUp; }

  // Scenes load over several frames, in the order asked for, never inside these calls. `load`
  // destroys every object that does not survive before it makes the new ones.
  SceneLoadRef load(std::string_view scene);
  SceneLoadRef loadAlso(std::string_view scene);

  // Makes a copy of a template. The hooks up to onEnabled have run when it returns. With a parent
  // the position is local to it.
  SceneObject& instantiate(const Template& from, SceneObject* parent = nullptr);
  SceneObject& instantiate(const Template& from, const Vec3& position, const Quat& rotation,
                           SceneObject* parent = nullptr);

  // Searches pass over objects that are about to go.
  SceneObject* findRoot(std::string_view name) const;  // in the active scene
  std::vector<SceneObject*> roots() const;             // of all scenes, surviving ones first
  SceneObject* findByTag(std::string_view tag) const;
  std::vector<SceneObject*> findAllByTag(std::string_view tag) const;
  template <class T>
  std::vector<T*> findAll(bool withInactive = false) const;

  // How many frames, or frame ends, there have been: what a wait counts by.
  std::uint64_t countOf(Wait::For what) const {
    return what == Wait::For::EndOfFrame ? _frameEnds : _frameNumber;
  }

  // Work of the engine itself, done every frame at that place, before the components there.
  void addStep(FrameOrder place, Delegate<float> step);

  // Something that a room keeps for the whole engine: made when first asked for, gone with it.
  template <class Part>
  Part& part();

 private:
  friend class Component;
  friend class SceneObject;
  friend class Template;

  struct Scene {
    std::string name;
    std::vector<std::unique_ptr<SceneObject>> roots;
  };
  struct PendingLoad {
    std::shared_ptr<SceneLoad> load;
    bool isInPlace;
    std::shared_ptr<const Document> document;
  };
  struct Place {  // the components that get one of the frame's calls
    std::vector<Component*> components;
    bool isSorted = true;
  };
  struct DelayedEnd {
    Ref<SceneObject> object;
    Ref<Component> component;
    double due;
  };

  void startNew();
  template <bool isLate>
  void runPlace(Place& place, float time);
  void runSteps(FrameOrder place, float time);

  // Scenes
  void stepScenes();
  void build(PendingLoad& pending);
  void finishLoads();
  void destroyScene(Scene& scene);

  // Routines
  RoutineId start(Component& owner, Routine routine);
  void stop(RoutineId id);
  void stopRoutinesOf(const Component& owner);
  void resume(RoutineRun& run);
  bool isOver(RoutineRun& run, Wait::For place, float time);
  void runRoutines(Wait::For place, float time);

  // Life of objects and components
  SceneObject& place(std::unique_ptr<SceneObject> object, SceneObject* parent);
  void enterScene(SceneObject& object);
  void wake(SceneObject& object);   // creates and enables all that is active
  void sleep(SceneObject& object);  // disables it
  void create(Component& component);
  void updateRunning(Component& component);
  void enterFrames(Component& component);
  void endFrame();
  void destroy(SceneObject& object);
  void destroy(Component& component);
  std::vector<std::unique_ptr<SceneObject>>& listOf(SceneObject& object);
  void forgetGone();

  Services _services;
  const Content& _content;
  bool _wantsToQuit = false;
  bool _hasGivenUp = false;
  bool _hasFocus = true;

  Scene _surviving;
  Scene _active;
  std::vector<Scene> _additional;
  std::vector<PendingLoad> _loads;
  std::vector<std::shared_ptr<SceneLoad>> _builtLoads;

  double _time = 0;  // of all frames together
  std::uint64_t _frameNumber = 0;
  std::uint64_t _frameEnds = 0;
  std::uint64_t _componentsMade = 0;
  std::vector<Ref<Component>> _toStart;
  std::array<Place, static_cast<int>(FrameOrder::Count)> _frames;
  std::array<Place, static_cast<int>(LateOrder::Count)> _lateFrames;
  std::vector<std::pair<FrameOrder, Delegate<float>>> _steps;
  std::vector<std::unique_ptr<Living>> _parts;

  std::vector<std::unique_ptr<RoutineRun>> _routines;
  std::uint64_t _routinesMade = 0;

  std::vector<DelayedEnd> _ends;
  // Destroyed, kept until no callback of theirs can still be running.
  std::vector<std::unique_ptr<SceneObject>> _goneObjects;
  std::vector<Component*> _goneComponents;
};

template <class T>
std::vector<T*> Engine::findAll(bool withInactive) const {
  std::vector<T*> found;
  for (SceneObject* root : roots()) root->gatherInChildren(withInactive, found);
  return found;
}

template <class Part>
Part& Engine::part() {
  for (const auto& part : _parts) {
    if (auto* found = dynamic_cast<Part*>(part.get())) return *found;
  }
  _parts.push_back(std::make_unique<Part>());
  return static_cast<Part&>(*_parts.back());
}

inline Engine& current() { return Engine::current(); }
inline const Services& services() { return Engine::current().services(); }

}  // namespace engine
