/*
 * Walks the game from its start scene to the home scene, stepping time and judging the result by
 * scene names, the loading bar, recorded service calls and saved data. Most of the StartTest cases
 * first install ScriptedAds, then open the scene, then release consent by an event or by the
 * stored callback, because the scene waits for that answer. The RealStartTest cases start the
 * whole game instead and disturb it from outside, through service modes and broken files.
 */
#include "core/events.h"
#include "core/hooks.h"
#include "core/sound/audio.h"
#include "engine/audio/audio_mixer.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/preferences.h"
#include "engine/scene/prefab.h"
#include "engine/ui/slider.h"
#include "harness/core_test.h"

namespace plum {
namespace {

using testing::Contains;
using testing::SizeIs;

struct ScriptedAds : StartupAds {
    bool UseUMPFromMax() const override { return kitConsent; }

    // Keeps the callback instead of answering, so a test picks the moment and the answer. Until
    // the start code has asked, answerConsent is empty and calling it would throw.
    void AskForConsent(std::function<void(bool)> done) override { answerConsent = done; }

    bool IsConsentFormOpen() const override { return formOpen; }

    bool ShowOpenAdAtStart() const override { return true; }

    void ShowAppOpenAd(std::function<void()> onClose) override {
        ++appOpenAds;
        // The ad closes within the same call, so the start flow goes on at once and a test needs
        // no extra step for it.
        Invoke(onClose);
    }

    // With true, the start scene tests give consent by raising UMPAgree; with false, the answer
    // comes through answerConsent.
    bool kitConsent = true;
    bool formOpen = false;
    int appOpenAds = 0;
    std::function<void(bool)> answerConsent;
};

class StartTest : public CoreTest {
protected:
    // The downcast holds because the object handed to Provide is the ScriptedAds made here. Tests
    // call this before they open the scene, so that the scene finds these ads when it starts.
    static ScriptedAds& ProvideAds() {
        return static_cast<ScriptedAds&>(Provide<StartupAds>(std::make_shared<ScriptedAds>()));
    }

