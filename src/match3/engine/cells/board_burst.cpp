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
/// For this long after a hit a tile takes no other.
constexpr float kTileGuardSeconds = 0.15f;

/// What a mystery leaves: a piece, a tile, or a piece in a cage.
struct MysteryOutcome {
    ItemType piece = ItemType::None;
    PanelType tile = PanelType::Default_Full;
    /// 0 for no tile.
    int strength = 0;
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
    Guarded("collector", [this] { CurrentView<PieceCollector>().CollectItem(*this); });

    if (hit.rangebrust && hit.delay > 0) {
        const float delay = std::exchange(hit.delay, 0);
        After(delay, [this, hit] { StartBrust(hit); });
    } else {
        StartBrust(hit);
    }
}

void Board::StartBrust(Hit hit) {
    const bool burstsPiece = IsNowItemBrust();
    if (burstsPiece) {
        BeginItemBrust();
    }

    const auto strike = [this, hit, burstsPiece, serial = burstSerial] {
        if (!burstsPiece) {
            PanelBrust(nullptr);
        } else if (serial == burstSerial) {
            burstingItem->SetBrustSound(hit.sound);
            burstingItem->Brust(WhenItemBrusted(hit.comboscore, true), hit.type);
        }
    };
    if (hit.delay > 0) {
        After(hit.delay, strike);
    } else {
        strike();
    }
}

void Board::CombineBrust(ItemType partner) {
    if (m_Item && !m_ItemBrusting) {
        BeginItemBrust();
        m_Item->CombineBrust(partner, WhenItemBrusted(false, true));
    }
}

void Board::AroundBrust() {
    for (Board* cell : Sides()) {
        if (!cell) {
            continue;
        }

        if (cell->IsNowItemBrust() && cell->IsItemArountBrust()) {
            cell->BeginItemBrust();
            cell->m_Item->Brust(cell->WhenItemBrusted(false, false), ItemType::None);
        } else if (cell->IsPanelArountBrust()) {
            cell->PanelBrust(this);
        }
    }
}

void Board::BeginItemBrust() {
    m_ItemBrusting = true;
    burstingItem = m_Item;
    score.m_ItemScoreDelay = true;
    score.color = m_Item->m_Color;
}

void Board::EndItemBrust() {
    ++burstSerial;
    burstingItem = nullptr;
    m_ItemBrusting = false;
    m_NextItemType = ItemType::None;
    score.m_ItemScoreDelay = false;
}

