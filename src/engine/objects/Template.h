#pragma once

#include <filesystem>
#include <memory>

#include "engine/data/Asset.h"
#include "engine/data/Value.h"

namespace engine {

class SceneObject;

// A scene object with all that is under it, to make copies of.
class Template final : public Asset {
 public:
  explicit Template(const std::filesystem::path& file);
  ~Template();

  // The object as authored: it can be looked at, never runs, and belongs to no scene.
  const SceneObject& prototype() const;
  Value source() const { return _document->root(); }

 private:
  std::unique_ptr<Document> _document;
  mutable std::unique_ptr<SceneObject> _prototype;
};

}  // namespace engine
