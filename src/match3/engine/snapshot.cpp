#include "match3/engine/snapshot.h"

#include "match3/engine/match_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/tiles/panel_kinds.h"

namespace plum {

Stage Snapshot(const MatchManager& match) {
    Stage stage = *match.m_CSD;
    for (const Board* cell : match.m_ListBoard) {
        const int index = cell->Index();
        stage.items[index] = cell->Piece() ? cell->Piece()->m_ItemType : ItemType::None;
        stage.colors[index] = cell->Piece() ? cell->Piece()->m_Color : ColorType::None;

        stage.panels[index] = {};
        for (const Panel* panel : cell->Tiles()) {
            const auto* colored = dynamic_cast<const ColoredPanel*>(panel);
            const int number = colored ? static_cast<int>(colored->m_Color) : panel->Defence;
            stage.panels[index].listinfo.push_back({panel->m_PanelType, number, panel->Value});
        }
    }
    return stage;
}

} // namespace plum
