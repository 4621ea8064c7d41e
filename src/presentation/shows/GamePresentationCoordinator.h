#pragma once

#include <deque>

#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "engine/data/Curve.h"
#include "presentation/shows/ExclusivePresentation.h"

namespace engine {
class Ribbon;
}

namespace N_game {
class ItemDefinition;
struct ChallengeCompletedData;
struct LootRecievedData;

// Shows exclusive presentations one after the other. Meanwhile the player can do nothing; for those
// of the hero play stands still, seen from near.
class GamePresentationCoordinator final : public engine::Component {
 public:
  static void describe(engine::Describe<GamePresentationCoordinator>&);
  static GamePresentationCoordinator* singleton() { return _singleton.get(); }
  bool isPresenting() const { return _isPresenting; }

  void enqueuePresentation(ExclusivePresentation* presentation, const EventArgs& args = {});

 protected:
  void onCreated() override;
  void onDestroyed() override;

 private:
  struct QueuedPresentation {
    engine::Ref<ExclusivePresentation> presentation;
    EventArgs::Kept args;
  };

  void onHeroLevelModified(const EventArgs& level) { enqueuePresentation(_levelUp.get(), level); }
  void onChallengeCompleted(const ChallengeCompletedData& end);
  void onLootReceived(const LootRecievedData& loot);
  bool isTrinketQueued(const ItemDefinition& trinket) const;

  engine::Routine present();
  engine::Routine transition(ExclusivePresentation::E_Type from, ExclusivePresentation::E_Type to);
  engine::Routine zoomIn();
  engine::Routine restore();
  void takeControl();
  void giveControlBack();
  void holdTrail();
  void letTrailGo();

  // Authored. Curves are read from 0 to 1; their last key says how many seconds that takes.
  engine::Ref<ExclusivePresentation> _levelUp, _challengeComplete, _trinketReceivedPresentation;
  engine::KeyedCurve _cameraZoomCurve;
  engine::KeyedCurve _restoreCameraZoomCurve;
  engine::KeyedCurve _restoreSimSpeedCurve;

  // Running
  std::deque<QueuedPresentation> _queuedPresentations;
  engine::Ref<ExclusivePresentation> _currentPresentation;
  bool _isPresenting = false;
  bool _isLimitingControl = false;
  engine::Ref<engine::Ribbon> _trail;
  float _trailSeconds = 0;  // as it was
  OpenMenus::Entry _entry;
  Subscriptions _events;
  static inline engine::Ref<GamePresentationCoordinator> _singleton;
};

}  // namespace N_game
