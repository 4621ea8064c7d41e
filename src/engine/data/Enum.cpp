#include "engine/data/Enum.h"

namespace engine {

EnumMembers readEnumSource(std::string_view source) {
  const auto trimmed = [](std::string_view text) {
    const auto first = text.find_first_not_of(" \t\n");
    if (first == std::string_view::npos) return std::string_view{};
    return text.substr(first, text.find_last_not_of(" \t\n") - first + 1);
  };

  EnumMembers members;
  std::int64_t next = 0;
  while (!source.empty()) {
    const auto comma = source.find(',');
    const std::string_view member = source.substr(0, comma);
    source = comma == std::string_view::npos ? "" : source.substr(comma + 1);
    const auto equals = member.find('=');
    if (equals != std::string_view::npos) {
      const std::string_view number = trimmed(member.substr(equals + 1));
      std::from_chars(number.data(), number.data() + number.size(), next);
    }
    const std::string_view name = trimmed(member.substr(0, equals));
    if (!name.empty()) members.emplace_back(name, next++);
  }
  return members;
}

std::string noMember(std::string_view name, const EnumMembers& members) {
  std::string text = "there is no \"" + std::string(name) + "\"; known are";
  for (const auto& [member, value] : members) text += " " + std::string(member);
  return text;
}

}  // namespace engine
