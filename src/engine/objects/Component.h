#pragma once

#include <string_view>

#include "engine/data/Describe.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Routine.h"

namespace engine {

class SceneObject;

// A part of a scene object's behaviour. The engine calls its hooks:
//   onCreated    once, inside the call that makes the object, when all of it is built and wired;
//                an object that is made inactive gets it when it is first activated
//   onEnabled    each time the component and its object become active; the first after onCreated
//   onStart      once, later than the making call, before the first frame
//   onFrame      each frame, in the place that the type's describe names
//   onLateFrame  after all frame updates
//   onDisabled, onDestroyed
class Component : public Living {
 public:
  static void describe(Describe<Component>&);

  SceneObject& object() const { return *_object; }

  void setEnabled(bool isEnabled);
  bool isEnabled() const { return _isEnabled; }        // its own switch
  bool isRunning() const { return _state.isRunning; }  // enabled, on an active object

  void destroy();     // this component alone, at the end of the frame
  void destroyNow();  // safe inside its own callbacks: what runs finishes, nothing more is called

  // Runs at once up to its first wait, then once a frame. Ends with this component, or when its
  // object is deactivated.
  RoutineId start(Routine routine);
  void stop(RoutineId id);

  // Calls after that much frame time, by the same rules as a routine. stop() cancels it.
  RoutineId callLater(float seconds, Delegate<> call);

 protected:
  friend struct detail::Hooks;
  friend class Engine;
  friend class SceneObject;

  virtual void onCreated() {}
  virtual void onEnabled() {}
  virtual void onStart() {}
  virtual void onFrame(float) {}
  virtual void onLateFrame(float) {}
  virtual void onDisabled() {}
  virtual void onDestroyed() {}
  virtual void onQuit() {}
  virtual void onFocus(bool) {}

 private:
  struct State {
    bool isCreated : 1 = false;
    bool isRunning : 1 = false;
    bool isStarted : 1 = false;
    bool isWaitingToStart : 1 = false;
    bool isListed : 1 = false;  // in the engine's list for its place in the frame
    bool isListedLate : 1 = false;
    bool isDying : 1 = false;
    bool isDestroyed : 1 = false;
  };

  SceneObject* _object = nullptr;
  const Type* _type = nullptr;
  void* _whole = nullptr;     // this object as its own type
  std::uint64_t _number = 0;  // counts the components made, for a stable order
  State _state;
  bool _isEnabled = true;
  bool _takesFrames = false;  // running and started

 public:
  const Type& type() const { return *_type; }
  void* whole() const { return _whole; }
};

}  // namespace engine
