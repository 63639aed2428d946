/*
 * Moves scenery with tweens, routines and a step per frame, using random values for variety. The
 * lava hands out slots from a queue and takes each back when its animation completes. The lotus
 * restarts from its original position whenever it is shown, and a cloud picks its shape, direction
 * and height once, on creation. The plant and the axe just play particle effects on request.
 */
#include "older/motion/backgrounds.h"

#include "engine/base/random.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/sprite_renderer.h"

namespace plum {

REGISTER_COMPONENT(Older::csEffLava);
REGISTER_COMPONENT(Older::csEffPlant);
REGISTER_COMPONENT(Older::csLotusAnim);
REGISTER_COMPONENT(Older::Cloud);
REGISTER_COMPONENT(Older::Background);
REGISTER_COMPONENT(AxeEffect);
REGISTER_COMPONENT(VibAni);
REGISTER_COMPONENT(ColliderFix);

namespace Older {

namespace {

constexpr float kBlobStartScale = 0.1f;

constexpr float kCloudStep = 0.2f;
constexpr float kCloudDistance = 700;
/// A cloud that drifts to the left starts this far to the right.
constexpr float kCloudHeadStart = 300;
constexpr int kLowestCloud = 200;
constexpr int kHighestCloud = 299;
/// The puff that each of the four shapes of cloud leaves out; the first has all three.
constexpr std::array kMissingPuff{-1, 1, 0, 2};
constexpr int kPuffCount = 3;

} // namespace

void csEffLava::OnShow() {
    // A blob that is still on its way would free its slot a second time.
    KillTweens(this);

    m_availableIndexs.clear();
    for (int slot = 0; slot < std::ssize(LavaBubbles); ++slot) {
        m_availableIndexs.push_back(slot);
        // LavaUps needs at least as many entries as LavaBubbles, or at() throws.
        LavaUps.at(slot)->SetActive(false);
        LavaBubbles[slot]->SetActive(false);
    }
    StartRoutine(Spawn());
}

Routine csEffLava::Spawn() {
    while (true) {
        // With all slots in use, spawning pauses until a sequence completes. The slot that has
        // been free longest comes first.
        co_await Until([this] { return !m_availableIndexs.empty(); });

        const int slot = m_availableIndexs.front();
        m_availableIndexs.pop_front();
        Animate(slot);
        // Spaces out the blobs even when slots are free: with 0.2 they start at 0, 0.2 and 0.4
        // seconds.
        co_await Seconds(minDelay);
    }
}

// A blob that swells for 1 second is followed by a burst of 0.5, so its slot is free again after
// 1.5 seconds.
void csEffLava::Animate(int slot) {
    const float seconds = LooksRandom().Range(minTime, maxTime);
    const float size = LooksRandom().Range(minSize, maxSize);
    const Ref<SceneObject> blob = LavaUps[slot];
    const Ref<SceneObject> bubble = LavaBubbles[slot];
    const Ref<Graphic> bubblePicture = bubble->GetComponent<Graphic>();

    blob->SetScale(kBlobStartScale);
    blob->SetActive(true);
    bubble->SetActive(false);
    bubble->SetScale(size);
    // The previous burst faded the picture to 0.
    bubblePicture->color.a = 1;

    Sequence(this)
        .Append(TweenScale(blob, size, seconds).SetEase(Ease::Linear))
        .AppendCallback([blob, bubble] {
            blob->SetActive(false);
            bubble->SetActive(true);
        })
        .Append(TweenAlpha(bubblePicture, 0, seconds / 2).SetEase(Ease::Linear))
        .Join(TweenScale(bubble, size * bubbleScale, seconds / 2).SetEase(Ease::OutQuad))
        .OnComplete([this, slot] { m_availableIndexs.push_back(slot); });
}

void csEffPlant::OnStart() {
    // Found once at the start, so playEff relies on this having run.
    ps_eff = Owner()->GetComponentInChildren<ParticleSystem>();
}

void csEffPlant::playEff() {
    ps_eff->Play();
}

void csLotusAnim::OnCreate() {
    // Kept so that OnShow can undo whatever offset an interrupted sway left behind.
    defaultLocalPosition = Owner()->position;
}

void csLotusAnim::OnShow() {
    myRoutine.Stop();
    Owner()->position = defaultLocalPosition;
    myRoutine = StartRoutine(Sway());
}

Routine csLotusAnim::Sway() {
    SceneObject* lotus = Owner();
    // Stopping the routine does not cover a sequence already handed to the tweens, which would go
    // on moving the lotus.
    KillTweens(lotus);

    while (true) {
        const float seconds = LooksRandom().Range(minTime, maxTime);
        const float side = LooksRandom().Chance(0.5f) ? -1 : 1;
        const float range = side * LooksRandom().Range(minMoveRange, maxMoveRange);
        // Read anew each round, so a sway is centred where the last one ended: from 0 with a range
        // of 5 it goes to 5, then to -5, and the next swings about -5.
        const float middle = lotus->position.x;

        Sequence(lotus)
            .Append(TweenLocalMoveX(lotus, middle + range, seconds).SetEase(Ease::InOutQuad))
            .Append(TweenLocalMoveX(lotus, middle - range, seconds).SetEase(Ease::InOutQuad));
        // Two moves of equal length must finish before the position is read again; the rest on top
        // varies around delay.
        co_await Seconds(2 * seconds + LooksRandom().Range(0.5f * delay, 1.5f * delay));
    }
}

void Cloud::OnCreate() {
    const int missing = LooksRandom().Pick(kMissingPuff);
    for (int puff = 0; puff < std::ssize(cloudlist); ++puff) {
        // A missing puff of -1 matches no index, so all three show. Entries after the third are
        // always hidden.
        cloudlist[puff]->SetActive(puff < kPuffCount && puff != missing);
    }

    dir = LooksRandom().Range(0, 2);
    nowpos = 0;
    despos = kCloudDistance;
    movegab = dir == 0 ? -kCloudStep : kCloudStep;

    // The upper bound is excluded, hence the + 1.
    const int height = LooksRandom().Range(kLowestCloud, kHighestCloud + 1);
    // Added to the position the cloud was placed at, so the height is relative to that.
    Owner()->position += Vec3(dir == 0 ? kCloudHeadStart : 0, height, 0);
    startpos = Owner()->position;
}

void Cloud::OnUpdate() {
    // The distance counts up in either direction while movegab carries the sign. At 0.2 a frame,
    // 700 units take about 3500 frames, and a cloud drifting left ends about 400 left of its
    // placed position.
    if (nowpos < despos) {
        nowpos += kCloudStep;
        Owner()->position.x += movegab;
    }
}

} // namespace Older

void AxeEffect::PlayParticle() {
    PlayParticles(axeParticle);
}

} // namespace plum
