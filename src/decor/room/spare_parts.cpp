#include "decor/room/spare_parts.h"

namespace plum {

REGISTER_COMPONENT(Garden::Rotate);
REGISTER_COMPONENT(RoomDialog);
REGISTER_COMPONENT(RoomElement);

} // namespace plum
