#pragma once

#include "engine/scene/component.h"
#include "map3/play/loop/map_member.h"

namespace plum {

class Chip;
class Slot;
enum class Powerup;
struct MapDataGeneratorSpecialDrop;

/// Makes a new chip whenever its cell is empty. The chip starts one cell upstream and falls in.
class SlotGenerator : public Component, protected MapMember {
public:
    /// Switches the cell's generator on or off, and its flag `generator` with it. A cell gets one when it
    /// first needs it.
    static void Switch(Slot* cell, bool on);

private:
    void OnUpdate() override;

    Chip* MakeBringDownPiece() const;
    void StartUpstream(Chip* chip) const;
    Chip* MakeNextChip();
    Chip* MakeWeightedChip(const MapDataGeneratorSpecialDrop& table) const;
    Chip* MakeChip(Powerup powerup, int colorId) const;

    /// On the same object.
    Slot* slot = nullptr;
    /// How many entries of the cell's drop list have been used.
    int generatorDropIndex = 0;
};

} // namespace plum
