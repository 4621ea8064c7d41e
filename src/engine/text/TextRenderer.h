#pragma once

#include "engine/draw/Drawable.h"
#include "engine/text/TextLayout.h"

namespace engine {

// Shows a text, with the tags that Markup.h lists. Its object's place is the text's middle, or the
// side that the alignment and anchor name.
class TextRenderer final : public Drawable {
 public:
  static void describe(Describe<TextRenderer>&);

  const std::string& text() const { return _text; }
  void setText(std::string text);
  void setPlain(bool isPlain);  // for text from outside: tags are shown as they stand

  void setSize(float size) { _size = size; }
  float width() const { return _width; }

  const Color& color() const { return _color; }
  void setColor(const Color& color) { _color = color; }

  // Lets the text appear letter by letter, with a breath after commas and full stops.
  void startReading(float secondsPerLetter);
  void finishReading() { _reading.reset(); }
  bool isReading() const { return _reading && lettersRead() < _shown.letters.size(); }
  std::size_t lettersRead() const;  // all of them when it is not being read
  const std::vector<LineBreak>& breaks() const { return layout().breaks(); }  // before each letter

  int lineCount() const;
  Vec2 measure() const;  // width and height in the space of its object
  float shownSize() const { return layout().size(); }  // after it was made smaller to fit
  // Whether what is shown is whole: no word is broken, and all lines are in their place.
  bool fits() const;

  void draw(Painter& painter) const override;
  Rect bounds() const override;

 private:
  struct Quad {
    AtlasRegion region;
    Rect rect;
    const Letter* letter;
    std::uint32_t number;  // of the letter
    enum class Part : std::uint8_t { Outline, Fill, Icon } part;
  };

  TextSetting setting() const;
  const TextLayout& layout() const;
  void choosePictures(Painter& painter, int pixels) const;
  void addPictures(Painter& painter, int pixels, Quad::Part part) const;
  void addIcons() const;
  Color colorOf(const Quad& quad) const;
  Vec2 motionOf(const Quad& quad, float seconds) const;

  // Authored
  std::string _text;
  bool _plain = false;
  TextStyle _style = TextStyle::body;
  float _size = 5;    // as fonts count it: capitals take 0.7 of it
  float _width = 0;   // lines are broken to fit; 0: only where the text says
  float _height = 0;  // for `shrinks`
  float _lineSpacing = TextSetting{}.lineSpacing;
  bool _shrinks = false;  // letters get smaller until all fits
  TextAlignment _alignment = TextAlignment::middle;
  TextAnchor _anchor = TextAnchor::middle;
  Color _color;
  float _outline = 0;  // its width, in parts of the size
  Color _outlineColor{0.09f, 0.07f, 0.11f, 1};

  struct Reading {
    double since;
    float secondsPerLetter;
  };
  std::optional<Reading> _reading;

  // What is laid out and drawn now. Made anew when something above has changed.
  struct Shown {
    bool isRead = false;
    int languageChanges = 0;
    TextSetting setting;
    std::vector<Letter> letters;
    TextLayout layout;
    double since = 0;  // when the text appeared

    std::vector<Quad> quads;
    int pixels = 0;  // the letters' size on the screen
    float outline = 0;
    std::uint32_t atlasAge = 0;
    bool isFine = true;  // or some letters are coarse for a moment
  };
  mutable Shown _shown;
};

}  // namespace engine
