// How a cell bursts its piece, takes a hit on its tiles, reveals a mystery and takes jam.

#include "match3/engine/cells/board.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/items/item_manager.h"
#include "match3/pieces/tiles/panel.h"
#include "match3/stage/stage_record.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kMysteryRevealSeconds = 0.2f;
/// After a hit, a tile ignores other hits for this long.
constexpr float kTileGuardSeconds = 0.15f;
/// A line piece in a match waits a moment, so that its beam does not hide the match.
constexpr float kLinePieceDelay = 0.1f;

/// What a mystery leaves: a piece, a tile, or a piece in a cage.
struct MysteryOutcome {
    ItemType piece = ItemType::None;
    // Ignored while the strength is 0.
    PanelType tile = PanelType::Default_Full;
    /// 0 for no tile.
    int strength = 0;
    // Half of the draws give Line_Y instead of the listed piece.
    bool eitherWay = false;
};

/// Indexed by `MysteryItemType`.
constexpr std::array<MysteryOutcome, static_cast<size_t>(MysteryItemType::Last)> kMysteryOutcomes{{
    {ItemType::Normal},
    {.piece = ItemType::Line_X, .eitherWay = true},
    {ItemType::Bomb},
    {ItemType::Line_X},
    {ItemType::Rainbow},
    {ItemType::Normal, PanelType::Ice_Cage, 1},
    {ItemType::Line_X, PanelType::Ice_Cage, 1, true},
    {ItemType::Bomb, PanelType::Ice_Cage, 1},
    {ItemType::Line_X, PanelType::Ice_Cage, 1},
    {ItemType::Rainbow, PanelType::Ice_Cage, 1},
    {ItemType::None, PanelType::Bread_Block, 1},
    {ItemType::None, PanelType::Bread_Block, 2},
    {ItemType::None, PanelType::Bread_Block, 3},
    {ItemType::None, PanelType::Bread_Block, 4},
    {ItemType::None, PanelType::Bread_Block, 5},
    {ItemType::None, PanelType::IceCream_Block, 1},
    {ItemType::JellyBear},
    {ItemType::Spiral},
    {ItemType::TimeBomb},
    {ItemType::Normal, PanelType::Lolly_Cage, 1},
    {ItemType::Chameleon},
}};

} // namespace

void Board::Brust(Hit hit) {
    if (!Owner()->IsActive()) {
        return;
    }
    // Runs at once, even for an area hit whose effect is delayed.
    Guarded("collector", [this] { CurrentView<PieceCollector>().CollectItem(*this); });

    // The delay is set to 0 in the copy that is kept, so ApplyHit strikes without a second wait.
    // Whether the piece can burst is decided then, on whatever piece the cell holds by that time.
    if (hit.rangebrust && hit.delay > 0) {
        const float delay = std::exchange(hit.delay, 0);
        After(delay, [this, hit] { ApplyHit(hit); });
    } else {
        ApplyHit(hit);
    }
}

void Board::ApplyHit(Hit hit) {
    const bool burstsPiece = IsNowItemBrust();
    // Marking the piece before the delay makes a second hit in the meantime go to the tiles
    // instead of starting another burst.
    if (burstsPiece) {
        BeginPieceBurst();
    }

    const auto strike = [this, hit, burstsPiece, serial = burstSerial] {
        if (!burstsPiece) {
            PanelBrust(nullptr);
        } else if (serial == burstSerial) {
            burstingItem->SetBrustSound(hit.sound);
            burstingItem->Brust(WhenPieceHasBurst(hit.comboscore, true), hit.type);
        }
    };
    if (hit.delay > 0) {
        After(hit.delay, strike);
    } else {
        strike();
    }
}

void Board::BurstIfMatched() {
    // The mark is cleared as it is read, so a second call does not burst the cell again.
    if (std::exchange(m_isMatchBrust, false)) {
        const bool isLine = m_Item && IsLinePiece(m_Item->m_ItemType);
        Brust({.delay = isLine ? kLinePieceDelay : 0, .sound = false, .comboscore = true});
    }
}

void Board::CombineBrust(ItemType partner, SwappedPair pair) {
    // Unlike Brust, this does not ask whether the piece or its tiles allow a burst; it needs just
    // a piece that is not bursting yet.
    if (m_Item && !m_ItemBrusting) {
        BeginPieceBurst();
        m_Item->CombineBrust(partner, pair, WhenPieceHasBurst(false, true));
    }
}

void Board::AroundBrust() {
    for (Board* cell : Sides()) {
        if (!cell) {
            continue;
        }

        // A neighbour takes the hit on its piece or on its tiles, not both: a piece that bursts
        // this way is told not to hit the tile beneath it.
        if (cell->IsNowItemBrust() && cell->IsItemArountBrust()) {
            cell->BeginPieceBurst();
            cell->m_Item->Brust(cell->WhenPieceHasBurst(false, false), ItemType::None);
        } else if (cell->IsPanelArountBrust()) {
            cell->PanelBrust(this);
        }
    }
}

