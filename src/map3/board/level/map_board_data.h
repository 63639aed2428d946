#pragma once

#include "map3/board/level/cell_grid.h"
#include "map3/board/level/cell_groups.h"
#include "map3/board/level/generator_drops.h"
#include "map3/board/level/map_enums.h"

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

struct PacketGameMapData;

/// One board of a map level: what each cell starts with. docs/map_levels.md gives its text.
///
/// Playing changes it: the cells keep `slots`, `chips` and `blocks` current, and the first fill turns the
/// colour digits of `chips` into colour ids.
struct MapBoardData {
    static constexpr int width = kGridSize;
    static constexpr int height = kGridSize;
    /// Values of `chips`. A random chip stands there only before the first fill.
    static constexpr int kNoChip = -1;
    static constexpr int kRandomChip = 0;
    static constexpr std::array<int, kChipColors> kDefaultColorWeights{25, 25, 25, 25, 0, 0};

    /// Values of `chips` that are no colour digit, and make no chip.
    static constexpr bool IsReservedChipValue(int value) { return value == 9 || value == 10; }

    /// The builder puts a plain chip into a cell with this value and this block.
    static constexpr bool StartsWithChip(int value, IBlockType block) {
        return value >= 0 && !IsReservedChipValue(value) &&
               (block == IBlockType::None || IsBlockTypeIncludingChip(block));
    }

    /// A blank board: every cell exists and has a random chip.
    MapBoardData() = default;
    /// What is wrong in the record is logged and left out.
    explicit MapBoardData(const PacketGameMapData& packetData);

    bool GetSlot(int x, int y) const { return slots.Get(x, y); }

    int GetChip(int x, int y) const { return chips.Get(x, y); }

    bool IsExitPosition(int x, int y) const { return x == gateExitX && y == gateExitY; }

    bool HasTutorialCells() const;
    /// The two are the cells of the taught swap, either way round.
    bool IsTutorialPair(BoardPosition a, BoardPosition b) const;

    /// The moving groups, then the rotating ones.
    template <class Visit>
    void ForEachGroup(Visit visit) {
        for (MapDataMovingSlot& group : listMovingSlot) {
            visit(group);
        }
        for (MapDataRotationSlot& group : listRotationSlot) {
            visit(group);
        }
    }

    // Play (map_board_data.cpp)

    /// Fills the bags, and prepares the groups and the dig field of the current level.
    void InitForGamePlay();
    /// Gives every random chip a colour that makes no match.
    void FirstChipGeneration();
    /// A colour id from the bag.
    int GetRandomChip() const;
    /// The given colour only when the bag holds no other.
    int GetRandomChipExceptOneColor(int exceptColorId) const;
    static int GetRandomBringDown();
    /// Adds a colour that the board lacks, to the bag and to the special generators of the running board.
    void AddChipTypeInRandomList(std::map<BoardPosition, MapDataGeneratorSpecialDrop>& specialGenerators);
    int GetChipCount() const;
    /// A bag that holds each index as often as its weight says.
    static std::vector<int> GenerateRandomList(std::span<const int> weights);

    // The fields of its table record (board_text_writer.cpp)

    std::string GetBoardJsonFormat(GoalTarget goalTarget) const;
    std::string GetSlotInfoJsonFormat(int x, int y, GoalTarget goalTarget) const;
    std::string GetRoadJsonFormat() const;
    std::string GetGeneratorDropJsonFormat() const;
    std::string GetGeneratorSpecialDropJsonFormat() const;
    std::string GetDropBlockProbJsonFormat() const;
    std::string GetMovingJsonFormat() const;
    std::string GetRotaitonJsonFormat() const;
    std::string GetMapParamJsonFormat() const;

    // Editing, for the reader and for level tools (board_editing.cpp)

    /// Also removes a block that holds no chip.
    void SetChip(int x, int y, ChipType chipType, int color);
    void SetBlock(int x, int y, IBlockType kind);
    void SetRailNextPosition(int x, int y, int nextX, int nextY);
    void RemoveRail(int x, int y);
    void SetRescueBear(int x, int y, int bearWidth, int bearHeight);
    void RemoveRescueBear(int x, int y);
    MapDataGeneratorDrop& AddGeneratorDropList(BoardPosition cell);
    void RemoveGeneratorDropList(BoardPosition cell);
    void SetGeneratorDropBlock(BoardPosition cell, int index, std::string_view token);
    MapDataGeneratorSpecialDrop& AddGeneratorSpecialDropList(BoardPosition cell);
    void RemoveGeneratorSpecialDropList(BoardPosition cell);
    void SetGeneratorSpecialDropBlock(BoardPosition cell, int index, std::string_view token, int weight);
    void AddRotationSlot(bool isGrid, int centerX, int centerY, int size, bool isClockwork);
    void RemoveRotationSlot(int centerX, int centerY);
    void RemoveMovingSlot(int startX, int startY);

    // Cells and what stands in them

    CellGrid<bool> slots{true};
    CellGrid<int> chips;
    CellGrid<Powerup> powerUps;
    CellGrid<IBlockType> blocks;
    /// A pastry bag's turns between shots, and its jails in each.
    CellGrid<int> param1;
    CellGrid<int> param2;
    /// A number chocolate's number.
    CellGrid<int> inOrder;
    /// No obstacle spreads or is thrown here.
    CellGrid<bool> safeObsSlot;
    CellGrid<bool> yarn;
    CellGrid<int> clothButton;
    CellGrid<int> ribbon;
    CellGrid<int> knot;

    // Floors

    CellGrid<int> rockCandyTile;
    CellGrid<bool> jellyTile;
    CellGrid<bool> milkTile;
    /// As read, only on a trapped figure's top-left cell; building spreads it over all its cells.
    CellGrid<RescueGingerManSize> rescueGinerManSize;
    /// How far the cell lies to the right of that corner, and below it.
    CellGrid<int> rescueGingerManSubPosX;
    CellGrid<int> rescueGingerManSubPosY;

    // How the chips move

    CellGrid<DropDirection> dropDirection;
    CellGrid<bool> dropLock;
    /// A horizontal wall lies above its cell, a vertical one on its right.
    CellGrid<bool> wallsH;
    CellGrid<bool> wallsV;
    CellGrid<bool> dropWallsH;
    CellGrid<bool> dropWallsV;
    CellGrid<int> tunnel;
    CellGrid<int> teleport;
    CellGrid<bool> rail;
    CellGrid<int> railImage;
    std::map<BoardPosition, BoardPosition> dicRailNextPosition;
    std::vector<MapDataMovingSlot> listMovingSlot;
    std::vector<MapDataRotationSlot> listRotationSlot;

    // New chips

    std::map<BoardPosition, MapDataGeneratorDrop> dicGeneratorDropBlock;
    std::map<BoardPosition, MapDataGeneratorSpecialDrop> dicGeneratorSpecialDropBlock;
    CellGrid<bool> bringDownGenerator;
    CellGrid<bool> bringDownGoal;
    std::array<int, kChipColors> dropBlockProb = kDefaultColorWeights;
    std::vector<int> dropRandomChipColor;
    int chipCount = 0;

    int gateEnterX = -1;
    int gateEnterY = -1;
    int gateExitX = -1;
    int gateExitY = -1;
    int tutorial1X = -1;
    int tutorial1Y = -1;
    int tutorial2X = -1;
    int tutorial2Y = -1;
    /// No table gave this board.
    bool isNewMap = false;

private:
    void NewRandomChipFirstGeneration(int x, int y);
};

} // namespace plum
