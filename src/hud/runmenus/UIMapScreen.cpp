/*
 * Builds the act map from the profile's MapState and plays the hero's move from the previous
 * position to the current one. Events set _mapPresentationState and, for a transition, let the
 * panel enter; once it has, startTransitions() starts present(), which ends by letting the panel
 * exit, and exitTransitionComplete() then tells the application's state machine. In the
 * PauseScreen state nothing is played and the player scrolls instead. Rooms are placed for the
 * width kept in _builtWidth, so when that no longer fits, setPosToDefault() has the map built
 * again with the way so far.
 */
#include "hud/runmenus/UIMapScreen.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/draw/Camera.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "hud/runmenus/WaitingBoss.h"
#include "presentation/sound/AudioMan.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UIMapScreen> registered{"UIMapScreen"};

constexpr float flashCurrentRoomTime = 0.4f;  // seconds
constexpr float highlightConnectionTime = 0.4f;
constexpr float setNextRoomVisitedTime = 0.5f;
constexpr float exitTime = 1;
constexpr float closest = 5;       // how large the place is when its door opens
constexpr float lightFrom = 0.7f;  // the part of the way in from which its light fills the view
constexpr float fullLight = 9;     // of its picture, to fill the widest view
constexpr engine::Vec2 doorway{0, -1.5f};
constexpr float scrollEasing = 7;           // how fast the map follows, a second
constexpr float nearby = 0.5f;              // the part of the way after which it is seen
constexpr float titleBelowPuzzle = -26;     // where its short map leaves room
constexpr float margin = 11;                // of the map, beyond the last row
constexpr float skyAbove = 18;              // of it, above the first one
constexpr float leastHeight = 39;           // around a sky with one row of hills
constexpr int lastStretch = 1;              // rows that the roads to the last door are longer
constexpr float widening = 0.9f;            // of them, on the way
constexpr engine::Vec2 behindHill{-9, -8};  // of the boss: where the last road leads
constexpr float topOfView = 15;     // from the upper edge of the view to the first row shown
constexpr float roomForBoss = 11;   // below the last row
constexpr float bottomOfView = 20;  // from the lower edge, or the legend, to the last one

const MapState* mapState() {
  const Profile* profile = Profile::singleton();
  return profile ? profile->mapState() : nullptr;
}

// Unlike mapState(), this takes the profile for granted.
E_RunType runType() { return Profile::singleton()->activeRunType(); }

const engine::Template& drawn(const std::vector<const engine::Template*>& prefabs) {
  return *prefabs[engine::services().random.range(0, static_cast<int>(prefabs.size()))];
}

void showHeroOn(engine::SceneObject& object) {
  const int hero = static_cast<int>(Profile::singleton()->heroType());
  // A hero type below 0 shows the first frame.
  object.getInChildren<engine::SpriteRenderer>()->setFrame(std::max(0, hero));
}

float drawn(engine::Vec2 range) { return engine::services().random.range(range.x, range.y); }

}  // namespace

void UIRoomVisualizationData::describe(engine::Describe<UIRoomVisualizationData>& type) {
  using Self = UIRoomVisualizationData;
  type.field("biomeType", &Self::biomeType)
      .field("specialRoomType", &Self::specialRoomType)
      .required("roomPrefabs", &Self::roomPrefabs);
}

