#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "events/track/track.h"
#include "shop/rewards/rewards.h"

#include <functional>
#include <string>

namespace plum {

class Button;
class Image;
class Label;
class ParticleSystem;

/// One prize card on a track: locked, ready or claimed. It can be pressed only while ready, and changes only
/// through `SetState`.
class PrizeButton : public Component {
public:
    void Init(Reward reward, std::string description, std::function<void()> onPressed);
    /// With `celebrate`, a card that was locked until now throws off its lock.
    void SetState(PrizeState newState, bool celebrate = false);

private:
    struct Look {
        Sprite card;
        /// Shown only in this state.
        Ref<SceneObject> mark;

        FIELDS(Look, card, mark);
    };

    void ThrowOffLock();

    Ref<Button> button;
    Ref<Image> card;
    Ref<Image> icon;
    Ref<Label> des;
    /// Rotates behind a prize that is ready.
    Ref<SceneObject> light;
    /// A second lock, for the unlock animation.
    Ref<Image> fallingLock;
    Ref<ParticleSystem> cheer;
    Look locked;
    Look ready;
    Look claimed;

    FIELDS(PrizeButton, button, card, icon, des, light, fallingLock, cheer, locked, ready, claimed);

    PrizeState state = PrizeState::Locked;
};

/// A milestone's number on the rail.
class LevelIndicator : public Component {
public:
    void SetNumber(int number);
    void SetReached(bool reached, bool celebrate = false);

private:
    Ref<Label> level;
    Ref<Image> icon;
    Sprite unlockedLevelBoard;
    Sprite lockedLevelBoard;

    FIELDS(LevelIndicator, level, icon, unlockedLevelBoard, lockedLevelBoard);
};

} // namespace plum
