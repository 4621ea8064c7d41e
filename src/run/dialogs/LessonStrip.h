#pragma once

#include "app/events/Subscriptions.h"
#include "app/texts/TextId.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Component.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// A strip of paper that teaches while play goes on: a few words behind the pegs, over empty floor.
// It leaves once that was done, and at the latest with the shot. Nobody has to press anything.
class LessonStrip final : public engine::Component {
 public:
  static void describe(engine::Describe<LessonStrip>&);
  static LessonStrip* singleton() { return _singleton.get(); }

  bool isShown() const { return _isShown; }
  // `done` is told when the player has done it.
  void show(const TextId& text, E_GameEvent done, bool isAmongDoors);
  void setCovered(bool isCovered) { _isCovered = isCovered; }  // folds up while others tell more

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float time) override;

 private:
  void fill();
  void place();
  void hide() { _isShown = false; }

  // Authored
  engine::Ref<engine::SceneObject> _strip;
  engine::Ref<engine::SpriteRenderer> _paper;
  engine::Ref<engine::TextRenderer> _text;
  engine::Vec2 _margin{4, 3};
  engine::Vec2 _placeAmongDoors{0};  // where they stand on the floor
  engine::Vec2 _placeBelowBoss{0};   // whose name and health hang over the floor
  float _foot = 0;                   // none hangs lower
  float _footAboveFinds = 0;         // while they can be seen
  float _unfoldTime = 0.2f;          // seconds

  // Running
  engine::Vec3 _place{0};
  int _order = 0;
  TextId _shownText;
  bool _isShown = false;
  bool _isAmongDoors = false;
  bool _isCovered = false;
  float _unfolded = 0;
  Subscriptions _events;
  Subscriptions _done;
  static inline engine::Ref<LessonStrip> _singleton;
};

}  // namespace N_game
