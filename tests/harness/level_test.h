#pragma once

#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "support/game_test.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/level_watch.h"
#include "tools/driver/driver.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace plum {

/// A stand-in for everything around the board. It notes what the rules ask for, and answers at once unless a
/// test sets a delay.
class SilentView : public Object, public LevelDisplay, public LevelHud, public LevelSound, public LevelFlow {
public:
    SilentView();

    /// How often that sound was played or that event noted.
    int Count(std::string_view name) const;
    /// Runs the callback of a popup that is being held.
    void Answer(const std::string& popup);

    std::vector<std::string> sounds;
    /// Popups ("banner", "complete", "win ad", "win", "out of moves", "fail"), captions ("combo 4",
    /// "shuffling", "move warning") and the coins of a win ("won 170"), in order.
    std::vector<std::string> events;
    /// Popups with an entry here wait for `Answer`.
    std::map<std::string, Completion> held;

    std::vector<MissionInfo> shownGoals;
    int shownMoves = 0;
    std::vector<GoalFlight> flights;
    std::array<bool, kArrowCount> arrows{};
    float flightSeconds = 0;
    float countUpSeconds = 0;

    /// `charges` counts the calls that charged the thunder gauge. `energy` is the gauge's value; only tests
    /// set it.
    int charges = 0;
    float energy = 0;
    /// What a touch on a cell does while a booster is aimed.
    std::function<void(Board*)> onBoosterTouch;

private:
    void MissionInit(const std::vector<MissionInfo>& goals, bool) override { shownGoals = goals; }

    void MissionUpdate(int index, const MissionInfo& goal) override { shownGoals.at(index) = goal; }

    Routine GetMissionItemAnim(GoalFlight flight) override;

    Routine GetMissionItemAnim_Stele(GoalFlight flight) override { return GetMissionItemAnim(flight); }

    void MoveLimitSetting(int moves) override { shownMoves = moves; }

    Routine CO_ADMoveLimitSetting(int previous, int added) override;

    void MoveWarning() override { events.push_back("move warning"); }

    void ComboText(int count) override { events.push_back(fmt::format("combo {}", count)); }

    void ShufflingText() override { events.push_back("shuffling"); }

    void ShowArrow(int index, bool on) override { arrows.at(index) = on; }

    void CashItemUse(Board* cell) override { Invoke(onBoosterTouch, cell); }

    void ThunderEnergyCharge(Board*) override { ++charges; }

    float CurrentEnergy() const override { return energy; }

    void ThunderEnergyReset() override { energy = 0; }

    void PlayEffect(std::string_view name, float) override { sounds.emplace_back(name); }

    void ShowGoalBanner(const std::vector<GoalPicture>&, Completion hidden) override {
        Ask("banner", hidden);
    }

    void CompleteLevel(const LevelWin& win, Completion accepted) override {
        events.push_back(fmt::format("won {}", win.coins));
        Ask("complete", accepted);
    }

    void ShowWinAd(Completion closed) override { Ask("win ad", closed); }

    void ShowWin() override { events.push_back("win"); }

    void ShowOutOfMoves() override { events.push_back("out of moves"); }

    void ShowFail() override { events.push_back("fail"); }

    void Ask(const std::string& popup, const Completion& answer);
};

/// A test that plays a board written as level text (docs/levels.md), by real touches:
///
///     StartOnFiller("put o. 3,4 4,4 5,3");
///     Move({5, 3}, {5, 4});
///     EXPECT_EQ(TokenAt({4, 0}), "__");
class LevelTest : public GameTest {
protected:
    /// Sets the level up, replacing any earlier one, and steps until it waits for the player or is over. A
    /// text without a goal gets one that is never met.
    void Start(std::string_view text, int level = 1);
    /// The same, without stepping.
    void Load(std::string_view text, int level = 1);
    /// Starts on a full board that has no orange piece and no match, and onto which nothing new falls. The
    /// colour bomb at 8,8 makes sure that a move exists. Add the pieces under test with `put`.
    void StartOnFiller(std::string_view lines, int level = 1);

    /// Leaves the swap running.
    void Drag(Point from, Point to);
    /// `Drag`, then `Settle`.
    LevelOutcome Move(Point from, Point to);
    void Tap(Point cell);
    /// Strikes at once, as the display does when the booster's scene has played.
    void Booster(CashItem kind, Point cell);
    /// Steps until the board is at rest. Fails the test when it freezes, or when `FindBoardFaults` finds a
    /// fault.
    LevelOutcome Settle();

    static MatchManager& Match() { return *MatchManager::Instance(); }

    static MissionManager& Missions() { return *MissionManager::Instance(); }

    static Board* Cell(Point cell) { return Match().GetBoard(cell.x, cell.y); }

    /// The grid, one line for each row; compare it with `Rows`.
    static std::string BoardText();
    /// Rows as a test writes them, without their indentation.
    static std::string Rows(std::string_view text);
    /// The cages and floors: "ice 3,4 2\nwafer 0,8 1,8 1\n".
    static std::string TilesText();
    static std::string TokenAt(Point cell);
    /// The cells that show this token, or any whose second character matches when the first is "*".
    static int CountOf(std::string_view token);
    /// "red 12, wafer 4".
    static std::string Goals();

    static int Moves() { return Match().m_CSD->LimitMove(); }

    SilentView view;
    Driver driver;

private:
    std::optional<BareLevel> bareLevel;
    RoutineHandle booster;
};

} // namespace plum
