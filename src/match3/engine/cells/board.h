#pragma once

#include "boards/activity.h"
#include "engine/base/math.h"
#include "engine/scene/scene_object.h"
#include "match3/engine/cells/cell_reservation.h"
#include "match3/engine/cells/tile_stack.h"
#include "match3/engine/level_member.h"
#include "match3/engine/per_level.h"
#include "match3/pieces/items/item.h"
#include "match3/stage/stage_enums.h"

#include <array>
#include <bitset>
#include <span>
#include <string>
#include <vector>

namespace plum {

class Board;
class BottleCagePanel;
class ConveyerBeltPanel;
class FoodArvPanel;
class GravityDisplayer;
class MatchManager;
class RingPanel;
struct Stage;

using Cells = std::vector<Board*>;

/// Lists of the special tiles on the field, shared by all cells. They are filled as the tiles are placed.
struct FieldLists {
    Cells m_ListMagicColorBoard;
    /// The bottles that still need keys.
    std::vector<BottleCagePanel*> m_ListBottlePanel;
    std::vector<RingPanel*> m_ListRingPanel;
    /// The number of warp entries, which is also how many warps one piece may pass in a move.
    int m_WarpCount = 0;
    std::vector<Panel*> m_ListWarpPanel;
    std::vector<FoodArvPanel*> m_ListFoodArvPanel;
    std::vector<Panel*> m_ListBearStartPanel;
    std::vector<ConveyerBeltPanel*> m_ListConveyerBeltPanel;

    /// A tutorial page has chosen the colours of the next pieces to enter.
    bool isTutorialSeed = false;
    std::vector<ColorType> List_Seed;
};

/// How `Board::GenItem` brings a piece in: `GenItem(type, color, {.falling = true})`.
struct GenOptions {
    int value = 0;
    /// The piece grows one cell upstream, ready to fall in.
    bool falling = false;
    bool score = false;
    /// The piece is a copy of one that has passed a warp or a belt's end, and keeps its `value`.
    bool copy = false;
    /// The piece grows in its cell.
    bool scale = false;
};

/// One hit on a cell: `Brust({.rangebrust = true, .type = ItemType::Bomb})`.
struct Hit {
    /// An area hit leaves the cell free during its delay. Any other hit marks the cell as busy at once.
    bool rangebrust = false;
    float delay = 0;
    bool sound = true;
    bool comboscore = false;
    /// The special piece that caused the hit, or `None`.
    ItemType type = ItemType::None;
};

/// One of the 81 cells of the field. It has a stack of tiles and at most one piece.
///
/// A cell knows its neighbours and which of them feed it with pieces. It finds the matches that its piece is
/// part of, refills itself, and runs every burst and tile hit. Meanwhile it is marked as busy. Cells, pieces
/// and tiles live as long as the level scene, so they refer to each other with plain pointers.
class Board : public Component, public TileStack, public LevelMember {
public:
    static FieldLists& Lists() { return PerLevel<FieldLists>(); }

    /// Empties the cell and gives it its place and drop directions.
    void Init(int x, int y, Stage& stage);

    // Neighbours; null beyond the edge of the field.

    int Index() const { return X + MatchDefine::MaxX * Y; }

    Vec3 GetBoardPos() const;

    Board* At(SQR_DIR side) const { return neighbours[static_cast<size_t>(side)]; }

    Board* At(DROP_DIR side) const { return At(SideOf(side)); }

    Board* At(ConveyerBeltDir side) const { return At(SideOf(side)); }

    Board* Top() const { return At(SQR_DIR::TOP); }

    Board* Bottom() const { return At(SQR_DIR::BOTTOM); }

    Board* Left() const { return At(SQR_DIR::LEFT); }

    Board* Right() const { return At(SQR_DIR::RIGHT); }

    Board* TopLeft() const { return At(SQR_DIR::TOPLEFT); }

    Board* TopRight() const { return At(SQR_DIR::TOPRIGHT); }

    Board* BottomLeft() const { return At(SQR_DIR::BOTTOMLEFT); }

    Board* BottomRight() const { return At(SQR_DIR::BOTTOMRIGHT); }

    /// Top, bottom, left, right.
    std::array<Board*, 4> Sides() const { return {Top(), Bottom(), Left(), Right()}; }

    /// This cell and the cells in that direction, up to the edge. A `limit` above 0 limits their number.
    Cells GetBoardDir(SQR_DIR dir, int limit = 0);
    /// All cells up to `range` steps away, row by row. With `onlyBoundary`, only the outer ring of that
    /// square.
    Cells GetBoardAround(int range, bool onlyBoundary) const;
    /// The same for the 2 x 2 block that has this cell at its top left.
    Cells GetBoardAround2X2(int range, bool onlyBoundary) const;

