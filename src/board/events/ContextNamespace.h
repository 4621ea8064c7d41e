#pragma once

#include "board/events/ContextKey.h"

namespace N_game {

// The keys that the board's events, its actors and their actions share.
struct ContextNamespace {
  static inline const ContextKey KEY_SELF{"SELF"};
  static inline const ContextKey KEY_OTHER{"OTHER"};
  static inline const ContextKey KEY_PHYSICSCONTEXTID{"PHYSICS"};
  static inline const ContextKey KEY_TARGET{"TARGET"};
  static inline const ContextKey KEY_SOURCE{"SOURCE"};
  static inline const ContextKey KEY_INSTIGATOR{"INSTIGATOR"};
  static inline const ContextKey KEY_DIRECTION{"DIRECTION"};
  static inline const ContextKey KEY_LEVEL{"LEVEL"};
  static inline const ContextKey KEY_STACKCOUNT{"STACKCOUNT"};
  static inline const ContextKey KEY_HERO{"HERO"};
  static inline const ContextKey KEY_HEROMAXMANA{"HEROMAXMANA"};
  static inline const ContextKey KEY_HEROCURRENTHEALTHPERCENT{"HEROCURRENTHEALTHPERCENT"};
  static inline const ContextKey KEY_BOSS{"BOSS"};
  static inline const ContextKey KEY_RANDOMDIRECTION{"RANDOMDIRECTION"};
  static inline const ContextKey KEY_DIRECTIONRIGHT{"RIGHT"};
  static inline const ContextKey KEY_DIRECTIONLEFT{"LEFT"};
  static inline const ContextKey KEY_DIRECTIONUP{"UP"};
  static inline const ContextKey KEY_DIRECTIONDOWN{"DOWN"};
  static inline const ContextKey KEY_DIRECTIONRIGHTUP{"RIGHTUP"};
  static inline const ContextKey KEY_DIRECTIONLEFTUP{"LEFTUP"};
  static inline const ContextKey KEY_DIRECTIONRIGHTDOWN{"RIGHTDOWN"};
  static inline const ContextKey KEY_DIRECTIONLEFTDOWN{"LEFTDOWN"};
  static inline const ContextKey KEY_DIRECTIONINSTIGATORTOOTHER{"DIRECTION_INSTIGATORTOOTHER"};
  static inline const ContextKey KEY_RANDOMVALUE{"RANDOMVALUE"};
  static inline const ContextKey KEY_NEARESTMONSTERDIRECTION{"NEARESTMONSTERDIRECTION"};
  static inline const ContextKey KEY_CLAIMEDFORGHOST{"CLAIMEDFORGHOST"};
  static inline const ContextKey KEY_RANDOMMONSTER{"RANDOMMONSTER"};
  static inline const ContextKey KEY_NEARESTMONSTERTOTARGET{"NEARESTMONSTERTOTARGET"};
  static inline const ContextKey KEY_NEARESTMONSTERTOSELF{"NEARESTMONSTERTOSELF"};
  static inline const ContextKey KEY_NEARESTMONSTERTOSELFDIRECTION{"NEARESTMONSTERTOSELFDIRECTION"};
  static inline const ContextKey KEY_NEARESTMONSTERTOSPROUTWALKTARGET{
      "NEARESTMONSTERTOSPROUTWALKTARGET"};
  static inline const ContextKey KEY_HERODODGESTACKS{"HERODODGESTACKS"};
  static inline const ContextKey KEY_HEROPOISONSTACKS{"HEROPOISONSTACKS"};
  static inline const ContextKey KEY_HEROARMORLEVEL{"ARMORLEVEL"};
  static inline const ContextKey KEY_SPROUTWALKTARGET{"SPROUTWALKTARGET"};
  static inline const ContextKey KEY_CURRENTROUND{"CURRENTROUND"};
  static inline const ContextKey KEY_ISTREASUREROOM{"ISTREASUREROOM"};
  static inline const ContextKey KEY_CURRENTMANAVALUE{"CURRENTMANAVALUE"};
  static inline const ContextKey KEY_ACTOR0{"ACTOR0"};
  static inline const ContextKey KEY_ACTOR1{"ACTOR1"};
  static inline const ContextKey KEY_PHYSICS0{"PHYSICS0"};
  static inline const ContextKey KEY_PHYSICS1{"PHYSICS1"};
  static inline const ContextKey KEY_ACTOR0_EVADED{"ACTOR0_EVADED"};
  static inline const ContextKey KEY_ACTOR1_EVADED{"ACTOR1_EVADED"};
  static inline const ContextKey KEY_SELFPHYSICS{"SELFPHYSICS"};
  static inline const ContextKey KEY_STARTINGVALUE{"STARTINGVALUE"};
  static inline const ContextKey KEY_FINALVALUE{"FINALVALUE"};
  static inline const ContextKey KEY_STARTINGVALUEPERCENT{"STARTINGVALUEPERCENT"};
  static inline const ContextKey KEY_FINALVALUEPERCENT{"FINALVALUEPERCENT"};
  static inline const ContextKey KEY_DELTA{"DELTA"};
  static inline const ContextKey KEY_DAMAGETYPE{"DAMAGETYPE"};
  static inline const ContextKey KEY_CREATEDPEG{"CREATEDPEG"};
  static inline const ContextKey KEY_REMOVEDPEG{"REMOVEDPEG"};
  static inline const ContextKey KEY_SCOREDPEG_DEFINITION{"SCOREDPEG"};
  static inline const ContextKey KEY_BUFF_DEFINITION{"BUFF"};
  static inline const ContextKey KEY_BUFF_CHILD_DEFINITION{"CHILD_BUFF"};
  static inline const ContextKey KEY_BUFF_LEVEL{"BUFF_LEVEL"};
  static inline const ContextKey KEY_WEAPON_LEVEL{"WEAPON_LEVEL"};
  static inline const ContextKey KEY_ARMOR_LEVEL{"ARMOR_LEVEL"};
  static inline const ContextKey KEY_INCLUDE_IN_BASE_VALUE{"INCLUDE_IN_BASE_VALUE"};
  static inline const ContextKey KEY_CURRENTHEALTHVALUEPERCENT{"CURRENTHEALTHVALUEPERCENT"};
  static inline const ContextKey KEY_ABILITY{"ABILITY"};
  static inline const ContextKey KEY_LIGHTNING_BUG_COUNT{"LIGHTNING_BUG_COUNT"};
  static inline const ContextKey KEY_WISP_COUNT{"WISP_COUNT_ACTIVE"};
  static inline const ContextKey KEY_DIALOG_EVENT{"DIALOG_EVENT"};
  static inline const ContextKey KEY_SPROUT_LOAD_POS{"SPROUT_LOAD_POS"};
};

}  // namespace N_game