void UIMapScreen::describe(engine::Describe<UIMapScreen>& type) {
  using Self = UIMapScreen;
  type.base<engine::Component>()
      .required("animatedPanel", &Self::_animatedPanel)
      .required("roomAnchor", &Self::_roomAnchor)
      .required("scroll", &Self::_scroll)
      .field("backgroundSVGAnimators", &Self::_backgroundSVGAnimators)
      .required("frame", &Self::_frame)
      .required("legend", &Self::_legend)
      .required("ground", &Self::_ground)
      .required("floorNumberPrefab", &Self::_floorNumberPrefab)
      .required("heroPrefab", &Self::_heroPrefab)
      .required("heroStickerPrefab", &Self::_heroStickerPrefab)
      .required("roomVisualizationDatas", &Self::_roomVisualizationDatas)
      .required("puzzleRunFinaleVisualizationPrefab", &Self::_puzzleRunFinaleVisualizationPrefab)
      .field("scaleHelperX", &Self::_scaleHelperX)
      .field("scaleHelperY", &Self::_scaleHelperY)
      .field("floorNumberX", &Self::_floorNumberX)
      .field("widthBesideLegend", &Self::_widthBesideLegend)
      .field("widened", &Self::_widened)
      .field("asideBesideLegend", &Self::_asideBesideLegend)
      .field("aside", &Self::_aside)
      .field("columnsApartBesideLegend", &Self::_columnsApartBesideLegend)
      .field("columnsAside", &Self::_columnsAside)
      .field("bossAside", &Self::_bossAside)
      .required("lightOfPlace", &Self::_lightOfPlace)
      .field("stickerXOffsetRange", &Self::_stickerXOffsetRange)
      .field("stickerYOffset", &Self::_stickerYOffset)
      .field("stickerRotationRange", &Self::_stickerRotationRange)
      .required("actTitleAnimators", &Self::_actTitleAnimators)
      .required("dailyPuzzleTitleAnimator", &Self::_dailyPuzzleTitleAnimator)
      .required("actTransitionLerpTime", &Self::_actTransitionLerpTime)
      .field("newActMusic", &Self::_newActMusic)
      .check<&Self::check>();
}

// prefabOf() draws from the list of the kind it finds and otherwise takes the first prefab of the
// first kind, so neither the kinds nor their prefabs may be empty.
void UIMapScreen::check(const engine::Value& where) const {
  const auto isEmpty = [](const UIRoomVisualizationData& data) { return data.roomPrefabs.empty(); };
  if (_roomVisualizationDatas.empty() || std::ranges::any_of(_roomVisualizationDatas, isEmpty)) {
    where.fail("every kind of room needs its looks");
  }
}

void UIMapScreen::onCreated() {
  using Self = UIMapScreen;
  // Added at creation and not taken back in onDisabled(), unlike the event subscriptions.
  _animatedPanel->enterCompletedListeners().add(
      engine::Delegate<>::to<&Self::startTransitions>(this));
  _animatedPanel->exitCompletedListeners().add(
      engine::Delegate<>::to<&Self::exitTransitionComplete>(this));
}

void UIMapScreen::onEnabled() {
  using Self = UIMapScreen;
  _events.join<&Self::reset>(E_UIEvent::MapResetRequested, this);
  _events.join<&Self::startNewAct>(E_UIEvent::MapNewWorldRequested, this);
  _events.join<&Self::startRun>(E_UIEvent::StartRunMapUIRequested, this);
  _events.join<&Self::showNextRoom>(E_UIEvent::MapUIRequested, this);
  _events.join<&Self::onOpenedAsMenu>(E_UIEvent::MapMenuOpened, this);
  _events.join<&Self::onMapLoadFromSave>(E_GameEvent::EGE_MapLoadFromSave, this);
}

void UIMapScreen::reset() {
  // Rooms, road pieces, floor numbers, stickers and the hero are all made below the room anchor,
  // so emptying it clears the map.
  for (engine::SceneObject* child : _roomAnchor->children()) child->destroy();
  _rooms.clear();
  _shownRow = _wantedRow = 0;
}

void UIMapScreen::startNewAct() {
  // Set before building, because initialize() reads the state to choose the row it scrolls to.
  _mapPresentationState = E_MapPresentationState::NewAct;
  initialize();
}

// Whoever looks at the map on the practice board has seen it before the run begins.
void UIMapScreen::onOpenedAsMenu() {
  // Has to change first: markWaysOn() lets the rooms within reach shine only in this state.
  _mapPresentationState = E_MapPresentationState::PauseScreen;
  if (mapState()) markAllWaysOn();
  letBossWatch(true);
}

// After the practice board no new world has been announced.
void UIMapScreen::startRun() {
  // A map already built for the new act is kept, so that it isn't made twice.
  if (_mapPresentationState != E_MapPresentationState::NewAct || _rooms.empty()) startNewAct();
  _animatedPanel->enter();
}

