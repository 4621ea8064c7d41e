#include "run/map/SceneNames.h"

#include "engine/data/Reader.h"

namespace N_game {

void SceneNames::read(const engine::Value& from, engine::Reader& reader) {
  clear();
  if (from.size() == 0) from.fail("there must be a scene");
  for (std::size_t i = 0; i < from.size(); ++i) {
    const std::string name(from.at(i).asText());
    if (!std::filesystem::exists(reader.content.folder() / "scenes" / (name + ".json"))) {
      from.at(i).fail("there is no scene \"" + name + "\"");
    }
    push_back(name);
  }
}

std::string SceneNames::text() const {
  std::string all;
  for (const std::string& name : *this) all += (all.empty() ? "" : ", ") + name;
  return all;
}

}  // namespace N_game
