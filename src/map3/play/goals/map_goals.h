#pragma once

#include "core/collect_block_type.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"

#include <array>

namespace plum {

class GameMain;
class PrefabPool;
class SceneObject;
enum class SpawnStringEffectType;
struct MapData;

/// Counts the goals of a map level. A piece is *reserved* when it leaves the board, and *counted* when it has
/// reached the goal panel. With all pieces reserved no swap is accepted; with all counted the level is won.
class MapGoals {
public:
    using Counters = std::array<int, static_cast<size_t>(CollectBlockType::Max)>;

    explicit MapGoals(GameMain& owner) : game(owner) {}

    /// Forgets the goals and the bookkeeping below, before the first board's cells are laid.
    void Reset();
    /// Sets the counters from the level's record.
    void Load(const MapData& level);

    /// False in a level without goals. With `isPreValueCheck`, reserved pieces count too.
    bool IsGameSuccess(bool isPreValueCheck) const;
    /// Pieces still to be counted.
    int Remaining(CollectBlockType kind) const;
    /// Pieces still to be taken from the board.
    int Unreserved(CollectBlockType kind) const;
    /// A goal still needs a chip of this colour from the board.
    bool IdNeedCollected(int id) const;

    /// Reserves one piece.
    void PrevThrowCollectItem(CollectBlockType kind);
    /// Counts one piece. `countPrevValue` reserves it first, for a piece that does not fly.
    void DecreaseCollect(CollectBlockType kind, bool countPrevValue);
    /// Reserves and throws a crushed chip, if its colour is needed.
    void DecreaseCollectCandy(Vec3 startPos, int id, float delayTime);
    /// Reserves and throws a special chip that a match of colour `id` has made, if its kind is needed.
    void DecreaseCollectMakeSpecialBlock(CollectBlockType kind, Vec3 startPos, int id);
    /// Flies `item` from where it is to its goal and counts it there. Then the item goes back to `pool`, or
    /// is destroyed when there is none. Without an item the piece is counted after the same time.
    void ThrowCollectItem(SceneObject* item, CollectBlockType kind, float startDelay, PrefabPool* pool);
    /// Between two points of the world.
    static float CalculateThrowingTime(Vec3 start, Vec3 target);
    static void RemoveThrowCollectItem(SceneObject* item, PrefabPool* pool);

    /// The bring-down or cracker goal: its number, the pieces not yet brought down, and those made so far.
    int targetBringDownCount = 0;
    int targetBringDownRemainCount = 0;
    int createdBringDownCount = 0;

    /// The highest row of milk, and the row from which crackers may be made.
    int curOreoMilkHeight = -1;
    int targetOreoMilkHeight = 0;
    bool canMakeOreoCracker = false;

    /// Off at the start, and in a turn that has removed a jail: the pastry bags then hold their fire.
    bool canMakeChocolateJail = false;

private:
    void ThrowEffect(SpawnStringEffectType effect, Vec3 start, CollectBlockType kind, float startDelay);
    Routine Flight(Ref<SceneObject> item, Vec3 start, CollectBlockType kind, float startDelay,
                   Ref<PrefabPool> pool);

    GameMain& game;
    bool isCollectMode = false;
    Counters countOfEachTargetCount{};
    Counters countOfEachTargetCountPreValue{};
};

} // namespace plum
