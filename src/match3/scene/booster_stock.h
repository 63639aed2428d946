#pragma once

// The in-level boosters are counted twice: in the player's save, and in a working copy that the level scene
// makes. These functions keep both counts equal.

#include "shop/shops/level_boosters.h"

namespace plum {

class Board;

inline constexpr int kBoosterCount = 3;

/// Hammer, bomb or lightning.
constexpr bool IsBoardBooster(CashItem item) {
    return item >= CashItem::Hammer && item <= CashItem::Lightning;
}

constexpr size_t SlotOf(CashItem item) {
    return static_cast<size_t>(item);
}

/// The working count.
int BoostersInLevel(CashItem item);
/// Takes one from both counts.
void SpendBooster(CashItem item);
/// Saves that the player has tried this booster.
void MarkBoosterTried(CashItem item);
/// The lightning needs a piece with a colour; the others strike any cell.
bool CanStrike(CashItem item, const Board* cell);
void OpenBoosterShop(CashItem item);

/// What the shops ask of the level.
class LevelBoosterStock : public LevelBoosters {
public:
    std::string NameOf(CashItem item) const override;
    int GemPriceOf(CashItem item) const override;
    void AddToLevel(CashItem item, int count) override;
};

} // namespace plum
