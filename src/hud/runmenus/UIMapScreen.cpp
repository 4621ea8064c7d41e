#include "hud/runmenus/UIMapScreen.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/draw/Picture.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UIMapScreen> registered{"UIMapScreen"};

constexpr float timeToLook = 0.4f;  // seconds
constexpr float timeToTravel = 0.7f;
constexpr float timeToExit = 0.7f;
constexpr float hopHeight = 6;
constexpr float margin = 14;      // of the parchment, beyond the first and last rows
constexpr float viewHeight = 54;  // for the rooms, below the sign
constexpr float viewMiddle = -9;

const MapState* mapState() {
  const Profile* profile = Profile::singleton();
  return profile ? profile->mapState() : nullptr;
}

}  // namespace

void UIRoomVisualizationData::describe(engine::Describe<UIRoomVisualizationData>& type) {
  type.field("specialRoomType", &UIRoomVisualizationData::specialRoomType)
      .required("roomPrefab", &UIRoomVisualizationData::roomPrefab);
}

void UIMapScreen::describe(engine::Describe<UIMapScreen>& type) {
  using Self = UIMapScreen;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("roomAnchor", &Self::_roomAnchor)
      .required("parchment", &Self::_parchment)
      .required("heroSticker", &Self::_heroSticker)
      .required("heroStickerPictures", &Self::_heroStickerPictures)
      .required("roomVisualizationDatas", &Self::_roomVisualizationDatas)
      .required("worldEndRoomPrefab", &Self::_worldEndRoomPrefab)
      .required("pathPrefab", &Self::_pathPrefab)
      .field("spacing", &Self::_spacing)
      .field("stitchLength", &Self::_stitchLength)
      .required("actTransitionLerpTime", &Self::_actTransitionLerpTime);
}

void UIMapScreen::onCreated() {
  using Self = UIMapScreen;
  _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::startTransitions>(this));
  _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::exitTransitionComplete>(this));
}

void UIMapScreen::onEnabled() {
  using Self = UIMapScreen;
  _events.join<&Self::reset>(E_UIEvent::MapResetRequested, this);
  _events.join<&Self::startNewAct>(E_UIEvent::MapNewWorldRequested, this);
  _events.join<&Self::startRun>(E_UIEvent::StartRunMapUIRequested, this);
  _events.join<&Self::show>(E_UIEvent::MapUIRequested, this);
  _events.join<&Self::onLoaded>(E_GameEvent::EGE_MapLoadFromSave, this);
}

void UIMapScreen::reset() {
  for (engine::SceneObject* child : _roomAnchor->children()) child->destroy();
  _rooms.clear();
}

void UIMapScreen::startNewAct() {
  initialize();
  _isNewAct = true;
}

void UIMapScreen::startRun() {
  if (_rooms.empty()) startNewAct();
  show();
}

void UIMapScreen::show() { _panel->enter(); }

// --- Building

void UIMapScreen::initialize() {
  reset();
  if (!mapState()) return;
  const Map& map = mapState()->map();
  for (int row = 0; row < map.rowCount(); ++row) {
    for (int column = 0; column < map.columnCount(); ++column) {
      const MapRoom* room = map.getRoomFor({row, column});
      if (!room) continue;
      for (engine::Vec2 destination : room->destinations) makePath(room->position, destination);
      makeRoom(*room);
    }
  }
  const std::vector<engine::Vec2>& path = mapState()->path();
  std::for_each(path.begin(), path.end() - 1, [this](auto position) { setRoomVisited(position); });

  const float height = lastRow() * _spacing.y + 2 * margin;
  _parchment->setSize({90, height});
  _parchment->object().setPosition({0, margin - height / 2, 0});
  _heroSticker->setPicture(
      _heroStickerPictures.at(static_cast<int>(Profile::singleton()->heroType())));
  standAt(mapState()->previousPosition());
}

// The next way begins in the room that the saved run is in.
void UIMapScreen::onLoaded() {
  initialize();
  if (mapState()) standAt(mapState()->currentPosition());
}

