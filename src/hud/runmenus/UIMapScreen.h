#pragma once

#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/data/Curve.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "hud/frame/PageScroll.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "hud/runmenus/MapGround.h"
#include "hud/runmenus/MapHero.h"
#include "hud/runmenus/UIMapLegend.h"
#include "hud/runmenus/UIMapRoom.h"
#include "hud/runmenus/WatchfulEye.h"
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
  bool isPuzzle() const;
  bool isWide() const { return _legend->isBeside() && !isPuzzle(); }
  float width() const { return isWide() ? _widthBesideLegend : 1; }
  void makeWidth();
  void letBossWaitAside(const engine::SceneObject& room) const;
  void comeCloseTo(engine::Vec2 place, float part);
  void setShown(bool isShown);
  void scrollTo(float row);
  float lastRow() const;
  float rowsDown() const;  // to the last door, which lies further on than any other

  // Authored
  engine::Ref<UIAnimatedPanel> _animatedPanel;
  engine::Ref<engine::SceneObject> _roomAnchor;
  PageScroll _scroll;
  std::vector<engine::Ref<engine::SpriteRenderer>> _backgroundSVGAnimators;  // a frame a world
  engine::Ref<engine::SpriteRenderer> _frame;  // of them: as long as the map
  engine::Ref<UIMapLegend> _legend;
  engine::Ref<MapGround> _ground;
  const engine::Template* _floorNumberPrefab = nullptr;
  const engine::Template* _heroPrefab = nullptr;                 // a frame for each hero
  const engine::Template* _heroStickerPrefab = nullptr;          // the same
  std::vector<UIRoomVisualizationData> _roomVisualizationDatas;  // the first serves all others
  const engine::Template* _puzzleRunFinaleVisualizationPrefab = nullptr;
  float _scaleHelperX = 11;  // from row to row
  float _scaleHelperY = 15;  // from column to column
  float _floorNumberX = -38;
  float _widthBesideLegend = 1;                            // of the cloth: so many times as wide
  std::vector<engine::Ref<engine::SceneObject>> _widened;  // what hangs as far out as the cloth
  float _asideBesideLegend = 0;                            // where the cloth hangs then
  std::vector<engine::Ref<engine::SceneObject>> _aside;    // what hangs there with it
  float _columnsApartBesideLegend = 16;                    // what scaleHelperY is to a narrow one
  float _columnsAside = 0;  // of a wide cloth: the columns, and who waits beside them
  float _bossAside = 0;
  engine::Ref<engine::SpriteRenderer> _lightOfPlace;  // out of the door that the hero enters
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
  float _shownRow = 0;
  engine::Vec2 _closeTo{0};
  float _builtWidth = 1;
  float _height = 0;  // of the whole map
  float _wantedRow = 0;
  Subscriptions _events;
};

}  // namespace N_game
