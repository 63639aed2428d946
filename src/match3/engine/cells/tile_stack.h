#pragma once

#include "match3/pieces/tiles/panel.h"

#include <vector>

namespace plum {

/// The tiles that lie on one cell, and what they allow together. The floor, belts and edge markers are not
/// part of the stack.
class TileStack {
public:
    /// The bottom tile comes first.
    const std::vector<Panel*>& Tiles() const { return m_ListPanel; }

    /// The lowest tile of that kind, or null.
    Panel* GetPanel(PanelType type) const;

    template <class T>
    T* GetPanel() const {
        for (Panel* panel : m_ListPanel) {
            if (T* match = dynamic_cast<T*>(panel)) {
                return match;
            }
        }
        return nullptr;
    }

    /// The tile that a hit reaches: the top one that is not jam. Null when that tile takes no hits.
    Panel* ExposedPanel() const;

    // True when all tiles allow it, and so also for a cell without tiles.

    bool IsPanelItemExist() const { return summary.itemExist; }

    bool IsPanelItemDrop() const { return summary.itemDrop; }

    bool IsPanelItemMatch() const { return summary.itemMatch; }

    bool IsPanelItemSwitch() const { return summary.itemSwitch; }

    bool IsPanelItemBrust() const { return summary.itemBurst; }

    bool IsPanelAllBrust() const { return summary.allTakeHits; }

    bool IsPanelDestory() const { return summary.allDestroy; }

    // True when any tile is like that, and so false for a cell without tiles.

    bool IsPanelArountBrust() const { return summary.hitByNeighbours; }

    bool IsPanelTogetherMission() const { return summary.togetherMission; }

    /// A tile holds the piece in place.
    bool IsPanelCage() const { return summary.cage; }

    /// A tile is a solid block that cannot be destroyed.
    bool IsPanelFixed() const { return summary.fixed; }

    bool IsPanelNeverMission() const { return summary.neverMission; }

    /// The top tile takes hits and can be destroyed.
    bool IsPanelBrustDestroy() const { return summary.topBreaks; }

    bool IsNowPanelBrust() const { return summary.topTakesHits; }

    /// A hole in the field, which pieces fall through.
    bool IsGap() const { return summary.gap; }

protected:
    void PushTile(Panel* panel);
    /// False when the tile is not in the stack.
    bool RemoveTile(Panel* panel);
    /// Empties the stack and returns its tiles.
    std::vector<Panel*> RemoveAllTiles();

private:
    /// The flags of all tiles combined. They are read in every frame, so they are computed once per change.
    struct Summary {
        bool itemExist = true;
        bool itemDrop = true;
        bool itemMatch = true;
        bool itemSwitch = true;
        bool itemBurst = true;
        bool allTakeHits = true;
        bool allDestroy = true;
        bool hitByNeighbours = false;
        bool togetherMission = false;
        bool cage = false;
        bool fixed = false;
        bool neverMission = false;
        bool topTakesHits = false;
        bool topBreaks = false;
        bool gap = false;
    };

    void Summarize();

    std::vector<Panel*> m_ListPanel;
    Summary summary;
};

} // namespace plum
