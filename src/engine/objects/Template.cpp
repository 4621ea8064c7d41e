#include "engine/objects/Template.h"

#include <fstream>
#include <sstream>

#include "engine/objects/Engine.h"
#include "engine/objects/SceneReader.h"

namespace engine {
namespace {

const AssetFiles<Template> files{"templates", ".json"};

}  // namespace

Template::Template(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  std::ostringstream text;
  text << stream.rdbuf();
  const std::string path = file.generic_string();
  const std::size_t folder = path.rfind("templates/");
  _document = std::make_unique<Document>(path.substr(folder == path.npos ? 0 : folder), text.str());
}

Template::~Template() = default;

const SceneObject& Template::prototype() const {
  if (!_prototype) _prototype = SceneReader(current().content()).readTemplate(*this);
  return *_prototype;
}

}  // namespace engine
