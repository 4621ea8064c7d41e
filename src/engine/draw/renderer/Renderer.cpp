#include "engine/draw/renderer/Renderer.h"

#include <cairo.h>
#include <epoxy/gl.h>

#include <cstddef>

#include "engine/data/Content.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DebugLines.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/PostProcessing.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/draw/pictures/PictureMaker.h"
#include "engine/draw/renderer/Shaders.h"
#include "engine/draw/renderer/SoftwareRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/ScenesMade.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

// `place` isn't `noperspective`, though nothing here has any: where a picture reaches far out of
// the view, the software renderer then cuts it wrongly. Nor is `tint` `flat`: the software renderer
// would no longer draw upright pictures as rectangles, which takes less work.
constexpr const char* vertexShader = R"(#version 330 core
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 source;
layout(location = 2) in vec4 color;
uniform sampler2D atlas;
out vec2 place;
out vec4 tint;
void main() {
  gl_Position = vec4(position, 0, 1);
  place = source / textureSize(atlas, 0);
  tint = color;
}
)";

// `min` changes nothing. Without it the software renderer may take a shortcut that it has for
// shaders which only multiply, and get the colours wrong.
constexpr const char* fragmentShader = R"(#version 330 core
uniform sampler2D atlas;
in vec2 place;
in vec4 tint;
out vec4 color;
void main() { color = min(texture(atlas, place) * tint, 1); }
)";

constexpr const char* finishingShader = R"(#version 330 core
uniform sampler2D atlas;
uniform vec4 replacement;  // its alpha is how much of it there is
uniform float desaturation;
uniform bool isShape;
in vec2 place;
in vec4 tint;
out vec4 color;
void main() {
  vec4 texel = texture(atlas, place);
  // Two shapes lie on each other wherever a rim ends. Together they are as soft as one picture.
  color = (isShape ? vec4(1 - sqrt(1 - texel.a)) : texel) * tint;
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), desaturation);
  color.rgb = mix(color.rgb, replacement.rgb * color.a, replacement.a);
}
)";

// The atlas may get one row for so many pixels of the window. A whole scene with all that it may
// show fills up to twenty times the window, and each picture is there at smaller sizes, too.
constexpr int pixelsAnAtlasRow = 110;
constexpr int leastAtlasRows = 4096;  // sketches don't get smaller with the window

// The first frames come in quick succession: pictures that only later ones show are made after
// them.
constexpr int firstFrames = 3;
constexpr int sixteenthsForFirstFrames = 5;  // of the atlas

const PostProcessingProfile* changesAfter(const Camera& camera) {
  const auto* effects = camera.object().get<PostProcessing>();
  return effects && effects->isRunning() && effects->profile.changesAnything() ? &effects->profile
                                                                               : nullptr;
}

}  // namespace

Renderer::Renderer()
    : _program(makeProgram(vertexShader, fragmentShader)),
      _finishingProgram(makeProgram(vertexShader, finishingShader)) {
  noteSoftwareRenderer();
  _replacement = glGetUniformLocation(_finishingProgram, "replacement");
  _desaturation = glGetUniformLocation(_finishingProgram, "desaturation");
  _isShape = glGetUniformLocation(_finishingProgram, "isShape");
  glGenBuffers(1, &_vertices);
  glGenBuffers(1, &_corners);
  glGenVertexArrays(1, &_layout);
  glBindVertexArray(_layout);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _corners);
  glBindBuffer(GL_ARRAY_BUFFER, _vertices);
  using Vertex = QuadList::Vertex;
  const auto field = [](unsigned number, int count, unsigned type, std::size_t place) {
    glEnableVertexAttribArray(number);
    glVertexAttribPointer(number, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                          reinterpret_cast<const void*>(place));
  };
  field(0, 2, GL_FLOAT, offsetof(Vertex, position));
  field(1, 2, GL_FLOAT, offsetof(Vertex, source));
  field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
}

Renderer::~Renderer() {
  glDeleteVertexArrays(1, &_layout);
  glDeleteBuffers(1, &_vertices);
  glDeleteBuffers(1, &_corners);
  glDeleteProgram(_program);
  glDeleteProgram(_finishingProgram);
}

