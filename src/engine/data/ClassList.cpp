#include "engine/data/ClassList.h"

#include <cstdio>
#include <set>
#include <stdexcept>

#include "engine/data/Describe.h"
#include "engine/data/Lowered.h"

namespace engine {

const std::string& nameOf(const Type& type) { return type.name; }

std::string tellNumber(double number) {
  char text[32];
  std::snprintf(text, sizeof text, "%g", number);
  return text;
}

std::string tellText(std::string_view text) { return "\"" + std::string(text) + "\""; }

std::string tellList(const std::vector<std::string>& values) {
  std::string told;
  for (const std::string& value : values) told += (told.empty() ? "" : ", ") + value;
  return "[" + told + "]";
}

std::string tellColor(const Color& color) {
  const auto part = [](float value) { return static_cast<int>(std::lround(value * 255)); };
  char text[16];
  std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", part(color.r), part(color.g), part(color.b),
                part(color.a));
  return tellText(std::string_view(text, color.a == 1 ? 7 : 9));
}

namespace {

// A new object of a type, which shows the values that fields have when content gives none.
class Sample {
 public:
  explicit Sample(const Type& type)
      : _object(type.make ? type.make() : nullptr, type.make ? type.unmake : [](void*) {}) {}
  void* get() const { return _object.get(); }

 private:
  std::unique_ptr<void, void (*)(void*)> _object;
};

std::string tellField(const Type& type, const Type& owner, const Type::Field& field, void* object) {
  const auto* start = static_cast<const std::byte*>(type.as(owner, object));
  return field.kind->tell(start + field.offset);
}

// The type and all its bases, the farthest base first.
std::vector<const Type*> line(const Type& type) {
  std::vector<const Type*> types;
  for (const Type* step = &type; step; step = step->base) types.insert(types.begin(), step);
  return types;
}

using Names = std::set<std::string>;

template <class List>
void addWrapped(std::string& text, const List& names) {
  std::size_t width = 100;
  for (const std::string& name : names) {
    if (width + name.size() > 98) {
      text += "\n ";
      width = 1;
    }
    text += " " + name;
    width += name.size() + 1;
  }
  text += "\n";
}

// Everything that can be asked for: what is registered, under that name, its bases, and what its
// fields take.
struct Known {
  std::map<std::string, const Type*> types;
  std::map<std::string, const EnumMembers*> enums;

  Known() {
    for (const Registration* entry = Registration::first(); entry; entry = entry->next()) {
      types.emplace(entry->name(), &entry->type());
      _registered.insert(&entry->type());
    }
    for (const Type* type : std::set(_registered)) addParts(*type);
  }

 private:
  void add(const Type& type) {
    if (_registered.contains(&type) || !types.emplace(type.name, &type).second) return;
    addParts(type);
  }
  void addParts(const Type& type) {
    if (type.base) add(*type.base);
    for (const Type::Field& field : type.fields) add(*field.kind);
    for (const Type::Method& method : type.methods) {
      if (method.argument) add(*method.argument);
    }
  }
  void add(const ValueKind& kind) {
    const ToldKind told = kind.kind();
    if (told.members) enums.emplace(told.name.substr(told.name.rfind(' ') + 1), told.members);
    if (told.type) add(*told.type);
  }

  std::set<const Type*> _registered;
};

std::string padded(std::string text, std::size_t width) {
  text.resize(std::max(text.size(), width) + 2, ' ');
  return text;
}

std::string tellFields(const Type& type) {
  std::size_t nameWidth = 0, kindWidth = 0;
  for (const Type* owner : line(type)) {
    for (const Type::Field& field : owner->fields) {
      nameWidth = std::max(nameWidth, field.name.size());
      kindWidth = std::max(kindWidth, field.kind->kind().name.size());
    }
  }
  std::string text;
  const Sample sample(type);
  for (const Type* owner : line(type)) {
    for (const Type::Field& field : owner->fields) {
      std::string start = field.isRequired ? "needed" : "";
      if (!field.isRequired && sample.get()) start = tellField(type, *owner, field, sample.get());
      text += "  " + padded(std::string(field.name), nameWidth) +
              padded(field.kind->kind().name, kindWidth) + start + "\n";
    }
  }
  return text;
}

std::string tellCalls(const Type& type) {
  std::string text;
  for (const Type* owner : line(type)) {
    for (const Type::Method& method : owner->methods) {
      text += "  " + std::string(method.name) + "(" +
              (method.argument ? method.argument->kind().name : "") + ")\n";
    }
  }
  return text.empty() ? "" : "calls\n" + text;
}

std::string tellType(const std::string& name, const Type& type, const Known& known) {
  std::string text = name;
  for (const Type* base = type.base; base; base = base->base) text += " : " + base->name;
  text += "\n" + tellFields(type) + tellCalls(type);
  Names derived;
  for (const auto& [otherName, other] : known.types) {
    if (other != &type && other->isA(type) && other->make) derived.insert(otherName);
  }
  if (derived.empty()) return text;
  text += "one of";
  addWrapped(text, derived);
  return text;
}

}  // namespace

std::string tellRecord(const Type& type, const void* record) {
  const Sample sample(type);
  if (!sample.get()) return "";
  std::string told;
  for (const Type* owner : line(type)) {
    for (const Type::Field& field : owner->fields) {
      const std::string value = tellField(type, *owner, field, const_cast<void*>(record));
      if (value == tellField(type, *owner, field, sample.get())) continue;
      told += (told.empty() ? " " : ", ") + tellText(field.name) + ": " + value;
    }
  }
  return told.empty() ? "{}" : "{" + told + " }";
}

std::string tellClasses() {
  const Known known;
  std::map<std::string, Names> families;
  for (const auto& [name, type] : known.types) {
    families[type->base ? type->base->name : "Records"].insert(name);
  }
  for (const auto& [name, members] : known.enums) families["Enumerations"].insert(name);
  std::string text;
  for (const auto& [family, names] : families) {
    text += family;
    addWrapped(text, names);
  }
  return text;
}

std::string tellClass(std::string_view name) {
  const Known known;
  const std::string key(name);
  if (const auto found = known.types.find(key); found != known.types.end()) {
    return tellType(key, *found->second, known);
  }
  if (const auto found = known.enums.find(key); found != known.enums.end()) {
    std::vector<std::string> members;
    for (const auto& [member, value] : *found->second) members.emplace_back(member);
    std::string text = key;
    addWrapped(text, members);
    return text;
  }
  Names alike;
  const auto addAlike = [&](const auto& all) {
    for (const auto& [other, value] : all) {
      if (lowered(other).find(lowered(name)) != std::string::npos) alike.insert(other);
    }
  };
  addAlike(known.types);
  addAlike(known.enums);
  if (alike.empty()) throw std::runtime_error("there is no class like \"" + key + "\"");
  if (alike.size() == 1) return tellClass(*alike.begin());
  std::string text = "There is no " + key + ", but";
  addWrapped(text, alike);
  return text;
}

}  // namespace engine
