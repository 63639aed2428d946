#pragma once

#include "core/singleton.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/ease.h"
#include "map3/board/board/board_digging.h"
#include "map3/board/board/board_outline.h"
#include "map3/board/board/chip_spawner.h"
#include "map3/board/board/road_gates.h"
#include "map3/board/board/taught_swap.h"
#include "map3/board/level/map_board_data.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace plum {

class BlockInterface;
class CandyFactory;
class Chip;
class Crow;
class GameMain;
class GreenSlimeParent;
class MilkCarton;
class NumberChocolateBlock;
class PastryBag;
class Slot;
class Wall;
enum class ScoreType;

/// What hits a cell: `SlotCrush(x, y, {.radius = true, .fromCrushId = id})`.
struct CellCrush {
    /// The blocks of the four straight neighbours feel it too, if they yield to that.
    bool radius = false;
    /// Without one the crush scores nothing.
    std::optional<ScoreType> scoreType = std::nullopt;
    bool includeCrushChip = true;
    /// Further chips that count in the score.
    int addScoreBlockCount = 0;
    /// The colour id of what crushes, or -1.
    int fromCrushId = -1;
    /// The way it travels.
    Side crushDir = Side::Null;
    bool doPaintJelly = false;
    /// The second colour id of a combination, or -1.
    int subId = -1;
};

/// The playing field of the map engine: it builds the cells of the current board, finds them, crushes them
/// and moves them. Its parts make the chips, draw the frames and scroll a digging level.
///
/// All distances of the board count in the space of `slotGroup`, which is scaled. The cells are its children.
class BoardManager : public OptionalSingleton<BoardManager> {
public:
    /// The distance between the centres of two cells.
    static constexpr float slotoffset = 68;
    /// The scale of `slotGroup`, once the opening zoom is over.
    static constexpr float kRestScale = 0.84f;
    static constexpr float MOVING_SLOT_TIME = 1;

    /// Null outside the map scene.
    static BoardManager* Main() { return Instance(); }

    // Building (board_builder.cpp)

    /// Builds the first board of `MapData::Main()`.
    void StartBoard();
    void CreateBoard();
    void RemoveBoard();
    /// A new cell under `slotGroup` and in the table, with the floor and fall direction of the board's data.
    Slot* CreateSlot(BoardPosition position, bool isRail, int background);
    /// Makes the block of a kind in a cell that exists. Some kinds make none. (block_builder.cpp)
    void CompatibleCreateBlock(int x, int y, IBlockType kind);

    /// Returns the pooled objects under a cell or a group of cells, and destroys the rest.
    static void DiscardCells(SceneObject* root);

    // Finding

    /// Null outside the board and in a hole.
    Slot* GetSlot(int x, int y) const { return boardData->GetSlot(x, y) ? slots(x, y).Get() : nullptr; }

    Slot* GetSlot(BoardPosition position) const { return GetSlot(position.x, position.y); }

    /// Through any wall.
    Slot* GetNearSlot(int x, int y, Side side) const { return GetSlot(BoardPosition(x, y).Step(side)); }

    BlockInterface* GetBlock(int x, int y) const;
    Chip* GetChip(int x, int y) const;
    /// The cell whose own `x` and `y` are these, wherever the table has it.
    Slot* GetSlotFromSlotPosition(int x, int y) const;
    /// In the order of `kGridPositions`.
    std::vector<Slot*> AllSlots() const;
    /// The chips that the cells hold, in the same order.
    std::vector<Chip*> AllChips() const;

    /// True for a point on the grid, in spite of the name.
    static bool IsInvalidCoordi(int x, int y) { return IsOnGrid(x, y); }

    /// True for a colour id, in spite of the name.
    static bool IsInvalidChipID(int chipID) { return IsChipColor(chipID); }

    // Places

    /// A grid point in the space of `slotGroup`, on the board or beyond it.
    static Vec3 GetSlotLocalPosition(int x, int y);
    /// The same point in the world.
    Vec3 GetSlotPosition(int x, int y) const;
    /// Between the space of `slotGroup` and the world. The depth stays.
    Vec3 ToWorld(Vec3 onBoard) const;
    Vec3 ToBoard(Vec3 world) const;
    Slot* GetSlotAtWorldPoint(Vec2 world) const;
    /// A step of that length towards a straight side.
    static Vec2 OffsetTowards(Side side, float distance);
    /// The degrees that turn a picture drawn for a cell's top edge to another straight side.
    static float TurnFromTopTo(Side side);

