#pragma once

#include "match3/pieces/items/item.h"

namespace plum {

/// Swallows the matches it is part of. Once it is full the player taps it and then another piece: it jumps
/// there, smashes the square around it, and is hungry again in a new colour.
class JellyMon : public Item {
public:
    static constexpr int MaxEatCnt = 11;

    void Init(Board* board, ItemType type, ColorType color, int val, bool copy) override;
    void SetSprite(int index) override;
    void OnTouchRelease() override;

    bool IsFull() const { return m_EatCnt >= MaxEatCnt; }

    void EatCount() { ++m_EatCnt; }

    /// When the animation ends, a monster that is now full shows its full picture.
    void Animation_Eat();
    void FullCheck();
    /// Takes over the number of eaten pieces from the monster that it is a copy of.
    void CopyJellyMon(int eatcnt);

    /// Sends the selected monster to `target`.
    static void JellyMonDrop(Board* target);

    int m_EatCnt = 0;

private:
    void SetFullSprite();
    void SetGlowing(bool on);
    Routine Jump(Board* target);
    void Land(Board* start, Board* target, Completion complete);
    Routine Tutorial();

    RoutineHandle eating;
};

} // namespace plum
