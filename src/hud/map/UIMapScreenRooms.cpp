// What the act map shows: its rooms and roads, and the hero on them.
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "hud/map/UIMapScreen.h"
#include "hud/map/WaitingBoss.h"
#include "hud/map/WatchfulEye.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

constexpr float nearby = 0.5f;  // the part of the way after which the hero is seen

const engine::Template& drawn(const std::vector<const engine::Template*>& prefabs) {
  return *prefabs[engine::services().random.range(0, static_cast<int>(prefabs.size()))];
}

void showHeroOn(engine::SceneObject& object) {
  const int hero = static_cast<int>(Profile::singleton()->heroType());
  object.getInChildren<engine::SpriteRenderer>()->setFrame(std::max(0, hero));
}

float drawn(engine::Vec2 range) { return engine::services().random.range(range.x, range.y); }

}  // namespace

void UIMapScreen::initialize() {
  reset();
  if (!mapState()) return;
  const Map& map = mapState()->map();
  const bool isPuzzle = Profile::singleton()->isPuzzle();
  _view->fit({.rows = rowsDown(), .apart = _scaleHelperX, .hasLegend = !isPuzzle});
  const float width = _view->width();
  const float height =
      std::max(_leastHeight, rowsDown() * _scaleHelperX + _skyAbove + _belowLastRow);
  _ground->make({.rows = rowsDown(),
                 .apart = _scaleHelperX,
                 .width = width,
                 .lowerEnd = _skyAbove - height,
                 .isWide = _view->isWide()});
  for (int row = 0; row < map.rowCount(); ++row) {
    for (int column = 0; column < map.columnCount(); ++column) {
      const engine::Vec2 position(row, column);
      if (const MapRoom* room = map.getRoomFor(position)) makeRoom(*room);
    }
  }
  makeFloorNumbers();
  for (const auto& background : _backgroundSVGAnimators) {
    const int world = Profile::singleton()->currentWorldIndexModEndless();
    if (background->frameCount() > world) background->setFrame(world);
  }
  _frame->setSize({90 * width, height});
  _frame->object().setPosition({0, _skyAbove - height / 2, 0});
  _dailyPuzzleTitleAnimator->object().setPosition({0, isPuzzle ? _titleBelowPuzzle : 0, 0});
  // A new act begins at its end.
  const bool isNew = _mapPresentationState == E_MapPresentationState::NewAct;
  _view->scrollTo(isNew ? rowsDown() : mapState()->previousPosition().x);
}

engine::Vec2 UIMapScreen::placeOf(engine::Vec2 position) const {
  const float middle = static_cast<float>(mapState()->map().columnCount() / 2);
  const float apart = _view->isWide() ? _columnsApartBesideLegend : _scaleHelperY;
  const float row = position.x < lastRow() ? position.x : rowsDown();
  return {(position.y - middle) * apart + (_view->isWide() ? _columnsAside : 0),
          -row * _scaleHelperX};
}

float UIMapScreen::lastRow() const { return static_cast<float>(mapState()->map().rowCount() - 1); }

float UIMapScreen::rowsDown() const {
  return lastRow() + static_cast<float>(Profile::singleton()->isPuzzle() ? 0 : _lastStretch);
}

const engine::Template& UIMapScreen::prefabOf(const MapRoom& room) const {
  const auto& special = room.specialRoomDef;
  if (room.isWorldEndRoom && Profile::singleton()->isPuzzle()) {
    return *_puzzleRunFinaleVisualizationPrefab;
  }
  if (room.isWorldEndRoom && special && special->nodeDef && special->nodeDef->mapDisplayPrefab) {
    return *special->nodeDef->mapDisplayPrefab;
  }
  const int biome = mapState()->map().getBiomeIndexFor(room.position);
  for (const UIRoomVisualizationData& data : _roomVisualizationDatas) {
    const bool isOfItsKind = special ? data.specialRoomType == special->roomType
                                     : static_cast<int>(data.biomeType) == biome;
    if (isOfItsKind) return drawn(data.roomPrefabs);
  }
  return *_roomVisualizationDatas.front().roomPrefabs.front();
}

void UIMapScreen::makeRoom(const MapRoom& room) {
  engine::SceneObject& object =
      engine::current().instantiate(prefabOf(room), engine::Vec3(placeOf(room.position), 0),
                                    engine::noRotation, _roomAnchor.get());
  UIMapRoom* graphic = object.get<UIMapRoom>();
  std::vector<engine::Vec2> ways;
  for (engine::Vec2 destination : room.destinations) {
    const engine::Vec2 way = placeOf(destination) - placeOf(room.position);
    if (std::find(ways.begin(), ways.end(), way) == ways.end()) ways.push_back(way);
  }
  if (room.isWorldEndRoom && _view->isWide()) {
    ways.push_back(engine::Vec2(_bossAside - placeOf(room.position).x, 0) + _behindHill);
  }
  const bool isBeforeLast = room.position.x + 1 == lastRow() && !Profile::singleton()->isPuzzle();
  graphic->initialize(ways, isBeforeLast ? _widening : 0);
  graphic->build(Profile::singleton()->currentWorldIndexModEndless(),
                 static_cast<int>(room.position.x + room.position.y / 2));
  for (engine::Vec2 way : ways) {
    if (isBeforeLast) _ground->lightRoad(*graphic, way);
  }
  letBossWaitAside(object);
  _rooms.push_back({room.position, graphic});
}

void UIMapScreen::letBossWaitAside(const engine::SceneObject& room) const {
  if (!_view->isWide()) return;
  for (auto* boss : room.getAllInChildren<WaitingBoss>(true)) {
    boss->waitAt(_bossAside, Profile::singleton()->currentWorldIndexModEndless());
  }
}

