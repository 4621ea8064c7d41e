#pragma once

#include "app/events/Subscriptions.h"
#include "app/texts/TextId.h"
#include "board/pegs/PegTally.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/data/Calls.h"

namespace engine {
class SoundClip;
class TextRenderer;
}  // namespace engine

namespace N_game {

struct LootRecievedData;

// Counts the pegs that a shot has defeated, faster and faster: each pays its gold and leaves the
// board. Whoever has hit many is applauded.
class PegTallyPresentation final : public engine::Component {
 public:
  // The applause for a shot that has hit so many pegs. Only the largest one reached is given.
  struct Applause {
    static void describe(engine::Describe<Applause>&);
    int pegCount = 0;
    const engine::Template* callout = nullptr;
    const engine::SoundClip* sound = nullptr;
  };

  static void describe(engine::Describe<PegTallyPresentation>&);

 protected:
  void onCreated() override { repopulateStrings(); }
  void onStart() override;
  void onFrame(float) override;

 private:
  // A number that comes in, counts up and goes again.
  struct Counter {
    static void describe(engine::Describe<Counter>&);
    void play(const engine::AnimationClip* clip) const;
    void show(int number, int scarabs) const;

    engine::Ref<engine::TextRenderer> label;
    engine::Ref<engine::AnimationPlayer> animation;
    const engine::AnimationClip* in = nullptr;
    const engine::AnimationClip* out = nullptr;
    TextId stringId, stringIdScarab;  // of the table Scene; "^" is the number
    std::string text, textScarab;
  };

  void onPegTallyPublished(const PegTallyPublishedData& tally);
  void onLootReceived(const LootRecievedData& loot);
  void onTrinketAccepted() { _challengeTrinketUIActive = false; }
  void repopulateStrings();
  void check(const engine::Value& where) const;

  engine::Routine present(std::vector<PegDefeatInfo> pegs);
  void prepare();
  void score(const PegDefeatInfo& peg);
  void show(const PegDefeatInfo& peg, int value);
  void applaud() const;

  // Authored; times in seconds
  float _timeBetweenPegScoring = 0.2f;
  float _timeBetweenPegScoringDecay = 0.01f;  // each peg comes so much sooner than the last
  float _fastTimeBetweenPegScoring = 0.05f;   // at the soonest, or when the player is in a hurry
  float _delayAfterFinishingTally = 0.5f;
  float _fastDelayAfterFinishingTally = 0.1f;
  Counter _count, _score;
  engine::Ref<engine::SceneObject> _scarabSplash;
  engine::Calls<> _onPegCounted;
  std::vector<Applause> _applauses;    // by rising count
  engine::Vec2 _applausePlace{0};      // from the figures
  std::vector<engine::Color> _colors;  // of the count: it takes the next with every few pegs

  // Running
  float _desiredTimeBetweenPegScoring = 0;
  float _desiredDelayAfterFinishingTally = 0;
  int _pegCount = 0;
  int _goldTotal = 0;
  bool _challengeTrinketUIActive = false;
  Subscriptions _events;
};

}  // namespace N_game
