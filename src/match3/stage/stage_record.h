#pragma once

#include "engine/data/fields.h"
#include "match3/stage/stage_enums.h"

#include <array>
#include <span>
#include <string>
#include <vector>

namespace plum {

/// A piece to be put on the board outside the player's moves.
struct PieceSpec {
    ItemType type = ItemType::Normal;
    ColorType color = ColorType::Rnd;
};

/// A cell's column and row.
struct Point {
    int x = 0;
    int y = 0;

    static constexpr Point OfIndex(int index) {
        return {index % MatchDefine::MaxX, index / MatchDefine::MaxX};
    }

    constexpr int Index() const { return x + MatchDefine::MaxX * y; }

    constexpr bool IsOnField() const {
        return x >= 0 && x < MatchDefine::MaxX && y >= 0 && y < MatchDefine::MaxY;
    }

    constexpr Point operator+(Point step) const { return {x + step.x, y + step.y}; }

    bool operator==(const Point&) const = default;
};

/// One cell towards that side.
Point StepOf(SQR_DIR side);
Point StepOf(DROP_DIR side);
Point StepOf(ConveyerBeltDir side);
/// Columns and rows of a stele; (0, 0) for a number that is no shape.
Point SizeOf(SteleType shape);
bool IsWarpTile(PanelType type);
/// One of the four quarters of a cake or of a jewel tree.
bool IsQuarterTile(PanelType type);
/// The top left cell of the cake or jewel tree that has this quarter in `cell`.
Point AnchorOf(PanelType quarter, Point cell);

/// One tile layer of a cell.
struct PanelData {
    PanelType paneltype = PanelType::Default_Full;
    /// Strength; a colour for crackers and rings, a `SteleType` for steles.
    int defence = -1;
    /// A warp's pair number, or the index of a stele's top left cell.
    int value = 0;
    /// For a belt, a `ConveyerBeltInfo` as JSON text.
    std::string addData;

    FIELDS(PanelData, paneltype, defence, value, addData);
};

/// One cell's tiles, bottom layer first.
struct Pannels {
    std::vector<PanelData> listinfo;

    const PanelData* Find(PanelType type) const;

    FIELDS(Pannels, listinfo);
};

struct ConveyerBeltInfo {
    ConveyerBeltType Type = ConveyerBeltType::Start;
    ConveyerBeltDir Dir_In = ConveyerBeltDir::Left;
    ConveyerBeltDir Dir_Out = ConveyerBeltDir::Left;
    /// Pairs the `Start` of a chain with its `End`.
    int WaropIndex = 0;

    FIELDS(ConveyerBeltInfo, Type, Dir_In, Dir_Out, WaropIndex);
};

/// One goal.
struct MissionInfo {
    MissionType type = MissionType::OrderN;
    MissionKind kind = MissionKind::None;
    int count = 0;

    bool operator==(const MissionInfo&) const = default;

    FIELDS(MissionInfo, type, kind, count);
};

/// The family that a goal of this kind belongs to.
MissionType FamilyOf(MissionKind kind);

template <size_t Length, class T>
constexpr std::array<T, Length> FilledWith(T value) {
    std::array<T, Length> values;
    values.fill(value);
    return values;
}

/// One switch for each column, or for each row.
using SpawnLine = std::array<bool, MatchDefine::MaxX>;
inline constexpr SpawnLine kEveryLine = FilledWith<MatchDefine::MaxX>(true);

/// The data of one level: its layout, where new pieces come from, its colours, goals and moves.
///
/// A running level changes its `Stage` (moves, goal counts), so each start loads a fresh one.
struct Stage {
    /// For each cell, the sides it may be fed from. The first is used at the start.
    std::vector<std::vector<DROP_DIR>> DropDirs;
    /// The level has drop directions of its own; otherwise everything falls down.
    bool isUseGravity = false;
    std::array<Pannels, kCellCount> panels;
    std::array<ItemType, kCellCount> items{};
    std::array<ColorType, kCellCount> colors{};
    /// Cells whose pieces pulse until the first move.
    std::vector<int> focus;

