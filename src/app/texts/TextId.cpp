#include "app/texts/TextId.h"

#include <fstream>
#include <sstream>

#include "app/texts/StringTableSerializer.h"
#include "engine/data/Lowered.h"
#include "engine/data/Reader.h"

namespace N_application {
namespace {

const engine::AssetFiles<TextFile> files{"strings", ".txt"};

const TextFile* englishTexts(const engine::Content& content, E_StringTable table) {
  constexpr auto english = E_AppLanguage::English_American;
  const std::string path = StringTableSerializer::GetStringTableResourcesPath(english, table);
  return content.find<TextFile>(path.substr(path.find('/') + 1));
}

}  // namespace

TextFile::TextFile(const std::filesystem::path& file) {
  std::ostringstream text;
  text << std::ifstream(file, std::ios::binary).rdbuf();
  try {
    for (const auto& [id, words] : StringTableSerializer::parse(text.str())) _ids.insert(id);
  } catch (const std::exception& error) {
    const std::string path = file.generic_string();
    throw engine::ContentError(path.substr(path.rfind("strings/")) + ": " + error.what());
  }
}

bool TextFile::contains(std::string_view id) const { return _ids.contains(engine::lowered(id)); }

bool isTextKnown(const engine::Content& content, E_StringTable table, std::string_view id) {
  const TextFile* file = englishTexts(content, table);
  return !file || file->contains(id);
}

void TextId::read(const engine::Value& from, engine::Reader& reader) {
  assign(from.asText());
  bool isKnown = empty();
  bool isAnyTable = false;
  for (E_StringTable table : {E_StringTable::Scene, E_StringTable::Game, E_StringTable::Dialog}) {
    const TextFile* file = englishTexts(reader.content, table);
    isAnyTable |= file != nullptr;
    isKnown |= file && file->contains(*this);
  }
  if (!isKnown && isAnyTable) from.fail("there is no text \"" + *this + "\" in strings/EN");
}

}  // namespace N_application
