#include "presentation/shows/AlchemistRoundIntroPresentation.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Clock.h"
#include "heroes/HeroModel.h"
#include "heroes/actions/spawning/SpawnBoardActorAction.h"
#include "hud/cards/UIEnemyModel.h"
#include "monsters/bosses/AlchemistTarget.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<AlchemistRoundIntroPresentation> registered{
    "AlchemistRoundIntroPresentation"};

using N_extensions::ListEx;

const ContextKey KEY_ATTACKTYPE{"ALCHEMIST_ATTACK_TYPE"};
constexpr const char* syringeFill = "alchemist-syringe-fill";
constexpr const char* growClip = "enlarge";

// How the alchemist fights: one way for each potion in the game's list.
const std::vector<std::string> attackTypes{"POISON", "ENRAGE",     "HEAL",
                                           "SHIELD", "VULNERABLE", "WEAKEN"};

// The colours of the syringe: one for each potion of the run.
constexpr engine::Color colorOf(float red, float green, float blue) {
  return {red / 255, green / 255, blue / 255, 1};
}
constexpr engine::Color potionColors[] = {colorOf(215, 125, 75), colorOf(206, 115, 231),
                                          colorOf(33, 198, 219), colorOf(243, 226, 113)};

N_application::WeightedRandomBag bagOfPotions(int weight) {
  std::vector<N_application::WeightedValue> values;
  for (int i = 0; i < GameParams::definition().randomPotionsPerGame; ++i) {
    values.push_back({.value = i, .weight = weight});
  }
  return N_application::WeightedRandomBag(values);
}

const Action* firstActionOf(const TriggerBlock& block) {
  if (block.triggers.empty() || block.triggers.front().actions.empty()) return nullptr;
  return block.triggers.front().actions.front();
}

template <class List>
std::optional<std::size_t> placeIn(const List& list, const auto& value) {
  const auto found = std::find(list.begin(), list.end(), value);
  if (found == list.end()) return std::nullopt;
  return found - list.begin();
}

engine::SpriteRenderer* findSyringe(engine::SceneObject& model) {
  engine::SceneObject* syringe = model.findChild(syringeFill);
  return syringe ? syringe->get<engine::SpriteRenderer>() : nullptr;
}

}  // namespace

void AlchemistPotionDefinitionSwapInfo::describe(
    engine::Describe<AlchemistPotionDefinitionSwapInfo>& type) {
  using Self = AlchemistPotionDefinitionSwapInfo;
  type.required("regularPotionDefToReplace", &Self::_regularPotionDefToReplace)
      .required("alchemistPotionDefReplacement", &Self::_alchemistPotionDefReplacement);
}

void AlchemistRoundIntroPresentation::describe(
    engine::Describe<AlchemistRoundIntroPresentation>& type) {
  using Self = AlchemistRoundIntroPresentation;
  type.base<ExclusivePresentation>()
      .required("alchemistPegDefinition", &Self::_alchemistPegDefinition)
      .field("ratPegDefinition", &Self::_ratPegDefinition)
      .required("enlargePotionDefinition", &Self::_enlargePotionDefinition)
      .field("targetMonsterDef", &Self::_targetMonsterDef)
      .field("potionReplacements", &Self::_potionReplacements)
      .field("onlyUseReplacementPotions", &Self::_onlyUseReplacementPotions)
      .field("dontChangeSyringeColor", &Self::_dontChangeSyringeColor)
      .field("skipGrowPotionThrow", &Self::_skipGrowPotionThrow)
      .field("stopThrowingWhenTargetDefeated", &Self::_stopThrowingWhenTargetDefeated)
      .required("tossToTargetDuration", &Self::_tossToTargetDuration)
      .field("tossMaxHeight", &Self::_tossMaxHeight)
      .field("potionRotationSpeed", &Self::_potionRotationSpeed);
}

