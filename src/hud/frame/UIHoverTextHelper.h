#pragma once

#include "app/events/E_UIEvent.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// Has a caption, which shows while the pointer rests on its object. What has an area lies on the
// board, where nothing else notices the pointer.
class UIHoverTextHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHoverTextHelper>&);

  static const UIHoverTextHelper* at(const engine::Vec2& mouse);  // none: no area lies there
  std::string text() const;

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  void setHoverText(bool isShown);
  void request(E_UIEvent event) const;
  bool isBelow(const engine::Vec2& mouse) const;

  // Authored
  std::string _hoverText;  // id of a text in the table Scene
  engine::Vec2 _areaSize{0};
  engine::Vec2 _areaMiddle{0};  // from the object

  static inline std::vector<const UIHoverTextHelper*> _onBoard;
};

}  // namespace N_game
