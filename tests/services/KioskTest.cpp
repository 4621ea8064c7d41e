#include <unistd.h>

#include "CallAsContent.h"
#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateRunReview.h"
#include "app/input/Control.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "engine/ui/WidgetSelection.h"
#include "play/Player.h"
#include "services/kiosk/DatabaseFileConnection.h"
#include "services/kiosk/DatabaseFileMessage.h"
#include "services/kiosk/Socket.h"
#include "services/leaderboards/PlayerInfoDatabase.h"

using namespace N_game;
using testing::HasSubstr;

namespace {

const int testPort = 20000 + getpid() % 10000;  // several tests may run at once

DatabaseFile tableOf(const std::string& player, int score) {
  DatabaseFile file;
  PlayerInfoSnapshot run;
  run.email = player;
  run.handle = "<b>" + player;
  run.score = score;
  run.runType = LeaderboardProvider::E_LeaderboardRunType::Chaos;
  run.timestamp = 1LL << 60;
  run.isLocalPlayer = true;
  file.submitEntry(run);
  return file;
}

const DatabaseEntry& recordOf(const DatabaseFile& file, const std::string& player) {
  static const DatabaseEntry none;
  const DatabaseEntry* record = file.entries.find(player);
  return record ? *record : none;
}

// The link has threads of its own: this waits for them, a minute on a busy machine.
template <class Ask>
auto waitFor(const Ask& ask) {
  auto answer = ask();
  for (int i = 0; i < 6000 && !answer; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    answer = ask();
  }
  return answer;
}

}  // namespace

struct Kiosk : testing::Test {
  const TestBed bed{CONTENT_FOLDER};
};

TEST_F(Kiosk, ATableComesBackWholeAndADamagedOneIsRefused) {
  const DatabaseFile sent = tableOf("Ida", 70);
  const engine::Bytes message = DatabaseFileMessage::write(sent);
  ASSERT_EQ(DatabaseFileMessage::sizeOf(message.data()), message.size());
  const DatabaseFile read = DatabaseFileMessage::read(message);
  EXPECT_EQ(recordOf(read, "Ida"), recordOf(sent, "Ida"));
  EXPECT_EQ(read.lastSubmittedEntry(), sent.lastSubmittedEntry());
  EXPECT_EQ(read.localPlayerKey(), "Ida");

  for (std::size_t i = 4; i < message.size(); ++i) {  // whatever is broken, nothing beyond is read
    engine::Bytes broken = message;
    broken[i] ^= 0xff;
    try {
      DatabaseFileMessage::read(broken);
    } catch (const std::exception&) {
    }
  }
  EXPECT_THROW(DatabaseFileMessage::read({message.begin(), message.end() - 9}), std::exception);
  for (const std::string& name : {std::string(200, 'W'), std::string("Ida\nOtto")}) {
    EXPECT_THROW(DatabaseFileMessage::read(DatabaseFileMessage::write(tableOf(name, 1))),
                 std::exception);
  }
  DatabaseFile strange = tableOf("Ida", 1);
  strange.entries["Ida"].email = std::string(2000, 'W');
  EXPECT_THROW(DatabaseFileMessage::read(DatabaseFileMessage::write(strange)), std::exception);
  const std::uint8_t endless[] = {0xff, 0xff, 0xff, 0xff};
  EXPECT_THROW(DatabaseFileMessage::sizeOf(endless), std::exception);
}

TEST_F(Kiosk, TheNewestTenTablesWait) {
  DatabaseFileBuffer<int> buffer;
  for (int i = 0; i < 12; ++i) buffer.add(i);
  for (int i = 2; i < 12; ++i) EXPECT_EQ(buffer.consume(), i);
  EXPECT_EQ(buffer.consume(), std::nullopt);
}

TEST_F(Kiosk, DevicesFindTheirStationWheneverItComesAndAfterItsLineBroke) {
  DatabaseFileConnection device("127.0.0.1", testPort);
  device.start();
  device.write(tableOf("Ida", 70));
  const auto complaint = waitFor([&] {
    std::optional<std::string> line = device.readDebugLine();
    return line && line->starts_with("CLIENT: Failed") ? line : std::nullopt;
  });
  EXPECT_THAT(complaint.value_or(""), HasSubstr("Start over..."));

  for (int score : {70, 90}) {
    DatabaseFileConnection station(testPort);
    station.start();
    if (score == 90) device.write(tableOf("Ida", 90));
    const auto found = waitFor([&] { return station.read(); });
    ASSERT_TRUE(found);
    EXPECT_EQ(recordOf(*found, "Ida").score, score);
    station.write(tableOf("Otto", score));
    const auto answer = waitFor([&] { return device.read(); });
    ASSERT_TRUE(answer);
    EXPECT_EQ(recordOf(*answer, "Otto").score, score);
  }
}