void AlchemistRoundIntroPresentation::onEnabled() {
  _targets.clear();
  for (engine::SceneObject* object : engine::current().findAllByTag("AlchemistTarget")) {
    if (auto* target = object->get<AlchemistTarget>()) _targets.emplace_back(target);
  }
  _randomPotionIndices = bagOfPotions(1);
  _randomAttackIndices = bagOfPotions(3);
  using Event = E_GameEvent;
  using Self = AlchemistRoundIntroPresentation;
  _events.join<&Self::onRoundIntroPresentationRequested>(Event::EGE_RoundIntroPresentationRequested,
                                                         this);
  _events.join<&Self::onSkippingRoundIntroPresentation>(Event::EGE_SkippingRoundIntroPresentation,
                                                        this);
  _events.join<&Self::onPegCreated>(Event::EGE_PegCreated, this);
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
}

// --- Who is there

void AlchemistRoundIntroPresentation::onPegCreated(const PegCreatedData& creation) {
  PegState* peg = ObjectMan::getPeg(creation.pegIndex);
  if (!peg) return;
  engine::SceneObject& object = peg->object();
  if (peg->definition() == _alchemistPegDefinition) {
    _alchemist = peg;
    _alchemistPegModel = object.getInChildren<PegModel>();
    _alchemistBiggifyAnimator = object.getInChildren<engine::AnimationPlayer>();
    _alchemistSyringeFillRenderer = findSyringe(object);
  } else if (peg->definition() == _ratPegDefinition) {
    _ratBiggifyAnimators.emplace_back(object.getInChildren<engine::AnimationPlayer>());
  }
  if (peg->definition() == _targetMonsterDef) ++_requiredMonsterForPotionsCount;
}

void AlchemistRoundIntroPresentation::onPegDefeated(const PegDefeatedData& defeat) {
  const PegState* peg = ObjectMan::getPeg(defeat.pegIndex);
  if (peg && peg->definition() == _targetMonsterDef) --_requiredMonsterForPotionsCount;
}

// --- Rounds

void AlchemistRoundIntroPresentation::onRoundIntroPresentationRequested() {
  if (!_alchemist || _alchemist->health() <= 0) return;
  GamePresentationCoordinator::singleton()->enqueuePresentation(this);
}

void AlchemistRoundIntroPresentation::onSkippingRoundIntroPresentation() {
  _hasCompletedFirstTimePresentation = true;
  playBiggifyAnims();
  if (!_alchemist) return;
  tryToInitUISyringe();
  const ContextEntry* attack = _alchemist->boardActor()->findContextEntry(KEY_ATTACKTYPE);
  if (attack) refreshDaggerVisuals(attack->getStringValue());
}

void AlchemistRoundIntroPresentation::init(const EventArgs&) {
  _type = E_Type::Board;
  tryToInitUISyringe();
}

engine::Routine AlchemistRoundIntroPresentation::doSpecificPresent() {
  if (!_hasCompletedFirstTimePresentation && !_skipGrowPotionThrow) {
    co_await throwPotionVolley(true, Definitions(MAX_TARGET_COUNT, _enlargePotionDefinition),
                               chooseTargets(true));
    co_await engine::seconds(0.5f);
  }
  _hasCompletedFirstTimePresentation = true;
  const bool isDone = _stopThrowingWhenTargetDefeated && _requiredMonsterForPotionsCount <= 0;
  if (!isDone) {
    const Targets targets = chooseTargets(false);
    _randomPotionIndices->reset();
    Definitions potions;
    for (std::size_t i = 0; i < targets.size(); ++i) potions.push_back(drawPotion());
    co_await throwPotionVolley(false, potions, targets);
  }
  co_await engine::nextFrame();
}

AlchemistRoundIntroPresentation::Targets AlchemistRoundIntroPresentation::chooseTargets(
    bool areFriendsOnly) const {
  Targets chosen;
  for (const auto& target : _targets) {
    if (!target || chosen.size() >= MAX_TARGET_COUNT) continue;
    if (areFriendsOnly ? !target->isHeroTarget() : target->isActive()) chosen.push_back(target);
  }
  return chosen;
}

