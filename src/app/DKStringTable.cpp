#include "app/DKStringTable.h"

namespace N_game {
namespace {

std::string lowered(std::string id) {
  for (char& letter : id) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return id;
}

}  // namespace

bool DKStringTable::containsEntryForId(E_StringTable table, const std::string& id) {
  return StringTable::containsEntryForId(table, lowered(id));
}

std::string DKStringTable::getEntry(E_StringTable table, const std::string& id) {
  const std::string key = lowered(id);
  std::string text = StringTable::getEntry(table, key);
  return text == key ? id : text;
}

}  // namespace N_game
