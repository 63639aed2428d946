/*
 * Runs the tiles that span several cells or change other cells. A cake is four tiles whose hits
 * are added up in the anchor's tile until it explodes. A jewel tree grows one jewel for each
 * accepted hit and trades a full set for pieces elsewhere on the board. A stele is one tile shared
 * by several cells, and each cover that breaks asks it whether it is free. The longer actions are
 * routines, with flags and cell reservations to keep other hits and pieces out meanwhile.
 */
#include "match3/pieces/tiles/panel_multi.h"

#include "boards/decoration.h"
#include "boards/piece_sprite.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/piece_search.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/items/piece_flight.h"

namespace plum {

REGISTER_COMPONENT(CakePanel);
REGISTER_COMPONENT(JewelTreePanel);
REGISTER_COMPONENT(StelePanel);
REGISTER_COMPONENT(SteleHidePanel);

namespace {

constexpr int kJewels = 4;

void RemoveCake(Board* anchor) {
    // The anchor goes last, because the other quarters point to its tile. Cells that are missing
    // or hold no cake are skipped.
    for (Board* cell : {anchor->Right(), anchor->Bottom(), anchor->BottomRight(), anchor}) {
        if (CakePanel* quarter = cell ? cell->GetPanel<CakePanel>() : nullptr) {
            anchor->Level().effects->Play(BoardEffect::CakeEffect, cell->GetBoardPos());
            cell->PanelDestroy(quarter);
            cell->m_IsCakeBoard = false;
        }
    }
}

} // namespace

// The cake

void CakePanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);
    CakeBrustCnt = 0;
    Pieces().IsCakeAbility = false;

    const Point corner = AnchorOf(type, {board->X, board->Y});
    const Board* anchor = board->MatchMgr->GetBoard(corner.x, corner.y);
    // The anchor quarter points to itself. The others look it up in its cell, so it must be there
    // before they are prepared; otherwise their pointer stays null and their hits do not count
    // towards the explosion.
    CakePanel_A = anchor == board ? this : nullptr;
    if (anchor && anchor != board) {
        CakePanel_A = anchor->GetPanel<CakePanel>();
    }
}

void CakePanel::Brust(Board* arroundRoot, HitCompletion complete) {
    // While a cake's explosion sweeps the field, bursting neighbours no longer count as hits.
    // Direct hits still do.
    if (arroundRoot && Pieces().IsCakeAbility) {
        Invoke(complete, false, this);
        return;
    }

    LoseStage();
    Invoke(complete, true, this);
    if (Defence == 1) {
        // Done after the callback, which therefore sees 1. A quarter that starts at 3 goes to 2,
        // then 1 and at once -1, and the next hit makes it -2, so it passes over 0.
        Defence = -1;
    }

    // The total is kept by the anchor alone, so it does not matter how the hits spread: 3, 2, 2
    // and 1 on the four quarters make 8 and set off the explosion.
    if (CakePanel_A && CakePanel_A->CakeBrustCount()) {
        Board* anchor = CakePanel_A->m_Board;
        // The callback keeps the cell and not a tile, since the tiles are what it removes.
        Level().abilities->Ability_CakePanel(anchor, [anchor] { RemoveCake(anchor); });
    }
}

bool CakePanel::CakeBrustCount() {
    constexpr int kHitsToExplode = 8;

    const bool explodes = ++CakeBrustCnt >= kHitsToExplode;
    PlayLevelSound(explodes ? LevelClip::CakeExplosion : LevelClip::CakeHit);
    return explodes;
}

// The jewel tree

void JewelTreePanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);
    isCo_Jewel = false;
    Jewel_Init();
}

SceneObject* JewelTreePanel::Jewel(int index) const {
    return Owner()->Find("Jewels")->Child(index);
}

void JewelTreePanel::Jewel_Init() {
    // `JewelCnt` is both the number of jewels shown and the index of the next one, so it must be
    // reset together with hiding them.
    JewelCnt = 0;
    for (int index = 0; index < kJewels; ++index) {
        Jewel(index)->SetActive(false);
    }
}

void JewelTreePanel::Brust(Board* /*arroundRoot*/, HitCompletion complete) {
    // One jewel at a time: a hit during growth or release is refused and adds nothing.
    if (isCo_Jewel) {
        Invoke(complete, false, this);
        return;
    }

    // The callback goes along into the routine and runs only when the jewel, and any release after
    // it, is finished.
    StartRoutine(GrowJewel(std::move(complete)));

    // The tree reports its hit as failed, which does not start the matching step. After a hammer, the board
    // would then accept swaps while the jewels fly.
    if (Level().match->m_StepType == StepType::Wait) {
        Level().match->EnsureMatching();
    }
}

Routine JewelTreePanel::GrowJewel(HitCompletion complete) {
    constexpr float kBeforeChime = 0.2f;
    constexpr float kAfterChime = 0.3f;

    SceneObject* jewel = Jewel(JewelCnt++);

    isCo_Jewel = true;
    jewel->SetActive(true);
    TweenScale(jewel, 1, 0.3f).From(0.0f).SetEase(Ease::OutBack);
    picture->Squash(0.05f);
    Level().effects->Play(BoardEffect::JewelTreeEffect, jewel->WorldPosition());
    co_await Seconds(kBeforeChime);

    PlayLevelSound(LevelClip::JewelGrow);
    co_await Seconds(kAfterChime);

    if (JewelCnt == kJewels) {
        // Awaited before the flag is cleared, so the tree refuses hits until the pieces have
        // landed. The fourth jewel takes 0.5 s to grow, then 0.5 s of showing and 0.8 s of flight,
        // 1.8 s in all.
        co_await ReleasePieces();
    }
    isCo_Jewel = false;
    Invoke(complete, false, this);
}