    SpawnLine defaultSpawnLine{};
    SpawnLine foodSpawnLine{};
    SpawnLine SpiralSpawnLine{};
    SpawnLine DonutSpawnLine{};
    SpawnLine TimeBombSpawnLine{};
    SpawnLine MysterySpawnLine{};
    SpawnLine ChameleonSpawnLine{};
    SpawnLine KeySpawnLine{};

    // By row. Only the first is read, and only with `isUseGravity`.
    SpawnLine defaultSpawnLineY = kEveryLine;
    SpawnLine foodSpawnLineY = kEveryLine;
    SpawnLine SpiralSpawnLineY = kEveryLine;
    SpawnLine DonutSpawnLineY = kEveryLine;
    SpawnLine TimeBombSpawnLineY = kEveryLine;
    SpawnLine MysterySpawnLineY = kEveryLine;
    SpawnLine ChameleonSpawnLineY = kEveryLine;
    SpawnLine KeySpawnLineY = kEveryLine;

    std::array<bool, MatchDefine::MaxColor> appearColor{};
    int64_t scoreStar1 = 0;
    int64_t scoreStar2 = 0;
    int64_t scoreStar3 = 0;
    /// This still includes the move reduction. Read `LimitMove()` instead.
    int limit_Move = 0;

    MissionType missionType = MissionType::OrderN;
    bool isOrderNMission = false;
    bool isOrderSMission = false;
    bool isWaferMission = false;
    bool isFoodMission = false;
    bool isBearMission = false;
    bool isIceCreamMission = false;
    bool isJamMission = false;
    bool isScoreMission = false;
    std::vector<MissionInfo> missionInfo;

    int food_MaxExist = 0;
    int food_Interval = 0;
    int food_SpawnCnt = 0;

    int Spiral_MinExist = 0;
    int Spiral_MaxExist = 0;
    int Spiral_Interval = 0;
    int Spiral_SpawnCnt = 0;

    int Donut_MinExist = 0;
    int Donut_MaxExist = 0;
    int Donut_Interval = 0;
    int Donut_SpawnCnt = 0;

    int TimeBomb_MinExist = 0;
    int TimeBomb_MaxExist = 0;
    int TimeBomb_Interval = 0;
    int TimeBomb_SpawnCnt = 0;
    int TimeBomb_FirstCount = 15;

    int Bear_MaxExist = 0;
    int Bear_Interval = 0;

    int IceCream_Interval = 1;
    int IceCreamCreator_Interval = 1;

    MysterySettingType Mystery_SettingType = MysterySettingType::Mystery_Basic;
    int Mystery_MinExist = 0;
    int Mystery_MaxExist = 0;
    int Mystery_Interval = 0;
    int Mystery_SpawnCnt = 0;

    int Chameleon_MinExist = 0;
    int Chameleon_MaxExist = 0;
    int Chameleon_Interval = 0;
    int Chameleon_SpawnCnt = 0;

    int Key_MinExist = 0;
    int Key_MaxExist = 0;
    int Key_Interval = 0;
    int Key_SpawnCnt = 0;

    S_TreeSettingType S_Tree_SettingType = S_TreeSettingType::Basic;
    std::array<ItemType, 4> JewelTreeItem = FilledWith<4>(ItemType::Line_X);
    std::array<ColorType, 4> JewelTreeItemColor = FilledWith<4>(ColorType::Rnd);

    /// The moves as the player sees them: `limit_Move` minus the move reduction.
    int LimitMove() const;
    /// Makes every cell take its pieces from above first.
    void CreateGravity();

    /// The sides that a cell may be fed from: at least one, and without the `List` mark.
    std::vector<DROP_DIR> DropSidesOf(int index) const;
    bool IsListDrop(int index) const;
    /// Whether new pieces may enter at this cell when it is the first of a chain.
    bool SpawnsAt(Point cell) const;
    /// The index of the first cell with this end of a warp, or -1.
    int FindWarp(PanelType end, int pair) const;

