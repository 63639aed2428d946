#include "match3/engine/level_view.h"

namespace plum {

Routine LevelDisplay::GetMissionItemAnim(GoalFlight) {
    co_return;
}

Routine LevelDisplay::GetMissionItemAnim_Stele(GoalFlight) {
    co_return;
}

Routine LevelDisplay::CO_ADMoveLimitSetting(int, int) {
    co_return;
}

Routine LevelDisplay::Co_BonusTimeEffect(Board*, bool) {
    co_return;
}

} // namespace plum
