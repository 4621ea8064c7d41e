#include "TestBed.h"
#include "engine/text/Letters.h"
#include "engine/text/TextRenderer.h"

using namespace engine;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

std::string utf8(char32_t letter) {
  if (letter < 0x80) return {static_cast<char>(letter)};
  if (letter < 0x800) {
    return {static_cast<char>(0xC0 | letter >> 6), static_cast<char>(0x80 | (letter & 0x3F))};
  }
  return {static_cast<char>(0xE0 | letter >> 12), static_cast<char>(0x80 | (letter >> 6 & 0x3F)),
          static_cast<char>(0x80 | (letter & 0x3F))};
}

// The letters, and in brackets what changes before one: "a[red 0.8]b".
std::string written(const std::vector<Letter>& letters) {
  std::string all, before;
  for (const Letter& letter : letters) {
    std::string look;
    if (letter.color) look += *letter.color == Color{1, 0, 0, 1} ? " red" : " blue";
    if (letter.size != 1) look += " " + std::to_string(letter.size).substr(0, 3);
    if (letter.wave) look += " wave:" + std::string(letter.wave->name);
    if (letter.jitter != Jitter::None) {
      look += letter.jitter == Jitter::Steady ? " jitter" : " calming";
    }
    if (look != before) all += "[" + (look.empty() ? "" : look.substr(1)) + "]";
    before = look;
    all += letter.icon ? "@" : utf8(letter.code);
  }
  return all;
}

// Remembers what is drawn, and how many pictures of letters were made.
class Sheet : public Painter {
 public:
  struct Quad {
    Rect rect;
    Color color;
  };
  std::vector<Quad> quads;
  int kept = 0;
  int tallest = 0;  // of those, in pixels
  bool isInHurry = false;
  std::uint32_t age = 1;

  void quad(const AtlasRegion&, const Mat4&, const Rect& rect, const Color& color) override {
    quads.push_back({rect, color});
  }
  AtlasRegion keep(int, int height, const std::uint8_t*) override {
    ++kept;
    tallest = std::max(tallest, height);
    return {};
  }
  std::uint32_t atlasAge() const override { return age; }
  bool hasTimeFor(int) override { return !isInHurry; }
  float pixelsPerUnit() const override { return 8; }
};

class Text : public testing::Test {
 protected:
  Text() {
    folder.add("palette.json", R"({ "red": "#ff0000", "blue": "#0000ff" })")
        .add("art/icons/rose.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="64"
             height="64"><rect width="64" height="64"/></svg>)");
  }

  // Without fonts in the content every letter is a box 0.6 wide.
  std::vector<std::string> lines(const std::string& text, float lettersPerLine) {
    const std::vector<Letter> letters = readPlain(text);
    TextLayout layout;
    layout.set(letters, {.size = 10, .width = lettersPerLine * 6 + 0.1f});
    std::vector<std::string> found;
    float y = 1e9f;
    for (const TextLayout::Placed& placed : layout.placed()) {
      if (placed.position.y < y) found.emplace_back();
      y = placed.position.y;
      found.back() += utf8(letters[placed.letter].code);
    }
    EXPECT_EQ(layout.lineCount(), static_cast<int>(found.size())) << text;
    return found;
  }

  ContentFolder folder;
};

}  // namespace

TEST_F(Text, TagsChangeLettersAndNeverShow) {
  TestBed bed(folder.path());
  const std::pair<const char*, const char*> cases[] = {
      {"a<c=red>b<C=Blue>c</c>d</C>e</c>f", "a[red]b[blue]c[red]d[]ef"},
      {"<c=#ff0000>a<c=nobody>b</c>c", "[red]abc"},
      {"<s=1.3>a<s=.9>b</s>c", "[1.3]a[0.9]b[1.3]c"},
      {"<s=0>a<s=nan>b<s>c", "abc"},
      {"<w>a</w><w=sassy>b</w><w=Little>c<j>d</w>e</j>",
       "[wave:]a[wave:sassy]b[wave:little]c[wave:little jitter]d[jitter]e"},
      {"<j=decrease>a", "[calming]a"},
      {"1<q=rose><QUAD=Rose>2<q=nothing>", "1@@2"},
      {"a<br>b\r\nc", "a\nb\nc"},
      {"<material=x>a</material></c>", "a"},
      {"I <3 you, 1 < 2 > 0 <", "I <3 you, 1 < 2 > 0 <"},
      {"a <b <c=red>c", "a <b [red]c"},
  };
  for (const auto& [text, expected] : cases) {
    EXPECT_EQ(written(readMarkup(text, bed.content)), expected) << text;
  }
  EXPECT_EQ(written(readPlain("<c=red>a<br>")), "<c=red>a<br>");
}

