#pragma once

#include "core/util/board_sides.h"
#include "map3/board/blocks/block_interface.h"

#include <map>

namespace plum {

/// One cell of a net of yarn. Only a node with a button takes hits, any number in one event. When a button
/// loses its last level, the yarn unravels from it in straight lines.
class Yarn : public BlockInterface {
public:
    Yarn() : BlockInterface(BlockRules{}) {}

    bool EnableBoosterHammer() const override { return clothButtonLevel > 0; }

    bool CanBeCrushedByNearSlot() const override { return clothButtonLevel > 0; }

    void BlockCrush(int fromCrushId, int subId) override;

    /// Shows the half of a strand that runs from its middle to that side.
    void CreateYarn(Side side);
    /// Links it to the node on that side.
    void SetSideYarn(Side side, Yarn* yarn);
    /// Gives it a button of level 1 to 3.
    void CreateClothButton(int level);

    /// Starts to unravel towards that side.
    void RemoveYarnPath(Side side);
    void CrushClothButtonAllLevel();
    void DestroyBlock();

    /// 0 on a plain node.
    int clothButtonLevel = 0;

private:
    Routine ProcessCrushClothButton();
    Routine ProcessCrushClothButtonAllLevel();
    Routine ProcessRemoveYarnPath(Side side);
    void SetButtonLevel(int level);
    void BreakStrand(Side side);

    std::map<Side, Ref<Yarn>> dicYarn;
    std::map<Side, Ref<SceneObject>> dicYarnImg;
    Ref<SceneObject> button;
};

} // namespace plum
