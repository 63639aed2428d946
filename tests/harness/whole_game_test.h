#pragma once

#include "core/records/player_data.h"
#include "harness/in_view.h"
#include "harness/scripted_kit.h"
#include "support/game_test.h"
#include "tools/driver/driver.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

/// A test of the real game, with all its areas and stand-ins, played through `driver`:
///
///     StartInScene("HomeDesignScene", [](PlayerData& player) { player.match3Data.level = 20; });
///     driver.Press("Play");
///
/// The game is empty until one of the `Start` functions is called. Only rewarded ads are on, unless the test
/// calls `TurnAdsOn` first.
class WholeGameTest : public GameTest {
protected:
    using Prepare = std::function<void(PlayerData&)>;

    WholeGameTest();

    /// Starts at the first frame of the start scene, with whatever the data folder holds.
    void StartGame();
    /// Plays through the start scene, up to its Play button.
    void StartAsNewPlayer();
    /// Writes a save file, then goes through the start scene up to the home screen.
    void StartAsReturningPlayer(const Prepare& prepare = {});
    /// The quick way: starts the services, loads the player data, and opens that scene.
    void StartInScene(const std::string& sceneName, const Prepare& prepare = {});
    /// Starts only the services, the player data and the texts: enough to test one popup or one manager.
    void StartServices(const Prepare& prepare = {});

    /// Ends the game, starts it again on the same data, and waits for the home screen. To start it in any
    /// other way, call `NewGame` and one of the `Start` functions.
    void Restart(Ending ending = Ending::Quit, double secondsLater = 0);
    /// Steps until that scene is loaded and the loading screen is gone; the test fails on a timeout.
    void WaitForScene(const std::string& sceneName, float maxSeconds = 30);

    /// Overrides the stand-ins' settings with JSON, now and in every later start of this test:
    ///
    ///     ChangeServices(R"({"modes": {"connectivity": "offline"}, "remoteValues": {"coinReward": 5}})");
    void ChangeServices(const std::string& json);
    /// The details of the journal entries with that service and name: `Sent("analytics", "level_start")`.
    static std::vector<Json> Sent(std::string_view service, std::string_view name);

    /// Call it before the start: banners, rectangles, interstitials and app-open ads then appear too.
    void TurnAdsOn();
    /// Each of these three waits for the requested ad, and returns after the caller's callbacks have run.
    void WatchRewardedAd();
    void LeaveRewardedAdEarly();
    /// Also closes an app-open ad.
    void CloseInterstitial();
    /// `ask` requests a rewarded ad of the `ScriptedKit`, which is closed early. Its reward can still come.
    std::shared_ptr<ScriptedAd> WatchInVain(const std::function<void()>& ask);
    /// Whether a full-screen ad is showing.
    static bool IsAdShowing();

    static PlayerData& Player() { return PlayerData::Current(); }

    /// What the save file holds at this moment.
    static PlayerData SavedPlayer();

    Driver driver;
    /// `StartGame` calls it before anything uses a service.
    std::function<void()> replaceServices;

private:
    void ApplyServiceChanges() const;
    void LeaveAdBy(std::string_view button);

    std::vector<Json> serviceChanges;
};

} // namespace plum
