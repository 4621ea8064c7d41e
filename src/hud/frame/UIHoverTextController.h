#pragma once

#include "app/events/Subscriptions.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

struct HoverOnData;

// The one caption of the screen. It goes with the mouse, and keeps away while the hero flies. What
// it tells of the board stands in the wing beside that: whoever points there is aiming, and wants
// to see the pegs.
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
  void hide();
  void fitCard();
  void chooseSide(const HoverOnData& caption);
  engine::Vec2 placeInWing(const engine::Camera& camera) const;
  bool isAskedFor() const;
  bool isMouseMoving() const;
  void moveTo(const engine::Vec3& place);

  // Authored
  engine::Ref<engine::SceneObject> _parent;  // all of the caption
  engine::Ref<engine::TextRenderer> _text;
  engine::Ref<engine::SpriteRenderer> _card;  // as high as the text, with a margin
  float _margin = 0;
  float _leftSideOffset = 0;  // on top, right of the middle
  float _bigUIOffsetX = 0;    // a tenth of it where the screen is large
  float _bigUIOffsetY = 0;
  engine::Vec2 _boardSize{1};     // what the board's own camera always shows; only its shape counts
  float _widthInWing = 0;         // of the card. 0: it never stands there
  engine::Vec2 _cornerInWing{1};  // its lower left one, from that of the window
  engine::Ref<engine::SpriteRenderer> _stackedOn;  // what may stand in that corner already
  float _listWidth = 0;                            // of monsters, at the right edge

  // Running
  std::optional<float> _cardTop;
  float _widthAtMouse = 0;  // of the card
  bool _isInWing = false;
  bool _isOfList = false;
  bool _active = false;
  bool _blocked = false;   // from a launch to the round's end
  engine::Vec2 _mouse{0};  // where it was in the last frame
  Subscriptions _events;
};

}  // namespace N_game
