#include "map3/play/loop/map_member.h"

#include "map3/board/board/board_manager.h"
#include "map3/play/loop/game_main.h"

namespace plum {

MapMember::MapMember() : game(GameMain::Instance()), board(BoardManager::Instance()) {}

} // namespace plum
