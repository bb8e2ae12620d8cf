/*
 * Simulates small particles and draws them as textured quads. Play sets the state, and Move then
 * advances the particles, removes those whose life is over and, while playing, works out which
 * span of time has passed so that Emit can add what was due in it. Particles are kept in the
 * object's own space when they follow it and in world space otherwise; Add and Draw must agree on
 * that. Draw gathers corners in a shared buffer, and Flush hands them on whenever the texture
 * changes or the buffer is full.
 */
#include "Engine/Animation/ParticleSystem.h"

#include "Engine/Animation/Drawing.h"
#include "Engine/Core/Log.h"

namespace Engine {

REGISTER_CLASS(ParticleSystem);

namespace {

constexpr float LongestStep = 1;  // after a pause of the whole game, or at an absurd speed

// The value at a share of a particle's life, from values that lie evenly over it.
template <class T>
T Over(const std::vector<T>& values, float ratio, T other) {
    if (values.empty()) return other;
    float place = ratio * static_cast<float>(values.size() - 1);
    // With three values a ratio of 0.25 gives place 0.5, halfway between the first and the second.
    // At a ratio of 1 both indices are the last one, so nothing is read past the end.
    auto from = std::min(static_cast<size_t>(place), values.size() - 1), to = std::min(from + 1, values.size() - 1);
    return Lerp(values[from], values[to], place - static_cast<float>(from));
}

}  // namespace

template <class Do>
void ParticleSystem::ForAll(bool withChildren, Do act) {
    if (!withChildren) return act(*this);
    for (Handle<ParticleSystem> system : GetObject().GetAllInChildren<ParticleSystem>(true))
        if (system) act(*system);
}

void ParticleSystem::Play(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) {
        // A fresh start resets clock, debt and random numbers. After a pause they are kept, so it
        // goes on where it was.
        if (system._state == State::Stopped) {
            system._time = 0;
            system._owed = 0;
            system._lastPlace = system.GetObject().Position().XY();
            system._random.Seed(system.Seed != 0 ? static_cast<uint64_t>(system.Seed) : Random::SeedFromClock());
            system._particles.reserve(static_cast<size_t>(std::clamp(system.Most, 0, 10000)));
        }
        system._state = State::Playing;
    });
}

void ParticleSystem::Pause(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) {
        // A stopped system stays stopped: were it paused here, the particles still in the air
        // would freeze.
        if (system.IsPlaying()) system._state = State::Paused;
    });
}

void ParticleSystem::Stop(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) { system._state = State::Stopped; });
}

void ParticleSystem::Clear(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) { system._particles.clear(); });
}

void ParticleSystem::SetDuration(float seconds) {
    if (IsPlaying())
        Log::Warn("The particles of " + Name() + " must be stopped before their duration changes", "Animation");
    else
        Duration = seconds;
}

void ParticleSystem::SetStartColor(Color color) {
    Tint = color.WithAlpha(Tint.A);
}

void ParticleSystem::OnEnable() {
    StartMoving();
    _particles.clear();
    _state = State::Stopped;
    // Without children, as those start by their own OnEnable, if they are meant to.
    if (PlayOnStart) Play(false);
}

void ParticleSystem::OnDisable() {
    StopMoving();
    _particles.clear();
    _state = State::Stopped;
}

