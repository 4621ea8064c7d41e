#include <fstream>

#include "TestBed.h"
#include "app/Settings.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/Language.h"
#include "app/texts/StringProcessor.h"
#include "engine/text/Markup.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "services/platform/ConsoleHelper.h"
#include "settings_file_generated.h"

using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

struct Strings : testing::Test {
  ~Strings() { StringTable::reset(); }
  ContentFolder folder;
  TestBed bed{folder.path()};
};

// "<q=health>" and the like, but for those that the code has yet to put together.
std::set<std::string> picturesNamedIn(const std::filesystem::path& folder) {
  std::set<std::string> names;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.path().extension() == ".h") continue;
    std::ifstream lines(file.path());
    for (std::string line; std::getline(lines, line);) {
      for (std::size_t at = line.find("<q="); at != line.npos; at = line.find("<q=", at + 1)) {
        const std::size_t end = line.find_first_of(">\"", at);
        if (end != line.npos && line[end] == '>') names.insert(line.substr(at, end + 1 - at));
      }
    }
  }
  return names;
}

}  // namespace

TEST_F(Strings, AreReadEntryByEntry) {
  struct Case {
    std::string file;
    Texts texts;
  };
  for (const Case& c : std::vector<Case>{{"hello\nHello there\n;\n;comment\ngreet\nHi\nall\n;",
                                          {{"hello", "Hello there"}, {"greet", "Hiall"}}},
                                         {"a\r\nOne\r\n;\r\nb\rTwo", {{"a", "One"}, {"b", "Two"}}},
                                         {"a\n;\nText\n;\n", {{"a", "Text"}}},
                                         {"a\n\n;\nlone", {{"a", ""}}},
                                         {"a\nOne\n;\n\nb\n;\n", {{"a", "One"}, {"", "b"}}}}) {
    folder.add("strings/UI.txt", c.file);
    EXPECT_EQ(StringTableSerializer::loadStringTable("strings/UI"), c.texts) << c.file;
  }
  EXPECT_THAT(bed.messages, IsEmpty());

  folder.add("strings/UI.txt", "a\nOne\n;\na\nTwo\n;\nb\nThree\n;");
  EXPECT_THAT(StringTableSerializer::loadStringTable("strings/UI"), ElementsAre(Pair("a", "One")));
  EXPECT_THAT(StringTableSerializer::loadStringTable("strings/Nowhere"), IsEmpty());
  EXPECT_THAT(bed.messages,
              ElementsAre("Failed to load string table at path: strings/UI (there are two texts "
                          "\"a\")",
                          HasSubstr("strings/Nowhere")));
}

TEST_F(Strings, FallBackToEnglishAndThenToTheirId) {
  folder.add("strings/EN/Scene.txt", "play\nPlay\n;\nquit\nQuit\n;");
  folder.add("strings/DE/Scene.txt", "play\nSpielen\n;");
  TestDefinition test;
  test.useEnglishFallbackStringTables = true;
  GameParams::init(nullptr, &test);
  DKStringTable::load(E_StringTable::Scene, E_AppLanguage::German);
  const auto text = [](const std::string& id) {
    return DKStringTable::getEntry(E_StringTable::Scene, id);
  };
  EXPECT_EQ(text("Play"), "Spielen");
  EXPECT_EQ(text("Quit"), "Quit");
  EXPECT_EQ(text("Not_There"), "Not_There");
  EXPECT_TRUE(DKStringTable::containsEntryForId(E_StringTable::Scene, "QUIT"));
  EXPECT_FALSE(DKStringTable::containsEntryForId(E_StringTable::Game, "quit"));
  EXPECT_EQ(DKStringTable::getEntry(E_StringTable::INVALID, "quit"), "quit");

  GameParams::init(nullptr, nullptr);
  EXPECT_EQ(text("Quit"), "Quit");  // now its id
  EXPECT_FALSE(DKStringTable::containsEntryForId(E_StringTable::Scene, "Quit"));
}

TEST_F(Strings, LoseTheirEffectsAndSpidersWhenThePlayerWishes) {
  folder.add("strings/EN/Scene.txt", "hint\n<w=sassy>Mind</w> the <j>web</j> <q=underground>\n;");
  folder.add("scenes/app.json", R"({ "objects": [ { "name": "Application", "components": [
    { "GameEventDispatcher": {} },
    { "PerfMan": { "perfProfiles": [ { "userFacingNameID": "low", "profileType": "Low" } ] } }
  ] } ] })");
  bed.open("app");
  bed.engine->findRoot("Application")->add<AudioMan>();
  Settings::init();
  const auto hint = [] { return DKStringTable::getEntry(E_StringTable::Scene, "hint"); };
  EXPECT_EQ(hint(), "<w=sassy>Mind</w> the <j>web</j> <q=underground>");

  flatbuffers::FlatBufferBuilder builder;
  std::vector<flatbuffers::Offset<N_saveData::SettingSaveData>> entries;
  for (int i = 0; i < static_cast<int>(Settings::E_Setting::COUNT); ++i) {
    const auto setting = static_cast<Settings::E_Setting>(i);
    entries.push_back(N_saveData::CreateSettingSaveData(
        builder, 1, static_cast<int>(E_AppLanguage::English_American),
        setting == Settings::E_Setting::Arachnophobia));
  }
  builder.Finish(N_saveData::CreateSettingsSaveDataDirect(builder, &entries));
  Settings::singleton()->deserialize(
      *flatbuffers::GetRoot<N_saveData::SettingsSaveData>(builder.GetBufferPointer()));
  EXPECT_EQ(hint(), "Mind the web <q=underground-phobia>");
  Settings::reset();
}

