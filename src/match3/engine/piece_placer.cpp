#include "match3/engine/piece_placer.h"

#include "core/platform/remote_config.h"
#include "core/sound/sound_sfx.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/piece_search.h"
#include "match3/pieces/effects/effect_manager.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kHeadStartDelay = 0.15f;
constexpr int kHeadStartMoves = 3;

Cells Without(Cells cells, const Cells& unwanted) {
    std::erase_if(cells, [&unwanted](const Board* cell) { return Contains(unwanted, cell); });
    return cells;
}

/// Announces a new piece: a large copy rocks above the cell, swells and vanishes.
Routine ShowNewPiece(Board* cell, ItemType type) {
    constexpr float kNearer = 2;
    constexpr float kHoverSeconds = 0.5f;
    constexpr float kVanishSeconds = 0.4f;

    cell->Level().effects->CashItemEffect(cell->GetBoardPos());
    Item* shown = cell->CreateItem(type, cell->Piece()->m_Color);
    SceneObject* piece = shown->Owner();
    piece->position.z -= kNearer;
    TweenRotate(piece, 90, 0.2f).SetLoops(kForever, Loop::Yoyo);
    TweenScale(piece, 2.5f, 0.3f).SetEase(Ease::OutBack);
    PlayLevelSound(LevelClip::WindUp);
    co_await Seconds(kHoverSeconds);

    Sequence(piece).Append(TweenScale(piece, 3, 0.2f)).Append(TweenScale(piece, 0, 0.2f));
    co_await Seconds(kVanishSeconds);
    KillTweens(piece);
    shown->Destroy();
}

} // namespace

void PiecePlacer::Reset() {
    promised.clear();
}

Cells PiecePlacer::GetBoardByStep(int level) const {
    std::vector kinds{ItemType::Normal, ItemType::Chameleon, ItemType::Mystery, ItemType::TimeBomb,
                      ItemType::Normal};
    if (match.m_CSD->HasGoal(MissionKind::TimeBomb)) {
        std::erase(kinds, ItemType::TimeBomb);
    }
    return GetItemBoards(match.m_ListBoard, kinds[std::clamp(level, 0, static_cast<int>(kinds.size()) - 1)]);
}

Board* PiecePlacer::PromiseCell() {
    Board* cell = PickAny(Without(GetItemBoards(match.m_ListBoard, ItemType::Normal), promised));
    if (cell) {
        promised.push_back(cell);
    }
    return cell;
}

Board* PiecePlacer::RedeemPromise(Board* cell) {
    std::erase(promised, cell);
    if (IsPlainAndAtRest(cell)) {
        return cell;
    }
    return PickAny(Without(GetNormalItemBoards(match.m_ListBoard, kCellCount), promised));
}

Routine PiecePlacer::Co_CreateSpecailItem(Board* cell, PieceSpec piece) {
    const ItemType replaced = cell->Piece() ? cell->Piece()->m_ItemType : ItemType::None;
    match.Level().effects->ItemChangeEffect(cell->GetBoardPos());
    co_await Seconds(kFlashSeconds);

    // The player may have moved since the cell was chosen, and it may hold a special piece or a food now.
    const bool isAsChosen =
        cell->Holds(replaced) && !cell->IsBusy() && !IsFood(replaced) && !FiresInBonusTime(replaced);
    if (Board* home = isAsChosen ? cell : RedeemPromise(cell)) {
        PlayLevelSound(LevelClip::PieceChange);
        home->GenItem(piece.type, piece.color);
        home->RequestMatchCheck();
    }
}

void PiecePlacer::Continue_BonusItem(int continueType, Completion complete) {
    match.StartRoutine(Co_ContinueBonusItem(continueType, std::move(complete)));
}

Routine PiecePlacer::Co_ContinueBonusItem(int continueType, Completion complete) {
    constexpr std::array<PieceSpec, 2> kPieces{{{ItemType::Bomb}, {ItemType::Rainbow, ColorType::None}}};

    const ActivityHold placing = HoldForNewPiece();
    for (int index = 0; index < continueType && index < std::ssize(kPieces); ++index) {
        if (Board* cell = GetNormalItemBoard(match.m_ListBoard)) {
            co_await Co_CreateSpecailItem(cell, kPieces[index]);
        }
    }
    Invoke(complete);
}

void PiecePlacer::AD_BonusItem(std::function<void(const Positions&)> chosen, float delay,
                               std::vector<PieceSpec> pieces) {
    constexpr int kLevels = 5;
    Cells taken = match.hints.FocusCells();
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
    match.StartRoutine(Co_AdBonusItem(std::move(cells), std::move(placed), delay));
}

Routine PiecePlacer::Co_AdBonusItem(Cells cells, std::vector<PieceSpec> pieces, float delay) {
    const ActivityHold placing = HoldForNewPiece();
    co_await Seconds(delay);
    for (size_t index = 0; index < cells.size(); ++index) {
        co_await Co_CreateSpecailItem(cells[index], pieces[index]);
    }
    match.EnsureMatching();
}

Routine PiecePlacer::PlaceHeadStartBooster() {
    const ActivityHold placing = HoldForNewPiece();
    co_await Seconds(kHeadStartDelay);

    for (const HeadStartBoosterType booster : EnumValues<HeadStartBoosterType>()) {
        if (match.headStartBooster[static_cast<size_t>(booster)] <= 0) {
            continue;
        }

        SoundSFX::PlayCap(SFXIndex::Fusion);
        switch (booster) {
        case HeadStartBoosterType::Move: match.Level().missions->AD_MoveAddCnt(kHeadStartMoves); break;
        case HeadStartBoosterType::Rocket:
            StartCharge(RulesRandom().Chance(0.5f) ? ItemType::Line_Y : ItemType::Line_X);
            break;
        case HeadStartBoosterType::Bomb: StartCharge(ItemType::Bomb); break;
        }
    }
}

void PiecePlacer::ColorBombChargeGen() {
    const float capacity = GameRemoteConfigHandler::Instance().thunderEnergyCapa;
    const float energy = TheHud().CurrentEnergy();
    if (capacity <= 0 || energy < capacity || match.Level().missions->IsLost()) {
        return;
    }

    SoundSFX::PlayCap(SFXIndex::Fusion);
    for (float left = energy; left >= capacity; left -= capacity) {
        if (!StartCharge(ItemType::Bomb, gaugeBombs.Hold())) {
            break;
        }
    }
    TheHud().ThunderEnergyReset();
}

bool PiecePlacer::StartCharge(ItemType type, ActivityHold untilPlaced) {
    Board* cell = PromiseCell();
    if (cell) {
        match.StartRoutine(ColorBombChargeEffect(cell, type, std::move(untilPlaced)));
    }
    return cell != nullptr;
}

Routine PiecePlacer::ColorBombChargeEffect(Board* cell, ItemType type, ActivityHold untilPlaced) {
    const ActivityHold placing = HoldForNewPiece();
    co_await ShowNewPiece(cell, type);

    if (Board* home = RedeemPromise(cell)) {
        const ColorType color = home->Piece()->m_Color;
        match.hints.HintInit();
        match.Level().effects->GenBoosterEffect(home->GetBoardPos(), color);
        home->GenItem(type, color, {.scale = true});
    }
    untilPlaced.Release();

    // The replaced piece has counted for its goal, and may have been the last one that was needed.
    if (match.m_StepType == StepType::Wait && match.Level().missions->CheckMissionClear()) {
        match.EnsureMatching();
    }
}

} // namespace plum
