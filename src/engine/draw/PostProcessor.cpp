/*
 * Gives the picture in the bound framebuffer its final look. process() readies programs and
 * canvases for the size and makes the glow if there is bloom. Then it takes one of two ways:
 * vignette and bloom alone are blended over the picture in one pass, while parted or graded
 * colours need a copy that is read and painted back. The glow comes first because both ways read
 * it and because it must be taken from the untouched picture.
 */
#include "engine/draw/PostProcessor.h"

#include <epoxy/gl.h>

#include "engine/draw/PostProcessing.h"
#include "engine/draw/Shaders.h"

namespace engine {
namespace {

// The corners come from gl_VertexID, so no vertex data is needed. They lie at (-1, -1), (3, -1)
// and (-1, 3): one triangle that covers the whole view, with place running from 0 to 1 across what
// is seen.
constexpr const char* wholePicture = R"(#version 450 core
noperspective out vec2 place;
void main() {
  place = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
  gl_Position = vec4(place * 2 - 1, 0, 1);
}
)";

// Made anew for each set of effects: what is asked for each pixel costs a software renderer dearly.
constexpr const char* finishShader = R"(
layout(binding = 0) uniform sampler2D picture;
layout(binding = 1) uniform sampler2D glow;
layout(location = 0) uniform float vignette;
layout(location = 1) uniform float bloom;
layout(location = 2) uniform float parting;
layout(location = 3) uniform vec3 grading;  // brightness, saturation, contrast
layout(location = 4) uniform vec3 blueOutput;
noperspective in vec2 place;
out vec4 color;
void main() {
  vec2 fromMiddle = place - 0.5;
  vec3 light = texelFetch(picture, ivec2(gl_FragCoord.xy), 0).rgb;
  if (hasParting) {
    vec2 aside = fromMiddle * dot(fromMiddle, fromMiddle) * 8 * parting;
    light.r = texture(picture, place + aside).r;
    light.b = texture(picture, place - aside).b;
  }
  if (hasBloom) light += texture(glow, place).rgb * bloom;
  if (hasGrading) {
    light *= grading.x;
    light.b = dot(light, blueOutput);
    light = (light - 0.5) * grading.z + 0.5;
    light = mix(vec3(dot(light, vec3(0.3, 0.59, 0.11))), light, grading.y);
  }
  float corner = smoothstep(0.12, 0.5, dot(fromMiddle, fromMiddle));
  color = vec4(light * (1 - vignette * corner), 1);
}
)";

// Lies over the picture: what it doesn't move or recolour need not be read, nor written twice.
constexpr const char* overlayShader = R"(#version 450 core
layout(binding = 0) uniform sampler2D glow;
layout(location = 0) uniform float vignette;
layout(location = 1) uniform float bloom;
noperspective in vec2 place;
out vec4 color;
void main() {
  vec2 fromMiddle = place - 0.5;
  float left = 1 - vignette * smoothstep(0.12, 0.5, dot(fromMiddle, fromMiddle));
  color = vec4(texture(glow, place).rgb * bloom * left, left);
}
)";

constexpr const char* brightPartsShader = R"(#version 450 core
layout(binding = 0) uniform sampler2D picture;
noperspective in vec2 place;
out vec4 color;
void main() {
  vec3 light = texture(picture, place).rgb;
  float brightest = max(light.r, max(light.g, light.b));
  color = vec4(light * smoothstep(0.72, 1.0, brightest), 1);
}
)";

// The weights add up to 0.999, so the light is spread but hardly dimmed. The uneven steps fall
// between two pixels, where linear filtering blends both: five reads cover nine pixels.
constexpr const char* blurShader = R"(#version 450 core
layout(binding = 0) uniform sampler2D picture;
layout(location = 0) uniform vec2 step;
noperspective in vec2 place;
out vec4 color;
void main() {
  color = texture(picture, place) * 0.227;
  color += (texture(picture, place + step * 1.385) + texture(picture, place - step * 1.385)) * 0.316;
  color += (texture(picture, place + step * 3.231) + texture(picture, place - step * 3.231)) * 0.07;
}
)";

