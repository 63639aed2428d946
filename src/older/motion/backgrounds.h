#pragma once

// Scenery that moves by itself.

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <deque>
#include <vector>

namespace plum {

class ParticleSystem;
class SpriteRenderer;

namespace Older {

/// Bubbling lava. In each slot a blob swells, and then bursts as a bubble that grows and fades.
class csEffLava : public Component {
public:
    /// Between two new blobs.
    float minDelay = 0.2f;
    /// The range of a blob's final scale.
    float minSize = 1;
    float maxSize = 1;
    float bubbleScale = 1;
    /// The range of the seconds that a blob takes to swell.
    float minTime = 1;
    float maxTime = 1;
    std::vector<Ref<SceneObject>> LavaUps;
    std::vector<Ref<SceneObject>> LavaBubbles;

    FIELDS(csEffLava, minDelay, minSize, maxSize, bubbleScale, minTime, maxTime, LavaUps, LavaBubbles);

private:
    void OnShow() override;

    void OnHide() override { StopAllRoutines(); }

    Routine Spawn();
    void Animate(int slot);

    std::deque<int> m_availableIndexs;
};

/// `playEff` plays the first particle system below it.
class csEffPlant : public Component {
public:
    void playEff();

    HANDLERS(playEff);

private:
    void OnStart() override;

    Ref<ParticleSystem> ps_eff;
};

/// Sways from side to side, by a new distance and at a new speed each time.
class csLotusAnim : public Component {
public:
    /// The mean rest between two sways.
    float delay = 0;
    float minMoveRange = 0;
    float maxMoveRange = 0;
    float minTime = 1;
    float maxTime = 1;

    FIELDS(csLotusAnim, delay, minMoveRange, maxMoveRange, minTime, maxTime);

private:
    void OnCreate() override;
    void OnShow() override;

    Routine Sway();

    RoutineHandle myRoutine;
    Vec3 defaultLocalPosition{0};
};

/// Two or three puffs that drift 700 units to one side, once.
class Cloud : public Component {
public:
    std::vector<Ref<SceneObject>> cloudlist;
    /// 0 drifts to the left, 1 to the right.
    int dir = 0;
    Vec3 startpos{0};
    /// How far it has come, and how far it goes.
    float nowpos = 0;
    float despos = 0;
    /// Its step in each frame.
    float movegab = 0.2f;

    FIELDS(Cloud, cloudlist);

private:
    void OnCreate() override;
    void OnUpdate() override;
};

/// Holds pictures, and does nothing with them.
class Background : public Component {
    std::vector<Sprite> m_ListBG;
    Ref<SpriteRenderer> m_Renderer;

    FIELDS(Background, m_ListBG, m_Renderer);
};

} // namespace Older

/// `PlayParticle` plays all particle systems of one object.
class AxeEffect : public Component {
public:
    void PlayParticle();

private:
    Ref<SceneObject> axeParticle;

    FIELDS(AxeEffect, axeParticle);
    HANDLERS(PlayParticle);
};

class VibAni : public Component {};

class ColliderFix : public Component {};

} // namespace plum
