#pragma once

#include <string>
#include <vector>

#include "engine/data/Content.h"
#include "engine/data/Value.h"

namespace engine {

class SceneObject;
class Type;
struct ValueKind;

// Where paths that begin with "/" start: the top of a template, or all top objects of a scene.
struct SceneScope {
  SceneObject* top = nullptr;
  std::vector<SceneObject*> tops;
};

// Carries what a value needs to be read: the content around it and, in a scene or template, the
// object that holds it.
class Reader {
 public:
  explicit Reader(const Content& content) : content(content) {}

  const Content& content;

  // The scene object whose component is read now. None while an asset is read.
  SceneObject* holder = nullptr;
  const SceneScope* scope = nullptr;

  // Sets `slot` once everything around it is built. Without a path: to the holder itself.
  using Resolve = void (*)(void* slot, SceneObject& target, const Value& where);
  void refer(const Value& path, void* slot, Resolve resolve);

  // Runs a type's own checks once everything is built.
  void checkLater(const Type& type, void* object, const Value& where);

  void resolveAll();  // references first, then checks

  // Reads one field of the outermost object. What an earlier reading of the same field has still
  // to resolve is dropped, since its places may be gone.
  void readField(const ValueKind& kind, const Value& from, void* field);

 private:
  struct Reference {
    Value path;
    void* slot;
    Resolve resolve;
    SceneObject* holder;
    const SceneScope* scope;
    const void* field;
  };
  struct Check {
    const Type* type;
    void* object;
    Value where;
    const void* field;
  };
  const void* _field = nullptr;  // the outermost one being read
  std::vector<Reference> _references;
  std::vector<Check> _checks;
};

// The object at a path such as "Pivot", "../Bow" or "/Stage/Curtain"; none when there is none.
SceneObject* findByPath(std::string_view path, SceneObject& from, const SceneScope& scope);

}  // namespace engine