    // Where pieces come from. The *feeder* is the neighbour that passes its piece on to this cell.

    DROP_DIR Drop_Dir() const { return dropDir; }

    /// Selects one of `PossibleDrop_Dirs`.
    void SetDrop_Dir(DROP_DIR side);

    bool HasSeveralFeeders() const { return PossibleDrop_Dirs.size() > 1; }

    Board* Drop() const { return feeder; }

    /// The feeder or, for a warp exit, the warp's entry.
    Board* RealDrop() const { return m_IsWarpOutBoard ? m_WarpInBoard : feeder; }

    /// The neighbour on each possible side; entries may be null.
    std::span<Board* const> Drops() const { return feeders; }

    bool IsFedBy(const Board* source) const;
    /// The cells beside the feeder, as seen from here.
    Board* DropLeft() const;
    Board* DropRight() const;
    /// The cells that this one feeds, without solid blocks.
    Cells DropReference() const;
    /// The cells that this one feeds, with solid blocks but without `Creator_Empty`.
    Cells GravityReference() const;
    /// The unit vector towards the feeder.
    Vec3 GetDropVector() const;
    /// The offset of one cell in the direction in which pieces fall.
    Vec3 GetWarpDropVector() const;
    /// The nearest cell above that is no gap.
    Board* GetTopBoard() const;
    /// The cell that pieces really come from: gaps are skipped, and a warp is followed.
    Board* GetDropBoard() const;

    // The piece.

    /// Null for an empty cell.
    Item* Piece() const { return m_Item; }

    bool IsItemExist() const { return m_Item && m_Item->Owner()->IsActiveSelf(); }

    bool IsItemMatch() const { return m_Item && m_Item->Match; }

    bool IsItemSwitch() const { return m_Item && m_Item->Switch; }

    bool IsItemDrop() const { return m_Item && m_Item->Drop; }

    bool IsItemBrust() const { return m_Item && m_Item->m_Brust; }

    bool IsItemArountBrust() const { return m_Item && m_Item->ArountBrust; }

    bool IsItemHaveNextItem() const { return m_Item && m_Item->HaveNextItem; }

    bool Holds(ItemType type) const { return m_Item && m_Item->m_ItemType == type; }

    bool isCreator() const { return m_IsCreatorEmpty || m_PieceCreator; }

    // Piece and tiles together.

    bool IsNowItemEmpty() const { return !m_Item && IsPanelItemExist(); }

    bool IsNowItemMatch() const { return IsPanelItemMatch() && IsItemMatch(); }

    bool IsNowItemSwitch() const { return IsPanelItemSwitch() && IsItemSwitch(); }

    bool IsNowMatchSwitch() const { return IsItemMatch() && IsNowItemSwitch(); }

    bool IsNowItemBrust() const { return IsItemBrust() && IsPanelItemBrust() && !m_ItemBrusting; }

    bool IsNowPanelBrustDestroy() const { return IsPanelBrustDestroy() && !m_PanelBrusting; }

    bool IsNowBoardBrust() const { return IsNowItemBrust() || IsNowPanelBrustDestroy(); }

    /// The piece may leave now.
    bool IsNowItemDrop() const { return m_Item && !m_ItemBrusting && !m_DropAnim && LetsPieceGo(); }

    /// The cell may take or pass on a falling piece.
    bool IsCondItemDrop() const { return IsPanelItemExist() && (m_Item ? LetsPieceGo() : IsPanelItemDrop()); }

    // Busy marks. A move ends only when no cell is busy. Other classes can set a mark only
    // through a hold or a reservation, which clears it again however their routine ends.

    bool IsBusy() const { return IsPieceBursting() || IsTileHitRunning() || IsPieceMoving(); }

    bool IsPieceBursting() const { return m_ItemBrusting; }

    /// The piece is falling in, being swapped or jumping.
    bool IsPieceMoving() const { return m_DropAnim; }

    bool IsTileHitRunning() const { return !m_PanelBrusting_Ctn.IsIdle(); }

    /// The tiles have just been hit, and ignore further hits for a moment.
    bool AreTilesGuarded() const { return m_PanelBrusting; }

    /// Keeps the cell busy, and changes nothing else.
    ActivityHold HoldBusy() { return m_PanelBrusting_Ctn.Hold(); }

    /// The piece does not fall, match or get replaced by a gift. It can still be hit.
    CellReservation HoldPieceInPlace();
    /// Like `HoldPieceInPlace`, and the piece cannot be hit either.
    CellReservation ReservePiece();
    /// Like `ReservePiece`, and the tiles cannot be hit either.
    CellReservation ReservePieceAndTiles();

    // What the matching step notes on a cell.

