#include "engine/objects/SceneReader.h"

#include <set>

#include "engine/objects/Template.h"

namespace engine {

std::vector<std::unique_ptr<SceneObject>> SceneReader::readScene(const Document& document) {
  const Value objects = document.root().find("objects");
  if (!objects) document.root().fail("a scene needs \"objects\"");
  SceneScope& scope = *_scopes.emplace_back(std::make_unique<SceneScope>());
  std::vector<std::unique_ptr<SceneObject>> tops;
  for (std::size_t i = 0; i < objects.size(); ++i) {
    _reader.scope = &scope;
    tops.push_back(readObject(objects.at(i), nullptr));
    scope.tops.push_back(tops.back().get());
  }
  _reader.resolveAll();
  return tops;
}

std::unique_ptr<SceneObject> SceneReader::readTemplate(const Template& from) {
  std::unique_ptr<SceneObject> object = copyTemplate(from, nullptr);
  _reader.resolveAll();
  return object;
}

std::unique_ptr<SceneObject> SceneReader::copyTemplate(const Template& from, SceneObject* parent) {
  const SceneScope* outer = _reader.scope;
  SceneScope& scope = *_scopes.emplace_back(std::make_unique<SceneScope>());
  _reader.scope = &scope;
  _open.push_back(&from);
  std::unique_ptr<SceneObject> object = readObject(from.source(), parent);
  _open.pop_back();
  scope.top = object.get();
  _reader.scope = outer;
  return object;
}

std::unique_ptr<SceneObject> SceneReader::readObject(const Value& from, SceneObject* parent) {
  const Value source = from.find("template");
  std::unique_ptr<SceneObject> object;
  if (source) {
    const Template* copied = nullptr;
    readValue(source, copied, _reader);
    if (!copied) source.fail("expected the name of a template");
    if (std::find(_open.begin(), _open.end(), copied) != _open.end())
      source.fail("the template \"" + copied->name() + "\" holds itself");
    object = copyTemplate(*copied, parent);
  } else {
    object = std::unique_ptr<SceneObject>(new SceneObject(""));
    object->_parent = parent;
    if (parent) object->_layer = parent->_layer;
  }
  readOwn(from, *object);
  return object;
}

void SceneReader::readOwn(const Value& from, SceneObject& object) {
  static constexpr std::string_view known[] = {"name",  "template",   "active",   "layer",
                                               "tag",   "position",   "angle",    "rotation",
                                               "scale", "components", "children", "changes"};
  for (std::size_t i = 0; i < from.size(); ++i) {
    if (std::find(std::begin(known), std::end(known), from.keyAt(i)) == std::end(known)) {
      from.at(i).fail("an object has no \"" + std::string(from.keyAt(i)) + "\"");
    }
  }
  if (const Value name = from.find("name")) object._name = name.asText();
  if (const Value tag = from.find("tag")) object._tag = tag.asText();
  if (const Value active = from.find("active")) object._isActive = active.asBool();
  if (const Value layer = from.find("layer")) object.setLayerOfAll(layer.asText());
  readPose(from, object);
  if (const Value components = from.find("components")) readComponents(components, object);
  if (const Value children = from.find("children")) readChildren(children, object);
  if (const Value changes = from.find("changes")) readChanges(changes, object);
}

void SceneReader::readPose(const Value& from, SceneObject& object) {
  if (const Value position = from.find("position")) readValue(position, object._position, _reader);
  if (const Value angle = from.find("angle")) {
    object._rotation = turned(static_cast<float>(angle.asNumber()));
  }
  if (const Value rotation = from.find("rotation")) {
    Vec3 degrees{0};
    readValue(rotation, degrees, _reader);
    object._rotation = Quat(glm::radians(degrees));
  }
  if (const Value scale = from.find("scale")) {
    if (scale.kind() == Value::Kind::Number) {
      const float factor = static_cast<float>(scale.asNumber());
      object._scale = {factor, factor, 1};
    } else {
      readValue(scale, object._scale, _reader);
    }
  }
}

void SceneReader::readComponents(const Value& list, SceneObject& object) {
  for (std::size_t i = 0; i < list.size(); ++i) {
    const Value entry = list.at(i);
    if (entry.size() != 1) entry.fail("expected one class: { \"Class\": { ... } }");
    const Type& type = Type::named(entry.keyAt(0), entry);
    if (!type.toComponent || !type.make) entry.fail(type.name + " is no component");
    Component& component = object.add(type);
    _reader.holder = &object;
    type.read(entry.at(0), component.whole(), _reader);
  }
}

void SceneReader::readChildren(const Value& list, SceneObject& object) {
  for (std::size_t i = 0; i < list.size(); ++i) {
    object._children.push_back(readObject(list.at(i), &object));
  }
}

// { "Child/Path": { "position": [1, 2], "set": { "Class": { ... } } } }; "." is the object itself.
void SceneReader::readChanges(const Value& changes, SceneObject& object) {
  for (std::size_t i = 0; i < changes.size(); ++i) {
    const std::string_view path = changes.keyAt(i);
    const Value change = changes.at(i);
    SceneObject* changed = object.findPath(path);
    if (!changed) change.fail("there is no object \"" + std::string(path) + "\"");
    for (std::size_t j = 0; j < change.size(); ++j) {
      const std::string_view key = change.keyAt(j);
      if (key == "set") {
        changeComponents(change.at(j), *changed);
      } else if (key == "components") {
        readComponents(change.at(j), *changed);
      } else if (key == "children") {
        readChildren(change.at(j), *changed);
      } else if (key == "active") {
        changed->_isActive = change.at(j).asBool();
      } else if (key == "name") {
        changed->_name = change.at(j).asText();
      } else if (key != "position" && key != "angle" && key != "rotation" && key != "scale") {
        change.at(j).fail("a change has no \"" + std::string(key) + "\"");
      }
    }
    readPose(change, *changed);
  }
}

void SceneReader::changeComponents(const Value& changes, SceneObject& object) {
  for (std::size_t i = 0; i < changes.size(); ++i) {
    const Type& type = Type::named(changes.keyAt(i), changes.at(i));
    const auto found = std::find_if(object._components.begin(), object._components.end(),
                                    [&](const auto& c) { return c->type().isA(type); });
    if (found == object._components.end()) {
      changes.at(i).fail("\"" + object.name() + "\" has no " + type.name);
    }
    _reader.holder = &object;
    (*found)->type().change(changes.at(i), (*found)->whole(), _reader);
  }
}

void checkScenes(const Content& content) {
  std::set<std::string> mistakes;  // a template's mistake turns up wherever it is used
  const auto trying = [&](auto&& read) {
    try {
      read();
    } catch (const std::exception& error) {
      mistakes.insert(error.what());
    }
  };
  for (const Template* one : content.all<Template>()) {
    trying([&] { SceneReader(content).readTemplate(*one); });
  }
  for (const std::string& scene : content.sceneNames()) {
    trying([&] { SceneReader(content).readScene(*content.readScene(scene)); });
  }
  std::string all;
  for (const std::string& mistake : mistakes) all += (all.empty() ? "" : "\n") + mistake;
  if (!all.empty()) throw ContentError(all);
}

}  // namespace engine
