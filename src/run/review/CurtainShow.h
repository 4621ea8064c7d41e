#pragma once

#include "app/events/E_ApplicationEvent.h"
#include "app/events/Subscriptions.h"
#include "menus/front/UIListMenu.h"

namespace engine {
class SoundClip;
}

namespace N_game {

enum class E_DialogCategory : int;

// What a scene of its own shows between two closings of the curtain: the host says something, the
// curtain opens, the player looks and goes on, the host has the last word, the curtain closes, and
// the application hears that it is over.
class CurtainShow : public engine::Component {
 public:
  static void describe(engine::Describe<CurtainShow>&);

  void wrapItUp();

 protected:
  CurtainShow(E_UIEvent start, E_ApplicationEvent end, E_DialogCategory talks, const char* topic)
      : _start(start), _end(end), _talks(talks), _topic(topic) {}

  virtual void prepare(const EventArgs&) {}  // behind the closed curtain
  virtual void conclude() {}                 // before the host's last word
  // What the host's talks there ask for as the value of the topic.
  virtual std::vector<std::string> greetings() const = 0;
  virtual std::string farewell() const = 0;

  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onStartRequested(const EventArgs& args);
  void onCurtainsOpen() { _menu->openMenu(); }
  void onCurtainsClosed();
  void say(std::vector<std::string> moments);
  void sayNext();
  void goOn();  // when all is said

  const engine::SoundClip* _music = nullptr;
  engine::Ref<UIListMenu> _menu;  // one of its choices calls wrapItUp
  E_UIEvent _start;
  E_ApplicationEvent _end;
  E_DialogCategory _talks;
  const char* _topic;
  std::vector<std::string> _moments;  // still to be talked about, the next one last
  bool _isTalking = false;
  bool _isOver = false;
  Subscriptions _events;
};

}  // namespace N_game