void ParticleSystem::Move(float seconds) {
    if (_state == State::Paused) return;
    float step = std::clamp(seconds * SimulationSpeed, 0.0f, LongestStep);
    // A power of the step, so that the loss doesn't depend on the frame rate: with a Drag of 0.25,
    // two half seconds keep 0.866 each, together 0.75.
    float kept = std::pow(Clamp01(1 - Drag), step);
    for (Particle& particle : _particles) {
        particle.Age += step;
        particle.Velocity = particle.Velocity * kept;
        particle.Velocity.Y -= Gravity * step;
        particle.Position += particle.Velocity * step;
        particle.Turn += particle.Spin * step;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Life; });
    // Comes after the movement, so that particles in the air live on when the system has been
    // stopped.
    if (_state != State::Playing) return;

    // Negative while the delay lasts. With a Delay of 0.5, a time of 0.4 and a step of 0.2 it runs
    // from -0.1 to 0.1, and the part after 0 counts.
    float from = _time - Delay, to = from + step;
    _time += step;
    float length = std::max(Duration, 0.001f);
    if (to > 0) {
        if (Loop) {
            // Through the end of a round and into the next one.
            float begin = std::fmod(std::max(from, 0.0f), length), left = to - std::max(from, 0.0f);
            // A length of 1, a start at 0.9 and a step of 0.3 give Emit(0.9, 1) and then Emit(0,
            // 0.2). The limit of 100 rounds bounds the work when the duration is tiny.
            for (int rounds = 0; left > 0 && rounds < 100; ++rounds) {
                float part = std::min(left, length - begin);
                Emit(begin, begin + part);
                left -= part;
                begin = 0;
            }
        } else if (from < length) {
            Emit(std::max(from, 0.0f), std::min(to, length));
        }
    }
    if (RatePerUnit > 0) {
        // Spreads the particles over the way since the last ones: 0.5 units at 4 a unit give two,
        // one here and one halfway back.
        Vec2 place = GetObject().Position().XY(), way = place - _lastPlace;
        auto count = static_cast<int>(std::min(way.Length() * RatePerUnit, 1000.0f));
        for (int i = 0; i < count; ++i) Add(0, way * (-static_cast<float>(i) / static_cast<float>(count)));
        // Moves on only when something came out, so that slow movement adds up over several frames
        // until it is enough for one.
        if (count > 0) _lastPlace = place;
    }
    // Waits for the last particle, so a system that plays once counts as playing until its air is
    // empty.
    if (!Loop && to >= length && _particles.empty()) _state = State::Stopped;
}

// Adds what falls due from "from" up to, but not including, "to". Spans that meet therefore don't
// fire a burst twice.
void ParticleSystem::Emit(float from, float to) {
    for (const ParticleBurst& burst : Bursts) {
        for (int i = 0; i < burst.Count && burst.Time >= from && burst.Time < to; ++i) Add(to - burst.Time);
    }
    // Carries fractions over: a Rate of 10 and steps of 0.016 owe 0.16 each time, so the seventh
    // step reaches 1.12 and lets one out.
    _owed += std::max(Rate, 0.0f) * (to - from);
    while (_owed >= 1) {
        _owed -= 1;
        // What is left over tells how long ago this one was due: 0.12 at a Rate of 10 is 0.012
        // seconds. Without this, particles of a long step would come out in clumps.
        Add(std::min(_owed / Rate, to - from));
        // A full system forgets its debt, or it would pour out the backlog as soon as there was
        // room.
        if (Count() >= Most) _owed = 0;
    }
}

// Makes one particle that is already "age" seconds old. The random numbers are drawn in a fixed
// order, so moving these lines changes the picture that a given seed makes.
void ParticleSystem::Add(float age, Vec2 behind) {
    if (Count() >= Most) return;
    auto between = [this](Vec2 range) { return _random.Range(range.X, range.Y); };
    Particle particle;
    Vec2 place{between({-1, 1}), between({-1, 1})};
    if (Round) {
        // The root spreads points evenly over the disc; the plain ratio would crowd them in the
        // middle.
        float angle = between({0, 2 * Pi}), out = std::sqrt(_random.Ratio());
        place = {std::cos(angle) * out, std::sin(angle) * out};
    }
    particle.Position = place * Area / 2;
    float direction = Radians(Direction + between({-Spread / 2, Spread / 2}));
    Vec2 way{std::cos(direction), std::sin(direction)};
    // In the exact middle there is no way outwards, so the direction from the fan stays.
    if (Outwards && particle.Position != Vec2{}) way = particle.Position.Normalized();
    particle.Velocity = way * between(Speed);
    // Kept above 0 because Draw divides by it.
    particle.Life = std::max(between(Life), 0.01f);
    particle.Size = between(Size);
    particle.Turn = between(Turn);
    particle.Spin = between(Spin);
    if (!Sprites.empty()) particle.Picture = static_cast<uint16_t>(_random.Range(0, static_cast<int>(Sprites.size())));
    if (!Tints.empty()) particle.Tint = _random.Pick(Tints);
    if (!Follow) {
        const Affine& world = GetObject().World();
        particle.Position = world * particle.Position + behind;
        particle.Velocity = world.Direction(particle.Velocity);
        // The root of the area's growth: an object scaled by 2 both ways has a determinant of 4
        // and doubles the size.
        particle.Size *= std::sqrt(std::abs(world.Determinant()));
    }
    // Catches up in a straight line; drag and gravity begin with the next Move.
    particle.Position += particle.Velocity * age;
    particle.Age = age;
    if (age < particle.Life) _particles.push_back(particle);
}

