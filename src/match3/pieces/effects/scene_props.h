#pragma once

// Small helpers that a designer puts on objects of the level scene. No rule calls them.

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

/// An object that can put itself back into the level's pool.
class BaseRestore : public Component {
public:
    void Restore();
    /// Replaces any time that was set before.
    void SetRestoreTime(float seconds);
};

/// Returns to the pool a while after it is shown.
class EffectRestore : public BaseRestore {
    void OnShow() override;

    float RestoreTime = 1;

    FIELDS(EffectRestore, RestoreTime);
};

/// Switches its objects on one after another when it is shown, and all off when it is hidden.
class ObjectControl : public Component {
    void OnCreate() override { OnHide(); }

    void OnShow() override;
    void OnHide() override;
    Routine Activate();

    std::vector<Ref<SceneObject>> m_ListObj;

    FIELDS(ObjectControl, m_ListObj);
};

/// Jitters for a moment whenever it is shown.
class Shake : public Component {
    void OnCreate() override;
    void OnShow() override;
    Routine Jitter(float power);

    Vec3 obj_pos{0};
};

/// Switches the animator beside it between its clips "scale" and "idle".
class ScaleAni : public Component {
public:
    void ScaleAnichk();
    void Scaleidlechk();

    HANDLERS(ScaleAnichk, Scaleidlechk);
};

struct FixObject {
    Ref<SceneObject> fixObject;
    float offset = 0;

    FIELDS(FixObject, fixObject, offset);
};

/// Moves the objects of `topObj` to depth 0, where the camera sees them. The other lists are not used.
class SpriteAutoFixScreenEdge : public Component {
public:
    void Execute();

private:
    float offset = 0;
    std::vector<FixObject> topObj;
    std::vector<FixObject> bottomObj;
    std::vector<FixObject> leftObj;
    std::vector<FixObject> rightObj;

    FIELDS(SpriteAutoFixScreenEdge, offset, topObj, bottomObj, leftObj, rightObj);
};

/// Draws the particles under it just above the group of widgets that it stands in.
class ParticleOnWidgetPanel : public Component {
    void OnStart() override;
};

} // namespace plum