TEST_F(Text, LinesBreakAsTheirScriptAsks) {
  TestBed bed(folder.path());
  const struct {
    const char* text;
    float lettersPerLine;
    std::vector<std::string> lines;
  } cases[] = {
      {"the old  puppet", 7, {"the old  ", "puppet"}},
      {"marionettes go", 6, {"marion", "ettes ", "go"}},
      {"a half-dead imp", 7, {"a half-", "dead ", "imp"}},
      {"du wirst 3-mal nass", 12, {"du wirst ", "3-mal nass"}},
      {"every shot: steam 6", 18, {"every shot: ", "steam 6"}},
      {"Bump it twice. Then jump up", 20, {"Bump it twice. ", "Then jump up"}},
      {"you take 50 % more", 11, {"you take ", "50 % more"}},
      {"le tir : paf", 7, {"le ", "tir : ", "paf"}},
      {"나무 인형극", 4, {"나무 ", "인형극"}},
      {"木偶，在「黄昏」。", 3, {"木偶，", "在「黄", "昏」。"}},
      {"大きなチャンス", 4, {"大きな", "チャンス"}},
      {"勇者Bob来", 4, {"勇者", "Bob来"}},
      {"今夜は小道具たちも、もううんざりです。",
       12,
       {"今夜は小道具たちも、", "もううんざりです。"}},
      {"ドアに向かって飛べ", 6, {"ドアに", "向かって飛べ"}},
      {"台本を読み込む", 4, {"台本を", "読み込む"}},
      {"毎回10ゴールド稼ぐ", 7, {"毎回10", "ゴールド稼ぐ"}},
      {"道具们今晚都受够你了", 8, {"道具们", "今晚都受够你了"}},
      {"再来一次——拜托", 6, {"再来一次——", "拜托"}},
      {"左\u2060手\u2060套来了", 3, {"左手套", "来了"}},
  };
  for (const auto& one : cases) {
    EXPECT_THAT(lines(one.text, one.lettersPerLine), ElementsAreArray(one.lines)) << one.text;
  }
  EXPECT_THAT(lines("夜はたたく鼓", 3), ElementsAre("夜はた", "たく鼓"));
  TextLayout roomy;
  roomy.set(readPlain("夜はたたく鼓"), {.size = 10, .width = 18.1f, .height = 40});
  EXPECT_EQ(roomy.lineCount(), 3);  // a word is worth a line
  TextRenderer& text = SceneObject::make("Text").add<TextRenderer>();
  text.setText("one<br><br>three<br>");
  EXPECT_EQ(text.lineCount(), 3);
}

// The last letter, often an icon, may be what is too wide, and one alone for every line.
TEST_F(Text, LinesEndWhereALetterHasNoRoom) {
  TestBed bed(folder.path());
  std::vector<Letter> letters = readPlain("a bcd");
  letters.back().size = 3;
  for (const auto& [width, lines] : {std::pair(27, 3), {10, 4}}) {
    TextLayout layout;
    layout.set(
        letters,
        {.size = 10, .width = static_cast<float>(width), .alignment = TextAlignment::middle});
    EXPECT_EQ(layout.lineCount(), lines);
  }
}

