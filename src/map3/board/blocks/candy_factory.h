#pragma once

#include "boards/activity.h"
#include "map3/board/blocks/block_interface.h"

namespace plum {

/// A jam bottle. Hits fill it, and when it is full it throws drops that turn plain chips into chips of its
/// own colour. It is never removed.
///
/// A full bottle waits until the level loop lets bottles throw, and they take turns.
class CandyFactory : public BlockInterface {
public:
    CandyFactory() : BlockInterface({.hammer = true, .nearCrush = true}) {}

    void Initialize() override;
    void BlockCrush(int fromCrushId, int subId) override;

    void CrushByBooster(BoosterType booster) override { SpewCandyByBooster(booster); }

    /// Throws twice as many drops, full or not: one after another for the hammer, all at once for the bomb.
    void SpewCandyByBooster(BoosterType booster);

    /// False from when it is full, or a booster has hit it, until all its throws have settled.
    bool IsCompleteBombCandyFactory() const { return pendingThrows.IsIdle(); }

    /// Hits that fill it, and how many of them are still needed.
    int CreateCount = 3;
    int needCreateCandyCount = 0;
    /// Drops of one throw, and their colour.
    int SpewCandyCount = 3;
    int SpewCandyID = 5;

private:
    void ShowFilling(int hitsNeeded);
    void PlayClip(std::string_view name);
    Routine SpreadJam(bool explode, bool interval);
    Routine ThrowJam(int drops, bool interval);
    Routine ThrowJamDrop(Ref<Slot> target);

    /// Scaled to how full the bottle is.
    Ref<SceneObject> filling;
    ActivityCounter pendingThrows;

    FIELDS_EXTENDING(CandyFactory, BlockInterface, CreateCount, SpewCandyCount, SpewCandyID, filling);
};

} // namespace plum
