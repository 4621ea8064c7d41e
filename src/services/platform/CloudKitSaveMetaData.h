#pragma once

#include <string>

#include "engine/system/Clock.h"

namespace N_platform {

// What a Mac's cloud tells of a save: "METADATA,", its name, its time and its device, each with a
// comma behind it.
struct CloudKitSaveMetaData {
  static constexpr auto HeaderString = "METADATA";
  static constexpr char DelineationCharacter = ',';

  std::string Serialize() const;
  void Deserialize(const std::string& input);  // throws, and changes nothing, if it is another text

  std::string SaveName;
  engine::UtcTime SaveTimeUTC;
  std::string OriginDevice;
};

}  // namespace N_platform
