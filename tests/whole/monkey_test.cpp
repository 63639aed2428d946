// Random input on the whole game. After each round a sensible player must still get home and start a level.

#include "whole/monkey.h"

#include "app/startup.h"
#include "core/save/model.h"
#include "core/text/date_time.h"
#include "decor/room/design_controller.h"
#include "decor/room/design_item_view.h"
#include "engine/graphics/screenshot.h"
#include "services/local/stand_in.h"
#include "tools/staging/staging.h"
#include "ui/popup/popup_system.h"
#include "whole/screen.h"
#include "whole/soak_test.h"

namespace plum {

namespace {

/// A new player, then the levels at which a feature is about to unlock, and the last level.
constexpr int kLevels[] = {1, 25, 8, 16, 60, 20, 3, 13, 27, 40, 5, 18};
// Rooms before the last get this many items. The choices for the last room end at 14, so it is
// left at least one short.
constexpr int kRoomItems = 15;
constexpr std::string_view kServices[] = {"connectivity", "remoteConfig", "accounts",      "analytics",
                                          "attribution",  "crash",        "admob",         "max",
                                          "consent",      "store",        "notifications", "review"};

// StartSomewhere prepares a player and launches the game, then Rampage alternates bouts of random
// deeds with checks by a sensible player. A wrong state ends the run with a DriverError, the same
// error that the sensible player throws when stuck.
class MonkeyTest : public SoakTest {
protected:
    void StartSomewhere() {
        options.screenSize = {540, 960};
        // The start falls on a random day within a year, so that runs meet different dates.
        GameClock().MoveWallClock(random.Range(0, 365 * kSecondsPerDay));
        ChangeServices(R"({"remoteValues": {"garden_race_count": 2, "delayBetweenGardenGame": 30}})");

        // The parameter counts from 1 and wraps around the twelve levels: 2 gives level 25, and 13
        // gives level 1 again. Level 1 skips the block, so that player starts without a made-up
        // record.
        if (const int level = kLevels[(GetParam() - 1) % std::size(kLevels)]; level > 1) {
            Model::Instance().Load();
            MakeUpPlayer(level);
            // The made-up state has to be in the record before Launch starts the game.
            Model::Instance().WriteRecord();
            MarkAsReturningPlayer();
        }
        Launch();
    }

    void MakeUpPlayer(int level) {
        constexpr int kPurses[] = {0, 60, 5000};
        constexpr int kItemsBought[] = {1, 7, 13, 14};

        PlayerData& player = Player();
        player.match3Data.level = level;
        // Coins and gems are drawn separately, so a player may have 20000 coins and no gems.
        player.cointCount = random.Pick(kPurses) * 4;
        player.gemCount = random.Pick(kPurses);
        player.stamina.count = random.Range(0, Stamina::MaxStaminaCount + 1);

        const int lastRoom = random.Range(1, 4);
        for (int room = 1; room <= lastRoom; ++room) {
            Furnish(player, room, room < lastRoom ? kRoomItems : random.Pick(kItemsBought));
        }
    }

    void SetService(std::string_view service, ServiceMode mode) {
        LogInfo("> finds that {} is now: {}", service, EnumName(mode));
        // Doubled braces are literal ones to fmt. For admob and slow this gives {"modes":
        // {"admob": "slow"}}.
        ChangeServices(fmt::format(R"({{"modes": {{"{}": "{}"}}}})", service, EnumName(mode)));
    }

    /// Changes the mode of one service or all. `slow` is the most likely: late answers cause the most bugs.
    void UpsetServices() {
        using enum ServiceMode;
        // Three of the eight entries are slow and two are works, so one upset in four puts
        // services back in order.
        constexpr ServiceMode kModes[] = {works, works, slow, slow, slow, fails, offline, silent};
        const ServiceMode mode = random.Pick(kModes);
        const std::string_view chosen = random.Chance(0.25f) ? "" : random.Pick(kServices);

        for (const std::string_view service : kServices) {
            if (chosen.empty() || service == chosen) {
                SetService(service, mode);
            }
        }

        // The delay and the display failures are drawn again whatever the mode, so they also
        // change for a service that was upset earlier.
        const float slowSeconds = random.Range(0.5f, 9.0f);
        ChangeServices(
            fmt::format(R"({{"slowSeconds": {}, "options": {{"admob": {{"failsToDisplay": {}}}}}}})",
                        slowSeconds, random.Chance(0.2f)));
    }

