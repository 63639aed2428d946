#include "core/tables/booster_table.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

namespace {

/// By `HeadStartBoosterType` and by `BoosterType`.
constexpr int kHeadStartUnlockLevels[] = {5, 15, 17};
constexpr int kIngameUnlockLevels[] = {11, 13, 20};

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
    return LevelAt(kHeadStartUnlockLevels, index);
}

int BoosterUtility::GetIngameUnlockLevel(BoosterType type) {
    return LevelAt(kIngameUnlockLevels, static_cast<int>(type));
}

} // namespace plum
