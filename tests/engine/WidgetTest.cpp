#include "TestBed.h"
#include "engine/draw/Camera.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/HeldStick.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/WidgetSelection.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Twenty units wide and ten high.
class Plate : public Drawable {
 public:
  static void describe(Describe<Plate>& type) { type.base<Drawable>(); }
  void draw(Painter&) const override {}
  Rect bounds() const override { return {{-10, -5}, {10, 5}}; }
};
const Registered<Plate> registered{"Plate"};

class Diary : public Component {
 public:
  static void describe(Describe<Diary>& type) { type.method("write", &Diary::write); }
  void write(std::string line) { lines.push_back(line); }
  std::vector<std::string> take() { return std::exchange(lines, {}); }
  std::vector<std::string> lines;
};
const Registered<Diary> registered{"Diary"};

// The window shows 160 by 90 units on 1280 by 720 pixels.
Vec2 at(float x, float y) { return Vec2(640, 360) + Vec2(x, y) * 8.0f; }

class Widgets : public testing::Test {
 protected:
  // Two plates that overlap between x = 0 and 10, and one further up; B is drawn over A.
  void open(const std::string& more = "", const std::string& settings = R"("letsThrough": false)") {
    const auto button = [&](const std::string& name, const std::string& place,
                            const std::string& order) {
      const auto call = [&](const std::string& event, const std::string& line) {
        return ", \"" + event + "\": { \"do\": \"Diary.write\", \"with\": \"" + name + " " + line +
               "\", \"to\": \"/Diary\" }";
      };
      return "{ \"name\": \"" + name + "\", \"position\": " + place +
             ", \"components\": [ { \"Plate\": { \"order\": " + order + " } }, { \"Button\": { " +
             settings + call("onPointerEnter", "enter") + call("onPointerLeave", "leave") +
             call("onPointerPress", "down") + call("onPointerRelease", "up") +
             call("onPress", "pressed") + call("onHighlight", "bright") +
             call("onUnhighlight", "dull") + " } } ] }";
    };
    folder.add("scenes/menu.json",
               "{ \"objects\": [ { \"name\": \"Diary\", \"components\": [ { \"Diary\": {} } ] },"
               "{ \"name\": \"Camera\", \"components\": [ { \"Camera\": {} } ] },"
               "{ \"name\": \"Menu\", \"components\": [" +
                   more + "], \"children\": [" + button("B", "[10, 0]", "1") + "," +
                   button("A", "[0, 0]", "0") + "," + button("C", "[0, 20]", "0") + "] } ] }");
    bed.emplace(folder.path());
    bed->open("menu");
    diary = bed->engine->findRoot("Diary")->get<Diary>();
  }

  std::vector<std::string> after(int frames) {
    bed->frames(frames);
    return diary->take();
  }
  Button& button(const char* name) {
    return *bed->engine->findRoot("Menu")->findChild(name)->get<Button>();
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  Diary* diary = nullptr;
};

}  // namespace

TEST_F(Widgets, TheMouseReachesWhatIsDrawnLast) {
  open();
  ScriptedHands& hands = bed->hands;
  hands.moveMouse(at(5, 0));
  EXPECT_THAT(after(1), ElementsAre("B enter", "B bright"));
  hands.click(at(5, 0));
  EXPECT_THAT(after(2), ElementsAre("B down", "B up", "B pressed"));
  hands.moveMouse(at(-5, 0));
  EXPECT_THAT(after(1), ElementsAre("B leave", "B dull", "A enter", "A bright"));

  // One that moves away from under a resting mouse is left as well.
  button("A").object().setPosition({0, 50, 0});
  EXPECT_THAT(after(1), ElementsAre("A leave", "A dull"));
}

// It may change its shape when it is looked at, and its neighbours theirs.
TEST_F(Widgets, OneThatHoldsARestingMouseKeepsItUntilThatMoves) {
  open("", R"("holdsResting": true)");
  bed->hands.moveMouse(at(-5, 0));
  EXPECT_THAT(after(1), ElementsAre("A enter", "A bright"));
  button("A").object().setPosition({0, 50, 0});
  button("C").object().setPosition({0, 0, 0});
  EXPECT_THAT(after(2), IsEmpty());
  bed->hands.moveMouse(at(-6, 0));
  EXPECT_THAT(after(1), ElementsAre("A leave", "A dull", "C enter", "C bright"));
}

TEST_F(Widgets, OneThatLetsThroughSharesThePointer) {
  open("", R"("letsThrough": true)");
  bed->hands.moveMouse(at(5, 0));
  EXPECT_THAT(after(1), ElementsAre("B enter", "B bright", "A enter", "A bright"));
}