    // `troubleChance` applies to each deed: 0.05 upsets the services about once in 20 deeds, and 0
    // leaves them alone.
    void Rampage(float troubleChance) {
        const int bouts = IsLongSoak() ? 25 : 2;
        Monkey monkey(random.Next());
        // This player is separate from the one inside the monkey, and only does the sensible part
        // between bouts.
        SensiblePlayer player(random.Next());

        for (int bout = 0; bout < bouts && !HasFailure(); ++bout) {
            for (int deeds = random.Range(10, 120); deeds > 0; --deeds) {
                if (random.Chance(troubleChance)) {
                    UpsetServices();
                }
                monkey.Act();
                CheckBoard();
                // A requested quit must be followed by a restart, because Pursue throws as long as
                // the request stands. Apart from that, about one deed in 250 restarts the game.
                if (game->IsQuitRequested() || random.Chance(0.004f)) {
                    StartAgain();
                }
            }
            // Drawing without a graphics card is slow, so it is only sampled.
            if (IsLongSoak() && random.Chance(0.03f)) {
                CaptureScreen();
            }

            // The game asks for the internet, so that is switched on. Other services stay broken.
            SetService("connectivity", ServiceMode::works);
            CheckHome(player);
            player.StartLevel();
            // In about three bouts of ten the monkey therefore takes over inside the level that
            // was just started, instead of at home.
            if (random.Chance(0.7f)) {
                player.GoHome();
            }
        }
        EXPECT_GE(met.size(), IsLongSoak() ? 12u : 4u) << "he has hardly been anywhere";
    }

    // Throwing ends the run at the first fault, before further deeds can blur its cause.
    static void Require(bool holds, std::string_view fault) {
        if (!holds) {
            throw DriverError(std::string(fault));
        }
    }

    static void CheckBoard() {
        // The board is judged only while it waits for a move; in the middle of a move it is not
        // yet settled.
        if (DoesBoardWait()) {
            for (const std::string& fault : FindBoardFaults()) {
                Require(false, "On the board, " + fault);
            }
        }
    }

    /// Once the player is home and all animations are over, the counters must be right and nothing may be
    /// left on the screen.
    void CheckHome(SensiblePlayer& player) {
        constexpr float kLongestFlight = 5;
        // Something may pop up during the wait. The checks begin only if the player is still at
        // home after it, otherwise he goes home once more.
        do {
            player.GoHome();
            StepSeconds(kLongestFlight);
        } while (!IsAtHome());

        const auto shows = [this](std::string_view counter, int amount) {
            // The texts must match exactly: 5000 has to be shown as "5000", without a separator.
            return driver.TextOf(counter) == std::to_string(amount);
        };
        Require(shows("CurrencyBar/Coins/Amount", Player().cointCount), "The coin counter is wrong");
        Require(shows("CurrencyBar/Gems/Amount", Player().gemCount), "The gem counter is wrong");

        for (const Ref<DesignItemView>& item : FindComponent<DesignController>()->Offers()) {
            Require(driver.IsVisible(item->GetId() + "/icon"), item->GetId() + " is not offered");
        }
        for (const SceneObject* effect : PopupSystem::Instance().effectsTransform->Children()) {
            // Effects may stay in the tree as long as they are inactive.
            Require(!effect->IsActive(), effect->Path() + " hangs in the air");
        }
    }

    void StartAgain() {
        // A quit that the game asked for is never turned into a kill. Otherwise both endings are
        // equally likely.
        const bool killed = !game->IsQuitRequested() && random.Chance(0.5f);
        Launch(killed ? Ending::Kill : Ending::Quit,
               random.Chance(0.5f) ? 0 : random.Range(0, kSecondsPerDay));
    }
};

TEST_P(MonkeyTest, NeverGetsStuckWithWorkingServices) {
    Play([this] {
        StartSomewhere();
        Rampage(0);
    });
}

TEST_P(MonkeyTest, NeverGetsStuckWithFailingSlowOrSilentServices) {
    Play([this] {
        // The upsets come before the launch, so that the start of the game has to cope with them
        // too.
        for (int count = 0; count < 4; ++count) {
            UpsetServices();
        }
        StartSomewhere();
        Rampage(0.05f);
    });
}

INSTANTIATE_TEST_SUITE_P(Soak, MonkeyTest, testing::ValuesIn(SoakSeeds(4)), SoakTest::NameOf);

} // namespace

} // namespace plum
