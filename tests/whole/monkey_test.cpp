// Random fingers on the whole game. After each bout a sensible player must still get home and start a level.

#include "whole/monkey.h"

#include "app/startup.h"
#include "core/date_time.h"
#include "core/model.h"
#include "engine/graphics/screenshot.h"
#include "harness/furnish.h"
#include "services/local/stand_in.h"
#include "whole/screen.h"
#include "whole/soak_test.h"

namespace plum {

namespace {

/// A new player, then the levels at which something is about to open, and the last one.
constexpr int kLevels[] = {1, 25, 8, 16, 60, 20, 3, 13, 27, 40, 5, 18};
constexpr int kRoomItems = 15;
constexpr std::string_view kServices[] = {"connectivity", "remoteConfig", "accounts",      "analytics",
                                          "attribution",  "crash",        "admob",         "max",
                                          "consent",      "store",        "notifications", "review"};

class MonkeyTest : public SoakTest {
protected:
    void StartSomewhere() {
        options.screenSize = {540, 960};
        GameClock().MoveWallClock(random.Range(0, 365 * kSecondsPerDay));
        ChangeServices(R"({"remoteValues": {"garden_race_count": 2, "delayBetweenGardenGame": 30}})");

        if (const int level = kLevels[(GetParam() - 1) % std::size(kLevels)]; level > 1) {
            Model::Instance().Load();
            MakeUpPlayer(level);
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
        ChangeServices(fmt::format(R"({{"modes": {{"{}": "{}"}}}})", service, EnumName(mode)));
    }

    void UpsetAService() {
        using enum ServiceMode;
        constexpr ServiceMode kModes[] = {works, works, fails, slow, offline, silent};
        const std::string_view service = random.Pick(kServices);
        SetService(service, random.Pick(kModes));
    }

    void Rampage(float troubleChance) {
        const int bouts = IsLongSoak() ? 25 : 2;
        Monkey monkey(random.Next());
        SensiblePlayer player(random.Next());

        for (int bout = 0; bout < bouts && !HasFailure(); ++bout) {
            for (int deeds = random.Range(10, 120); deeds > 0; --deeds) {
                if (random.Chance(troubleChance)) {
                    UpsetAService();
                }
                monkey.Act();
                if (game->IsQuitRequested() || random.Chance(0.004f)) {
                    StartAgain();
                }
            }
            // Drawing without a graphics card is slow, so it is only sampled.
            if (IsLongSoak() && random.Chance(0.03f)) {
                CaptureScreen();
            }

            // The game asks for the internet, so he may switch that on. All else stays as broken as it is.
            SetService("connectivity", ServiceMode::works);
            player.GoHome();
            player.StartLevel();
            if (random.Chance(0.7f)) {
                player.GoHome();
            }
        }
    }

    void StartAgain() {
        const bool killed = !game->IsQuitRequested() && random.Chance(0.5f);
        Launch(killed ? Ending::Kill : Ending::Quit,
               random.Chance(0.5f) ? 0 : random.Range(0, kSecondsPerDay));
    }
};

TEST_P(MonkeyTest, WithServicesThatWork) {
    Play([this] {
        StartSomewhere();
        Rampage(0);
    });
}

TEST_P(MonkeyTest, WithServicesThatFailDawdleAndFallSilent) {
    Play([this] {
        for (int count = 0; count < 8; ++count) {
            UpsetAService();
        }
        StartSomewhere();
        Rampage(0.1f);
    });
}

INSTANTIATE_TEST_SUITE_P(Soak, MonkeyTest, testing::ValuesIn(SoakSeeds(4)), SoakTest::NameOf);

} // namespace

} // namespace plum