TEST_F(Widgets, APressThatSlidesOffIsNoClickAndTouchesNothingElse) {
  open();
  ScriptedHands& hands = bed->hands;
  hands.moveMouse(at(15, 0));
  hands.press(MouseButton::Left);
  after(1);
  hands.moveMouse(at(-5, 0));
  EXPECT_THAT(after(1), ElementsAre("B up", "B leave", "B dull"));
  hands.release(MouseButton::Left);
  EXPECT_THAT(after(1), ElementsAre("A enter", "A bright"));

  hands.press(MouseButton::Left);
  after(1);
  hands.moveMouse(at(0, 40));
  after(1);
  hands.moveMouse(at(-5, 0));
  EXPECT_THAT(after(1), ElementsAre("A enter", "A bright", "A down"));
  hands.release(MouseButton::Left);
  EXPECT_THAT(after(1), ElementsAre("A up", "A pressed"));
}

TEST_F(Widgets, AFingerEntersWhereItLandsAndLeavesWhenItLifts) {
  open();
  ScriptedHands& hands = bed->hands;
  hands.tapTouch(at(-5, 0));
  EXPECT_THAT(after(1), ElementsAre("A enter", "A bright", "A down"));
  EXPECT_THAT(after(1), ElementsAre("A up", "A pressed", "A leave", "A dull"));

  hands.touch(at(0, 40));  // beside everything, then onto a button
  EXPECT_THAT(after(1), IsEmpty());
  hands.dragTouch(at(-5, 0));
  EXPECT_THAT(after(1), IsEmpty());
  hands.liftTouch();
  EXPECT_THAT(after(2), IsEmpty());
}

TEST_F(Widgets, ADisabledOneIsAbsentAndOneThatIsNotInteractableIsInTheWay) {
  open();
  ScriptedHands& hands = bed->hands;
  hands.moveMouse(at(5, 0));
  after(1);
  button("B").setInteractable(false);
  EXPECT_THAT(diary->take(), ElementsAre("B dull"));
  EXPECT_EQ(button("B").state(), Widget::State::Disabled);
  hands.click(at(5, 0));
  EXPECT_THAT(after(2), ElementsAre("B down", "B up"));
  button("B").press();
  EXPECT_THAT(diary->take(), IsEmpty());

  button("B").setEnabled(false);
  EXPECT_THAT(diary->take(), ElementsAre("B leave"));
  hands.click(at(5, 0));
  EXPECT_THAT(after(2), ElementsAre("A enter", "A bright", "A down", "A up", "A pressed"));
}

TEST_F(Widgets, KeysAndPadsMoveTheSelectionAndTheMouseTakesOver) {
  open(R"({ "WidgetSelection": { "first": "A", "onCancel":
      { "do": "Diary.write", "with": "cancel", "to": "/Diary" } } })");
  ScriptedHands& hands = bed->hands;
  EXPECT_THAT(diary->take(), ElementsAre("A bright"));
  hands.tap(Key::Up);
  EXPECT_THAT(after(2), ElementsAre("A dull", "C bright"));
  hands.tap(Key::Up);  // there is nothing further up
  hands.tap(Key::Enter);
  EXPECT_THAT(after(2), ElementsAre("C pressed"));

  hands.moveMouse(at(15, 0));
  EXPECT_THAT(after(1), ElementsAre("B enter", "B bright", "C dull"));
  hands.plugInPad();
  hands.tap(PadButton::Left);
  EXPECT_THAT(after(2), ElementsAre("B leave", "B dull", "A bright"));
  hands.tap(PadButton::South);
  hands.tap(PadButton::East);
  EXPECT_THAT(after(2), ElementsAre("A pressed", "cancel"));

  hands.moveMouse(at(0, 40));
  EXPECT_THAT(after(1), ElementsAre("A dull"));
  hands.tap(PadButton::South);  // shows where the selection is, first
  EXPECT_THAT(after(2), ElementsAre("A bright"));
}

TEST_F(Widgets, OnlyOneIsBrightWhateverRestsOrComesUnderTheMouse) {
  open(R"({ "WidgetSelection": {} })");
  ScriptedHands& hands = bed->hands;
  hands.moveMouse(at(15, 0));
  EXPECT_THAT(after(1), ElementsAre("B enter", "B bright"));
  button("B").object().setPosition({50, 0, 0});
  button("C").object().setPosition({15, 0, 0});
  EXPECT_THAT(after(1), ElementsAre("B leave", "C enter", "C bright", "B dull"));
  hands.tap(Key::Up);  // leads nowhere, and says that the keys count now
  EXPECT_THAT(after(2), ElementsAre("C leave"));
  EXPECT_TRUE(button("C").isSelected());
}

