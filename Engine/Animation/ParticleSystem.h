// Many small pictures that fly and fade: steam, sparks, confetti. It starts whenever its object becomes active, so
// turning the object off and on again restarts it. Where a field holds two numbers, each particle gets something in
// between; one number counts for both.
//
//     ParticleSystem Look=Star Rate=0 Life=0.5,0.9 Speed=2,4 Spread=360 Gravity=6 Size=0.2,0.35 Loop=no
//         Bursts Count=12
//         Colors #fff6a0 #ffb02e #ff5d2e00       # over a particle's life
#pragma once

#include <memory>
#include <vector>

#include "Engine/Animation/Animated.h"
#include "Engine/Core/Random.h"
#include "Engine/Stage/StageRenderer.h"

namespace Engine {

// Pictures for effects that bring none of their own.
ENUM(ParticleLook, Dot, Star, Spark, Ring, Heart, Bubble, Smoke, Paper)
std::shared_ptr<Sprite> SpriteOf(ParticleLook look);

struct ParticleBurst {
    float Time = 0;  // seconds into the duration
    int Count = 10;
    RECORD(ParticleBurst, Time, Count)
};

class ParticleSystem : public StageRenderer, private Animated {
public:
    // When particles come.
    float Duration = 1;  // seconds; SetDuration for those who want the rule kept that it can't change while playing
    bool Loop = true;
    float Delay = 0;        // seconds before the first one
    float Rate = 10;        // particles a second
    float RatePerUnit = 0;  // particles for each unit that the object moves: trails
    std::vector<ParticleBurst> Bursts;
    int Most = 200;  // alive at the same time
    int Seed = 0;    // 0: different each time; the same seed gives the same picture
    float SimulationSpeed = 1;
    bool PlayOnStart = true;

    // Where they begin and where they go. Degrees, 0 to the right, 90 up.
    Vec2 Area;           // of a box around the object …
    bool Round = false;  // … or of the ellipse in it
    Vec2 Speed{1, 1};    // units a second
    float Direction = 90;
    float Spread = 30;      // the whole fan; 360: all around
    bool Outwards = false;  // away from the middle of the area instead
    float Gravity = 0;      // units a second, each second, downwards
    float Drag = 0;         // the share of speed that is lost in a second
    bool Follow = true;     // they move with the object; else they stay where they came out

    // What they look like.
    ParticleLook Look = ParticleLook::Dot;
    std::vector<std::shared_ptr<Sprite>> Sprites;  // one of them for each particle, instead of the look
    bool Additive = false;                         // they add light
    Vec2 Life{1, 1};                               // seconds
    Vec2 Size{0.2f, 0.2f};                         // units
    Vec2 Turn;                                     // degrees at the start
    Vec2 Spin;                                     // degrees a second
    float Stretch = 0;                             // seconds of flight that a particle is long
    std::vector<Color> Tints;                      // one of them for each particle
    std::vector<Color> Colors;                     // over its life, evenly; the renderer's Tint lies over them
    std::vector<float> Sizes;                      // over its life, times its size

    // All of them reach the systems below the object too, unless told otherwise.
    void Play(bool withChildren = true);  // also goes on after a pause
    void Pause(bool withChildren = true);
    void Stop(bool withChildren = true);   // no new ones; those in the air live on
    void Clear(bool withChildren = true);  // removes those in the air

    bool IsPlaying() const { return _state == State::Playing; }
    bool IsPaused() const { return _state == State::Paused; }
    int Count() const { return static_cast<int>(_particles.size()); }
    bool IsAlive() const { return IsPlaying() || !_particles.empty(); }

    // Refused with a warning while it plays.
    void SetDuration(float seconds);
    void SetStartColor(Color color);  // keeps the alpha that it has

    void Draw(DrawList& list, const Affine& place, Color tint) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    enum class State { Stopped, Playing, Paused };
    struct Particle {
        Vec2 Position, Velocity;
        float Age = 0, Life = 1, Size = 1, Turn = 0, Spin = 0;
        uint16_t Picture = 0;
        Color Tint;
    };
    void Move(float seconds) override;
    void Emit(float from, float to);
    void Add(float age, Vec2 behind = {});
    void Flush(DrawList& list, const Affine& place, const Texture* texture);
    template <class Do>
    void ForAll(bool withChildren, Do act);

    State _state = State::Stopped;
    float _time = 0;  // since the start, with the delay
    float _owed = 0;  // a part of a particle that is still to come
    Vec2 _lastPlace;
    Random _random{0};
    std::vector<Particle> _particles;
    std::vector<Vertex> _vertices;
    std::vector<uint16_t> _indices;

    CLASS(ParticleSystem, StageRenderer, Duration, Loop, Delay, Rate, RatePerUnit, Bursts, Most, Seed, SimulationSpeed,
          PlayOnStart, Area, Round, Speed, Direction, Spread, Outwards, Gravity, Drag, Follow, Look, Sprites, Additive,
          Life, Size, Turn, Spin, Stretch, Tints, Colors, Sizes)
    OPERATIONS(ParticleSystem, PlayAll, StopAll)
    void PlayAll() { Play(); }  // for events that content wires up
    void StopAll() { Stop(); }
};

}  // namespace Engine
