/*
 * Looks up a booster's picture by its item type and its unlock level by its position in the arrays
 * of `Progression`. The two lookups share no state, and an unknown booster gets an empty name or
 * level 0.
 */
#include "core/tables/booster_table.h"

#include "core/tables/progression.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

// With levels 5, 9 and 14, index 1 gives 9 and index 3 gives 0.
int LevelAt(std::span<const int> levels, int index) {
    return HasIndex(levels, index) ? levels[index] : 0;
}

} // namespace

const BoosterTable& BoosterTable::Instance() {
    return Asset<BoosterTable>();
}

const BoosterTable::BoosterInfo* BoosterTable::Find(CashItem type) const {
    return FindBy(data, type, &BoosterInfo::type);
}

std::string BoosterTable::SpriteOf(CashItem type) const {
    const BoosterInfo* booster = Find(type);
    if (!booster) {
        LogError("{}: no entry for {}", kResource, EnumName(type));
        return "";
    }
    return booster->sprite;
}

int BoosterUtility::GetHeadStartUnlockLevel(int index) {
    return LevelAt(Progression::Instance().headStartBoosters, index);
}

int BoosterUtility::GetIngameUnlockLevel(BoosterType type) {
    // The enum's number is the position in `mapBoosters`, so the data must follow the order of
    // `BoosterType`.
    return LevelAt(Progression::Instance().mapBoosters, static_cast<int>(type));
}

} // namespace plum
