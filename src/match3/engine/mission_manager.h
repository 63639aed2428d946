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

/// Keeps the goals and the moves of the running level, and lets foods in while a goal needs them.
///
/// Every goal is counted twice: a report lowers the logic count at once, and that decides the win; the shown
/// count follows when the cleared piece has flown to the goal's icon.
class MissionManager : public OptionalSingleton<MissionManager>, public LevelMember {
public:
    enum class MoveAddType {
        None,
        Continue,
        TruckStat
    };

    /// Takes the level's goals and moves from its record, whose counts it completes from the layout.
    void MissionSetting(Stage& stage);
    /// The part of that which only touches the record and the foods.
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
    /// The moves arrive when the counter has counted them up. Those that come to a lost level let it go on.
    void AD_MoveAddCnt(int add);
    void ApplyOfBonusTime(int remainingMoves);
    /// The offers of the older continue popup: 0 to 2 after the last move, 5 and 6 after a time bomb.
    void ContinueBonus(int continueType);

    /// From the loss until bought moves have arrived. The board takes no touch meanwhile.
    bool IsLost() const { return lost; }

    bool IsCountingMovesUp() const { return countUps > 0; }

    /// Marks the level as lost, lets a time bomb go off if that was the cause, and then calls `complete`.
    void MissionFailAnimation(Completion complete);

    /// Whether this refill of `cell` brought a food.
    bool CreatFoodItem(Board* cell, bool isTop);
    void CreatFoodItemApply(ItemType type);
    /// Advances the food gate by one move.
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
    int countUps = 0;
};

} // namespace plum