    // Crushing (board_crush.cpp)

    /// Hits the cell's floor, chip and block. True when it hit a block that was not yet being removed.
    bool SlotCrush(int x, int y, const CellCrush& crush);
    void DelaySlotCrush(float delay, int x, int y, const CellCrush& crush);
    bool BlockCrush(int x, int y, bool radius, int fromCrushId, int subId);
    void SetScore(int x, int y, ScoreType scoreType, int colorId, int addScoreBlockCount) const;

    // Moving (board_moves.cpp)

    /// Moves a cell with all that it holds, over whatever the table has at the target. Returns the seconds
    /// that this takes: `movingTime` for one step, twice that for eight. Call `RefreshNearSlots` afterwards.
    float MoveSlot(int fromX, int fromY, int targetX, int targetY, float movingTime, Ease easeType);
    /// Links all cells again, cuts the links at walls and tunnels, and updates `shadow`.
    void RefreshNearSlots();
    /// Swells an object, and lets it shrink back half a second later.
    static Routine TweenScaleSlot(Ref<SceneObject> object, Ease easeType);
    /// Builds the next board beyond the exit gate and pans there. After the last board it only counts.
    Routine GoNextMapOrClear();

    bool IsLastBoard() const;

    bool HasGeneratorAt(BoardPosition position) const {
        return dicGeneratorDrop.contains(position) || dicGeneratorSpecialDrop.contains(position);
    }

    Ref<GameMain> game;

    ChipSpawner spawner{*this};
    BoardOutline outline{*this};
    TaughtSwap taughtSwap{*this};
    BoardDigging digging{*this};
    RoadGates gates{*this};

    /// The board being played; a blank one before the first is built.
    std::shared_ptr<MapBoardData> boardData = std::make_shared<MapBoardData>();
    int CurrentMapIndex = 0;
    Ref<SceneObject> slotGroup;
    /// The cell table. A cell that moves is entered at its new place.
    CellGrid<Ref<Slot>> slots;
    /// Chips may slide diagonally. It is false only when every column is fed by teleports.
    bool shadow = true;

    /// Copies of the board's data, which move with their cells.
    std::map<BoardPosition, MapDataGeneratorDrop> dicGeneratorDrop;
    std::map<BoardPosition, MapDataGeneratorSpecialDrop> dicGeneratorSpecialDrop;
    CellGrid<bool> bringDownGenerator;

    /// In the order of their making. Entries whose object is gone read as empty: skip them.
    std::vector<Ref<CandyFactory>> listCandyFactory;
    std::vector<Ref<Crow>> listCrowBlock;
    std::vector<Ref<PastryBag>> listPastryBag;
    std::vector<Ref<GreenSlimeParent>> listSlime;
    std::vector<Ref<MilkCarton>> listMilkCarton;
    std::vector<Ref<NumberChocolateBlock>> listNumberChocolate;
    std::vector<Ref<SceneObject>> listCowBell;
    std::vector<Ref<Wall>> listWall;
    /// One cell of each closed rail.
    std::vector<Ref<Slot>> listRailStartSlot;
    /// The trapped figures that are not yet free, by their top-left cell.
    std::map<BoardPosition, Ref<SceneObject>> ObjRescueGingerMan;
    Ref<SceneObject> rescueGingerManGroup;
    int remainRescueFriendInBoard = 0;

    /// Swaps wait for this on a jelly level.
    bool isFirstJellyComplete = false;
    /// A test switch: see `GenerateEmptyTile`.
    int jellyModeTileTestLogicIndex = 0;

    /// The two shades of the cells' chessboard.
    std::vector<Sprite> SpritesSlotBackground;
    /// Seconds for which a special chip made by a match is invulnerable.
    float defaultMutekiTime = 0.4f;

    FIELDS(BoardManager, SpritesSlotBackground, defaultMutekiTime);

private:
    void OnCreate() override;

    void GenerateSlots();
    void AddCellMechanisms(Slot& cell);
    void AddGoalMarkers(Slot& cell);
    void GenerateBlocks();
    void GenerateChips();
    Routine MoveToNextBoard();
};

} // namespace plum
