// How the match manager sets a level up from its `Stage`.

#include "match3/engine/match_manager.h"

#include "boards/decoration.h"
#include "core/analytics/analytics.h"
#include "core/records/player_data.h"
#include "match3/engine/cells/border.h"
#include "match3/engine/cells/drop_chains.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/relief.h"
#include "match3/engine/root/game_manager.h"
#include "match3/engine/steps/steps.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/items/item_manager.h"
#include "match3/pieces/object_pool.h"
#include "match3/pieces/tiles/panel_kinds.h"
#include "match3/stage/stage_data.h"

#include <algorithm>
#include <ranges>

namespace plum {

namespace {

/// With too few colours every board contains a match. The level then starts with those matches.
constexpr int kMaxRepaintPasses = 200;

/// The number of empty rows before the first cell. 0 when the field has no cells at all.
template <class Field>
int CountEmptyRows(Field&& field) {
    const auto firstCell = std::ranges::find_if_not(field, &Board::IsGap);
    return firstCell == field.end() ? 0 : static_cast<int>(firstCell - field.begin()) / MatchDefine::MaxX;
}

bool RepaintBesideRing(const Board* cell) {
    const ColorType color = cell->GetPanel<RingPanel>()->m_Color;
    bool repainted = false;
    for (const Board* source : cell->Drops()) {
        if (source && source->Piece() && source->Piece()->m_Color == color) {
            source->Piece()->SetColorRandomOther();
            repainted = true;
        }
    }
    return repainted;
}

} // namespace

void MatchManager::StartGame(int stage) {
    m_StageIndex = stage;
    TheFlow().CalTimePlay(true);
    StartGame();
}

void MatchManager::StartGame() {
    StartGame(DataManager::LoadStageOfLevel(m_StageIndex));
}

void MatchManager::StartGame(const Stage& stage) {
    Level().pool->Restore_All();
    PlayRandomLevelMusic();

    // Cells and goals point at this `Stage`, so a restart overwrites it instead of replacing it.
    if (!m_CSD) {
        m_CSD = std::make_unique<Stage>();
    }
    *m_CSD = stage;
    if (!m_CSD->isUseGravity) {
        m_CSD->CreateGravity();
    }

    VariableInit();
    Level().items->Init();
    TheDisplay().UI_Init();
    TheHud().UI_Init();
    Level().missions->MissionSetting(*m_CSD);
    MissionPopupSetting();

    // `EndGame` may have hidden it, and cells and pieces run their routines only while they are shown.
    GameField->SetActive(true);
    StageSetting();
    CrazyLevelSetting();
    BoardSetting();
    PanelSetting();
    ItemSetting();
    BoardPosionSetting();

    SetMatchState(MatchState::PrepareGame);
    LogLevelStart();
}

/// A restart may come in the middle of a move, so everything that is still running is stopped here.
void MatchManager::VariableInit() {
    StopAllRoutines();
    CompleteTweens(this);
    Level().abilities->StopAllRoutines();
    hints.FocusInit();
    hints.HintInit();
    placer.Reset();
    attempt = {};
    Pieces().ResetTouches();
    SetPieceShake(Vec2(0));
    m_TouchState = TouchState::Switching;

    m_Step = nullptr;
    m_StepType = StepType::Wait;
    isItemStep = false;
    for (const auto& step : m_DicStep) {
        step->Step_Init();
    }

    GameScore = 0;
    ComboCnt = 1;
}

void MatchManager::MissionPopupSetting() {
    std::vector<GoalPicture> goals;
    for (const MissionInfo& goal : m_CSD->missionInfo) {
        goals.push_back({TheDisplay().GoalIcon(goal.kind), goal.count});
    }
    TheFlow().ShowGoalBanner(goals, WhileAlive(this, [this] {
                                 attempt.bannerHidden = true;
                                 BeginPlayWhenReady();
                             }));
}

void MatchManager::BeginPlayWhenReady() {
    if (attempt.bannerHidden && attempt.boardFilled && m_MatchState == MatchState::PrepareGame) {
        TutorialCheck();
        StartRoutine(placer.PlaceHeadStartBooster());
    }
}

void MatchManager::TutorialCheck() {
    if (m_DataSet == 0) {
        TheTutorial().StartStagePages(m_StageIndex);
    }
    SetMatchState(MatchState::Playing);
}

void MatchManager::StageSetting() {
    m_AppearColor = m_CSD->ColorsInPlay();
    if (m_AppearColor.empty()) {
        LogError("Level {} has no colours; it plays with all of them", m_StageIndex);
        m_CSD->appearColor.fill(true);
        m_AppearColor = m_CSD->ColorsInPlay();
    }
}

void MatchManager::CrazyLevelSetting() {
    const int fails = HasStatistics(m_StageIndex) ? GameData::SSD_GetData(m_StageIndex).FailCount : 0;
    const Relief relief = ReliefAfter(fails);
    if (relief.extraMoves > 0) {
        Level().missions->MoveAddCnt(MissionManager::MoveAddType::None, relief.extraMoves);
    }
    m_CrazyColorProb = ThinOutColors(m_AppearColor, relief, *m_CSD);
}

void MatchManager::BoardSetting() {
    for (int index = 0; index < kCellCount; ++index) {
        const auto [x, y] = Point::OfIndex(index);
        m_ListBoard[index]->Init(x, y, *m_CSD);
    }
    Board::AddMgrVarClear();
    Board::SpecialPanelDestory();
}

void MatchManager::PanelSetting() {
    std::vector<Point> floored;
    for (Board* cell : m_ListBoard) {
        for (const auto& [type, defence, value, addData] : m_CSD->panels[cell->Index()].listinfo) {
            if (IsSpecialPanel(type)) {
                cell->GenSpecialPanel(type, defence, value, addData);
            } else if (type == PanelType::Default_Full) {
                cell->DefaultPanel(type, defence, value, addData);
                floored.push_back({cell->X, cell->Y});
            } else {
                cell->GenPanel(type, defence, value, addData);
            }
        }
    }

    ConveyerBeltAddSetting();
    m_ListDropStart = GetBoardDropStartSetting(m_ListBoard);
    m_ListDropHead = GetGravitySetting(m_ListBoard);
    m_Border->SetBorderMesh(floored);
}

void MatchManager::ObjectPool_ItemInit() {
    Level().items->Init_ObjectPool_Item();
}

void MatchManager::ItemSetting() {
    ObjectPool_ItemInit();
    StartRoutine(RegenMatches());
}

Routine MatchManager::RegenMatches() {
    for (Board* cell : m_ListBoard) {
        if (cell->IsNowItemEmpty()) {
            cell->GenItem(m_CSD->items[cell->Index()], m_CSD->colors[cell->Index()]);
        }
    }
    // This runs before the first frame is drawn, so the player sees no piece change its colour.
    for (int pass = 0; pass < kMaxRepaintPasses && MatchsCheckAndChange(); ++pass) {
    }

    co_await EndOfFrame();
    start_Shuffling();
    attempt.boardFilled = true;
    BeginPlayWhenReady();
}

/// Repaints random pieces that would start in a match or fall straight into a ring; says whether it did.
bool MatchManager::MatchsCheckAndChange() {
    bool changed = false;
    for (Board* cell : m_ListBoard) {
        if (m_CSD->colors[cell->Index()] == ColorType::Rnd && !cell->FindMatchesAround().empty()) {
            cell->Piece()->SetColorRandomOther();
            changed = true;
        }
        if (cell->m_IsRingBoard) {
            changed |= RepaintBesideRing(cell);
        }
    }
    return changed;
}

void MatchManager::BoardPosionSetting() {
    TopEmptyCnt = CountEmptyRows(m_ListBoard);
    BottomEmptyCnt = CountEmptyRows(m_ListBoard | std::views::reverse);
}

void MatchManager::LogLevelStart() {
    GameManager& root = *Level().root;
    root.startTime = DateTimeUtility::GetUtcNow();
    root.useItem = -1;

    PlayerMatch3Data& player = PlayerData::Current().match3Data;
    attempt.turn = ++player.turnPlay;
    AppEventTracker::LogEventLevelStatus(player.level, Analytics::LevelType::_start,
                                         Analytics::LevelStatus::NONE, Analytics::LevelButton::NONE, -1,
                                         player.turnPlay, 0, root.startTime);
}

} // namespace plum
