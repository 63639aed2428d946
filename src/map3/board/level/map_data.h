#pragma once

#include "map3/board/level/map_board_data.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

struct PacketGameLevelData;

/// One goal of a level: a piece's token, such as "N1" or "O2.1", and how many to collect.
struct MapDataCollectBlock {
    /// `Null` for a name that is no goal.
    CollectBlockType GetCollectBlockType() const;
    std::string GetJsonFormat() const;

    std::string blockType;
    int count = 0;
};

/// A cell of the dig field.
struct DigCell {
    IBlockType block = IBlockType::None;
    int chip = 0;
    Powerup powerUp = Powerup::None;
    int tunnel = 0;
    DropDirection dropDirection = DropDirection::Down;
    bool dropLock = false;
    int rockCandyTile = 0;
    int param1 = 0;
    int param2 = 0;
};

/// The record of a map level: its mode, moves, goals and boards. Every start builds a new one from the two
/// level tables. A fault in them is logged and left out, so a record always comes back.
struct MapData {
    static constexpr int MaxBlockColor = kChipColors;
    static constexpr int MaxCollect = 4;
    static constexpr int MaxWidth = kGridSize;
    static constexpr int MaxHeight = kGridSize;
    static constexpr int MaxKindOfBringDown = 3;
    static constexpr int MaxBossThrowBlockCount = 6;
    static constexpr int kDefaultMoves = 30;
    static constexpr std::array<int, MaxKindOfBringDown> kDefaultBringDownWeights{33, 33, 34};

    /// The level being played; a default record until one is set. Do not keep the reference over a wait.
    static MapData& Main();
    static void SetMain(MapData record);

    // The tables (level_tables.cpp)

    static void ReceiveServerGameData(const std::vector<PacketGameLevelData>& lists);
    /// Keeps the first board of each level that the level table has.
    static void ReceiveServerMapData(const std::vector<PacketGameMapData>& lists);
    static int LevelCount();
    static bool HasLevel(int level);

    /// Every level of the table counts as hard.
    static bool IsHardLevel(int level) { return HasLevel(level); }

    static GoalTarget GetGoalTarget(int level);
    static bool IsCollectMakeSpecial(int level);

    /// 30 moves, no goals, one blank board.
    MapData();
    /// The default record when the table lacks the level.
    explicit MapData(int newGid);
    /// From records that need not be in the tables.
    MapData(const PacketGameLevelData& level, const std::vector<PacketGameMapData>& boards);

    void Reset();
    /// The first board when the index is past the end.
    const std::shared_ptr<MapBoardData>& CurrentMapBoardData();

    int SubMapCount() const { return static_cast<int>(listBoardData.size()); }

    int GetRescueGingerManCount() const;
    std::string GetCollectJsonFormat() const;
    std::string GetParamJsonFormat() const;

    // The dig field: the boards after the first, in a row (dig_field.cpp)

    void InitForDiggingMode();
    /// The step that every cell makes when the board scrolls.
    BoardPosition GetDiggingDirectionXYDelta() const;
    /// The point lies on the edge where new lines enter.
    bool DigCheckLastLine(int x, int y) const;
    /// The point of the dig field that feeds this point of the entering edge.
    BoardPosition TransformXYConsiderCurrentLineDataIndex(int x, int y) const;
    /// A blank cell outside the field.
    DigCell GetDigCell(BoardPosition point) const;

    int gid = 1;
    /// The level table was empty.
    bool isNewLevel = false;
    GoalTarget target = GoalTarget::Score;
    int moveCount = kDefaultMoves;
    int orgMoveCount = kDefaultMoves;
    /// Read and written, but no rule uses it.
    int reducingMoveCount = 0;
    std::array<MapDataCollectBlock, MaxCollect> collectBlocks;

    /// Shared with the board on screen, which outlives the record after a win.
    std::vector<std::shared_ptr<MapBoardData>> listBoardData;
    int currentBoardDataIndex = 0;

    /// How many bring-down pieces or crackers the generators keep on the board.
    int keepShowBringDownObjectCount = 3;
    std::array<int, MaxKindOfBringDown> dropBringDownProb = kDefaultBringDownWeights;
    std::vector<int> dropRandomBringDown;

    std::array<IBlockType, MaxBossThrowBlockCount> bossThrowObsLists{
        IBlockType::ChocolateJail, IBlockType::Crunky_HP1, IBlockType::Crunky_HP2,
        IBlockType::Crunky_HP3,    IBlockType::Crow,       IBlockType::MagicalCrow};
    std::array<int, MaxBossThrowBlockCount> bossThrowObsProbs{};

    /// The cells move 1 up, 2 down, 3 right or 4 left.
    int diggingScrollDirection = 1;
    /// How many lines have scrolled in.
    int currentLineDataIndex = 0;
    int widthDig = 0;
    int heightDig = 0;

private:
    void Read(const PacketGameLevelData& level, const std::vector<PacketGameMapData>& boards);
    void ReadGoals(std::string_view field);
    void ReadModeParameter(std::string_view item);
    void SetWidthDigAndHeightDig();

    /// Column by column.
    std::vector<DigCell> digCells;
};

} // namespace plum
