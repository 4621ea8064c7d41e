#include "hud/frame/CardText.h"

#include <cctype>

#include "app/texts/DKStringTable.h"

namespace N_game {
namespace {

// Where the tag ends that begins here, or here.
std::size_t behindTag(const std::string& text, std::size_t at) {
  const std::size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
  return end == text.npos ? at : end + 1;
}

bool isFigure(const std::string& text, std::size_t at) {
  return at < text.size() && std::isdigit(static_cast<unsigned char>(text[at]));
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
    if (!hasCue && (text[i] == ':' || isWideColon)) {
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
  const std::string sign = "<q=buffs/";
  const std::size_t end = meaning.find('>');
  if (!meaning.starts_with(sign) || end == meaning.npos) return meaning;
  std::string id = "s_buff_" + meaning.substr(sign.size(), end - sign.size());
  std::ranges::replace(id, '-', '_');
  const std::string number = stacks > 1 ? " " + std::to_string(stacks) : "";
  return meaning.substr(0, end + 1) + DKStringTable::getEntry(E_StringTable::Game, id) + number +
         ":" + meaning.substr(end + 1);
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