/// The completion for the burst that has just begun. It does nothing if that burst is over by then.
Completion Board::WhenItemBrusted(bool comboScore, bool hitsTile) {
    return [this, serial = burstSerial, comboScore, hitsTile] {
        if (serial != burstSerial) {
            return;
        }

        score.m_BrustScore += burstingItem->GetDestoryScore(comboScore);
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
    if (serial == burstSerial && item->m_BrustArround && !item->ArountBrust) {
        AroundBrust();
    }
    if (serial != burstSerial) {
        co_return;
    }

    const bool reveals = item->m_ItemType == ItemType::Mystery && m_NextItemType == ItemType::None;
    item->SetVisible(reveals);
    co_await Seconds(reveals ? kMysteryRevealSeconds : item->ItemDestoryTime);
    if (serial != burstSerial) {
        co_return;
    }

    const ItemType earned = m_NextItemType;
    EndItemBrust();
    if (m_Item != item) {
        // A belt or a bear has carried it off meanwhile.
        item->SetVisible(true);
    } else if (reveals) {
        MysteryChange(item->m_Color);
        m_MatchingCheck = true;
    } else if (earned != ItemType::None) {
        GenItem(earned, HasColor(earned) ? item->m_Color : ColorType::None, {.score = true})->Wobble();
        m_MatchingCheck = true;
    } else {
        CountItem();
        ItemDestroy();
    }
    MatchMgr->EnsureMatching();
}

/// A fault in a goal's report must not leave the cell busy.
void Board::CountItem() {
    Guarded("goal report", [this] { m_Item->MissionApply(); });
}

void Board::HandOverScore() {
    if (!score.m_ItemScoreDelay && !score.m_PanelScoreDelay && score.m_BrustScore > 0) {
        MatchMgr->ScoreTextShow(score.m_BrustScore, this, score.color);
        score = {};
    }
}

void Board::Take() {
    if (!m_Item || m_ItemBrusting) {
        return;
    }

    BeginItemBrust();
    m_Item->Take([this, serial = burstSerial] {
        if (serial == burstSerial) {
            StartRoutine(Co_TakeComplete(serial));
        }
    });
}

Routine Board::Co_TakeComplete(int serial) {
    m_Item->SetVisible(false);
    CountItem();
    MatchMgr->ScoreTextShow(m_Item->GetDestoryScore(false), this, m_Item->m_Color);

    co_await Seconds(m_Item->ItemDestoryTime);
    if (serial == burstSerial) {
        EndItemBrust();
        ItemDestroy();
    }
}

Panel* Board::ExposedPanel() const {
    const auto top = std::find_if(m_ListPanel.rbegin(), m_ListPanel.rend(),
                                  [](const Panel* panel) { return panel->m_PanelType != PanelType::Jam; });
    return top != m_ListPanel.rend() && (*top)->PanelBrust && (*top)->Defence > 0 ? *top : nullptr;
}

void Board::PanelBrust(Board* aroundRoot) {
    Panel* target = ExposedPanel();
    if (!target || m_PanelBrusting) {
        return;
    }
    const bool isShielded = static_cast<int>(target->m_PanelType) > 0 && IsItemArountBrust();
    if (isShielded || (aroundRoot && !target->ArountBrust)) {
        return;
    }

    m_PanelBrusting = true;
    ++m_PanelBrusting_Ctn;
    score.m_PanelScoreDelay = true;
    target->Brust(aroundRoot, [this](bool success, Panel* panel) { OnPanelBrusted(success, panel); });
}

void Board::OnPanelBrusted(bool success, Panel* panel) {
    score.m_BrustScore += success ? panel->DestoryScore : 0;
    score.m_PanelScoreDelay = false;
    HandOverScore();

    if (success) {
        StartRoutine(Co_PanelBrustComplete(panel));
    } else {
        m_PanelBrusting = false;
        --m_PanelBrusting_Ctn;
    }
}

Routine Board::Co_PanelBrustComplete(Panel* panel) {
    const bool isDestroyed = panel->Defence == 0;
    if (isDestroyed) {
        panel->SetVisible(false);
    }

    co_await Seconds(kTileGuardSeconds);
    m_PanelBrusting = false;
    co_await Seconds(panel->PanelDestoryTime - kTileGuardSeconds);

    Guarded("goal report", [panel] { panel->MissionApply(); });
    if (isDestroyed) {
        PanelDestroy(panel);
    }
    m_MatchingCheck = true;
    --m_PanelBrusting_Ctn;
    MatchMgr->EnsureMatching();
}

void Board::MysteryChange(ColorType color) {
    const MysteryData& table = ItemManager::Instance()->m_MysteryData;
    const MysteryItemType drawn = table.Draw(m_CSD->Mystery_SettingType, m_IsConveyerBeltBoard);
    const MysteryOutcome& outcome = kMysteryOutcomes[static_cast<size_t>(drawn)];

    Pieces().hasMysteryOpened = true;
    if (outcome.piece == ItemType::None) {
        ItemDestroy();
    } else {
        const ItemType piece =
            outcome.eitherWay && RulesRandom().Chance(0.5f) ? ItemType::Line_Y : outcome.piece;
        GenItem(piece, HasColor(piece) ? color : ColorType::None)->Wobble();
    }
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
    return IsJamPanelPossible() || IsPanelNeverMission();
}

void Board::PointJamPanel(float delay) {
    PointJamPanelRoutine.Stop();
    PointJamPanelRoutine = StartRoutine(Co_PointJamPanel(delay));
}

Routine Board::Co_PointJamPanel(float delay) {
    constexpr float kSeconds = 0.3f;
    constexpr float kPoppedScale = 1.2f;
    constexpr float kPoppedDepth = -2;

    co_await Seconds(delay);
    for (float share = 0; share < 1;) {
        share = Clamp01(share + GameClock().DeltaTime() / kSeconds);
        Owner()->SetScale(Lerp(kPoppedScale, 1.0f, share));
        Owner()->position.z = Lerp(kPoppedDepth, 0.0f, share);
        co_await NextFrame();
    }
}

} // namespace plum
