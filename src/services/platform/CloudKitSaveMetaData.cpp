#include "services/platform/CloudKitSaveMetaData.h"

#include <stdexcept>
#include <vector>

namespace N_platform {
namespace {

// File times count from there.
constexpr std::chrono::sys_days firstDay{std::chrono::year(1601) / 1 / 1};

}  // namespace

std::string CloudKitSaveMetaData::Serialize() const {
  std::string text;
  for (const std::string& part : {std::string(HeaderString), SaveName,
                                  std::to_string((SaveTimeUTC - firstDay).count()), OriginDevice}) {
    text += part + DelineationCharacter;
  }
  return text;
}

void CloudKitSaveMetaData::Deserialize(const std::string& input) {
  std::vector<std::string> parts(1);
  for (const char letter : input) {
    if (letter == DelineationCharacter) {
      parts.emplace_back();
    } else {
      parts.back() += letter;
    }
  }
  if (parts.size() < 4) throw std::invalid_argument("this tells of no save: " + input);
  SaveTimeUTC = firstDay + engine::Ticks(std::stoll(parts[2]));
  SaveName = parts[1];
  OriginDevice = parts[3];
}

}  // namespace N_platform
