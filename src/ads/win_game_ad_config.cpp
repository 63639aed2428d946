#include "ads/win_game_ad_config.h"

#include "core/util/logger.h"
#include "engine/data/resources.h"

namespace plum {

bool WinGameAdCondition::IsSatisfy(int level, double timePlay) const {
    switch (type) {
    case Condition::LEVEL: return levelStart <= level && (levelEnd == -1 || level <= levelEnd);
    case Condition::TIME: return timePlayed <= timePlay;
    }
    return false;
}

WinGameAdConfig WinGameAdConfigs::GetCurrent(int level, double timePlay) const {
    if (configs) {
        for (const WinGameAdConfig& rule : *configs) {
            if (rule.condition.IsSatisfy(level, timePlay)) {
                return rule;
            }
        }
    }
    return {};
}

const WinGameAdConfigTable& WinGameAdConfigTable::Instance() {
    return Asset<WinGameAdConfigTable>();
}

void WinGameAdConfigTable::GenerateJson() const {
    Logger::Error(ToJson(config).Dump());
}

} // namespace plum
