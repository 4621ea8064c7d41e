#pragma once

#include "GameEventDiary.h"
#include "board/LittleBoard.h"
#include "board/events/BoardEventContext.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "run/definitions/TestInfo.h"
#include "run/profile/Profile.h"

// A board for actions: each is played by its name, on the hero by itself unless a test names
// others.
class ActionBoard : public LittleBoard {
 protected:
  using Type = N_game::Stat::E_Type;

  void open(const std::string& definitions) {
    folder.add("definitions/actions.json", "{ " + definitions + " }");
    LittleBoard::open();
    engine::SceneObject::make("Buffs").add<N_game::BuffMan>();
    profile = &N_game::Profile::TESTinstantiateNewSingleton(_testInfo);
    target = source = heroActor;
  }

  static void setStat(N_game::BoardActor& actor, Type type, float value) {
    actor.statCollection()->getStat(type)->setBaseValue(value);
  }

  void act(const std::string& action) {
    N_game::BoardEventContext context;
    act(action, context);
  }
  void act(const std::string& action, N_game::BoardEventContext& context) {
    context.set("TARGET", engine::Ref<N_game::BoardActor>(target));
    context.set("SELF", engine::Ref<N_game::BoardActor>(target));
    context.set("SOURCE", engine::Ref<N_game::BoardActor>(source));
    bed->content.find<N_game::Action>(action)->trigger(context);
  }

  N_game::BoardActor* target = nullptr;
  N_game::BoardActor* source = nullptr;
  N_game::Profile* profile = nullptr;

 private:
  N_game::TestInfo _testInfo;
};
