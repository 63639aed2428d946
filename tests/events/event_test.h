#pragma once

#include "core/text/date_time.h"
#include "harness/play_test.h"
#include "ui/popup/popup_system.h"

namespace plum {

/// The real game, for a player who has met all live events and whose levels are won by a single drag.
class EventTest : public PlayTest {
protected:
    /// How long a garden quest or race lasts.
    static constexpr int kGardenSeconds = 120 * kSecondsPerMinute;

    /// Starts the services without a scene.
    void Start(const Prepare& prepare = {});
    /// Each level yields three red pieces.
    void StartAtHome(const Prepare& prepare = {});

    /// These set up the player data without playing.
    static void RunQuest(int wins, bool changePending = false);
    static void RunRace(int wins, std::vector<int> ranks);

    /// Waits until that popup is on top, and closes the offers and gifts that come first.
    void WaitFor(PopupType type);
    /// The same, until the home screen is clear.
    void WaitForHome();

    /// From the level-start popup until the board waits for a move.
    void EnterLevel();
    /// From the level-start popup, on past the win popup.
    void WinLevel();

    /// Opens it, and waits until its opening has played.
    void Open(PopupType type);
    void WaitUntilClosable(PopupType type);
    void Close(PopupType type);
    /// Collects on the reward screen, and waits until all has landed.
    void Collect();

    /// True if that prize card can be claimed, even when it is scrolled out of view.
    static bool IsReady(const std::string& card);

    static PlayerCollectorData& Collector() { return Player().collectorData; }

    static PlayerSeasonPassData& Season() { return Player().seasonPassData; }

    static GardenQuestData& QuestRecord() { return Player().gardenQuestData; }

    static GardenRaceData& RaceRecord() { return Player().gardenRaceData; }

private:
    void SendAwayOtherPopups(PopupType awaited);
};

} // namespace plum