void UIMapScreen::showNextRoom() {
  // The state must change before the scrolling: left at PauseScreen, setPosToDefault() would show
  // the room the hero is going to instead of the one he leaves.
  roomTransitionStarted();
  setPosToDefault();
  _animatedPanel->enter();
}

void UIMapScreen::roomTransitionStarted() {
  if (_mapPresentationState == E_MapPresentationState::NewAct) return;
  _mapPresentationState = E_MapPresentationState::NextRoom;
  letBossWatch(false);
  // A path of one room gives 0 here, which markWaysOn() raises to 1.
  markWaysOn(mapState()->path().size() - 1);  // the hero hasn't set out yet
}

// --- Building

void UIMapScreen::initialize() {
  reset();
  if (!mapState()) return;
  const Map& map = mapState()->map();
  // Comes before the ground, the floor numbers and the frame, which take their measures from
  // _builtWidth.
  makeWidth();
  // With 6 rows down at 11 units each this is 66 + 18 + 11 + 11 = 106. The map then reaches from
  // 18 above the first row to 18 - 106 = -88, and the frame's middle lies at -35.
  _height = std::max(leastHeight, rowsDown() * _scaleHelperX + skyAbove + margin + roomForBoss);
  _ground->make({.rows = rowsDown(),
                 .apart = _scaleHelperX,
                 .width = _builtWidth,
                 .lowerEnd = skyAbove - _height,
                 .isWide = isWide()});
  for (int row = 0; row < map.rowCount(); ++row) {
    for (int column = 0; column < map.columnCount(); ++column) {
      // Positions hold the row in x and the column in y, so x runs down the map, not across it.
      const engine::Vec2 position(row, column);
      if (const MapRoom* room = map.getRoomFor(position)) makeRoom(*room);
    }
  }
  makeFloorNumbers();
  for (const auto& background : _backgroundSVGAnimators) {
    const int world = Profile::singleton()->currentWorldIndexModEndless();
    // A background without a frame for this world keeps the one it has.
    if (background->frameCount() > world) background->setFrame(world);
  }
  _frame->setSize({90 * _builtWidth, _height});
  _frame->object().setPosition({0, skyAbove - _height / 2, 0});
  _dailyPuzzleTitleAnimator->object().setPosition({0, isPuzzle() ? titleBelowPuzzle : 0, 0});
  const bool isNew = _mapPresentationState == E_MapPresentationState::NewAct;
  scrollTo(isNew ? rowsDown() : mapState()->previousPosition().x);  // a new act begins at its end
}

// It has two boards, and nothing to choose.
bool UIMapScreen::isPuzzle() const { return runType() == E_RunType::DailyPuzzle; }

void UIMapScreen::makeWidth() {
  _builtWidth = width();
  for (const auto& object : _widened) object->setScale({_builtWidth, _builtWidth, 1});
  for (const auto& object : _aside) {
    object->setPosition({isWide() ? _asideBesideLegend : 0, object->position().y, 0});
  }
}

// Turns (row, column) into a place below the room anchor. With 4 columns, 15 units apart on a
// narrow map, the middle is 2, so row 3 and column 3 give (15, -33) at 11 units a row. The last
// row is put at rowsDown() instead of its own number.
engine::Vec2 UIMapScreen::placeOf(engine::Vec2 position) const {
  const float middle = static_cast<float>(mapState()->map().columnCount() / 2);
  const float apart = isWide() ? _columnsApartBesideLegend : _scaleHelperY;
  const float row = position.x < lastRow() ? position.x : rowsDown();
  return {(position.y - middle) * apart + (isWide() ? _columnsAside : 0), -row * _scaleHelperX};
}

float UIMapScreen::lastRow() const { return static_cast<float>(mapState()->map().rowCount() - 1); }

// With 8 rows lastRow() is 7 and this is 8, since the last door lies one stretch further down; in
// a puzzle both are 7.
float UIMapScreen::rowsDown() const {
  return lastRow() + static_cast<float>(isPuzzle() ? 0 : lastStretch);
}

