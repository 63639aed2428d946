#include "match3/engine/mission_manager.h"

#include "core/events.h"
#include "core/tables/progression.h"
#include "engine/base/random.h"
#include "engine/scene/binding.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_kinds.h"
#include "match3/stage/stage_data.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(MissionManager);

namespace {

constexpr int kFewMoves = LevelDisplay::kFewMoves;
constexpr int kContinueMoves = 5;
constexpr int kFlightSequences = 6;

/// The first stage on which each arrow shows when moves run short.
std::array<int, LevelHud::kArrowCount> ArrowStages() {
    const auto [hammer, bomb, lightning] = Progression::Instance().boosters;
    return {hammer, 0, hammer, bomb, lightning};
}

std::vector<TimeBombItem*> TimeBombsOn(const Cells& field) {
    std::vector<TimeBombItem*> bombs;
    for (const Board* cell : field) {
        if (cell->Holds(ItemType::TimeBomb)) {
            bombs.push_back(static_cast<TimeBombItem*>(cell->Piece()));
        }
    }
    return bombs;
}

} // namespace

void MissionManager::MissionSetting(Stage& stage) {
    StopAllRoutines();
    CSD = &stage;
    m_FailType = FailType::None;
    IsTimeBombOver = lost = false;
    TimeBombOver = nullptr;
    movesToCome = 0;
    MoveLimitInit();

    CreateMissionSetting(stage);
    List_MsInfo_PC = stage.missionInfo;
    if (List_MsInfo_PC.size() > kMaxGoals) {
        LogError("The level has {} goals; only the first {} count", List_MsInfo_PC.size(), kMaxGoals);
        List_MsInfo_PC.resize(kMaxGoals);
    }
    List_MsInfo_UI = List_MsInfo_PC;
    TheDisplay().MissionInit(List_MsInfo_UI, stage.isScoreMission);
    SequenceInit();
}

void MissionManager::CreateMissionSetting(Stage& stage) {
    DataManager::CompleteGoals(stage);

    List_MsInfo_Food.clear();
    food_Spawn = false;
    food_Interval = food_SpawnCnt = 0;
    if (!stage.isFoodMission) {
        return;
    }

    std::ranges::copy_if(stage.missionInfo, std::back_inserter(List_MsInfo_Food),
                         [](const MissionInfo& goal) { return goal.type == MissionType::Food; });
    for (const ItemType type : stage.items) {
        if (IsFood(type)) {
            CreatFoodItemApply(type);
        }
    }
}

void MissionManager::SequenceInit() {
    oder_speed.fill(0);
}

int MissionManager::GetMissionLeftCnt(MissionKind kind) const {
    const auto goal = std::ranges::find(List_MsInfo_PC, kind, &MissionInfo::kind);
    return goal == List_MsInfo_PC.end() ? 0 : goal->count;
}

bool MissionManager::CheckMissionClear() const {
    return std::ranges::all_of(List_MsInfo_PC, [](const MissionInfo& goal) { return goal.count <= 0; });
}

bool MissionManager::CheckMissionFail() {
    if (IsTimeBombOver) {
        m_FailType = FailType::TimeBombOver;
        return true;
    }
    return MovesLeft() <= 0;
}

/// -1 when no goal of that kind is open.
int MissionManager::FindOpenGoal(MissionKind kind) const {
    const auto goal = std::ranges::find_if(
        List_MsInfo_PC, [kind](const MissionInfo& each) { return each.kind == kind && each.count > 0; });
    return goal == List_MsInfo_PC.end() ? -1 : static_cast<int>(goal - List_MsInfo_PC.begin());
}

int MissionManager::NextSequence(int goalIndex) {
    return std::exchange(oder_speed[goalIndex], (oder_speed[goalIndex] + 1) % kFlightSequences);
}

void MissionManager::ChangeShownCount(int goalIndex, int change) {
    List_MsInfo_UI[goalIndex].count += change;
    TheDisplay().MissionUpdate(goalIndex, List_MsInfo_UI[goalIndex]);
}

void MissionManager::MissionApply(const SceneObject* target, MissionType type, MissionKind kind, int amount) {
    const int index = CSD->CountsFamily(type) ? FindOpenGoal(kind) : -1;
    if (index < 0) {
        return;
    }

    List_MsInfo_PC[index].count -= amount;
    if (kind == MissionKind::Jam || kind == MissionKind::Score) {
        ChangeShownCount(index, -amount);
    } else {
        const bool pops = type == MissionType::Food;
        StartRoutine(FlyToGoal({target->WorldPosition(), index, kind, NextSequence(index), pops}));
    }
}

void MissionManager::MissionApply_Stele(const SceneObject* target, MissionType, MissionKind kind,
                                        int steleType) {
    if (const int index = FindOpenGoal(kind); index >= 0) {
        --List_MsInfo_PC[index].count;
        StartRoutine(FlyToGoal({target->WorldPosition(), index, kind, NextSequence(index), true, steleType}));
    }
}

Routine MissionManager::FlyToGoal(GoalFlight flight) {
    if (flight.steleType > 0) {
        co_await TheDisplay().GetMissionItemAnim_Stele(flight);
    } else {
        co_await TheDisplay().GetMissionItemAnim(flight);
        PlayLevelSound(LevelClip::GoalReached);
    }
    ChangeShownCount(flight.goalIndex, -1);
}

void MissionManager::MissionPlusCount(MissionType type, MissionKind kind, int count) {
    const auto goal = std::ranges::find(List_MsInfo_PC, kind, &MissionInfo::kind);
    if (type != MissionType::Score && CSD->CountsFamily(type) && goal != List_MsInfo_PC.end()) {
        goal->count += count;
        ChangeShownCount(static_cast<int>(goal - List_MsInfo_PC.begin()), count);
    }
}

