#include "app/flow/board/StatePlaying.h"
#include "autoplay/surveys/CardSheets.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;

namespace {

class Cards : public testing::Test {
 protected:
  Cards() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  engine::SceneObject& make(const char* name) {
    return player.bed->engine->instantiate(*player.bed->content.find<engine::Template>(name));
  }
  static engine::TextRenderer& textOf(engine::SceneObject& card, const char* path) {
    return *card.findPath(path)->get<engine::TextRenderer>();
  }
  // A figure that the data doesn't have would stand there by its name.
  static void expectWhole(const engine::TextRenderer& text) {
    constexpr float smallest = 2.3f;  // that running text has anywhere
    EXPECT_EQ(text.text().find('['), std::string::npos) << text.text();
    EXPECT_EQ(text.text().find('^'), std::string::npos) << text.text();
    EXPECT_GT(text.shownSize(), smallest * 0.999f) << text.text();
  }

  Player player{Player::OnBoard{.node = "Meadow"}};
};

TEST_F(Cards, OfMonstersSayWhatTheyDoInLettersLargeEnough) {
  engine::TextRenderer& text = textOf(make("hud/enemy-slot"), "Card/Face/Ability");
  for (const auto* monster : player.bed->content.all<PegDefinition>()) {
    if (!monster->requiresUIEnemyPanel) continue;
    text.setText(monster->abilityText(0));
    if (!text.text().empty()) expectWhole(text);
  }
}

TEST_F(Cards, OfFindsAndSkillsSayWhatTheyDoInLettersLargeEnough) {
  engine::SceneObject& card = make("finds/card");
  auto& details = *card.get<UILootDropDetailsInfo>();
  const engine::TextRenderer& text = textOf(card, "Text");
  for (const auto* item : player.bed->content.all<ItemDefinition>()) {
    details.initializeItem(std::make_shared<ItemInstance>(item, Owned::BonusProperties(), 0), true);
    expectWhole(text);
  }
  for (const auto* skill : player.bed->content.all<Ability>()) {
    if (skill->playerFacingDescription().empty()) continue;
    HeroAbilityInstance instance(skill, {}, 0, -1);
    details.initializeAbility(instance, true);
    expectWhole(text);
  }
}

// The third act's monsters hit harder, and their cards say so.
TEST_F(Cards, TellAMonstersFiguresAtItsLevel) {
  const auto* cock = player.bed->content.find<PegDefinition>("Weathercock");
  EXPECT_THAT(cock->abilityText(0), testing::HasSubstr("<q=health>"));
  EXPECT_NE(cock->abilityText(0), cock->abilityText(8));
}

// Or else nobody knows what a level is for.
TEST_F(Cards, TellTheSecondLevelFromTheFirst) {
  const auto expectMore = [](const std::string& name, const auto& toldAt) {
    EXPECT_NE(toldAt(0), toldAt(1)) << name;
  };
  for (const auto* item : player.bed->content.all<ItemDefinition>()) {
    if (item->type == ItemDefinition::E_Type::Trinket) continue;
    expectMore(item->name(), [&](int level) { return ItemInstance(item, {}, level).figure(); });
  }
  for (const auto* skill : player.bed->content.all<Ability>()) {
    if (skill->playerFacingDescription().empty()) continue;
    expectMore(skill->name(), [&](int level) {
      const HeroAbilityInstance found(skill, {}, level, -1);
      return std::to_string(found.calculateCost()) + found.getDescription();
    });
  }
}

// A skill that the hero has already is worth taking for what gets better.
TEST_F(Cards, TellWhatASkillGainsByItsLevel) {
  engine::SceneObject& card = make("finds/card");
  const auto* sparks = player.bed->content.find<Ability>("Sparks");
  HeroAbilityInstance held(sparks, {}, 0, -1), found(sparks, {}, 3, -1);
  card.get<UILootDropDetailsInfo>()->initializeAbility(found, true, &held);
  EXPECT_THAT(textOf(card, "Text").text(), testing::HasSubstr("12<c=better>"));
}

TEST_F(Cards, PromiseNoHealthWhereARuleSetsIt) {
  RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>("Rule_ThinWalls"));
  engine::SceneObject& card = make("finds/card");
  const auto* coat = player.bed->content.find<ItemDefinition>("ButtonCoat");
  const ItemInstance worn(coat, {}, 0);
  const auto* padded = player.bed->content.find<BonusProperty>("Extra_Padded");
  const auto found = std::make_shared<ItemInstance>(coat, Owned::BonusProperties{padded}, 3);
  card.get<UILootDropDetailsInfo>()->initializeItem(found, true, &worn);
  const std::string text = textOf(card, "Text").text();
  EXPECT_THAT(text, testing::StartsWith("<s=1.3>+0<q=health></s>"));
  EXPECT_THAT(text, testing::Not(testing::HasSubstr("15")));
}

TEST(CardSheets, EndWithTheMonsters) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const ContentFolder folder;
  saveCardSheets(content, folder.path());
  EXPECT_TRUE(std::filesystem::exists(folder.path() / "monsters 5.png"));
}

}  // namespace
