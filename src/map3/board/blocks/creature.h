#pragma once

#include "map3/board/blocks/block_interface.h"
#include "map3/play/effects/spawn_types.h"

namespace plum {

/// What slimes and pastry bags share: they act once a turn, a hit stuns them, and only the hammer kills them.
/// A dead one stays in its cell.
class Creature : public BlockInterface {
public:
    bool EnableBoosterHammer() const override { return !isCrushed; }

    void CrushByBooster(BoosterType booster) override;

    /// Killed by the hammer.
    bool isCrushed = false;

protected:
    /// An effect that stands in for the creature's own picture, and its seconds.
    struct Pose {
        SpawnStringEffectType effect;
        float seconds = 0;
    };

    /// How a kind of creature shows its changes.
    struct Poses {
        Pose stunStart;
        SpawnStringEffectType stunLoop;
        Pose stunEnd;
        Pose deathStart;
        SpawnStringEffectType deathLoop;
    };

    explicit Creature(const Poses& creaturePoses) : BlockInterface(BlockRules{}), poses(creaturePoses) {}

    /// The hammer has hit it.
    virtual void OnKilled() {}

    /// Lays a new jail or slime child over a cell's chip. Its object is named after `name` and the cell.
    static ChipCover& CoverChip(Slot& cell, std::string_view templateName, std::string_view name);

    /// Shows a pose for its seconds, and then the picture that fits its state.
    Routine Perform(Pose pose);
    Routine FallStunned();
    /// Ends at once unless it looks stunned.
    Routine WakeUp();

    bool looksStunned = false;

private:
    Routine Die();
    void ShowState();
    void ShowInItsPlace(SpawnStringEffectType effect);

    const Poses poses;
    /// The effect that is shown in place of its picture.
    Ref<SceneObject> standIn;
    /// Poses may overlap; only the latest one ends with `ShowState`.
    int poseCount = 0;
};

} // namespace plum