// Goes from the narrowest choice to the widest: the puzzle's finale, the prefab that the last
// room's own node brings, then the first kind that matches. Special rooms are matched by their
// type and the others by biome.
const engine::Template& UIMapScreen::prefabOf(const MapRoom& room) const {
  const auto& special = room.specialRoomDef;
  if (room.isWorldEndRoom && runType() == E_RunType::DailyPuzzle) {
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
  // A room that no kind matches still needs a look.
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
    // Each offset is laid once, so a destination listed twice doesn't get two roads on top of each
    // other.
    if (std::find(ways.begin(), ways.end(), way) == ways.end()) ways.push_back(way);
  }
  if (room.isWorldEndRoom && isWide()) {
    // Measured from the room: with the boss at 40 and the room at 10, the way is (30 - 9, -8) =
    // (21, -8).
    ways.push_back(engine::Vec2(_bossAside - placeOf(room.position).x, 0) + behindHill);
  }
  // Roads from here to the last row are one stretch longer than the others, so they are widened
  // and lit by the ground. A puzzle has no such stretch.
  const bool isBeforeLast = room.position.x + 1 == lastRow() && !isPuzzle();
  graphic->initialize(ways, isBeforeLast ? widening : 0);
  graphic->build(Profile::singleton()->currentWorldIndexModEndless(),
                 static_cast<int>(room.position.x + room.position.y / 2));
  for (engine::Vec2 way : ways) {
    if (isBeforeLast) _ground->lightRoad(*graphic, way);
  }
  letBossWaitAside(object);
  _rooms.push_back({room.position, graphic});
}

void UIMapScreen::letBossWaitAside(const engine::SceneObject& room) const {
  if (!isWide()) return;
  for (auto* boss : room.getAllInChildren<WaitingBoss>(true)) {
    boss->waitAt(_bossAside, Profile::singleton()->currentWorldIndexModEndless());
  }
}

// Counted on from act to act.
void UIMapScreen::makeFloorNumbers() {
  const int rows = mapState()->map().rowCount();
  // The second act of 8 rows has index 1 and begins at 1 * 8 + 1 = 9, so its numbers run to 16. A
  // puzzle counts from 1.
  const int first = isPuzzle() ? 1 : Profile::singleton()->currentWorldIndex() * rows + 1;
  for (int row = 0; row < rows; ++row) {
    // The height comes from placeOf(), so that the last number moves down with the last door.
    const engine::Vec3 place(_floorNumberX * _builtWidth, placeOf({row, 0}).y, 0);
    engine::SceneObject& number = engine::current().instantiate(
        *_floorNumberPrefab, place, engine::noRotation, _roomAnchor.get());
    number.get<engine::TextRenderer>()->setText(std::to_string(first + row));
  }
}

void UIMapScreen::onMapLoadFromSave() {
  _mapPresentationState = E_MapPresentationState::PauseScreen;
  retrace();
}

// Builds the map anew and repeats each step of the path at once, without sounds: stickers, rooms
// left behind and the roads between them.
void UIMapScreen::retrace() {
  initialize();
  if (!mapState()) return;
  const std::vector<engine::Vec2>& path = mapState()->path();
  const bool isOnTheWay = _mapPresentationState == E_MapPresentationState::NextRoom;
  // While the hero is on the way, the path already ends with the room he is going to, so of 4
  // rooms only 3 are retraced. A path of one room is kept whole.
  const std::size_t reached = path.size() - (isOnTheWay && path.size() > 1);
  for (std::size_t i = 0; i < reached; ++i) {
    setRoomVisited(path[i], false);
    if (i == 0) continue;
    leave(path[i - 1]);
    const engine::Vec2 way = placeOf(path[i]) - placeOf(path[i - 1]);
    if (UIMapRoom* room = roomAt(path[i - 1])) room->animateConnectionLine(way, true);
  }
  markWaysOn(reached);
  // Relies on initialize() having filled _rooms and set _builtWidth; otherwise setPosToDefault()
  // would call back into this method.
  setPosToDefault();
}

