#include "map3/play/skins/sprite_controller_simple_chip.h"

namespace plum {

REGISTER_COMPONENT(SpriteControllerSimpleChip);

} // namespace plum
