#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "heroes/HeroEvents.h"

using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr auto Round = E_GameEvent::EGE_RoundBeginning;
constexpr auto Score = E_GameEvent::EGE_ScoreModified;
constexpr auto Floor = E_GameEvent::EGE_HeroReachedFloor;

std::vector<std::string> diary;

// Writes down what it hears, then does as it is told.
class Listener : public engine::Living {
 public:
  explicit Listener(std::string name) : name(std::move(name)) {}

  EventHandler handler() { return EventHandler::to<&Listener::hear>(this); }
  void add(E_GameEvent event) { GameEventDispatcher::singleton()->addListener(event, handler()); }
  void remove(E_GameEvent event) {
    GameEventDispatcher::singleton()->removeListener(event, handler());
  }

  void hear(const EventArgs& args) {
    const int* number = args.find<int>();
    diary.push_back(name + (number ? " " + std::to_string(*number) : ""));
    if (then) std::exchange(then, nullptr)();
  }

  std::string name;
  std::function<void()> then;
};

class EventBus : public testing::Test {
 protected:
  EventBus() {
    diary.clear();
    application.add<GameEventDispatcher>();
    application.add<UIEventDispatcher>();
  }
  static std::vector<std::string> fire(E_GameEvent event, const EventArgs& args = {}) {
    diary.clear();
    GameEventDispatcher::fireEvent(event, args);
    return diary;
  }

  ContentFolder folder;
  TestBed bed{folder.path()};
  engine::SceneObject& application = engine::SceneObject::make("Application");
  Listener a{"a"}, b{"b"}, c{"c"};
};

}  // namespace

TEST_F(EventBus, DeliversWhatListenersFireAfterTheCurrentEventInOrder) {
  a.add(Round);
  b.add(Round);
  c.add(Score);
  a.then = [&] {
    GameEventDispatcher::fireEvent(Score, 1);
    GameEventDispatcher::fireEvent(Score, 2);
    diary.push_back("a goes on");
  };
  c.then = [] { GameEventDispatcher::fireEvent(Score, 3); };
  EXPECT_THAT(fire(Round), ElementsAre("a", "a goes on", "b", "c 1", "c 2", "c 3"));
}

TEST_F(EventBus, ListenerChangesTakeEffectAfterTheDeliveryAdditionsFirst) {
  a.add(Round);
  b.add(Round);
  a.then = [&] {
    b.remove(Round);
    c.add(Round);
    a.remove(Round);  // and then again: it stays registered once, now as the last
    a.add(Round);
    GameEventDispatcher::fireEvent(Round);
  };
  EXPECT_THAT(fire(Round), ElementsAre("a", "b", "c", "a"));

  c.add(Round);  // twice now
  EXPECT_THAT(fire(Round), ElementsAre("c", "a", "c"));
  c.remove(Round);
  EXPECT_THAT(fire(Round), ElementsAre("a", "c"));
}

TEST_F(EventBus, TheOtherBusIsNotHeldUp) {
  UIEventDispatcher::singleton()->addListener(E_UIEvent::MapUIRequested, c.handler());
  a.add(Round);
  b.add(Round);
  a.then = [] { UIEventDispatcher::fireEvent(E_UIEvent::MapUIRequested); };
  EXPECT_THAT(fire(Round), ElementsAre("a", "c", "b"));
}

TEST_F(EventBus, AnErrorEndsItsEventOnlyAndTheQueueGoesFirstTheNextTime) {
  a.add(Round);
  b.add(Round);
  c.add(Score);
  a.then = [&] {
    GameEventDispatcher::fireEvent(Score, 1);
    c.add(Round);
    throw std::runtime_error("broken string");
  };
  EXPECT_THROW(fire(Round), std::runtime_error);
  EXPECT_THAT(diary, ElementsAre("a"));
  EXPECT_THAT(fire(Round), ElementsAre("c 1", "a", "b", "c"));
}

TEST_F(EventBus, AListenerReadsExactlyWhatWasSent) {
  struct Reader : engine::Living {
    float health = 0;
    bool hasHero = true;
    void onFloor(const EventArgs& args) { health = args.get<HeroReachedFloorData>().heroHealth; }
    void onHero(const EventArgs& args) {
      hasHero = bool(args.get<HeroCreatedData>().heroGameObject);
    }
  } reader;
  auto& bus = *GameEventDispatcher::singleton();
  bus.addListener(Floor, EventHandler::to<&Reader::onFloor>(&reader));
  GameEventDispatcher::fireEvent(Floor, HeroReachedFloorData{.heroHealth = 12});
  EXPECT_EQ(reader.health, 12);

  try {
    GameEventDispatcher::fireEvent(Floor, 12.0f);
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_STREQ(error.what(), "the event carries float, not HeroReachedFloorData");
  }
  EXPECT_THROW(GameEventDispatcher::fireEvent(Floor), std::runtime_error);

  // A queued event keeps a copy, in which the hero that has gone since reads as none.
  bus.addListener(E_GameEvent::EGE_HeroCreated, EventHandler::to<&Reader::onHero>(&reader));
  a.add(Round);
  a.then = [] {
    engine::SceneObject& hero = engine::SceneObject::make("Hero");
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCreated, HeroCreatedData{&hero, {}, 1.5f});
    hero.destroyNow();
  };
  fire(Round);
  EXPECT_FALSE(reader.hasHero);
}

TEST_F(EventBus, ThereIsOneUntilItGoesOrIsReset) {
  application.add<GameEventDispatcher>();
  EXPECT_THAT(bed.messages, ElementsAre("EventHandler<N_game.E_GameEvent> already exists, cannot "
                                        "create a new instance!"));
  a.add(Round);
  b.add(Round);
  a.then = [&] {
    GameEventDispatcher::fireEvent(Round);
    GameEventDispatcher::reset();
  };
  EXPECT_THAT(fire(Round), ElementsAre("a"));
  EXPECT_EQ(GameEventDispatcher::singleton(), nullptr);
  EXPECT_THAT(fire(Round), IsEmpty());

  application.destroyNow();
  EXPECT_EQ(UIEventDispatcher::singleton(), nullptr);
  engine::SceneObject::make("Next").add<GameEventDispatcher>();
  a.add(Round);
  EXPECT_THAT(fire(Round), ElementsAre("a"));
}
