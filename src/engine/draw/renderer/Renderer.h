#pragma once

#include <filesystem>

#include "engine/draw/renderer/PostProcessor.h"
#include "engine/draw/renderer/QuadList.h"

namespace engine {

class Camera;
class Engine;

// Draws the scenes with OpenGL. Lives while a context is current, and draws into the framebuffer
// that is bound.
class Renderer final {
 public:
  Renderer();
  ~Renderer();
  Renderer(const Renderer&) = delete;

  // One picture of all that the cameras see; `pixels` is what the display tells. In play, what is
  // new may be a little coarse at first, so that the game doesn't stand still.
  enum class Quality { Play, Whole };
  void draw(Engine& engine, glm::ivec2 pixels, Quality quality = Quality::Play);

  void waitUntilDrawn() const;  // draw() returns before the driver is done

  // Writes the picture just drawn as a PNG file. Throws a FileError when that fails.
  void savePicture(const std::filesystem::path& file) const;
  std::vector<std::uint8_t> readPixels() const;  // RGBA, the bottom row first

  glm::ivec2 pixels() const { return _pixels; }
  std::size_t batchCount() const { return _quads.batches().size(); }

 private:
  void drawUnseen();
  void look(const Camera& camera);
  void collectWhole();
  void collect();
  void upload();
  void submit();
  void submit(std::size_t firstBatch, std::size_t endBatch);
  void rehearse();
  void bindSheet() const;
  void use(const Finish& finish) const;
  void clear(const Color& color) const;

  struct Look {  // what one camera adds
    std::optional<Color> background;
    std::size_t firstBatch;
    const PostProcessingProfile* effects;  // none: it stays as it is
  };

  glm::ivec2 _pixels{0};
  Atlas _atlas;
  glm::ivec2 _atlasFor{0};  // the window's size when the atlas was made
  QuadList _quads{_atlas};
  int _frames = 0;
  bool _hasRehearsed = false;
  int _scenesSeen = 0;
  std::uint64_t _prepared = 0;  // age of the newest drawable that has its pictures
  std::vector<Look> _looks;
  PostProcessor _postProcessor;

  unsigned _program = 0;
  unsigned _finishingProgram = 0;                         // slower: for what has a finish
  int _replacement = 0, _desaturation = 0, _isShape = 0;  // its uniforms
  unsigned _layout = 0;
  unsigned _vertices = 0;
  unsigned _corners = 0;
  std::size_t _cornersFor = 0;  // quads
};

}  // namespace engine
