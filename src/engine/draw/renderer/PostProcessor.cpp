#include "engine/draw/renderer/PostProcessor.h"

#include <epoxy/gl.h>

#include "engine/draw/PostProcessing.h"
#include "engine/draw/renderer/Shaders.h"

namespace engine {
namespace {

constexpr const char* wholePicture = R"(#version 330 core
noperspective out vec2 place;
void main() {
  place = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
  gl_Position = vec4(place * 2 - 1, 0, 1);
}
)";

// Compiled for each set of effects: a software renderer is slow when every pixel asks what is on.
constexpr const char* finishShader = R"(
uniform sampler2D picture;
uniform sampler2D glow;
uniform float vignette;
uniform float bloom;
uniform float parting;
uniform vec3 grading;  // brightness, saturation, contrast
uniform vec3 blueOutput;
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

// For effects that neither move nor recolour pixels. It is blended over the picture, which saves
// copying and reading that.
constexpr const char* overlayShader = R"(#version 330 core
uniform sampler2D glow;
uniform float vignette;
uniform float bloom;
noperspective in vec2 place;
out vec4 color;
void main() {
  vec2 fromMiddle = place - 0.5;
  float left = 1 - vignette * smoothstep(0.12, 0.5, dot(fromMiddle, fromMiddle));
  color = vec4(texture(glow, place).rgb * bloom * left, left);
}
)";

constexpr const char* brightPartsShader = R"(#version 330 core
uniform sampler2D picture;
noperspective in vec2 place;
out vec4 color;
void main() {
  vec3 light = texture(picture, place).rgb;
  float brightest = max(light.r, max(light.g, light.b));
  color = vec4(light * smoothstep(0.72, 1.0, brightest), 1);
}
)";

constexpr const char* blurShader = R"(#version 330 core
uniform sampler2D picture;
uniform vec2 way;
noperspective in vec2 place;
out vec4 color;
void main() {
  color = texture(picture, place) * 0.227;
  color += (texture(picture, place + way * 1.385) + texture(picture, place - way * 1.385)) * 0.316;
  color += (texture(picture, place + way * 3.231) + texture(picture, place - way * 3.231)) * 0.07;
}
)";

// Between the halves one sees the night, and the white edge of the paper.
constexpr const char* cutShader = R"(#version 330 core
uniform sampler2D picture;
uniform vec2 point;
uniform vec2 along;
uniform float slip;
out vec4 color;
void main() {
  float across = dot(gl_FragCoord.xy - point, vec2(-along.y, along.x));
  float gap = abs(slip) * 0.16;
  if (abs(across) < gap) {
    color = abs(across) < gap * 0.45 ? vec4(0.09, 0.07, 0.14, 1) : vec4(1, 0.97, 0.9, 1);
    return;
  }
  vec2 from = gl_FragCoord.xy - along * slip * sign(across);
  color = texelFetch(picture, ivec2(clamp(from, vec2(0), vec2(textureSize(picture, 0) - 1))), 0);
}
)";

constexpr int glowCoarseness = 6;  // its pixels are so much larger

float strengthOf(const PostProcessingProfile::Effect& effect) {
  return effect.isEnabled ? effect.intensity : 0;
}

unsigned makeFinish(bool hasBloom, bool hasParting, bool hasGrading) {
  const auto constant = [](const char* name, bool value) {
    return std::string("const bool ") + name + (value ? " = true;\n" : " = false;\n");
  };
  const std::string shader = "#version 330 core\n" + constant("hasBloom", hasBloom) +
                             constant("hasParting", hasParting) +
                             constant("hasGrading", hasGrading) + finishShader;
  return makeProgram(wholePicture, shader.c_str());
}

// The program must be in use.
template <class... Values>
void set(unsigned program, const char* uniform, Values... values) {
  const int place = glGetUniformLocation(program, uniform);
  if constexpr (sizeof...(values) == 1) glUniform1f(place, values...);
  if constexpr (sizeof...(values) == 2) glUniform2f(place, values...);
  if constexpr (sizeof...(values) == 3) glUniform3f(place, values...);
}

void bind(unsigned unit, unsigned texture) {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, texture);
}

