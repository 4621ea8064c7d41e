#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Content.h"
#include "engine/data/OrderedMap.h"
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

  // What assets written in place are named after: the asset that is read now (none in a scene or
  // template), and the part of it.
  std::string owner;
  std::string_view part;

  // Sets `slot` once everything around it is built. Without a path: to the holder itself.
  using Resolve = void (*)(void* slot, SceneObject& target, const Value& where);
  void refer(const Value& path, void* slot, Resolve resolve);

  // Runs a type's own checks once everything is built.
  void checkLater(const Type& type, void* object, const Value& where);

  // References first, then checks. What was written in place then belongs to the content.
  void resolveAll();

  // Reads one field of the outermost object. What an earlier reading of the same field has still
  // to resolve is dropped, since its places may be gone.
  void readField(const ValueKind& kind, const Value& from, void* field);

  // An asset that is written where it is used. It belongs to no object, since it outlives the scene
  // that it stands in.
  const Asset& readInPlace(const Value& from, const Type& family);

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
  struct InPlace {
    std::unique_ptr<Asset> asset;
    std::string name;
  };
  std::string nameInPlace(const Value& from, const Type& type);

  const void* _field = nullptr;  // the outermost one being read
  std::vector<Reference> _references;
  std::vector<Check> _checks;
  OrderedMap<const void*, InPlace> _inPlace;  // by the id of their place
  std::map<std::string, int> _namesInPlace;   // how often each is taken
};

// The object at a path such as "Pivot", "../Bow" or "/Stage/Curtain"; none when there is none.
SceneObject* findByPath(std::string_view path, SceneObject& from, const SceneScope& scope);

}  // namespace engine
