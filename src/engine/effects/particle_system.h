#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

#include <optional>
#include <span>
#include <vector>

namespace plum {

/// A range for random numbers. In data: `[min, max]`, or one number.
struct FloatRange {
    FloatRange(float value = 0) : min(value), max(value) {}

    FloatRange(float from, float to) : min(from), max(to) {}

    /// Uses `LooksRandom`.
    float Pick() const;

    float min = 0;
    float max = 0;
};

template <>
struct Codec<FloatRange> {
    static void Read(FloatRange& value, const Json& json, ReadContext& context);
};

/// Where particles are born. `Picture` is the outline of `shapeSprite`.
NAMED_ENUM(EmitShape, Box, Circle, Ring, Picture);

struct Particle {
    /// In the world if the system has `worldSpace`, else in the system's own space.
    Vec2 position{0};
    Vec2 velocity{0};
    float remainingLifetime = 0;
    float startLifetime = 0;
    float size = 0;
    float rotation = 0;
    float spin = 0;
    Color color = kWhite;
    int frame = 0;
    /// A random number from 0 to 1 that never changes for this particle.
    float seed = 0;

    /// From 0 at birth to 1.
    float Age() const { return 1 - remainingLifetime / startLifetime; }
};

/// Emits small pictures: sparks, shards, smoke, confetti. Lengths are in its object's units, angles in
/// degrees counter-clockwise from the object's x axis, and `color` tints all particles.
///
/// Particles are simulated only when they are drawn or read, so they cost nothing in a headless run;
/// durations and `IsPlaying` are still correct. Hiding the system clears it.
class ParticleSystem : public Graphic {
public:
    void Draw(Painter& painter) override;

    /// Starts emitting again; existing particles stay.
    void Play();
    /// Stops emitting; existing particles stay.
    void Stop();
    /// Ends the emission and removes all particles.
    void Clear();
    /// Emits this many particles at once.
    void Emit(int count);

    bool IsEmitting() const;
    /// True while it emits or any particle may still be alive.
    bool IsPlaying() const;

    /// From `Play` until the last particle of one pass is gone.
    float TotalDuration() const { return delay + duration + lifetime.max; }

    /// The living particles, to read and to change.
    std::span<Particle> Particles();

    /// Without any picture a particle is a square of plain colour.
    Sprite sprite;
    /// In place of `sprite`: each particle takes one at random, or with `animate` runs through them all.
    std::vector<Sprite> frames;
    bool animate = false;
    /// Limits the choice among `frames`; a count of 0 means up to the last.
    int firstFrame = 0;
    int frameCount = 0;

    /// Plays whenever it is shown.
    bool autoplay = true;
    bool loop = false;
    float delay = 0;
    /// Seconds of emission.
    float duration = 0.1f;
    /// Particles at the start of each pass.
    int burst = 0;
    /// Particles a second.
    float rate = 0;
    int maxParticles = 300;

    EmitShape shape = EmitShape::Box;
    /// Width and height of the shape; for a picture its world size if left at 0.
    Vec2 area{0};
    Sprite shapeSprite;
    /// Particles stay where they are when the object moves on.
    bool worldSpace = false;

    FloatRange lifetime = 1;
    FloatRange speed = 0;
    float direction = 90;
    /// The angle of the cone around `direction`.
    float spread = 360;
    /// Flies away from the shape's middle, in place of `direction`.
    bool outwards = false;
    /// Pulls down the screen, however the object is turned.
    float gravity = 0;
    /// Air resistance: at 1, a particle loses about two thirds of its speed in a second.
    float drag = 0;

    /// The width; by default the picture's own in world units.
    std::optional<FloatRange> size;
    FloatRange rotation = 0;
    FloatRange spin = 0;
    /// The picture's x axis points where it flies.
    bool alignToMotion = false;
    /// Flips a second around its own axis, like falling paper.
    float flutter = 0;
    /// Each particle takes one at random.
    std::vector<Color> colors;
    /// The tint it has reached when it dies.
    std::optional<Color> endColor;
    std::optional<Curve> sizeOverLife;
    /// By default it fades during its last third.
    std::optional<Curve> alphaOverLife;

    FIELDS_EXTENDING(ParticleSystem, Graphic, sprite, frames, animate, firstFrame, frameCount, autoplay, loop,
                     delay, duration, burst, rate, maxParticles, shape, area, shapeSprite, worldSpace,
                     lifetime, speed, direction, spread, outwards, gravity, drag, size, rotation, spin,
                     alignToMotion, flutter, colors, endColor, sizeOverLife, alphaOverLife);

private:
    /// One period of emission, in scaled game time.
    struct Run {
        double start = 0;
        double end = 0;
        /// How many bursts and single particles have been emitted so far.
        int64_t bursts = 0;
        int64_t singles = 0;
    };

    void OnShow() override;
    void OnHide() override;

    void CatchUp();
    /// How many particles of a run have become due since the last call.
    int TakeDue(Run& run, double time) const;
    void Spawn(int count, const Affine& toWorld);
    void Move(float seconds, const Affine& toWorld);
    Vec2 PickBirthplace() const;
    std::span<const Sprite> Pictures() const;

    std::vector<Particle> particles;
    std::vector<Run> runs;
    double simulatedTime = 0;
    double lastEmitTime = -1e9;
    /// Where the object stood at `simulatedTime`, once that is known.
    std::optional<Vec2> simulatedOrigin;
};

/// These act on every system on and under an object.
void PlayParticles(const SceneObject* root);
void StopParticles(const SceneObject* root);
/// Clears, then plays.
void RestartParticles(const SceneObject* root);
/// The longest `TotalDuration`.
float ParticlesDuration(const SceneObject* root);

} // namespace plum
