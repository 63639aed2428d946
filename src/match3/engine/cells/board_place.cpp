// How a cell gets and loses its tiles and its piece.

#include "match3/engine/cells/board.h"

#include "engine/base/log.h"
#include "engine/tween/ease.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/items/item_manager.h"
#include "match3/pieces/object_pool.h"
#include "match3/pieces/tiles/belt.h"
#include "match3/pieces/tiles/panel_kinds.h"
#include "match3/pieces/tiles/panel_manager.h"
#include "match3/pieces/tiles/panel_multi.h"
#include "match3/stage/stage_record.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kHalfCell = kCellSize / 2;
/// A bear start sits a little inside its cell.
constexpr float kBearStartDistance = kHalfCell - 0.08f;

constexpr float kGrowFromScale = 0.3f;
constexpr float kGrowBeforeFallSeconds = 0.13f;
constexpr float kGrowInPlaceSeconds = 0.2f;

/// Tile kinds with a positive number are drawn behind the pieces, the others in front.
float DepthOf(PanelType type) {
    const float depth = static_cast<float>(type) / 100;
    // The extra half keeps the front tiles clear of the pieces: number 20 gives 0.2, number -20
    // gives -0.7, and zero gives -0.5.
    return depth > 0 ? depth : depth - 0.5f;
}

void ReturnToPool(const Panel* panel) {
    panel->Level().pool->Restore(panel->Owner());
}

template <class List>
void ReturnAllToPool(List& panels) {
    std::ranges::for_each(panels, ReturnToPool);
    panels.clear();
}

/// A fall waits for this to end. It is a routine and not a tween, because tweens can be killed from outside.
Routine GrowIn(Item* item, float seconds) {
    item->m_CreateAnim = true;
    for (float time = 0; time < seconds; time += GameClock().DeltaTime()) {
        item->Owner()->SetScale(Lerp(kGrowFromScale, 1.0f, ApplyEase(kDefaultEase, time / seconds)));
        co_await NextFrame();
    }
    // The loop ends without reaching the full size exactly, so it is set here.
    item->Owner()->SetScale(1);
    item->m_CreateAnim = false;
}

} // namespace

// The new panel is not yet listed anywhere. The caller must store it, and must expect null for a
// kind that does not exist.
Panel* Board::MakePanel(PanelType type, int def, int val, const std::string& addInfo) {
    Panel* panel = Level().panels->CreatePanel(type, Owner());
    if (!panel) {
        LogError("Cell {},{} asks for tile {}, which does not exist", X, Y, EnumName(type));
        return nullptr;
    }

    panel->Owner()->position = {0, 0, DepthOf(type)};
    panel->Init(this, type, def, val, addInfo);
    return panel;
}

void Board::DefaultPanel(PanelType type, int def, int val, const std::string& addInfo) {
    // The first default tile stays; later calls are ignored until PanelDestroy has removed it.
    if (!m_DefaultPanel) {
        m_DefaultPanel = MakePanel(type, def, val, addInfo);
    }
}

Panel* Board::GenPanel(PanelType type, int def, int val, const std::string& addInfo) {
    // These tiles cover several cells but exist once. A Stele with val 30 is created by cell 30,
    // while cell 31 with the same val pushes the panel of cell 30 onto its own tiles. The owning
    // cell must therefore be set up first, or the others get nothing.
    const bool isShared = (type >= PanelType::JewelTree_B && type <= PanelType::JewelTree_D) ||
                          (type == PanelType::Stele && val != Index());
    Panel* panel = isShared ? FindSharedPanel(type, val) : MakePanel(type, def, val, addInfo);
    if (!panel) {
        return nullptr;
    }

    PushTile(panel);
    // A shared panel was noted when its own cell created it. Noting it again would enter it twice
    // in the level's lists.
    if (!isShared) {
        NoteStackedPanel(panel);
    }
    return panel;
}

Panel* Board::FindSharedPanel(PanelType type, int val) const {
    const bool isStele = type == PanelType::Stele;
    // For a Stele, val is the index of the owning cell. For a jewel tree the owner follows from
    // the part's kind and this cell's place.
    const Point place = isStele ? Point::OfIndex(val) : AnchorOf(type, {X, Y});
    const Board* anchor = MatchMgr->GetBoard(place.x, place.y);
    return anchor ? anchor->GetPanel(isStele ? PanelType::Stele : PanelType::JewelTree_A) : nullptr;
}

