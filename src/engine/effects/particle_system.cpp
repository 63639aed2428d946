/*
 * Emits, moves and draws small pictures, simulating them only on demand. Play and Stop edit the
 * emission periods in `runs`; Draw, Particles and Emit call CatchUp, which steps from
 * `simulatedTime` to now, moving what lives and spawning what TakeDue finds each run still owes.
 * IsEmitting and IsPlaying work from clock times alone, so they need no simulation.
 * `simulatedTime` and `simulatedOrigin` describe the moment the particle list stands at and must
 * change along with it.
 */
#include "engine/effects/particle_system.h"

#include "engine/base/random.h"
#include "engine/graphics/painter.h"
#include "engine/time/clock.h"

#include <array>
#include <cmath>
#include <limits>

namespace plum {
namespace {

constexpr double kEndless = std::numeric_limits<double>::infinity();
/// Keeps a moment that falls on a frame from being missed by a rounding error.
constexpr double kTimeTolerance = 1e-6;
constexpr float kDefaultFadeShare = 1.0f / 3;
constexpr float kPlainParticleSize = 0.1f;
constexpr int kTriesInsideOutline = 20;

// Measures the x axis only, so under an uneven scale the y scale has no effect on sizes or
// gravity.
float ScaleOf(const Affine& space) {
    return glm::length(space.xAxis);
}

} // namespace

REGISTER_COMPONENT(ParticleSystem);

float FloatRange::Pick() const {
    // Equal ends draw no random number.
    return min == max ? min : Lerp(min, max, LooksRandom().Value());
}

void Codec<FloatRange>::Read(FloatRange& value, const Json& json, ReadContext& context) {
    Vec2 ends(value.min, value.max);
    Codec<Vec2>::Read(ends, json, context);
    // Ends given in the wrong order are swapped: [3, 1] becomes 1 to 3.
    value = {std::min(ends.x, ends.y), std::max(ends.x, ends.y)};
}

void ParticleSystem::Play() {
    // Closes the previous run, so only the last one can still be open.
    Stop();
    const double now = GameClock().Time();
    std::erase_if(runs, [&](const Run& run) { return run.end + lifetime.max < now; });
    // With nothing left to simulate, time restarts here; otherwise the next CatchUp would step
    // through the idle gap and spread births between the old place and the new one.
    if (runs.empty() && particles.empty()) {
        simulatedTime = now;
        simulatedOrigin.reset();
    }
    runs.push_back({now + delay, loop ? kEndless : now + delay + duration});
}

void ParticleSystem::Stop() {
    if (runs.empty()) {
        return;
    }
    const double now = GameClock().Time();
    // Shortened but kept, since particles due before now may not have been spawned yet.
    runs.back().end = std::min(runs.back().end, now);
    // A run still in its delay has emitted nothing and is dropped whole.
    if (runs.back().start >= now) {
        runs.pop_back();
    }
}

void ParticleSystem::Clear() {
    runs.clear();
    particles.clear();
    lastEmitTime = -kEndless;
}

void ParticleSystem::Emit(int count) {
    // Brings the list up to now first, or the new particles would be moved through time before
    // their birth.
    CatchUp();
    Spawn(count, Owner()->LocalToWorld());
    lastEmitTime = GameClock().Time();
}

bool ParticleSystem::IsEmitting() const {
    // The delay counts as emitting, as only the end is compared.
    return !runs.empty() && GameClock().Time() < runs.back().end;
}

bool ParticleSystem::IsPlaying() const {
    const double lastBirth = runs.empty() ? lastEmitTime : std::max(lastEmitTime, runs.back().end);
    return GameClock().Time() < lastBirth + lifetime.max;
}

std::span<Particle> ParticleSystem::Particles() {
    CatchUp();
    return particles;
}

void ParticleSystem::OnShow() {
    if (autoplay) {
        Play();
    }
}

void ParticleSystem::OnHide() {
    Clear();
}

void ParticleSystem::CatchUp() {
    const double now = GameClock().Time();
    const Affine toWorld = Owner()->LocalToWorld();

    // Particles from more than one lifetime ago would be gone by now, so they are never created.
    const double horizon = now - lifetime.max - kTickSeconds;
    if (simulatedTime < horizon) {
        particles.clear();
        simulatedTime = horizon;
        simulatedOrigin.reset();
        for (Run& run : runs) {
            // The result is dropped on purpose: this marks the skipped particles as emitted, so
            // they do not all appear at once later.
            TakeDue(run, horizon);
        }
    }

    const double from = simulatedTime;
    const bool isIdle = runs.empty() && particles.empty();
    // At least one step unless idle, so that a burst due at this very moment shows on the first
    // draw.
    const int steps = isIdle ? 0 : std::max(1, static_cast<int>(std::lround((now - from) * kTicksPerSecond)));
    for (int step = 1; step <= steps; ++step) {
        const float share = static_cast<float>(step) / steps;
        Affine space = toWorld;
        // Spreads births along the path since the last simulation, so a moving emitter leaves an
        // even trail. Rotation and scale are the current ones throughout.
        space.origin = Lerp(simulatedOrigin.value_or(toWorld.origin), toWorld.origin, share);
        // Before Spawn, so that newborns do not age in the step that creates them.
        Move(static_cast<float>(now - from) / steps, space);
        for (Run& run : runs) {
            Spawn(TakeDue(run, from + (now - from) * step / steps), space);
        }
    }
    simulatedTime = now;
    simulatedOrigin = toWorld.origin;
}

int ParticleSystem::TakeDue(Run& run, double time) const {
    const double elapsed = std::min(time, run.end) - run.start + kTimeTolerance;
    if (elapsed < 0) {
        return 0;
    }

    // The first burst comes at the start and a loop adds one for each full pass: with duration 2,
    // 4.5 seconds make 3.
    const int64_t bursts = 1 + (loop && duration > 0 ? static_cast<int64_t>(elapsed / duration) : 0);
    const auto singles = static_cast<int64_t>(elapsed * rate);
    // Compares totals since the start with those stored last time, so fractions are not lost
    // between calls. At rate 10, 0.35 seconds make 3 singles; if 2 were counted before, 1 is due.
    const int64_t due =
        (bursts - std::exchange(run.bursts, bursts)) * burst + singles - std::exchange(run.singles, singles);
    return static_cast<int>(std::clamp<int64_t>(due, 0, maxParticles));
}

void ParticleSystem::Spawn(int count, const Affine& toWorld) {
    Random& random = LooksRandom();
    const std::span<const Sprite> pictures = Pictures();
    // Particles beyond the limit are dropped, not postponed, because TakeDue has already counted
    // them.
    for (; count > 0 && std::ssize(particles) < maxParticles; --count) {
        Particle& particle = particles.emplace_back();
        particle.position = PickBirthplace();
        // A particle born exactly in the middle has no way out and uses the cone instead.
        // Direction 90 with spread 60 gives headings from 60 to 120.
        const bool hasWayOut = outwards && particle.position != Vec2(0);
        const float heading =
            hasWayOut ? AngleOf(particle.position) : direction + spread * (random.Value() - 0.5f);
        particle.velocity = Rotated({speed.Pick(), 0}, heading);
        // Age divides by this, so it must stay above 0.
        particle.startLifetime = particle.remainingLifetime = std::max(lifetime.Pick(), kTickSeconds);
        particle.rotation = rotation.Pick();
        particle.spin = spin.Pick();
        particle.color = colors.empty() ? kWhite : random.Pick(colors);
        // An index into Pictures, not into `frames`.
        particle.frame = animate ? 0 : random.Range(0, static_cast<int>(pictures.size()));
        particle.seed = random.Value();

        const Sprite picture = pictures[particle.frame];
        particle.size = size ? size->Pick() : picture ? picture.WorldSize().x : kPlainParticleSize;
        if (worldSpace) {
            particle.position = toWorld.Point(particle.position);
            particle.velocity = toWorld.Vector(particle.velocity);
            particle.size *= ScaleOf(toWorld);
        }
    }
}

void ParticleSystem::Move(float seconds, const Affine& toWorld) {
    // Gravity is in the object's units but points down the world, so it is scaled here and, for
    // local particles, turned back into their space.
    const Vec2 worldPull(0, -gravity * ScaleOf(toWorld));
    const Vec2 pull = worldSpace ? worldPull : toWorld.Inverse().Vector(worldPull);
    // The exponential makes the loss of speed independent of how many steps the time is cut into.
    const float keptSpeed = std::exp(-drag * seconds);
    for (Particle& particle : particles) {
        particle.remainingLifetime -= seconds;
        particle.velocity = particle.velocity * keptSpeed + pull * seconds;
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.remainingLifetime <= 0; });
}

