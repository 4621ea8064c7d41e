#pragma once

#include <filesystem>
#include <string>
#include <unordered_set>

#include "app/texts/E_StringTable.h"
#include "engine/data/Asset.h"
#include "engine/data/Value.h"

namespace engine {
class Content;
class Reader;
}  // namespace engine

namespace N_application {

// The ids of a file of texts. Content is checked against them; what players read is in StringTable.
class TextFile final : public engine::Asset {
 public:
  explicit TextFile(const std::filesystem::path& file);
  bool contains(std::string_view id) const;  // capitals or not

 private:
  std::unordered_set<std::string> _ids;
};

// Whether there is an English text of that id. Content without such a table accepts every id.
bool isTextKnown(const engine::Content& content, E_StringTable table, std::string_view id);

// Names a text for players. One that no table has is a mistake.
class TextId : public std::string {
 public:
  static constexpr auto told = "id of a text";
  using std::string::string;
  void read(const engine::Value& from, engine::Reader& reader);
};

}  // namespace N_application
