// How the match manager puts special pieces on the board outside the player's moves: bonus time, continues,
// gifts, head-start boosters and the thunder gauge.

#include "match3/engine/match_manager.h"

#include "boards/decoration.h"
#include "core/platform/remote_config.h"
#include "core/sound/sound_sfx.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/root/game_manager.h"
#include "match3/pieces/effects/effect_manager.h"

#include <algorithm>

namespace plum {

namespace {

/// Between two bonus pieces appearing, and between two being fired.
constexpr float kBonusPace = 0.15f;
constexpr float kBonusBombChance = 0.3f;
/// From the flash in a cell to its new piece.
constexpr float kFlashSeconds = 0.1f;

constexpr float kHeadStartDelay = 0.15f;
constexpr int kHeadStartMoves = 3;

bool LetsPieceBurst(const Board* cell) {
    return cell->m_Item && cell->IsPanelItemExist() && cell->IsPanelItemBrust();
}

bool IsPlainAndAtRest(const Board* cell) {
    return cell->Holds(ItemType::Normal) && LetsPieceBurst(cell) && !cell->m_ItemBrusting &&
           !cell->m_DropAnim;
}

bool FiresInBonusTime(ItemType type) {
    return (type >= ItemType::Butterfly && type <= ItemType::Rainbow) || type == ItemType::BonusCross ||
           type == ItemType::BonusBomb;
}

Cells Without(Cells cells, const Cells& unwanted) {
    std::erase_if(cells, [&unwanted](const Board* cell) { return Contains(unwanted, cell); });
    return cells;
}

Board* PickAny(const Cells& cells) {
    return cells.empty() ? nullptr : RulesRandom().Pick(cells);
}

/// The piece hovers large and rocking above its cell, swells once more and is gone.
Routine ShowConjuring(Board* cell, ItemType type) {
    constexpr float kNearer = 2;

    EffectManager::Instance()->CashItemEffect(cell->GetBoardPos());
    Item* shown = cell->CreateItem(type, cell->m_Item->m_Color);
    SceneObject* piece = shown->Owner();
    piece->position.z -= kNearer;
    TweenRotate(piece, 90, 0.2f).SetLoops(kForever, Loop::Yoyo);
    TweenScale(piece, 2.5f, 0.3f).SetEase(Ease::OutBack);
    PlayLevelSound("line_ready");
    co_await Seconds(0.5f);

    Sequence(piece).Append(TweenScale(piece, 3, 0.2f)).Append(TweenScale(piece, 0, 0.2f));
    co_await Seconds(0.4f);
    KillTweens(piece);
    shown->Destroy();
}

} // namespace

Cells MatchManager::GetItemBoards(ItemType type) const {
    Cells cells;
    std::ranges::copy_if(m_ListBoard, std::back_inserter(cells),
                         [type](const Board* cell) { return cell->Holds(type) && LetsPieceBurst(cell); });
    return cells;
}

Board* MatchManager::GetNormalItemBoard() const {
    return PickAny(GetItemBoards(ItemType::Normal));
}

Cells MatchManager::GetNormalItemBoards(int count) const {
    Cells cells;
    std::ranges::copy_if(m_ListBoard, std::back_inserter(cells), IsPlainAndAtRest);
    RulesRandom().Shuffle(cells);
    cells.resize(std::min<size_t>(cells.size(), count));
    return cells;
}

ColorType MatchManager::GetNormalColorType() const {
    const Board* cell = GetNormalItemBoard();
    return cell ? cell->m_Item->m_Color : ColorType::None;
}

Board* MatchManager::GetSpecialItem() const {
    const auto first = std::ranges::find_if(m_ListBoard, [](const Board* cell) {
        return LetsPieceBurst(cell) && !cell->m_ItemBrusting && FiresInBonusTime(cell->m_Item->m_ItemType);
    });
    return first == m_ListBoard.end() ? nullptr : *first;
}

Cells MatchManager::GetBoardByStep(int level) const {
    std::vector kinds{ItemType::Normal, ItemType::Chameleon, ItemType::Mystery, ItemType::TimeBomb,
                      ItemType::Normal};
    if (m_CSD->HasGoal(MissionKind::TimeBomb)) {
        std::erase(kinds, ItemType::TimeBomb);
    }
    return GetItemBoards(kinds[std::clamp(level, 0, static_cast<int>(kinds.size()) - 1)]);
}

/// A random plain cell that no other piece is on its way to.
Board* MatchManager::PromiseCell() {
    Board* cell = PickAny(Without(GetItemBoards(ItemType::Normal), attempt.promised));
    if (cell) {
        attempt.promised.push_back(cell);
    }
    return cell;
}

/// Where the piece meant for `cell` lands: the board may have moved on since. Null when there is no room.
Board* MatchManager::RedeemPromise(Board* cell) {
    std::erase(attempt.promised, cell);
    if (IsPlainAndAtRest(cell)) {
        return cell;
    }
    return PickAny(Without(GetNormalItemBoards(kCellCount), attempt.promised));
}

void MatchManager::BonusTime() {
    GameManager::Instance()->RemainingMove = m_CSD->LimitMove();
    attempt.StartBonusTime = StartRoutine(Co_BonusTime());
}

void MatchManager::StopBonusTime() {
    attempt.StartBonusTime.Stop();
    SetMatchState(MatchState::GameClear);
}

Routine MatchManager::Co_BonusTime() {
    if (IsShowComboText) {
        co_await Seconds(0.5f);
    }

    int remaining = m_CSD->LimitMove();
    co_await Seconds(remaining > 0 ? 0.5f : 1);
    if (remaining > 0) {
        PlayLevelSound("bonus_time");
        CurrentView<LevelSound>().StopBGM();
        co_await PulseAllPieces();
        CurrentView<LevelSound>().PlayBGM("clear_bgm");
    }

    while (remaining > 0) {
        Board* cell = PromiseCell();
        if (!cell) {
            co_await Co_AllBrustSpecialPiece();
            cell = PromiseCell();
        }
        if (!cell) {
            break;
        }

        MissionManager::Instance()->ApplyOfBonusTime(--remaining);
        StartRoutine(CreateBonusItem(cell, false));
        co_await Seconds(kBonusPace);
    }

    co_await Co_AllBrustSpecialPiece();
    SetMatchState(MatchState::GameClear);
}

/// A wave that runs down the rows.
Routine MatchManager::PulseAllPieces() {
    for (const Board* cell : m_ListBoard) {
        if (cell->m_Item && ShowsDecoration()) {
            TweenScale(cell->m_Item->Owner(), 1.5f, 0.1f).From(1.0f).SetLoops(2, Loop::Yoyo);
        }
        if (cell->X == MatchDefine::MaxX - 1) {
            co_await Seconds(0.05f);
        }
    }
    co_await Seconds(0.6f);
}

Routine MatchManager::CreateBonusItem(Board* cell, bool truckBonus) {
    const ActivityHold placing = HoldForNewPiece();
    PlayLevelSound("move_make");
    co_await TheDisplay().Co_BonusTimeEffect(cell, truckBonus);

    EffectManager::Instance()->ItemChangeEffect(cell->GetBoardPos());
    EffectManager::Instance()->PounderEffect(cell->GetBoardPos(), ColorType::None);
    co_await Seconds(kFlashSeconds);

    if (Board* home = RedeemPromise(cell)) {
        const bool isBomb = RulesRandom().Chance(kBonusBombChance);
        home->GenItem(isBomb ? ItemType::BonusBomb : ItemType::BonusCross, ColorType::None, {.score = true});
    }
}

Routine MatchManager::Co_AllBrustSpecialPiece() {
    while (true) {
        Board* cell = !IsPlacingPieces() ? GetSpecialItem() : nullptr;
        if (cell) {
            cell->Brust({.comboscore = true});
            SetStep(StepType::Matching);
            co_await Seconds(kBonusPace);
        } else if (!IsPlacingPieces() && m_StepType == StepType::Clear) {
            co_return;
        } else {
            co_await NextFrame();
        }
    }
}

Routine MatchManager::Co_CreateSpecailItem(Board* cell, PieceSpec piece) {
    const ItemType replaced = cell->m_Item ? cell->m_Item->m_ItemType : ItemType::None;
    EffectManager::Instance()->ItemChangeEffect(cell->GetBoardPos());
    co_await Seconds(kFlashSeconds);

    // The player may have moved since the cell was chosen, and a special piece or a food stand in it now.
    const bool isAsChosen =
        cell->Holds(replaced) && !cell->IsBusy() && !IsFood(replaced) && !FiresInBonusTime(replaced);
    if (Board* home = isAsChosen ? cell : RedeemPromise(cell)) {
        PlayLevelSound("tm");
        home->GenItem(piece.type, piece.color);
        home->m_MatchingCheck = true;
    }
}

void MatchManager::Continue_BonusItem(int continueType, Completion complete) {
    StartRoutine(Co_ContinueBonusItem(continueType, std::move(complete)));
}

Routine MatchManager::Co_ContinueBonusItem(int continueType, Completion complete) {
    constexpr std::array<PieceSpec, 2> kPieces{{{ItemType::Bomb}, {ItemType::Rainbow, ColorType::None}}};

    ActivityHold placing = HoldForNewPiece();
    for (int index = 0; index < continueType && index < std::ssize(kPieces); ++index) {
        if (Board* cell = GetNormalItemBoard()) {
            co_await Co_CreateSpecailItem(cell, kPieces[index]);
        }
    }
    placing.Release();
    Invoke(complete);
}

void MatchManager::AD_BonusItem(std::function<void(const Positions&)> chosen, float delay,
                                std::vector<PieceSpec> pieces) {
    constexpr int kLevels = 5;
    Cells taken = FocusCells();
    Cells cells;
    Positions positions;
    std::vector<PieceSpec> placed;

    for (const PieceSpec& piece : pieces) {
        Board* cell = nullptr;
        for (int level = 0; level < kLevels && !cell; ++level) {
            cell = PickAny(Without(GetBoardByStep(level), taken));
        }
        if (!cell) {
            LogWarning("GetItemBoard is NULL. Can NOT Add AdBonus.");
            continue;
        }

        taken.push_back(cell);
        cells.push_back(cell);
        positions.push_back(cell->GetBoardPos());
        placed.push_back(piece);
    }

    Invoke(chosen, positions);
    StartRoutine(Co_AdBonusItem(std::move(cells), std::move(placed), delay));
}

Routine MatchManager::Co_AdBonusItem(Cells cells, std::vector<PieceSpec> pieces, float delay) {
    ActivityHold placing = HoldForNewPiece();
    co_await Seconds(delay);
    for (size_t index = 0; index < cells.size(); ++index) {
        co_await Co_CreateSpecailItem(cells[index], pieces[index]);
    }
    placing.Release();
    EnsureMatching();
}

Routine MatchManager::PlaceHeadStartBooster() {
    const ActivityHold placing = HoldForNewPiece();
    co_await Seconds(kHeadStartDelay);

    for (const HeadStartBoosterType booster : EnumValues<HeadStartBoosterType>()) {
        if (headStartBooster[static_cast<size_t>(booster)] <= 0) {
            continue;
        }

        SoundSFX::PlayCap(SFXIndex::Fusion);
        switch (booster) {
        case HeadStartBoosterType::Move: MissionManager::Instance()->AD_MoveAddCnt(kHeadStartMoves); break;
        case HeadStartBoosterType::Rocket:
            StartCharge(RulesRandom().Chance(0.5f) ? ItemType::Line_Y : ItemType::Line_X);
            break;
        case HeadStartBoosterType::Bomb: StartCharge(ItemType::Bomb); break;
        }
    }
}

void MatchManager::ColorBombChargeGen() {
    const float capacity = GameRemoteConfigHandler::Instance().thunderEnergyCapa;
    const float energy = TheHud().CurrentEnergy();
    if (capacity <= 0 || energy < capacity || MissionManager::Instance()->IsLost()) {
        return;
    }

    SoundSFX::PlayCap(SFXIndex::Fusion);
    for (float left = energy; left >= capacity && StartCharge(ItemType::Bomb); left -= capacity) {
        IsBombChargeGenerating = true;
    }
    TheHud().ThunderEnergyReset();
}

/// False when no cell is left for it.
bool MatchManager::StartCharge(ItemType type) {
    Board* cell = PromiseCell();
    if (cell) {
        StartRoutine(ColorBombChargeEffect(cell, type));
    }
    return cell != nullptr;
}

Routine MatchManager::ColorBombChargeEffect(Board* cell, ItemType type) {
    ActivityHold placing = HoldForNewPiece();
    co_await ShowConjuring(cell, type);

    if (Board* home = RedeemPromise(cell)) {
        const ColorType color = home->m_Item->m_Color;
        HintInit();
        EffectManager::Instance()->GenBoosterEffect(home->GetBoardPos(), color);
        home->GenItem(type, color, {.scale = true});
    }
    IsBombChargeGenerating = false;
    placing.Release();

    // The piece it replaced has counted, and may have been the last that a goal needed.
    if (m_StepType == StepType::Wait && MissionManager::Instance()->CheckMissionClear()) {
        EnsureMatching();
    }
}

} // namespace plum
