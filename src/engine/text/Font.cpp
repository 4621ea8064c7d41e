#include "engine/text/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cstdlib>
#include <filesystem>

#include "engine/system/Log.h"

namespace engine {

static const Registered<Font> registered{"Font"};

namespace {

constexpr float capitalHeight = Font::capitalHeight;
constexpr float boxWidth = 0.6f;
constexpr int coarsePixels = 48;  // letters of this size are always made at once
constexpr int workOfTexel = 5;    // a letter's texel takes as long as copying so many
constexpr int outlineSteps = 4;   // outlines are told apart by quarters of a pixel

struct Release {
  void operator()(hb_blob_t* blob) const { hb_blob_destroy(blob); }
  void operator()(hb_font_t* font) const { hb_font_destroy(font); }
  void operator()(hb_buffer_t* buffer) const { hb_buffer_destroy(buffer); }
  void operator()(FT_Face face) const { FT_Done_Face(face); }
  void operator()(FT_Library library) const { FT_Done_FreeType(library); }
  void operator()(FT_Stroker stroker) const { FT_Stroker_Done(stroker); }
};
template <class Handle>
using Owned = std::unique_ptr<std::remove_pointer_t<Handle>, Release>;

FT_Library library() {
  static const Owned<FT_Library> made = [] {
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library)) throw std::runtime_error("the font library does not start");
    return Owned<FT_Library>(library);
  }();
  return made.get();
}

// Packages put their fonts below one of the system's data folders.
std::filesystem::path findFontFile(const std::string& name) {
  const char* set = std::getenv("XDG_DATA_DIRS");
  std::string folders = set ? set : "";
  folders += ":/usr/local/share:/usr/share";
  for (std::size_t start = 0; start < folders.size();) {
    const std::size_t end = std::min(folders.find(':', start), folders.size());
    const std::filesystem::path folder = folders.substr(start, end - start);
    std::error_code ignored;
    if (!folder.empty() && std::filesystem::is_regular_file(folder / "fonts" / name, ignored)) {
      return folder / "fonts" / name;
    }
    start = end + 1;
  }
  return {};
}

// Shapes made here, which FreeType frees.
class Outline {
 public:
  Outline(int points, int contours) {
    if (FT_Outline_New(library(), points, contours, &_outline)) throw std::bad_alloc();
  }
  ~Outline() { FT_Outline_Done(library(), &_outline); }
  Outline(const Outline&) = delete;
  Outline& operator=(const Outline&) = delete;
  FT_Outline* operator->() { return &_outline; }
  FT_Outline& operator*() { return _outline; }

 private:
  FT_Outline _outline;
};

// What is shown for letters when there is no font: a frame.
void makeBox(FT_Outline& box, int pixels) {
  const auto unit = static_cast<float>(pixels * 64);
  const auto corner = [&](int index, float x, float y) {
    box.points[index] = {std::lround(x * unit), std::lround(y * unit)};
    box.tags[index] = FT_CURVE_TAG_ON;
  };
  constexpr float left = 0.08f, right = boxWidth - left, rim = 0.07f;
  corner(0, left, 0);
  corner(1, left, capitalHeight);
  corner(2, right, capitalHeight);
  corner(3, right, 0);
  corner(4, left + rim, rim);
  corner(5, right - rim, rim);
  corner(6, right - rim, capitalHeight - rim);
  corner(7, left + rim, capitalHeight - rim);
  box.contours[0] = 3;
  box.contours[1] = 7;
}

// Old-style figures stand among capitals like small letters: an "o" for a zero. Those that hang
// below the line are lifted, small ones stretched, until all are as high as capitals.
void raiseFigure(FT_Outline& figure, float smallHeight, float pixels) {
  const float unit = pixels * 64;
  FT_BBox box;
  FT_Outline_Get_CBox(&figure, &box);
  const float missing = capitalHeight - smallHeight;
  if (static_cast<float>(box.yMin) < -missing / 2 * unit) {
    FT_Outline_Translate(&figure, 0, std::lround(missing * unit));
  } else if (static_cast<float>(box.yMax) < (smallHeight + missing / 2) * unit) {
    const FT_Matrix taller{0x10000, 0, 0, std::lround(0x10000 * capitalHeight / smallHeight)};
    FT_Outline_Transform(&figure, &taller);
  }
}

