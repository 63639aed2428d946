#include "match3/engine/match_manager.h"

#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/tables/prices.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/scene/binding.h"
#include "engine/scene/scenes.h"
#include "match3/engine/board_faults.h"
#include "match3/engine/cells/border.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/root/game_manager.h"
#include "match3/engine/steps/steps.h"
#include "match3/pieces/object_pool.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(MatchManager);

namespace {

#ifdef NDEBUG
constexpr bool kChecksItself = false;
#else
constexpr bool kChecksItself = true;
#endif

constexpr float kResultDelay = 0.5f;

constexpr std::array kComboSounds{LevelClip::Combo1, LevelClip::Combo2, LevelClip::Combo3, LevelClip::Combo4,
                                  LevelClip::Combo5, LevelClip::Combo6, LevelClip::Combo7, LevelClip::Combo8};
constexpr float kComboVolume = 0.8f;
constexpr int kSilentCombos = 3;

} // namespace

MatchManager::MatchManager() = default;
MatchManager::~MatchManager() = default;

void MatchManager::OnLoaded() {
    OptionalSingleton::OnLoaded();
    ++PerGame<LevelSerial>().value;
}

void MatchManager::OnCreate() {
    CrashReport::SetCurrentScene("M3 Scene");
}

void MatchManager::OnStart() {
    for (const StepType type : EnumValues<StepType>()) {
        m_DicStep.push_back(MakeStep(type));
    }
    for (int index = 0; index < kCellCount; ++index) {
        m_ListBoard.push_back(Level().pool->GetObject<Board>(Board_Prefab, GameField));
    }
}

void MatchManager::OnUpdate() {
    // After `EndGame` the board rests, even in the middle of a move.
    if (!GameField->IsActive()) {
        return;
    }

    if (m_Step && !placer.IsBombChargeGenerating()) {
        m_Step->Step_Process();
    }
}

void MatchManager::OnLateUpdate() {
    if constexpr (kChecksItself) {
        LogFaultsOnceSettled();
    }
}

void MatchManager::LogFaultsOnceSettled() {
    const bool isSettled = IsSettled();
    if (isSettled && !attempt.checked) {
        for (const std::string& fault : FindBoardFaults(*this, *Level().missions)) {
            LogError("The board has settled with a fault: {}", fault);
        }
    }
    attempt.checked = isSettled;
}

void MatchManager::SetStep(StepType type) {
    if (type != StepType::Wait) {
        hints.HintInit();
        hints.FocusInit();
    }
    if (type == StepType::Matching) {
        attempt.matchingDue = false;
    }

    m_StepType = type;
    m_Step = m_DicStep[static_cast<size_t>(type)].get();
    m_Step->Step_Play();
}

void MatchManager::EnsureMatching() {
    if (m_StepType > StepType::Matching && m_StepType < StepType::Mission) {
        attempt.matchingDue = true;
    } else if (m_StepType != StepType::Matching) {
        SetStep(StepType::Matching);
    }
}

bool MatchManager::IsMatchingDue() const {
    return attempt.matchingDue || IsMatchingHeld() || IsEndOfMoveHeld() ||
           std::ranges::any_of(m_ListBoard,
                               [](const Board* cell) { return cell->NeedsMatchCheck() || cell->IsBusy(); });
}

void MatchManager::SetMatchState(MatchState state) {
    if (state == MatchState::GameClear && m_MatchState == MatchState::GameClear) {
        return;
    }

    m_MatchState = state;
    switch (state) {
    case MatchState::PrepareGame: break;
    case MatchState::Playing: EnsureMatching(); break;
    case MatchState::Shuffling: Shuffling(); break;
    case MatchState::BonusTime:
        GlobalEventObserver::InvokeBonusTimeEvent();
        TheFlow().CompleteLevel(Win(), WhileAlive(this, [this] {
                                    TheHud().ShowSkipBonusTimeButton();
                                    bonusRound.BonusTime();
                                }));
        break;
    case MatchState::GameClear: TheFlow().ShowWinAd(WhileAlive(this, [this] { GameClear(); })); break;
    case MatchState::GameFail:
        ShowFailPopup();
        StageFailCount(true);
        break;
    }
}

LevelWin MatchManager::Win() const {
    const Prices::Win& payout = Prices::Instance().win;
    const int movesLeft = Level().missions->MovesLeft();
    return {.movesLeft = movesLeft, .coins = movesLeft * payout.coinsPerMoveLeft + payout.coins};
}