// A picture of 1920 by 1080 gets a glow of 320 by 180.
constexpr int glowCoarseness = 6;  // its pixels are so much larger

float strengthOf(const PostProcessingProfile::Effect& effect) {
  return effect.isEnabled ? effect.intensity : 0;
}

unsigned makeFinish(bool hasBloom, bool hasParting, bool hasGrading) {
  const auto constant = [](const char* name, bool value) {
    return std::string("const bool ") + name + (value ? " = true;\n" : " = false;\n");
  };
  // The version has to stand first and the constants before the code that asks for them. Being
  // constants, they let the shader compiler leave out the branches of effects that are off.
  const std::string shader = "#version 450 core\n" + constant("hasBloom", hasBloom) +
                             constant("hasParting", hasParting) +
                             constant("hasGrading", hasGrading) + finishShader;
  return makeProgram(wholePicture, shader.c_str());
}

// Draws into whatever framebuffer and viewport are set. A vertex array must be bound, even an
// empty one, since the core profile doesn't draw without.
void drawWhole(unsigned program, unsigned texture) {
  glUseProgram(program);
  glBindTextureUnit(0, texture);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace

void PostProcessor::Canvas::make(glm::ivec2 size) {
  // Texture storage can't change its size once given, so the old canvas goes and a new one is
  // made.
  end();
  glCreateTextures(GL_TEXTURE_2D, 1, &texture);
  glTextureStorage2D(texture, 1, GL_RGBA8, size.x, size.y);
  glTextureParameteri(texture, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  // By default a texture repeats, and the blur would bring light in from the opposite edge.
  glTextureParameteri(texture, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glCreateFramebuffers(1, &framebuffer);
  glNamedFramebufferTexture(framebuffer, GL_COLOR_ATTACHMENT0, texture, 0);
}

void PostProcessor::Canvas::end() {
  // GL ignores the name 0, so this also holds for a canvas that was never made or has already
  // ended.
  glDeleteFramebuffers(1, &framebuffer);
  glDeleteTextures(1, &texture);
  framebuffer = texture = 0;
}

PostProcessor::~PostProcessor() {
  if (!_layout) return;  // never used
  for (Canvas* canvas : {&_picture, &_glow, &_bright, &_halfBlurred}) canvas->end();
  // Sets of effects that were never asked for are still 0, which GL skips.
  for (const unsigned program : _finishes) glDeleteProgram(program);
  for (const unsigned program : {_overlay, _brightParts, _blur}) glDeleteProgram(program);
  glDeleteVertexArrays(1, &_layout);
}

void PostProcessor::prepare(glm::ivec2 pixels) {
  if (!_layout) {
    glCreateVertexArrays(1, &_layout);
    _overlay = makeProgram(wholePicture, overlayShader);
    _brightParts = makeProgram(wholePicture, brightPartsShader);
    _blur = makeProgram(wholePicture, blurShader);
  }
  // Programs don't depend on the size and are made once; the canvases are made again only when the
  // size changes.
  if (pixels == _pixels) return;
  _pixels = pixels;
  // A picture under six pixels wide or high would otherwise get a glow of size zero.
  _glowPixels = glm::max(pixels / glowCoarseness, glm::ivec2(1));
  _picture.make(pixels);
  _glow.make(_glowPixels);
  _bright.make(_glowPixels);
  _halfBlurred.make(_glowPixels);
}

// The bright parts, coarse and blurred in both directions.
void PostProcessor::makeGlow() {
  // Remembered because the passes below bind other targets, while the final one must go to the
  // caller's.
  int target = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
  // _glow serves twice: first it holds the shrunken picture, at the end the finished glow. The
  // passes alternate between canvases because a texture must not be read while it is drawn to.
  glBlitNamedFramebuffer(static_cast<unsigned>(target), _glow.framebuffer, 0, 0, _pixels.x,
                         _pixels.y, 0, 0, _glowPixels.x, _glowPixels.y, GL_COLOR_BUFFER_BIT,
                         GL_LINEAR);
  glViewport(0, 0, _glowPixels.x, _glowPixels.y);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _bright.framebuffer);
  drawWhole(_brightParts, _glow.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _halfBlurred.framebuffer);
  // One glow pixel to the side, as a share of the width; the second pass steps the same way in
  // height. Two passes of five reads do the work of a square of 25.
  glProgramUniform2f(_blur, 0, 1.0f / static_cast<float>(_glowPixels.x), 0);
  drawWhole(_blur, _bright.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _glow.framebuffer);
  glProgramUniform2f(_blur, 0, 0, 1.0f / static_cast<float>(_glowPixels.y));
  drawWhole(_blur, _halfBlurred.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<unsigned>(target));
  glViewport(0, 0, _pixels.x, _pixels.y);
}

void PostProcessor::process(const PostProcessingProfile& profile, glm::ivec2 pixels) {
  prepare(pixels);
  glBindVertexArray(_layout);
  // The passes of the glow must replace what their canvases hold from the last frame, not mix with
  // it.
  glDisable(GL_BLEND);
  // Without bloom the canvas keeps an old glow, which does no harm: overlay() multiplies it by 0
  // and the finish leaves it out.
  if (strengthOf(profile.bloom) > 0) makeGlow();
  const bool isOverlay =
      strengthOf(profile.chromaticAberration) <= 0 && !profile.colorGrading.isEnabled;
  isOverlay ? overlay(profile) : repaint(profile);
}

void PostProcessor::overlay(const PostProcessingProfile& profile) {
  glProgramUniform1f(_overlay, 0, strengthOf(profile.vignette));
  glProgramUniform1f(_overlay, 1, strengthOf(profile.bloom));
  glEnable(GL_BLEND);
  // The picture is multiplied by the shader's alpha and the glow is added. In a corner with
  // vignette 0.5 alpha is 0.5, so half the picture stays; the shader has already halved the glow.
  glBlendFunc(GL_ONE, GL_SRC_ALPHA);
  drawWhole(_overlay, _glow.texture);
}

void PostProcessor::repaint(const PostProcessingProfile& profile) {
  // The copy comes from the framebuffer bound for reading, so the picture must be bound there as
  // well as for drawing. It is needed because the shader reads pixels away from the one it writes.
  glCopyTextureSubImage2D(_picture.texture, 0, 0, 0, 0, 0, _pixels.x, _pixels.y);
  const float bloom = strengthOf(profile.bloom);
  const float parting = strengthOf(profile.chromaticAberration);
  const PostProcessingProfile::ColorGrading& grading = profile.colorGrading;
  const unsigned finish = finishFor(bloom > 0, parting > 0, grading.isEnabled);
  const Vec3& blue = grading.blueOutput;
  glProgramUniform1f(finish, 0, strengthOf(profile.vignette));
  // The compiler may drop a uniform that its constant makes useless, and setting it would then be
  // a GL error.
  if (bloom > 0) glProgramUniform1f(finish, 1, bloom);
  if (parting > 0) glProgramUniform1f(finish, 2, parting);
  if (grading.isEnabled) {
    // Exposure counts in doublings: 0 gives 1, 1 gives 2 and -1 gives 0.5.
    glProgramUniform3f(finish, 3, std::exp2(grading.postExposure), grading.saturation,
                       grading.contrast);
    glProgramUniform3f(finish, 4, blue.r, blue.g, blue.b);
  }
  // drawWhole() binds only unit 0; the finish looks for the glow in unit 1.
  glBindTextureUnit(1, _glow.texture);
  drawWhole(finish, _picture.texture);
}

unsigned PostProcessor::finishFor(bool hasBloom, bool hasParting, bool hasGrading) {
  // Each effect is one bit of the index: bloom with grading is 1 + 4 = 5. A program is made when
  // its set is first used, then kept.
  unsigned& finish = _finishes[hasBloom + 2 * hasParting + 4 * hasGrading];
  if (!finish) finish = makeFinish(hasBloom, hasParting, hasGrading);
  return finish;
}

}  // namespace engine
