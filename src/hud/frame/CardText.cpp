#include "hud/frame/CardText.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "app/ListEx.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

// The place behind the tag that begins here; without one, this very place.
std::size_t behindTag(const std::string& text, std::size_t at) {
  const std::size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
  return end == text.npos ? at : end + 1;
}

bool isFigure(const std::string& text, std::size_t at) {
  return at < text.size() && std::isdigit(static_cast<unsigned char>(text[at]));
}

constexpr std::string_view buffSign = "<q=buffs/";

// The id of the buff whose sign begins here, or none.
std::string buffAt(const std::string& text, std::size_t at) {
  const std::size_t end = text.find('>', at);
  if (text.compare(at, buffSign.size(), buffSign) != 0 || end == text.npos) return "";
  const std::size_t name = at + buffSign.size();
  std::string id = "s_buff_" + text.substr(name, end - name);
  std::ranges::replace(id, '-', '_');
  return id;
}

// Finds give these to the hero. Others are explained as a monster's, unless a card says otherwise.
bool isForHero(const std::string& buff) {
  return GameParams::hasDefinition() &&
         N_extensions::ListEx::Contains(GameParams::definition().buffsForHero, buff);
}

std::string meaningOf(const std::string& buff, bool isOnHero) {
  const std::string texts[] = {buff + "_text", buff + "_hero_text"};
  for (const std::string& id : {texts[isOnHero], texts[!isOnHero]}) {
    if (!DKStringTable::containsEntryForId(E_StringTable::Game, id)) continue;
    return DKStringTable::getEntry(E_StringTable::Game, id);
  }
  return "";
}

std::string takeFigure(const std::string& text, std::size_t& at) {
  const std::size_t begin = at;
  while (isFigure(text, at)) ++at;
  return text.substr(begin, at - begin);
}

}  // namespace

std::string withCues(const std::string& text, const std::string& color) {
  static const std::string wideColon = "\uff1a", wideStop = "\u3002";
  std::string done, sentence;
  bool hasCue = false;
  for (std::size_t i = 0; i < text.size();) {
    std::size_t next = std::max(behindTag(text, i), i + 1);
    const bool isWideColon = text.compare(i, wideColon.size(), wideColon) == 0;
    const bool isWideStop = text.compare(i, wideStop.size(), wideStop) == 0;
    if (isWideColon || isWideStop) next = i + wideColon.size();
    sentence += text.substr(i, next - i);
    // With a comma it tells a story instead of naming a moment.
    if (!hasCue && (text[i] == ':' || isWideColon) && sentence.find(',') == sentence.npos) {
      sentence = "<c=" + color + ">" + sentence + "</c>";
      hasCue = true;
    }
    if (isWideStop || text[i] == '\n' ||
        (text[i] == '.' && next < text.size() && text[next] == ' ')) {
      done += std::exchange(sentence, "");
      hasCue = false;
    }
    i = next;
  }
  return done + sentence;
}

std::string withBuffsName(const std::string& meaning, int stacks) {
  const std::string id = buffAt(meaning, 0);
  if (id.empty()) return meaning;
  const std::size_t end = meaning.find('>');
  const std::string number = stacks > 1 ? " " + std::to_string(stacks) : "";
  const std::string name = DKStringTable::getEntry(E_StringTable::Game, id) + number;
  return meaning.substr(0, end + 1) + StringProcessor::withColon(name) + meaning.substr(end + 1);
}

std::vector<std::string> effectsNamedIn(const std::string& text, const std::string& told,
                                        bool isOnHero) {
  std::vector<std::string> effects;
  std::set<std::string> known;
  if (!told.empty()) effects.push_back(withBuffsName(told));
  const std::string toldBuff = buffAt(told, 0);
  isOnHero |= !toldBuff.empty() && told == meaningOf(toldBuff, true);
  known.insert(toldBuff);
  for (std::size_t at = text.find(buffSign); at != text.npos; at = text.find(buffSign, at + 1)) {
    const std::string buff = buffAt(text, at);
    if (!known.insert(buff).second) continue;
    const std::string meaning = meaningOf(buff, isOnHero || isForHero(buff));
    if (!meaning.empty()) effects.push_back(withBuffsName(meaning));
  }
  return effects;
}

std::string captionOf(const std::string& name, const std::string& text) {
  const std::string heading = "<s=1.2>" + name + "</s>";
  return text.empty() ? heading : heading + "\n" + withCues(text, "cue");
}

std::string withChanges(const std::string& before, const std::string& now) {
  std::string text;
  std::size_t old = 0;
  for (std::size_t i = 0; i < now.size();) {
    if (isFigure(now, i) && isFigure(before, old)) {
      const std::string was = takeFigure(before, old), is = takeFigure(now, i);
      text += was == is ? is : was + "<c=better> \u2192 " + is + "</c>";
      continue;
    }
    if (old >= before.size() || before[old] != now[i]) return now;  // it says something else
    ++old;
    text += now[i++];
  }
  return text;
}

}  // namespace N_game
