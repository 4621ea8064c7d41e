#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Math.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// Something on the board that is neither peg nor monster, and yet worth a sentence to whoever
// points at it.
class HasCaption final : public engine::Component {
 public:
  static void describe(engine::Describe<HasCaption>&);

  static const HasCaption* at(const engine::Vec2& mouse);  // none: nothing there has one
  static const std::vector<engine::Ref<HasCaption>>& all() { return _all; }
  std::string caption() const;
  void setMore(const std::string& more) { _more = more; }  // what holds just now, below the rest
  engine::Vec2 place() const { return engine::Vec2(object().worldPosition()) + _middle; }
  const engine::Vec2& size() const { return _areaSize; }

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  float area() const { return _areaSize.x * _areaSize.y; }
  bool isBelow(const engine::Vec2& mouse) const;

  // Authored
  TextId _name, _text;  // in the table Game
  engine::Vec2 _areaSize{8};
  engine::Vec2 _middle{0};  // of the area, from the object

  std::string _more;

  static inline std::vector<engine::Ref<HasCaption>> _all;
};

}  // namespace N_game
