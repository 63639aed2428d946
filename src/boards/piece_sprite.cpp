#include "boards/piece_sprite.h"

#include "boards/decoration.h"
#include "engine/base/random.h"
#include "engine/graphics/label.h"
#include "engine/graphics/painter.h"

#include <cmath>

namespace plum {

namespace {

/// A text that moves with the picture it is written on.
class PieceLabel : public Label {
public:
    void Draw(Painter& painter) override {
        const SceneObject* face = Owner()->Parent();
        painter.SetSpace(face->LocalToWorld() * face->GetComponent<PieceSprite>()->Pose() *
                         Owner()->LocalToParent());
        Label::Draw(painter);
    }
};

} // namespace

REGISTER_COMPONENT(PieceSprite);
REGISTER_COMPONENT(PieceLabel);

void PieceSprite::Spell::Begin(float length) {
    start = GameClock().Time();
    seconds = length;
}

float PieceSprite::Spell::Age() const {
    return static_cast<float>(GameClock().Time() - start);
}

void PieceSprite::Calm() {
    phase = LooksRandom().Value();
    brightness = 1;
    squash = {};
    strain = {};
    strip = {};
    spinFactor = 1;
    spinAngle = 0;
    spinTime = GameClock().Time();
}

void PieceSprite::Squash(float strength, Vec2 towards) {
    squash.Begin(0.5f);
    squashStrength = strength;
    squashSide = towards;
}

void PieceSprite::Strain(float seconds) {
    strain.Begin(seconds);
}

void PieceSprite::SpinUp(float factor, float seconds) {
    spinRamp.Begin(seconds);
    spinFactor = factor;
}

void PieceSprite::PlayStrip(std::span<const Sprite> frames, float rate, float every) {
    stripPass.Begin(static_cast<float>(frames.size()) / std::abs(rate));
    strip = frames;
    stripRate = rate;
    stripEvery = every;
}

Sprite PieceSprite::CurrentFrame() const {
    if (strip.empty()) {
        return sprite;
    }

    const float age =
        stripEvery > 0 ? std::fmod(stripPass.Age() + phase * stripEvery, stripEvery) : stripPass.Age();
    const auto index = static_cast<size_t>(age * std::abs(stripRate));
    if (index >= strip.size()) {
        return sprite;
    }
    return strip[stripRate < 0 ? strip.size() - 1 - index : index];
}

float PieceSprite::BreathAngle() const {
    return 2 * kPi * (static_cast<float>(std::fmod(GameClock().Time() / period, 1.0)) + phase);
}

float PieceSprite::WaveHeight() const {
    constexpr double kEvery = 7;
    constexpr float kSecondsPerUnit = 0.09f;
    constexpr float kHopSeconds = 0.45f;

    const Vec3 place = Owner()->WorldPosition() / worldUnit;
    const double delay = (place.x - place.y) * kSecondsPerUnit;
    const auto age = static_cast<float>(std::fmod(GameClock().Time() + kEvery / 2 - delay, kEvery));
    return age < kHopSeconds ? 0.5f - 0.5f * std::cos(2 * kPi * age / kHopSeconds) : 0;
}

Affine PieceSprite::Pose() const {
    const float angle = BreathAngle();
    Vec2 scale = Vec2(1) + breath * std::sin(angle);
    Vec2 offset(0, bob * std::sin(angle));
    float degrees = sway * std::cos(angle) + spinAngle;

    if (loose) {
        const float hop = WaveHeight();
        scale += Vec2(0.02f, 0.07f) * hop;
        offset += Vec2(0, 0.035f * hop) + PieceShake();
    }
    if (squash.IsOn()) {
        // A damped spring, pressed against the side it bumped into.
        const float age = squash.Age();
        const float press = 1.6f * squashStrength * std::sin(22 * age) * std::exp(-8 * age);
        const Vec2 along = glm::abs(squashSide);
        scale += press * (0.8f * (Vec2(1) - along) - along);
        offset += squashSide * (0.34f * press);
    }
    if (strain.IsOn()) {
        scale *= 1 + 0.3f * strain.Progress();
        degrees += 9 * strain.Progress() * std::sin(65 * strain.Age());
    }
    return Affine::From(offset, degrees, scale);
}

void PieceSprite::Draw(Painter& painter) {
    if (spin != 0) {
        const auto passed = static_cast<float>(GameClock().Time() - spinTime);
        spinAngle =
            std::fmod(spinAngle + spin * Lerp(1.0f, spinFactor, spinRamp.Progress()) * passed, 360.0f);
        spinTime = GameClock().Time();
    }
    if (aura) {
        const float pulse = std::sin(BreathAngle());
        painter.DrawSprite(aura, Rect::Around(Vec2(0), Vec2(auraSize * (1 + 0.08f * pulse))), kWholePicture,
                           auraColor.WithAlpha(0.75f + 0.2f * pulse));
    }

    const Sprite frame = CurrentFrame();
    painter.SetSpace(painter.Space() * Pose());
    painter.DrawSprite(frame, size ? Rect::Around(Vec2(0), *size) : frame.WorldBounds());
}

} // namespace plum
