#include "app/texts/DKStringTable.h"

#include "app/Settings.h"

namespace N_game {
namespace {

std::string lowered(std::string id) {
  for (char& letter : id) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return id;
}

constexpr std::string_view effectTags[] = {"<w>",       "</w>",       "<j>",        "</j>",
                                           "<w=sassy>", "<w=little>", "<w=littler>"};

void replaceAll(std::string& text, std::string_view old, std::string_view with) {
  for (std::size_t at = 0; (at = text.find(old, at)) != std::string::npos; at += with.size()) {
    text.replace(at, old.size(), with);
  }
}

void adapt(std::string& text, const Settings& settings) {
  using enum Settings::E_Setting;
  if (!settings.getBoolValue(TextEffectsOn)) {
    for (std::string_view tag : effectTags) replaceAll(text, tag, "");
  }
  if (settings.getBoolValue(Arachnophobia)) {
    replaceAll(text, "<q=underground>", "<q=underground-phobia>");
  }
}

}  // namespace

bool DKStringTable::containsEntryForId(E_StringTable table, const std::string& id) {
  return StringTable::containsEntryForId(table, lowered(id));
}

std::string DKStringTable::getEntry(E_StringTable table, const std::string& id) {
  const std::string key = lowered(id);
  std::string text = StringTable::getEntry(table, key);
  if (const Settings* settings = Settings::singleton()) adapt(text, *settings);
  return text == key ? id : text;
}

}  // namespace N_game