Routine JewelTreePanel::ReleasePieces() {
    constexpr float kShowSeconds = 0.5f;
    constexpr float kFlightTime = 0.8f;
    const Stage& stage = *m_Board->m_CSD;

    // Empties the tree for the next round. The hidden jewels still give the positions for the new
    // pieces below.
    Jewel_Init();
    std::vector<Item*> pieces;
    for (int index = 0; index < kJewels; ++index) {
        // An entry of the level that yields no piece is left out, so `pieces` may be shorter than
        // the number of jewels.
        if (Item* piece = m_Board->CreateItem(stage.JewelTreeItem[index], stage.JewelTreeItemColor[index])) {
            piece->Owner()->SetWorldPosition(InFront(Jewel(index)->WorldPosition()));
            Level().effects->ItemChangeEffect(piece->Owner()->WorldPosition());
            pieces.push_back(piece);
        }
    }
    PlayLevelSound(LevelClip::PieceChange);
    co_await Seconds(kShowSeconds);

    // Asks for as many cells as there are pieces, but there may be fewer. With 4 pieces and 3
    // cells, the fourth piece stays at the tree until it is destroyed below.
    const Cells targets = GetNormalItemBoards(Level().match->m_ListBoard, static_cast<int>(pieces.size()));
    PlayLevelSound(LevelClip::Swap);
    std::vector<CellReservation> reserved;
    for (size_t index = 0; index < targets.size(); ++index) {
        // Claimed before the flight, so that the target is not put to other use while its piece is
        // in the air.
        reserved.push_back(targets[index]->ReservePiece());
        ShowLeap(pieces[index], targets[index]->GetBoardPos(), kFlightTime, 2);
    }
    if (!targets.empty()) {
        co_await Seconds(kFlightTime);
    }

    for (size_t index = 0; index < targets.size(); ++index) {
        Board* cell = targets[index];
        // The flying piece is only for show. The cell gets a new one of the same type and colour,
        // and is released only after that.
        cell->GenItem(pieces[index]->m_ItemType, pieces[index]->m_Color)->Wobble();
        Level().effects->ItemChangeEffect(cell->GetBoardPos());
        reserved[index].Release();
        cell->RequestMatchCheck();
    }
    PlayLevelSound(LevelClip::PieceChange);
    // Goes through all pieces and not just the targets, to catch those that found no cell.
    for (Item* piece : pieces) {
        piece->Destroy();
    }
}

// The stele

void StelePanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);
    // `SetSteleBoards` must fill this again before a cover breaks: with an empty list
    // `CheckUncovered` would find no cover and count the stele as found.
    m_ListSteleBoard.clear();

    const Point size = SizeOf(static_cast<SteleType>(def));
    // Moves the picture from the top-left cell to the middle of the shape. A size of 2 by 3 gives
    // (1, -2), which is half a cell right and one cell down.
    const Vec2 cellsToFarCorner(std::max(size.x - 1, 0), -std::max(size.y - 1, 0));
    picture->Owner()->SetLocalPosition(cellsToFarCorner * (kCellSize / 2));
}

void StelePanel::SetSteleBoards(SteleType shape) {
    const Point size = SizeOf(shape);

    m_ListSteleBoard.clear();
    for (int row = 0; row < size.y; ++row) {
        for (int column = 0; column < size.x; ++column) {
            // Cells that the board does not have are left out, so the list may be shorter than
            // width times height.
            if (Board* cell = Level().match->GetBoard(m_Board->X + column, m_Board->Y + row)) {
                m_ListSteleBoard.push_back(cell);
            }
        }
    }
}

void StelePanel::CheckUncovered() {
    for (const Board* cell : m_ListSteleBoard) {
        // A cover with defence 0 counts as gone even if its tile is still in the cell, so the last
        // hit does not have to wait for its removal.
        if (const Panel* cover = cell->GetPanel(PanelType::Stele_Hide); cover && cover->Defence > 0) {
            return;
        }
    }

    PlayLevelSound(LevelClip::SteleFound);
    Level().effects->CashItemEffect(picture->Owner()->WorldPosition());
    // The defence of a stele is its shape, and that is what the goal receives here.
    Level().missions->MissionApply_Stele(picture->Owner(), MissionType::Stele, MissionKind::Stele, Defence);
    Level().match->ScoreTextShow(DestoryScore, m_Board, ColorType::None);
    for (Board* cell : m_ListSteleBoard) {
        // Each covered cell refers to this same tile, so each has to let go of it.
        cell->PanelDestroy(this);
    }
}

void SteleHidePanel::Brust(Board* /*arroundRoot*/, HitCompletion complete) {
    LoseStage();
    // Asks only after the stage is lost, so this cover no longer blocks the stele. A cover may
    // also lie where there is no stele.
    if (StelePanel* stele = m_Board->GetPanel<StelePanel>(); stele && Defence == 0) {
        stele->CheckUncovered();
    }
    Invoke(complete, true, this);
}

} // namespace plum