UIMapRoom* UIMapScreen::roomAt(engine::Vec2 position) const {
  const auto found = std::find_if(_rooms.begin(), _rooms.end(),
                                  [&](const Room& room) { return room.position == position; });
  return found == _rooms.end() ? nullptr : found->graphic.get();
}

// playSound also tells a visit that happens now from one retraced: only the first has its sound
// and the sticker's pop. Either way a new sticker is added, so a room should be visited once for
// each map built.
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
  // The hero is made on the first visit, and later ones only move him.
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
    // With the 0.9 seconds that present() passes, this begins after 0.45 and then runs in each
    // frame until the end, so lightWindows() must bear being called again.
    if (next && passed > time * nearby) next->lightWindows(false);
    co_await engine::nextFrame();
  }
  if (_hero) _hero->arrive();
}

// The hero; or the place where one will begin.
void UIMapScreen::letBossWatch(bool isWatching) {
  engine::SceneObject* watched = isWatching && _hero ? &_hero->object() : nullptr;
  // Rooms are stored row by row, so the front one is from the topmost row that has any.
  if (isWatching && !watched && !_rooms.empty()) watched = &_rooms.front().graphic->object();
  for (auto* eye : _roomAnchor->getAllInChildren<WatchfulEye>(true)) eye->watch(watched);
}

void UIMapScreen::leave(engine::Vec2 position) {
  if (UIMapRoom* room = roomAt(position)) room->strikeOut();
}

void UIMapScreen::markAllWaysOn() { markWaysOn(mapState()->path().size()); }

// Light falls on where the hero has been and may still get to, with the roads between. What is
// within reach shines for whoever looks it up; while the map shows itself, it would seem to wait
// for a choice.
void UIMapScreen::markWaysOn(std::size_t reached) {
  // One pass over _rooms is enough as long as destinations are stored later than the rooms that
  // lead to them: each lit room adds its destinations to lit before their own turn comes. The path
  // itself is in lit from the start.
  const Map& map = mapState()->map();
  const bool isLookedUp = _mapPresentationState == E_MapPresentationState::PauseScreen;
  const std::vector<engine::Vec2>& path = mapState()->path();
  // At least the first room counts as reached, so the path must not be empty.
  reached = std::clamp<std::size_t>(reached, 1, path.size());
  const engine::Vec2 here = path[reached - 1];
  std::vector<engine::Vec2> lit(path.begin(), path.begin() + static_cast<std::ptrdiff_t>(reached));
  for (const Room& room : _rooms) {
    const auto found = std::ranges::find(lit, room.position);
    const bool isLit = found != lit.end();
    const bool isBehind = isLit && room.position.x < here.x;
    // Copied now, because the loop below may add to lit and so make found invalid. The path stands
    // at the front of lit in its order, so the next entry is the room that the hero went on to.
    const engine::Vec2 taken = isBehind ? *std::next(found) : here;
    room.graphic->setLit(isLit);
    room.graphic->setWithinReach(isLookedUp &&
                                 map.getRoomFor(here)->hasConnectionTo(room.position));
    for (engine::Vec2 onward : map.getRoomFor(room.position)->destinations) {
      // Behind the hero only the road he took stays lit; from his room on, all of them do. With a
      // path A, B and a second road from A to D, A's road to B is lit and the one to D is dark,
      // while B's roads are lit with the rooms they reach.
      const bool isOpen = isBehind ? onward == taken : isLit;
      room.graphic->setRoadLit(placeOf(onward) - placeOf(room.position), isOpen);
      if (isOpen && !isBehind) lit.push_back(onward);
    }
  }
}

// --- Showing

// The panel also enters for whoever opens the map while a board is played.
void UIMapScreen::startTransitions() {
  if (_mapPresentationState == E_MapPresentationState::PauseScreen) return;
  if (mapState()) {
    start(present());
  } else {
    // With no map there is nothing to play, but the exit still leads to exitTransitionComplete(),
    // so the application moves on.
    _animatedPanel->exit();
  }
}