void MissionManager::MoveLimitInit() {
    TheDisplay().MoveLimitSetting(CSD->LimitMove());
}

void MissionManager::MoveLimitApply() {
    if (CSD->LimitMove() <= 0) {
        return;
    }

    MoveAddCnt(MoveAddType::None, -1);
    const int moves = CSD->LimitMove();
    if (moves == kFewMoves) {
        TheDisplay().MoveWarning();
    }
    for (int arrow = 0; moves <= kFewMoves && arrow < LevelHud::kArrowCount; ++arrow) {
        TheHud().ShowArrow(arrow, Level().match->m_StageIndex >= ArrowStages()[arrow]);
    }
    GlobalEventObserver::InvokeM3MoveChangeEvent(moves);
}

void MissionManager::MoveAddCnt(MoveAddType, int add) {
    CSD->limit_Move += add;
    MoveLimitInit();
}

void MissionManager::AD_MoveAddCnt(int add) {
    // They do not help a board on which no move is possible.
    const bool isOutOfMoves =
        Level().match->m_MatchState == MatchState::GameFail && m_FailType == FailType::Limit_Move;
    StartRoutine(CountMovesUp(add, lost || isOutOfMoves));
}

Routine MissionManager::CountMovesUp(int add, bool rescues) {
    movesToCome += add;
    co_await TheDisplay().CO_ADMoveLimitSetting(CSD->LimitMove(), add);
    movesToCome -= add;

    // The last step of the count-up is still running, and writes the new number itself.
    CSD->limit_Move += add;
    if (rescues) {
        if (IsTimeBombOver) {
            DefuseTimeBombs();
        }
        Rescue();
    }
}

void MissionManager::DefuseTimeBombs() {
    IsTimeBombOver = false;
    for (TimeBombItem* bomb : TimeBombsOn(Level().match->m_ListBoard)) {
        bomb->SetTimeBombCnt(bomb->TimeBombCnt() + kContinueMoves);
    }
}

void MissionManager::Rescue() {
    lost = false;
    Level().match->SetMatchState(MatchState::Playing);
}

void MissionManager::ApplyOfBonusTime(int remainingMoves) {
    TheDisplay().MoveLimitSetting(remainingMoves);
}

void MissionManager::ContinueBonus(int continueType) {
    constexpr int kLastAfterMoves = 2;
    constexpr int kTopUpAfterBomb = 5;
    constexpr int kAddAfterBomb = 6;

    if (continueType >= 0 && continueType <= kLastAfterMoves) {
        MoveAddCnt(MoveAddType::None, kContinueMoves);
        Level().match->placer.Continue_BonusItem(continueType, [this] { Rescue(); });
        for (TimeBombItem* bomb : TimeBombsOn(Level().match->m_ListBoard)) {
            if (bomb->TimeBombCnt() < kContinueMoves) {
                bomb->SetTimeBombCnt(kContinueMoves);
            }
        }
    } else if (continueType == kTopUpAfterBomb || continueType == kAddAfterBomb) {
        const int missing = std::max(kContinueMoves - CSD->LimitMove(), 0);
        MoveAddCnt(MoveAddType::None, continueType == kTopUpAfterBomb ? missing : kContinueMoves);
        DefuseTimeBombs();
        Rescue();
    }
}

void MissionManager::MissionFailAnimation(Completion complete) {
    lost = true;
    StartRoutine(Co_MissionFailAnimation(std::move(complete)));
}

Routine MissionManager::Co_MissionFailAnimation(Completion complete) {
    constexpr float kFuseSeconds = 0.3f;
    constexpr float kExplosionSeconds = 1;

    if (CSD->LimitMove() > 0 && IsTimeBombOver && TimeBombOver) {
        const Vec3 place = TimeBombOver->Owner()->WorldPosition();
        Level().effects->BombEffect(place, ColorType::None);
        co_await Seconds(kFuseSeconds);

        Level().effects->BigBrustEffect(place);
        PlayLevelSound(LevelClip::TimeBombExplosion);
        co_await Seconds(kExplosionSeconds);
    }
    Invoke(complete);
}

bool MissionManager::CreatFoodItem(Board* cell, bool isTop) {
    if (!CSD->isFoodMission || (isTop && !CSD->foodSpawnLine[cell->X]) ||
        Pieces().live.foods >= CSD->food_MaxExist || food_Interval < CSD->food_Interval ||
        food_SpawnCnt >= CSD->food_SpawnCnt) {
        return false;
    }

    std::vector<ItemType> awaited;
    for (const MissionInfo& goal : List_MsInfo_Food) {
        if (goal.count > 0 && IsFood(goal.kind)) {
            awaited.push_back(FoodOfGoal(goal.kind));
        }
    }
    if (awaited.empty()) {
        return false;
    }

    const ItemType food = RulesRandom().Pick(awaited);
    cell->GenItem(food, ColorType::None, {.falling = true});
    CreatFoodItemApply(food);
    return true;
}

void MissionManager::CreatFoodItemApply(ItemType type) {
    food_Spawn = true;
    ++food_SpawnCnt;

    const MissionKind kind = GoalOfFood(IsFood(type) ? type : kAnyFood);
    const auto goal = std::ranges::find(List_MsInfo_Food, kind, &MissionInfo::kind);
    if (goal != List_MsInfo_Food.end()) {
        --goal->count;
    }
}

void MissionManager::MissionInterval() {
    if (!CSD->isFoodMission) {
        return;
    }

    if (std::exchange(food_Spawn, false)) {
        food_Interval = food_SpawnCnt = 0;
    }
    if (Pieces().live.foods < CSD->food_MaxExist) {
        ++food_Interval;
    }
}

} // namespace plum
