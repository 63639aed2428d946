#pragma once

#include "match3/pieces/tiles/panel.h"

#include <vector>

namespace plum {

class Item;

/// One quarter of a cake. The four share a count of hits, and the eighth blows up the whole field.
class CakePanel : public Panel {
public:
    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;
    void Brust(Board* arroundRoot, HitCompletion complete) override;

    /// It takes no more hits.
    bool IsFinished() const { return Defence == -1; }

    /// The top-left quarter.
    Ref<CakePanel> CakePanel_A;

private:
    /// Counts a hit on the whole cake, and says whether it explodes.
    bool CakeBrustCount();

    int CakeBrustCnt = 0;
};

/// One object on four cells. Every hit grows a jewel; four jewels fly off and become special pieces.
class JewelTreePanel : public Panel {
public:
    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;
    void Brust(Board* arroundRoot, HitCompletion complete) override;

    int JewelCnt = 0;

private:
    void Jewel_Init();
    SceneObject* Jewel(int index) const;
    Routine GrowJewel(HitCompletion complete);
    Routine ReleasePieces();

    bool isCo_Jewel = false;
};

/// A stone under one to six cells, found when the last cover on it is gone. Its defence is its shape.
class StelePanel : public Panel {
public:
    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;

    /// Collects the cells that the stele lies under. Called after it is placed on its top left cell.
    void SetSteleBoards(SteleType shape);
    /// Collects the stele if none of its cells is covered any more.
    void CheckUncovered();

    std::vector<Board*> m_ListSteleBoard;
};

/// The soil over a stele.
class SteleHidePanel : public Panel {
public:
    void Brust(Board* arroundRoot, HitCompletion complete) override;
};

} // namespace plum