void UIMapScreen::standAt(engine::Vec2 position) {
  _heroSticker->object().setPosition({placeOf(position), 0});
  scrollTo(position.x);
}

engine::Vec2 UIMapScreen::placeOf(engine::Vec2 position) const {
  const float middle = (mapState()->map().columnCount() - 1) / 2.0f;
  return engine::Vec2(position.y - middle, -position.x) * _spacing;
}

float UIMapScreen::lastRow() const { return static_cast<float>(mapState()->map().rowCount() - 1); }

const engine::Template& UIMapScreen::prefabOf(const MapRoom& room) const {
  if (room.isWorldEndRoom) return *_worldEndRoomPrefab;
  const auto kind =
      room.specialRoomDef ? room.specialRoomDef->roomType : E_SpecialRoomType::INVALID;
  for (const UIRoomVisualizationData& data : _roomVisualizationDatas) {
    if (data.specialRoomType == kind) return *data.roomPrefab;
  }
  return *_roomVisualizationDatas.front().roomPrefab;
}

void UIMapScreen::makeRoom(const MapRoom& room) {
  engine::SceneObject& object =
      engine::current().instantiate(prefabOf(room), engine::Vec3(placeOf(room.position), 0),
                                    engine::noRotation, _roomAnchor.get());
  _rooms.emplace_back(room.position, &object);
}

void UIMapScreen::makePath(engine::Vec2 from, engine::Vec2 to) {
  const engine::Vec2 start = placeOf(from);
  const engine::Vec2 way = placeOf(to) - start;
  const float length = glm::length(way);
  const float angle = glm::degrees(std::atan2(way.y, way.x));
  for (float at = _stitchLength / 2; at < length; at += _stitchLength) {
    engine::current().instantiate(*_pathPrefab, engine::Vec3(start + way * (at / length), 0),
                                  engine::turned(angle), _roomAnchor.get());
  }
}

void UIMapScreen::setRoomVisited(engine::Vec2 position) {
  for (const auto& [own, object] : _rooms) {
    if (own == position) object->get<engine::SpriteRenderer>()->setFrame(1);
  }
}

// --- Showing

void UIMapScreen::startTransitions() {
  if (mapState()) {
    start(present());
  } else {
    _panel->exit();
  }
}

engine::Routine UIMapScreen::present() {
  if (_isNewAct) co_await showWholeAct();
  co_await engine::seconds(timeToLook);
  co_await travel();
  for (engine::Vec2 position : mapState()->path()) setRoomVisited(position);
  co_await engine::seconds(timeToExit);
  _panel->exit();
}

void UIMapScreen::scrollTo(float row) {
  const float half = viewHeight / _spacing.y / 2;
  const float shown = std::clamp(row, half, std::max(half, lastRow() - half));
  _roomAnchor->parent()->setPosition({0, viewMiddle + shown * _spacing.y, 0});
}

engine::Routine UIMapScreen::showWholeAct() {
  _isNewAct = false;
  float time = 0;
  while (time < _actTransitionLerpTime.lastTime()) {
    scrollTo(lastRow() * (1 - _actTransitionLerpTime.at(time)));
    co_await engine::nextFrame();
    time += engine::services().clock.frameTime();
  }
  scrollTo(0);
}

engine::Routine UIMapScreen::travel() {
  const engine::Vec2 from = mapState()->previousPosition();
  const engine::Vec2 to = mapState()->currentPosition();
  float part = 0;
  while (part < 1) {
    co_await engine::nextFrame();
    part = std::min(1.0f, part + engine::services().clock.frameTime() / timeToTravel);
    const float eased = glm::smoothstep(0.0f, 1.0f, part);
    const engine::Vec2 hop(0, hopHeight * std::sin(part * glm::pi<float>()));
    const engine::Vec2 place = glm::mix(placeOf(from), placeOf(to), eased) + hop;
    _heroSticker->object().setPosition({place, 0});
    scrollTo(glm::mix(from.x, to.x, eased));
  }
}

void UIMapScreen::exitTransitionComplete() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_MapTransitionAnimsCompleted);
}

}  // namespace N_game
