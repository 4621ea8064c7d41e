#include "board/pegs/PegDefinition.h"
#include "engine/objects/Engine.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/Challenge.h"
#include "run/definitions/GameDefinition.h"
#include "run/definitions/TestInfo.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunParameters.h"

namespace N_game {

void TestInfo::StartingAbility::describe(engine::Describe<StartingAbility>& type) {
  type.required("ability", &StartingAbility::ability)
      .field("level", &StartingAbility::level)
      .field("bonusProperties", &StartingAbility::bonusProperties);
}

void TestInfo::StartingItem::describe(engine::Describe<StartingItem>& type) {
  type.required("definition", &StartingItem::definition)
      .field("level", &StartingItem::level)
      .field("bonusProperties", &StartingItem::bonusProperties);
}

void TestInfo::WornRelic::read(const engine::Value& from, engine::Reader& reader) {
  if (const auto known = engine::enumValue<E_Relic>(from.asText())) {
    relic = *known;
    return;
  }
  const RelicDefinition* definition = nullptr;
  engine::readValue(from, definition, reader);
  for (const GameDefinition* game : reader.content.all<GameDefinition>()) {
    const auto& relics = game->relicDefinitions;
    const auto found = std::ranges::find(relics, definition);
    if (found != relics.end()) relic = static_cast<E_Relic>(found - relics.begin());
  }
}

void TestInfo::describe(engine::Describe<TestInfo>& type) {
  type.field("heroType", &TestInfo::heroType)
      .field("runType", &TestInfo::runType)
      .field("runParamsOverride", &TestInfo::runParamsOverride)
      .field("node", &TestInfo::node)
      .field("boardSceneId", &TestInfo::boardSceneId)
      .field("depth", &TestInfo::depth)
      .field("worldIndex", &TestInfo::worldIndex)
      .field("roomIndex", &TestInfo::roomIndex)
      .field("treatAsChaos", &TestInfo::treatAsChaos)
      .field("challenges", &TestInfo::challenges)
      .field("dialogId", &TestInfo::dialogId)
      .field("runDialogFilters", &TestInfo::runDialogFilters)
      .field("randomPotionOverrides", &TestInfo::randomPotionOverrides)
      .field("startingAbilities", &TestInfo::startingAbilities)
      .field("startingItems", &TestInfo::startingItems)
      .field("startingTrinkets", &TestInfo::startingTrinkets)
      .field("activeRelics", &TestInfo::activeRelics)
      .check<&TestInfo::check>();
}

void TestInfo::check(const engine::Value& where) const {
  if (node && node->backgroundsOf(worldIndex % Profile::worldCount).empty()) {
    where.fail("this room has no background in the world with this index");
  }
}

namespace {

// Goes straight into a run, for whoever builds something for it: by --run, or by --scene with a
// scene that has this.
class TestHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<TestHelper>& type) {
    type.base<engine::Component>()
        .required("testInfo", &TestHelper::_testInfo)
        .field("hasSeasonalRules", &TestHelper::_hasSeasonalRules);
  }

 protected:
  void onStart() override { start(begin()); }

 private:
  engine::Routine begin() {
    _curtain = engine::current().loadAlso("transition_curtains");
    co_await engine::until([this] { return _curtain->isDone(); });
    static TestInfo run;  // the profile refers to it, also when this scene is gone
    run = _testInfo;
    run.hasSeasonalRules = _hasSeasonalRules;
    Profile::TESTinstantiateNewSingleton(run);
    engine::current().load("app");
  }

  TestInfo _testInfo;
  bool _hasSeasonalRules = false;
  engine::SceneLoadRef _curtain;
};
const engine::Registered<TestHelper> registered{"TestHelper"};

}  // namespace
}  // namespace N_game
