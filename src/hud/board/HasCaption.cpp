#include "hud/board/HasCaption.h"

#include "app/texts/DKStringTable.h"
#include "engine/data/Describe.h"
#include "engine/draw/Camera.h"
#include "hud/frame/CardText.h"

namespace N_game {
namespace {

const engine::Registered<HasCaption> registered{"HasCaption"};

}  // namespace

void HasCaption::describe(engine::Describe<HasCaption>& type) {
  type.base<engine::Component>()
      .required("name", &HasCaption::_name)
      .required("text", &HasCaption::_text)
      .field("areaSize", &HasCaption::_areaSize)
      .field("middle", &HasCaption::_middle);
}

void HasCaption::onEnabled() { _all.emplace_back(this); }

void HasCaption::onDisabled() {
  std::erase_if(_all, [this](const auto& one) { return !one || one == this; });
}

const HasCaption* HasCaption::at(const engine::Vec2& mouse) {
  const HasCaption* smallest = nullptr;  // the cushion lies before the spikes
  for (const auto& one : _all) {
    if (!one || !one->isBelow(mouse)) continue;
    if (!smallest || one->area() < smallest->area()) smallest = one.get();
  }
  return smallest;
}

bool HasCaption::isBelow(const engine::Vec2& mouse) const {
  const engine::Camera* camera = engine::Camera::showing(object());
  if (!camera) return false;
  const engine::Vec2 way(camera->toWorld(mouse) - object().worldPosition());
  return glm::all(glm::lessThanEqual(glm::abs(way - _middle), _areaSize / 2.0f));
}

std::string HasCaption::caption() const {
  const std::string usual = captionOf(DKStringTable::getEntry(E_StringTable::Game, _name),
                                      DKStringTable::getEntry(E_StringTable::Game, _text));
  return _more.empty() ? usual : usual + "\n" + _more;
}

}  // namespace N_game