void Board::NoteStackedPanel(Panel* panel) {
    switch (panel->m_PanelType) {
    case PanelType::Cake_A:
    case PanelType::Cake_B:
    case PanelType::Cake_C:
    case PanelType::Cake_D: m_IsCakeBoard = true; break;
    case PanelType::Jam: m_IsJamBoard = true; break;
    case PanelType::Creator_Empty: m_IsCreatorEmpty = true; break;
    case PanelType::MagicColor: Lists().m_ListMagicColorBoard.push_back(this); break;
    case PanelType::Bottle_Cage:
        Lists().m_ListBottlePanel.push_back(static_cast<BottleCagePanel*>(panel));
        break;
    case PanelType::Ring:
        m_IsRingBoard = true;
        Lists().m_ListRingPanel.push_back(static_cast<RingPanel*>(panel));
        break;
    case PanelType::Stele:
        static_cast<StelePanel*>(panel)->SetSteleBoards(static_cast<SteleType>(panel->Defence));
        break;
    default:
        // A cell remembers one piece creator, so one that is placed later replaces the earlier.
        if (IsPieceCreator(panel->m_PanelType)) {
            m_PieceCreator = panel;
        }
    }
}

// Belts and edge markers are not pushed onto the cell's tiles. The level's lists keep them
// instead, so PanelDestroy leaves them alone and SpecialPanelDestory returns them to the pool.
void Board::GenSpecialPanel(PanelType type, int def, int val, const std::string& addInfo) {
    if (!IsSpecialPanel(type)) {
        LogError("Tile {} is neither a belt nor an edge marker", EnumName(type));
        return;
    }
    Panel* panel = MakePanel(type, def, val, addInfo);
    if (!panel) {
        return;
    }

    FieldLists& lists = Lists();
    switch (type) {
    case PanelType::ConveyerBelt:
        lists.m_ListConveyerBeltPanel.push_back(static_cast<ConveyerBeltPanel*>(panel));
        m_IsConveyerBeltBoard = true;
        break;
    case PanelType::JellyBearStart:
        PlaceOnEdge(panel, kBearStartDistance);
        lists.m_ListBearStartPanel.push_back(panel);
        break;
    case PanelType::FoodArrive:
        PlaceOnEdge(panel, kHalfCell);
        m_FoodArrive = static_cast<FoodArvPanel*>(panel);
        lists.m_ListFoodArvPanel.push_back(m_FoodArrive);
        break;
    case PanelType::Warp_Out:
        // The negative distance puts the exit on the side where pieces come in, while an entry
        // sits on the side where they leave.
        PlaceOnEdge(panel, -kHalfCell);
        lists.m_ListWarpPanel.push_back(panel);
        m_IsWarpOutBoard = true;
        // The partner is looked up in the stage data and not among the markers, so either end of a
        // pair can be placed first. It is null if the stage has no such partner.
        m_WarpInBoard = FindWarpPartner(PanelType::Warp_In, val);
        break;
    default:
        PlaceOnEdge(panel, kHalfCell);
        lists.m_ListWarpPanel.push_back(panel);
        // Only entries are counted, so a pair counts once although both of its markers are in the
        // list.
        ++lists.m_WarpCount;
        m_IsWarpInBoard = true;
        m_WarpOutBoard = FindWarpPartner(PanelType::Warp_Out, val);
    }
}

/// `distance` is measured in the direction of the fall. The markers' pictures assume that pieces fall down.
void Board::PlaceOnEdge(Panel* marker, float distance) const {
    const Vec2 towardsFeeder = GetDropVector();
    // The vector points against the fall, hence the minus sign.
    marker->Owner()->SetLocalPosition(towardsFeeder * -distance);
    marker->Owner()->rotation = AngleOf(towardsFeeder) - 90;
}

Board* Board::FindWarpPartner(PanelType partner, int pair) const {
    const int index = m_CSD->FindWarp(partner, pair);
    return index < 0 ? nullptr : MatchMgr->m_ListBoard[index];
}