void Board::BeginPieceBurst() {
    m_ItemBrusting = true;
    // The piece is remembered separately, because m_Item can change while the burst runs.
    burstingItem = m_Item;
    score.m_ItemScoreDelay = true;
    score.color = m_Item->m_Color;
}

void Board::EndPieceBurst() {
    // Raising the serial makes callbacks and routines that still carry the old number give up.
    ++burstSerial;
    burstingItem = nullptr;
    m_ItemBrusting = false;
    m_NextItemType = ItemType::None;
    score.m_ItemScoreDelay = false;
}

/// The completion for the burst that has just begun. It does nothing if that burst is over by then.
Completion Board::WhenPieceHasBurst(bool comboScore, bool hitsTile) {
    return [this, serial = burstSerial, comboScore, hitsTile] {
        if (serial != burstSerial) {
            return;
        }

        score.m_BrustScore += burstingItem->GetDestoryScore(comboScore);
        // The piece's share is closed before the tile is hit. If a tile takes the hit, PanelBrust
        // opens the tile's share, and the sum waits for its answer: a piece worth 60 on a tile
        // worth 100 shows 160 once. If no tile takes it, the call below shows 60.
        score.m_ItemScoreDelay = false;
        if (hitsTile) {
            PanelBrust(nullptr);
        }
        HandOverScore();
        StartRoutine(Co_ItemBrustComplete(serial));
    };
}

Routine Board::Co_ItemBrustComplete(int serial) {
    Item* item = burstingItem;
    // A piece that itself bursts from its neighbours does not pass the burst on, so a group of
    // them does not set itself off in a chain. The serial is tested first because the piece
    // pointer is null once a burst has ended.
    if (serial == burstSerial && item->m_BrustArround && !item->ArountBrust) {
        AroundBrust();
    }
    if (serial != burstSerial) {
        co_return;
    }

    // A mystery opens only when no match has earned a special piece here. It stays visible until
    // it is replaced, while other pieces are hidden for the wait.
    const bool reveals = item->m_ItemType == ItemType::Mystery && m_NextItemType == ItemType::None;
    item->SetVisible(reveals);
    co_await Seconds(reveals ? kMysteryRevealSeconds : item->ItemDestoryTime);
    if (serial != burstSerial) {
        co_return;
    }

    // Read before EndPieceBurst, which clears it. The burst is ended before a new piece is made,
    // so that the new piece does not start out marked as bursting.
    const ItemType earned = m_NextItemType;
    EndPieceBurst();
    if (m_Item != item) {
        // A belt or a bear has moved the piece to another cell in the meantime.
        item->SetVisible(true);
    } else if (reveals) {
        MysteryChange(item->m_Color);
        m_MatchingCheck = true;
    } else if (earned != ItemType::None) {
        // GenItem counts the piece it replaces, so CountItem is called just in the branch that
        // leaves the cell empty.
        GenItem(earned, HasColor(earned) ? item->m_Color : ColorType::None, {.score = true})->Wobble();
        m_MatchingCheck = true;
    } else {
        CountItem();
        ItemDestroy();
    }
    MatchMgr->EnsureMatching();
}

/// An error while a goal is counted must not leave the cell busy.
void Board::CountItem() {
    Guarded("goal report", [this] { m_Item->MissionApply(); });
}

void Board::HandOverScore() {
    // Waits until neither the piece nor the tile still owes its share. A sum of 0 shows no text.
    if (!score.m_ItemScoreDelay && !score.m_PanelScoreDelay && score.m_BrustScore > 0) {
        MatchMgr->ScoreTextShow(score.m_BrustScore, this, score.color);
        score = {};
    }
}

void Board::Take() {
    if (!m_Item || m_ItemBrusting) {
        return;
    }

    BeginPieceBurst();
    m_Item->Take([this, serial = burstSerial] {
        if (serial == burstSerial) {
            StartRoutine(Co_TakeComplete(serial));
        }
    });
}

Routine Board::Co_TakeComplete(int serial) {
    m_Item->SetVisible(false);
    // Counted and scored while the piece still exists. The score goes straight to the display, as
    // no tile is hit that could add to it.
    CountItem();
    MatchMgr->ScoreTextShow(m_Item->GetDestoryScore(false), this, m_Item->m_Color);

    co_await Seconds(m_Item->ItemDestoryTime);
    if (serial == burstSerial) {
        EndPieceBurst();
        ItemDestroy();
    }
}

