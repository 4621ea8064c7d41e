#include "TestBed.h"
#include "app/texts/Language.h"
#include "app/texts/StringTableSerializer.h"

using namespace N_game;

// What they lack, "tools/untranslated" tells.
TEST(Translations, CanBeRead) {
  const TestBed bed(CONTENT_FOLDER);
  for (int i = 0; i < static_cast<int>(E_AppLanguage::COUNT); ++i) {
    for (const auto table : {E_StringTable::Game, E_StringTable::Dialog, E_StringTable::Scene}) {
      StringTableSerializer::loadStringTable(
          StringTableSerializer::GetStringTableResourcesPath(static_cast<E_AppLanguage>(i), table));
    }
  }
  EXPECT_THAT(bed.messages, testing::IsEmpty());
}
