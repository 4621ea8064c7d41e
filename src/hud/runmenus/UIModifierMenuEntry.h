#pragma once

#include "engine/objects/Component.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// A rule of the run: what it is called, and what it does.
class UIModifierMenuEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UIModifierMenuEntry>&);

  void setText(const std::string& title, const std::string& description);
  float height() const;  // below its place

 private:
  engine::Ref<engine::TextRenderer> _title;
  engine::Ref<engine::TextRenderer> _description;
};

}  // namespace N_game
