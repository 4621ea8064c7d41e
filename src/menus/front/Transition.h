#pragma once

#include "engine/animation/AnimationPlayer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// The curtain that hides every change of scene. Its clips tell it when it is closed or open.
//
// The title stands behind its drapes, as a set on the theatre's own stage. While that is shown the
// curtain counts as closed: no board is behind it.
class Transition final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(TransitionCurtainState, int, Open, Closing, Closed, Opening)
  using E_State = TransitionCurtainState;
  // What makes way: the whole theatre, or only the drapes on its stage.
  enum class Opening { Theatre, Drapes };

  static void describe(engine::Describe<Transition>&);
  static Transition* singleton() { return _singleton.get(); }

  void enter(bool showTitle);                 // closes; only from wide open
  void exit(Opening way = Opening::Theatre);  // opens; only when closed
  void showSet();                             // only when closed
  void hideSet(engine::Delegate<> whenHidden);
  void logoEnter() { _logoEnterQueued = true; }
  void logoExit();
  void playLogo(const std::string& clip);  // only while the game's name hangs there
  E_State state() const { return _state; }

 protected:
  void onCreated() override { _singleton = this; }
  void onFrame(float time) override;

 private:
  void onEnterComplete();
  void onExitComplete();
  void check(const engine::Value& where) const;

  // Authored
  engine::Ref<engine::AnimationPlayer> _curtain;
  engine::Ref<engine::AnimationPlayer> _logo;
  std::string _defaultEnterAnimationName = "curtain-close";
  std::string _titleEnterAnimationName = "curtain-close";
  std::string _defaultExitAnimationName = "curtain-open";
  std::string _drapesEnterAnimationName = "drapes-close";
  std::string _drapesExitAnimationName = "drapes-open";
  std::string _logoOnlyEnterAnimationName = "logo-enter";
  std::string _logoOnlyExitAnimationName = "logo-exit";

  // Running
  E_State _state = E_State::Open;
  Opening _way = Opening::Theatre;
  engine::Delegate<> _whenSetIsHidden;
  bool _logoEnterQueued = false;
  bool _isLogoShown = false;
  static engine::Ref<Transition> _singleton;
};

}  // namespace N_game
