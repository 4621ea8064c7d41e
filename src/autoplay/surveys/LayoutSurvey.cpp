#include "autoplay/surveys/LayoutSurvey.h"

#include <cstdio>
#include <map>
#include <set>

#include "app/Settings.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "app/texts/Language.h"
#include "app/texts/StringTableSerializer.h"
#include "autoplay/GameForOneRun.h"
#include "autoplay/surveys/LayoutCheck.h"
#include "autoplay/surveys/ScreenSurvey.h"
#include "board/ObjectMan.h"
#include "engine/data/Content.h"
#include "engine/draw/Camera.h"
#include "engine/draw/renderer/OffscreenScreen.h"
#include "engine/draw/renderer/Renderer.h"
#include "engine/system/Log.h"
#include "engine/ui/Widget.h"
#include "heroes/HeroState.h"
#include "menus/front/UIListMenu.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/dialogs/DialogEvents.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {
namespace {

using engine::Key;
using engine::Vec2;

constexpr glm::ivec2 windows[] = {{480, 800}, {800, 600}, {1280, 720}, {3440, 1440}};

// Every third letter of a text twice, but for its tags, the names of actions and what
// is put in for "[damage]".
std::string lengthened(const std::string& text) {
  std::string longer;
  int letters = 0;
  bool isTag = false, isAction = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    isTag = text[i] == '<' || text[i] == '[' || (isTag && text[i - 1] != '>' && text[i - 1] != ']');
    if (text.compare(i, 2, "##") == 0 && (i == 0 || text[i - 1] != '#')) isAction = !isAction;
    longer += text[i];
    const bool isLetter = std::isalpha(static_cast<unsigned char>(text[i]));
    if (isLetter && !isTag && !isAction && ++letters % 3 == 2) longer += text[i];
  }
  return longer;
}

void lengthenEnglish(engine::Content& content) {
  for (const E_StringTable table :
       {E_StringTable::Game, E_StringTable::Dialog, E_StringTable::Scene}) {
    const std::string path =
        StringTableSerializer::GetStringTableResourcesPath(E_AppLanguage::English_American, table);
    std::string longer;
    for (const auto& [id, text] : StringTableSerializer::parse(content.text(path).value())) {
      const bool isPattern = id.starts_with("p_");
      longer += id + "\n" + (isPattern ? text : lengthened(text)) + "\n;\n";
    }
    content.setText(path, longer);
  }
}

int languageOf(const std::string& folder) {
  for (int i = 0; i < static_cast<int>(E_AppLanguage::COUNT); ++i) {
    if (Language::GetShortNameForLanguage(static_cast<E_AppLanguage>(i)) == folder) return i;
  }
  throw std::runtime_error("there is no language \"" + folder + "\"");
}

std::string joined(const std::set<std::string>& names) {
  std::string text;
  for (const std::string& name : names) text += (text.empty() ? "" : ", ") + name;
  return text;
}

// Somebody who opens one screen after the other and holds a ruler to it.
class Usher {
 public:
  Usher(const engine::Content& content, int language, const std::string& pictures)
      : _content(content), _language(language), _pictures(pictures) {
    if (pictures.empty()) return;
    engine::useOffscreenScreen({3440, 1440});
    _renderer.emplace();
  }

  std::vector<std::string> tour() {
    seeTheFront();
    seeAHeroSetOut();
    seeTheWheelOfWoes();
    seeABoard();
    seeWhatComes();
    seeTheVerdict();
    _game.reset();
    std::vector<std::string> lines;
    for (const auto& [fault, places] : _faults) {
      lines.push_back(fault + "  (" + joined(places.screens) + "; " + joined(places.windows) + ")");
    }
    return lines;
  }