TEST_F(Kiosk, AStrangerWhoTalksNonsenseIsHungUpOn) {
  DatabaseFileConnection station(testPort);
  station.start();
  const std::stop_source source;
  const auto stranger = waitFor([&]() -> std::optional<Socket> {
    try {
      return Socket::connectTo("127.0.0.1", testPort, source.get_token());
    } catch (const std::exception&) {
      return std::nullopt;
    }
  });
  ASSERT_TRUE(stranger);
  const std::string nonsense = "GET / HTTP/1.1\r\n\r\n";
  stranger->send(reinterpret_cast<const std::uint8_t*>(nonsense.data()), nonsense.size());
  const auto complaint = waitFor([&] {
    std::optional<std::string> line = station.readDebugLine();
    return line && line->starts_with("Exception") ? line : std::nullopt;
  });
  EXPECT_THAT(complaint.value_or(""), HasSubstr("too long for a table"));
  EXPECT_FALSE(station.read());
}

TEST(TestClient, SharesItsRecordAndKeepsThoseOfOthers) {
  DatabaseFileConnection station(testPort);
  station.start();
  TestBed bed(CONTENT_FOLDER);
  bed.content.addScene("client", R"({ "objects": [{ "name": "Client", "components": [{
    "TestClient": { "handle": "Ida", "email": "ida@hill.org", "score": 70, "port": )" +
                                     std::to_string(testPort) + "}}]}]}");
  bed.open("client");
  const engine::SceneObject& client = *bed.engine->findRoot("Client");
  callAsContent(client, "addEntry");
  callAsContent(client, "send");
  auto found = waitFor([&] { return station.read(); });
  ASSERT_TRUE(found);
  EXPECT_EQ(recordOf(*found, "ida@hill.org").score, 70);

  station.write(tableOf("Otto", 80));
  EXPECT_TRUE(waitFor([&] {
    bed.frames();
    return std::ranges::any_of(bed.messages, [](const std::string& line) {
      return line.starts_with("Client" + std::to_string(testPort) + " received new player db file");
    });
  }));
  callAsContent(client, "send");
  found = waitFor([&] { return station.read(); });
  ASSERT_TRUE(found);
  EXPECT_EQ(recordOf(*found, "Otto").score, 80);
}

TEST(PlayerInfoPanel, TakesANameForTheWallAndAnAddress) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  auto& panel = player.bed->engine->instantiate(
      *player.bed->content.find<engine::Template>("prompts/player-info"));
  player.bed->frames(2);
  const auto* ok = panel.findChild("Confirm")->get<engine::Button>();
  const auto type = [&](const std::string& text) {
    player.bed->hands.type(text);
    player.bed->frames(2);
  };
  type("Ida-<3");
  EXPECT_EQ(panel.findChild("Handle")->get<engine::TextField>()->text(), "Ida<3");
  player.tap(engine::Key::Tab);
  type("ida.oak@hill");
  EXPECT_EQ(panel.findChild("Email")->get<engine::TextField>()->text(), "ida.oak@hill");
  EXPECT_FALSE(ok->isInteractable());
  type(".org");
  EXPECT_TRUE(ok->isInteractable());

  // A key that presses the chosen button does no more than that.
  const_cast<N_application::StateMachine&>(ApplicationStateMachine::singleton()->states())
      .goToState<StateDemoEndFlow>(false);
  GameEventDiary answers{E_GameEvent::EGE_DEMO_PlayerInfoSubmitted};
  panel.get<engine::WidgetSelection>()->select(panel.findChild("Confirm")->get<engine::Button>());
  player.tap(engine::Key::Enter);
  EXPECT_THAT(answers.take(), testing::ElementsAre("DEMO_PlayerInfoSubmitted"));
}

TEST(PlayerInfoPanel, ComesAtTheEndOfARunAtAShowAndNamesItsRecord) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  PlayerInfoClient::station.emplace();
  const_cast<N_application::StateMachine&>(ApplicationStateMachine::singleton()->states())
      .goToState<StateDemoEndFlow>(false);
  player.bed->frames(200);  // the curtain closes
  PlayerInfoClient::station.reset();
  player.bed->hands.type("Ida");
  player.bed->frames(2);
  player.tap(engine::Key::Tab);
  player.bed->hands.type("ida@hill.org");
  player.bed->frames(2);
  player.tap(engine::Key::Enter);
  player.bed->frames(60);
  EXPECT_EQ(Control::actionSets().back(), "LeaderboardMenu") << "the records of the show";
  player.tap(engine::Key::Escape);
  EXPECT_TRUE(player.goesOnTo<StateRunReview>());
  EXPECT_EQ(recordOf(PlayerInfoDatabase::singleton()->dbFile(), "ida@hill.org").handle, "Ida");
}

TEST(PlayerInfoDatabase, SharesItsRecordsWithTheStationThatItWasTold) {
  DatabaseFileConnection station(testPort);
  station.start();
  PlayerInfoClient::station = {"127.0.0.1", testPort};
  Player player{Player::OnBoard{"Meadow"}};
  PlayerInfoClient::station.reset();
  PlayerInfoSnapshot run;
  run.email = run.handle = "Ida";
  run.score = 70;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, run);
  const auto sent = waitFor([&] { return station.read(); });
  ASSERT_TRUE(sent);
  EXPECT_EQ(recordOf(*sent, "Ida").score, 70);

  station.write(tableOf("Otto", 80));
  EXPECT_TRUE(waitFor([&] {
    player.bed->frames();
    return recordOf(PlayerInfoDatabase::singleton()->dbFile(), "Otto").score == 80;
  }));
}
