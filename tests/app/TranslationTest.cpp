#include <regex>

#include "TestBed.h"
#include "app/texts/Language.h"
#include "app/texts/StringTableSerializer.h"

using namespace N_game;

namespace {

// What every language keeps as it stands: colours, icons, keys, places for names, and figures.
std::multiset<std::string> fixedParts(const std::string& text) {
  static const std::regex part(R"(</?[a-z][^>]*>|##\w+##|\$\$\$\w{3}|\{\d\}|\d+)");
  return {std::sregex_token_iterator(text.begin(), text.end(), part), {}};
}

// British and Australian English hold only what is said otherwise there.
bool isWhole(E_AppLanguage language) {
  return language != E_AppLanguage::English_British &&
         language != E_AppLanguage::English_Australian;
}

}  // namespace

TEST(Translations, AreCompleteAndKeepKeysIconsAndFigures) {
  const TestBed bed(CONTENT_FOLDER);
  for (const E_StringTable table :
       {E_StringTable::Game, E_StringTable::Dialog, E_StringTable::Scene}) {
    const auto read = [&](E_AppLanguage language) {
      return StringTableSerializer::loadStringTable(
          StringTableSerializer::GetStringTableResourcesPath(language, table));
    };
    const Texts english = read(E_AppLanguage::English_American);
    for (int i = 0; i < static_cast<int>(E_AppLanguage::COUNT); ++i) {
      const auto language = static_cast<E_AppLanguage>(i);
      const std::string name = Language::GetShortNameForLanguage(language);
      const Texts texts = read(language);
      std::string lacking;
      for (const auto& [id, text] : english) {
        if (isWhole(language) && !texts.contains(id)) lacking += " " + id;
      }
      EXPECT_EQ(lacking, "") << "\"tools/untranslated " << name << "\" tells the English texts";
      for (const auto& [id, text] : texts) {
        const std::string where = name + ": " + id;
        const auto original = english.find(id);
        if (original == english.end()) {
          ADD_FAILURE() << where << " isn't a text of the game";
        } else {
          EXPECT_EQ(fixedParts(text), fixedParts(original->second)) << where;
        }
      }
    }
  }
}