engine::Routine UIMapScreen::present() {
  if (_mapPresentationState == E_MapPresentationState::NewAct) {
    // Changed before the first wait, so that a panel entering again meanwhile wouldn't announce
    // the act twice.
    _mapPresentationState = E_MapPresentationState::NextRoom;
    co_await showWholeAct();
  }
  const engine::Vec2 from = mapState()->previousPosition();
  const engine::Vec2 to = mapState()->currentPosition();
  // Without a change of row no room has been left behind, so none is bounced or struck out.
  if (from.x != to.x) {
    if (UIMapRoom* room = roomAt(from)) room->bounce();
    leave(from);
  }
  co_await engine::seconds(flashCurrentRoomTime);
  if (UIMapRoom* room = roomAt(from); room && mapState()->depth() != 1) {
    room->animateConnectionLine(placeOf(to) - placeOf(from), false);
  }
  // Only sets the goal: onFrame() eases the view towards it while the hero walks.
  _wantedRow = to.x;
  markAllWaysOn();
  letBossWatch(true);
  co_await walk(from, to, highlightConnectionTime + setNextRoomVisitedTime);
  setRoomVisited(to, true);
  // Repeated because setRoomVisited() may just have made the hero; until then the eyes were on the
  // first room.
  letBossWatch(true);
  // Has to begin at 0, the part at which comeCloseTo() notes where the map stands.
  for (float passed = 0; passed < exitTime; passed += engine::services().clock.frameTime()) {
    comeCloseTo(placeOf(to), passed / exitTime);
    co_await engine::nextFrame();
  }
  setShown(false);  // the light fades on the curtain behind the map
  _animatedPanel->exit();
}

// The view goes in with the hero, until the light behind the door is all there is.
void UIMapScreen::comeCloseTo(engine::Vec2 place, float part) {
  engine::SceneObject& scroll = *_roomAnchor->parent();
  engine::SceneObject& cloth = *scroll.parent();
  if (part == 0) {
    _closeTo = engine::Vec2(scroll.position());
    _wantedRow = _shownRow + 1;  // or the map would scroll on, and come back behind the light
  }
  // Grows slowly at first: halfway the map is 1 + 4 * 0.125 = 1.5 times as large, at the end 5
  // times.
  const float size = 1 + (closest - 1) * part * part * part;
  const engine::Vec2 door = place + doorway;
  const engine::Vec2 center(cloth.toLocal(engine::Vec3(0)));
  // The door's place on the cloth, moving from where it is at the start to the middle of the view.
  const engine::Vec2 shown = glm::mix(_closeTo + door, center, part * part);
  scroll.setScale({size, size, 1});
  // Scaling moves the door away from the map's origin, and this makes up for it: a door at (10,
  // -30), twice as large and shown at (0, 0), needs the map at (-20, 60).
  scroll.setPosition(engine::Vec3(shown - door * size, 0));
  if (_hero) _hero->goIn(place, door, part);
  // Stays 0 up to 0.7 of the way. At 0.85 it is 0.5, which makes the picture 0.25 * 9 = 2.25 times
  // as large, and at the end it is 9 times.
  const float light = std::max(0.0f, (part - lightFrom) / (1 - lightFrom));
  _lightOfPlace->object().setActive(light > 0);
  _lightOfPlace->object().setPosition(cloth.toWorld(engine::Vec3(shown, 0)));
  _lightOfPlace->object().setScale(engine::Vec3(light * light * fullLight));
}

engine::Routine UIMapScreen::showWholeAct() {
  showActTitle();
  letBossWatch(true);
  float time = 0;
  while (time < _actTransitionLerpTime.lastTime()) {
    // The curve runs from 0 at the last row to 1 at the first: with 8 rows down, a value of 0.25
    // shows row 6.
    scrollTo(rowsDown() * (1 - _actTransitionLerpTime.at(time)));
    co_await engine::nextFrame();
    time += engine::services().clock.frameTime();
  }
  // The loop can end before it has read the curve's last value, so the first row is set outright.
  scrollTo(0);
}

