#include "app/texts/StringTable.h"

#include "run/definitions/GameParams.h"

namespace N_application {
namespace {

using Tables = std::array<std::optional<Texts>, static_cast<int>(E_StringTable::COUNT)>;
Tables tables;
Tables englishTables;  // help out where a translation has gaps

bool usesEnglish() { return N_game::GameParams::useEnglishFallbackStringTables(); }

bool isTranslated(E_StringTable table) {
  return table != E_StringTable::InputGlyphs && table != E_StringTable::UI;
}

const std::string* find(const Tables& from, E_StringTable table, const std::string& id) {
  const auto place = static_cast<std::size_t>(table);
  if (place >= from.size() || !from[place]) return nullptr;
  const auto found = from[place]->find(id);
  return found == from[place]->end() ? nullptr : &found->second;
}

const std::string* find(E_StringTable table, const std::string& id) {
  const std::string* text = find(tables, table, id);
  return text || !usesEnglish() ? text : find(englishTables, table, id);
}

}  // namespace

void StringTable::load(E_StringTable table, E_AppLanguage language) {
  const auto read = [table](E_AppLanguage from) {
    return StringTableSerializer::loadStringTable(
        StringTableSerializer::GetStringTableResourcesPath(from, table));
  };
  const auto place = static_cast<std::size_t>(table);
  tables.at(place) = read(language);
  if (usesEnglish() && isTranslated(table) && !englishTables[place]) {
    englishTables[place] = read(E_AppLanguage::English_American);
  }
}

void StringTable::unload(E_StringTable table) { tables.at(static_cast<int>(table)).reset(); }

void StringTable::reset() {
  tables = {};
  englishTables = {};
}

bool StringTable::containsEntryForId(E_StringTable table, const std::string& id) {
  return find(table, id);
}

std::string StringTable::getEntry(E_StringTable table, const std::string& id) {
  const std::string* text = find(table, id);
  return text ? *text : id;
}

}  // namespace N_application
