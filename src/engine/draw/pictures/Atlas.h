#pragma once

#include <memory>

#include "engine/draw/Drawable.h"
#include "engine/draw/pictures/FreeCells.h"

namespace engine {

// A picture's pixels as they lie in the atlas: with padding around them and smaller versions to
// their right. Can be made on any thread.
struct AtlasBitmap {
  AtlasBitmap() = default;
  // RGBA, multiplied by alpha, the top row first.
  AtlasBitmap(int width, int height, const std::uint8_t* rgba);

  bool isEmpty() const { return texels.empty(); }

  int width = 0, height = 0;  // of the picture alone
  int ownColumns = 0;         // of the picture with its padding, in cells
  int columns = 0, rows = 0;  // of all
  Rect solid;                 // the largest part through which nothing shines, in cells
  std::vector<std::uint32_t> texels;

 private:
  void findSolid();
};

// A picture's place in the atlas. It is given back once nobody holds it; or when others need it and
// nobody has looked at it of late.
struct AtlasPiece {
  bool isWhole(const AtlasBitmap& bitmap) const;

  AtlasRegion region;
  bool isThere = true;

  FreeCells::Place place;
  int rowsFilled = 0;          // of texels; only whole pictures are drawn
  std::uint64_t lastSeen = 0;  // the frame
};

// All pictures and letters on one large sheet, so that thousands of them are drawn in one go. It
// begins at half its size, and grows when what is seen has no room.
class Atlas {
 public:
  Atlas() = default;
  ~Atlas();
  Atlas(const Atlas&) = delete;

  static constexpr int usualSixteenths = 8;

  // Forgets everything. The sheet begins with so many sixteenths of its greatest height.
  void begin(int mostHeight, int sixteenths = usualSixteenths);
  void makeRoom(int sixteenths = usualSixteenths);  // if there is less
  int height() const { return _height; }            // so far
  std::uint32_t age() const { return _age; }  // of its letters; never the same for two atlases
  unsigned texture() const { return _texture; }

  static Atlas* inUse() { return _inUse; }  // that of the frame; none where nothing can be drawn

  // At a steady pace only so much is put there in a frame that it doesn't take long.
  enum class Pace { Steady, AllAtOnce };
  void beginFrame(Pace pace);
  bool takesAllAtOnce() const { return _pace == Pace::AllAtOnce; }
  bool hasTimeFor(int texels);

  // Pixels a world unit while the camera that draws now is no nearer than usual.
  void setUsualDensity(float density) { _usualDensity = density; }
  float usualDensity() const { return _usualDensity; }

  // A place for a picture, to be filled strip by strip; none while all is taken by what is seen.
  std::shared_ptr<AtlasPiece> reserve(const AtlasBitmap& bitmap);
  static int texelsInStrip(const AtlasBitmap& bitmap) { return bitmap.columns * cell * stripRows; }
  void fillStrip(AtlasPiece& piece, const AtlasBitmap& bitmap) const;
  void see(AtlasPiece& piece) const { piece.lastSeen = _frame; }

  // For letters and other small things, which have a part of the sheet to themselves. When that is
  // full, it is emptied and gets another age. In a frame that may take long, half full is enough.
  AtlasRegion keep(int width, int height, const std::uint8_t* rgba);

  // Each picture is also there at a half, a quarter and an eighth of its size, for smooth drawing
  // when it is scaled down.
  static constexpr int versions = 4;
  static Rect smaller(const AtlasRegion& region, int version);

  static constexpr int stripRows = 64;
  static constexpr int largest = 2720;  // side of a picture

  // A cell is as large as the padding around two neighbours, and one texel of the smallest version:
  // nothing bleeds into what lies beside it.
  static constexpr int padding = 4;
  static constexpr int cell = 2 * padding;

 private:
  // No multiple of a large power of two, or all rows would meet in the same corner of the software
  // renderer's cache.
  static constexpr int width = 4112;
  static constexpr int columns = width / cell;
  static_assert(columns <= FreeCells::mostColumns);

  std::optional<FreeCells::Place> findRoom(const AtlasBitmap& bitmap);
  std::optional<FreeCells::Place> forgetOldest();  // where it was; none while all are seen
  bool grow();
  void growTo(int height);
  void copyFrom(unsigned texture, int height) const;
  void forget();
  void upload(const AtlasBitmap& bitmap, FreeCells::Place place, int firstRow, int rows) const;

  // The letters lie above the pictures.
  int letterRows() const { return _mostHeight / cell / 8; }
  FreeCells::Place inSheet(FreeCells::Place ofPicture) const {
    ofPicture.y += letterRows();
    return ofPicture;
  }
  int step() const { return _mostHeight / cell / 16 * cell; }
  void makeTexture(int height);
  void beginLetters();

  FreeCells _room{columns, 0}, _letterRoom{columns, 0};
  std::vector<std::shared_ptr<AtlasPiece>> _pieces;
  int _height = 0, _mostHeight = 0;
  unsigned _texture = 0;
  std::uint32_t _age = 0;
  std::uint64_t _frame = 0;
  Pace _pace = Pace::Steady;
  float _usualDensity = 1;
  static Atlas* _inUse;
  int _texelsToSpare = 0;  // in this frame
};

}  // namespace engine