void Renderer::draw(Engine& engine, glm::ivec2 pixels, Quality quality) {
  if (pixels.x < 1 || pixels.y < 1) return;  // the window is minimised
  if (pixels.y > _atlasFor.y * 5 / 4) {
    _atlas.begin(std::max(pixels.x * pixels.y / pixelsAnAtlasRow, leastAtlasRows),
                 _frames < firstFrames ? sixteenthsForFirstFrames : Atlas::usualSixteenths);
    _atlasFor = pixels;
  }
  if (_frames++ == firstFrames) {
    for (const Picture* picture : engine.content().all<Picture>()) picture->sketch();
  }
  _pixels = pixels;
  Picture::dropUnseen();

  // Scenes come behind a closed curtain, where a frame may take longer.
  const int scenes = engine.part<ScenesMade>().count;
  const bool isNewScene = std::exchange(_scenesSeen, scenes) != scenes;
  const bool mayTakeLonger = isNewScene && _frames > firstFrames;
  if (mayTakeLonger) _atlas.makeRoom();
  const bool isWhole = isNewScene || quality == Quality::Whole;
  _atlas.beginFrame(isWhole ? Atlas::Pace::AllAtOnce : Atlas::Pace::Steady);

  const std::uint64_t newest = DrawList::all().newest();
  if (newest > _prepared) {
    if (isWhole) collectWhole();  // what shows comes first
    drawUnseen();
    if (PictureMaker::get().finishAwaited()) drawUnseen();
    _prepared = newest;
  }
  collectWhole();
  upload();
  if (mayTakeLonger && _quads.quadCount() > 0 && !std::exchange(_hasRehearsed, true)) rehearse();
  submit();
}

// Pictures that can't wait are made all together, and then there is another try.
void Renderer::collectWhole() {
  constexpr int tries = 4;
  for (int i = 0; i < tries; ++i) {
    const std::uint32_t atlasAge = _atlas.age();
    collect();
    if (!PictureMaker::get().finishAwaited() && _atlas.age() == atlasAge) break;
  }
}

// What is new and doesn't show yet is made as well; it takes only the room that is left.
void Renderer::drawUnseen() {
  for (const Camera* camera : Camera::all()) {
    look(*camera);
    for (const DrawList::Entry& entry : DrawList::all().sorted()) {
      const Drawable& drawable = *entry.drawable;
      if (entry.age <= _prepared || entry.isUnlikely) continue;
      if (camera->sees(drawable.object())) drawable.draw(_quads);
    }
  }
}

void Renderer::look(const Camera& camera) {
  const auto height = static_cast<float>(_pixels.y);
  const float size = camera.size();
  _quads.look(camera.projection(), _pixels, height / (2 * size));
  const Vec2 fit = camera.fit();
  const float usual = fit.y > 0 ? std::max(fit.y, fit.x / camera.aspect()) / 2 : size;
  _atlas.setUsualDensity(height / (2 * usual));
}

void Renderer::collect() {
  _quads.clear();
  _looks.clear();
  const std::vector<DrawList::Entry>& drawables = DrawList::all().sorted();
  for (const Camera* camera : Camera::all()) {
    _looks.push_back({camera->background(), _quads.batches().size(), changesAfter(*camera)});
    look(*camera);
    const std::uint64_t layers = camera->layerBits();
    for (const DrawList::Entry& entry : drawables) {
      const Drawable& drawable = *entry.drawable;
      if (drawable.isRunning() && (drawable.object().layerBit() & layers)) drawable.draw(_quads);
    }
    if (camera != Camera::main()) continue;
    for (const DebugLine& line : debugLines()) {
      drawLine(_quads, Mat4(1), std::array{line.from, line.to}, 1.5f / _quads.pixelsPerUnit(),
               line.color);
    }
  }
}

void Renderer::use(const Finish& finish) const {
  glUseProgram(finish.isPlain() ? _program : _finishingProgram);
  if (finish.isPlain()) return;
  const Color& color = finish.replaceColor;
  glUniform4f(_replacement, color.r, color.g, color.b,
              std::clamp(finish.replacePercent, 0.0f, 1.0f));
  glUniform1f(_desaturation, std::clamp(finish.desaturation, 0.0f, 1.0f));
  glUniform1i(_isShape, finish.isShape);
}

