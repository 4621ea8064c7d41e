#include <array>
#include <map>
#include <utility>

#include "app/events/OpenMenus.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroModel.h"
#include "hud/board/HasCaption.h"
#include "hud/frame/CardText.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

constexpr engine::Rect board{{-59, 2}, {59, 88}};  // within its frame

constexpr float widest = 60;  // of what has one place only

// Tells what each thing on the board is while the player asks for details, once for each kind.
// Monsters have their cards.
class BoardNames final : public engine::Component {
  struct Thing {
    std::string text;
    engine::Vec2 place;
    engine::Vec2 half;  // of its size
  };

 public:
  static void describe(engine::Describe<BoardNames>& type) {
    using Self = BoardNames;
    type.base<engine::Component>()
        .required("label", &Self::_label)
        .field("margin", &Self::_margin)
        .field("secondsToRead", &Self::_secondsToRead)
        .method("setButtonHeld", &Self::setButtonHeld);
  }

 protected:
  void onFrame(float time) override {
    const HeroModel* hero = ObjectMan::getHeroModel();
    const bool isAsked = isAskedFor();
    _left = isAsked ? _secondsToRead : _left - time;
    const bool isShown = _left > 0 && hero && hero->isInBallista() && !OpenMenus::isAny();
    if (!isShown) _left = 0;
    if (isShown == !_labels.empty()) return;
    isShown ? tell() : clear();
  }
  void onDisabled() override { clear(); }

 private:
  void setButtonHeld(bool isHeld) { _isHeld = isHeld; }

  // Whoever presses again has read enough.
  bool isAskedFor() {
    const bool isPressed = _isHeld || Control::getAction("ViewEnemyDetails");
    const bool isNew = !std::exchange(_wasPressed, isPressed) && isPressed;
    if (isNew) _isPutAway = _left > 0;
    if (isNew && _isPutAway) _left = 0;
    return isPressed && !_isPutAway;
  }

  void tell() {
    const std::vector<Thing> all = things();
    std::vector<std::string> told;
    const auto tellAll = [&] {
      for (const Thing& thing : all) {
        if (std::ranges::find(told, thing.text) != told.end()) continue;
        if (label(thing)) told.push_back(thing.text);
      }
    };
    // What isn't a monster is covered only where there is no other room left.
    const std::vector<engine::Rect> monsters = placesOfMonsters();
    _toSee = placesOfLargeThings();
    _toSee.insert(_toSee.end(), monsters.begin(), monsters.end());
    tellAll();
    _toSee = monsters;
    tellAll();
  }

  // With the health below them.
  static std::vector<engine::Rect> placesOfMonsters() {
    constexpr engine::Vec2 status{0, 4};
    std::vector<engine::Rect> places;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isMonster() || peg->health() <= 0) continue;
      const engine::Vec2 place(peg->object().worldPosition()), half(peg->getRadius());
      places.push_back({place - half - status, place + half});
    }
    return places;
  }

  // Bumpers and jars, and the few things that are no pegs: doors, the cushion, the Applause.
  static std::vector<engine::Rect> placesOfLargeThings() {
    constexpr float large = 2.5f;
    std::vector<engine::Rect> places;
    for (const auto& one : HasCaption::all()) {
      if (!one || one->size().x >= widest) continue;
      const engine::Vec2 half = one->size() / 2.0f;
      places.push_back({one->place() - half, one->place() + half});
    }
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->isMonster() || peg->health() <= 0 || peg->getRadius() < large) continue;
      const engine::Vec2 place(peg->object().worldPosition()), half(peg->getRadius());
      places.push_back({place - half, place + half});
    }
    return places;
  }

  static std::vector<Thing> things() {
    std::vector<Thing> all;
    std::map<std::string, int> counts;
    for (const auto& one : HasCaption::all()) {
      if (!one) continue;
      ++counts[one->caption()];
      if (one->size().x < widest) {
        all.push_back({one->caption(), one->place(), one->size() / 2.0f});
        continue;
      }
      ++counts[one->caption()];  // spikes are everywhere: the cushion's place comes first
      for (const float aside : {0.0f, -42.0f, 42.0f, -30.0f, 30.0f, -20.0f, 20.0f}) {
        all.push_back({one->caption(), one->place() + engine::Vec2(aside, 0), {4, 4}});
      }
    }
    // Before the doors, nothing else is left.
    const bool isOver =
        Profile::singleton()->currentBoardState() == Profile::E_BoardState::PresentingExits;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (isOver) break;
      const PegDefinition& kind = *peg->definition();
      const bool hasCard = kind.requiresUIEnemyPanel || kind.needsRandomPotionModelPrefab;
      if (peg->health() <= 0 || hasCard || !kind.hasAbilityText()) continue;
      all.push_back({captionOf(kind.displayName(), kind.abilityText(peg->level())),
                     peg->object().worldPosition(), engine::Vec2(peg->getRadius())});
      ++counts[all.back().text];
    }
    // What there is only one of can't wait for room beside another one.
    std::ranges::stable_sort(all, {}, [&](const Thing& thing) { return counts[thing.text]; });
    return all;
  }

  // False where there is no room: then the next of its kind may have some.
  bool label(const Thing& thing) {
    const engine::Rect itself{thing.place - thing.half, thing.place + thing.half};
    if (isCovered(itself, _taken)) return false;
    engine::SceneObject& paper = engine::current().instantiate(*_label, &object());
    auto* text = paper.getInChildren<engine::TextRenderer>();
    auto* card = paper.get<engine::SpriteRenderer>();
    text->setText(thing.text);
    const engine::Vec2 size = text->measure() + 2.0f * _margin;
    card->setSize(size);
    const engine::Vec2 way = size / 2.0f + thing.half;
    const std::array sides{engine::Vec2(0, -way.y), engine::Vec2(0, way.y), engine::Vec2(way.x, 0),
                           engine::Vec2(-way.x, 0)};
    for (const engine::Vec2& side : sides) {
      const engine::Vec2 least = thing.place + side - size / 2.0f;
      const engine::Rect room{least, least + size};
      if (!isOnBoard(room) || isCovered(room, _taken) || isCovered(room, _toSee)) continue;
      paper.setWorldPosition(engine::Vec3(room.middle(), 0));
      _taken.insert(_taken.end(), {itself, room});
      _labels.emplace_back(&paper);
      return true;
    }
    paper.destroyNow();
    return false;
  }

  static bool isCovered(const engine::Rect& room, const std::vector<engine::Rect>& others) {
    return std::ranges::any_of(others, [&](const engine::Rect& other) {
      return glm::all(glm::lessThan(room.least, other.most)) &&
             glm::all(glm::lessThan(other.least, room.most));
    });
  }

  static bool isOnBoard(const engine::Rect& room) {
    return glm::all(glm::greaterThanEqual(room.least, board.least)) &&
           glm::all(glm::lessThanEqual(room.most, board.most));
  }

  void clear() {
    for (const auto& label : _labels) {
      if (label) label->destroy();
    }
    _labels.clear();
    _taken.clear();
  }

  // Authored
  const engine::Template* _label = nullptr;  // a paper with a text
  engine::Vec2 _margin{2.2f, 1.9f};
  float _secondsToRead = 4;  // after a tap

  // Running
  bool _isHeld = false;
  bool _wasPressed = false, _isPutAway = false;
  float _left = 0;
  std::vector<engine::Ref<engine::SceneObject>> _labels;
  std::vector<engine::Rect> _taken, _toSee;
};
const engine::Registered<BoardNames> registered{"BoardNames"};

}  // namespace
}  // namespace N_game
