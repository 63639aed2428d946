#pragma once

#include "core/util/board_sides.h"
#include "map3/board/blocks/block_interface.h"

#include <string>

namespace plum {

enum class SpawnStringEffectType;

/// One piece of a chain of ribbon. Only knots take hits. When the chain's last knot is cut, it unrolls from
/// there in both directions. No level has ribbons yet: the builder makes none.
class Ribbon : public BlockInterface {
public:
    Ribbon() : BlockInterface(BlockRules{}) {}

    bool EnableBoosterHammer() const override { return knotLevel > 0; }

    bool CanBeCrushedByNearSlot() const override { return knotLevel > 0; }

    using BlockInterface::Initialize;
    /// `shape` is "H", "V", a corner ("TL", "TR", "BL", "BR"), or a name with an "S" for the spool at an end.
    void Initialize(std::string shape);
    /// Nothing happens for a level outside 1 to 3.
    void CreateKnot(int level, std::string shape);
    void BlockCrush(int fromCrushId, int subId) override;

    /// The neighbour that is not `ribbon`: the way on along the chain.
    Ribbon* GetOtherRibbon(const Ribbon* ribbon) const;

    int knotLevel = 0;
    Ref<Ribbon> prevRibbon;
    Ref<Ribbon> nextRibbon;

private:
    Routine RemoveKnotEffect();
    Routine RemoveRibbonEffect();
    void RemoveNextRibbon();
    void SetKnotLevel(int level);
    SpawnStringEffectType UnrollEffect() const;
    float KnotAngle() const;

    std::string curRibbonName;
    /// It unrolls at its next hit.
    bool CanRemoveRibbon = false;
    /// The unrolling has reached it, from the side `startDir`.
    bool checkRemove = false;
    Side startDir = Side::Null;
    Ref<SceneObject> knot;
};

} // namespace plum
