#pragma once

#include "match3/pieces/items/item.h"

namespace plum {

/// The ordinary coloured piece.
class NormalItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
    void MissionApply() override;
    int GetDestoryScore(bool combo) const override;
};

/// Clears its row.
class LineXItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Clears its column.
class LineYItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Clears both its diagonals.
class LineCItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Clears the eight cells around it.
class BombItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// The colour bomb: clears all pieces of one colour.
class RainbowItem : public Item {
public:
    void Init(Board* board, ItemType type, ColorType color, int val, bool copy) override;
    void Brust(Completion complete, ItemType type) override;

    void SetThunder() { SetSprite(1); }

    /// Speeds its idle rotation up to `speed` times as fast, within `seconds`.
    void SpinUp(float speed, float seconds);
    /// Rays take the place of its idle sparkle.
    void SetCharged(bool on);
};

/// Flies to a cell where a hit helps the goals.
class ButterFlyItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
    /// It flaps its wings every few seconds from then on.
    void SetSprite(int index) override;

    void Animation_Fly();
};

/// Sends three owls that turn plain pieces into bombs.
class GhostItem : public Item {
public:
    void Init(Board* board, ItemType type, ColorType color, int val, bool copy) override;
    void Brust(Completion complete, ItemType type) override;

    void InitSprite();
    void SetBrustSprite();
    void StartSound();
    void Animation_play();
};

/// Bonus time's small cross.
class BonusCrossItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Bonus time's small bomb.
class BonusBombItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Bursts when a neighbour does.
class DonutItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Bursts when a neighbour does, and stops a line's shot.
class SpiralItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Counts down with every move; at 0 the level is lost.
class TimeBombItem : public Item {
public:
    void Init(Board* board, ItemType type, ColorType color, int val, bool copy) override;
    void Brust(Completion complete, ItemType type) override;

    int TimeBombCnt() const { return m_Value; }

    /// Shows the count, and ticks when it is low.
    void SetTimeBombCnt(int count);

private:
    void OnShow() override;
    void OnHide() override;
    void SwitchingApply();
    void ShowCount();
};

/// Its cell turns it into something else when it bursts.
class MysteryItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;
};

/// Takes another colour after every move.
class ChameleonItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;

    /// The seconds that a change takes.
    float GetAnimTime(int skipframe) const;
    void Animation_Change(int skipframe);
    void Animation_Change_Reverse(int skipframe);
};

/// Climbs one cell after every move, and counts only when it is burst before it gets away.
class JellyBearItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;

    /// The cheer that goes with a jump.
    void playAnim();
};

/// Takes a stage from every bottle when it bursts.
class KeyItem : public Item {
public:
    void Brust(Completion complete, ItemType type) override;

private:
    void BottleBrust();
};

/// Cannot burst; it is collected at a food exit.
class FoodItem : public Item {
public:
    void Take(Completion complete) override;
};

} // namespace plum
