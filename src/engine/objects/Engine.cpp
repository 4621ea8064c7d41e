#include "engine/objects/Engine.h"

#include "engine/data/Content.h"
#include "engine/input/InputSource.h"
#include "engine/objects/RoutineRun.h"
#include "engine/objects/SceneReader.h"
#include "engine/objects/ScenesMade.h"
#include "engine/objects/Template.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"

namespace engine {
namespace {

Engine* theEngine = nullptr;

void logThrown(const Component& component) {
  std::string what = "unknown error";
  try {
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
  }
  log().exception(component.type().name + " on \"" + component.object().name() + "\": " + what);
}

// An exception in one component must not stop the others.
template <class Action>
void guarded(const Component& component, Action action) {
  try {
    action();
  } catch (...) {
    logThrown(component);
  }
}

std::vector<Ref<SceneObject>> refsTo(const std::vector<std::unique_ptr<SceneObject>>& objects) {
  std::vector<Ref<SceneObject>> refs;
  refs.reserve(objects.size());
  for (const auto& object : objects) refs.emplace_back(object.get());
  return refs;
}

}  // namespace

Engine::Engine(const Services& services, const Content& content)
    : _services(services), _content(content) {
  theEngine = this;
}

Engine::~Engine() {
  for (Component* component : findAll<Component>(true)) {
    if (component->_state.isCreated) guarded(*component, [&] { component->onQuit(); });
  }
  for (Scene& scene : _additional) destroyScene(scene);
  destroyScene(_active);
  destroyScene(_surviving);
  forgetGone();
  theEngine = nullptr;
}

Engine& Engine::current() { return *theEngine; }

// --- A frame

void Engine::frame() {
  _services.clock.nextFrame();
  const float time = _services.clock.frameTime();
  _time += time;
  ++_frameNumber;

  stepScenes();
  startNew();
  finishLoads();

  for (int i = 0; i < static_cast<int>(FrameOrder::Count); ++i) {
    const auto order = static_cast<FrameOrder>(i);
    startNew();
    runSteps(order, time);
    if (order == FrameOrder::Routines) runRoutines(Wait::For::Frame, time);
    runPlace<false>(_frames[i], time);
  }
  for (Place& place : _lateFrames) {
    startNew();
    runPlace<true>(place, time);
  }
  ++_frameEnds;
  runRoutines(Wait::For::EndOfFrame, time);
  endFrame();
}

void Engine::addStep(FrameOrder place, Delegate<float> step) { _steps.emplace_back(place, step); }

void Engine::runSteps(FrameOrder place, float time) {
  for (std::size_t i = 0; i < _steps.size(); ++i) {
    if (_steps[i].first == place) _steps[i].second(time);
  }
}

// A component may make new ones as it starts: they start in the same frame.
void Engine::startNew() {
  for (std::size_t i = 0; i < _toStart.size(); ++i) {
    Component* component = _toStart[i].get();
    if (!component) continue;
    component->_state.isWaitingToStart = false;
    if (!component->_state.isRunning || component->_state.isStarted) continue;
    component->_state.isStarted = component->_takesFrames = true;
    guarded(*component, [&] { component->onStart(); });
  }
  _toStart.clear();
}

template <bool isLate>
void Engine::runPlace(Place& place, float time) {
  if (!place.isSorted) {
    std::sort(place.components.begin(), place.components.end(),
              [](const Component* a, const Component* b) { return a->_number < b->_number; });
    place.isSorted = true;
  }
  // Components that are added during the walk get their first call in the next frame.
  const std::size_t count = place.components.size();
  std::size_t next = 0;
  while (next < count) {
    try {
      for (; next < count; ++next) {
        Component* component = place.components[next];
        if (!component->_takesFrames) continue;
        if constexpr (isLate) {
          component->onLateFrame(time);
        } else {
          component->onFrame(time);
        }
      }
    } catch (...) {
      logThrown(*place.components[next++]);
    }
  }
}

void Engine::enterFrames(Component& component) {
  const Type& type = *component._type;
  const auto join = [&](Place& place) {
    if (!place.components.empty() && place.components.back()->_number > component._number) {
      place.isSorted = false;
    }
    place.components.push_back(&component);
  };
  if (type.hasFrame && !component._state.isListed) {
    component._state.isListed = true;
    join(_frames[static_cast<int>(type.frameOrder)]);
  }
  if (type.hasLateFrame && !component._state.isListedLate) {
    component._state.isListedLate = true;
    join(_lateFrames[static_cast<int>(type.lateOrder)]);
  }
}

void Engine::endFrame() {
  // The last hooks may ask for more to be destroyed.
  std::vector<DelayedEnd> later;
  for (std::size_t i = 0; i < _ends.size(); ++i) {
    const DelayedEnd end = _ends[i];
    if (end.due > _time) {
      later.push_back(end);
    } else if (end.object) {
      destroy(*end.object);
    } else if (end.component) {
      destroy(*end.component);
    }
  }
  _ends = std::move(later);
  forgetGone();
}

void Engine::forgetGone() {
  if (_goneObjects.empty() && _goneComponents.empty()) return;
  const auto leave = [](std::vector<Place*> places, auto listed) {
    for (Place* place : places) {
      std::erase_if(place->components, [&](Component* component) {
        if (component->_state.isRunning) return false;
        listed(*component);
        return true;
      });
    }
  };
  std::vector<Place*> frames, lateFrames;
  for (Place& place : _frames) frames.push_back(&place);
  for (Place& place : _lateFrames) lateFrames.push_back(&place);
  leave(frames, [](Component& component) { component._state.isListed = false; });
  leave(lateFrames, [](Component& component) { component._state.isListedLate = false; });

  for (Component* gone : _goneComponents) {
    std::erase_if(gone->_object->_components, [&](const auto& c) { return c.get() == gone; });
  }
  _goneComponents.clear();
  _goneObjects.clear();
}

void Engine::giveUp(const std::string& why) {
  log().error(why + " The game ends.");
  _hasGivenUp = true;
  requestQuit();
}

void Engine::setFocus(bool hasFocus) {
  if (_hasFocus == hasFocus) return;
  _hasFocus = hasFocus;
  for (Component* component : findAll<Component>()) {
    if (component->_state.isRunning) guarded(*component, [&] { component->onFocus(hasFocus); });
  }
}

// --- Scenes

SceneLoadRef Engine::load(std::string_view scene) {
  auto load = std::make_shared<SceneLoad>(std::string(scene));
  _loads.push_back({load, true, nullptr});
  return load;
}

SceneLoadRef Engine::loadAlso(std::string_view scene) {
  auto load = std::make_shared<SceneLoad>(std::string(scene));
  _loads.push_back({load, false, nullptr});
  return load;
}

// One frame reads a file, a later one builds it.
void Engine::stepScenes() {
  if (_loads.empty()) return;
  PendingLoad& first = _loads.front();
  if (first.document) {
    PendingLoad pending = std::move(first);
    _loads.erase(_loads.begin());
    build(pending);
  }
  for (PendingLoad& pending : _loads) {
    if (pending.document) continue;
    try {
      pending.document = _content.readScene(pending.load->_name);
      pending.load->_progress = 0.5f;
    } catch (const std::exception& error) {
      log().error("scene \"" + pending.load->_name + "\" cannot be loaded: " + error.what());
      pending.load->_hasFailed = true;
      pending.load->_isDone = true;
    }
    break;
  }
  std::erase_if(_loads, [](const PendingLoad& pending) { return pending.load->_hasFailed; });
}

void Engine::build(PendingLoad& pending) {
  std::vector<std::unique_ptr<SceneObject>> tops;
  try {
    tops = SceneReader(_content).readScene(*pending.document);
  } catch (const std::exception& error) {
    log().error("scene \"" + pending.load->_name + "\" cannot be loaded: " + error.what());
    pending.load->_hasFailed = true;
    pending.load->_isDone = true;
    return;
  }
  Scene* scene = &_active;
  if (pending.isInPlace) {
    for (Scene& additional : _additional) destroyScene(additional);
    _additional.clear();
    destroyScene(_active);
    _active.name = pending.load->_name;
  } else {
    scene = &_additional.emplace_back(Scene{pending.load->_name, {}});
  }
  for (auto& top : tops) scene->roots.push_back(std::move(top));
  const std::vector<Ref<SceneObject>> made = refsTo(scene->roots);
  for (const Ref<SceneObject>& object : made) {
    if (object) enterScene(*object);
  }
  for (const Ref<SceneObject>& object : made) {
    if (object) wake(*object);
  }
  ++part<ScenesMade>().count;
  _builtLoads.push_back(pending.load);
}

void Engine::finishLoads() {
  for (const auto& load : _builtLoads) {
    load->_progress = 1;
    load->_isDone = true;
  }
  _builtLoads.clear();
}

void Engine::destroyScene(Scene& scene) {
  for (const Ref<SceneObject>& object : refsTo(scene.roots)) {
    if (object) destroy(*object);
  }
}

// --- Finding

SceneObject* Engine::findRoot(std::string_view name) const {
  for (const auto& root : _active.roots) {
    if (!root->_isDying && root->_name == name) return root.get();
  }
  return nullptr;
}

std::vector<SceneObject*> Engine::roots() const {
  std::vector<SceneObject*> found;
  const auto add = [&](const Scene& scene) {
    for (const auto& root : scene.roots) {
      if (!root->_isDying) found.push_back(root.get());
    }
  };
  add(_surviving);
  add(_active);
  for (const Scene& scene : _additional) add(scene);
  return found;
}

std::vector<SceneObject*> Engine::findAllByTag(std::string_view tag) const {
  std::vector<SceneObject*> found;
  const auto search = [&](const auto& self, SceneObject& object) -> void {
    if (!object._isActive || object._isDying) return;
    if (object._tag == tag) found.push_back(&object);
    for (const auto& child : object._children) self(self, *child);
  };
  for (SceneObject* root : roots()) search(search, *root);
  return found;
}

SceneObject* Engine::findByTag(std::string_view tag) const {
  const std::vector<SceneObject*> found = findAllByTag(tag);
  return found.empty() ? nullptr : found.front();
}

// --- Life of objects and components

SceneObject& Engine::instantiate(const Template& from, SceneObject* parent) {
  return place(SceneReader(_content).readTemplate(from), parent);
}

SceneObject& Engine::instantiate(const Template& from, const Vec3& position, const Quat& rotation,
                                 SceneObject* parent) {
  std::unique_ptr<SceneObject> object = SceneReader(_content).readTemplate(from);
  object->_position = position;
  object->_rotation = rotation;
  return place(std::move(object), parent);
}

std::vector<std::unique_ptr<SceneObject>>& Engine::listOf(SceneObject& object) {
  if (object._parent) return object._parent->_children;
  const auto holds = [&](const Scene& scene) {
    return std::any_of(scene.roots.begin(), scene.roots.end(),
                       [&](const auto& root) { return root.get() == &object; });
  };
  if (holds(_surviving)) return _surviving.roots;
  for (Scene& scene : _additional) {
    if (holds(scene)) return scene.roots;
  }
  return _active.roots;
}

SceneObject& Engine::place(std::unique_ptr<SceneObject> made, SceneObject* parent) {
  SceneObject& object = *made;
  object._parent = parent;
  (parent ? parent->_children : _active.roots).push_back(std::move(made));
  // It wakes when its parent does; below one that is being destroyed it never will.
  if (parent && (!parent->_isInScene || parent->_isDestroyed)) return object;
  enterScene(object);
  if (object.isActiveInScene()) {
    wake(object);
  } else {
    sleep(object);
  }
  return object;
}

void Engine::enterScene(SceneObject& object) {
  if (object._isInScene) return;
  object._isInScene = true;
  for (const auto& component : object._components) component->_number = ++_componentsMade;
  for (const auto& child : object._children) enterScene(*child);
}

void Engine::wake(SceneObject& object) {
  if (!object._isActive || object._isDestroyed) return;
  for (std::size_t i = 0; i < object._components.size(); ++i) {
    Component& component = *object._components[i];
    if (object.isActiveInScene()) create(component);
    updateRunning(component);
  }
  for (const Ref<SceneObject>& child : refsTo(object._children)) {
    if (child) wake(*child);
  }
}

void Engine::sleep(SceneObject& object) {
  for (std::size_t i = 0; i < object._components.size(); ++i) {
    Component& component = *object._components[i];
    if (!component._state.isCreated) continue;
    stopRoutinesOf(component);
    updateRunning(component);
  }
  for (const Ref<SceneObject>& child : refsTo(object._children)) {
    if (child) sleep(*child);
  }
}

void Engine::create(Component& component) {
  if (component._state.isCreated || component._state.isDying) return;
  component._state.isCreated = true;
  guarded(component, [&] { component.onCreated(); });
}

void Engine::updateRunning(Component& component) {
  Component::State& state = component._state;
  if (!state.isCreated || state.isDestroyed) return;
  const bool shouldRun = component._isEnabled && component._object->isActiveInScene() &&
                         (state.isRunning || !state.isDying);
  if (shouldRun == state.isRunning) return;
  state.isRunning = shouldRun;
  component._takesFrames = shouldRun && state.isStarted;
  if (!shouldRun) return guarded(component, [&] { component.onDisabled(); });

  guarded(component, [&] { component.onEnabled(); });
  if (!state.isRunning) return;
  if (!state.isStarted && !state.isWaitingToStart) {
    state.isWaitingToStart = true;
    _toStart.emplace_back(&component);
  }
  enterFrames(component);
}

void Engine::destroy(SceneObject& object) {
  if (object._isDestroyed) return;
  std::vector<SceneObject*> tree;
  const auto collect = [&](const auto& self, SceneObject& part) -> void {
    if (part._isDestroyed) return;
    part._isDying = part._isDestroyed = true;
    tree.push_back(&part);
    for (const auto& child : part._children) self(self, *child);
  };
  collect(collect, object);

  const auto forEach = [&](auto action) {
    for (SceneObject* part : tree) {
      for (std::size_t i = 0; i < part->_components.size(); ++i) action(*part->_components[i]);
    }
  };
  forEach([&](Component& component) {
    stopRoutinesOf(component);
    component._state.isDying = true;
    if (!component._state.isRunning) return;
    component._state.isRunning = component._takesFrames = false;
    guarded(component, [&] { component.onDisabled(); });
  });
  forEach([&](Component& component) {
    if (component._state.isDestroyed) return;
    component._state.isDestroyed = true;
    if (component._state.isCreated) guarded(component, [&] { component.onDestroyed(); });
  });
  forEach([](Component& component) { component.endLife(); });
  for (SceneObject* part : tree) part->endLife();

  auto& siblings = listOf(object);
  const auto place =
      std::find_if(siblings.begin(), siblings.end(), [&](auto& o) { return o.get() == &object; });
  _goneObjects.push_back(std::move(*place));
  siblings.erase(place);
  object._parent = nullptr;
}

void Engine::destroy(Component& component) {
  Component::State& state = component._state;
  if (state.isDestroyed) return;
  state.isDying = state.isDestroyed = true;
  stopRoutinesOf(component);
  if (state.isRunning) {
    state.isRunning = component._takesFrames = false;
    guarded(component, [&] { component.onDisabled(); });
  }
  if (state.isCreated) guarded(component, [&] { component.onDestroyed(); });
  component.endLife();
  _goneComponents.push_back(&component);
}

// --- Routines

RoutineId Engine::start(Component& owner, Routine routine) {
  const RoutineId id{++_routinesMade};
  if (owner._state.isDestroyed) return id;
  _routines.push_back(std::make_unique<RoutineRun>(
      RoutineRun{id.number, &owner, std::move(routine), {}, nullptr, 0, false, false}));
  RoutineRun& run = *_routines.back();
  run.innermost = run.routine.handle();
  run.innermost.promise().run = &run;
  resume(run);
  return id;
}

void Engine::resume(RoutineRun& run) {
  run.isInside = true;
  run.innermost.resume();
  run.isInside = false;
  if (!run.routine.handle().done()) return;
  run.isStopped = true;
  const std::exception_ptr error = run.routine.handle().promise().error;
  if (!error || !run.owner) return;
  guarded(*run.owner, [&] { std::rethrow_exception(error); });
}

void Engine::stop(RoutineId id) {
  for (const auto& run : _routines) {
    if (run->number == id.number) run->isStopped = true;
  }
}

void Engine::stopRoutinesOf(const Component& owner) {
  for (const auto& run : _routines) {
    if (run->owner == &owner) run->isStopped = true;
  }
}

bool Engine::isOver(RoutineRun& run, Wait::For place, float time) {
  Wait& wait = *run.wait;
  const bool isForEnd = wait.what == Wait::For::EndOfFrame;
  if (isForEnd != (place == Wait::For::EndOfFrame) || run.since >= countOf(wait.what)) return false;
  if (wait.what == Wait::For::Seconds) return (wait.seconds -= time) <= 0;
  return wait.what != Wait::For::Condition || wait.condition();
}

void Engine::runRoutines(Wait::For place, float time) {
  for (std::size_t i = 0; i < _routines.size(); ++i) {
    RoutineRun& run = *_routines[i];
    if (run.isStopped || run.isInside) continue;
    if (!run.owner) {
      run.isStopped = true;
      continue;
    }
    bool goesOn = false;
    guarded(*run.owner, [&] { goesOn = isOver(run, place, time); });
    if (goesOn && !run.isStopped) resume(run);
  }
  std::erase_if(_routines, [](const auto& run) { return run->isStopped && !run->isInside; });
}

}  // namespace engine
