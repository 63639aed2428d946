/*
 * Tracks which variants of a room item are owned, as bits of one int, and which variant a save
 * writes during a preview. `BeginPreview` must run before `variantIndex` changes, because it
 * remembers the old value for `SavedVariantIndex` until `EndPreview` drops it.
 */
#include "core/records/design_item_data.h"

#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

namespace {

constexpr int kMaxVariants = 32;

/// 0 for an index that is not a real variant, such as the worn look (-1).
int BitOf(int variant) {
    // Variant 2 gives 4. An index outside 0 to 31 gives 0, so unlocking it changes nothing and it
    // reads as locked.
    return variant >= 0 && variant < kMaxVariants ? 1 << variant : 0;
}

bool IsFree(const Currency& price) {
    return price.type == CurrencyType::None || price.type == CurrencyType::Star || price.value <= 0;
}

} // namespace

const CurrencyDataTable& CurrencyDataTable::Instance() {
    return Asset<CurrencyDataTable>();
}

std::string CurrencyDataTable::GetCurrencySprite(CurrencyType type) const {
    const auto entry = std::ranges::find(data, type, &CurrencyInfo::type);
    return entry == data.end() ? "" : entry->sprite;
}

bool DesignItemData::IsVariantUnlocked(int index) const {
    return (variantUnlockedBits & BitOf(index)) != 0;
}

void DesignItemData::UnlockVariant(int index) {
    variantUnlockedBits |= BitOf(index);
}

bool DesignItemData::IsAllVariantUnlocked() const {
    for (int index = 0; index < variantCount; ++index) {
        if (!IsVariantUnlocked(index)) {
            return false;
        }
    }
    return true;
}

void DesignItemData::UnlockFreeVariants() {
    for (int index = 0; index < variantCount; ++index) {
        // A variant without a price entry is free; the size check also guards the index.
        if (index >= std::ssize(variantCosts) || IsFree(variantCosts[index])) {
            UnlockVariant(index);
        }
    }
}

void DesignItemData::BeginPreview() {
    // A repeated call keeps the first remembered variant.
    if (!variantBeforePreview) {
        variantBeforePreview = unlocked ? variantIndex : 0;
    }
}

void DesignItemData::EndPreview() {
    variantBeforePreview.reset();
}

int DesignItemData::SavedVariantIndex() const {
    return unlocked ? variantBeforePreview.value_or(variantIndex) : 0;
}

} // namespace plum
