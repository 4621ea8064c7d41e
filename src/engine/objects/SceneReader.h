#pragma once

#include "engine/data/Reader.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// Builds scene objects from content. They are complete but asleep: no hook has run yet.
class SceneReader {
 public:
  explicit SceneReader(const Content& content) : _reader(content) {}

  std::vector<std::unique_ptr<SceneObject>> readScene(const Document& document);
  std::unique_ptr<SceneObject> readTemplate(const Template& from);

 private:
  std::unique_ptr<SceneObject> readObject(const Value& from, SceneObject* parent);
  std::unique_ptr<SceneObject> copyTemplate(const Template& from, SceneObject* parent);
  void readOwn(const Value& from, SceneObject& object);
  void readPose(const Value& from, SceneObject& object);
  void readComponents(const Value& list, SceneObject& object);
  void readChildren(const Value& list, SceneObject& object);
  void readChanges(const Value& changes, SceneObject& object);
  void changeComponents(const Value& changes, SceneObject& object);

  Reader _reader;
  std::vector<std::unique_ptr<SceneScope>> _scopes;
  std::vector<const Template*> _open;  // being copied, each inside the one before
};

// Builds every scene and template once. Throws one ContentError that lists all mistakes found.
void checkScenes(const Content& content);

}  // namespace engine
