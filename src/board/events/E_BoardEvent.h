#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// What the actors of the board react to. Content and save files keep these numbers: new events go
// to the end.
ENGINE_ENUM(E_BoardEvent, int, INVALID, RoundBeginning, NOTIMPLEMENTEDPegDefeated, PegScored,
            PegRemoved, NOTIMPLEMENTEDScarabTriggered, ActorHealthModified, ActorManaModified,
            NOTIMPLEMENTEDActorStatModified, DONTUSEActorCollided, AbilityDeactivated,
            BoardBeginning, DONTUSEActorPreCollided, DONTUSEActorPostCollided, ActorEnterCollision,
            ActorExitCollision, HeroLaunchStarted, ScoreModified, BuffApplied, BuffRemoved,
            ActorPostEnterCollision, ActorDodged, ActorPreEnterCollision, BuffFailed, AbilityReady,
            ActorHealthModificationPassedThrough, ActorEnterNonActorCollision, AbilityUsed,
            RoundEnding, ActorPerformHit, ActorPostPerformHit, DialogEntryTriggeredEvent,
            PegCreated, BuffStacksRemoved, RoundIntroBeginning, ActorCollisionPreEvadeTest,
            ActorSpawned, LoadSaveBoardComplete, HeroHitCushion, HeroHitSpikes, PegInitialized,
            ImmuneActorBlockedDamage, ScarabTriggered, PostBuffApplication, SproutSpawned,
            BloomConsumed, EndlessVictoryTriggered)

// Nobody fires the first three. For the others there are ActorPreEnterCollision and its like, but a
// saved trigger may still wait for them.
constexpr bool isOutOfUse(E_BoardEvent event) {
  using enum E_BoardEvent;
  return event == NOTIMPLEMENTEDPegDefeated || event == NOTIMPLEMENTEDScarabTriggered ||
         event == NOTIMPLEMENTEDActorStatModified || event == DONTUSEActorCollided ||
         event == DONTUSEActorPreCollided || event == DONTUSEActorPostCollided;
}

}  // namespace N_game
