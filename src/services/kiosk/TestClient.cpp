#include "engine/objects/Component.h"
#include "services/kiosk/PlayerInfoClient.h"

namespace N_game {
namespace {

// Stands for a device of a show, to try the link with a station on the same machine.
class TestClient final : public engine::Component {
 public:
  static void describe(engine::Describe<TestClient>& type) {
    type.base<engine::Component>()
        .required("port", &TestClient::port)
        .required("handle", &TestClient::handle)
        .required("email", &TestClient::email)
        .required("score", &TestClient::score)
        .method("addEntry", &TestClient::addEntry)
        .method("send", &TestClient::send);
  }

 protected:
  void onCreated() override { _client.start("127.0.0.1", port); }
  void onFrame(float) override {
    const auto news = _client.tryGetLatestPlayerInfo();
    if (news) _file.receive("Client" + std::to_string(port), *news);
    _client.printDebug();
  }

 private:
  void addEntry() {
    // A second call under the same email replaces the record only if the score has become higher.
    PlayerInfoSnapshot run;
    run.handle = handle;
    run.email = email;
    run.score = score;
    _file.submitEntry(run);
  }
  void send() { _client.send(_file); }

  // Authored
  int port = 0;
  std::string handle;
  std::string email;
  int score = 0;

  // Running
  PlayerInfoClient _client;
  DatabaseFile _file;
};
const engine::Registered<TestClient> registered{"TestClient"};

}  // namespace
}  // namespace N_game
