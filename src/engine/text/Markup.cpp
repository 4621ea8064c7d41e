#include "engine/text/Markup.h"

#include <charconv>

#include "engine/data/Content.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/text/Letters.h"

namespace engine {

namespace {

constexpr Wave waves[] = {
    {"", 0.09f, 0, 0.8f},
    {"sassy", 0.13f, 0.06f, 1.3f},
    {"little", 0.05f, 0, 0.8f},
    {"littler", 0.025f, 0, 0.8f},
};

const Picture* findIcon(const Content& content, const std::string& name) {
  const auto* icon = content.find<Picture>("icons/" + name);
  return icon ? icon : content.find<Picture>(name);
}

struct Tag {
  bool isEnd = false;
  std::string name;
  std::string value;
};

// The tag at the start of `text`, which is shortened by it. None where a plain "<" stands.
std::optional<Tag> takeTag(std::u32string_view& text) {
  const std::size_t end = text.find_first_of(U"<>\n", 1);
  if (end == text.npos || text[end] != U'>') return std::nullopt;
  std::string inside;
  for (const char32_t letter : text.substr(1, end - 1)) {
    const bool isCapital = letter >= U'A' && letter <= U'Z';
    inside += letter < 0x80 ? static_cast<char>(letter + (isCapital ? 'a' - 'A' : 0)) : '?';
  }
  Tag tag;
  tag.isEnd = inside.starts_with('/');
  if (tag.isEnd) inside.erase(0, 1);
  if (inside.empty() || inside[0] < 'a' || inside[0] > 'z') return std::nullopt;
  const std::size_t equals = std::min(inside.find('='), inside.size());
  tag.name = inside.substr(0, equals);
  if (equals < inside.size()) tag.value = inside.substr(equals + 1);
  text.remove_prefix(end + 1);
  return tag;
}

// What holds until its end tag, the latest last.
template <class T>
class Nested {
 public:
  explicit Nested(T base) : _values{base} {}
  const T& now() const { return _values.back(); }
  void follow(const Tag& tag, T value) {
    if (!tag.isEnd) return _values.push_back(value);
    if (_values.size() > 1) _values.pop_back();
  }

 private:
  std::vector<T> _values;
};

class MarkupReader {
 public:
  explicit MarkupReader(const Content& content) : _content(content) {}

  std::vector<Letter> read(std::u32string_view text) {
    while (!text.empty()) {
      if (text[0] == U'<') {
        if (const std::optional<Tag> tag = takeTag(text)) {
          follow(*tag);
          continue;
        }
      }
      add(text[0]);
      text.remove_prefix(1);
    }
    return std::move(_letters);
  }

 private:
  void add(char32_t code, const Picture* icon = nullptr) {
    if (code == U'\r') return;
    _letters.push_back({code, _size.now(), _color.now(), _wave.now(), _jitter.now(), icon});
  }

  void follow(const Tag& tag) {
    if (tag.name == "br") {
      add(U'\n');
    } else if (tag.name == "q" || tag.name == "quad") {
      const Picture* icon = findIcon(_content, tag.value);
      if (icon) add(iconLetter, icon);
    } else if (tag.name == "c") {
      _color.follow(tag, colorOf(tag));
    } else if (tag.name == "s") {
      _size.follow(tag, sizeOf(tag));
    } else if (tag.name == "w") {
      _wave.follow(tag, waveOf(tag));
    } else if (tag.name == "j") {
      _jitter.follow(tag, tag.value == "decrease" ? Jitter::Decreasing : Jitter::Steady);
    }
  }

  // A value that means nothing changes nothing, but its end tag still belongs to it.
  std::optional<Color> colorOf(const Tag& tag) const {
    const std::optional<Color> color = _content.findColor(tag.value);
    return color ? color : _color.now();
  }

  float sizeOf(const Tag& tag) const {
    float size = 0;
    std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
    return size >= 0.1f && size <= 10 ? size : _size.now();
  }

  const Wave* waveOf(const Tag& tag) const {
    for (const Wave& wave : waves) {
      if (wave.name == tag.value) return &wave;
    }
    return &waves[0];
  }

  const Content& _content;
  std::vector<Letter> _letters;
  Nested<float> _size{1};
  Nested<std::optional<Color>> _color{std::nullopt};
  Nested<const Wave*> _wave{nullptr};
  Nested<Jitter> _jitter{Jitter::None};
};

}  // namespace

std::vector<Letter> readMarkup(std::string_view text, const Content& content) {
  return MarkupReader(content).read(readUtf8(text));
}

std::vector<Letter> readPlain(std::string_view text) {
  std::vector<Letter> letters;
  for (const char32_t code : readUtf8(text)) {
    if (code != U'\r') letters.push_back({.code = code});
  }
  return letters;
}

}  // namespace engine
