#pragma once

#include <string>
#include <unordered_map>

#include "app/texts/E_AppLanguage.h"
#include "app/texts/E_StringTable.h"

namespace N_application {

using Texts = std::unordered_map<std::string, std::string>;  // by id

// Reads the files of texts. An entry is a line with its id, lines of text that are joined without
// a break, and a line that begins with ";". More lines with ";" are comments.
struct StringTableSerializer {
  static std::string GetStringTableResourcesPath(E_AppLanguage language, E_StringTable table);

  static Texts parse(std::string_view file);  // throws at a mistake

  // An error is logged and ends the reading; what was read so far stays.
  static Texts loadStringTable(const std::string& path);
};

}  // namespace N_application
