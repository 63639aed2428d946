/*
 * Runs a level's board on its own for the bots. The constructor puts the level and its move
 * reduction into the current player data, then creates the board from a prefab, and the destructor
 * removes it again.
 */
#include "tools/bots/bare_level.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "engine/data/resources.h"
#include "engine/game.h"
#include "engine/scene/prefab.h"
#include "match3/engine/match_manager.h"
#include "match3/stage/stage_data.h"

namespace plum {

BareLevel::BareLevel(int level) {
    PlayerData& player = PlayerData::Current();
    player.match3Data.level = level;
    player.giam_limitmove = MoveReductionOf(level);
    root = Instantiate("match3/bare_level");
}

BareLevel::~BareLevel() {
    if (root) {
        root->Destroy();
        // The destructor runs a whole frame itself, so it must not be called from within one.
        Game::Current().Tick();
    }
}

void BareLevel::Author(int level, std::string_view text) {
    resources::Override(fmt::format("{}{}", DataManager::kStageFolder, level), std::string(text));
}

void BareGauge::ThunderEnergyCharge(Board* cell) {
    if (cell->MatchMgr->m_MatchState == MatchState::Playing) {
        energy += GameRemoteConfigHandler::Instance().thunderEnergyValue;
    }
}

} // namespace plum
