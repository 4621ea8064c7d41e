#include "engine/input/HandScript.h"

#include <cstdio>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/input/InputSource.h"

namespace engine {
namespace {

// Reads the words of one command.
class Words {
 public:
  Words(const std::string& text, int pictureHeight)
      : _text(text), _height(static_cast<float>(pictureHeight)) {}

  std::string word() {
    std::string word;
    if (!(_text >> word)) throw std::runtime_error("something is missing");
    return word;
  }
  template <class Number>
  Number number() {
    const std::string text = word();
    std::istringstream digits(text);
    Number number;
    if (!(digits >> number) || !digits.eof()) {
      throw std::runtime_error("expected a number, not \"" + text + "\"");
    }
    return number;
  }
  Vec2 place() {  // the script counts from the upper left, like image viewers
    const auto x = number<float>();
    return {x, _height - number<float>()};
  }
  template <NamedEnum E>
  E name() {
    const std::string text = word();
    const std::optional<E> value = enumValue<E>(text);
    if (!value) throw std::runtime_error(noMember(text, enumMembers<E>()));
    return *value;
  }
  std::string rest() {
    std::string rest;
    std::getline(_text >> std::ws, rest);
    return rest;
  }
  bool isAtEnd() { return (_text >> std::ws).eof(); }

 private:
  std::istringstream _text;
  float _height;
};

using Act = std::function<void(ScriptedHands&)>;

// Pressed and let go in the next frame, unless the script says "down" or "up".
template <class Switch>
Act press(Switch name, const std::string& how) {
  if (how.empty()) return [=](ScriptedHands& hands) { hands.tap(name); };
  if (how == "down") return [=](ScriptedHands& hands) { hands.press(name); };
  if (how == "up") return [=](ScriptedHands& hands) { hands.release(name); };
  throw std::runtime_error("expected down, up or nothing");
}

Act withPad(Act act) {
  return [act = std::move(act)](ScriptedHands& hands) {
    if (hands.pads().empty()) hands.plugInPad();
    act(hands);
  };
}

const std::map<std::string, Act (*)(Words&)> commands{
    {"move", [](Words& w) -> Act { return [p = w.place()](auto& h) { h.moveMouse(p); }; }},
    {"click", [](Words& w) -> Act { return [p = w.place()](auto& h) { h.click(p); }; }},
    {"press",
     [](Words& w) -> Act {
       return [p = w.place()](auto& h) {
         h.moveMouse(p);
         h.press(MouseButton::Left);
       };
     }},
    {"letgo", [](Words&) -> Act { return [](auto& h) { h.release(MouseButton::Left); }; }},
    {"wheel", [](Words& w) -> Act { return [n = w.number<float>()](auto& h) { h.turnWheel(n); }; }},
    {"key",
     [](Words& w) {
       const Key key = w.name<Key>();
       return press(key, w.rest());
     }},
    {"type", [](Words& w) -> Act { return [text = w.rest()](auto& h) { h.type(text); }; }},
    {"tap", [](Words& w) -> Act { return [p = w.place()](auto& h) { h.tapTouch(p); }; }},
    {"touch", [](Words& w) -> Act { return [p = w.place()](auto& h) { h.touch(p); }; }},
    {"drag", [](Words& w) -> Act { return [p = w.place()](auto& h) { h.dragTouch(p); }; }},
    {"lift", [](Words&) -> Act { return [](auto& h) { h.liftTouch(); }; }},
    {"pad",
     [](Words& w) {
       const PadButton button = w.name<PadButton>();
       return withPad(press(button, w.rest()));
     }},
    {"tilt",
     [](Words& w) {
       const PadAxis axis = w.name<PadAxis>();
       return withPad([=, amount = w.number<float>()](auto& h) { h.tilt(axis, amount); });
     }},
    {"plug", [](Words& w) -> Act { return [name = w.rest()](auto& h) { h.plugInPad(name); }; }},
    {"unplug", [](Words&) -> Act { return [](auto& h) { h.unplugPads(); }; }},
};

bool isSkipped(const std::string& text) {
  return text.find_first_not_of(" \t\r") == std::string::npos || text.starts_with('#');
}

}  // namespace

const char* const HandScript::help =
    R"(A script has a line for each thing done: the frame, then one of these. X Y are pixels from the
upper left of the picture. Lines that begin with # are skipped.
  move X Y | click X Y | press X Y | letgo | wheel AMOUNT      the mouse
  key NAME [down|up] | type TEXT                               Enter, Escape, A, Digit1, Left...
  pad NAME [down|up] | tilt AXIS AMOUNT | plug NAME | unplug   South, Menu, Up... LeftX, LeftY...
  tap X Y | touch X Y | drag X Y | lift                        a finger
  picture FILE                                                 saves what is seen as PNG
  pace                                                         tells how long the frames took
  tell                                                         says what is seen, and where
--script - reads the lines as they are typed, and the game waits for each. There, frames count from
the line before, and one more helps:
  turn                                                         the player's, if it comes earlier
)";

