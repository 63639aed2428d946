#include "core/build_settings.h"

#include "engine/data/resources.h"

namespace plum {

const BuildSettings& BuildSettings::Instance() {
    return Asset<BuildSettings>();
}

} // namespace plum