Vec2 ParticleSystem::PickBirthplace() const {
    Random& random = LooksRandom();
    const auto inUnitSquare = [&] { return Vec2{random.Value(), random.Value()}; };
    switch (shape) {
    // Centred on the object: an area of 4 by 2 gives x from -2 to 2 and y from -1 to 1.
    case EmitShape::Box: return (inUnitSquare() - 0.5f) * area;
    case EmitShape::Circle: return random.InsideUnitCircle() * area * 0.5f;
    case EmitShape::Ring: return Rotated({0.5f, 0}, 360 * random.Value()) * area;
    case EmitShape::Picture: break;
    }

    Vec2 point = inUnitSquare();
    // Draws again until a point falls inside the outline; the twentieth is taken untested, which
    // bounds the loop for very thin shapes.
    for (int tries = 1; tries < kTriesInsideOutline && !PolygonContains(shapeSprite.Outline(), point);
         ++tries) {
        point = inUnitSquare();
    }
    return (point - shapeSprite.Pivot()) * (area == Vec2(0) ? shapeSprite.WorldSize() : area);
}

/// Never empty.
std::span<const Sprite> ParticleSystem::Pictures() const {
    if (frames.empty()) {
        return {&sprite, 1};
    }
    // With 8 frames, a `firstFrame` of 6 and a `frameCount` of 4, only the last two remain.
    const std::span rest =
        std::span(frames).subspan(std::clamp<ptrdiff_t>(firstFrame, 0, std::ssize(frames) - 1));
    return frameCount > 0 && frameCount < std::ssize(rest) ? rest.first(frameCount) : rest;
}

