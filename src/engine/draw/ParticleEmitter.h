#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

class Picture;

// Throws many small pictures: sparks, paper scraps, smoke. Once thrown they go their own way,
// whatever its object does. Emitters below one another are the parts of one effect: they play, stop
// and end together.
class ParticleEmitter final : public Drawable {
 public:
  static void describe(Describe<ParticleEmitter>&);

  void play();  // throws the burst and begins the stream
  void stop();  // ends the stream; what flies goes on
  void clear();
  void burst(int count);
  bool isPlaying() const { return _isStreaming || !_particles.empty(); }
  float duration() const { return _duration; }

  void draw(Painter& painter) const override;
  Rect bounds() const override { return {}; }  // the pointer passes through

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override { clear(); }

 private:
  struct Particle {
    const Picture* picture;
    Color color;
    Vec2 place, movement;
    float depth;
    float angle, spin;
    float size;
    float age, life;
    float tumble;  // where it is in its turning over
  };
  template <class Action>
  void forEachPart(Action action);
  void begin();
  void endWithAllParts();
  void add();

  // Authored; of two numbers each particle gets one in between
  std::vector<const Picture*> _pictures;
  std::vector<Color> _colors;
  std::vector<Color> _colorsOverLife;  // one after the other, on top of its own
  int _burst = 0;
  int _most = 0;        // that fly at a time; 0: any number
  float _rate = 0;      // of the stream, particles a second
  float _duration = 0;  // of the stream; 0: until it is stopped
  bool _playsOnStart = true;
  bool _destroysWhenDone = false;  // its object, once all parts have played
  Vec2 _area{0};                   // they start inside this rectangle
  Vec2 _direction{0, 360};         // degrees, counter-clockwise from the right
  Vec2 _force{10, 20};             // units a second
  Vec2 _life{0.6f, 1.2f};
  Vec2 _size{1, 1};
  Vec2 _angle{0, 360};       // degrees, at the start
  Vec2 _spin{0, 0};          // degrees a second
  float _tumbling = 0;       // how often a second paper turns over
  bool _shines = false;      // see Finish
  Vec2 _pull{0, -40};        // gravity and wind
  float _drag = 0;           // the share of its speed that is lost in a second, roughly
  KeyedCurve _sizeOverLife;  // both from 0 to 1; without keys it stays
  KeyedCurve _alphaOverLife;
  float _speed = 1;

  // Running
  std::vector<Particle> _particles;
  bool _isStreaming = false;
  bool _hasPlayed = false;
  float _streamed = 0;  // seconds
  float _due = 0;       // particles of the stream
};

}  // namespace engine
