#include "save/SavedAsText.h"

#include <filesystem>

namespace {

std::unique_ptr<flatbuffers::Parser> readSchema() {
  flatbuffers::IDLOptions options;
  options.strict_json = true;
  options.no_warnings = true;
  auto parser = std::make_unique<flatbuffers::Parser>(options);
  const std::string folder = TESTS_FOLDER "/../src/save";
  std::string text;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string name = file.path().filename();
    if (name.ends_with(".fbs")) text += "include \"" + name + "\";\n";
  }
  const char* folders[] = {folder.c_str(), nullptr};
  if (!parser->Parse(text.c_str(), folders)) throw std::runtime_error(parser->error_);
  return parser;
}

flatbuffers::Parser& schemaFor(const std::string& rootTable) {
  saveSchema().SetRootType(rootTable.c_str());
  return saveSchema();
}

}  // namespace

flatbuffers::Parser& saveSchema() {
  static const std::unique_ptr<flatbuffers::Parser> parser = readSchema();
  return *parser;
}

std::string savedAsText(const engine::Bytes& save, const std::string& rootTable) {
  std::string text;
#if FLATBUFFERS_VERSION_MAJOR < 23
  flatbuffers::GenerateText(schemaFor(rootTable), save.data(), &text);
#else
  flatbuffers::GenText(schemaFor(rootTable), save.data(), &text);
#endif
  return text;
}

engine::Bytes textAsSave(const std::string& text, const std::string& rootTable) {
  flatbuffers::Parser& parser = schemaFor(rootTable);
  if (!parser.ParseJson(text.c_str())) throw std::runtime_error(parser.error_);
  const std::uint8_t* start = parser.builder_.GetBufferPointer();
  return {start, start + parser.builder_.GetSize()};
}
