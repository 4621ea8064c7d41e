#include "run/challenges/ChallengeMan.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "heroes/buffs/BuffMan.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/definitions/GameParams.h"
#include "run_generated.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

ChallengeInstance* findIn(const ChallengeMan::Instances& instances, const Challenge* challenge) {
  const auto found = std::find_if(instances.begin(), instances.end(), [&](const auto& instance) {
    return &instance->challenge() == challenge;
  });
  return found == instances.end() ? nullptr : found->get();
}

ChallengeMan::SavedChallenges save(const ChallengeMan::Instances& challenges,
                                   flatbuffers::FlatBufferBuilder& builder) {
  ChallengeMan::SavedChallenges saved;
  for (const auto& challenge : challenges) saved.push_back(challenge->serialize(builder));
  return saved;
}

// A challenge that the game no longer knows is left behind.
void restore(ChallengeMan::Instances& challenges, const ChallengeMan::StoredChallenges* saved) {
  challenges.clear();
  if (!saved) return;
  for (const N_saveData::ChallengeSaveData* entry : *saved) {
    if (auto instance = ChallengeInstance::deserialize(*entry)) {
      challenges.push_back(std::move(instance));
    }
  }
}

void rewardWithBuff(const Challenge& challenge) {
  const BuffDefinition* buff = challenge.buffToApplyOnSuccess();
  BoardActor* hero = ObjectMan::getHeroActor();
  if (!buff || !hero) return;
  BuffMan::applyBuff(buff, buff->name(), hero, hero, hero, 0, 1);
}

}  // namespace

engine::Ref<ChallengeMan> ChallengeMan::_singleton;

void ChallengeMan::trackChallenge(const Challenge* challenge) {
  auto instance = std::make_unique<ChallengeInstance>(*challenge);
  if (challenge->isAchievement()) {
    return void(_achievementChallengeInstances.push_back(std::move(instance)));
  }
  _challengeInstances.push_back(std::move(instance));
  DuskbannerTracker::post({E_TrackerEvent::ChallengeReceived, {}, {challenge->name()}});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ChallengeTracked,
                                 ChallengeTrackedData{.challenge = challenge});
}

int ChallengeMan::getIndexOfChallenge(const Challenge* challenge) const {
  const ChallengeInstance* instance = findIn(_challengeInstances, challenge);
  for (std::size_t i = 0; instance && i < _challengeInstances.size(); ++i) {
    if (_challengeInstances[i].get() == instance) return static_cast<int>(i);
  }
  return -1;
}

void ChallengeMan::completeChallenge(const Challenge& challenge, bool succeeded) {
  if (ChallengeInstance* instance = findIn(_challengeInstances, &challenge)) {
    if (instance->isCompleted()) return;
    instance->markCompleted();
    return announceEnd(challenge, succeeded);
  }
  ChallengeInstance* achievement = findIn(_achievementChallengeInstances, &challenge);
  if (!achievement || !succeeded) return;
  achievement->markCompleted();
  GameAchievements::onChallengeCompleted(challenge.challengeAchievement());
}

void ChallengeMan::announceEnd(const Challenge& challenge, bool succeeded) {
  DuskbannerTracker::post(
      {E_TrackerEvent::ChallengeCompletion, {succeeded ? 0 : 1}, {challenge.name()}});
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ChallengeCompleted,
      ChallengeCompletedData{.challenge = &challenge, .succeeded = succeeded});
  if (succeeded) {
    GameAchievements::onChallengeComplete();
    rewardWithBuff(challenge);
  }
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChallengeCompleteStarted);
}

void ChallengeMan::markChallengeReadyForCleanup(const Challenge* challenge) {
  if (ChallengeInstance* instance = findIn(_challengeInstances, challenge)) {
    instance->markReadyForCleanup();
  }
}

void ChallengeMan::onFrame(float) {
  std::erase_if(_challengeInstances, [](const auto& instance) {
    return instance->isCompleted() && instance->isReadyForCleanup();
  });
}

void ChallengeMan::trackAllAchievementChallenges() {
  resetAchievementChallenges();
  trackMissingAchievementChallenges();
}

void ChallengeMan::trackMissingAchievementChallenges() {
  for (const Challenge* challenge : GameParams::getAchievementChallenges()) {
    if (!doesAchievementChallengeListContainChallenge(challenge)) trackChallenge(challenge);
  }
}

bool ChallengeMan::doesAchievementChallengeListContainChallenge(const Challenge* challenge) const {
  return findIn(_achievementChallengeInstances, challenge);
}

ChallengeMan::SavedChallenges ChallengeMan::serializeRun(
    flatbuffers::FlatBufferBuilder& builder) const {
  return save(_challengeInstances, builder);
}

ChallengeMan::SavedChallenges ChallengeMan::serializeAchievementChallenges(
    flatbuffers::FlatBufferBuilder& builder) const {
  return save(_achievementChallengeInstances, builder);
}

void ChallengeMan::deserializeRun(const StoredChallenges* saved) {
  restore(_challengeInstances, saved);
}

void ChallengeMan::deserializeAchievementChallenges(const StoredChallenges* saved) {
  restore(_achievementChallengeInstances, saved);
}

}  // namespace N_game
