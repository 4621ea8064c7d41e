#include "app/texts/Language.h"

namespace N_application {
namespace {

struct Names {
  const char* shortName;
  const char* name;
  const char* storeCode;
};

constexpr Names names[] = {{"CN_S", "简体中文", "schinese"},
                           {"CN_T", "繁體中文", "tchinese"},
                           {"NL", "Nederlands", "dutch"},
                           {"EN", "English: US", "english"},
                           {"EN_AU", "English: Australia", "english_AU"},
                           {"EN_GB", "English: UK", "english_UK"},
                           {"FR_CA", "Français: Canada", "french_canadian"},
                           {"FR", "Français", "french"},
                           {"DE", "Deutsch", "german"},
                           {"IT", "Italiano", "italian"},
                           {"JA", "日本語", "japanese"},
                           {"KR", "한국어", "koreana"},
                           {"BR_P", "Português", "portuguese"},
                           {"RS", "Русский", "russian"},
                           {"ES", "Español", "spanish"},
                           {"TK", "Türkçe", "turkish"}};
static_assert(std::size(names) == static_cast<int>(E_AppLanguage::COUNT));

Names namesOf(E_AppLanguage language) {
  const auto place = static_cast<std::size_t>(language);
  return place < std::size(names) ? names[place] : Names{"UN", "Unknown", "Unknown"};
}

constexpr std::pair<std::string_view, E_AppLanguage> systemLanguages[] = {
    {"zh", E_AppLanguage::Chinese_Simplified},
    {"nl", E_AppLanguage::Dutch},
    {"fr", E_AppLanguage::French_France},
    {"de", E_AppLanguage::German},
    {"it", E_AppLanguage::Italian},
    {"ja", E_AppLanguage::Japanese},
    {"ko", E_AppLanguage::Korean},
    {"pt", E_AppLanguage::Portuguese},
    {"ru", E_AppLanguage::Russian},
    {"es", E_AppLanguage::Spanish},
    {"tr", E_AppLanguage::Turkish}};

}  // namespace

E_AppLanguage Language::GetAppLanguageForSystemLanguage(std::string_view systemLanguage) {
  // The system names the script, or a place where people write it.
  for (const char* traditional : {"zh_Hant", "zh_TW", "zh_HK", "zh_MO"}) {
    if (systemLanguage.starts_with(traditional)) return E_AppLanguage::Chinese_Traditional;
  }
  const std::string_view code = systemLanguage.substr(0, systemLanguage.find_first_of("_-."));
  for (const auto& [system, language] : systemLanguages) {
    if (system == code) return language;
  }
  return E_AppLanguage::English_American;
}

std::string Language::GetShortNameForLanguage(E_AppLanguage language) {
  return namesOf(language).shortName;
}
std::string Language::GetNameForLanguage(E_AppLanguage language) { return namesOf(language).name; }
std::string Language::GetSteamNameForLanguage(E_AppLanguage language) {
  return namesOf(language).storeCode;
}

bool Language::IsHyphenatedLanguage(E_AppLanguage language) {
  return language != E_AppLanguage::Chinese_Simplified &&
         language != E_AppLanguage::Chinese_Traditional && language != E_AppLanguage::Japanese &&
         language != E_AppLanguage::Korean;
}

bool Language::IsEnglish(E_AppLanguage language) {
  return language == E_AppLanguage::English_American ||
         language == E_AppLanguage::English_Australian ||
         language == E_AppLanguage::English_British;
}

}  // namespace N_application