GlyphPicture rasterise(Painter& painter, FT_Outline& outline, float unitsPerPixel) {
  FT_BBox box;
  FT_Outline_Get_CBox(&outline, &box);
  // A clear pixel on each side keeps the edges smooth.
  const int left = static_cast<int>(box.xMin >> 6) - 1;
  const int bottom = static_cast<int>(box.yMin >> 6) - 1;
  const int width = static_cast<int>((box.xMax + 63) >> 6) + 1 - left;
  const int height = static_cast<int>((box.yMax + 63) >> 6) + 1 - bottom;
  FT_Outline_Translate(&outline, -left * 64, -bottom * 64);

  std::vector<std::uint8_t> coverage(static_cast<std::size_t>(width) * height);
  FT_Bitmap bitmap{};
  bitmap.width = width;
  bitmap.rows = height;
  bitmap.pitch = width;
  bitmap.buffer = coverage.data();
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  if (FT_Outline_Get_Bitmap(library(), &outline, &bitmap)) return {};

  std::vector<std::uint8_t> pixels;
  pixels.reserve(coverage.size() * 4);
  for (const std::uint8_t covered : coverage) pixels.insert(pixels.end(), 4, covered);
  const Vec2 least = Vec2(left, bottom) * unitsPerPixel;
  return {painter.keep(width, height, pixels.data()),
          {least, least + Vec2(width, height) * unitsPerPixel},
          false};
}

// Leaves out the holes of letters that an outline would all but fill: specks of them look dirty.
void closeSmallHoles(FT_Outline& outline, float outlineWidth) {
  const bool fillsClockwise = FT_Outline_Get_Orientation(&outline) == FT_ORIENTATION_TRUETYPE;
  int points = 0, contours = 0;
  for (int contour = 0, begin = 0; contour < outline.n_contours; ++contour) {
    const int end = outline.contours[contour] + 1;
    float area = 0;  // twice, and less than 0 when it runs clockwise
    Vec2 least{1e9f}, most{-1e9f};
    for (int i = begin; i < end; ++i) {
      const FT_Vector& from = outline.points[i];
      const FT_Vector& to = outline.points[i + 1 < end ? i + 1 : begin];
      area += static_cast<float>(from.x * to.y - to.x * from.y);
      least = glm::min(least, Vec2(from.x, from.y) / 64.0f);
      most = glm::max(most, Vec2(from.x, from.y) / 64.0f);
    }
    const bool isHole = (area < 0) != fillsClockwise;
    const Vec2 size = most - least;
    if (!isHole || std::min(size.x, size.y) > 3 * outlineWidth) {
      std::copy(outline.points + begin, outline.points + end, outline.points + points);
      std::copy(outline.tags + begin, outline.tags + end, outline.tags + points);
      points += end - begin;
      outline.contours[contours++] = static_cast<short>(points - 1);
    }
    begin = end;
  }
  outline.n_points = static_cast<short>(points);
  outline.n_contours = static_cast<short>(contours);
}

GlyphPicture rasteriseGrown(Painter& painter, FT_Outline& outline, float by, float unitsPerPixel) {
  closeSmallHoles(outline, by);
  FT_Stroker made = nullptr;
  if (FT_Stroker_New(library(), &made)) return {};
  const Owned<FT_Stroker> stroker(made);
  FT_Stroker_Set(made, std::lround(by * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                 0);
  const FT_StrokerBorder border = FT_Outline_GetOutsideBorder(&outline);
  FT_UInt points = 0, contours = 0;
  if (FT_Stroker_ParseOutline(made, &outline, false) ||
      FT_Stroker_GetBorderCounts(made, border, &points, &contours)) {
    return {};
  }
  Outline grown(static_cast<int>(points), static_cast<int>(contours));
  grown->n_points = grown->n_contours = 0;
  FT_Stroker_ExportBorder(made, border, &*grown);
  return rasterise(painter, *grown, unitsPerPixel);
}

}  // namespace

struct Font::File {
  Owned<hb_blob_t*> bytes;
  Owned<hb_font_t*> shapes;
  Owned<FT_Face> face;  // opened for the first picture
  float unit = 1;       // from the font's own units to parts of the letters' size
  float scale = 1;      // how much larger than others the font is to be set
  std::array<hb_codepoint_t, 10> figures{};  // their shapes, 0 to 9
};

Font::Font() = default;
Font::~Font() = default;

void Font::describe(Describe<Font>& type) {
  type.base<Asset>()
      .required("file", &Font::_file)
      .field("face", &Font::_face)
      .field("smallFigures", &Font::_smallFigures)
      .field("size", &Font::_size)
      .field("lines", &Font::_lines);
}

