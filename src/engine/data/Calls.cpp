#include "engine/data/Calls.h"

#include "engine/objects/SceneObject.h"

namespace engine {
namespace {

// The object itself, or its first component of that type, seen as the base that has the method.
// Null when the object has no such component.
void* findTarget(SceneObject& object, const Type& type, const Type& owner) {
  if (&type == &typeOf<SceneObject>()) return &object;
  for (const auto& component : object.components()) {
    if (!component->lifeKey().isAlive()) continue;
    if (component->type().isA(type)) return component->type().as(owner, component->whole());
  }
  return nullptr;
}

}  // namespace

void AuthoredCall::read(const Value& from, const ValueKind* given, Reader& reader) {
  for (std::size_t i = 0; i < from.size(); ++i) {
    const std::string_view key = from.keyAt(i);
    if (key != "do" && key != "with" && key != "to" && key != "at") {
      from.at(i).fail("a call has no \"" + std::string(key) + "\"");
    }
  }
  const Value what = from.find("do");
  if (!what) from.fail("a call needs \"do\": \"Component.method\"");
  const std::string_view name = what.asText();
  const std::size_t dot = name.rfind('.');
  if (dot == std::string_view::npos) what.fail("expected \"Component.method\"");
  _type = &Type::named(name.substr(0, dot), what);
  const Type::Found found = _type->findMethod(name.substr(dot + 1));
  if (!found.method) what.fail("there is no \"" + std::string(name) + "\"");
  _owner = found.owner;
  _method = found.method;

  if (const Value to = from.find("to")) _path = to.asText();

  const Value with = from.find("with");
  if (with && !_method->argument) with.fail("\"" + std::string(name) + "\" takes no argument");
  if (with) {
    std::shared_ptr<void> argument = _method->argument->make();
    _method->argument->read(with, argument.get(), reader);
    _argument = argument;
  } else if (_method->argument && _method->argument != given) {
    from.fail("\"" + std::string(name) + "\" needs an argument: \"with\"");
  }
}

void AuthoredCall::invoke(SceneObject& target, const void* given) const {
  void* object = findTarget(target, *_type, *_owner);
  if (object) _method->call(object, _method->pointer, _argument ? _argument.get() : given);
}

void CallList::read(const Value& from, const ValueKind* given, Reader& reader) {
  const bool isOne = from.kind() == Value::Kind::Object;
  _calls = std::vector<Bound>(isOne ? 1 : from.size());
  for (std::size_t i = 0; i < _calls.size(); ++i) {
    const Value call = isOne ? from : from.at(i);
    _calls[i].call.read(call, given, reader);
    reader.refer(call.find("to"), &_calls[i],
                 [](void* slot, SceneObject& target, const Value& where) {
                   Bound& bound = *static_cast<Bound*>(slot);
                   if (!findTarget(target, bound.call.type(), bound.call.type())) {
                     where.fail("\"" + target.name() + "\" has no " + bound.call.type().name);
                   }
                   bound.target = &target;
                 });
  }
}

void CallList::invoke(const void* given) const {
  for (std::size_t i = 0; i < _calls.size(); ++i) {
    if (SceneObject* target = _calls[i].target.get()) _calls[i].call.invoke(*target, given);
  }
}

}  // namespace engine