    std::vector<ColorType> ColorsInPlay() const;
    bool HasGoal(MissionKind kind) const;
    /// Whether reports for this family of goals count. Steles and scores need no flag.
    bool CountsFamily(MissionType family) const;
    void SetCountsFamily(MissionType family, bool on);

    FIELDS(Stage, DropDirs, isUseGravity, panels, items, colors, focus, defaultSpawnLine, foodSpawnLine,
           SpiralSpawnLine, DonutSpawnLine, TimeBombSpawnLine, MysterySpawnLine, ChameleonSpawnLine,
           KeySpawnLine, defaultSpawnLineY, foodSpawnLineY, SpiralSpawnLineY, DonutSpawnLineY,
           TimeBombSpawnLineY, MysterySpawnLineY, ChameleonSpawnLineY, KeySpawnLineY, appearColor, scoreStar1,
           scoreStar2, scoreStar3, limit_Move, missionType, isOrderNMission, isOrderSMission, isWaferMission,
           isFoodMission, isBearMission, isIceCreamMission, isJamMission, isScoreMission, missionInfo,
           food_MaxExist, food_Interval, food_SpawnCnt, Spiral_MinExist, Spiral_MaxExist, Spiral_Interval,
           Spiral_SpawnCnt, Donut_MinExist, Donut_MaxExist, Donut_Interval, Donut_SpawnCnt, TimeBomb_MinExist,
           TimeBomb_MaxExist, TimeBomb_Interval, TimeBomb_SpawnCnt, TimeBomb_FirstCount, Bear_MaxExist,
           Bear_Interval, IceCream_Interval, IceCreamCreator_Interval, Mystery_SettingType, Mystery_MinExist,
           Mystery_MaxExist, Mystery_Interval, Mystery_SpawnCnt, Chameleon_MinExist, Chameleon_MaxExist,
           Chameleon_Interval, Chameleon_SpawnCnt, Key_MinExist, Key_MaxExist, Key_Interval, Key_SpawnCnt,
           S_Tree_SettingType, JewelTreeItem, JewelTreeItemColor);
};

/// The members of `Stage` that make up the spawn gate of one kind of piece: `stage.*gate.maxExist`.
struct SpawnGateFields {
    ItemType kind = ItemType::None;
    int Stage::* minExist = nullptr;
    int Stage::* maxExist = nullptr;
    int Stage::* interval = nullptr;
    int Stage::* spawnCnt = nullptr;
    SpawnLine Stage::* columns = nullptr;
};

/// Spiral, donut, time bomb, mystery, chameleon and key, in the order a refill asks them.
std::span<const SpawnGateFields, 6> SpawnGates();
/// Null for a kind without a gate.
const SpawnGateFields* FindSpawnGate(ItemType kind);

/// The kinds that a creator tile tries, in order, before it makes a plain piece.
std::span<const ItemType> PiecesOfCreator(PanelType creator);

/// What a mystery piece turns into: one row of weights for each `MysterySettingType`.
struct MysteryData {
    std::vector<std::vector<int>> List_Prob{10, std::vector<int>(static_cast<size_t>(MysteryItemType::Last))};

    /// A row that is missing or all zero gives `Normal`. With `onlyItem`, only outcomes that leave no tile.
    MysteryItemType Draw(MysterySettingType setting, bool onlyItem) const;

    FIELDS(MysteryData, List_Prob);
};

/// What a coin-box tree leaves behind: one row of weights for each `S_TreeSettingType`.
struct S_TreeData {
    std::vector<std::vector<int>> List_Prob{5, std::vector<int>(static_cast<size_t>(S_TreeItemType::Last))};

    /// A row that is missing or all zero gives `Normal`.
    S_TreeItemType Draw(S_TreeSettingType setting) const;

    FIELDS(S_TreeData, List_Prob);
};

} // namespace plum