void UIMapScreen::showActTitle() {
  const Profile& profile = *Profile::singleton();
  // A puzzle shows its rules in place of an act title, a weekly challenge only in its first world.
  // A world beyond the list of titles gets none.
  const bool hasRules =
      isPuzzle() || (runType() == E_RunType::WeeklyChallenge && profile.currentWorldIndex() == 0);
  const std::size_t world = profile.currentWorldIndexModEndless();
  if (hasRules) {
    _dailyPuzzleTitleAnimator->play("act-title-display-puzzle", 0);
  } else if (world < _actTitleAnimators.size()) {
    _actTitleAnimators[world]->play("act-title-display", 0);
  }
  if (_newActMusic) AudioMan::singleton()->playMusicClip(_newActMusic);
}

void UIMapScreen::exitTransitionComplete() {
  _lightOfPlace->object().setActive(false);
  // A map opened as a menu exits through here too, and must not report a finished transition.
  // Setting the state below also keeps a second exit from reporting again.
  if (_mapPresentationState == E_MapPresentationState::PauseScreen) return;
  _mapPresentationState = E_MapPresentationState::PauseScreen;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_MapTransitionAnimsCompleted);
}

// --- Scrolling

void UIMapScreen::setPosToDefault() {
  if (!mapState()) return;
  // The run began without the map, or the window has changed.
  if (_rooms.empty() || _builtWidth != width()) return retrace();
  const bool isPause = _mapPresentationState == E_MapPresentationState::PauseScreen;
  scrollTo((isPause ? mapState()->currentPosition() : mapState()->previousPosition()).x);
}

void UIMapScreen::setShown(bool isShown) {
  _roomAnchor->parent()->setActive(isShown);
  _legend->object().setActive(isShown && !isPuzzle());
  for (const auto& object : _widened) object->setActive(isShown);
}

// The row at the top of the view. One above it stays in sight, and the map's end at the bottom.
void UIMapScreen::scrollTo(float row) {
  const engine::Camera* camera = engine::Camera::showing(object());
  const engine::Rect view = camera ? camera->view() : engine::Rect{{-45, -45}, {45, 45}};
  const float top = view.most.y - topOfView;
  // In a view from -45 to 45 the top is at 30. With a legend 16 high and 11 units a row, (30 + 45
  // - 16 - 20) / 11 is about 3.5 rows; with 8 rows down, the view then stops about 4.5 rows from
  // the first.
  const float rowsInView = (top - view.least.y - _legend->height() - bottomOfView) / _scaleHelperX;
  const float last = std::max(0.0f, rowsDown() - rowsInView);
  setShown(true);
  // Takes back the scale that comeCloseTo() leaves behind, as setShown() takes back the hiding at
  // the end of present().
  _roomAnchor->parent()->setScale(engine::Vec3(1));
  _wantedRow = row;
  // Rows 0 and 1 both give 0, since nothing lies above the first.
  _shownRow = std::clamp(row - 1, 0.0f, last);
  _roomAnchor->parent()->setPosition({0, top + _shownRow * _scaleHelperX, 0});
}

void UIMapScreen::onFrame(float time) {
  if (!mapState() || _rooms.empty() || !_animatedPanel->isRevealed()) return;
  if (_mapPresentationState == E_MapPresentationState::PauseScreen) {
    const float rows = _scroll.read(time) / _scaleHelperX;
    // The 1 makes up for the row that scrollTo() takes off.
    if (rows != 0) scrollTo(_shownRow + 1 + rows);
  } else if (_wantedRow != _shownRow + 1) {
    // scrollTo() overwrites _wantedRow with the step in between, so the goal is kept here and put
    // back afterwards.
    const float wanted = _wantedRow;
    // Covers a share of what is left: at 0.02 seconds a frame that is 7 * 0.02 = 0.14. The limit
    // of 1 keeps a frame longer than a seventh of a second from overshooting.
    scrollTo(_shownRow + 1 + (wanted - _shownRow - 1) * std::min(1.0f, scrollEasing * time));
    _wantedRow = wanted;
  }
}

}  // namespace N_game
