#include "app/events/UIEventDispatcher.h"
#include "engine/animation/Animator.h"
#include "heroes/ActionBoard.h"
#include "heroes/Damage.h"

using namespace N_game;

namespace {

class HeroPanel : public ActionBoard {
 protected:
  HeroPanel() {
    folder.add("templates/bar.json", R"({ "components": [
          { "Animator": { "definition": "bar" } },
          { "UIHeroResourceBar": { "type": "ET_Health", "fill": "Fill", "backFill": "Before", "animator": "." } },
          { "UIHeroResourceBarThreatEffect": { "animator": ".", "resourceThreshold": 0.3, "threatParameter": "Threat" } }],
          "children": [{ "name": "Fill" }, { "name": "Before" }] })");
    open(R"("bar": { "AnimatorDefinition": { "states": [{ "name": "free" }, { "name": "locked" }],
              "any": [{ "to": "locked", "on": "Locked" }, { "to": "free", "on": "Unlocked" }] } },
            "Star": { "BuffDefinition": { "types": ["Invulnerable"] } },
            "Plaster": { "BuffDefinition": { "types": ["Petrified"] } })");
    bar = &bed->engine->instantiate(*bed->content.find<engine::Template>("bar"), nullptr);
    bed->frames();
  }
  float width(const char* part) { return bar->findChild(part)->scale().x; }
  void hurt(float amount) {
    heroActor->modifyOwnHealth(E_HealthModificationReason::Spikes, -amount);
    bed->frames();
  }
  void apply(const char* buff) {
    const auto* definition = bed->content.find<BuffDefinition>(buff);
    BuffMan::applyBuff(definition, buff, heroActor, heroActor, heroActor, 0, 1);
    bed->frames();
  }
  void remove(const char* buff) {
    BuffMan::removeBuff({.definition = bed->content.find<BuffDefinition>(buff),
                         .uniqueId = buff,
                         .target = heroActor});
    bed->frames();
  }

  engine::SceneObject* bar = nullptr;
};

}  // namespace

TEST_F(HeroPanel, ShowsWhatARoundHasCost) {
  hurt(40);
  EXPECT_FLOAT_EQ(width("Fill"), 0.6f);
  EXPECT_FLOAT_EQ(width("Before"), 1);
  EXPECT_FALSE(bar->get<engine::Animator>()->getBool("Threat"));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
  EXPECT_FLOAT_EQ(width("Before"), 0.6f);
  hurt(35);
  EXPECT_TRUE(bar->get<engine::Animator>()->getBool("Threat"));
}

TEST_F(HeroPanel, IsLockedAsLongAsOneBuffIsLeftThatLocksIt) {
  const auto& animator = *bar->get<engine::Animator>();
  apply("Star");
  apply("Plaster");
  EXPECT_EQ(animator.state(), "locked");
  remove("Star");
  EXPECT_EQ(animator.state(), "locked");
  remove("Plaster");
  EXPECT_EQ(animator.state(), "free");
}