    static float Bar() { return FindObject("LoadingBar")->GetComponent<Slider>()->Value(); }
};

TEST_F(StartTest, ANewPlayerGetsTheButtonsAndPlayLeadsHome) {
    int firstPlays = 0;
    Hooks().firstPlayPressed.Add(nullptr, [&] { ++firstPlays; });
    OpenStartScene();
    EXPECT_EQ(LoadSceneUtility::CurrentSceneName(), "StartScene");
    EXPECT_EQ(GameAudio().TimesPlayed("DecorMusic"), 1);

    // At 2.8 s the bar already reads 100% while Play is still hidden; by 3.6 s the bar has given
    // way to the buttons.
    StepSeconds(2.8f);
    EXPECT_FALSE(driver.IsVisible("Play"));
    EXPECT_EQ(driver.TextOf("LoadingBar"), "Loading... 100%");
    StepSeconds(0.8f);
    EXPECT_FALSE(driver.IsVisible("LoadingBar"));
    EXPECT_TRUE(driver.CanPress("Language"));

    driver.Tap("Policy");
    EXPECT_THAT(Sent("device", "openUrl"), SizeIs(1));
    EXPECT_EQ(GameAudio().TimesPlayed("ButtonClick"), 1);

    driver.Tap("Play");
    // A second tap during the way home must change nothing: firstPlayPressed still counts 1, and
    // four notifications are scheduled, not eight.
    driver.Tap("Play");
    WaitForScene(kHome);
    EXPECT_EQ(firstPlays, 1);
    EXPECT_THAT(Sent("notifications", "schedule"), SizeIs(4));
    EXPECT_EQ(Sent("analytics", "Feature_selected_firstIAP").at(0)["total"], "0");

    // Nothing here saves explicitly before the kill, so the start flow itself must have stored
    // that the player has been here.
    Relaunch(Ending::Kill);
    EXPECT_TRUE(IsReturningPlayer());
}

TEST_F(StartTest, AReturningPlayerGoesStraightHomeAndIsSavedThere) {
    MarkAsReturningPlayer();
    const ScriptedAds& ads = ProvideAds();
    OpenStartScene();
    KQEventDispatcher::Notify(KQEventId::UMPAgree);

    // Brackets the moment of the switch: still in the start scene 1.7 s after consent, at home
    // within a further 0.3 s.
    StepSeconds(1.7f);
    EXPECT_EQ(GameScenes().ActiveName(), "StartScene");
    WaitForScene(kHome, 0.3f);
    EXPECT_EQ(ads.appOpenAds, 1);
    EXPECT_THAT(tracker->lines, Contains("app_open_atstart"));
    // LoadSceneUtility still names the start scene although home is active, so on this path its
    // name can't tell which scene is showing.
    EXPECT_EQ(LoadSceneUtility::CurrentSceneName(), "StartScene");

    LoadRoom();
    Player().AddGem(30);
    driver.Pause();
    EXPECT_EQ(SavedPlayer().gemCount, 30);

    Relaunch(Ending::Kill);
    OpenStartScene();
    EXPECT_THAT(Sent("analytics", "Feature_selected_firstIAP"), SizeIs(0));
}

TEST_F(StartTest, WaitingForConsentTimesOutUnlessTheFormIsOpen) {
    ScriptedAds& ads = ProvideAds();
    bool agreed = false;
    KQEventDispatcher::Register(KQEventId::UMPAgree, nullptr, [&](const EventArg&) { agreed = true; });
    OpenStartScene();

    // Time with the form open must not use up the wait. Of 69.5 s only 5 + 4.5 = 9.5 s pass with
    // the form closed, and the bar still stands at its waiting value of 0.1.
    StepSeconds(5);
    ads.formOpen = true;
    StepSeconds(60);
    ads.formOpen = false;
    StepSeconds(4.5f);
    EXPECT_FLOAT_EQ(Bar(), 0.1f);

    driver.Until("Play", 5);
    // The timeout lets the game continue without pretending consent: no UMPAgree is raised and no
    // ad is shown.
    EXPECT_FALSE(agreed);
    EXPECT_EQ(ads.appOpenAds, 0);
}

TEST_F(StartTest, ConsentThatComesTwiceOrLateLoadsOnce) {
    MarkAsReturningPlayer();
    const ScriptedAds& ads = ProvideAds();
    OpenStartScene();

    KQEventDispatcher::Notify(KQEventId::UMPAgree);
    KQEventDispatcher::Notify(KQEventId::UMPAgree);
    WaitForScene(kHome);
    // This third notice arrives after the home scene has opened. The 12 s that follow give a
    // wrongly repeated load time to show up as a second ad or a second cancelAll.
    KQEventDispatcher::Notify(KQEventId::UMPAgree);
    StepSeconds(12);

    EXPECT_EQ(ads.appOpenAds, 1);
    EXPECT_THAT(Sent("notifications", "cancelAll"), SizeIs(1));
}

TEST_F(StartTest, TheGameStartsWhenConsentIsRefused) {
    ScriptedAds& ads = ProvideAds();
    ads.kitConsent = false;
    OpenStartScene();
    StepSeconds(1);
    EXPECT_FLOAT_EQ(Bar(), 0.1f);

    ads.answerConsent(false);
    driver.Until("Play", 4);
}

TEST_F(StartTest, ASoundSettingSurvivesARestart) {
    AudioSettingInterface::StoreMusicEnabled(false);
    Relaunch(Ending::Kill);
    OpenStartScene();

    EXPECT_TRUE(AudioManager::Instance().MusicSource().mute);
    EXPECT_FALSE(AudioManager::Instance().EffectsSource().mute);
    // The default of 1 differs from the expected 0, so a setting that was never stored would fail
    // here.
    EXPECT_EQ(PlayerPreferences().GetInt("music_enabled", 1), 0);
}

TEST_F(StartTest, TheReducedControllerShowsAnAdAndLoadsNothing) {
    ScriptedAds& ads = ProvideAds();
    InstantiateNode(*Json::Parse(R"({
        "KQ::GameStartController": {"loading": "Bar", "btnPlay": "Play", "btnPolicy": "Policy"},
        "children": [
            {"name": "Bar", "Slider": {}}, {"name": "Play", "active": false}, {"name": "Policy", "active": false}
        ]
    })"));
    // The controller must have asked for consent by the end of this step, or the next line would
    // call an empty function.
    Step();
    ads.answerConsent(true);
    StepSeconds(4);

    EXPECT_EQ(ads.appOpenAds, 1);
    EXPECT_FLOAT_EQ(FindObject("Policy")->scale.x, 0.9f);
    EXPECT_FALSE(Model::Instance().isLoaded);
}

using RealStartTest = WholeGameTest;

TEST_F(RealStartTest, NoServiceCanKeepTheGameFromStarting) {
    for (const std::string mode : {"works", "fails", "slow", "offline", "silent"}) {
        SCOPED_TRACE(mode);
        NewGame();
        for (const char* service : {"connectivity", "remoteConfig", "analytics", "crash", "notifications"}) {
            // Doubled braces are fmt's escape for single ones, so a pass yields for example
            // {"modes": {"crash": "slow"}}.
            ChangeServices(fmt::format(R"({{"modes": {{"{}": "{}"}}}})", service, mode));
        }
        StartAsNewPlayer();
        EXPECT_TRUE(driver.CanPress("Play"));
    }
}

TEST_F(RealStartTest, ANormalStartLogsNoWarning) {
    std::vector<std::string> complaints;
    // SetLogSink returns the sink it replaces. That one must be put back before complaints goes
    // out of scope, since the lambda holds a reference to it.
    const LogSink testsSink = SetLogSink([&](LogLevel level, std::string_view line) {
        if (level != LogLevel::Info) {
            complaints.emplace_back(line);
        }
    });

    TurnAdsOn();
    StartAsNewPlayer();
    driver.Tap("Play");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    // The second start covers the returning player's path, with the same sink still collecting.
    NewGame();
    StartGame();
    StepSeconds(5);

    SetLogSink(testsSink);
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(RealStartTest, AReturningPlayerKeepsWhatWasSavedWhateverIsDamaged) {
    ExpectError("damaged");
    StartAsReturningPlayer([](PlayerData& player) { player.match3Data.level = 2; });
    Player().AddGem(30);
    driver.Pause();

    // The closing brace is missing, so the file can't be parsed. Its 3 gems differ from the saved
    // 30, which shows whether the result came from this text or from an intact copy.
    files::Replace(PlayerData::GetFilePath(), R"({"gemCount": 3)");
    Restart(Ending::Kill);
    EXPECT_EQ(Player().gemCount, 30);

    // Broken preferences send the player through the new player's start, yet the gems survive
    // because they live in the separate player file.
    files::Replace(options.dataFolder + "/preferences.json", "{");
    NewGame(Ending::Kill);
    StartAsNewPlayer();
    EXPECT_EQ(Player().gemCount, 30);
}

} // namespace
} // namespace plum
