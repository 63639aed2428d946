#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/text/date_time.h"
#include "core/text/localization.h"
#include "engine/data/preferences.h"
#include "engine/graphics/image.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "screens/popups_test.h"
#include "screens/settings/cheat_panel.h"
#include "screens/settings/support_mail.h"
#include "tools/staging/staging.h"
#include "ui/widgets/avatars.h"

namespace plum {

using namespace testing;
using SettingsTest = PopupsTest;
using FirstStartTest = WholeGameTest;

TEST_F(SettingsTest, TheSoundSwitchesApplyAtOnceAndSurviveAKill) {
    Open(PopupType::PopupSetting);
    driver.Press("Music");
    EXPECT_TRUE(AudioManager::Instance().MusicSource().mute);
    EXPECT_FALSE(AudioManager::Instance().EffectsSource().mute);
    EXPECT_EQ(PlayerPreferences().GetInt("music_enabled", 1), 0);

    NewGame(Ending::Kill);
    StartServices();
    Open(PopupType::PopupSetting);
    EXPECT_TRUE(AudioManager::Instance().MusicSource().mute);
    EXPECT_TRUE(driver.Find("Music")->GetComponent<Image>()->grey);
    EXPECT_FALSE(driver.Find("Sound")->GetComponent<Image>()->grey);

    driver.Press("Music");
    driver.Press("Sound");
    EXPECT_FALSE(AudioManager::Instance().MusicSource().mute);
    EXPECT_TRUE(AudioManager::Instance().EffectsSource().mute);
}

TEST_F(SettingsTest, EachButtonLeadsToItsPopup) {
    const std::pair<const char*, PopupType> cases[] = {{"Quit", PopupType::None},
                                                       {"Profile", PopupType::PopupEditProfile},
                                                       {"Fanpage", PopupType::PopupLikeFb},
                                                       {"PiggyBank", PopupType::PopupPiggyBank},
                                                       {"RemoveAds", PopupType::PopupRemoveAds},
                                                       {"Switches/Language", PopupType::PopupLanguage}};
    Player().match3Data.level = 20;
    for (const auto& [button, popup] : cases) {
        PopupSystem::Instance().CloseAllPopupsImmediately();
        Open(PopupType::PopupSetting);
        driver.Press(button);
        EXPECT_EQ(Top(), popup);
        StepSeconds(0.5f);
    }
    EXPECT_TRUE(driver.IsVisible("Music")) << "the settings stay beneath the languages";
}

TEST_F(SettingsTest, UnneededButtonsAreHiddenAndReplayShowsOnlyInALevel) {
    Player().noAds = true;
    Open(PopupType::PopupSetting);
    for (const auto hidden : {"RemoveAds", "PiggyBank", "Replay", "Cheats"}) {
        EXPECT_FALSE(driver.IsVisible(hidden)) << hidden;
    }

    NewGame();
    StartInScene(LoadSceneUtility::Match3SceneName, [](PlayerData& player) { player.match3Data.level = 71; });
    StepSeconds(6);
    Open(PopupType::PopupSetting);
    EXPECT_FALSE(driver.IsVisible("PopupSetting/Quit"));
    driver.Press("Replay");
    EXPECT_EQ(Top(), PopupType::PopupGiveup);

    const std::vector<Json> reports = Sent("analytics", "level_tracking");
    ASSERT_THAT(reports, Not(IsEmpty()));
    EXPECT_THAT(reports.back().Dump(), AllOf(HasSubstr("_replay"), HasSubstr("71")));
}

TEST_F(SettingsTest, TheAdBannerIsHiddenWhileTheSettingsAreOpen) {
    TurnAdsOn();
    NewGame();
    StartInScene(LoadSceneUtility::HomeDesignSceneName, [](PlayerData& player) {
        player.match3Data.level = 12;
        player.lastReceiveDailyBonusTime = DateTimeUtility::GetNow().ToString();
        Furnish(player, 1, 3);
    });
    ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("AdBanner"); }));
    StepSeconds(0.5f);

    Open(PopupType::PopupSetting);
    EXPECT_FALSE(driver.IsVisible("AdBanner"));
    driver.Press("PopupSetting/Quit");
    StepSeconds(0.5f);
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
}

TEST_F(SettingsTest, TheDevelopersButtonsGiveLivesAndEndTheGardenEvents) {
    Player().gardenRaceData.isStartedRace = Player().gardenQuestData.isStartedQuest = true;
    Open(PopupType::PopupSetting)->Owner()->Find("Cheats")->SetActive(true);

    driver.Press("Cheats/Energy");
    EXPECT_NEAR(Player().stamina.GetInfinityRemainingTime(), 3600, 2);
    driver.Press("Cheats/ResetRace");
    EXPECT_FALSE(Player().gardenRaceData.isStartedRace);
    EXPECT_TRUE(Player().gardenQuestData.isStartedQuest);
    driver.Press("Cheats/ResetQuest");
    EXPECT_FALSE(Player().gardenQuestData.isStartedQuest);
}

TEST_F(SettingsTest, TheSupportMailHasThePlayersProgressAndEscapesSpaces) {
    EXPECT_EQ(MyEscapeURL("a b+c&é\r\n"), "a%20b%2Bc%26%C3%A9%0D%0A");

    Player().match3Data.level = 42;
    Open(PopupType::PopupSetting);
    driver.Press("Support");
    EXPECT_THAT(OpenedUrls(),
                ElementsAre(AllOf(StartsWith("mailto:support@plumtarrow.example?subject=Question%20"),
                                  HasSubstr("Level%3A%2042%0D%0ARoom%3A%201%0D%0A"))));
}

