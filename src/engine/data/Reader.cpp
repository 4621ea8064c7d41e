#include "engine/data/Reader.h"

#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"

namespace engine {

void Reader::refer(const Value& path, void* slot, Resolve resolve) {
  if (!holder) path.fail("only scenes and templates can refer to an object");
  _references.push_back({path, slot, resolve, holder, scope, _field});
}

void Reader::checkLater(const Type& type, void* object, const Value& where) {
  for (const Type* step = &type; step; step = step->base) {
    if (step->checks.empty()) continue;
    _checks.push_back({step, type.as(*step, object), where, _field});
  }
}

void Reader::readField(const ValueKind& kind, const Value& from, void* field) {
  if (_field) return kind.read(from, field, *this);
  std::erase_if(_references, [&](const Reference& r) { return r.field == field; });
  std::erase_if(_checks, [&](const Check& c) { return c.field == field; });
  _field = field;
  kind.read(from, field, *this);
  _field = nullptr;
}

const Asset& Reader::readInPlace(const Value& from, const Type& family) {
  if (const Asset* known = content.findInPlace(from)) return *known;
  if (const InPlace* known = _inPlace.find(from.id())) return *known->asset;
  const Type& type = Type::chosen(from, family);
  void* object = type.make();
  std::unique_ptr<Asset> asset(static_cast<Asset*>(type.as(typeOf<Asset>(), object)));
  std::string name = nameInPlace(from, type);

  SceneObject* const outerHolder = std::exchange(holder, nullptr);
  const std::string outerOwner = std::exchange(owner, name);
  const std::string_view outerPart = std::exchange(part, "");
  const void* const outerField = std::exchange(_field, object);
  type.read(from.at(0), object, *this);
  holder = outerHolder;
  owner = outerOwner;
  part = outerPart;
  _field = outerField;
  return *(_inPlace[from.id()] = {std::move(asset), std::move(name)}).asset;
}

// "PegDefinition/Bell/ActorPerformHit/PlaySoundAction", then "...-2"
std::string Reader::nameInPlace(const Value& from, const Type& type) {
  std::string name = owner;
  if (owner.empty()) name = from.file().substr(0, from.file().rfind('.')) + "/" + holder->name();
  if (!part.empty()) name += "/" + std::string(part);
  name += "/" + type.name;
  const int count = ++_namesInPlace[name];
  return count == 1 ? name : name + "-" + std::to_string(count);
}

void Reader::resolveAll() {
  for (const Reference& reference : _references) {
    SceneObject* target = reference.holder;
    if (reference.path) {
      const std::string_view path = reference.path.asText();
      target = findByPath(path, *reference.holder, *reference.scope);
      if (!target) {
        reference.path.fail("there is no object \"" + std::string(path) + "\" from \"" +
                            reference.holder->name() + "\"");
      }
    }
    reference.resolve(reference.slot, *target, reference.path);
  }
  _references.clear();
  for (const Check& check : _checks) {
    for (const auto& run : check.type->checks) run(check.object, check.where);
  }
  _checks.clear();
  for (auto& [place, made] : _inPlace) {
    content.addInPlace(place, std::move(made.asset), std::move(made.name));
  }
  _inPlace.clear();
}

SceneObject* findByPath(std::string_view path, SceneObject& from, const SceneScope& scope) {
  SceneObject* object = &from;
  if (path.starts_with('/')) {
    path.remove_prefix(1);
    object = scope.top;
    if (!object) {
      const std::string_view name = path.substr(0, path.find('/'));
      const auto top = std::find_if(scope.tops.begin(), scope.tops.end(),
                                    [&](const SceneObject* o) { return o->name() == name; });
      if (top == scope.tops.end()) return nullptr;
      object = *top;
      path.remove_prefix(std::min(path.size(), name.size() + 1));
    }
  }
  return object->findPath(path);
}

}  // namespace engine