TEST_F(Text, BrokenUtf8IsMarkedAndNeverReadBeyondItsEnd) {
  const std::pair<std::string, std::u32string> cases[] = {
      {"h\xC3\xA9", U"hé"},
      {"\xF0\x9F\x8C\xB9", U"\U0001F339"},
      {"a\xE6\x9C", U"a\uFFFD\uFFFD"},          // cut off
      {"\xC3(", U"\uFFFD("},                    // the next letter survives
      {"\xC0\xAF", U"\uFFFD\uFFFD"},            // longer than need be
      {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},  // half of a pair
      {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"},
      {"\xFF\x80", U"\uFFFD\uFFFD"},
  };
  for (const auto& [bytes, letters] : cases) {
    const std::vector<char> exact(bytes.begin(), bytes.end());  // no end mark to run into
    EXPECT_EQ(readUtf8({exact.data(), exact.size()}), letters) << testing::PrintToString(bytes);
  }
}

TEST_F(Text, ShowsItsLettersFromTheAtlasAndKeepsThemThere) {
  TestBed bed(folder.path());
  TextRenderer& text = SceneObject::make("Text").add<TextRenderer>();
  Sheet sheet;
  text.setColor({1, 1, 1, 0.5f});
  text.setText("ab<c=red>c</c>");
  text.draw(sheet);
  ASSERT_EQ(sheet.quads.size(), 3u);
  EXPECT_EQ(sheet.quads[0].color, (Color{1, 1, 1, 0.5f}));
  EXPECT_EQ(sheet.quads[2].color, (Color{1, 0, 0, 0.5f}));
  EXPECT_LT(sheet.quads[0].rect.middle().x, sheet.quads[1].rect.middle().x);

  const int kept = sheet.kept;
  text.draw(sheet);
  EXPECT_EQ(sheet.kept, kept);
  ++sheet.age;
  text.draw(sheet);
  EXPECT_EQ(sheet.kept, 2 * kept);

  sheet.quads.clear();
  text.setPlain(true);
  text.draw(sheet);
  EXPECT_EQ(sheet.quads.size(), text.text().size());
}

TEST_F(Text, LargeLettersAreCoarseWhileThereIsNoTimeForThem) {
  TestBed bed(folder.path());
  auto& text = SceneObject::make("Sign").add<TextRenderer>();
  text.setText("AB");
  text.object().setScale(Vec3(20));
  Sheet sheet;
  sheet.isInHurry = true;
  text.draw(sheet);
  EXPECT_EQ(sheet.quads.size(), 2u);
  EXPECT_GT(sheet.tallest, 0);
  EXPECT_LT(sheet.tallest, 50);
  sheet.isInHurry = false;
  text.draw(sheet);
  EXPECT_GT(sheet.tallest, 100);
}

TEST_F(Text, BeginsAtTheLeftWithoutLeavingAWordAlone) {
  TestBed bed(folder.path());
  const std::vector<Letter> letters = readPlain("a new hero has come up");
  for (const TextAlignment alignment : {TextAlignment::left, TextAlignment::block}) {
    TextLayout layout;  // "up" alone would fit below
    layout.set(letters, {.size = 10, .width = 20 * 6 + 0.1f, .alignment = alignment});
    ASSERT_EQ(layout.lineCount(), 2);
    const auto second = std::ranges::find_if(layout.placed(), [&](const auto& placed) {
      return placed.position.y < layout.placed().front().position.y;
    });
    EXPECT_LE(second->letter, 15u);  // "come up", or more
    EXPECT_EQ(second->position.x, layout.placed().front().position.x);
    EXPECT_EQ(second->position.x < 0, alignment == TextAlignment::block);
  }
}

TEST_F(Text, ShrinksToItsPlace) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Line", "components": [ { "TextRenderer": {
      "text": "a long title", "size": 10, "width": 36, "shrinks": true } } ] },
    { "name": "Box", "components": [ { "TextRenderer": {
      "text": "some words of some length", "size": 10, "width": 40, "height": 20,
      "shrinks": true } } ] } ] })");
  TestBed bed(folder.path());
  bed.open("one");
  const TextRenderer& line = *bed.engine->findRoot("Line")->get<TextRenderer>();
  EXPECT_EQ(line.lineCount(), 1);
  EXPECT_NEAR(line.measure().x, 36, 0.1f);
  const TextRenderer& box = *bed.engine->findRoot("Box")->get<TextRenderer>();
  EXPECT_GT(box.lineCount(), 1);
  EXPECT_LE(box.measure().x, 40);
  EXPECT_LE(box.measure().y, 20);
}

TEST_F(Text, AMissingFontIsReportedOnceAndTheNextServes) {
  folder.add("definitions/fonts.json", R"({
    "Lost": { "Font": { "file": "truetype/lost/Lost.ttf" } },
    "Found": { "Font": { "file": "truetype/noto/NotoSans-Bold.ttf" } },
    "Other": { "LanguageFonts": { "title": ["Lost"], "body": ["Lost", "Found"] } } })");
  TestBed bed(folder.path());
  TextRenderer& text = SceneObject::make("Text").add<TextRenderer>();
  text.setText("i");
  const float narrow = text.measure().x;
  text.setText("m");
  EXPECT_GT(text.measure().x, narrow * 2);
  EXPECT_THAT(bed.messages, ElementsAre(testing::HasSubstr("truetype/lost/Lost.ttf")));
}

TEST(TextFonts, EveryLanguageOfTheGameHasItsLetters) {
  TestBed bed(CONTENT_FOLDER);
  const std::pair<const char*, const char*> samples[] = {
      {"CN_S", "简体中文：黄昏的旗帜。"},  {"CN_T", "繁體中文：黃昏的旗幟。"},
      {"JA", "日本語「夕暮れの旗」ー"},    {"KR", "한국어: 황혼의 깃발"},
      {"RS", "Русский: Знамя заката, ёж"}, {"TK", "Türkçe: ığşİĞŞçöü"},
      {"FR", "Français: œuvre, où ça ?"},  {"DE", "Größe, Übung, ÄÖ"},
      {"ES", "¿Español? ¡Sí, señor!"},     {"BR_P", "Português: ação, irmã"},
      {"NL", "Nederlands: één ijsje"},     {"IT", "Italiano: perché, più"},
  };
  for (const auto& [language, sample] : samples) {
    LanguageFonts::setLanguage(language);
    for (const TextStyle style : {TextStyle::title, TextStyle::body}) {
      const std::vector<const Font*>& fonts = LanguageFonts::current().of(style);
      for (const char32_t letter : readUtf8(sample)) {
        EXPECT_TRUE(
            std::any_of(fonts.begin(), fonts.end(), [&](auto* f) { return f->has(letter); }))
            << language << " has no " << utf8(letter);
      }
    }
  }
  LanguageFonts::setLanguage("");
  EXPECT_THAT(bed.messages, testing::IsEmpty());
}
