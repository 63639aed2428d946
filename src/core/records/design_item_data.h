#pragma once

#include "core/enums.h"
#include "engine/data/fields.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

/// A price.
struct Currency {
    CurrencyType type = CurrencyType::Coin;
    int value = 0;

    FIELDS(Currency, type, value);
};

/// The small picture that stands beside each kind of price.
struct CurrencyDataTable {
    static constexpr auto kResource = "data/currencies";

    struct CurrencyInfo {
        CurrencyType type = CurrencyType::None;
        std::string sprite;

        FIELDS(CurrencyInfo, type, sprite);
    };

    static const CurrencyDataTable& Instance();
    /// The picture's name; empty when the kind has none.
    std::string GetCurrencySprite(CurrencyType type) const;

    std::vector<CurrencyInfo> data;

    FIELDS(CurrencyDataTable, data);
};

/// One item of a room: its design data, and what the player has bought and chosen.
struct DesignItemData {
    bool IsVariantUnlocked(int index) const;
    void UnlockVariant(int index);
    bool IsAllVariantUnlocked() const;
    /// Gives the player every variant that costs nothing.
    void UnlockFreeVariants();

    bool IsUnlocked() const { return unlocked; }

    void Unlock() { unlocked = true; }

    /// Until `EndPreview`, changes to `variantIndex` are only a preview: a save writes the old variant.
    void BeginPreview();
    void EndPreview();
    /// The variant that a save writes.
    int SavedVariantIndex() const;

    /// The variant shown; -1 is the worn look.
    int variantIndex = 0;
    std::string id;
    /// The item that must be bought first, if any.
    std::string previousId;
    std::string displayName;
    int variantCount = 3;
    int unlockedCountToUnlock = 0;
    Currency costToUnlock;
    std::vector<Currency> variantCosts;
    bool unlocked = false;
    /// Bit i: variant i is owned.
    int variantUnlockedBits = 0;

    FIELDS(DesignItemData, variantIndex, id, previousId, displayName, variantCount, unlockedCountToUnlock,
           costToUnlock, variantCosts, unlocked, variantUnlockedBits);

    /// The player has paid, so a save counts the item as bought even before a variant is applied.
    bool paid = false;
    std::optional<int> variantBeforePreview;
};

} // namespace plum
