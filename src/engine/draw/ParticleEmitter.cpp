/*
 * Throws particles into one list, moves them each frame and draws them from there. The burst and
 * the stream both go through add(), which settles all that is random about a particle and carries
 * it into the world at once. onFrame() then ages, moves and removes, and draw() only reads. play()
 * and stop() reach the running emitters among the object's children too, while clear() and burst()
 * touch this one alone.
 */
#include "engine/draw/ParticleEmitter.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/Finish.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"

namespace engine {
namespace {

const Registered<ParticleEmitter> registered{"ParticleEmitter"};

float between(const Vec2& ends) { return services().random.range(ends.x, ends.y); }

template <class T>
const T* anyOf(const std::vector<T>& list) {
  // An empty list gives null: add() has ruled that out for pictures, and falls back to a default
  // Color for colours.
  if (list.empty()) return nullptr;
  return &list[services().random.range(0, static_cast<int>(list.size()))];
}

// One after the other, evenly over the life.
Color mixed(const std::vector<Color>& colors, float part) {
  if (colors.empty()) return {};
  // With three colours and part 0.75 the place is 1.5: halfway from the second to the third.
  const float place = part * static_cast<float>(colors.size() - 1);
  // At part 1 the place is the last index itself; there both colours are the last one, and nothing
  // is read past the end.
  const std::size_t first = std::min(static_cast<std::size_t>(place), colors.size() - 1);
  const Color& a = colors[first];
  const Color& b = colors[std::min(first + 1, colors.size() - 1)];
  const float t = place - static_cast<float>(first);
  return {glm::mix(a.r, b.r, t), glm::mix(a.g, b.g, t), glm::mix(a.b, b.b, t),
          glm::mix(a.a, b.a, t)};
}

}  // namespace

void ParticleEmitter::describe(Describe<ParticleEmitter>& type) {
  type.base<Drawable>()
      .required("pictures", &ParticleEmitter::_pictures)
      .field("colors", &ParticleEmitter::_colors)
      .field("colorsOverLife", &ParticleEmitter::_colorsOverLife)
      .field("burst", &ParticleEmitter::_burst)
      .field("most", &ParticleEmitter::_most)
      .field("rate", &ParticleEmitter::_rate)
      .field("duration", &ParticleEmitter::_duration)
      .field("playsOnStart", &ParticleEmitter::_playsOnStart)
      .field("destroysWhenDone", &ParticleEmitter::_destroysWhenDone)
      .field("area", &ParticleEmitter::_area)
      .field("direction", &ParticleEmitter::_direction)
      .field("force", &ParticleEmitter::_force)
      .field("life", &ParticleEmitter::_life)
      .field("size", &ParticleEmitter::_size)
      .field("angle", &ParticleEmitter::_angle)
      .field("spin", &ParticleEmitter::_spin)
      .field("tumbling", &ParticleEmitter::_tumbling)
      .field("pull", &ParticleEmitter::_pull)
      .field("drag", &ParticleEmitter::_drag)
      .field("sizeOverLife", &ParticleEmitter::_sizeOverLife)
      .field("shines", &ParticleEmitter::_shines)
      .field("alphaOverLife", &ParticleEmitter::_alphaOverLife)
      .field("speed", &ParticleEmitter::_speed)
      .method("play", &ParticleEmitter::play)
      .method("stop", &ParticleEmitter::stop)
      .method("clear", &ParticleEmitter::clear)
      .method("burst", &ParticleEmitter::burst);
}

template <class Action>
void ParticleEmitter::forEachPart(Action action) {
  for (ParticleEmitter* part : object().getAllInChildren<ParticleEmitter>()) {
    // A part that isn't running neither starts with the effect nor holds up its end.
    if (part->isRunning()) action(*part);
  }
}

void ParticleEmitter::onEnabled() {
  if (_playsOnStart) begin();
}

void ParticleEmitter::begin() {
  burst(_burst);
  _isStreaming = _rate > 0;
  // A replay gets its full duration and no fraction of a particle from before. What still flies
  // stays, and counts towards the limit.
  _streamed = _due = 0;
  // Without this an emitter that waits for play() would count as done in its first frame.
  _hasPlayed = true;
}

void ParticleEmitter::play() {
  forEachPart([](ParticleEmitter& part) { part.begin(); });
}

void ParticleEmitter::stop() {
  forEachPart([](ParticleEmitter& part) { part._isStreaming = false; });
}

void ParticleEmitter::clear() {
  _isStreaming = false;
  _particles.clear();
}

void ParticleEmitter::burst(int count) {
  for (int i = 0; i < count; ++i) add();
}

void ParticleEmitter::add() {
  // What is over the limit is dropped, not put off: the stream has no memory of it.
  const bool isFull = _most > 0 && std::ssize(_particles) >= _most;
  if (_pictures.empty() || isFull) return;
  const Mat4& matrix = object().worldMatrix();
  // The length of the object's x axis alone sets the size, so uneven stretching doesn't distort
  // the pictures.
  const float scale = glm::length(Vec3(matrix[0]));
  const float angle = glm::radians(between(_direction));
  const Vec2 half = _area / 2.0f;
  const Vec2 from(between({-half.x, half.x}), between({-half.y, half.y}));
  const Vec2 movement = Vec2(std::cos(angle), std::sin(angle)) * between(_force);
  const Vec3 place(matrix * Vec4(from, 0, 1));
  const Color* color = anyOf(_colors);
  // With 1 as its last number the place is shifted by the object's position; with 0 the movement
  // is only turned and scaled. The random tumble at the end keeps papers from turning in step.
  _particles.push_back({*anyOf(_pictures), color ? *color : Color{}, Vec2(place),
                        Vec2(matrix * Vec4(movement, 0, 0)), place.z, between(_angle),
                        between(_spin), between(_size) * scale, 0, between(_life),
                        between({0, 1})});
}

void ParticleEmitter::onFrame(float time) {
  // Scaled first, so that speed acts on stream, ageing, movement and drag alike.
  time *= _speed;
  if (_isStreaming) {
    _streamed += time;
    // The fraction is carried over: at rate 30 and 0.05 seconds 1.5 are due, one is thrown and 0.5
    // waits; the next frame throws two.
    for (_due += _rate * time; _due >= 1; --_due) add();
    if (_duration > 0 && _streamed >= _duration) _isStreaming = false;
  }
  // Exponential, so that two half steps slow a particle as much as one whole step. Drag 1 leaves
  // about 37 percent after a second.
  const float kept = std::exp(-_drag * time);
  for (Particle& particle : _particles) {
    particle.age += time;
    particle.movement = (particle.movement + _pull * time) * kept;
    particle.place += particle.movement * time;
    particle.angle += particle.spin * time;
    particle.tumble += _tumbling * time;
  }
  // Whatever is left has an age below its life, which keeps the part in draw() under 1.
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
  if (_destroysWhenDone && _hasPlayed && !isPlaying()) endWithAllParts();
}

void ParticleEmitter::endWithAllParts() {
  bool isOver = true;
  // One part that still plays is enough to put off the end; the question is asked again next
  // frame.
  forEachPart([&](const ParticleEmitter& part) { isOver &= !part.isPlaying(); });
  if (isOver) object().destroy();
}

void ParticleEmitter::draw(Painter& painter) const {
  Finish finish;
  finish.shines = _shines;
  painter.setFinish(finish);
  for (const Particle& particle : _particles) {
    const float part = particle.age / particle.life;
    float size = particle.size;
    if (!_sizeOverLife.keys().empty()) size *= _sizeOverLife.at(part);
    Color color = particle.color * mixed(_colorsOverLife, part);
    if (!_alphaOverLife.keys().empty()) color.a *= _alphaOverLife.at(part);
    Vec2 half = particle.picture->size() / 2.0f;
    // Tumble counts whole turns: at 0.25 the height is zero and the paper is seen edge-on, at 0.5
    // it is negative and the picture stands upside down.
    if (_tumbling > 0) half.y *= std::cos(2 * glm::pi<float>() * particle.tumble);

    Mat4 place = glm::mat4_cast(turned(particle.angle));
    place[0] *= size;
    place[1] *= size;
    place[3] = Vec4(particle.place, particle.depth, 1);
    particle.picture->draw(painter, place, {-half, half}, color);
  }
  // The finish belongs to the painter and would stay on for whatever is drawn next.
  painter.setFinish({});
}

}  // namespace engine