 private:
  void seeTheFront() {
    beginAtTheTitle();
    look("title");
    choose("Community");
    look("community");
    choose("Back");
    choose("Records");
    look("no records");
    press(Key::Escape);
    playFormerly();
    choose("Records");
    for (const char* list : {"gold", "time", "shots"}) {
      look(std::string("records, ") + list);
      press(Key::E);
    }
    press(Key::Escape);
    engine::current().findRoot("UpdateNotes")->get<UIListMenu>()->openMenu();
    look("update notes");
    press(Key::Enter);
    choose("Settings");
    for (const char* tab : {"sound", "play", "picture", "text", "hands"}) {
      look(std::string("settings, ") + tab);
      press(Key::E);
    }
    press(Key::Escape);
    press(Key::LeftControl);
    look("slots");
    choose("Delete");
    look("question");
    choose("No");
    press(Key::Escape);
    for (const UnlockPromptRequestedData& news :
         {UnlockPromptRequestedData{.modesUnlocked_Daily = true, .modesUnlocked_Encore = true},
          UnlockPromptRequestedData{
              .relicDefinition = GameParams::getRelicDefinition(E_Relic::Update1_02),
              .scoreToDisplay = 250000}}) {
      UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested, news);
      look("news");
      press(Key::Enter);
    }
  }

  // Fills the lists of records, with names and numbers as long as they can be.
  static void playFormerly() {
    for (int run = 0; run < 12; ++run) {
      PlayerInfoSnapshot played{{.handle = run % 2 ? "Wilhelmina Featherstonehaugh" : "Bo",
                                 .email = std::to_string(run),
                                 .score = 1'234'567 - run,
                                 .heroType = static_cast<E_Hero>(run % 4),
                                 .isVictory = true,
                                 .duration = 90'061'000,
                                 .shotCount = 466,
                                 .relicMask = run % 3 ? 0x3f : 0,
                                 .encoreRank = run % 7}};
      GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, played);
    }
  }

  void seeAHeroSetOut() {
    beginAtTheTitle();
    choose("Play");
    while (Control::actionSets().back() == "PopupMenu") {
      look("news");
      press(Key::Enter);
    }
    for (const char* page : {"adventure", "daily", "weekly"}) {
      look(page);
      press(Key::Down);
    }
    choose("Normal");
    _game->goOnTo<StateCharacterSelect>();
    wait(120);
    press(Key::LeftControl);
    look("seed");
    press(Key::Escape);
    for (const char* hero : {"warrior", "rogue", "wizard", "dryad"}) {
      look(hero);
      press(Key::Right);
    }
    press(Key::G);
    look("gear");
    press(Key::Escape);
    press(Key::R);
    while (Control::actionSets().back() == "Dialog") press(Key::Enter);  // the host's welcome
    for (int relic = 0; relic < 24; ++relic) {
      look("relics");
      press(relic % 6 == 5 ? Key::Down : Key::Right);
    }
    press(Key::Escape);
    press(Key::Enter);
    for (int rank = 0; rank < 7; ++rank) {
      look("encore");
      press(Key::Right);
    }
  }

  // It belongs to an encore rank that the third victory opens.
  void seeTheWheelOfWoes() {
    beginAtTheTitle();
    for (int rank = 0; rank < 3; ++rank) Profile::singleton()->setEncoreRankCompleted(0, rank);
    choose("Play");
    choose("Normal");
    _game->goOnTo<StateCharacterSelect>();
    wait(180);
    press(Key::Enter);
    wait(60);
    for (int rank = 0; rank < 7; ++rank) {  // once round
      press(Key::Right);
      look("encore, open");
    }
    for (int rank = 0; rank < 3; ++rank) press(Key::Right);
    press(Key::Enter);
    for (int i = 0; i < 20 && !isIn<StateWheelOfWoes>(); ++i) wait(30);
    seeAllOf<StateWheelOfWoes>("wheel of woes");
  }

  void seeABoard() {
    begin("Meadow");
    look("board");
    for (const auto& [key, name] : {std::pair(Key::Escape, "pause"), std::pair(Key::M, "map"),
                                    std::pair(Key::I, "gear"), std::pair(Key::R, "woes")}) {
      press(key);
      look(name);
      press(Key::Escape);
    }
  }

  void seeWhatComes() {
    for (const auto& [screen, closes] :
         {std::pair("Armor", Key::Backspace), std::pair("Skill", Key::Backspace),
          std::pair("Trinket", Key::Enter), std::pair("Dialog", Key::Escape)}) {
      bringUpScreen(screen);
      wait(60);
      look(screen);
      press(closes);
      wait(60);
    }
  }

  // Hurts the hero until the run is lost, and looks at its review.
  void seeTheVerdict() {
    for (int i = 0; i < 400 && !isIn<StateRunReview>(); ++i) {
      if (const HeroState* hero = ObjectMan::getHeroState(); hero && hero->health() > 0) {
        _game->hands.press(Key::LeftControl);
        for (int blow = 0; blow < 20; ++blow) {
          _game->hands.tap(Key::D);
          wait(3);
        }
        _game->hands.release(Key::LeftControl);
      }
      _game->hands.tap(Key::Space);
      wait(30);
    }
    for (const E_Relic relic : {E_Relic::EasyMode, E_Relic::QuickShot}) {
      Profile::singleton()->setRelicActive(relic, true);
    }
    Profile::singleton()->masterActiveRelics();
    wait(120);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                   DialogEntryEventData{"RunReviewRelicMasteredPopupTime"});
    for (int relic = 0; relic < 2; ++relic) {
      look("mastered relic");
      press(Key::Enter);
    }
    seeAllOf<StateRunReview>("review");
  }

  // Goes on through a show to its end.
  template <class Show>
  void seeAllOf(const std::string& name) {
    if (!isIn<Show>()) throw std::runtime_error("there is no " + name);
    for (int moment = 0; moment < 20 && isIn<Show>(); ++moment) {
      look(name);
      press(Key::Space);
    }
    if (isIn<Show>()) throw std::runtime_error("the " + name + " doesn't end");
  }

  template <class State>
  static bool isIn() {
    return ApplicationStateMachine::singleton()->states().isStateTypeActive<State>();
  }

  void beginAtTheTitle() {
    _game.reset();
    _game.emplace(_content, 1);
    _game->open("splashscreens");
    _game->goOnTo<StateTitle>();
    setLanguage();
    Profile& profile = *Profile::singleton();
    profile.DEBUG_skipAllTutorials();
    profile.unlockAllRelics();
    profile.unlockScarab();
    profile.unlockRandomPotions();
    profile.unlockChaosRooms();
    wait(120);
  }

  void begin(const char* node) {
    _game.reset();
    _game.emplace(_content, 1);
    static TestInfo test;  // the profile refers to it
    test.node = _content.find<NodeDefinition>(node);
    _game->open("transition_curtains");
    Profile::TESTinstantiateNewSingleton(test);
    _game->open("app");
    setLanguage();
    static TestDefinition withoutTutorials;
    withoutTutorials.disableTutorials = true;
    withoutTutorials.useEnglishFallbackStringTables = true;
    GameParams::init(&GameParams::definition(), &withoutTutorials);
    _game->goOnTo<StatePlaying>();
  }

  void setLanguage() const {
    Settings::singleton()->updateValue(Settings::E_Setting::Language, _language);
  }

  void press(Key key) {
    _game->hands.tap(key);
    wait(60);
  }

  void wait(int frames) {
    for (int i = 0; i < frames; ++i) _game->frame();
  }

  void look(const std::string& screen) {
    wait(60);
    const glm::ivec2 before = _game->display.size;
    for (const glm::ivec2& window : windows) {
      _game->display.size = window;
      wait(20);
      const std::string size = std::to_string(window.x) + "x" + std::to_string(window.y);
      savePicture(screen + " " + size);
      for (const std::string& fault : lastingFaults()) {
        Places& places = _faults[fault];
        places.screens.insert(screen);
        places.windows.insert(size);
      }
    }
    _game->display.size = before;
    wait(20);
  }

  // A panel may just slide in or out.
  std::vector<std::string> lastingFaults() {
    std::vector<std::string> faults = layoutFaults();
    if (faults.empty()) return faults;
    wait(60);
    const std::vector<std::string> later = layoutFaults();
    std::erase_if(faults, [&](const std::string& fault) {
      return std::ranges::find(later, fault) == later.end();
    });
    return faults;
  }

  void savePicture(const std::string& name) {
    if (!_renderer) return;
    _renderer->draw(engine::current(), _game->display.size);
    std::string file = _pictures + "/" + std::to_string(100 + _pictureCount++) + " " + name;
    _renderer->savePicture(file + ".png");
  }

  void choose(const std::string& name) {
    for (int frame = 0; frame < 600; ++frame) {
      for (const auto* widget : engine::current().findAll<engine::Widget>()) {
        if (widget->object().name() != name || !widget->canBeChosen()) continue;
        const engine::Camera* camera = engine::Camera::showing(widget->object());
        if (!camera || !camera->view().contains(Vec2(widget->object().worldPosition()))) continue;
        _game->hands.click(camera->toPixels(widget->object().worldPosition()));
        return wait(90);
      }
      _game->frame();
    }
    std::string there;
    for (const auto* widget : engine::current().findAll<engine::Widget>()) {
      if (widget->canBeChosen()) there += " " + widget->object().name();
    }
    throw std::runtime_error("nobody can choose \"" + name + "\", only" + there);
  }

  const engine::Content& _content;
  int _language;
  std::string _pictures;  // a folder, or none
  int _pictureCount = 0;
  std::optional<engine::Renderer> _renderer;
  std::optional<GameForOneRun> _game;
  struct Places {
    std::set<std::string> screens, windows;
  };
  std::map<std::string, Places> _faults;
};

}  // namespace

std::vector<std::string> tryLayouts(engine::Content& content, const std::string& language,
                                    const std::string& pictures) {
  if (language.empty()) lengthenEnglish(content);
  return Usher(content, languageOf(language.empty() ? "EN" : language), pictures).tour();
}

bool surveyLayouts(engine::Content& content, const std::string& language,
                   const std::string& pictures) {
  engine::log().setPrinting(false);
  const std::vector<std::string> faults = tryLayouts(content, language, pictures);
  for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
  std::printf("%zu texts and buttons don't fit\n", faults.size());
  engine::log().setPrinting(true);
  return faults.empty();
}

}  // namespace N_game
