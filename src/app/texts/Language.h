#pragma once

#include <string>
#include <string_view>

#include "app/texts/E_AppLanguage.h"

namespace N_application {

struct Language {
  // From the system's name for its language, such as "en_GB".
  static E_AppLanguage GetAppLanguageForSystemLanguage(std::string_view systemLanguage);

  static std::string GetShortNameForLanguage(E_AppLanguage language);  // its folder of texts
  static std::string GetNameForLanguage(E_AppLanguage language);       // as its speakers call it
  static std::string GetSteamNameForLanguage(E_AppLanguage language);  // as the store calls it
  static bool IsHyphenatedLanguage(E_AppLanguage language);
  static bool IsEnglish(E_AppLanguage language);  // any kind of it
};

}  // namespace N_application
