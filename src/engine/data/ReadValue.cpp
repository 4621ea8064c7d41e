#include "engine/data/ReadValue.h"

#include "engine/data/Describe.h"

namespace engine {

void readValue(const Value& from, bool& out, Reader&) { out = from.asBool(); }
void readValue(const Value& from, float& out, Reader&) {
  out = static_cast<float>(from.asNumber());
}
void readValue(const Value& from, double& out, Reader&) { out = from.asNumber(); }
void readValue(const Value& from, std::string& out, Reader&) { out = from.asText(); }

void readValue(const Value& from, Vec2& out, Reader& reader) {
  std::array<float, 2> parts;
  readValue(from, parts, reader);
  out = {parts[0], parts[1]};
}

// Two numbers leave the depth as it is.
void readValue(const Value& from, Vec3& out, Reader&) {
  if (from.size() != 2 && from.size() != 3) from.fail("expected a list of 2 or 3 numbers");
  for (std::size_t i = 0; i < from.size(); ++i) {
    out[static_cast<int>(i)] = static_cast<float>(from.at(i).asNumber());
  }
}

void readValue(const Value& from, Color& out, Reader& reader) {
  out = reader.content.color(from.asText(), from);
}

// [[0, 0], [0.3, 1, "smooth"]]: time and value, and how it comes there.
void readValue(const Value& from, KeyedCurve& out, Reader&) {
  std::vector<KeyedCurve::Key> keys;
  for (std::size_t i = 0; i < from.size(); ++i) {
    const Value key = from.at(i);
    if (key.size() != 2 && key.size() != 3) key.fail("expected [time, value]");
    const float time = static_cast<float>(key.at(0).asNumber());
    if (i > 0 && time <= keys.back().time) key.fail("the times of a curve must rise");
    const Ease ease = key.size() == 3 ? easeNamed(key.at(2).asText()) : nullptr;
    if (key.size() == 3 && !ease) key.at(2).fail("expected one of " + easeNames());
    keys.push_back({time, static_cast<float>(key.at(1).asNumber()), ease});
  }
  out = KeyedCurve(std::move(keys));
}

std::int64_t readWhole(const Value& from, double least, double most) {
  const double number = from.asNumber();
  if (number != std::floor(number)) from.fail("expected a whole number");
  if (number < least || number > most) from.fail("the number is out of range");
  return static_cast<std::int64_t>(number);
}

std::int64_t readEnum(const Value& from, const EnumMembers& members) {
  const std::string_view name = from.asText();
  for (const auto& [member, value] : members) {
    if (member == name) return value;
  }
  from.fail(noMember(name, members));
}

void* readFamily(const Value& from, const Type& family, Reader& reader) {
  const Type& type = Type::chosen(from, family);
  std::unique_ptr<void, void (*)(void*)> object(type.make(), type.unmake);
  type.read(from.at(0), object.get(), reader);
  return type.as(family, object.release());
}

}  // namespace engine
