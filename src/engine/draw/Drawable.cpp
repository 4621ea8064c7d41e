/*
 * Enters every drawable into the draw list for as long as it lives and turns the name of its
 * sorting layer into a number. The names come from the content's DrawingDefinition, and their
 * order there is the order of drawing.
 */
#include "engine/draw/Drawable.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/DrawingDefinition.h"
#include "engine/objects/Engine.h"

namespace engine {
namespace {

const Registered<Drawable> registered{"Drawable"};
const Registered<DrawingDefinition> registered{"DrawingDefinition"};

const std::vector<std::string>& sortingLayers() {
  // Its defaults serve when the content has no definition. Static, because a reference into it is
  // returned.
  static const DrawingDefinition plain;
  const auto definitions = current().content().all<DrawingDefinition>();
  return definitions.empty() ? plain.sortingLayers : definitions.front()->sortingLayers;
}

int findSortingLayer(std::string_view name) {
  const std::vector<std::string>& layers = sortingLayers();
  const auto found = std::find(layers.begin(), layers.end(), name);
  return found == layers.end() ? -1 : static_cast<int>(found - layers.begin());
}

}  // namespace

void DrawingDefinition::describe(Describe<DrawingDefinition>& type) {
  type.base<Asset>().field("sortingLayers", &DrawingDefinition::sortingLayers);
}

void Drawable::describe(Describe<Drawable>& type) {
  type.base<Component>()
      .field("sortingLayer", &Drawable::_sortingLayer)
      .field("order", &Drawable::_order)
      .method("setOrder", &Drawable::setOrder)
      .check<&Drawable::checkSortingLayer>();
}

Drawable::Drawable() { DrawList::all().add(*this); }
Drawable::~Drawable() { DrawList::all().remove(*this); }

// Reports an unknown name at its place in the content, since sortingLayerIndex() would quietly
// take the first layer for it.
void Drawable::checkSortingLayer(const Value& where) const {
  if (findSortingLayer(_sortingLayer) < 0) {
    where.fail("there is no sorting layer \"" + _sortingLayer + "\"");
  }
}

void Drawable::setSortingLayer(std::string_view name) {
  const int index = findSortingLayer(name);
  if (index < 0) return;
  _sortingLayer = name;
  // Set together with the name, or the index remembered from the old name would stay in use.
  _sortingLayerIndex = index;
}

int Drawable::sortingLayerIndex() const {
  // Looked up on first use and then kept, so that sorting does not search the names for each
  // picture.
  if (_sortingLayerIndex < 0) _sortingLayerIndex = std::max(0, findSortingLayer(_sortingLayer));
  return _sortingLayerIndex;
}

}  // namespace engine
