#pragma once

#include "engine/graphics/sprite_renderer.h"

#include <span>

namespace plum {

/// The picture of a piece or a tile, with all the life in it: breathing, squashing, spinning, frame strips.
///
/// Its pose is worked out from the clock when it is drawn and never written to its object. So it costs
/// nothing in a run without pictures, and never gets in the way of the tweens that move the piece.
class PieceSprite : public SpriteRenderer {
public:
    void Draw(Painter& painter) override;

    /// From the space it is drawn in to its object's.
    Affine Pose() const;

    /// Ends all that was started.
    void Calm();
    /// Wobbles as if it had bumped into something on the side `towards`; 0.2 is a hard landing.
    void Squash(float strength, Vec2 towards = {0, -1});
    /// Swells and trembles more and more.
    void Strain(float seconds);
    /// Reaches `factor` times its `spin` after that long.
    void SpinUp(float factor, float seconds);
    /// Shows frames in place of its picture, backwards at a negative rate. They start again every `every`
    /// seconds unless that is 0, and must outlive their use.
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
    /// It joins in the wave that crosses the board now and then, and is rattled by blasts.
    bool loose = false;
    /// World units to one unit of its picture, on a board that is drawn larger. The wave is timed by it.
    float worldUnit = 1;
    /// A pulsing light behind it, and its width.
    Sprite aura;
    float auraSize = 1.2f;
    Color auraColor = kWhite;

    FIELDS_EXTENDING(PieceSprite, SpriteRenderer, breath, bob, sway, period, spin, loose, worldUnit, aura,
                     auraSize);

private:
    /// Something that began at a time and goes on for a while.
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

    /// Where in its breath it is at time 0, so that neighbours differ.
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