void MatchManager::ShowFailPopup() {
    switch (Level().missions->m_FailType) {
    case FailType::Limit_Move: TheFlow().ShowOutOfMoves(); break;
    case FailType::TimeBombOver:
    case FailType::ShufflingOver: TheFlow().ShowFail(); break;
    case FailType::None: break;
    }
}

bool MatchManager::HasEnded() const {
    return m_MatchState == MatchState::BonusTime || m_MatchState == MatchState::GameClear ||
           m_MatchState == MatchState::GameFail;
}

bool MatchManager::AcceptsTouch() const {
    return m_Step && m_MatchState == MatchState::Playing && m_StepType == StepType::Wait &&
           attempt.swaps.IsIdle() && Pieces().JellyMon_Fly.IsIdle() && !Level().missions->IsLost() &&
           m_CSD->LimitMove() > 0;
}

bool MatchManager::IsSettled() const {
    return AcceptsTouch() && !placer.IsPlacingPieces() && !Level().missions->IsCountingMovesUp() &&
           !IsMatchingDue();
}

Board* MatchManager::GetBoard(int x, int y) const {
    const Point place{x, y};
    return place.IsOnField() ? m_ListBoard[place.Index()] : nullptr;
}

void MatchManager::MatchBrust(const Cells& cells) {
    std::ranges::for_each(cells, &Board::BurstIfMatched);
}

void MatchManager::ComboPlus(bool sound) {
    if (sound) {
        PlayLevelSound(kComboSounds[std::min<size_t>(ComboCnt, kComboSounds.size()) - 1], kComboVolume);
    }

    if (m_MatchState == MatchState::Playing) {
        ++ComboCnt;
    } else if (m_MatchState == MatchState::BonusTime) {
        // With more colours there are fewer matches, so a long cascade comes to an end.
        ++attempt.ComboCntForBonusTime;
        if (attempt.ComboCntForBonusTime > 10 && !std::exchange(attempt.BonusTime10ComboAddBlock, true)) {
            m_CrazyColorProb = 0;
            AddAppearColor();
        }
        if (attempt.ComboCntForBonusTime > 20 && !std::exchange(attempt.BonusTime20ComboAddBlock, true)) {
            AddAppearColor();
        }
    }
}

void MatchManager::ComboText() {
    IsShowComboText = false;
    if (m_MatchState == MatchState::BonusTime) {
        attempt.ComboCntForBonusTime = 1;
    } else if (m_MatchState == MatchState::Playing) {
        if (ComboCnt > kSilentCombos) {
            TheDisplay().ComboText(ComboCnt);
            IsShowComboText = true;
        }
        ComboCnt = 1;
    }
}

void MatchManager::AddAppearColor() {
    for (const ColorType color : EnumValues<ColorType>()) {
        if (IsRealColor(color) && !Contains(m_AppearColor, color)) {
            m_AppearColor.push_back(color);
            return;
        }
    }
}

void MatchManager::GameClear() {
    if (std::exchange(attempt.cleared, true)) {
        return;
    }

    GameManager& root = *Level().root;
    StopLevelMusic();
    // Reports `m_StageIndex`, because the level number in the player's save has already been raised.
    Guarded("win report", [&] {
        AppEventTracker::LogEventLevelStatus(m_StageIndex, Analytics::LevelType::_end,
                                             Analytics::LevelStatus::_win, Analytics::LevelButton::NONE, -1,
                                             attempt.turn, m_CSD->LimitMove(), root.startTime);
    });
    TheFlow().CalTimePlay(false);

    After(kResultDelay, [&root] {
        root.HideMainUI();
        TheFlow().ShowWin();
    });
    StageFailCount(false);
}

void MatchManager::StageFailCount(bool isFail) {
    if (!HasStatistics(m_StageIndex)) {
        return;
    }

    SSD record = GameData::SSD_GetData(m_StageIndex);
    record.FailCount += isFail;
    GameData::SSD_Save(m_StageIndex, record);
}

void MatchManager::Analytics_GameEnd(bool isClear) {
    GameData::SSD_TotalPlayCnt_Plus(m_StageIndex);
    if (isClear) {
        GameData::SSD_TotalClearCnt_Plus(m_StageIndex);
    } else {
        GameData::SSD_TotalFailCnt_Plus(m_StageIndex);
    }
}

void MatchManager::EndGame() {
    GameField->SetActive(false);
    Level().root->SetGameState(GAMESTATE::WorldMap);
}

void MatchManager::GoToEditor() {
    GameScenes().Load("EditorMode");
}

} // namespace plum