// Counted on from act to act.
void UIMapScreen::makeFloorNumbers() {
  const int rows = mapState()->map().rowCount();
  const Profile& profile = *Profile::singleton();
  const int first = profile.isPuzzle() ? 1 : profile.currentWorldIndex() * rows + 1;
  for (int row = 0; row < rows; ++row) {
    const engine::Vec3 place(_floorNumberX * _view->width(), placeOf({row, 0}).y, 0);
    engine::SceneObject& number = engine::current().instantiate(
        *_floorNumberPrefab, place, engine::noRotation, _roomAnchor.get());
    number.get<engine::TextRenderer>()->setText(std::to_string(first + row));
  }
}

void UIMapScreen::onMapLoadFromSave() {
  _mapPresentationState = E_MapPresentationState::PauseScreen;
  retrace();
}

void UIMapScreen::retrace() {
  initialize();
  if (!mapState()) return;
  const std::vector<engine::Vec2>& path = mapState()->path();
  const bool isOnTheWay = _mapPresentationState == E_MapPresentationState::NextRoom;
  const std::size_t reached = path.size() - (isOnTheWay && path.size() > 1);
  for (std::size_t i = 0; i < reached; ++i) {
    setRoomVisited(path[i], false);
    if (i == 0) continue;
    leave(path[i - 1]);
    const engine::Vec2 way = placeOf(path[i]) - placeOf(path[i - 1]);
    if (UIMapRoom* room = roomAt(path[i - 1])) room->animateConnectionLine(way, true);
  }
  markWaysOn(reached);
  setPosToDefault();
}

UIMapRoom* UIMapScreen::roomAt(engine::Vec2 position) const {
  const auto found = std::find_if(_rooms.begin(), _rooms.end(),
                                  [&](const Room& room) { return room.position == position; });
  return found == _rooms.end() ? nullptr : found->graphic.get();
}

void UIMapScreen::setRoomVisited(engine::Vec2 position, bool playSound) {
  UIMapRoom* room = roomAt(position);
  if (room && playSound) room->playVisitedSound();
  if (room) room->lightWindows(!playSound);
  const engine::Vec2 offset(drawn(_stickerXOffsetRange), _stickerYOffset);
  engine::SceneObject& sticker = engine::current().instantiate(
      *_heroStickerPrefab, engine::Vec3(placeOf(position) + offset, 0),
      engine::turned(drawn(_stickerRotationRange)), _roomAnchor.get());
  showHeroOn(sticker);
  if (playSound) sticker.getInChildren<engine::AnimationPlayer>()->play("pop");
  putHero(placeOf(position));
}

void UIMapScreen::putHero(engine::Vec2 place) {
  if (!_hero) {
    engine::SceneObject& hero = engine::current().instantiate(
        *_heroPrefab, engine::Vec3(0), engine::noRotation, _roomAnchor.get());
    showHeroOn(hero);
    _hero = hero.get<MapHero>();
  }
  _hero->standAt(place);
}

// Lights go on where the hero is expected.
engine::Routine UIMapScreen::walk(engine::Vec2 from, engine::Vec2 to, float time) {
  const engine::Vec2 way = placeOf(to) - placeOf(from);
  const engine::Ref<UIMapRoom> room = roomAt(from);
  const engine::Ref<UIMapRoom> next = roomAt(to);
  if (_hero) _hero->setOut();
  for (float passed = 0; passed < time; passed += engine::services().clock.frameTime()) {
    if (_hero && room) _hero->walk(*room, way, passed / time);
    if (next && passed > time * nearby) next->lightWindows(false);
    co_await engine::nextFrame();
  }
  if (_hero) _hero->arrive();
}

// The boss watches the hero. Before the hero is there, it watches the place where the way begins.
void UIMapScreen::letBossWatch(bool isWatching) {
  engine::SceneObject* watched = isWatching && _hero ? &_hero->object() : nullptr;
  if (isWatching && !watched && !_rooms.empty()) watched = &_rooms.front().graphic->object();
  for (auto* eye : _roomAnchor->getAllInChildren<WatchfulEye>(true)) eye->watch(watched);
}

void UIMapScreen::leave(engine::Vec2 position) {
  if (UIMapRoom* room = roomAt(position)) room->strikeOut();
}

void UIMapScreen::markAllWaysOn() { markWaysOn(mapState()->path().size()); }

// Light falls on where the hero has been and may still get to, with the roads between. The next
// rooms shine only when the player opens the map. When it comes by itself between two boards, they
// would seem to wait for a choice.
void UIMapScreen::markWaysOn(std::size_t reached) {
  const Map& map = mapState()->map();
  const bool isLookedUp = _mapPresentationState == E_MapPresentationState::PauseScreen;
  const std::vector<engine::Vec2>& path = mapState()->path();
  reached = std::clamp<std::size_t>(reached, 1, path.size());
  const engine::Vec2 here = path[reached - 1];
  std::vector<engine::Vec2> lit(path.begin(), path.begin() + static_cast<std::ptrdiff_t>(reached));
  for (const Room& room : _rooms) {
    const auto found = std::ranges::find(lit, room.position);
    const bool isLit = found != lit.end();
    const bool isBehind = isLit && room.position.x < here.x;
    const engine::Vec2 taken = isBehind ? *std::next(found) : here;
    room.graphic->setLit(isLit);
    room.graphic->setWithinReach(isLookedUp &&
                                 map.getRoomFor(here)->hasConnectionTo(room.position));
    for (engine::Vec2 onward : map.getRoomFor(room.position)->destinations) {
      const bool isOpen = isBehind ? onward == taken : isLit;
      room.graphic->setRoadLit(placeOf(onward) - placeOf(room.position), isOpen);
      if (isOpen && !isBehind) lit.push_back(onward);
    }
  }
}

}  // namespace N_game
