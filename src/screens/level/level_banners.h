#pragma once

// The banners at the start and the end of a level. Both close by themselves.

#include "boards/level_flow.h"
#include "engine/tween/ease.h"
#include "ui/popup/popup_base.h"

namespace plum {

class CollectBlockView;
class TextEffectLevelComplete;

/// The goal banner: it drops in, stays a moment and lifts out, and then raises `PostAnimateHideEvent`.
class PopupGameMessageStart : public PopupBase {
public:
    void MissioninfoSetting(const std::vector<GoalPicture>& goals);
    void Show() override;
    void Close(bool forceDestroying) override;

private:
    float delayTime = 2;
    float dropTime = 0.5f;
    float idleTime = 1.5f;
    float liftTime = 0.5f;
    Curve dropCurve;
    Curve liftCurve;
    Ref<SceneObject> bgTransform;
    Ref<SceneObject> targetTransform;
    Ref<CollectBlockView> GoalSample;
    Ref<SceneObject> GoalGroupTransform;

    FIELDS_EXTENDING(PopupGameMessageStart, PopupBase, delayTime, dropTime, idleTime, liftTime, dropCurve,
                     liftCurve, bgTransform, targetTransform, GoalSample, GoalGroupTransform);

    Vec2 sourcePos{0};
};

/// Celebrates the last goal. Its `AcceptEvent` starts bonus time.
class PopupGameComplete : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

private:
    Routine Celebrate();

    Ref<TextEffectLevelComplete> levelCompleteEffect;

    FIELDS_EXTENDING(PopupGameComplete, PopupBase, levelCompleteEffect);
};

} // namespace plum
