#include "autoplay/surveys/CardSheets.h"

#include "app/flow/board/StatePlaying.h"
#include "autoplay/GameForOneRun.h"
#include "board/pegs/PegDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/data/Content.h"
#include "engine/draw/renderer/OffscreenScreen.h"
#include "engine/draw/renderer/Renderer.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "hud/cards/UIEnemyModel.h"
#include "hud/frame/CardText.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "run/definitions/TestInfo.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using engine::SceneObject;
using engine::Vec2;

constexpr glm::ivec2 window{1280, 720};

class Sheets {
 public:
  Sheets(const engine::Content& content, const std::string& folder)
      : _content(content), _folder(folder), _game(content, 1) {
    static TestInfo test;  // the profile refers to it
    test.node = content.find<NodeDefinition>("Meadow");
    _game.open("transition_curtains");
    Profile::TESTinstantiateNewSingleton(test);
    _game.open("app");
    _game.goOnTo<StatePlaying>();
    for (SceneObject* root : engine::current().roots()) root->setLayerOfAll("covered");
    engine::useOffscreenScreen(window);
    _renderer.emplace();
  }

  void skills() {
    begin("skills", {29.5f, 49}, {5, 1});
    for (const auto* skill : _content.all<Ability>()) {
      if (skill->playerFacingDescription().empty() || !skill->iconPrefab) continue;
      HeroAbilityInstance instance(skill, {}, 0, -1);
      add("finds/card").get<UILootDropDetailsInfo>()->initializeAbility(instance, true);
    }
    end();
  }

  void finds(ItemDefinition::E_Type type, const char* name) {
    begin(name, {29.5f, 49}, {5, 1});
    for (const auto* item : _content.all<ItemDefinition>()) {
      if (item->type != type) continue;
      const auto one = std::make_shared<ItemInstance>(item, Owned::BonusProperties(), 0);
      add("finds/card").get<UILootDropDetailsInfo>()->initializeItem(one, true);
    }
    end();
  }

  void monsters() {
    begin("monsters", {30, 25}, {5, 3});
    for (const auto* monster : _content.all<PegDefinition>()) {
      if (!monster->requiresUIEnemyPanel) continue;
      SceneObject& slot = add("hud/enemy-slot");
      slot.get<engine::Animator>()->setEnabled(false);
      SceneObject& face = *slot.findPath("Card/Face");
      face.get<engine::Animator>()->play("whole");
      face.findPath("Asked")->setActive(true);
      write(face, "Ability", withCues(monster->abilityText(0), "lamp"));
      write(face, "Asked/Name", monster->displayName());
      face.findPath("Likeness")->get<UIEnemyModel>()->showKind(*monster);
    }
    end();
  }

 private:
  void begin(const std::string& name, const Vec2& size, const glm::ivec2& count) {
    _name = name;
    _size = size;
    _count = count;
    _number = 0;
  }

  SceneObject& add(const char* card) {
    if (static_cast<int>(_cards.size()) == _count.x * _count.y) end();
    SceneObject& made = engine::current().instantiate(*_content.find<engine::Template>(card));
    const int i = static_cast<int>(_cards.size());
    const Vec2 step(i % _count.x, -(i / _count.x));
    const Vec2 first = Vec2(1 - _count.x, _count.y - 1) / 2.0f;
    made.setPosition({(first + step) * _size, 0});
    _cards.emplace_back(&made);
    return made;
  }

  static void write(SceneObject& card, const char* path, const std::string& text) {
    card.findPath(path)->get<engine::TextRenderer>()->setText(text);
  }

  void end() {
    for (const auto& card : _cards) card->setLayerOfAll("screen");
    for (int i = 0; i < 30; ++i) _game.frame();
    _renderer->draw(engine::current(), window, engine::Renderer::Quality::Whole);
    _renderer->savePicture(_folder + "/" + _name + " " + std::to_string(++_number) + ".png");
    for (const auto& card : _cards) card->destroy();
    _cards.clear();
  }

  const engine::Content& _content;
  std::string _folder;
  GameForOneRun _game;
  std::optional<engine::Renderer> _renderer;
  std::string _name;
  Vec2 _size{0};         // that each card has
  glm::ivec2 _count{0};  // on a sheet
  int _number = 0;       // of the sheet
  std::vector<engine::Ref<SceneObject>> _cards;
};

}  // namespace

void saveCardSheets(const engine::Content& content, const std::string& folder) {
  Sheets sheets(content, folder);
  sheets.skills();
  sheets.finds(ItemDefinition::E_Type::Armor, "armor");
  sheets.finds(ItemDefinition::E_Type::Weapon, "weapons");
  sheets.finds(ItemDefinition::E_Type::Trinket, "trinkets");
  sheets.monsters();
}

}  // namespace N_game
