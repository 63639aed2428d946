#include "engine/graphics/draw_group.h"

namespace plum {

REGISTER_COMPONENT(DrawGroup);

} // namespace plum