TEST_F(SettingsTest, AFailedReviewIsLoggedAndThePopupStaysUsable) {
    ChangeServices(R"({"modes": {"review": "fails"}})");
    Open(PopupType::PopupSetting);
    driver.Press("Review");
    StepSeconds(1);
    EXPECT_TRUE(WasLogged("In-app review: the request failed"));

    ChangeServices(R"({"modes": {"review": "works"}})");
    driver.Press("Review");
    StepSeconds(1);
    EXPECT_THAT(Sent("review", "launch"), SizeIs(1));
}

TEST_F(SettingsTest, CheatsNeedExactlyAWordAndAValue) {
    struct Case {
        const char* text;
        int coins;
        int gems;
        int level;
    };

    const Case cases[] = {{"coin_500", 600, 10, 7},     {"gem_-20", 100, 0, 7},   {"coin_abc", 100, 10, 7},
                          {"level_5000", 100, 10, 800}, {"level_-3", 100, 10, 0}, {"coin_5_6", 100, 10, 7},
                          {"_5", 100, 10, 7},           {"level_", 100, 10, 7},   {"star_5", 100, 10, 7}};
    SceneObject* cheats = Open(PopupType::PopupSetting)->Owner()->Find("Cheats");
    cheats->SetActive(true);
    for (const Case& cheat : cases) {
        SCOPED_TRACE(cheat.text);
        Player().cointCount = 100;
        Player().gemCount = 10;
        Player().match3Data.level = 7;
        Player().noAds = false;

        cheats->GetComponent<CheatPanel>()->inputField->SetText(cheat.text);
        driver.Press("Apply");
        EXPECT_EQ(Player().cointCount, cheat.coins);
        EXPECT_EQ(Player().gemCount, cheat.gems);
        EXPECT_EQ(Player().match3Data.level, cheat.level);
        EXPECT_EQ(Player().noAds, cheat.level != 7);
    }
}

TEST_F(FirstStartTest, ALanguageChosenOnTheStartScreenAppliesAtOnceIsTheOnlyOneMarkedAndIsKept) {
    StartAsNewPlayer();
    driver.Press("Language");
    driver.Until("German");
    EXPECT_TRUE(driver.IsVisible("English/Chosen"));

    for (int tap = 0; tap < 2; ++tap) {
        driver.Press("German");
        EXPECT_EQ(Player().languageType, LanguageType::GERMAN);
        EXPECT_EQ(driver.TextOf("PopupLanguage/Title"), "Sprache");
        EXPECT_TRUE(driver.IsVisible("German/Chosen"));
        EXPECT_FALSE(driver.IsVisible("English/Chosen"));
    }
    EXPECT_EQ(PopupSystem::Instance().TopPopup()->Owner()->GetComponentsInChildren<Toggle>().size(),
              CustomLocalization::Languages().size());

    NewGame();
    StartGame();
    EXPECT_EQ(Player().languageType, LanguageType::GERMAN);
}

TEST_F(SettingsTest, TheStartUpChoiceRemembersItsDismissal) {
    Open(PopupType::PopupStartUp);
    driver.Press("French");
    driver.Press("Close");
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_EQ(Player().languageType, LanguageType::FRENCH);
    EXPECT_EQ(PlayerPreferences().GetInt("show_start_up_popup", 0), 1);
}

TEST_F(SettingsTest, ASavedProfileIsWrittenAndShownAndACancelledOneIsNot) {
    Player().userMainData = {"Hazel", 1};
    Open(PopupType::PopupSetting);
    const auto edit = [&](const char* avatar, const char* name, const char* button) {
        driver.Press("Profile");
        driver.Press(avatar);
        driver.Press("NewName");
        driver.Type(name);
        driver.Press(button);
        StepSeconds(0.6f);
    };

    edit("Avatar2", "Nobody", "PopupEditProfile/Close");
    EXPECT_EQ(Player().userMainData.name, "Hazel");
    EXPECT_EQ(Player().userMainData.avId, 1);

    edit("Avatar5", " Plum_#1 ", "Save");
    EXPECT_EQ(SavedPlayer().userMainData.name, "Plum_#1");
    EXPECT_EQ(driver.TextOf("Profile/Name"), "Plum_#1");
    EXPECT_EQ(driver.Find("Avatar/Portrait")->GetComponent<Image>()->sprite,
              InforUserTable::Instance().GetSprite(5));

    edit("Avatar3", "  ", "Save");
    EXPECT_EQ(SavedPlayer().userMainData.name, "Plum_#1");
    EXPECT_EQ(SavedPlayer().userMainData.avId, 3);
}

TEST_F(SettingsTest, TheProfileScrollsToTheCurrentAvatar) {
    for (const int avatar : {1, 9, 10, 15, 16, 21}) {
        Player().userMainData.avId = avatar;
        Open(PopupType::PopupEditProfile);
        StepSeconds(1.2f);
        EXPECT_TRUE(driver.CanPress(fmt::format("Avatar{}", avatar))) << avatar;
        EXPECT_TRUE(driver.IsVisible(fmt::format("Avatar{}/Check", avatar))) << avatar;
    }
}

} // namespace plum
