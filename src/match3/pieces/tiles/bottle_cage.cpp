/*
 * Opens a bottle with keys that fly to it. `BottleBrust` starts one `Unlock` for each key, which
 * launches the flight, waits for the landing and then takes one stage off. Keys are counted twice:
 * `RemoveChek` falls when a key is sent, `Defence` when it has landed.
 */
#include "engine/scene/binding.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/items/piece_flight.h"
#include "match3/pieces/tiles/panel_kinds.h"

namespace plum {

REGISTER_COMPONENT(BottleCagePanel);

void BottleCagePanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);
    RemoveChek = def;
    isAnim = false;
}

void BottleCagePanel::BottleBrust(Item* key) {
    StartRoutine(Unlock(key->m_Board, key->m_Color));
}

Routine BottleCagePanel::Unlock(Board* from, ColorType color) {
    // Keeps the cell busy through the wait and the hit that follows it.
    const ActivityHold busy = m_Board->HoldBusy();
    // The flight is not a routine of the bottle: an earlier key may open the bottle before this one lands.
    Level().abilities->StartRoutine(FlyKey(from, color));
    // With a defence of 2, the second key takes the bottle off the list while both may still be in
    // the air, so no third key is sent to it.
    if (--RemoveChek <= 0) {
        std::erase(Board::Lists().m_ListBottlePanel, this);
    }
    co_await Until([this] { return !isAnim; });

    LoseStage();
    Level().match->ScoreTextShow(DestoryScore, m_Board, ColorType::None);
    MissionApply();
    if (Defence <= 0) {
        Open();
    }
}

Routine BottleCagePanel::FlyKey(Board* from, ColorType color) {
    constexpr float kFlightTime = 0.7f;

    Item* key = from->CreateItem(ItemType::Key, color);
    ShowLeap(key, CellPosition(), kFlightTime, 1.5f, 0.9f);
    Level().effects->BottleShine(key->Owner(), color);

    const ActivityHold busy = m_Board->HoldBusy();
    isAnim = true;
    co_await Seconds(kFlightTime);

    isAnim = false;
    key->Destroy();
}

void BottleCagePanel::Open() {
    m_Board->RequestMatchCheck();

    // No bottle needs another key now, so the keys left on the board become normal pieces of their
    // own colour. Those already bursting are left alone.
    if (Board::Lists().m_ListBottlePanel.empty()) {
        for (Board* cell : Level().match->m_ListBoard) {
            if (cell->Holds(ItemType::Key) && !cell->IsPieceBursting()) {
                cell->GenItem(ItemType::Normal, cell->Piece()->m_Color);
                cell->RequestMatchCheck();
                Level().effects->BlockEffect(cell->GetBoardPos());
            }
        }
    }
    m_Board->PanelDestroy(this);
}

} // namespace plum
