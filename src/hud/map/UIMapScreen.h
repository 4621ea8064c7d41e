#pragma once

#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/data/Curve.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "hud/map/MapDoor.h"
#include "hud/map/MapGround.h"
#include "hud/map/MapHero.h"
#include "hud/map/MapView.h"
#include "hud/map/UIMapRoom.h"
#include "run/map/MapGenerationParameters.h"

namespace N_game {

class MapState;

// The looks of a land's ordinary rooms, or of a kind of special ones; one of them is drawn for each
// room.
struct UIRoomVisualizationData {
  static void describe(engine::Describe<UIRoomVisualizationData>&);

  E_BiomeType biomeType = E_BiomeType::ERT_INVALID;
  E_SpecialRoomType specialRoomType = E_SpecialRoomType::INVALID;
  std::vector<const engine::Template*> roomPrefabs;
};

// The act map. Between two boards it shows the whole act when it is new, then the hero's way to the
// next room; while a board is played it can be opened and scrolled. It chooses nothing: the exit
// that the hero took has done that.
class UIMapScreen final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_MapPresentationState, int, INVALID = -1, PauseScreen, NewAct, NextRoom,
                     COUNT)

  static void describe(engine::Describe<UIMapScreen>&);

  void reset();
  void initialize();
  void startNewAct();
  void roomTransitionStarted();
  void setPosToDefault();  // the hero's room in sight

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override { _events.leave(); }

 private:
  static const MapState* mapState();  // none without a run

  void check(const engine::Value& where) const;
  struct Room {
    engine::Vec2 position;
    engine::Ref<UIMapRoom> graphic;
  };

  void onMapLoadFromSave();
  void retrace();  // builds the map with all of the way so far
  void startRun();
  void onOpenedAsMenu();
  void showNextRoom();
  void startTransitions();
  void exitTransitionComplete();
  engine::Routine present();
  engine::Routine showWholeAct();
  void showActTitle();

  void makeRoom(const MapRoom& room);
  void makeFloorNumbers();
  const engine::Template& prefabOf(const MapRoom& room) const;
  UIMapRoom* roomAt(engine::Vec2 position) const;
  void setRoomVisited(engine::Vec2 position, bool playSound);
  void leave(engine::Vec2 position);
  void markWaysOn(std::size_t reached);
  void markAllWaysOn();
  void letBossWatch(bool isWatching);
  void putHero(engine::Vec2 place);
  engine::Routine walk(engine::Vec2 from, engine::Vec2 to, float time);

  engine::Vec2 placeOf(engine::Vec2 position) const;  // of (row, column), below the room anchor
  void letBossWaitAside(const engine::SceneObject& room) const;
  float lastRow() const;
  float rowsDown() const;  // to the last door, which lies further on than any other

  // Authored
  engine::Ref<UIAnimatedPanel> _animatedPanel;
  engine::Ref<engine::SceneObject> _roomAnchor;
  engine::Ref<MapView> _view;
  std::vector<engine::Ref<engine::SpriteRenderer>> _backgroundSVGAnimators;  // a frame a world
  engine::Ref<engine::SpriteRenderer> _frame;                                // the cloth's hem
  engine::Ref<MapGround> _ground;
  const engine::Template* _floorNumberPrefab = nullptr;
  const engine::Template* _heroPrefab = nullptr;                 // a frame for each hero
  const engine::Template* _heroStickerPrefab = nullptr;          // the same
  std::vector<UIRoomVisualizationData> _roomVisualizationDatas;  // the first serves all others
  const engine::Template* _puzzleRunFinaleVisualizationPrefab = nullptr;
  float _scaleHelperX = 11;  // from row to row
  float _scaleHelperY = 15;  // from column to column
  float _floorNumberX = -38;
  float _skyAbove = 0;          // of the cloth, above the first row
  float _belowLastRow = 0;      // of it, with room for the boss
  float _leastHeight = 0;       // of it, around a sky with one row of hills
  int _lastStretch = 0;         // rows that the roads to the last door are longer
  float _widening = 0;          // of them, on the way
  engine::Vec2 _behindHill{0};  // from the boss to where the last road leads, on a wide map
  float _titleBelowPuzzle = 0;  // where its short map leaves room
  float _columnsApartBesideLegend = 16;  // in place of scaleHelperY on a wide map
  float _columnsAside = 0;               // from a wide map's middle to its columns
  float _bossAside = 0;                  // and to the boss, who waits beside them
  engine::Ref<MapDoor> _door;
  engine::Vec2 _stickerXOffsetRange{0};
  float _stickerYOffset = 0;
  engine::Vec2 _stickerRotationRange{0};
  std::vector<engine::Ref<engine::Animator>> _actTitleAnimators;  // by world
  engine::Ref<engine::Animator> _dailyPuzzleTitleAnimator;
  engine::KeyedCurve _actTransitionLerpTime;  // over seconds: from the act's last row to its first
  const engine::SoundClip* _newActMusic = nullptr;

  // Running
  E_MapPresentationState _mapPresentationState = E_MapPresentationState::PauseScreen;
  std::vector<Room> _rooms;
  engine::Ref<MapHero> _hero;
  Subscriptions _events;
};

}  // namespace N_game
