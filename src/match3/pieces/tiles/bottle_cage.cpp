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
    ++m_Board->m_PanelBrusting_Ctn;
    FlyKey(from, color);
    if (--RemoveChek <= 0) {
        std::erase(Board::Lists().m_ListBottlePanel, this);
    }
    co_await Until([this] { return !isAnim; });

    LoseStage();
    MatchManager::Instance()->ScoreTextShow(DestoryScore, m_Board, ColorType::None);
    MissionApply();
    --m_Board->m_PanelBrusting_Ctn;
    if (Defence <= 0) {
        Open();
    }
}

void BottleCagePanel::FlyKey(Board* from, ColorType color) {
    constexpr float kFlightTime = 0.7f;

    Item* key = from->CreateItem(ItemType::Key, color);
    ShowLeap(key, CellPosition(), kFlightTime, 1.5f, 0.9f);
    EffectManager::Instance()->BottleShine(key->Owner(), color);

    // The flight holds the board by itself: an earlier key may have opened the bottle before this one lands.
    isAnim = true;
    ++m_Board->m_PanelBrusting_Ctn;
    AbilityManager::Instance()->After(kFlightTime, [this, key, cell = m_Board] {
        isAnim = false;
        --cell->m_PanelBrusting_Ctn;
        key->Destroy();
    });
}

void BottleCagePanel::Open() {
    m_Board->m_MatchingCheck = true;

    if (Board::Lists().m_ListBottlePanel.empty()) {
        for (Board* cell : MatchManager::Instance()->m_ListBoard) {
            if (cell->Holds(ItemType::Key) && !cell->m_ItemBrusting) {
                cell->GenItem(ItemType::Normal, cell->m_Item->m_Color);
                cell->m_MatchingCheck = true;
                EffectManager::Instance()->BlockEffect(cell->GetBoardPos());
            }
        }
    }
    m_Board->PanelDestroy(this);
}

} // namespace plum
