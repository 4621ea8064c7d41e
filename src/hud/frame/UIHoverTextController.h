#pragma once

#include "app/events/Subscriptions.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

struct HoverOnData;

// The one caption of the screen. It goes with the mouse, and keeps away while the hero flies.
class UIHoverTextController final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHoverTextController>&);

  // Beside whatever lies there, toward the middle.
  engine::Vec3 getFinalPosition(const engine::Vec3& startPosition) const;

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  void onHoverTextOn(const HoverOnData& caption);
  void onHoverTextOff(const HoverOnData& caption);
  void onBallLaunch();
  void onRoundEnding() { _blocked = false; }
  void fitCard();
  void hide();
  void moveTo(const engine::Vec3& place);

  // Authored
  engine::Ref<engine::SceneObject> _parent;  // all of the caption
  engine::Ref<engine::TextRenderer> _text;
  engine::Ref<engine::SpriteRenderer> _card;  // as high as the text, with a margin
  float _margin = 0;
  float _leftSideOffset = 0;  // added to x right of the window's middle
  float _bigUIOffsetX = 0;    // a tenth of it where the screen is large
  float _bigUIOffsetY = 0;

  // Running
  bool _active = false;
  bool _blocked = false;  // from a launch to the round's end
  engine::Vec2 _mouse{0};
  Subscriptions _events;
};

}  // namespace N_game