const PegDefinition* AlchemistRoundIntroPresentation::drawPotion() {
  if (_onlyUseReplacementPotions && !_potionReplacements.empty()) {
    const int drawn =
        N_application::ERandom::Default.Range(0, static_cast<int>(_potionReplacements.size()));
    return _potionReplacements[drawn]._alchemistPotionDefReplacement;
  }
  const auto& potions = Profile::singleton()->randomPotionDefinitions();
  const auto drawn = static_cast<std::size_t>(_randomPotionIndices->getNext());
  const PegDefinition* potion = drawn < potions.size() ? potions[drawn] : _enlargePotionDefinition;
  for (const auto& swap : _potionReplacements) {
    if (swap._regularPotionDefToReplace == potion) return swap._alchemistPotionDefReplacement;
  }
  return potion;
}

// --- A volley

engine::Routine AlchemistRoundIntroPresentation::throwPotionVolley(bool includeAlchemist,
                                                                   Definitions potions,
                                                                   Targets targets) {
  _sawSpawn = _sawRelease = false;
  if (_alchemistPegModel) _alchemistPegModel->playAnimation(E_PegAnimationType::Cast);
  co_await engine::until([this] { return _sawSpawn || !isCasting(); });
  chooseAttack();
  makePotions(potions, targets.size());
  co_await engine::until([this] { return _sawRelease || !isCasting(); });

  const engine::Vec3 from = _alchemist ? _alchemist->object().worldPosition() : engine::Vec3(0);
  for (float time = 0; time < _tossToTargetDuration;) {
    const float frameTime = engine::services().clock.frameTime();
    movePotions(from, targets, time, frameTime);
    time += frameTime;
    co_await engine::nextFrame();
  }
  for (std::size_t i = 0; i < targets.size() && !includeAlchemist; ++i) {
    if (targets[i]) applyPotion(*potions[i], *targets[i]);
  }
  breakPotions();
  if (includeAlchemist) {
    co_await engine::seconds(0.5f);
    playBiggifyAnims();
  }
}

// A blow that still shakes it may have broken off the cast: the bottles fly all the same.
bool AlchemistRoundIntroPresentation::isCasting() const {
  return _alchemistPegModel &&
         _alchemistPegModel->animationState() == PegModel::AnimationState::AS_Cast;
}

// Some potions stand for no attack: then the next one counts.
void AlchemistRoundIntroPresentation::chooseAttack() {
  if (!_alchemist) return;
  const auto& potions = Profile::singleton()->randomPotionDefinitions();
  const auto& all = GameParams::definition().randomPotionDefinitions;
  for (int draws = _randomAttackIndices->getValuesLength(); draws > 0; --draws) {
    const auto drawn = static_cast<std::size_t>(_randomAttackIndices->getNext());
    if (drawn >= potions.size()) continue;
    const std::optional<std::size_t> place = placeIn(all, potions[drawn]);
    if (!place || *place >= attackTypes.size()) continue;
    _alchemist->boardActor()->setStringContextEntry(KEY_ATTACKTYPE, attackTypes[*place]);
    return refreshDaggerVisuals(attackTypes[*place]);
  }
}

void AlchemistRoundIntroPresentation::makePotions(const Definitions& potions, std::size_t count) {
  if (!_alchemist) return;
  for (std::size_t i = 0; i < count; ++i) {
    const float fan = static_cast<float>(i) * 90 / static_cast<float>(count) - 45;
    engine::SceneObject& bottle = engine::current().instantiate(
        *modelOf(*potions[i]), _alchemist->object().worldPosition(), engine::turned(fan));
    for (auto* body : bottle.getAllInChildren<EnginePhysicsObject>(true)) body->setEnabled(false);
    for (auto* drawable : bottle.getAllInChildren<engine::Drawable>(true)) {
      drawable->setOrder(drawable->order() + 999);
    }
    _potionGOs[i] = &bottle;
  }
}

