#pragma once

// The chips that a level asks for by name.

#include "engine/graphics/sprite.h"
#include "map3/board/chips/chip.h"

#include <vector>

namespace plum {

class Label;

/// A piece that no crush destroys. It is collected when it gets to an exit cell.
class ExitChip : public Chip {
protected:
    explicit ExitChip(ChipType type) : Chip(type) { destroyable = false; }

    /// It is in an exit cell, and the level lets it go.
    virtual bool CanLeave() const;
    virtual Routine Leave() = 0;

private:
    void OnUpdate() override;
};

/// Flies to the goal panel once it has come to rest at an exit.
class BringDownChip : public ExitChip {
public:
    enum class BringDownSpriteType {
        Hat,
        Bag,
        Shoes
    };

    BringDownChip() : ExitChip(ChipType::BringDown) {}

    BringDownSpriteType spriteType = BringDownSpriteType::Hat;

private:
    bool CanLeave() const override;
    Routine Leave() override;
};

/// Is counted as soon as it dips into an exit cell.
class OreoCracker : public ExitChip {
public:
    OreoCracker() : ExitChip(ChipType::OreoCracker) {}

private:
    Routine Leave() override;
};

/// An unwrapped chocolate. Crushing it unwraps the chocolates with the next number.
class NumberChocolateChip : public Chip {
public:
    NumberChocolateChip() : Chip(ChipType::NumberChocolate) {}

    void Initialize(int colorId, int order);

    int inOrder = 0;

private:
    Routine DestroyChipFunction() override;

    Ref<Label> number;
    /// By colour id.
    std::vector<Sprite> activeBlockSprites;

    FIELDS_EXTENDING(NumberChocolateChip, Chip, number, activeBlockSprites);
};

} // namespace plum
