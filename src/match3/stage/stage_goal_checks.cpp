// The checker's rules for goals: each must count down, and the level must hold enough to meet it.

#include "engine/base/lists.h"
#include "match3/stage/notation/vocabulary.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_survey.h"

#include <algorithm>

namespace plum {

namespace {

/// Whether the layout holds that many, or the kind's spawn gate lets more in.
bool IsSupplied(const StageSurvey& survey, ItemType kind, int needed) {
    const Stage& stage = survey.stage;
    const SpawnGateFields& gate = *FindSpawnGate(kind);
    const bool isOpen = stage.*gate.maxExist >= 1 && (stage.*gate.spawnCnt >= 1 || stage.*gate.minExist >= 1);
    const bool hasWayIn = (survey.Entrances(stage.*gate.columns) | survey.BelowCreatorsOf(kind)).any();
    return DataManager::CheckItemCnt(stage, kind) >= needed || (isOpen && hasWayIn);
}

int StrongestBottle(const StageSurvey& survey) {
    int strongest = 0;
    for (int index = 0; index < kCellCount; ++index) {
        if (const PanelData* bottle = survey.Tile(Point::OfIndex(index), PanelType::Bottle_Cage)) {
            strongest = std::max(strongest, bottle->defence);
        }
    }
    return strongest;
}

/// A food slides sideways only where it cannot fall straight. A belt may carry it to any of its cells.
bool ReachesExit(const StageSurvey& survey, Point start) {
    const CellSet way = survey.Spread(CellSet().set(start.Index()), [&survey](Point cell) {
        const std::vector<Point> straight = survey.StraightOn(cell);
        if (!straight.empty()) {
            return straight;
        }

        std::vector<Point> slides = survey.Onwards(cell);
        std::erase_if(slides, [&survey](Point other) {
            return survey.CanOpen(survey.PastHoles(other, survey.stage.DropSidesOf(other.Index()).front()));
        });
        return slides;
    });

    const CellSet exits = survey.WithTile(PanelType::FoodArrive);
    return exits.any() && (way & (exits | survey.WithTile(PanelType::ConveyerBelt))).any();
}

/// Points are never counted, and the number in a JSON level may belong to no goal at all.
bool CanBeMet(const MissionInfo& goal) {
    if (goal.kind == MissionKind::None || goal.kind == MissionKind::Score) {
        return false;
    }
    return Contains(EnumValues<MissionKind>(), goal.kind) && goal.type == FamilyOf(goal.kind);
}

void CheckFood(StageSurvey& survey, const MissionInfo& goal) {
    const Stage& stage = survey.stage;
    const ItemType food = FoodOfGoal(goal.kind);
    CellSet starts = survey.Where([&](Point cell) { return stage.items[cell.Index()] == food; });

    if (static_cast<int>(starts.count()) < goal.count) {
        const CellSet entrances = survey.Entrances(stage.foodSpawnLine) | survey.BelowCreatorsOf(kAnyFood);
        survey.Expect(stage.food_MaxExist >= 1 && stage.food_SpawnCnt >= 1 && entrances.any(),
                      "too little {} is placed, and no more can enter", GoalName(goal.kind));
        starts |= entrances;
    }
    survey.Refuse(
        survey.Where([&](Point cell) { return starts[cell.Index()] && !ReachesExit(survey, cell); }),
        "food finds no exit from");
}

void CheckJam(StageSurvey& survey) {
    const CellSet jam = survey.WithTile(PanelType::Jam);
    survey.Expect(jam.any(), "the jam goal needs some jam to start from");
    survey.Expect(!survey.stage.HasGoal(MissionKind::Wafer), "jam would hide the wafers of the other goal");

    const CellSet counted = survey.Where(
        [&](Point cell) { return survey.CanOpen(cell) && !survey.Tile(cell, PanelType::MagicColor); });
    const CellSet reached = survey.Spread(jam, [&](Point cell) {
        std::vector<Point> beside{cell + Point{1, 0}, cell + Point{-1, 0}, cell + Point{0, 1},
                                  cell + Point{0, -1}};
        std::erase_if(beside, [&](Point other) { return !survey.CanOpen(other); });
        return beside;
    });
    if (jam.any()) {
        survey.Refuse(counted & ~reached, "jam cannot spread to");
    }
}

void CheckSupply(StageSurvey& survey, const MissionInfo& goal) {
    const Stage& stage = survey.stage;
    const auto color = static_cast<ColorType>(goal.kind);
    if (IsRealColor(color)) {
        survey.Expect(Contains(stage.ColorsInPlay(), color), "{} is a goal but not in play",
                      GoalName(goal.kind));
    } else if (IsFood(goal.kind)) {
        CheckFood(survey, goal);
    }

    const auto expectEnough = [&survey](bool isEnough, std::string_view what) {
        survey.Expect(isEnough, "too few {} are placed, and no more can come", what);
    };
    switch (goal.kind) {
    case MissionKind::Donut: expectEnough(IsSupplied(survey, ItemType::Donut, goal.count), "donuts"); break;
    case MissionKind::Spiral:
        expectEnough(IsSupplied(survey, ItemType::Spiral, goal.count), "spirals");
        break;
    case MissionKind::Bottle:
        expectEnough(IsSupplied(survey, ItemType::Key, StrongestBottle(survey)), "keys");
        break;
    case MissionKind::Bear:
        expectEnough(DataManager::CheckItemCnt(stage, ItemType::JellyBear) >= goal.count ||
                         (stage.Bear_MaxExist >= 1 && survey.WithTile(PanelType::JellyBearStart).any()),
                     "bears");
        break;
    case MissionKind::Jam: CheckJam(survey); break;
    default: break;
    }
}

} // namespace

void CheckGoals(StageSurvey& survey) {
    Stage completed = survey.stage;
    DataManager::CompleteGoals(completed);
    const std::vector<MissionInfo>& goals = completed.missionInfo;
    survey.Expect(!goals.empty(), "it has no goal, and would be won at once");
    survey.Expect(goals.size() <= kMaxGoals, "it has {} goals, and only {} count", goals.size(), kMaxGoals);

    for (const MissionInfo& goal : goals) {
        const std::string name = GoalName(goal.kind);
        if (!CanBeMet(goal)) {
            survey.Expect(false, "the goal {} of family {} can never be met", name, EnumName(goal.type));
            continue;
        }

        survey.Expect(completed.CountsFamily(goal.type), "the flag for the goal {} is off", name);
        survey.Expect(goal.count > 0, "the goal {} is met from the start", name);
        CheckSupply(survey, goal);
    }

    const auto isBreakable = [](const PanelData& tile) {
        return GetPanelInfo(tile.paneltype)->PanelBrust && GetPanelInfo(tile.paneltype)->PanelDestroy;
    };
    const CellSet sealed = survey.Where([&](Point cell) {
        if (survey.Tile(cell, PanelType::MagicColor)) {
            return survey.Tile(cell, PanelType::Wafer_floor) || survey.Tile(cell, PanelType::Stele_Hide);
        }
        return !survey.CanOpen(cell) &&
               std::ranges::any_of(survey.stage.panels[cell.Index()].listinfo, isBreakable);
    });
    survey.Refuse(sealed, "a tile that should be broken lies under one that never goes");
}

} // namespace plum