    /// The piece or a tile has changed, so the matching step must look for a match here.
    void RequestMatchCheck() { m_MatchingCheck = true; }

    bool NeedsMatchCheck() const { return m_MatchingCheck; }

    /// Whether a check was requested; clears the request.
    bool TakeMatchCheck() { return std::exchange(m_MatchingCheck, false); }

    /// The piece is part of a match, and bursts at the next `BurstIfMatched`.
    void MarkMatched() { m_isMatchBrust = true; }

    bool IsMatched() const { return m_isMatchBrust; }

    /// A match has earned a special piece here. It appears when the burst of the present piece ends.
    void EarnPiece(ItemType type) { m_NextItemType = type; }

    ItemType EarnedPiece() const { return m_NextItemType; }

    // Placing tiles and pieces (board_place.cpp).

    void DefaultPanel(PanelType type, int def, int val, const std::string& addInfo = {});
    /// Puts a tile on the stack. Null for a part of a large tile whose top left part is missing.
    Panel* GenPanel(PanelType type, int def, int val = 0, const std::string& addInfo = {});
    /// Places a belt or an edge marker. These are kept in `Lists()`, not on the stack.
    void GenSpecialPanel(PanelType type, int def, int val, const std::string& addInfo = {});
    ConveyerBeltPanel* GetConveyerBeltPanel() const;
    /// Removes the floor and all stacked tiles.
    void PanelDestroy();
    void PanelDestroy(PanelType type);
    void PanelDestroy(Panel* panel);
    static void AddMgrVarClear();
    static void SpecialPanelDestory();

    /// Creates the cell's piece. A piece that was here is removed and counts for its goal. Does nothing for
    /// `None`.
    Item* GenItem(ItemType type, ColorType color, GenOptions options = {});
    /// Creates a piece at this cell's position that belongs to no cell, such as a flying butterfly.
    Item* CreateItem(ItemType type, ColorType color);
    /// Removes the piece without counting it.
    void ItemDestroy();
    /// Exchanges the pieces of two cells. Their pictures stay where they are.
    void SwapPieceWith(Board* other);

    /// A belt takes the piece off the cell. The next belt cell finds it through `LiftedPiece`.
    void LiftPiece() { CoveyerItem = std::exchange(m_Item, nullptr); }

    Item* LiftedPiece() const { return CoveyerItem; }

    /// Makes a piece that was lifted off another cell the piece of this one.
    void ReceivePiece(Item* piece);

    // Finding matches (board_match.cpp). The results never contain this cell itself.

    bool CheckColorMatch(ColorType color, SQR_DIR dir) const;
    /// The length of the run of `color` that starts beside this cell; its cells are appended to `run`.
    int FindMatches_Dir_Recursive(ColorType color, SQR_DIR dir, Cells* run = nullptr) const;
    void FindMatchesHorizontal(Cells& line) const;
    void FindMatchesVertical(Cells& line) const;
    void FindMatchesSquare(Cells& square) const;
    /// All cells that match with this one's piece; valid until the next call.
    const Cells& FindMatchesAround(int matches = 2);
    /// Whether either piece would be part of a match if the two were swapped.
    bool WouldMatchAfterSwap(Board* other);

    // Falling and spawning (board_drop.cpp).

    /// Moves at most one piece into each cell of the chain that ends here, and says whether pieces can keep
    /// coming through this cell. `asker` is the cell downstream.
    bool GravityDropItemRow(const Board* asker = nullptr);
    /// The same for a field on which everything falls down.
    bool DropItemRow(const Board* asker = nullptr);
    void ChangeDropDir();
    /// True when no cell downstream is waiting for this cell's piece.
    bool CheckLastDrop() const;
    /// Takes the piece of `from` and lets it fall in.
    void ItemDrop(Board* from, bool side);
    void ItemDropAnim(bool create, bool side);
    /// Called when the board has settled. The piece may again pass the warps and cells that it has passed.
    void ForgetTravels();

    // Bursts and tile hits (board_burst.cpp).

    /// Bursts the piece, or hits the tile when the piece cannot burst.
    void Brust(Hit hit = {});
    void BurstIfMatched();
    /// Fires the piece together with its partner of a swap. With `None` the piece is removed without firing.
    void CombineBrust(ItemType partner, SwappedPair pair = {});
    /// Collects the piece without a burst, as happens to a food at its exit.
    void Take();
    /// `aroundRoot` is the bursting neighbour, or null for a hit on the cell itself.
    void PanelBrust(Board* aroundRoot);
    void AroundBrust();
    void MysteryChange(ColorType color);

    bool IsJamPanelPossible() const;
    void JamPanelCreate(float delay = 0);
    /// Spreads jam along a shot, and says whether the shot still carries it.
    bool JamPanelCreateCountinue(bool jam);
    /// A short animation: the cell grows and shrinks back.
    void PointJamPanel(float delay);

