#include "harness/level_test.h"

#include "engine/base/text.h"
#include "match3/engine/snapshot.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/notation/vocabulary.h"
#include "tools/bots/bot.h"

#include <algorithm>

namespace plum {

SilentView::SilentView() {
    ConnectView<LevelDisplay>(this);
    ConnectView<LevelHud>(this);
    ConnectView<LevelSound>(this);
    ConnectView<LevelFlow>(this);
}

int SilentView::Count(std::string_view name) const {
    return static_cast<int>(std::ranges::count(sounds, name) + std::ranges::count(events, name));
}

void SilentView::Ask(const std::string& popup, const Completion& answer) {
    events.push_back(popup);
    if (held.contains(popup)) {
        held[popup] = answer;
    } else {
        answer();
    }
}

void SilentView::Answer(const std::string& popup) {
    ASSERT_TRUE(held[popup]) << popup << " has not been asked for";
    std::exchange(held[popup], nullptr)();
}

Routine SilentView::GetMissionItemAnim(GoalFlight flight) {
    flights.push_back(flight);
    if (flightSeconds > 0) {
        co_await Seconds(flightSeconds);
    }
}

Routine SilentView::CO_ADMoveLimitSetting(int previous, int added) {
    if (countUpSeconds > 0) {
        co_await Seconds(countUpSeconds);
    }
    shownMoves = previous + added;
}

void LevelTest::Load(std::string_view text, int level) {
    const bool needsGoal = text.find("goal") == std::string_view::npos && !text.starts_with('{');
    bareLevel.reset();
    view.sounds.clear();
    view.events.clear();
    view.flights.clear();
    view.charges = 0;

    BareLevel::Author(level, fmt::format("{}\n{}", text, needsGoal ? "goal score 1" : ""));
    bareLevel.emplace(level);
}

void LevelTest::Start(std::string_view text, int level) {
    Load(text, level);
    Settle();
}

void LevelTest::StartOnFiller(std::string_view lines, int level) {
    std::string grid;
    for (int index = 0; index < kCellCount; ++index) {
        const auto [x, y] = Point::OfIndex(index);
        grid += PieceToken({ItemType::Normal, static_cast<ColorType>((x + 2 * y) % 5 + 1)});
        grid += x + 1 < MatchDefine::MaxX ? ' ' : '\n';
    }
    Start(fmt::format("{}put @@ 8,8\nspawn none\n{}", grid, lines), level);
}

void LevelTest::Drag(Point from, Point to) {
    driver.PointerDown(ScreenPointOf(Cell(from)));
    driver.PointerMove(ScreenPointOf(Cell(to)));
    driver.PointerUp(ScreenPointOf(Cell(to)));
}

LevelOutcome LevelTest::Move(Point from, Point to) {
    Drag(from, to);
    return Settle();
}

void LevelTest::Tap(Point cell) {
    driver.Tap(ScreenPointOf(Cell(cell)));
}

void LevelTest::Booster(CashItem kind, Point cell) {
    AbilityManager& abilities = *AbilityManager::Instance();
    const auto strike = kind == CashItem::Hammer ? &AbilityManager::Hammer
                        : kind == CashItem::Bomb ? &AbilityManager::CrossBomb
                                                 : &AbilityManager::ColorThunder;
    booster = abilities.StartRoutine((abilities.*strike)(Cell(cell), {}));
}

LevelOutcome LevelTest::Settle() {
    // A lightning whose cell is empty waits for a piece, and holds nothing meanwhile.
    EXPECT_TRUE(StepUntil([this] { return !booster.IsRunning(); }));

    const LevelOutcome outcome = SettleLevel();
    if (outcome == LevelOutcome::Busy) {
        ADD_FAILURE() << "The board froze: " << DescribeMachine() << "\n" << DescribeLevel();
    } else if (outcome == LevelOutcome::Waiting) {
        EXPECT_THAT(FindBoardFaults(), testing::IsEmpty()) << DescribeLevel();
    }
    return outcome;
}

std::string LevelTest::BoardText() {
    return FormatGrid(Snapshot(Match()));
}

std::string LevelTest::Rows(std::string_view text) {
    std::string rows;
    for (const std::string_view line : Split(Trim(text), '\n')) {
        rows += fmt::format("{}\n", Trim(line));
    }
    return rows;
}

std::string LevelTest::TilesText() {
    return FormatTiles(Snapshot(Match()));
}

std::string LevelTest::TokenAt(Point cell) {
    return FormatCell(Snapshot(Match()), cell.Index());
}

int LevelTest::CountOf(std::string_view token) {
    const Stage now = Snapshot(Match());
    int count = 0;
    for (int index = 0; index < kCellCount; ++index) {
        const std::string shown = FormatCell(now, index);
        count += shown == token || (token[0] == '*' && ParseColorLetter(shown[0]) && shown[1] == token[1]);
    }
    return count;
}

std::string LevelTest::Goals() {
    return FormatGoals(Missions().List_MsInfo_PC);
}

} // namespace plum