TEST_F(Widgets, ASliderIsDraggedOrTurnedByStepsAndSettlesWhenItIsLetGo) {
  folder.add("templates/slider.json",
             R"({ "name": "Volume", "components": [ { "Diary": {} }, { "Slider": {
      "areaSize": [60, 10], "left": -20, "right": 20, "step": 0.25, "fill": "Fill", "knob": "Knob",
      "onChange": { "do": "Diary.write", "with": "changed" },
      "onSettled": { "do": "Diary.write", "with": "settled" } } } ],
      "children": [ { "name": "Fill", "components": [ { "SpriteRenderer": {} } ] },
                    { "name": "Knob" } ] })");
  open(R"({ "WidgetSelection": { "turning": { "initialDelay": 0.1, "tickDelay": 0.05 } } })");
  SceneObject& menu = *bed->engine->findRoot("Menu");
  for (const char* other : {"A", "B", "C"}) button(other).object().setActive(false);
  Slider& slider =
      *bed->engine->instantiate(*bed->content.find<Template>("slider"), &menu).get<Slider>();
  diary = slider.object().get<Diary>();
  after(1);

  ScriptedHands& hands = bed->hands;
  hands.moveMouse(at(0, 0));
  hands.press(MouseButton::Left);
  EXPECT_THAT(after(3), ElementsAre("changed"));
  hands.moveMouse(at(40, 0));  // beyond its end, and off it
  EXPECT_THAT(after(1), ElementsAre("changed", "settled"));
  EXPECT_EQ(slider.value(), 1);
  hands.release(MouseButton::Left);
  after(1);

  hands.tap(Key::Left);  // shows where the selection is, first
  after(2);
  hands.press(Key::Left);
  EXPECT_THAT(after(1), ElementsAre("changed"));
  after(7);
  EXPECT_EQ(slider.value(), 0.5f);
  hands.release(Key::Left);
  EXPECT_THAT(after(1), ElementsAre("settled"));
}

TEST_F(Widgets, ATextFieldTakesWhatIsTypedUntilItIsLeft) {
  folder.add("scenes/field.json", R"({ "objects": [
    { "name": "Camera", "components": [{ "Camera": {} }] },
    { "name": "Diary", "components": [{ "Diary": {} }] },
    { "name": "Field", "components": [
      { "TextRenderer": {} },
      { "TextField": { "label": ".", "longest": 5, "areaSize": [20, 10],
        "onEndEdit": { "do": "Diary.write", "with": "left", "to": "/Diary" } } }] },
    { "name": "Menu", "components": [{ "WidgetSelection": { "first": "/Field" } }] } ] })");
  open();
  bed->open("field");
  diary = bed->engine->findRoot("Diary")->get<Diary>();
  auto& field = *bed->engine->findRoot("Field")->get<TextField>();
  ScriptedHands& hands = bed->hands;
  hands.type("nobody listens");
  bed->frames(2);
  EXPECT_EQ(field.text(), "");

  field.activate();
  bed->frames();
  hands.type("Zo\xC3\xAB\n <b>");
  bed->frames();
  EXPECT_EQ(field.text(), "Zo\xC3\xAB <") << "no more letters than there is room for";
  EXPECT_EQ(field.object().get<TextRenderer>()->text(), "Zo\xC3\xAB <|");
  for (int i = 0; i < 3; ++i) {
    hands.tap(Key::Backspace);
    bed->frames(3);
  }
  EXPECT_EQ(field.text(), "Zo") << "a letter of two bytes goes as one";
  hands.press(Key::Backspace);
  hands.release(Key::Backspace);
  bed->frames(2);
  EXPECT_EQ(field.text(), "Z") << "also by a tap within one frame";
  EXPECT_THAT(diary->take(), IsEmpty());

  hands.click(at(0, 20));
  EXPECT_THAT(after(2), ElementsAre("left"));
  EXPECT_FALSE(field.isEditing());

  hands.click(at(0, 0));
  bed->frames(3);
  ASSERT_TRUE(field.isEditing());
  hands.tap(Key::Enter);
  EXPECT_THAT(after(3), ElementsAre("left"));
  EXPECT_FALSE(field.isEditing());
}

TEST_F(Widgets, AHeldStickStepsOnUntilThePadIsUnplugged) {
  open(R"({ "WidgetSelection": { "first": "A", "stick": { "initialDelay": 0.1, "tickDelay": 0.05 }
       } })");
  button("C").object().setPosition({0, 10, 0});
  ScriptedHands& hands = bed->hands;
  hands.plugInPad();
  hands.tilt(PadAxis::LeftY, 1);
  after(1);
  EXPECT_TRUE(button("C").isSelected());
  button("A").object().setPosition({0, 20, 0});
  after(3);
  EXPECT_TRUE(button("C").isSelected());
  after(6);
  EXPECT_TRUE(button("A").isSelected());
  button("C").object().setPosition({0, 30, 0});
  hands.unplugPads();
  after(20);
  EXPECT_TRUE(button("A").isSelected());
}