    int X = 0;
    int Y = 0;
    MatchManager* MatchMgr = nullptr;
    Stage* m_CSD = nullptr;

    /// The floor, which is not in the stack.
    Panel* m_DefaultPanel = nullptr;
    FoodArvPanel* m_FoodArrive = nullptr;
    /// The creator tile in this cell, if it is one of the nine that make special kinds of pieces.
    Panel* m_PieceCreator = nullptr;
    GravityDisplayer* m_GravityDisplayer = nullptr;

    Board* m_WarpOutBoard = nullptr;
    Board* m_WarpInBoard = nullptr;
    bool m_IsWarpInBoard = false;
    bool m_IsWarpOutBoard = false;
    bool m_IsCreatorEmpty = false;
    bool m_IsConveyerBeltBoard = false;
    bool m_IsCakeBoard = false;
    bool m_IsJamBoard = false;
    bool m_IsRingBoard = false;

    /// The level names this cell as the end of a drop chain.
    bool isListDrop = false;
    std::vector<DROP_DIR> PossibleDrop_Dirs;

private:
    friend class CellReservation;

    /// Adds up the score of one burst and of the tile hit that it causes.
    struct ScoreTally {
        int m_BrustScore = 0;
        ColorType color = ColorType::None;
        bool m_ItemScoreDelay = false;
        bool m_PanelScoreDelay = false;
    };

    /// A piece in a warp is drawn a little behind the other pieces.
    static constexpr float kWarpDepth = 0.02f;

    void ReadDropDirections();
    Cells CellsOfSquare(int range, int extra, bool onlyBoundary) const;

    bool LetsPieceGo() const {
        return m_Item->Drop && IsPanelItemDrop() && !(m_IsWarpInBoard && IsOutOfWarps());
    }

    bool IsOutOfWarps() const;

    Panel* MakePanel(PanelType type, int def, int val, const std::string& addInfo);
    Panel* FindSharedPanel(PanelType type, int val) const;
    void NoteStackedPanel(Panel* panel);
    void PlaceOnEdge(Panel* marker, float distance) const;
    Board* FindWarpPartner(PanelType partner, int pair) const;

    void FindLine(Cells& line, SQR_DIR firstSide, int atLeast) const;

    bool DropRow(const Board* asker, bool straightDown);
    bool FillFrom(Board* source);
    bool FillFromSide(bool straightDown);
    bool MayGiveTo(const Board* receiver) const;
    bool TopSpawnItem();
    bool CreatorSpawnItem(Board* top);
    void SpawnFirstOf(std::span<const ItemType> kinds, bool isTop);
    void WarpItemFrom(Board* entry);
    Board* SideDrop();
    bool CanSlideFrom(const Board* side) const;
    bool WaitsForPiece(int warpsLeft) const;
    bool CheckLastDrop(int warpsLeft) const;

    void ApplyHit(Hit hit);
    void BeginPieceBurst();
    void EndPieceBurst();
    Completion WhenPieceHasBurst(bool comboScore, bool hitsTile);
    void OnTileHitAnswered(bool success, Panel* panel, ActivityHold busy);
    void CountItem();
    void HandOverScore();
    Routine Co_ItemBrustComplete(int serial);
    Routine Co_TakeComplete(int serial);
    Routine Co_PanelBrustComplete(Panel* panel, ActivityHold busy);
    Routine Co_PointJamPanel(float delay);

    Item* m_Item = nullptr;
    Item* CoveyerItem = nullptr;
    ItemType m_NextItemType = ItemType::None;
    bool m_isMatchBrust = false;
    bool m_MatchingCheck = false;
    bool m_ItemBrusting = false;
    bool m_DropAnim = false;
    bool m_PanelBrusting = false;
    ActivityCounter m_PanelBrusting_Ctn;

    std::array<Board*, 9> neighbours{};
    DROP_DIR dropDir = DROP_DIR::U;
    Board* feeder = nullptr;
    Cells feeders;
    /// Which diagonal a slide tries first.
    SQR_DIR Side_Dir = SQR_DIR::TOPLEFT;
    /// A drop pass is going through this cell; meeting it again means the feeders form a circle.
    bool onDropPath = false;

    /// The cells that this one's piece has fallen through since the board last settled.
    std::bitset<kCellCount> passedCells;
    RoutineHandle fall;

    /// The piece that this cell is bursting or taking.
    Item* burstingItem = nullptr;
    /// Counts the bursts, so that the completion of an earlier burst can be ignored.
    int burstSerial = 0;
    ScoreTally score;
    Cells MatchItemList;
    RoutineHandle PointJamPanelRoutine;
};

} // namespace plum