// With the program that is in use.
void drawWhole(unsigned texture) {
  bind(0, texture);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace

void PostProcessor::Canvas::make(glm::ivec2 size) {
  end();
  glGenTextures(1, &texture);
  bind(0, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glGenFramebuffers(1, &framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
  glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
}

void PostProcessor::Canvas::end() {
  glDeleteFramebuffers(1, &framebuffer);
  glDeleteTextures(1, &texture);
  framebuffer = texture = 0;
}

PostProcessor::~PostProcessor() {
  if (!_layout) return;  // never used
  for (Canvas* canvas : {&_picture, &_glow, &_bright, &_halfBlurred}) canvas->end();
  for (const unsigned program : _finishes) glDeleteProgram(program);
  for (const unsigned program : {_overlay, _brightParts, _blur, _cut}) glDeleteProgram(program);
  glDeleteVertexArrays(1, &_layout);
}

void PostProcessor::prepare(glm::ivec2 pixels) {
  if (!_layout) {
    glGenVertexArrays(1, &_layout);
    _overlay = makeProgram(wholePicture, overlayShader);
    _brightParts = makeProgram(wholePicture, brightPartsShader);
    _blur = makeProgram(wholePicture, blurShader);
    _cut = makeProgram(wholePicture, cutShader);
  }
  if (pixels == _pixels) return;
  _pixels = pixels;
  _glowPixels = glm::max(pixels / glowCoarseness, glm::ivec2(1));
  _picture.make(pixels);
  _glow.make(_glowPixels);
  _bright.make(_glowPixels);
  _halfBlurred.make(_glowPixels);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _target);
}

// The bright parts, coarse and blurred in both directions.
void PostProcessor::makeGlow() {
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _glow.framebuffer);
  glBlitFramebuffer(0, 0, _pixels.x, _pixels.y, 0, 0, _glowPixels.x, _glowPixels.y,
                    GL_COLOR_BUFFER_BIT, GL_LINEAR);
  glViewport(0, 0, _glowPixels.x, _glowPixels.y);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _bright.framebuffer);
  glUseProgram(_brightParts);
  drawWhole(_glow.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _halfBlurred.framebuffer);
  glUseProgram(_blur);
  set(_blur, "way", 1.0f / static_cast<float>(_glowPixels.x), 0.0f);
  drawWhole(_bright.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _glow.framebuffer);
  set(_blur, "way", 0.0f, 1.0f / static_cast<float>(_glowPixels.y));
  drawWhole(_halfBlurred.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _target);
  glViewport(0, 0, _pixels.x, _pixels.y);
}

void PostProcessor::process(const PostProcessingProfile& profile, glm::ivec2 pixels) {
  int target = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
  _target = static_cast<unsigned>(target);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _target);
  prepare(pixels);
  glBindVertexArray(_layout);
  glDisable(GL_BLEND);
  if (strengthOf(profile.bloom) > 0) makeGlow();
  const bool isOverlay =
      strengthOf(profile.chromaticAberration) <= 0 && !profile.colorGrading.isEnabled;
  if (isOverlay) {
    overlay(profile);
  } else {
    repaint(profile);
  }
  if (profile.cut.slip != 0) cut(profile);
}

void PostProcessor::rehearse(glm::ivec2 pixels) {
  for (const bool hasBloom : {false, true}) {
    for (const bool hasParting : {false, true}) {
      for (const bool hasGrading : {false, true}) {
        process({.bloom = {hasBloom, 1},
                 .chromaticAberration = {hasParting, 1},
                 .colorGrading = {.isEnabled = hasGrading}},
                pixels);
      }
    }
  }
  process({.cut = {.slip = 1}}, pixels);
}

void PostProcessor::overlay(const PostProcessingProfile& profile) {
  glUseProgram(_overlay);
  set(_overlay, "vignette", strengthOf(profile.vignette));
  set(_overlay, "bloom", strengthOf(profile.bloom));
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_SRC_ALPHA);
  drawWhole(_glow.texture);
}

void PostProcessor::copyPicture() {
  bind(0, _picture.texture);
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, _pixels.x, _pixels.y);
}

void PostProcessor::cut(const PostProcessingProfile& profile) {
  const Vec2 size(_pixels), point = profile.cut.point * size;
  const float angle = glm::radians(profile.cut.angle);
  glDisable(GL_BLEND);
  copyPicture();
  glUseProgram(_cut);
  set(_cut, "point", point.x, point.y);
  set(_cut, "along", std::cos(angle), std::sin(angle));
  set(_cut, "slip", profile.cut.slip * size.y);
  drawWhole(_picture.texture);
}

void PostProcessor::repaint(const PostProcessingProfile& profile) {
  copyPicture();
  const float bloom = strengthOf(profile.bloom);
  const float parting = strengthOf(profile.chromaticAberration);
  const PostProcessingProfile::ColorGrading& grading = profile.colorGrading;
  const unsigned finish = finishFor(bloom > 0, parting > 0, grading.isEnabled);
  const Vec3& blue = grading.blueOutput;
  glUseProgram(finish);
  set(finish, "vignette", strengthOf(profile.vignette));
  if (bloom > 0) set(finish, "bloom", bloom);
  if (parting > 0) set(finish, "parting", parting);
  if (grading.isEnabled) {
    set(finish, "grading", std::exp2(grading.postExposure), grading.saturation, grading.contrast);
    set(finish, "blueOutput", blue.r, blue.g, blue.b);
  }
  glUniform1i(glGetUniformLocation(finish, "glow"), 1);
  bind(1, _glow.texture);
  drawWhole(_picture.texture);
}

unsigned PostProcessor::finishFor(bool hasBloom, bool hasParting, bool hasGrading) {
  unsigned& finish = _finishes[hasBloom + 2 * hasParting + 4 * hasGrading];
  if (!finish) finish = makeFinish(hasBloom, hasParting, hasGrading);
  return finish;
}

}  // namespace engine
