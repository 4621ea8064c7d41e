#pragma once

#include "app/events/Subscriptions.h"
#include "engine/data/Curve.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Template.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "run/map/MapRoom.h"

namespace N_game {

// The graphic of a kind of room; frame 1 of its picture shows it visited.
struct UIRoomVisualizationData {
  static void describe(engine::Describe<UIRoomVisualizationData>&);

  E_SpecialRoomType specialRoomType = E_SpecialRoomType::INVALID;  // an ordinary one
  const engine::Template* roomPrefab = nullptr;
};

// The act map between two boards: shows the whole act when it is new, then the hero's way to the
// next room. It chooses nothing; the exit that the hero took has done that.
class UIMapScreen final : public engine::Component {
 public:
  static void describe(engine::Describe<UIMapScreen>&);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void reset();
  void initialize();
  void onLoaded();
  void standAt(engine::Vec2 position);
  void startNewAct();
  void startRun();
  void show();
  void startTransitions();
  void exitTransitionComplete();

  void makeRoom(const MapRoom& room);
  void makePath(engine::Vec2 from, engine::Vec2 to);
  const engine::Template& prefabOf(const MapRoom& room) const;
  void setRoomVisited(engine::Vec2 position);

  engine::Routine present();
  engine::Routine showWholeAct();
  engine::Routine travel();

  engine::Vec2 placeOf(engine::Vec2 position) const;  // of (row, column), below the room anchor
  void scrollTo(float row);
  float lastRow() const;

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::SceneObject> _roomAnchor;
  engine::Ref<engine::SpriteRenderer> _parchment;
  engine::Ref<engine::SpriteRenderer> _heroSticker;
  std::vector<const engine::Picture*> _heroStickerPictures;      // by E_Hero
  std::vector<UIRoomVisualizationData> _roomVisualizationDatas;  // the first serves all others
  const engine::Template* _worldEndRoomPrefab = nullptr;
  const engine::Template* _pathPrefab = nullptr;  // one stitch
  engine::Vec2 _spacing{15, 17};                  // of columns and rows
  float _stitchLength = 6;
  engine::KeyedCurve _actTransitionLerpTime;  // over seconds: from the act's last row to its first

  // Running
  std::vector<std::pair<engine::Vec2, engine::Ref<engine::SceneObject>>> _rooms;
  bool _isNewAct = false;
  Subscriptions _events;
};

}  // namespace N_game
