/*
 * Animates line blasts with the parts of one pooled object: beams that stretch and fade, pairs of
 * shots that fly apart, and a charge that swells before a big shot. `OnShow` hides the parts, and
 * each effect switches on those it needs. Tweens are owned by this component so that the next use
 * can stop them. Only `Fire` and `LineShotBigEffect` book the return to the pool; a charge alone
 * does not.
 */
#include "match3/pieces/effects/line_effect.h"

#include "engine/base/random.h"
#include "engine/graphics/sprite_renderer.h"
#include "match3/engine/level_view.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/object_pool.h"

namespace plum {

REGISTER_COMPONENT(LineEffect);

namespace {

constexpr float kBeamDepth = -1.5f;
constexpr float kChargeDepth = -2.5f;

/// One of the two ways along each `LineType`, in cells.
constexpr std::array<Vec2, 4> kWayOf{{{-1, 0}, {0, 1}, {-1, 1}, {1, 1}}};
/// Where the arms of the charge open to.
constexpr std::array<Vec2, 4> kArmPlaces{{{-0.38f, 0}, {0.38f, 0}, {0, 0.38f}, {0, -0.38f}}};

/// The first of the two shots that fly along a line; the two lines of a pair never share one.
size_t FirstShotOf(LineType line) {
    // Shots 0 and 1 serve `LineX` and `CrossLT`, shots 2 and 3 the other two lines, so both
    // diagonals can fly at once.
    return line == LineType::LineX || line == LineType::CrossLT ? 0 : 2;
}

} // namespace

void LineEffect::OnShow() {
    // A beam's tween may still be running from the last use.
    KillTweens(this);
    // The pool may hand the object back with parts still switched on from a use that was cut
    // short.
    for (SceneObject* part : Owner()->Children()) {
        part->SetActive(false);
    }
}

void LineEffect::Place(Vec3 position, float depth) {
    Owner()->SetWorldPosition(Vec3(position.x, position.y, depth));
}

void LineEffect::LineXEffect(Vec3 position, ColorType color) {
    Fire(position, color, {LineType::LineX}, false);
}

void LineEffect::LineYEffect(Vec3 position, ColorType color) {
    Fire(position, color, {LineType::LineY}, false);
}

void LineEffect::LineCEffect(Vec3 position, ColorType color, bool bonus) {
    Fire(position, color, {LineType::CrossLT, LineType::CrossRT}, bonus);
}

void LineEffect::Fire(Vec3 position, ColorType color, std::initializer_list<LineType> lines, bool bonus) {
    constexpr float kDiagonal = 1.4f;
    constexpr float kShotStart = 0.15f;

    // The colour is settled once, before the loop, so the flash, the beams and both lines match
    // even when it was picked at random.
    if (!IsRealColor(color)) {
        color = static_cast<ColorType>(LooksRandom().Range(1, MatchDefine::MaxColor + 1));
    }
    Place(position, kBeamDepth);
    Level().effects->GenBoosterEffect(position, color);

    for (const LineType line : lines) {
        const auto index = static_cast<size_t>(line);
        // A diagonal step is about 1.4 times as long as a straight one. The shots need no such
        // factor, because the diagonal entries of `kWayOf` are already that long.
        const float stretch = line >= LineType::CrossLT ? kDiagonal : 1;
        beams[index]->sprite = m_ListLineSpr.At(IndexOf(color));
        ShowBeam(beams[index], stretch * (bonus ? scale_y_bonus : scale_y),
                 bonus ? scale_time_bonus : scale_time);

        for (const size_t end : {0, 1}) {
            // The second shot of the pair flies the opposite way. `CrossRT`, for example, sends
            // shot 2 along (1, 1) and shot 3 along (-1, -1).
            Launch(shots[FirstShotOf(line) + end], end == 0 ? kWayOf[index] : -kWayOf[index], kShotStart,
                   bonus ? shotmove_small : shotmove, bonus ? shottime_small : shottime);
        }
    }
    // Beam and shot times come from the fields and have to fit into this second, or they are cut
    // off.
    Level().pool->RestoreAfter(Owner(), 1);
}

void LineEffect::ShowBeam(SpriteRenderer* beam, float length, float seconds) {
    SceneObject* object = beam->Owner();
    object->SetActive(true);

    // The beam grows with its shots, and then gets thinner as it fades.
    const auto show = [=](float progress) {
        // Halfway through, `fading` is 0.5, which gives a width of 0.6 and an alpha of 0.5.
        const float fading = InverseLerp(0.25f, 0.75f, progress);
        object->scale = Vec2(1 - 0.8f * fading, Lerp(1.0f, length, ApplyEase(Ease::OutCubic, progress)));
        beam->color = kWhite.WithAlpha(1 - fading);
    };
    // Sets the first look at once, so the beam does not appear with the scale and alpha of its
    // last use.
    show(0);
    // The tween stays linear because `show` eases the length itself; a second ease would also
    // shift the fade.
    TweenValue(this, 0, 1, seconds, show).SetEase(Ease::Linear);
}

void LineEffect::Launch(SceneObject* shot, Vec2 direction, float from, float to, float seconds) {
    shot->SetLocalPosition(direction * from);
    // The picture points up: a shot along (0, 1) has an angle of 90 and gets a rotation of 0.
    shot->rotation = AngleOf(direction) - 90;
    shot->SetActive(true);
    // The owner is this component and not the shot, so `KillTweens` in `OnShow` reaches this tween
    // as well.
    TweenLocalMove(shot, direction * to, seconds).SetEase(Ease::Linear).SetOwner(this).OnComplete([shot] {
        shot->SetActive(false);
    });
}

// Inserting each tween at 0 makes the arms move together, so the result lasts 0.2 seconds for any
// `count` above 0. A `count` of 2 moves only the left and right arms.
Tween LineEffect::ScaleArms(int count, float length, Ease ease) {
    const Tween together = Sequence(this);
    for (int arm = 0; arm < count; ++arm) {
        together.Insert(0, TweenScale(arms[arm], Vec2(length, 1), 0.2f).SetEase(ease));
    }
    return together;
}

void LineEffect::CombineBrust_Sprite1(Vec3 position, bool cross) {
    Place(position, kChargeDepth);
    m_bigLineShot->SetScale(0);
    m_bigLineShot->SetActive(true);
    m_bigShotPosition->rotation = cross ? 45 : 0;

    // The core swells for 0.25 seconds, then the arms open until 0.5. With the pauses, the pull of
    // the arms and the final shrinking, the charge lasts 1.65 seconds.
    const Tween charge = Sequence(this).Append(TweenScale(m_bigLineShot, 2.1f, 0.25f).SetEase(Ease::OutBack));
    for (size_t arm = 0; arm < arms.size(); ++arm) {
        // Each arm starts from the centre again, since an earlier charge leaves it at its opened
        // place.
        arms[arm]->SetLocalPosition(Vec2(0));
        charge.Insert(0.25f, TweenLocalMove(arms[arm], kArmPlaces[arm], 0.25f).SetEase(Ease::OutBack));
    }
    charge.AppendCallback([] { PlayLevelSound(LevelClip::BigShotWindUp); })
        .AppendInterval(0.3f)
        .Append(ScaleArms(4, 0.5f, kDefaultEase))
        .Append(ScaleArms(4, 1, Ease::OutBack))
        .AppendInterval(0.3f)
        .Append(TweenScale(m_bigLineShot, 0, 0.15f))
        .OnComplete([this] { m_bigLineShot->SetActive(false); });
}

void LineEffect::CombineBrust_Sprite2(Vec3 position, bool cross) {
    Place(position, kChargeDepth);
    // Both targets are a quarter turn on from the angles 0 and 45 that `CombineBrust_Sprite1`
    // sets. The joined moves draw the first two arms in while the core grows, and the sequence
    // lasts 2.4 seconds.
    Sequence(this)
        .AppendInterval(0.2f)
        .Append(TweenRotate(m_bigShotPosition, cross ? 135 : 90, 0.5f).SetEase(Ease::OutCubic))
        .AppendCallback([] { PlayLevelSound(LevelClip::BigShotWindUp); })
        .AppendInterval(0.3f)
        .Append(ScaleArms(2, 0.5f, kDefaultEase))
        .Append(ScaleArms(2, 1, Ease::OutBack))
        .AppendInterval(0.5f)
        .Append(TweenScale(m_bigLineShot, 3, 0.35f))
        .Join(TweenLocalMoveX(arms[0], 0, 0.35f))
        .Join(TweenLocalMoveX(arms[1], 0, 0.35f))
        .Append(TweenScale(m_bigLineShot, 0, 0.15f))
        .OnComplete([this] { m_bigLineShot->SetActive(false); });
}

// `color` is used directly as an index, so it has to be a real colour; `Fire` picks one at random
// instead.
void LineEffect::LineShotBigEffect(Vec3 position, ColorType color, LineType line) {
    const Vec2 way = kWayOf[static_cast<size_t>(line)];

    Place(position, kChargeDepth);
    for (const size_t end : {0, 1}) {
        SpriteRenderer* shot = bigShots[FirstShotOf(line) + end];
        shot->sprite = m_ListLineShotSpr.At(IndexOf(color));
        // The start is negated: with a gap of 1, the shot that flies up begins at (0, -1) and
        // crosses the centre on its way.
        Launch(shot->Owner(), end == 0 ? way : -way, -shotBig_gap, shotmove, shottime);
    }
    Level().pool->RestoreAfter(Owner(), 3);
}

} // namespace plum
