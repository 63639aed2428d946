#include "tools/bots/stage_watch.h"

#include "engine/input/touch_area.h"
#include "match3/engine/board_faults.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/snapshot.h"
#include "match3/stage/notation/level_text.h"
#include "tools/bots/bot.h"

namespace plum {

bool StageWatch::IsRunning() const {
    const MatchManager* match = MatchManager::Instance();
    return match && match->m_CSD;
}

LevelOutcome StageWatch::Outcome() const {
    const MatchManager* match = MatchManager::Instance();
    if (match->m_MatchState == MatchState::GameClear) {
        return LevelOutcome::Won;
    }

    const MissionManager& missions = *MissionManager::Instance();
    const bool isOffered = missions.IsLost() && match->m_StepType == StepType::Wait;
    if ((isOffered || match->m_MatchState == MatchState::GameFail) && !missions.IsCountingMovesUp()) {
        return LevelOutcome::Lost;
    }
    return match->IsSettled() ? LevelOutcome::Waiting : LevelOutcome::Busy;
}

std::string StageWatch::DescribeLevel() const {
    const MatchManager& match = *MatchManager::Instance();
    const Stage now = Snapshot(match);
    return fmt::format("{}{}goals {}\nmoves {}", FormatGrid(now), FormatTiles(now),
                       FormatGoals(MissionManager::Instance()->List_MsInfo_PC), match.m_CSD->LimitMove());
}

std::string StageWatch::DescribeMachine() const {
    const MatchManager& match = *MatchManager::Instance();
    std::string text =
        fmt::format("step {}, state {}", EnumName(match.m_StepType), EnumName(match.m_MatchState));
    text += match.IsMatchingHeld() ? ", held by an ability" : "";
    text += match.IsEndOfMoveHeld() ? ", held by a booster" : "";
    text += match.placer.IsBombChargeGenerating() ? ", held by the gauge" : "";

    for (const Board* cell : match.m_ListBoard) {
        if (cell->IsBusy()) {
            text +=
                fmt::format(", {},{}{}{}{}", cell->X, cell->Y, cell->IsPieceBursting() ? " bursts" : "",
                            cell->IsTileHitRunning() ? " is hit" : "", cell->IsPieceMoving() ? " falls" : "");
        }
    }
    return text;
}

std::vector<std::string> StageWatch::FindFaults() const {
    return FindBoardFaults(*MatchManager::Instance(), *MissionManager::Instance());
}

std::optional<FingerMove> StageWatch::ChooseMove(Random& random) const {
    const std::optional<BotMove> move = Bot::Choose(random, Bot::Style::Fair);
    return move ? std::optional(FingerMoveOf(*move)) : std::nullopt;
}

bool StageWatch::TakesTouchAt(Vec2 screen) const {
    const TouchArea* area = HitTest(screen).area;
    return area && area->Owner()->IsInside(MatchManager::Instance()->GameField);
}

} // namespace plum