ConveyerBeltPanel* Board::GetConveyerBeltPanel() const {
    const std::vector<ConveyerBeltPanel*>& belts = Lists().m_ListConveyerBeltPanel;
    // The cell keeps no pointer to its belt, so the level's list is searched for the belt that
    // stands on it. The result is null if there is none.
    const auto belt = std::ranges::find(belts, this, &Panel::m_Board);
    return belt == belts.end() ? nullptr : *belt;
}

void Board::PanelDestroy() {
    if (m_DefaultPanel) {
        ReturnToPool(std::exchange(m_DefaultPanel, nullptr));
    }
    std::ranges::for_each(RemoveAllTiles(), ReturnToPool);
}

void Board::PanelDestroy(PanelType type) {
    PanelDestroy(GetPanel(type));
}

void Board::PanelDestroy(Panel* panel) {
    if (RemoveTile(panel)) {
        ReturnToPool(panel);
    }
}

void Board::AddMgrVarClear() {
    // These lists merely point at cells and tiles that are kept elsewhere, so nothing goes back to
    // the pool here.
    Lists().m_ListMagicColorBoard.clear();
    Lists().m_ListBottlePanel.clear();
    Lists().m_ListRingPanel.clear();
}

void Board::SpecialPanelDestory() {
    FieldLists& lists = Lists();
    lists.m_WarpCount = 0;
    // Here the lists are the record of the panels, so each is returned to the pool before its list
    // is cleared.
    ReturnAllToPool(lists.m_ListWarpPanel);
    ReturnAllToPool(lists.m_ListFoodArvPanel);
    ReturnAllToPool(lists.m_ListBearStartPanel);
    ReturnAllToPool(lists.m_ListConveyerBeltPanel);
}

Item* Board::GenItem(ItemType type, ColorType color, GenOptions options) {
    // Asking for no piece leaves the present one untouched.
    if (type == ItemType::None) {
        return nullptr;
    }

    if (m_Item) {
        // A bear that gets away turns into a plain piece, and must not count as caught.
        if (type != ItemType::Normal || !Holds(ItemType::JellyBear)) {
            CountItem();
        }
        // The old piece goes before the new one is made, so the cell is left empty if the creation
        // fails.
        ItemDestroy();
    }

    m_Item = Level().items->CreateItem(type);
    if (!m_Item) {
        return nullptr;
    }
    m_Item->Init(this, type, color, options.value, options.copy);
    // A new piece has not travelled yet, so the marks of its predecessor must not block it.
    passedCells.reset();

    const bool falls = options.falling && Owner()->IsActive();
    // A falling piece starts one cell back towards the feeder, and the caller starts the fall
    // itself with ItemDropAnim. In an inactive cell it appears in place.
    m_Item->Owner()->SetWorldPosition(GetBoardPos() + GetDropVector() * (falls ? kCellSize : 0));
    if (falls || options.scale) {
        m_Item->StartRoutine(GrowIn(m_Item, falls ? kGrowBeforeFallSeconds : kGrowInPlaceSeconds));
    }
    if (options.score) {
        MatchMgr->ScoreTextShow(m_Item->CreateScore, this, color);
    }
    return m_Item;
}

// The piece is placed at this cell but not stored in it. The cell's own piece stays, and the
// caller has to keep track of the new one.
Item* Board::CreateItem(ItemType type, ColorType color) {
    Item* item = Level().items->CreateItem(type);
    if (item) {
        item->Init(this, type, color, 0, false);
        item->Owner()->SetWorldPosition(GetBoardPos());
    }
    return item;
}

void Board::ItemDestroy() {
    // A piece that is removed while it falls or bursts never calls its completion, so the cell clears its own
    // marks.
    if (fall.IsRunning()) {
        fall.Stop();
        m_MatchingCheck = true;
    }
    if (burstingItem) {
        EndPieceBurst();
        m_MatchingCheck = true;
    }

    if (m_Item) {
        // The cell lets go of the piece before destroying it, so it already counts as empty while
        // Destroy runs.
        std::exchange(m_Item, nullptr)->Destroy();
    }
    m_DropAnim = false;
}

// This changes the ownership and nothing on the screen. Both cells must hold a piece, because
// ReceivePiece writes to each one.
void Board::SwapPieceWith(Board* other) {
    Item* own = m_Item;
    ReceivePiece(other->m_Item);
    other->ReceivePiece(own);
}

void Board::ReceivePiece(Item* piece) {
    m_Item = piece;
    piece->m_Board = this;
}

} // namespace plum