TEST(Languages, AreFoundFromTheSystems) {
  const std::pair<const char*, const char*> cases[] = {
      {"de_AT", "DE"},   {"en_GB", "EN"},        {"zh_CN", "CN_S"}, {"zh_Hant_TW", "CN_T"},
      {"zh_TW", "CN_T"}, {"zh_Hans_SG", "CN_S"}, {"fr_CA", "FR"},   {"pt_BR.UTF-8", "BR_P"},
      {"ja", "JA"},      {"sv_SE", "EN"},        {"", "EN"}};
  for (const auto& [system, shortName] : cases) {
    EXPECT_EQ(Language::GetShortNameForLanguage(Language::GetAppLanguageForSystemLanguage(system)),
              shortName)
        << system;
  }
  EXPECT_EQ(Language::GetShortNameForLanguage(E_AppLanguage::UNKNOWN), "UN");
}

TEST(ShippedTexts, AreAllKnownInEnglish) {
  TestBed bed(CONTENT_FOLDER);
  constexpr E_StringTable perLanguage[] = {E_StringTable::Game, E_StringTable::Dialog,
                                           E_StringTable::Scene};
  for (E_StringTable table : perLanguage) {
    const auto textsOf = [&](E_AppLanguage language) {
      return StringTableSerializer::loadStringTable(
          StringTableSerializer::GetStringTableResourcesPath(language, table));
    };
    const Texts english = textsOf(E_AppLanguage::English_American);
    for (const auto& [id, text] : english) {
      EXPECT_TRUE(std::none_of(id.begin(), id.end(), isupper)) << id << " can't be found";
    }
    for (int i = 0; i < static_cast<int>(E_AppLanguage::COUNT); ++i) {
      for (const auto& [id, text] : textsOf(static_cast<E_AppLanguage>(i))) {
        EXPECT_TRUE(english.contains(id)) << id;
        EXPECT_FALSE(text.empty()) << id;
      }
    }
  }
  EXPECT_THAT(bed.messages, IsEmpty());
}

// In every language, and in what the code adds.
TEST(ShippedTexts, ShowOnlyPicturesThatThereAre) {
  const TestBed bed(CONTENT_FOLDER);
  const std::filesystem::path content = CONTENT_FOLDER;
  std::set<std::string> pictures = picturesNamedIn(content / "strings");
  pictures.merge(picturesNamedIn(content.parent_path() / "src"));
  pictures.erase("<q=underground>");  // in no text yet
  pictures.erase("<q=underground-phobia>");
  for (const std::string& picture : pictures) {
    EXPECT_FALSE(engine::readMarkup(picture, bed.content).empty()) << picture;
  }
}

TEST(ActionTokens, AreReplacedByTheKeysOfTheDevice) {
  ContentFolder folder;
  folder.add("definitions/input.json", R"({
    "Launch": { "ControlActionDefinition": { "deviceMappings": [
      { "device": "KeyboardMouse", "defaultKeyCode": "Space", "signalType": "Digital1D" } ] } },
    "Controls": { "ControlDefinition": { "actionDefinitions": [ "Launch" ] } } })");
  N_platform::PlatformProperties desktop = N_platform::desktop;
  std::swap(ConsoleHelper::PlatformSpecificProperties, desktop);
  TestBed bed(folder.path());
  engine::SceneObject::make("Application")
      .add<Control>()
      .initialize(Control::E_Source::ES_Windows, bed.content.find<ControlDefinition>("Controls"));

  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"##Launch## or ##Launch##!", "[Space] or [Space]!"},
      {"##Nope####Launch##", "##Nope##[Space]"},
      {"###", "###"},
      {"a ## b", "a ## b"},
      {"$$$KBMPress ##Launch##", "Press [Space]"},
      {"$$$CONPress ##Launch##", "Press ##Launch##"},  // it has no key there
      {"$$$", ""},
      {"$$$K", ""}};
  for (const auto& [text, shown] : cases) EXPECT_EQ(StringProcessor::process(text), shown) << text;

  folder.add("strings/InputGlyphs.txt", "Space\n##Launch##\n;");
  StringTable::load(E_StringTable::InputGlyphs);
  EXPECT_EQ(StringProcessor::process("##Launch##!"), "##Launch##!");  // what is put in stays so
  StringTable::reset();
  std::swap(ConsoleHelper::PlatformSpecificProperties, desktop);
}
