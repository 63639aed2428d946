#pragma once

#include "engine/graphics/sprite.h"
#include "map3/board/chips/chip.h"

namespace plum {

enum class SimpleChipSubType {
    None,
    Chameleon
};

/// A plain coloured chip. As a chameleon it changes its colour after every move.
class SimpleChip : public Chip {
public:
    SimpleChip() : Chip(ChipType::SimpleChip) {}

    void SetPowerupChameleon();
    /// Its step of the turn: a chameleon starts to change its colour, and counts that in the level.
    void DoDynamic();

    /// For the new chips of a digging level. There are no tokens to attach yet.
    void AttachOCCToken() {}

    void PlayIdleAnimation(IdleAnimationType type,
                           const std::shared_ptr<AnimationProperty>& property) override;

    SimpleChipSubType subType = SimpleChipSubType::None;
    /// Crushing it gives five moves.
    bool increaseMoveCount = false;
    float chameleonChangeDelay = 1;

private:
    void OnLoaded() override;
    void OnReturn() override;
    Routine DestroyChipFunction() override;
    Routine ChangeColor();

    Sprite plainSprite;
    Sprite chameleonSprite;

    FIELDS_EXTENDING(SimpleChip, Chip, increaseMoveCount, chameleonChangeDelay, chameleonSprite);
};

} // namespace plum
