#pragma once

#include "app/texts/TextId.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
class TextRenderer;
}  // namespace engine

namespace N_game {

class BoardActor;
class UIBuffIndicatorArena;

// The sign of a buff beside whoever carries it, with the number of its stacks.
class UIBuffIndicator final : public engine::Component {
 public:
  static void describe(engine::Describe<UIBuffIndicator>&);

  void initialize(BoardActor* buffTarget, int stackCount);
  void updateStackCount(int stackCount);
  void hideName();
  float width() const;          // 1, and more with a long number
  std::string caption() const;  // what it does to whoever carries it

 protected:
  void onFrame(float) override;
  void onDestroyed() override;

 private:
  engine::SceneObject* findAnchor() const;
  void attach();
  void playSound() const;
  void turnTail();

  // Authored
  engine::Ref<engine::TextRenderer> _textMesh;
  engine::Ref<engine::SceneObject> _tailAnchorTransform;
  engine::Ref<engine::SceneObject> _name;   // seen for a moment
  engine::Ref<engine::SceneObject> _plate;  // only behind the hero's own, which hang on the curtain
  const engine::SoundClip* _statusEffectOn = nullptr;
  TextId _text, _heroText;  // what it does to a monster, and to the hero

  // Running
  int _stackCount = 0;
  engine::Ref<UIBuffIndicatorArena> _arena;  // none until its anchor is there
  engine::Ref<BoardActor> _targetActor;
};

}  // namespace N_game
