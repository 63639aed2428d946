#include "app/areas.h"
#include "match3/scene/booster_stock.h"

namespace plum {

void ComposeLevelScene() {
    Provide<LevelBoosters>(std::make_shared<LevelBoosterStock>());
}

} // namespace plum