// Draws the gathered quads with one texture and empties the buffer for the next batch. Does
// nothing when there are none.
void ParticleSystem::Flush(DrawList& list, const Affine& place, const Texture* texture) {
    if (_vertices.empty()) return;
    size_t quads = _vertices.size() / 4;
    // The index pattern is the same for any quads, so the list just grows and is reused. The
    // second quad starts at 6 / 6 * 4 = 4.
    while (_indices.size() < quads * 6) {
        auto first = static_cast<uint16_t>(_indices.size() / 6 * 4);
        for (int corner : {0, 1, 2, 0, 2, 3}) _indices.push_back(static_cast<uint16_t>(first + corner));
    }
    list.Triangles(texture, MaterialFor(Additive ? AdditiveMaterial() : Material::Default()), place, _vertices,
                   std::span(_indices).first(quads * 6));
    _vertices.clear();
}

void ParticleSystem::Draw(DrawList& list, const Affine& place, Color tint) {
    if (_particles.empty()) return;
    // Particles that don't follow are in world space, so the object's own transform is taken out
    // again before the place is applied.
    Affine from = Follow ? place : place * GetObject().World().Inverse();
    std::shared_ptr<Sprite> look = Sprites.empty() ? SpriteOf(Look) : nullptr;
    const Texture* texture = nullptr;
    // Checked before a quad is added, so a batch ends at 60004 corners at the latest, within what
    // 16-bit indices reach.
    constexpr size_t MostVertices = 60000;
    for (const Particle& particle : _particles) {
        const Sprite* sprite =
            look ? look.get() : Sprites[std::min<size_t>(particle.Picture, Sprites.size() - 1)].get();
        if (!sprite) continue;
        if (sprite->Picture.get() != texture || _vertices.size() > MostVertices) {
            Flush(list, from, texture);
            texture = sprite->Picture.get();
        }
        float ratio = particle.Age / particle.Life;
        float size = particle.Size * Over(Sizes, ratio, 1.0f);
        Vec2 picture = sprite->Region.Size();
        // The longer side gets the full size and the shape is kept: 64 by 32 at size 0.2 has
        // halves of 0.1 and 0.05. The 1 avoids dividing by 0 for an empty region.
        Vec2 half = picture * (size / 2 / std::max({picture.X, picture.Y, 1.0f}));
        float turn = particle.Turn;
        if (Stretch > 0) {
            float speed = particle.Velocity.Length();
            // At speed 4 and a Stretch of 0.1 it gets 0.4 units longer. Its long axis then follows
            // the flight instead of its own turn.
            half.X += speed * Stretch / 2;
            if (speed > 0) turn = Degrees(std::atan2(particle.Velocity.Y, particle.Velocity.X));
        }
        Affine at = Affine::From(particle.Position, turn, {1, 1});
        uint32_t color = (Over(Colors, ratio, White) * particle.Tint * tint).Packed();
        Rect uv = sprite->Uv();
        // Clockwise from the top left, the order that the indices in Flush expect. The picture's y
        // runs down while the particle's runs up, so the upper corners take uv.Y.
        _vertices.push_back({at * Vec2{-half.X, half.Y}, {uv.X, uv.Y}, color});
        _vertices.push_back({at * Vec2{half.X, half.Y}, {uv.Right(), uv.Y}, color});
        _vertices.push_back({at * Vec2{half.X, -half.Y}, {uv.Right(), uv.Bottom()}, color});
        _vertices.push_back({at * Vec2{-half.X, -half.Y}, {uv.X, uv.Bottom()}, color});
    }
    // The last batch has no change of texture after it to send it off.
    Flush(list, from, texture);
}

}  // namespace Engine