void Renderer::clear(const Color& color) const {
  glClearColor(color.r, color.g, color.b, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::upload() {
  glBindVertexArray(_layout);
  const std::size_t quads = _quads.quadCount();
  if (quads > _cornersFor) {
    _cornersFor = quads * 2;
    std::vector<std::uint32_t> corners;
    corners.reserve(_cornersFor * 6);
    for (std::uint32_t i = 0; i < _cornersFor * 4; i += 4) {
      for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) corners.push_back(i + corner);
    }
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, corners.size() * sizeof(corners[0]), corners.data(),
                 GL_STATIC_DRAW);
  }
  glBindBuffer(GL_ARRAY_BUFFER, _vertices);
  glBufferData(GL_ARRAY_BUFFER, quads * 4 * sizeof(QuadList::Vertex), _quads.vertices().data(),
               GL_STREAM_DRAW);
}

void Renderer::submit() {
  glViewport(0, 0, _pixels.x, _pixels.y);
  if (_looks.empty() || !_looks.front().background) clear({0, 0, 0, 1});
  for (std::size_t i = 0; i < _looks.size(); ++i) {
    const Look& look = _looks[i];
    if (look.background) clear(*look.background);
    submit(look.firstBatch,
           i + 1 < _looks.size() ? _looks[i + 1].firstBatch : _quads.batches().size());
    if (look.effects) _postProcessor.process(*look.effects, _pixels);
  }
}

// Drivers finish a program when it first draws, and the game would stand still at the first hit.
// What is drawn here is cleared away at once.
void Renderer::rehearse() {
  constexpr glm::ivec2 corner(16);
  glViewport(0, 0, corner.x, corner.y);
  bindSheet();
  for (const Finish& finish : {Finish{}, Finish{.desaturation = 1}}) {
    use(finish);
    for (const auto blending : {glEnable, glDisable}) {
      blending(GL_BLEND);
      glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
    }
  }
  _postProcessor.rehearse(corner);

  // That was all there is to compile. What the driver keeps for more can go.
  if (epoxy_gl_version() >= 41 || epoxy_has_gl_extension("GL_ARB_ES2_compatibility")) {
    glReleaseShaderCompiler();
  }
}

void Renderer::bindSheet() const {
  glBindVertexArray(_layout);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _atlas.texture());
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Renderer::submit(std::size_t firstBatch, std::size_t endBatch) {
  bindSheet();
  const std::vector<QuadList::Batch>& batches = _quads.batches();
  for (std::size_t i = firstBatch; i < endBatch; ++i) {
    const std::size_t first = batches[i].firstQuad;
    const std::size_t end = i + 1 < batches.size() ? batches[i + 1].firstQuad : _quads.quadCount();
    if (i == firstBatch || batches[i].finish != batches[i - 1].finish) use(batches[i].finish);
    (batches[i].isOpaque ? glDisable : glEnable)(GL_BLEND);
    glDrawElements(GL_TRIANGLES, static_cast<int>(end - first) * 6, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * 6 * sizeof(std::uint32_t)));
  }
}

void Renderer::waitUntilDrawn() const { glFinish(); }

std::vector<std::uint8_t> Renderer::readPixels() const {
  std::vector<std::uint8_t> rgba(static_cast<std::size_t>(_pixels.x) * _pixels.y * 4);
  glReadPixels(0, 0, _pixels.x, _pixels.y, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
  return rgba;
}

void Renderer::savePicture(const std::filesystem::path& file) const {
  const std::vector<std::uint8_t> rgba = readPixels();
  const std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_RGB24, _pixels.x, _pixels.y), cairo_surface_destroy);
  std::uint8_t* out = cairo_image_surface_get_data(surface.get());
  const int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < _pixels.y; ++y) {
    const std::uint8_t* from = &rgba[static_cast<std::size_t>(_pixels.y - 1 - y) * _pixels.x * 4];
    auto* to = reinterpret_cast<std::uint32_t*>(out + static_cast<std::size_t>(y) * stride);
    for (int x = 0; x < _pixels.x; ++x, from += 4) to[x] = from[0] << 16 | from[1] << 8 | from[2];
  }
  cairo_surface_mark_dirty(surface.get());
  std::error_code none;  // if this fails, writing says so
  std::filesystem::create_directories(file.parent_path(), none);
  const cairo_status_t status = cairo_surface_write_to_png(surface.get(), file.c_str());
  if (status != CAIRO_STATUS_SUCCESS) {
    throw FileError("cannot write " + file.string() + ": " + cairo_status_to_string(status));
  }
}

}  // namespace engine