const Font::File& Font::file() const {
  if (_opened) return *_opened;
  _opened = std::make_unique<File>();
  if (_file.empty()) return *_opened;
  const std::filesystem::path path = findFontFile(_file);
  if (!path.empty()) _opened->bytes.reset(hb_blob_create_from_file_or_fail(path.c_str()));
  if (!_opened->bytes) {
    log().error("The font \"" + _file + "\" is not installed: text may be shown as boxes.");
    return *_opened;
  }
  hb_face_t* face = hb_face_create(_opened->bytes.get(), static_cast<unsigned>(_face));
  _opened->shapes.reset(hb_font_create(face));
  const auto unitsPerSize = static_cast<float>(hb_face_get_upem(face));
  const bool hasLetters = hb_face_get_glyph_count(face) > 0;
  hb_face_destroy(face);
  if (!hasLetters) {
    log().error("The font \"" + path.string() + "\" can't be read: text may be shown as boxes.");
    _opened->shapes.reset();
    return *_opened;
  }
  hb_position_t capital = 0;
  if (hb_ot_metrics_get_position(_opened->shapes.get(), HB_OT_METRICS_TAG_CAP_HEIGHT, &capital) &&
      capital > 0) {
    _opened->scale = capitalHeight * unitsPerSize / static_cast<float>(capital);
  }
  _opened->scale *= _size;
  _opened->unit = _opened->scale / unitsPerSize;
  for (unsigned i = 0; i < _opened->figures.size(); ++i) {
    hb_font_get_nominal_glyph(_opened->shapes.get(), U'0' + i, &_opened->figures[i]);
  }
  return *_opened;
}

bool Font::isThere() const { return file().shapes != nullptr; }

bool Font::has(char32_t letter) const {
  hb_codepoint_t found = 0;
  return isThere() && hb_font_get_nominal_glyph(file().shapes.get(), letter, &found);
}

void Font::shape(std::u32string_view text, std::uint32_t first, std::vector<Glyph>& glyphs) const {
  if (!isThere()) {
    for (std::uint32_t i = 0; i < text.size(); ++i) glyphs.push_back({0, first + i, boxWidth});
    return;
  }
  static const Owned<hb_buffer_t*> buffer(hb_buffer_create());
  // Joined letters could not have colours and waves of their own.
  static const std::array<hb_feature_t, 2> features{
      {{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
       {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}}};
  hb_buffer_reset(buffer.get());
  hb_buffer_add_codepoints(buffer.get(), reinterpret_cast<const hb_codepoint_t*>(text.data()),
                           static_cast<int>(text.size()), 0, static_cast<int>(text.size()));
  hb_buffer_guess_segment_properties(buffer.get());
  hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);
  hb_shape(file().shapes.get(), buffer.get(), features.data(), features.size());

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
  for (unsigned i = 0; i < count; ++i) {
    glyphs.push_back({infos[i].codepoint, first + infos[i].cluster,
                      static_cast<float>(places[i].x_advance) * file().unit,
                      Vec2(places[i].x_offset, places[i].y_offset) * file().unit});
  }
}

const GlyphPicture& Font::picture(Painter& painter, std::uint32_t shape, int pixels, float outline,
                                  bool& isFine) const {
  if (_atlasAge != painter.atlasAge()) _pictures.clear();
  _atlasAge = painter.atlasAge();
  const auto grown =
      static_cast<int>(std::lround(outline * static_cast<float>(pixels) * outlineSteps));
  const std::uint64_t key = std::uint64_t{shape} << 32 | static_cast<std::uint32_t>(pixels) << 16 |
                            static_cast<std::uint16_t>(grown);
  if (const auto known = _pictures.find(key); known != _pictures.end()) return known->second;
  if (pixels > coarsePixels && !painter.hasTimeFor(pixels * pixels * workOfTexel)) {
    isFine = false;
    return picture(painter, shape, coarsePixels, outline, isFine);
  }
  return _pictures[key] = draw(painter, shape, pixels, grown);
}

GlyphPicture Font::draw(Painter& painter, std::uint32_t shape, int pixels, int outline) const {
  const float unitsPerPixel = 1 / static_cast<float>(pixels);
  const auto rasteriseAs = [&](FT_Outline& drawn) {
    if (drawn.n_points == 0) return GlyphPicture{};
    return outline == 0 ? rasterise(painter, drawn, unitsPerPixel)
                        : rasteriseGrown(painter, drawn, static_cast<float>(outline) / outlineSteps,
                                         unitsPerPixel);
  };
  if (!isThere()) {
    Outline box(8, 2);
    makeBox(*box, pixels);
    return rasteriseAs(*box);
  }
  File& file = *_opened;
  if (!file.face) {
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(file.bytes.get(), &size);
    FT_Face face = nullptr;
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(bytes), size, _face,
                           &face)) {
      return {};
    }
    file.face.reset(face);
  }
  const FT_F26Dot6 size = std::lround(static_cast<float>(pixels * 64) * file.scale);
  FT_Set_Char_Size(file.face.get(), 0, size, 72, 72);
  if (FT_Load_Glyph(file.face.get(), shape, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  FT_Outline& drawn = file.face->glyph->outline;
  const bool isFigure = std::ranges::find(file.figures, shape) != file.figures.end();
  if (isFigure && _smallFigures > 0)
    raiseFigure(drawn, _smallFigures, static_cast<float>(pixels) * _size);
  return rasteriseAs(drawn);
}

}  // namespace engine
