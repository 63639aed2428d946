/*
 * Keeps a cell's tiles in order, together with flags combined from them. Each change to the list
 * refreshes these flags, so a tile's own flags are seen as they were at the last push or removal.
 */
#include "match3/engine/cells/tile_stack.h"

#include <algorithm>

namespace plum {

Panel* TileStack::GetPanel(PanelType type) const {
    const auto panel = std::ranges::find(m_ListPanel, type, &Panel::m_PanelType);
    return panel == m_ListPanel.end() ? nullptr : *panel;
}

Panel* TileStack::ExposedPanel() const {
    const auto top = std::find_if(m_ListPanel.rbegin(), m_ListPanel.rend(),
                                  [](const Panel* panel) { return panel->m_PanelType != PanelType::Jam; });
    // Only the topmost tile that is not jam is examined. If it takes no hits or has no defence
    // left, the result is null, even if a lower tile could be hit.
    return top != m_ListPanel.rend() && (*top)->PanelBrust && (*top)->Defence > 0 ? *top : nullptr;
}

void TileStack::PushTile(Panel* panel) {
    m_ListPanel.push_back(panel);
    Summarize();
}

bool TileStack::RemoveTile(Panel* panel) {
    const bool wasThere = std::erase(m_ListPanel, panel) > 0;
    Summarize();
    return wasThere;
}

std::vector<Panel*> TileStack::RemoveAllTiles() {
    // The default summary is the right one for an empty stack.
    summary = {};
    return std::exchange(m_ListPanel, {});
}

void TileStack::Summarize() {
    summary = {};
    for (const Panel* panel : m_ListPanel) {
        summary.itemExist &= panel->ItemExist;
        summary.itemDrop &= panel->ItemDrop;
        summary.itemMatch &= panel->ItemMatch;
        summary.itemSwitch &= panel->ItemSwitch;
        summary.itemBurst &= panel->ItemBrust;
        summary.allTakeHits &= panel->PanelBrust;
        summary.allDestroy &= panel->PanelDestroy;

        summary.hitByNeighbours |= panel->ArountBrust;
        summary.togetherMission |= panel->TogetherMission;
        summary.cage |= panel->ItemExist && !panel->ItemDrop;
        summary.fixed |= !panel->ItemExist && !panel->PanelDestroy;
        summary.neverMission |= !panel->TogetherMission && !panel->PanelDestroy;
        summary.gap |= panel->m_PanelType == PanelType::Default_Empty;

        // Assigned, not combined: the loop runs from bottom to top, so the last tile's values
        // remain. Jam counts as the top here, unlike in ExposedPanel.
        summary.topTakesHits = panel->PanelBrust;
        summary.topBreaks = panel->PanelBrust && panel->PanelDestroy;
    }
}

} // namespace plum
