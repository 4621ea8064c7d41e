#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "monsters/bosses/EyeEntries.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// At the end of the aim's dots: tells what a shot that goes straight into a monster takes from it,
// with all that makes it more, or that it does nothing. Of whoever hits hard it also tells what a
// later bump would cost, and of a burning lamp what this one does.
class StraightHitSign final : public engine::Component {
 public:
  static void describe(engine::Describe<StraightHitSign>& type) {
    type.base<engine::Component>()
        .required("aside", &StraightHitSign::_aside)
        .required("damage", &StraightHitSign::_damage)
        .required("inVain", &StraightHitSign::_inVain)
        .required("cost", &StraightHitSign::_cost)
        .required("later", &StraightHitSign::_later)
        .required("contextEntryID", &StraightHitSign::_contextEntryID);
  }

 protected:
  void onLateFrame(float) override {
    BoardActor* hero = ObjectMan::getHeroActor();
    BoardActor* met = hero && flightCounts(*hero) ? whomItMeets() : nullptr;
    const long damage = met && met->peg() ? std::lround(lossOf(*met, *hero)) : 0;
    _damage->object().setActive(damage > 0);
    _inVain->object().setActive(met && damage <= 0);
    if (damage > 0) {
      _damage->setText("<q=attack>" + std::to_string(damage) + costOfLaterBump(*met, *hero));
    }
    if (met) standBeside(*met);
    const long cost = hero ? costOfLamp() : 0;
    _cost->object().setActive(cost > 0);
    if (cost > 0) _cost->setText("-" + std::to_string(cost) + "<q=health>");
  }

 private:
  const EnginePhysicsObject* whatIsMet() const {
    const auto* preview = object().getInParents<SimVisualizer>();
    return preview ? preview->whatIsMet() : nullptr;
  }

  // A monster, or what it holds before itself.
  BoardActor* whomItMeets() const {
    const EnginePhysicsObject* met = whatIsMet();
    const PegState* peg = met ? met->object().getInParents<PegState>() : nullptr;
    if (!peg || !peg->isMonster() || peg->health() <= 0) return nullptr;
    return BoardActor::getBoardActorFromChildSceneObject(met->object());
  }

  // Away from the dots, where it hides neither the monster's face nor anything else that one aims
  // at.
  void standBeside(const BoardActor& met) {
    constexpr float gap = 1;
    const PegState* peg = met.object().getInParents<PegState>();
    const bool isInVain = _inVain->object().isActive();
    const engine::Vec2 half = (isInVain ? _inVain : _damage)->measure() / 2.0f;
    const engine::Vec2 monster(peg->object().worldPosition());
    const float away = object().worldPosition().x < monster.x ? 1 : -1;
    const float side = away * (peg->getRadius() + gap + half.x);
    const float up = peg->getRadius() / 2 + half.y, below = -peg->getRadius() - 4 - half.y;
    const engine::Vec2 ways[] = {{side, 0},  {side, up},        {side, -up},
                                 {-side, 0}, {-side, -up},      {-side, up},
                                 {0, below}, {side / 2, below}, {-side / 2, below}};
    const auto find = [&](bool mayHidePegs) {
      return std::ranges::find_if(ways, [&](const engine::Vec2& way) {
        return isWithinWalls(monster + way, half) && (mayHidePegs || isFree(monster + way, half));
      });
    };
    const auto* way = find(false);
    if (way == std::end(ways)) way = find(true);
    if (way == std::end(ways)) way = ways;
    _aside->setWorldPosition(engine::Vec3(monster + *way, 0));
  }

  static bool isWithinWalls(const engine::Vec2& place, const engine::Vec2& half) {
    constexpr float wall = 58;
    return std::abs(place.x) + half.x < wall;
  }
  static bool isFree(const engine::Vec2& place, const engine::Vec2& half) {
    return std::ranges::none_of(ObjectMan::getPegs(), [&](const PegState* peg) {
      if (peg->health() <= 0) return false;
      const engine::Vec2 way = engine::Vec2(peg->object().worldPosition()) - place;
      const engine::Vec2 outside = glm::max(glm::abs(way) - half, engine::Vec2(0));
      return glm::length(outside) < peg->getRadius();
    });
  }

  // Bosses keep a part of their health back from each shot.
  static float lossOf(BoardActor& met, BoardActor& hero) {
    const float damage = hero.reckonHit(met), inReach = met.peg()->healthInReach();
    return inReach < met.peg()->health() ? std::min(damage, inReach) : damage;
  }

  std::string costOfLaterBump(const BoardActor& met, const BoardActor& hero) const {
    constexpr float heavy = 0.06F;  // of all the hero's health
    const float cost = met.peg()->getStatValue(Stat::E_Type::AttackPower);
    if (cost < heavy * hero.maxHealth()) return "";
    const std::string text = DKStringTable::getEntry(E_StringTable::Scene, _later);
    return "\n<s=0.88><c=negative>" +
           StringProcessor::fill(text, std::to_string(std::lround(cost))) + "</c></s>";
  }

  // Bosses' lamps burn whoever puts them out.
  long costOfLamp() const {
    const EnginePhysicsObject* met = whatIsMet();
    const PegState* peg = met ? met->object().getInParents<PegState>() : nullptr;
    const BoardActor* lamp = peg && !peg->isMonster() ? peg->boardActor() : nullptr;
    if (!lamp || !lamp->findContextEntry(EyeEntries::CLAIMED_EYE)) return 0;
    if (EyeEntries::isShut(*lamp)) return 0;
    return std::lround(peg->getStatValue(Stat::E_Type::AttackPower));
  }

  bool flightCounts(const BoardActor& hero) const {
    const ContextEntry* entry = hero.findContextEntry(_contextEntryID);
    return entry && entry->getIntValue() > 0;
  }

  // Authored
  engine::Ref<engine::SceneObject> _aside;  // holds both of what follows
  engine::Ref<engine::TextRenderer> _damage;
  engine::Ref<engine::TextRenderer> _inVain;
  engine::Ref<engine::TextRenderer> _cost;  // also of the first touch
  TextId _later;
  std::string _contextEntryID;  // of the hero: 1 until it touches something
};
const engine::Registered<StraightHitSign> registered{"StraightHitSign"};

}  // namespace
}  // namespace N_game
