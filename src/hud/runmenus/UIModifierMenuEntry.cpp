#include "hud/runmenus/UIModifierMenuEntry.h"

#include "engine/data/Describe.h"

namespace N_game {
namespace {

const engine::Registered<UIModifierMenuEntry> registered{"UIModifierMenuEntry"};

constexpr float gap = 0.8f;  // between the two

}  // namespace

void UIModifierMenuEntry::describe(engine::Describe<UIModifierMenuEntry>& type) {
  type.base<engine::Component>()
      .required("title", &UIModifierMenuEntry::_title)
      .required("description", &UIModifierMenuEntry::_description);
}

void UIModifierMenuEntry::setText(const std::string& title, const std::string& description) {
  _title->setText(title);
  _description->setText(description);
  const float below = title.empty() ? 0 : _title->measure().y + gap;
  _description->object().setPosition({0, -below, 0});
}

float UIModifierMenuEntry::height() const {
  return _description->measure().y - _description->object().position().y;
}

}  // namespace N_game
