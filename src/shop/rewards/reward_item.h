#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"
#include "shop/rewards/rewards.h"

#include <functional>
#include <map>
#include <string>

namespace plum {

class Image;
class Label;
class ParticleSystem;

/// One reward on the reward screen. It is not a child of the popup, so it can keep flying after the popup has
/// closed. It destroys itself when it lands.
class RewardItemController : public Component {
public:
    virtual void SetCount(std::string count);
    void SetSprite(Sprite sprite);
    /// Hides everything but the picture.
    virtual void SetAsCollectedMode();

    /// Scales up from zero, while its picture jumps out of the world position `source`.
    void PopIn(Vec2 source, float magnification);
    virtual void CollectWithTarget(Vec3 targetPosition, float delay);
    /// Ends without a flight.
    void ShrinkAway();

    /// Runs once, when it has landed or shrunk away.
    std::function<void()> CompleteAction;
    RewardType type = RewardType::CurrencyCoin;

protected:
    void Complete(float secondsToLinger);

    /// Unused by the flight.
    Curve timeCurve;
    Ref<SceneObject> look;
    Ref<Image> spriteRenderer;
    Ref<Label> textMesh;
    Ref<SceneObject> glow;
    Ref<ParticleSystem> trail;
    Ref<ParticleSystem> impact;

    FIELDS(RewardItemController, timeCurve, look, spriteRenderer, textMesh, glow, trail, impact);
};

/// The item prefab of each kind of reward.
struct RewardItemTable {
    static constexpr auto kResource = "data/shop/reward_items";

    static const RewardItemTable& Instance();
    /// A new item with the kind's picture. A kind without a row is logged and gets a plain item.
    RewardItemController* Get(RewardType key) const;

    std::map<RewardType, std::string> data;

    FIELDS(RewardItemTable, data);
};

} // namespace plum
