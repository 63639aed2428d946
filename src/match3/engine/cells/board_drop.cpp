// How a cell refills: from its feeder, through a warp, from a creator, at the head of its chain, or sideways.

#include "match3/engine/cells/board.h"

#include "engine/base/random.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/items/item_manager.h"
#include "match3/pieces/items/jelly_monster.h"
#include "match3/pieces/tiles/panel.h"
#include "match3/stage/stage_record.h"

#include <algorithm>

namespace plum {

namespace {

/// The kinds that may enter at the top of a chain instead of a plain piece, in the order they are tried.
constexpr std::array kEnteringKinds{kAnyFood,           ItemType::Spiral,  ItemType::Donut,
                                    ItemType::TimeBomb, ItemType::Mystery, ItemType::Chameleon,
                                    ItemType::Key};

// A kind without a case here, kAnyFood among them, is refused, so SpawnFirstOf moves on to its
// next kind.
bool PassesGate(ItemType kind, const Board* cell, bool isTop) {
    ItemManager& gates = *cell->Level().items;
    switch (kind) {
    case ItemType::Spiral: return gates.IsCreateSpiral(cell, isTop);
    case ItemType::Donut: return gates.IsCreateDonut(cell);
    case ItemType::TimeBomb: return gates.IsCreateTimeBomb(cell, isTop);
    case ItemType::Mystery: return gates.IsCreateMystery(cell);
    case ItemType::Chameleon: return gates.IsCreateChameleon(cell);
    case ItemType::Key: return gates.IsCreateKey(cell, isTop);
    default: return false;
    }
}

bool IsEmptyCreator(const Board* cell) {
    return cell && cell->m_IsCreatorEmpty;
}

} // namespace

bool Board::GravityDropItemRow(const Board* asker) {
    return DropRow(asker, false);
}

bool Board::DropItemRow(const Board* asker) {
    return DropRow(asker, true);
}

// One call works up the chain from the receiving end. A cell first takes its source's piece and
// then lets the emptied source refill itself the same way. With the lowest of three cells empty
// and the two above it full and free to fall, both pieces move one cell and the top cell spawns a
// new one. The result says whether this cell has, or can still expect, a piece that may fall on.
bool Board::DropRow(const Board* asker, bool straightDown) {
    // The mark onDropPath stops a chain that leads back into itself from recursing without end. A
    // warp entry answers its own exit and no other asker, because its piece leaves through the
    // warp.
    if (onDropPath || IsPanelFixed() || (m_IsWarpInBoard && asker != m_WarpOutBoard)) {
        return false;
    }

    const bool isEmpty = IsNowItemEmpty();
    if (HasSeveralFeeders() && !straightDown) {
        if (!isEmpty) {
            return false;
        }
        // The direction must be chosen before GetDropBoard is called, since the source depends on
        // it.
        ChangeDropDir();
    }

    Board* source = straightDown ? GetTopBoard() : GetDropBoard();
    if (!source) {
        // This is the head of the chain. An empty cell here has no other supply than a spawn, and
        // fails if the stage does not let it spawn.
        return (!isEmpty || TopSpawnItem()) && IsCondItemDrop();
    }

    bool isSupplied = !isEmpty || FillFrom(source);
    // A cell with several feeders ends their chains. The matching step starts a pass from it separately.
    if (straightDown || !source->HasSeveralFeeders()) {
        // The source is asked even when this cell is already supplied, because it may just have
        // given its piece away. The side is tried last, and not at all while more is coming down
        // the chain, so a diagonal slide never takes the place of a straight fall.
        onDropPath = true;
        const bool moreIsComing = source->DropRow(this, straightDown);
        onDropPath = false;
        isSupplied = isSupplied || moreIsComing || FillFromSide(straightDown);
    }
    return isSupplied && IsCondItemDrop();
}

bool Board::FillFrom(Board* source) {
    // Creators and warps go first. A warp entry is then ruled out as an ordinary source, so its
    // piece cannot simply slide into a neighbour.
    if (CreatorSpawnItem(source)) {
        return true;
    }
    if (source->m_IsWarpInBoard || !source->MayGiveTo(this)) {
        return false;
    }

    ItemDrop(source, false);
    return true;
}

bool Board::FillFromSide(bool straightDown) {
    if (Board* side = SideDrop()) {
        // The side piece stays where it is while a cell that it feeds directly still waits for a
        // piece. The whole attempt ends there, without trying the spawn below.
        if (!side->CheckLastDrop()) {
            return false;
        }
        ItemDrop(side, true);
        return true;
    }

    const bool isBesideCreator = straightDown ? IsEmptyCreator(TopLeft()) || IsEmptyCreator(TopRight())
                                              : IsEmptyCreator(DropLeft()) || IsEmptyCreator(DropRight());
    // A cell under a gap gets nothing from straight above. If an empty creator stands diagonally
    // next to it, the cell spawns its own piece as if it were the head of a chain.
    return isBesideCreator && feeder && feeder->IsGap() && !m_IsWarpInBoard && TopSpawnItem();
}

/// No piece returns to a cell it has passed since the board last settled, or it could circle for ever.
bool Board::MayGiveTo(const Board* receiver) const {
    // The set is kept by the cell that holds the piece and is handed on in ItemDrop, so the
    // giver's set is tested against the receiver.
    return IsNowItemDrop() && !passedCells[receiver->Index()];
}

void Board::ChangeDropDir() {
    if (!HasSeveralFeeders()) {
        return;
    }

    // The random pick stands if it leads to a piece that can drop, if it leaves no feeder, or if
    // no other side has such a piece.
    SetDrop_Dir(RulesRandom().Pick(PossibleDrop_Dirs));
    if (!feeder || feeder->IsNowItemDrop()) {
        return;
    }
    // The loop does not stop at a hit, so with several usable sides the last one listed wins.
    for (const DROP_DIR side : PossibleDrop_Dirs) {
        if (At(side) && At(side)->IsNowItemDrop()) {
            SetDrop_Dir(side);
        }
    }
}

bool Board::TopSpawnItem() {
    if (!m_CSD->SpawnsAt({X, Y})) {
        return false;
    }

    FieldLists& lists = Lists();
    // Seeds are used from the front, one per spawn. With three seeds, the third spawn empties the
    // list and clears the flag, and the fourth goes through the gates like any later one.
    if (lists.isTutorialSeed && !lists.List_Seed.empty()) {
        GenItem(ItemType::Normal, lists.List_Seed.front(), {.falling = true});
        lists.List_Seed.erase(lists.List_Seed.begin());
        lists.isTutorialSeed = !lists.List_Seed.empty();
    } else {
        SpawnFirstOf(kEnteringKinds, true);
    }
    ItemDropAnim(true, false);
    return true;
}

bool Board::CreatorSpawnItem(Board* top) {
    // A warp exit returns here whatever happens, so creators on the entry are not consulted for
    // it.
    if (m_IsWarpOutBoard) {
        const bool gives = top->IsNowItemDrop();
        if (gives) {
            WarpItemFrom(top);
        }
        return gives;
    }
    // An empty creator has no piece list of its own. It makes the cell it feeds spawn like the
    // head of a chain.
    if (top->m_IsCreatorEmpty) {
        return TopSpawnItem();
    }
    if (!top->m_PieceCreator) {
        return false;
    }

    SpawnFirstOf(PiecesOfCreator(top->m_PieceCreator->m_PanelType), false);
    top->m_PieceCreator->AddAction();
    ItemDropAnim(true, false);
    return true;
}

/// Creates the first of these kinds that its spawn gate allows, or else a plain piece.
void Board::SpawnFirstOf(std::span<const ItemType> kinds, bool isTop) {
    for (const ItemType kind : kinds) {
        // The mission manager makes the food piece itself, so success ends the search without a
        // call to GenItem.
        if (kind == kAnyFood && Level().missions->CreatFoodItem(this, isTop)) {
            return;
        }
        if (PassesGate(kind, this, isTop)) {
            GenItem(kind, HasColor(kind) ? ColorType::Rnd : ColorType::None, {.falling = true});
            return;
        }
    }
    GenItem(ItemType::Normal, ColorType::Rnd, {.falling = true});
}

/// The piece sinks into the entry while its copy comes out here.
void Board::WarpItemFrom(Board* entry) {
    // The entry is emptied at once, although its old piece stays visible for a while. DropRow can
    // then refill the entry in the same pass.
    Item* leaving = std::exchange(entry->m_Item, nullptr);
    const Vec3 behindFrame(0, 0, kWarpDepth);

    // GenItem also clears passedCells, so the copy may enter cells that the piece had passed
    // before the warp.
    Item* copy = GenItem(leaving->m_ItemType, leaving->m_Color, {.value = leaving->m_Value, .copy = true});
    if (Holds(ItemType::JellyMon)) {
        static_cast<JellyMon*>(copy)->CopyJellyMon(static_cast<JellyMon*>(leaving)->m_EatCnt);
    }
    copy->m_ItemDrop.Copy(leaving->m_ItemDrop);
    copy->m_WarpPassCount = leaving->m_WarpPassCount + 1;
    // The copy starts outside the cell on the side it comes from and is put exactly in place on
    // arrival.
    copy->Owner()->SetWorldPosition(GetBoardPos() - GetWarpDropVector());
    m_DropAnim = true;
    const Completion arrived = [this, copy] {
        copy->Owner()->SetWorldPosition(GetBoardPos());
        m_DropAnim = false;
        m_MatchingCheck = true;
    };
    // Keeping the routine in fall lets ItemDestroy stop it if the copy is removed on its way.
    fall = StartRoutine(copy->DropAnim(GetBoardPos() + behindFrame, false, false, this, arrived, dropDir));

    const Vec3 hole = entry->GetBoardPos() + entry->GetWarpDropVector();
    leaving->Owner()->SetWorldPosition(entry->GetBoardPos() + behindFrame);
    const Completion vanished = [leaving] { leaving->Destroy(); };
    // The old piece no longer belongs to a cell, so its animation runs on the match manager. A new
    // piece can occupy the entry meanwhile, and the old one destroys itself at the end.
    MatchMgr->StartRoutine(leaving->DropAnim(hole, false, false, nullptr, vanished, entry->dropDir));
}

Board* Board::SideDrop() {
    const bool leftFirst = Side_Dir == SQR_DIR::TOPLEFT;
    Board* first = leftFirst ? DropLeft() : DropRight();
    if (CanSlideFrom(first)) {
        return first;
    }

    Board* second = leftFirst ? DropRight() : DropLeft();
    if (!CanSlideFrom(second)) {
        return nullptr;
    }
    // The preference flips when the second side had to be used. If TOPLEFT is preferred but only
    // the right can give, the right is returned and is tried first next time.
    Side_Dir = leftFirst ? SQR_DIR::TOPRIGHT : SQR_DIR::TOPLEFT;
    return second;
}

bool Board::CanSlideFrom(const Board* side) const {
    if (!side || !side->MayGiveTo(this)) {
        return false;
    }

    const bool flowsAlike = !HasSeveralFeeders() && !side->HasSeveralFeeders() && side->dropDir == dropDir;
    // Otherwise the side cell must feed one of this cell's feeders, so that its piece would have
    // come this way anyway.
    return flowsAlike ||
           std::ranges::any_of(feeders, [side](const Board* cell) { return cell && cell->IsFedBy(side); });
}

bool Board::CheckLastDrop() const {
    return CheckLastDrop(kCellCount);
}

/// The warps are counted because they may lead in a circle.
bool Board::CheckLastDrop(int warpsLeft) const {
    if (m_IsWarpInBoard) {
        return !m_WarpOutBoard || !m_WarpOutBoard->WaitsForPiece(warpsLeft);
    }

    // The piece may leave sideways if no neighbour that this cell feeds is waiting for it.
    return std::ranges::none_of(Sides(), [this, warpsLeft](const Board* cell) {
        return cell && cell->IsFedBy(this) && cell->WaitsForPiece(warpsLeft);
    });
}

bool Board::WaitsForPiece(int warpsLeft) const {
    if (!IsGap() && (!IsCondItemDrop() || m_ItemBrusting)) {
        return false;
    }
    // A full warp entry also waits if its exit does, because its own piece is about to leave. Each
    // hop lowers warpsLeft, so a ring of warps ends the recursion at zero.
    return IsNowItemEmpty() || (m_IsWarpInBoard && warpsLeft > 0 && !CheckLastDrop(warpsLeft - 1));
}

void Board::ItemDrop(Board* from, bool side) {
    // The giver must hold a piece, because ReceivePiece writes to it. MayGiveTo has made sure of
    // that in both paths that lead here.
    ReceivePiece(std::exchange(from->m_Item, nullptr));
    passedCells = from->passedCells;
    passedCells.set(from->Index());
    ItemDropAnim(false, side);
}

void Board::ForgetTravels() {
    passedCells.reset();
    if (m_Item) {
        m_Item->m_WarpPassCount = 0;
    }
}

void Board::ItemDropAnim(bool create, bool side) {
    // A cell with several feeders chooses anew after each landing, so the next piece may come from
    // another side.
    const Completion landed = [this] {
        ChangeDropDir();
        m_DropAnim = false;
        m_MatchingCheck = true;
    };

    // Without a piece or an active cell no animation would ever report back, so the landing is
    // carried out at once and the match check still happens.
    if (!m_Item || !Owner()->IsActive()) {
        landed();
        return;
    }
    m_DropAnim = true;
    fall = StartRoutine(m_Item->DropAnim(GetBoardPos(), create, side, this, landed, dropDir));
}

} // namespace plum
