#include "app/texts/DKStringTable.h"

#include "app/Settings.h"
#include "app/texts/StringProcessor.h"
#include "engine/data/Lowered.h"

namespace N_game {
namespace {

constexpr std::string_view effectTags[] = {"<w>",       "</w>",       "<j>",        "</j>",
                                           "<w=sassy>", "<w=little>", "<w=littler>"};

void adapt(std::string& text, const Settings& settings) {
  using enum Settings::E_Setting;
  if (!settings.getBoolValue(TextEffectsOn)) {
    for (std::string_view tag : effectTags) text = StringProcessor::fill(std::move(text), "", tag);
  }
  if (settings.getBoolValue(Arachnophobia)) {
    text = StringProcessor::fill(std::move(text), "<q=underground-phobia>", "<q=underground>");
  }
}

}  // namespace

bool DKStringTable::containsEntryForId(E_StringTable table, const std::string& id) {
  return StringTable::containsEntryForId(table, engine::lowered(id));
}

std::string DKStringTable::getEntry(E_StringTable table, const std::string& id) {
  const std::string key = engine::lowered(id);
  std::string text = StringTable::getEntry(table, key);
  if (const Settings* settings = Settings::singleton()) adapt(text, *settings);
  return text == key ? id : text;
}

}  // namespace N_game
