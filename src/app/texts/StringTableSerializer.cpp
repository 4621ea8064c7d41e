#include "app/texts/StringTableSerializer.h"

#include "app/texts/Language.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"

namespace N_application {
namespace {

class Parser {
 public:
  explicit Parser(Texts& texts) : _texts(texts) {}

  void read(std::string_view file) {
    while (!file.empty()) {
      const std::size_t end = std::min(file.find_first_of("\r\n"), file.size());
      readLine(file.substr(0, end));
      const bool isPair = file.substr(end, 2) == "\r\n";
      file.remove_prefix(std::min(file.size(), end + (isPair ? 2 : 1)));
    }
    if (_text && !_hasEnds) throw std::runtime_error("no text ends with a line \";\"");
    finishEntry();
  }

 private:
  void readLine(std::string_view line) {
    if (line.starts_with(';')) {
      _hasEnds = true;
      finishEntry();
    } else if (!_id) {
      _id = line;
    } else if (line.starts_with("s_") && line.find(' ') == line.npos) {
      throw std::runtime_error("\"" + *_id + "\" lacks its line \";\"");
    } else {
      _text = _text.value_or("").append(line);
    }
  }

  void finishEntry() {
    if (!_id || !_text) return;
    if (!_texts.try_emplace(*_id, *_text).second) {
      throw std::runtime_error("there are two texts \"" + *_id + "\"");
    }
    _id.reset();
    _text.reset();
  }

  Texts& _texts;
  std::optional<std::string> _id, _text;
  bool _hasEnds = false;
};

}  // namespace

std::string StringTableSerializer::GetStringTableResourcesPath(E_AppLanguage language,
                                                               E_StringTable table) {
  const std::string name = engine::enumName(table);
  const bool isShared = table == E_StringTable::InputGlyphs || table == E_StringTable::UI;
  return "strings/" + (isShared ? "" : Language::GetShortNameForLanguage(language) + "/") + name;
}

Texts StringTableSerializer::parse(std::string_view file) {
  Texts texts;
  Parser(texts).read(file);
  return texts;
}

Texts StringTableSerializer::loadStringTable(const std::string& path) {
  Texts texts;
  try {
    const auto file = engine::current().content().text(path);
    if (!file) throw std::runtime_error("there is no such file");
    Parser(texts).read(*file);
  } catch (const std::exception& error) {
    engine::log().error("Failed to load string table at path: " + path + " (" + error.what() + ")");
  }
  return texts;
}

}  // namespace N_application
