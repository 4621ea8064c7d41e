#include "engine/draw/PostProcessor.h"

#include <epoxy/gl.h>

#include "engine/draw/PostProcessing.h"
#include "engine/draw/Shaders.h"

namespace engine {
namespace {

constexpr const char* wholePicture = R"(#version 450 core
noperspective out vec2 place;
void main() {
  place = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
  gl_Position = vec4(place * 2 - 1, 0, 1);
}
)";

constexpr const char* finishShader = R"(#version 450 core
layout(binding = 0) uniform sampler2D picture;
layout(binding = 1) uniform sampler2D glow;
layout(location = 0) uniform float vignette;
layout(location = 1) uniform float bloom;
layout(location = 2) uniform float parting;
layout(location = 3) uniform vec4 grading;  // brightness, saturation, contrast, and whether
layout(location = 4) uniform vec3 blueOutput;
noperspective in vec2 place;
out vec4 color;
void main() {
  vec2 fromMiddle = place - 0.5;
  vec3 light = texture(picture, place).rgb;
  if (parting > 0) {
    vec2 aside = fromMiddle * dot(fromMiddle, fromMiddle) * 8 * parting;
    light.r = texture(picture, place + aside).r;
    light.b = texture(picture, place - aside).b;
  }
  if (bloom > 0) light += texture(glow, place).rgb * bloom;
  if (grading.w > 0) {
    light *= grading.x;
    light.b = dot(light, blueOutput);
    light = (light - 0.5) * grading.z + 0.5;
    light = mix(vec3(dot(light, vec3(0.3, 0.59, 0.11))), light, grading.y);
  }
  float corner = smoothstep(0.12, 0.5, dot(fromMiddle, fromMiddle));
  color = vec4(light * (1 - vignette * corner), 1);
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

constexpr int glowCoarseness = 6;  // its pixels are so much larger

float strengthOf(const PostProcessingProfile::Effect& effect) {
  return effect.isEnabled ? effect.intensity : 0;
}

void drawWhole(unsigned program, unsigned texture) {
  glUseProgram(program);
  glBindTextureUnit(0, texture);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace

void PostProcessor::Canvas::make(glm::ivec2 size) {
  end();
  glCreateTextures(GL_TEXTURE_2D, 1, &texture);
  glTextureStorage2D(texture, 1, GL_RGBA8, size.x, size.y);
  glTextureParameteri(texture, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glCreateFramebuffers(1, &framebuffer);
  glNamedFramebufferTexture(framebuffer, GL_COLOR_ATTACHMENT0, texture, 0);
}

void PostProcessor::Canvas::end() {
  glDeleteFramebuffers(1, &framebuffer);
  glDeleteTextures(1, &texture);
  framebuffer = texture = 0;
}

PostProcessor::~PostProcessor() {
  if (!_layout) return;  // never used
  for (Canvas* canvas : {&_picture, &_glow, &_halfBlurred}) canvas->end();
  for (const unsigned program : {_finish, _brightParts, _blur}) glDeleteProgram(program);
  glDeleteVertexArrays(1, &_layout);
}

void PostProcessor::prepare(glm::ivec2 pixels) {
  if (!_layout) {
    glCreateVertexArrays(1, &_layout);
    _finish = makeProgram(wholePicture, finishShader);
    _brightParts = makeProgram(wholePicture, brightPartsShader);
    _blur = makeProgram(wholePicture, blurShader);
  }
  if (pixels == _pixels) return;
  _pixels = pixels;
  _glowPixels = glm::max(pixels / glowCoarseness, glm::ivec2(1));
  _picture.make(pixels);
  _glow.make(_glowPixels);
  _halfBlurred.make(_glowPixels);
}

// The bright parts, coarse and blurred in both directions.
void PostProcessor::makeGlow() {
  int target = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
  glViewport(0, 0, _glowPixels.x, _glowPixels.y);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _glow.framebuffer);
  drawWhole(_brightParts, _picture.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _halfBlurred.framebuffer);
  glProgramUniform2f(_blur, 0, 1.0f / static_cast<float>(_glowPixels.x), 0);
  drawWhole(_blur, _glow.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _glow.framebuffer);
  glProgramUniform2f(_blur, 0, 0, 1.0f / static_cast<float>(_glowPixels.y));
  drawWhole(_blur, _halfBlurred.texture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<unsigned>(target));
  glViewport(0, 0, _pixels.x, _pixels.y);
}

void PostProcessor::process(const PostProcessingProfile& profile, glm::ivec2 pixels) {
  prepare(pixels);
  glBindVertexArray(_layout);
  glDisable(GL_BLEND);
  glCopyTextureSubImage2D(_picture.texture, 0, 0, 0, 0, 0, pixels.x, pixels.y);

  const float bloom = strengthOf(profile.bloom);
  if (bloom > 0) makeGlow();
  const PostProcessingProfile::ColorGrading& grading = profile.colorGrading;
  const Vec3& blue = grading.blueOutput;
  glProgramUniform1f(_finish, 0, strengthOf(profile.vignette));
  glProgramUniform1f(_finish, 1, bloom);
  glProgramUniform1f(_finish, 2, strengthOf(profile.chromaticAberration));
  glProgramUniform4f(_finish, 3, std::exp2(grading.postExposure), grading.saturation,
                     grading.contrast, grading.isEnabled ? 1 : 0);
  glProgramUniform3f(_finish, 4, blue.r, blue.g, blue.b);
  glBindTextureUnit(1, _glow.texture);
  drawWhole(_finish, _picture.texture);
}

}  // namespace engine
