#pragma once

#include "map3/board/level/map_enums.h"

#include <string>

namespace plum {

class BoardManager;
class Chip;
class SceneObject;

/// Takes chips from the pool and puts them into cell (x, y), at its centre. A colour outside 0 to 5 gives
/// null. A chip that a match has made (`isCombination`) is invulnerable for a moment.
class ChipSpawner {
public:
    explicit ChipSpawner(BoardManager& owner) : board(owner) {}

    Chip* GetNewSimpleChip(int x, int y, int id) const;
    /// Of a random colour of the board.
    Chip* GetNewSimpleChip(int x, int y) const;
    Chip* GetNewPlusMoveChip(int x, int y, int id) const;
    Chip* GetNewBomb(int x, int y, int id, bool isCombination) const;
    Chip* GetNewColorHBomb(int x, int y, int id, bool isCombination) const;
    Chip* GetNewColorVBomb(int x, int y, int id, bool isCombination) const;
    Chip* GetNewRainbowBomb(int x, int y, bool isCombination) const;
    Chip* GetNewCandyChip(int x, int y, bool isCombination) const;
    /// These two count in the level's `createdBringDownCount`.
    Chip* GetBringDownChip(int x, int y) const;
    Chip* GetOreoCrackerChip(int x, int y) const;

    /// Replaces the cell's chip. With -1 the colour is that chip's, or a random one in an empty cell. A kind
    /// that nothing makes leaves the cell empty and returns null.
    Chip* AddPowerup(int x, int y, Powerup powerup, int setChipId = -1) const;
    /// In place of a random plain chip.
    void AddPowerup(Powerup powerup) const;

    /// Puts the cell's chip one cell behind the moving chip of the next cell, at its speed, so that a column
    /// refills without gaps.
    void SetChipPositionNextDownChip(int x, int y) const;

private:
    Chip* GetNewChameleon(int x, int y, int id) const;
    Chip* Place(SceneObject* object, int x, int y, std::string name) const;
    Chip* PlaceSpecial(SceneObject* object, int x, int y, std::string name, bool isCombination) const;

    BoardManager& board;
};

} // namespace plum