void Board::PanelBrust(Board* aroundRoot) {
    Panel* target = ExposedPanel();
    if (!target || m_PanelBrusting) {
        return;
    }
    // A piece that bursts from its neighbours shields a tile whose type value is above 0. A
    // neighbour's burst also needs a tile that reacts to such bursts, while a direct hit does not.
    const bool isShielded = static_cast<int>(target->m_PanelType) > 0 && IsItemArountBrust();
    if (isShielded || (aroundRoot && !target->ArountBrust)) {
        return;
    }

    // Set before the tile is told, since it may answer within the call. The tile should answer
    // once: the guard stays up until then, and the first answer moves the hold out.
    m_PanelBrusting = true;
    score.m_PanelScoreDelay = true;
    // A completion must be copyable, and a hold is not.
    const auto busy = std::make_shared<ActivityHold>(HoldBusy());
    target->Brust(aroundRoot, [this, busy](bool success, Panel* panel) {
        OnTileHitAnswered(success, panel, std::move(*busy));
    });
}

void Board::OnTileHitAnswered(bool success, Panel* panel, ActivityHold busy) {
    score.m_BrustScore += success ? panel->DestoryScore : 0;
    score.m_PanelScoreDelay = false;
    HandOverScore();

    if (success) {
        StartRoutine(Co_PanelBrustComplete(panel, std::move(busy)));
    } else {
        // A refused hit lifts the guard immediately, and the hold ends with this call.
        m_PanelBrusting = false;
    }
}

Routine Board::Co_PanelBrustComplete(Panel* panel, ActivityHold busy) {
    const bool isDestroyed = panel->Defence == 0;
    if (isDestroyed) {
        panel->SetVisible(false);
    }

    co_await Seconds(kTileGuardSeconds);
    m_PanelBrusting = false;
    // The rest of the tile's time: with 0.5 seconds in all, 0.15 pass under the guard and 0.35
    // after it. The cell stays busy throughout.
    co_await Seconds(panel->PanelDestoryTime - kTileGuardSeconds);

    // Reported before the tile is removed, and also for a tile that was merely weakened.
    Guarded("goal report", [panel] { panel->MissionApply(); });
    if (isDestroyed) {
        PanelDestroy(panel);
    }
    m_MatchingCheck = true;
    // Released by hand, because the hold would otherwise last until the routine ends and the cell
    // would still be busy during the next call.
    busy.Release();
    MatchMgr->EnsureMatching();
}

void Board::MysteryChange(ColorType color) {
    const MysteryData& table = Level().items->m_MysteryData;
    const MysteryItemType drawn = table.Draw(m_CSD->Mystery_SettingType, m_IsConveyerBeltBoard);
    // The table must keep the order of the enum. A type added without an entry would get the
    // default outcome, which removes the piece and places nothing.
    const MysteryOutcome& outcome = kMysteryOutcomes[static_cast<size_t>(drawn)];

    Pieces().hasMysteryOpened = true;
    if (outcome.piece == ItemType::None) {
        ItemDestroy();
    } else {
        const ItemType piece =
            outcome.eitherWay && RulesRandom().Chance(0.5f) ? ItemType::Line_Y : outcome.piece;
        GenItem(piece, HasColor(piece) ? color : ColorType::None)->Wobble();
    }
    // An outcome may do both steps: a caged bomb first replaces the mystery and then adds the
    // cage, while a block of strength 3 first empties the cell.
    if (outcome.strength > 0) {
        GenPanel(outcome.tile, outcome.strength);
    }
}

bool Board::IsJamPanelPossible() const {
    return !IsPanelFixed() && IsPanelItemExist() && IsPanelItemBrust() && !IsPanelNeverMission();
}

void Board::JamPanelCreate(float delay) {
    if (m_IsJamBoard) {
        return;
    }

    if (delay > 0) {
        // The later call repeats both tests, so a cell that has got jam or become unsuitable
        // during the delay is left alone.
        After(delay, [this] { JamPanelCreate(); });
    } else if (IsJamPanelPossible()) {
        GenPanel(PanelType::Jam, -1)->Create();
    }
}

bool Board::JamPanelCreateCountinue(bool jam) {
    if (!jam) {
        return false;
    }

    JamPanelCreate();
    // A cell that never counts for a goal takes no jam but lets the shot carry it on. Other
    // unsuitable cells end it, and passing that false on to the next cell keeps it ended.
    return IsJamPanelPossible() || IsPanelNeverMission();
}

void Board::PointJamPanel(float delay) {
    // Two of these animations at once would both write the cell's scale and depth.
    PointJamPanelRoutine.Stop();
    PointJamPanelRoutine = StartRoutine(Co_PointJamPanel(delay));
}

Routine Board::Co_PointJamPanel(float delay) {
    constexpr float kSeconds = 0.3f;
    constexpr float kPoppedScale = 1.2f;
    constexpr float kPoppedDepth = -2;

    co_await Seconds(delay);
    for (float share = 0; share < 1;) {
        // The clamp makes the last step land exactly on scale 1 and depth 0. A first frame of 0.03
        // seconds gives a share of 0.1, so scale 1.18 and depth -1.8.
        share = Clamp01(share + GameClock().DeltaTime() / kSeconds);
        Owner()->SetScale(Lerp(kPoppedScale, 1.0f, share));
        Owner()->position.z = Lerp(kPoppedDepth, 0.0f, share);
        co_await NextFrame();
    }
}

} // namespace plum
