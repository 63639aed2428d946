#pragma once

// The chips that matches of four and more leave behind.

#include "map3/board/chips/chip.h"

namespace plum {

/// A chip that sets something off when it is crushed. Its idle animation squashes its picture and restarts
/// its particles.
class SpecialChip : public Chip {
public:
    void PlayIdleAnimation(IdleAnimationType type,
                           const std::shared_ptr<AnimationProperty>& property) override;

protected:
    SpecialChip(ChipType type, IdleAnimationType idle) : Chip(type) { aniType = idle; }
};

/// The bomb of an L or a T. It hits 13 cells: its own, two in each straight direction and the four corners.
class SimpleBomb : public SpecialChip {
public:
    SimpleBomb() : SpecialChip(ChipType::SimpleBomb, IdleAnimationType::SimpleBomb) {}

    void ShowCreateEffect() override;
    /// The bomb returns to the pool before its blast, so only a routine of another object gets to the end.
    Routine DestroyChipFunction() override;
};

/// Clears its row or its column, from its own cell outwards.
class LineBomb : public SpecialChip {
public:
    void ShowCreateEffect() override;

protected:
    explicit LineBomb(ChipType type) : SpecialChip(type, IdleAnimationType::ColorHVBomb) {}

private:
    Routine DestroyChipFunction() override;
};

class ColorHBomb : public LineBomb {
public:
    ColorHBomb() : LineBomb(ChipType::HBomb) {}
};

class ColorVBomb : public LineBomb {
public:
    ColorVBomb() : LineBomb(ChipType::VBomb) {}
};

/// Clears the colour of whatever crushed it.
class RainbowBomb : public SpecialChip {
public:
    RainbowBomb() : SpecialChip(ChipType::RainbowBomb, IdleAnimationType::Rainbow) {}

    void ShowCreateEffect() override;

private:
    void TakeCrush(int fromCrushId, Side crushDir) override;
    void OnReturn() override;
};

/// Rolls across the board, and crushes what lies in its way.
class CandyChip : public SpecialChip {
public:
    CandyChip() : SpecialChip(ChipType::CandyChip, IdleAnimationType::SmallCandy) {}

    void ShowCreateEffect() override;
    /// Removes it at once.
    void CrushCandyChip();
    /// Puts a rolling candy in its place.
    void Roll(Side side);

private:
    void TakeCrush(int fromCrushId, Side crushDir) override;
};

} // namespace plum
