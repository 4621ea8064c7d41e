#include "hud/runmenus/UIModifierMenuEntry.h"

#include "engine/data/Describe.h"

namespace N_game {
namespace {

const engine::Registered<UIModifierMenuEntry> registeredEntry{"UIModifierMenuEntry"};

}  // namespace

void UIModifierMenuEntry::describe(engine::Describe<UIModifierMenuEntry>& type) {
  type.base<engine::Component>()
      .required("title", &UIModifierMenuEntry::_title)
      .required("description", &UIModifierMenuEntry::_description);
}

void UIModifierMenuEntry::setText(const std::string& title, const std::string& description) {
  _title->setText(title);
  _description->setText(description);
}

}  // namespace N_game
