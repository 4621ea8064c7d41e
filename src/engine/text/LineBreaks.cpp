#include "engine/text/LineBreaks.h"

#include <algorithm>

#include "engine/text/Letters.h"

namespace engine {

namespace {

enum class Script { other, digit, kanji, hiragana, katakana };

// Never at the start of a line.
constexpr std::u32string_view closing =
    U"!%),.:;?]}¢°’”…‥‰、。〉》」』】〕〗〙〛〜〞〟・！％），．：；？］｝～｠｡｣､･";
// Nor behind a blank, which numbers have before their sign, and French before these.
constexpr std::u32string_view closingBehindBlank = U"!%:;?‰";
constexpr std::u32string_view tiedKana =
    U"々ー゛゜ゝゞヽヾぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶｰﾞﾟをんるれぞ的了吗嗎呢吧们"
    U"們";
constexpr std::u32string_view clauseEnds = U".!?…:;,。！？：；、，";
// Never at the end of one: opening marks, signs of money, and what counts on with a number.
constexpr std::u32string_view opening = U"$([{£¥‘“〈《「『【〔〖〘〚〝＄（［｛｟｢￡￥第";

bool contains(std::u32string_view letters, char32_t letter) {
  return letters.find(letter) != std::u32string_view::npos;
}

bool isWithin(char32_t letter, char32_t first, char32_t last) {
  return letter >= first && letter <= last;
}

Script scriptOf(char32_t letter) {
  if (isWithin(letter, U'0', U'9') || isWithin(letter, U'０', U'９')) return Script::digit;
  if (isWithin(letter, U'Ａ', U'Ｚ') || isWithin(letter, U'ａ', U'ｚ')) return Script::other;
  if (isWithin(letter, 0x3041, 0x309F)) return Script::hiragana;
  if (isWithin(letter, 0x30A0, 0x30FF) || isWithin(letter, 0x31F0, 0x31FF) ||
      isWithin(letter, 0xFF66, 0xFF9F)) {
    return Script::katakana;
  }
  const bool isKanji = isWithin(letter, 0x2E80, 0x312F) || isWithin(letter, 0x3190, 0x4DBF) ||
                       isWithin(letter, 0x4E00, 0x9FFF) || isWithin(letter, 0xF900, 0xFAFF) ||
                       isWithin(letter, 0xFF01, 0xFF65) || isWithin(letter, 0x20000, 0x3FFFF);
  return isKanji ? Script::kanji : Script::other;
}

bool isKana(char32_t letter) { return scriptOf(letter) >= Script::hiragana; }

// Whether this kana, behind a letter of another script, is a word of its own: 猫は, ドアに. Behind
// kanji most may as well be the end of a verb.
bool isParticle(Script before, char32_t kana, char32_t after) {
  if (contains(U"すしきはも", after)) return false;  // です, には
  if (before == Script::katakana) return contains(U"はがにのともでへ", kana);
  return before == Script::kanji && contains(U"はの", kana);
}

// Behind a kana, before another script.
LineBreak breakAfterKana(char32_t beforeThat, char32_t kana, char32_t after) {
  if (contains(U"おご", kana)) return LineBreak::none;  // politeness: お金
  const bool isMidVerb = scriptOf(beforeThat) == Script::kanji &&
                         scriptOf(after) == Script::kanji &&
                         contains(U"いきぎしじちびみりえけげせべめれ", kana);  // 読み込む
  return isMidVerb ? LineBreak::inWord : LineBreak::good;
}

// Small words of Chinese that hardly ever are a part of longer ones.
bool isBetweenChineseWords(char32_t before, char32_t after) {
  return contains(U"的了吗嗎呢吧们們个個着著你我他她它", before) ||
         contains(U"把被你我他她它就也很这這那每让讓从從给給跟并並", after);
}

LineBreak breakWithoutBlanks(char32_t beforeThat, char32_t before, char32_t after) {
  const Script from = scriptOf(before), to = scriptOf(after);
  if (from <= Script::digit && to <= Script::digit) return LineBreak::none;
  if (contains(U"」』）”", before) && contains(U"はがにのともでへ", after)) return LineBreak::none;
  if (contains(clauseEnds, before)) return LineBreak::afterClause;
  if (contains(closing, before) || contains(opening, after) || before == U'を') {
    return LineBreak::good;
  }
  if (from == Script::hiragana && to == Script::hiragana) {
    if (before == U'ん' || contains(U"ばてに", after)) return LineBreak::none;
    return isParticle(scriptOf(beforeThat), before, after) ? LineBreak::good : LineBreak::inWord;
  }
  if (from == Script::hiragana) return breakAfterKana(beforeThat, before, after);
  if (to == Script::hiragana) return LineBreak::none;  // endings and particles
  if (to == Script::katakana) {
    // A single kanji belongs to what follows: 全モンスター.
    const bool isJoined = from == to || (from == Script::kanji && scriptOf(beforeThat) != from);
    return isJoined ? LineBreak::none : LineBreak::inWord;
  }
  if (from == Script::digit && to == Script::kanji) return LineBreak::none;  // what is counted
  return LineBreak::inWord;
}

// A number and its sign, 50 % or 3 hearts.
bool isTiedByBlank(char32_t before, char32_t after) {
  return contains(closingBehindBlank, after) ||
         (scriptOf(before) == Script::digit && (after == iconLetter || contains(U"€$£¥", after)));
}

LineBreak breakBetween(char32_t beforeThat, char32_t before, char32_t after) {
  if (isBlank(after) || before == wordJoiner || after == wordJoiner) return LineBreak::none;
  if (isBlank(before)) {
    if (isTiedByBlank(beforeThat, after)) return LineBreak::none;
    return contains(clauseEnds, beforeThat) ? LineBreak::afterClause : LineBreak::good;
  }
  if (contains(closing, after) || contains(tiedKana, after) || contains(opening, before)) {
    return LineBreak::none;
  }
  if (contains(U"-–—", before)) {
    const bool isOfNumber = before == U'-' && scriptOf(beforeThat) == Script::digit;  // 3-mal
    return after > U'9' && after != before && !isOfNumber ? LineBreak::good : LineBreak::none;
  }
  return breakWithoutBlanks(beforeThat, before, after);
}

// Up to three kanji are a word, longer runs are words of two.
void joinKanji(std::u32string_view letters, std::vector<LineBreak>& breaks) {
  const auto isKanji = [&](std::size_t i) {
    return scriptOf(letters[i]) == Script::kanji && !contains(closing, letters[i]) &&
           !contains(opening, letters[i]);
  };
  for (std::size_t begin = 0, end = 0; begin < letters.size(); begin = end + 1) {
    for (end = begin; end < letters.size() && isKanji(end);) ++end;
    for (std::size_t i = begin + 1; i < end; ++i) {
      if (end - begin <= 3 || (i - begin) % 2 != 0) breaks[i] = LineBreak::none;
    }
  }
}

void partChineseWords(std::u32string_view letters, std::vector<LineBreak>& breaks) {
  for (std::size_t i = 1; i < letters.size(); ++i) {
    if (breaks[i] == LineBreak::inWord && isBetweenChineseWords(letters[i - 1], letters[i])) {
      breaks[i] = LineBreak::good;
    }
  }
}

// A figure that ends a text stays with what it counts.
void keepLastFigure(std::u32string_view letters, std::vector<LineBreak>& breaks) {
  std::size_t i = letters.size();
  while (i > 0 &&
         (scriptOf(letters[i - 1]) == Script::digit || contains(U"+-%.", letters[i - 1]))) {
    --i;
  }
  if (i > 0 && i < letters.size()) breaks[i] = LineBreak::none;
}

}  // namespace

std::vector<LineBreak> findLineBreaks(std::u32string_view letters) {
  std::vector<LineBreak> breaks(letters.size(), LineBreak::none);
  for (std::size_t i = 1; i < letters.size(); ++i) {
    breaks[i] = breakBetween(i > 1 ? letters[i - 2] : U' ', letters[i - 1], letters[i]);
  }
  const bool isJapanese = std::ranges::any_of(letters, isKana);
  (isJapanese ? joinKanji : partChineseWords)(letters, breaks);
  keepLastFigure(letters, breaks);
  return breaks;
}

}  // namespace engine
