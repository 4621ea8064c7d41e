#pragma once

#include "app/texts/StringTableSerializer.h"

namespace N_application {

// The texts as they stand in their files. Looking one up never fails: an unknown id gives itself.
class StringTable {
 public:
  static void load(E_StringTable table, E_AppLanguage language = E_AppLanguage::English_American);
  static void unload(E_StringTable table);
  static void reset();  // forgets everything

  static bool containsEntryForId(E_StringTable table, const std::string& id);
  static std::string getEntry(E_StringTable table, const std::string& id);
};

}  // namespace N_application