void ParticleSystem::Draw(Painter& painter) {
    if (!IsPlaying() && particles.empty()) {
        return;
    }
    CatchUp();
    if (worldSpace) {
        painter.SetSpace({});
    }

    const std::span<const Sprite> pictures = Pictures();
    for (const Particle& particle : particles) {
        const float age = Clamp01(particle.Age());
        const size_t frame = animate ? static_cast<size_t>(age * pictures.size()) : particle.frame;
        // At age 1 an animated index equals the count, so it is held at the last picture. This
        // also covers a choice of pictures that has shrunk since the birth.
        const Sprite picture = pictures[std::min(frame, pictures.size() - 1)];

        Color tint = endColor ? Lerp(particle.color, *endColor, age) : particle.color;
        // Full alpha until two thirds of the life; at age 0.8 the factor is 0.6.
        tint.a *= alphaOverLife ? alphaOverLife->Evaluate(age) : Clamp01((1 - age) / kDefaultFadeShare);

        Vec2 extent(particle.size * (sizeOverLife ? sizeOverLife->Evaluate(age) : 1));
        if (picture) {
            extent.y *= picture.Size().y / picture.Size().x;
        }
        if (flutter != 0) {
            // The cosine narrows the height to nothing and then mirrors it, which looks like a
            // turn; `seed` keeps particles out of step.
            extent.y *= std::cos(2 * kPi * (particle.seed + flutter * age * particle.startLifetime));
        }

        const float angle = particle.rotation + (alignToMotion ? AngleOf(particle.velocity) : 0);
        const Affine place = Affine::From(particle.position, angle, extent);
        const Vec2 pivot = picture.Pivot();
        const auto corner = [&](Vec2 uv) { return Vertex{place.Point(uv - pivot), uv, tint}; };
        painter.DrawPolygon(picture,
                            std::array{corner({0, 0}), corner({1, 0}), corner({1, 1}), corner({0, 1})});
    }
}

void PlayParticles(const SceneObject* root) {
    for (ParticleSystem* system : root->GetComponentsInChildren<ParticleSystem>()) {
        system->Play();
    }
}

void StopParticles(const SceneObject* root) {
    for (ParticleSystem* system : root->GetComponentsInChildren<ParticleSystem>()) {
        system->Stop();
    }
}

void RestartParticles(const SceneObject* root) {
    for (ParticleSystem* system : root->GetComponentsInChildren<ParticleSystem>()) {
        system->Clear();
        system->Play();
    }
}

float ParticlesDuration(const SceneObject* root) {
    float longest = 0;
    for (const ParticleSystem* system : root->GetComponentsInChildren<ParticleSystem>()) {
        longest = std::max(longest, system->TotalDuration());
    }
    // 0 when there are no systems; a looping one counts with a single pass.
    return longest;
}

} // namespace plum
