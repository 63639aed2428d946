#include "older/rooms/room_components.h"

namespace plum {

REGISTER_COMPONENT(Garden::Rotate);
REGISTER_COMPONENT(RoomDialog);
REGISTER_COMPONENT(RoomElement);

} // namespace plum