HandScript::HandScript(const std::filesystem::path& file, int pictureHeight) {
  std::ifstream lines(file);
  if (!lines) throw std::runtime_error("cannot read " + file.string());
  int number = 0;
  for (std::string text; std::getline(lines, text);) {
    ++number;
    if (isSkipped(text)) continue;
    try {
      _lines.push_back(read(text, pictureHeight));
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
    }
  }
}

HandScript::Line HandScript::read(const std::string& text, int pictureHeight) {
  Words words(text, pictureHeight);
  Line line{.frame = words.number<int>()};
  const std::string name = words.word();
  if (name == "picture") {
    if (words.isAtEnd()) throw std::runtime_error("the picture needs a file");
    line.picture = words.rest();
    return line;
  }
  if (name == "pace" || name == "tell" || name == "turn") {
    line.tellsPace = name == "pace";
    line.tellsScene = name == "tell";
    line.waitsForTurn = name == "turn";
    return line;
  }
  const auto command = commands.find(name);
  if (command == commands.end()) throw std::runtime_error("there is no command \"" + name + "\"");
  line.act = command->second(words);
  if (!words.isAtEnd()) throw std::runtime_error("there is too much behind \"" + name + "\"");
  return line;
}

int HandScript::lastFrame() const {
  int last = 0;
  for (const Line& line : _lines) last = std::max(last, line.frame);
  return last;
}

void HandScript::perform(int frame, ScriptedHands& hands) const {
  for (const Line& line : _lines) {
    if (line.frame == frame && line.act) line.act(hands);
  }
}

bool HandScript::listen(int frame) {
  if (!_teller || (!_lines.empty() && _lines.back().frame >= frame)) return true;
  if (!_lines.empty()) std::printf("done at %d\n", frame - 1);
  _lines.clear();
  for (std::string text; _lines.empty();) {
    std::fflush(stdout);
    if (!std::getline(*_teller, text)) return false;
    ++_linesTold;
    if (isSkipped(text)) continue;
    try {
      _lines.push_back(read(text, _height));
      _lines.back().frame = frame - 1 + std::max(1, _lines.back().frame);
    } catch (const std::runtime_error& error) {
      std::printf("mistake in line %d: %s\n", _linesTold, error.what());
    }
  }
  return true;
}

void HandScript::turnHasCome(int frame) {
  if (_teller && !_lines.empty() && _lines.back().waitsForTurn) _lines.back().frame = frame;
}

bool HandScript::tellsSceneAt(int frame) const {
  return std::ranges::any_of(
      _lines, [&](const Line& line) { return line.tellsScene && line.frame == frame; });
}

bool HandScript::tellsPaceAt(int frame) const {
  return std::ranges::any_of(
      _lines, [&](const Line& line) { return line.tellsPace && line.frame == frame; });
}

bool HandScript::tellsPace() const { return std::ranges::any_of(_lines, &Line::tellsPace); }

std::vector<std::string> HandScript::picturesOf(int frame) const {
  std::vector<std::string> files;
  for (const Line& line : _lines) {
    if (line.frame == frame && !line.picture.empty()) files.push_back(line.picture);
  }
  return files;
}

}  // namespace engine
