#pragma once

#include "harness/whole_game_test.h"
#include "ui/popup_type.h"

namespace plum {

/// The real game, for a player who is past all tutorials and whose levels are won by a single drag.
class GardenTest : public WholeGameTest {
protected:
    static constexpr int kLevel = 71;

    /// A stage without a scene.
    void Start(const Prepare& prepare = {});
    void StartAtHome(const Prepare& prepare = {});

    /// These set the record up without playing.
    static void RunQuest(int wins, bool changePending = false);
    static void RunRace(int wins, std::vector<int> ranks);

    /// Waits until that popup is on top, and sends away the offers and gifts that come first.
    void WaitFor(PopupType type);
    /// The same, until the home screen is clear.
    void WaitForHome();

    /// From the level-start popup to a board that waits.
    void EnterLevel();
    /// From the level-start popup, on past the win popup.
    void WinLevel();

    static PopupType Top();

    static GardenQuestData& QuestRecord() { return Player().gardenQuestData; }

    static GardenRaceData& RaceRecord() { return Player().gardenRaceData; }

private:
    void SendAwayOtherPopups(PopupType awaited);
};

} // namespace plum