const engine::Template* AlchemistRoundIntroPresentation::modelOf(
    const PegDefinition& potion) const {
  const PegDefinition* bottle = &potion;
  for (const auto& swap : _potionReplacements) {
    if (swap._alchemistPotionDefReplacement == &potion) bottle = swap._regularPotionDefToReplace;
  }
  const engine::Template* model = Profile::singleton()->getModelPrefabForRandomPotion(bottle);
  return model ? model : _enlargePotionDefinition->prefab;
}

void AlchemistRoundIntroPresentation::movePotions(const engine::Vec3& from, const Targets& targets,
                                                  float time, float frameTime) {
  const float way = std::clamp(time / _tossToTargetDuration, 0.0f, 1.0f);
  const float height = 1 - 4 * (way - 0.5f) * (way - 0.5f);
  for (std::size_t i = 0; i < targets.size(); ++i) {
    engine::SceneObject* bottle = _potionGOs[i].get();
    if (!bottle || !targets[i]) continue;
    bottle->setWorldPosition(glm::mix(from, targets[i]->object().worldPosition(), way));
    bottle->setScale(engine::Vec3(1 + _tossMaxHeight * height));
    bottle->setAngle(bottle->angle() + _potionRotationSpeed * frameTime);
  }
}

// What spills spreads over whoever stands there. The hero in the ballista stands nowhere, and gets
// it directly.
void AlchemistRoundIntroPresentation::applyPotion(const PegDefinition& potion,
                                                  const AlchemistTarget& target) const {
  if (!_alchemist || !target.boardActor()) return;
  BoardEventContext context;
  context.set(ContextNamespace::KEY_SELF, engine::Ref<BoardActor>(target.boardActor()));
  context.set(ContextNamespace::KEY_LEVEL, _alchemist->level());
  const Action* action = firstActionOf(potion.startingTriggers);
  const HeroModel* hero = ObjectMan::getHeroModel();
  const auto* spill = dynamic_cast<const SpawnBoardActorAction*>(action);
  if (spill && target.isHeroTarget() && hero && hero->isInBallista()) {
    action = firstActionOf(spill->initialTriggers());
    context.set(ContextNamespace::KEY_OTHER, engine::Ref<BoardActor>(ObjectMan::getHeroActor()));
    context.set(ContextNamespace::KEY_INSTIGATOR,
                engine::Ref<BoardActor>(_alchemist->boardActor()));
  }
  if (action) action->trigger(context);
}

void AlchemistRoundIntroPresentation::breakPotions() {
  for (auto& bottle : _potionGOs) {
    if (!bottle) continue;
    if (const auto* model = bottle->getInChildren<PegModel>()) model->spawnHealthModifiedVfx();
    bottle->destroyNow();
  }
}

// --- Looks

void AlchemistRoundIntroPresentation::playBiggifyAnims() {
  if (_alchemistBiggifyAnimator) _alchemistBiggifyAnimator->play(growClip);
  for (const auto& rat : _ratBiggifyAnimators) {
    if (rat) rat->play(growClip);
  }
}

void AlchemistRoundIntroPresentation::refreshDaggerVisuals(const std::string& attackType) {
  const std::optional<std::size_t> type = placeIn(attackTypes, attackType);
  const auto& all = GameParams::definition().randomPotionDefinitions;
  if (!_alchemist || _dontChangeSyringeColor || !type || *type >= all.size()) return;
  const auto potion = placeIn(Profile::singleton()->randomPotionDefinitions(), all[*type]);
  if (!potion || *potion >= std::size(potionColors)) return;
  for (const auto& syringe : {_alchemistSyringeFillRenderer, _uiAlchemistSyringeFillRenderer}) {
    if (syringe) syringe->setColor(potionColors[*potion]);
  }
}

void AlchemistRoundIntroPresentation::tryToInitUISyringe() {
  if (_uiAlchemistSyringeFillRenderer || !_alchemist) return;
  UIEnemyModel* panel = ObjectMan::getUIEnemyModel(_alchemist->definitionId());
  if (panel) _uiAlchemistSyringeFillRenderer = findSyringe(panel->object());
}

}  // namespace N_game
