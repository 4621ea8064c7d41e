#pragma once

#include "engine/data/Math.h"

namespace engine {

struct PostProcessingProfile;

// Changes the picture in the framebuffer that is bound.
class PostProcessor final {
 public:
  PostProcessor() = default;
  ~PostProcessor();
  PostProcessor(const PostProcessor&) = delete;

  // Leaves another program and layout bound.
  void process(const PostProcessingProfile& profile, glm::ivec2 pixels);

  // Does all that it ever does once, so that nothing has to be made in play. Spoils the picture.
  void rehearse(glm::ivec2 pixels);

 private:
  struct Canvas {  // a picture to draw into and to read from
    void make(glm::ivec2 size);
    void end();

    unsigned texture = 0;
    unsigned framebuffer = 0;
  };

  void prepare(glm::ivec2 pixels);
  void makeGlow();
  void overlay(const PostProcessingProfile& profile);
  void repaint(const PostProcessingProfile& profile);
  void copyPicture();
  void cut(const PostProcessingProfile& profile);
  unsigned finishFor(bool hasBloom, bool hasParting, bool hasGrading);

  unsigned _layout = 0;                 // of a triangle that covers everything
  std::array<unsigned, 8> _finishes{};  // by the effects that they have; made when needed
  unsigned _overlay = 0, _brightParts = 0, _blur = 0, _cut = 0;
  unsigned _target = 0;  // the framebuffer that is changed
  glm::ivec2 _pixels{0};
  glm::ivec2 _glowPixels{0};
  Canvas _picture;
  Canvas _glow, _bright, _halfBlurred;
};

}  // namespace engine
