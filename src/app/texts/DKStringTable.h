#pragma once

#include "app/texts/StringTable.h"

namespace N_game {

// The texts as this player wants them: without effects when those are off, and without spiders for
// those who fear them. Ids may be written with capitals.
class DKStringTable : public StringTable {
 public:
  static bool containsEntryForId(E_StringTable table, const std::string& id);
  static std::string getEntry(E_StringTable table, const std::string& id);
};

// Most of what screens and panels say.
inline std::string sceneText(const std::string& id) {
  return DKStringTable::getEntry(E_StringTable::Scene, id);
}

}  // namespace N_game
