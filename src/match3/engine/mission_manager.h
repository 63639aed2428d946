#pragma once

#include "core/singleton.h"
#include "match3/engine/level_member.h"
#include "match3/engine/level_view.h"
#include "match3/stage/stage_record.h"

#include <array>
#include <vector>

namespace plum {

class Item;

NAMED_ENUM(FailType, None = 0, Limit_Move = 1, TimeBombOver = 2, ShufflingOver = 3);

/// Keeps the goals and the moves of the running level, and spawns foods while a goal needs them.
///
/// Every goal has two counts. The *logic count* goes down as soon as a piece is cleared, and decides the win.
/// The *shown count* follows when the piece has flown to the goal's icon.
class MissionManager : public OptionalSingleton<MissionManager>, public LevelMember {
public:
    enum class MoveAddType {
        None,
        Continue,
        TruckStat
    };

    /// Takes the goals and moves from `stage`. Goals such as "all wafers" get their count from the layout.
    void MissionSetting(Stage& stage);
    /// The part of `MissionSetting` that counts the layout and prepares the foods.
    void CreateMissionSetting(Stage& stage);
    void SequenceInit();

    /// The logic count of the first goal of that kind, or 0.
    int GetMissionLeftCnt(MissionKind kind) const;
    bool CheckMissionClear() const;
    bool CheckMissionFail();

    /// A piece or tile has been cleared; `target` is where its flight starts.
    void MissionApply(const SceneObject* target, MissionType type, MissionKind kind, int amount = 1);
    void MissionApply_Stele(const SceneObject* target, MissionType type, MissionKind kind, int steleType);
    /// Raises a goal, as spreading ice cream does.
    void MissionPlusCount(MissionType type, MissionKind kind, int count);

    /// Shows the moves that are left.
    void MoveLimitInit();
    /// Spends one move.
    void MoveLimitApply();
    void MoveAddCnt(MoveAddType type, int add);
    /// Adds the moves once the counter has counted up. If the level was lost, it then goes on.
    void AD_MoveAddCnt(int add);
    void ApplyOfBonusTime(int remainingMoves);
    /// The offers of the dormant continue popup: types 0 to 2 after the last move, 5 and 6 after a time bomb.
    void ContinueBonus(int continueType);

    /// True from the loss until bought moves have been added. The board takes no touch in that time.
    bool IsLost() const { return lost; }

    bool IsCountingMovesUp() const { return movesToCome > 0; }

    /// All moves left, with those that are still counting up.
    int MovesLeft() const { return CSD->LimitMove() + movesToCome; }

    /// Marks the level as lost, lets a time bomb go off if that was the cause, and then calls `complete`.
    void MissionFailAnimation(Completion complete);

    /// Spawns a food in `cell` if one is due, and says whether it did.
    bool CreatFoodItem(Board* cell, bool isTop);
    void CreatFoodItemApply(ItemType type);
    /// Counts one move towards the next food.
    void MissionInterval();

    Stage* CSD = nullptr;
    /// The logic counts, in goal order.
    std::vector<MissionInfo> List_MsInfo_PC;
    /// The shown counts.
    std::vector<MissionInfo> List_MsInfo_UI;
    /// How many of each food have yet to enter.
    std::vector<MissionInfo> List_MsInfo_Food;

    bool IsTimeBombOver = false;
    Item* TimeBombOver = nullptr;
    FailType m_FailType = FailType::None;

private:
    int FindOpenGoal(MissionKind kind) const;
    int NextSequence(int goalIndex);
    void ChangeShownCount(int goalIndex, int change);
    Routine FlyToGoal(GoalFlight flight);
    Routine CountMovesUp(int add, bool rescues);
    Routine Co_MissionFailAnimation(Completion complete);
    void DefuseTimeBombs();
    void Rescue();

    std::array<int, kMaxGoals> oder_speed{};
    bool food_Spawn = false;
    int food_Interval = 0;
    int food_SpawnCnt = 0;
    bool lost = false;
    /// Moves that the player has got, and that the display is still counting up.
    int movesToCome = 0;
};

} // namespace plum
