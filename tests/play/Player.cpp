#include "play/Player.h"

#include "app/input/Control.h"
#include "engine/draw/Camera.h"
#include "engine/ui/WidgetSelection.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "run/dialogs/DialogSequencer.h"
#include "run/map/NodeDefinition.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;

Player::Player(const std::filesystem::path& content) : Player(Way::Keys) {
  begin(content, "splashscreens");
}

std::unique_ptr<Player> Player::with(Way way) {
  std::unique_ptr<Player> player(new Player(way));
  player->begin(CONTENT_FOLDER, "splashscreens");
  if (way == Way::Pad) player->bed->hands.plugInPad();
  return player;
}

Player::Player(const OnBoard& board) : Player(board.way) {
  begin(board.content, "transition_curtains");
  _test.node = bed->content.find<NodeDefinition>(board.node);
  _test.heroType = board.hero;
  _test.boardSceneId = board.scene;
  _test.dialogId = board.dialog;
  _test.worldIndex = board.world;
  _test.depth = board.depth;
  for (const E_Relic relic : board.relics) _test.activeRelics.push_back({relic});
  _test.runType = board.runType;
  Profile::TESTinstantiateNewSingleton(_test);
  bed->open("app");
  if (!board.hasTutorials) allowEverything();
}

Player::~Player() {
  bed.reset();
  ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
}

void Player::begin(const std::filesystem::path& content, const char* scene,
                   const std::map<std::string, engine::Bytes>& files) {
  ConsoleHelper::PlatformSpecificProperties =
      _way == Way::Touch ? N_platform::phone : N_platform::desktop;
  _content = content;
  bed.emplace(content);
  bed->files.files = files;
  bed->open(scene);
}

void Player::restart(const char* scene) {
  const auto files = bed->files.files;
  bed.reset();
  begin(_content, scene, files);
}

bool Player::wait(const std::function<bool()>& isSo) {
  for (int frame = 0; frame < 60 * 60; ++frame) {
    if (isSo()) return true;
    bed->frames();
  }
  return false;
}

bool Player::goesOnTo(const std::function<bool()>& isSo) {
  int frame = 0;
  return wait([&] {
    if (isSo()) return true;
    if (frame++ % 30 == 0) goOn();
    return false;
  });
}

// --- What is said

void Player::readOn() {
  const auto* dialogs = DialogSequencer::singleton();
  const bool isAddressed = (dialogs && dialogs->isPlaying()) || hasNews();
  if (isAddressed && ++_framesOfTalk % 30 == 0) goOn();
}

bool Player::hasNews() {
  const auto& sets = Control::actionSets();
  return !sets.empty() && sets.back() == "PopupMenu";
}

// --- What is on the screen

namespace {

bool isOnScreen(engine::Vec2 place, engine::Vec2 size) {
  return place.x > 0 && place.y > 0 && place.x < size.x && place.y < size.y;
}

}  // namespace

// Where on the screen something of that name waits to be pressed.
template <class Target>
std::optional<engine::Vec2> Player::find(const std::string& name) const {
  for (const Target* widget : bed->engine->findAll<Target>()) {
    if (widget->object().name() != name || !widget->isRunning()) continue;
    if constexpr (std::is_same_v<Target, engine::Widget>) {
      if (!widget->canBeChosen()) continue;
    }
    for (const engine::Camera* camera : engine::Camera::all()) {
      const engine::Vec2 place = camera->toPixels(widget->object().worldPosition());
      if (camera->sees(widget->object()) && isOnScreen(place, bed->display.size)) return place;
    }
  }
  return std::nullopt;
}

engine::Widget* Player::selected() const {
  if (hasNews()) return nullptr;
  for (auto* menu : bed->engine->findAll<engine::WidgetSelection>()) {
    if (menu->isRunning() && menu->selected()) return menu->selected();
  }
  return nullptr;
}

// --- What the hands do

void Player::goOn() {
  ++presses;
  if (_way == Way::Keys) return bed->hands.tap(engine::Key::Space);
  if (_way == Way::Pad) return bed->hands.tap(engine::PadButton::South);
  for (const char* name : {"Ok", "Start"}) {
    if (const auto place = find<engine::Widget>(name)) return press(*place);
  }
  press(engine::Vec2(bed->display.size) / 2.0f);
}

bool Player::choose(const std::string& name) {
  if (_way >= Way::Mouse) {
    std::optional<engine::Vec2> before;
    const bool isThere = wait([&] {  // until it rests
      readOn();
      const std::optional<engine::Vec2> last = std::exchange(before, find<engine::Widget>(name));
      return before && before == last && !hasNews();
    });
    if (isThere) {
      ++presses;
      press(*find<engine::Widget>(name));
    }
    bed->frames(3);
    return isThere;
  }
  int steps = 0;
  const bool isThere = wait([&] {
    readOn();
    if (selected() && selected()->object().name() == name) return true;
    if (!selected()) return false;
    // Down and right in turn; where that goes round in a circle, farther to the right.
    const int inTurn = 2 + steps / 12;
    step(steps++ % inTurn == 0);
    return false;
  });
  if (isThere) goOn();
  bed->frames(3);
  return isThere;
}

bool Player::pressOn(const std::string& name) {
  const auto place = find<engine::PointerTarget>(name);
  if (place) press(*place);
  return place.has_value();
}

void Player::shootAtMonster() {
  const auto* monster = ObjectMan::getNearestMonsterPeg({0, 90, 0});
  const engine::Vec2 place = engine::Camera::main()->toPixels(monster->object().worldPosition());
  bed->hands.moveMouse(place);
  bed->frames(10);
  bed->hands.click(place);
  bed->frames(60);
}

void Player::tap(engine::Key key) {
  bed->hands.tap(key);
  bed->frames(3);
}

void Player::step(bool isDown) {
  ++presses;
  if (_way == Way::Pad) {
    bed->hands.tap(isDown ? engine::PadButton::Down : engine::PadButton::Right);
  } else {
    bed->hands.tap(isDown ? engine::Key::Down : engine::Key::Right);
  }
  bed->frames(3);
}

void Player::press(engine::Vec2 place) {
  _way == Way::Mouse ? bed->hands.click(place) : bed->hands.tapTouch(place);
}

// --- What the shipped game doesn't know

// Cheats; and boards begin without a word.
void Player::allowEverything() {
  static TestDefinition everythingAllowed;
  everythingAllowed.disableTutorials = true;
  GameParams::init(&GameParams::definition(), &everythingAllowed);
}

void Player::pressWithControl(engine::Key key) {
  allowEverything();
  bed->hands.press(engine::Key::LeftControl);
  tap(key);
  bed->hands.release(engine::Key::LeftControl);
  bed->frames();
}

void Player::defeatMonsters() {  // some have others inside
  for (int dolls = 0; dolls < 5 && !ObjectMan::hasDefeatedRequiredEnemies(); ++dolls) {
    pressWithControl(engine::Key::Y);
  }
}

void Player::exhaustHero() {
  while (ObjectMan::getHeroState()->health() > 0) pressWithControl(engine::Key::D);
}

void Player::undressHero() {
  HeroState& hero = *ObjectMan::getHeroState();
  BoardActor& actor = *ObjectMan::getHeroActor();
  const float health = hero.maxHealth();
  for (const ItemInstance* item : {hero.getCurrentArmor(), hero.getCurrentWeapon()}) {
    item->removeFrom(hero, actor);
  }
  hero.getStat(Stat::E_Type::MaxHealth)->setBaseValue(health);
  BuffMan::reset();
  hero.getStat(Stat::E_Type::Dodge)->reset();
}
