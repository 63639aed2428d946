#include "app/areas.h"
#include "match3/scene/booster_stock.h"
#include "match3/scene/stage_level_engine.h"

namespace plum {

void ComposeLevelScene() {
    Provide<LevelBoosters>(std::make_shared<LevelBoosterStock>());
    Provide<LevelEngine>(std::make_shared<StageLevelEngine>());
}

} // namespace plum
