#include "engine/data/Type.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/data/Describe.h"

namespace engine {
namespace {

const Registration* firstRegistration = nullptr;

}  // namespace

Registration::Registration(std::string_view name, const Type& (*type)())
    : _name(name), _type(type), _next(firstRegistration) {
  firstRegistration = this;
}

const Registration* Registration::first() { return firstRegistration; }

const Type* Type::find(std::string_view name) {
  static std::unordered_map<std::string_view, const Type*> known;
  if (const auto found = known.find(name); found != known.end()) return found->second;
  for (const Registration* entry = firstRegistration; entry; entry = entry->next()) {
    if (entry->name() == name) return known[entry->name()] = &entry->type();
  }
  return nullptr;
}

const Type& Type::named(std::string_view name, const Value& where) {
  const Type* type = find(name);
  if (!type) where.fail("there is no \"" + std::string(name) + "\"");
  return *type;
}

const Type& Type::chosen(const Value& from, const Type& family) {
  if (from.size() != 1) from.fail("expected one class: { \"" + family.name + "\": { ... } }");
  const Type& type = named(from.keyAt(0), from);
  if (!type.isA(family)) from.fail(type.name + " is no " + family.name);
  if (!type.make) from.fail(type.name + " is abstract");
  return type;
}

bool Type::isA(const Type& other) const {
  for (const Type* type = this; type; type = type->base) {
    if (type == &other) return true;
  }
  return false;
}

void* Type::as(const Type& ancestor, void* object) const {
  for (const Type* type = this; type != &ancestor; type = type->base) object = type->toBase(object);
  return object;
}

Type::Found Type::findField(std::string_view name) const {
  for (const Type* type = this; type; type = type->base) {
    for (const Field& field : type->fields) {
      if (field.name == name) return {type, &field, nullptr};
    }
  }
  return {};
}

Type::Found Type::findMethod(std::string_view name) const {
  for (const Type* type = this; type; type = type->base) {
    for (const Method& method : type->methods) {
      if (method.name == name) return {type, nullptr, &method};
    }
  }
  return {};
}

void Type::change(const Value& from, void* object, Reader& reader) const {
  for (std::size_t i = 0; i < from.size(); ++i) {
    const std::string_view key = from.keyAt(i);
    const Found found = findField(key);
    if (!found.field) {
      from.at(i).fail(name + " has no field \"" + std::string(key) + "\"");
    }
    auto* owner = static_cast<std::byte*>(as(*found.owner, object));
    reader.readField(*found.field->kind, from.at(i), owner + found.field->offset);
  }
}

void Type::read(const Value& from, void* object, Reader& reader) const {
  const std::string_view outer = reader.part;
  if (!namesWithin.empty()) {
    const Value part = from.find(namesWithin);
    reader.part = part.kind() == Value::Kind::Text ? part.asText() : "";
  }
  change(from, object, reader);
  reader.part = outer;
  for (const Type* type = this; type; type = type->base) {
    for (const Field& field : type->fields) {
      if (field.isRequired && !from.find(field.name)) {
        from.fail(name + " needs \"" + std::string(field.name) + "\"");
      }
    }
  }
  reader.checkLater(*this, object, from);
}

std::string fullName(const std::type_info& type) {
  char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
  std::string name = text ? text : type.name();
  std::free(text);
  constexpr std::string_view unnamed = "(anonymous namespace)::";
  const std::size_t local = name.rfind(unnamed);
  if (local != std::string::npos) name = name.substr(local + unnamed.size());
  while (name.starts_with("engine::") || name.starts_with("N_")) {
    name = name.substr(name.find("::") + 2);
  }
  return name;
}

std::string readableName(const std::type_info& type) {
  const std::string name = fullName(type);
  return name.substr(name.rfind(':') + 1);
}

}  // namespace engine
