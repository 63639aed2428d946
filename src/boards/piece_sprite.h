#pragma once

#include "engine/graphics/sprite_renderer.h"

#include <span>

namespace plum {

/// The picture of a piece or a tile, with its animations: breathing, squashing, spinning, frame strips.
///
/// The pose is computed from the clock at draw time and never written to the object. So it costs nothing in a
/// headless run, and does not interfere with the tweens that move the piece.
class PieceSprite : public SpriteRenderer {
public:
    void Draw(Painter& painter) override;

    /// The animation's current transform, relative to the object.
    Affine Pose() const;

    /// Stops all animations that were started by the calls below.
    void Calm();
    /// Wobbles as if it had bumped into something on the side `towards`; 0.2 is a hard landing.
    void Squash(float strength, Vec2 towards = {0, -1});
    /// Swells and trembles more and more.
    void Strain(float seconds);
    /// Speeds up to `factor` times `spin` over `seconds`.
    void SpinUp(float factor, float seconds);
    /// Plays `frames` in place of its picture; a negative rate plays backwards. It repeats every `every`
    /// seconds, or never if that is 0. The frames are not copied: keep them alive.
    void PlayStrip(std::span<const Sprite> frames, float rate, float every = 0);

    /// How far the scale swings each way; opposite signs squash and stretch.
    Vec2 breath{0};
    float bob = 0;
    /// Degrees each way.
    float sway = 0;
    /// Seconds for one breath.
    float period = 2;
    /// Degrees a second, counter-clockwise.
    float spin = 0;
    /// It moves with the wave that crosses the board now and then, and is shaken by explosions.
    bool loose = false;
    /// World units for one unit of its picture, for a board that is drawn larger. Used to time the wave.
    float worldUnit = 1;
    /// A pulsing light behind it, and its width.
    Sprite aura;
    float auraSize = 1.2f;
    Color auraColor = kWhite;

    FIELDS_EXTENDING(PieceSprite, SpriteRenderer, breath, bob, sway, period, spin, loose, worldUnit, aura,
                     auraSize);

private:
    /// A timer for one animation: its start and its length.
    struct Spell {
        void Begin(float length);
        float Age() const;

        bool IsOn() const { return Age() < seconds; }

        float Progress() const { return seconds > 0 ? Clamp01(Age() / seconds) : 1; }

        double start = 0;
        float seconds = 0;
    };

    float BreathAngle() const;
    float WaveHeight() const;
    Sprite CurrentFrame() const;

    /// The phase of its breathing at time 0, so that neighbours do not move in step.
    float phase = 0;

    Spell squash;
    float squashStrength = 0;
    Vec2 squashSide{0, -1};
    Spell strain;

    Spell spinRamp;
    float spinFactor = 1;
    float spinAngle = 0;
    double spinTime = 0;

    Spell stripPass;
    std::span<const Sprite> strip;
    float stripRate = 0;
    float stripEvery = 0;
};

} // namespace plum
