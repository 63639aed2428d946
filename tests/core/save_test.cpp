#include "core/events.h"
#include "core/hooks.h"
#include "core/save/save_file.h"
#include "core/tables/prices.h"
#include "engine/base/files.h"
#include "engine/data/preferences.h"
#include "engine/scene/prefab.h"
#include "harness/core_test.h"

#include <fstream>

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SaveTest : public CoreTest {
protected:
    static Model& TheModel() { return Model::Instance(); }

    static int StartingCoins() { return Prices::Instance().startingCoins; }

    static void WriteFile(std::string_view text) { files::Replace(PlayerData::GetFilePath(), text); }

    static void SaveWithCoins(int coins) {
        TheModel().Load();
        Player().cointCount = coins;
        ASSERT_TRUE(TheModel().WriteRecord());
    }

    /// "id:variant" for each item that the save file has in that room.
    static std::vector<std::string> SavedItems(int roomId) {
        PlayerData saved = SavedPlayer();
        std::vector<std::string> items;
        for (const auto& item : saved.homeDesignData.GetUnlockedRoomData(roomId)->boughtItemData) {
            items.push_back(fmt::format("{}:{}", item.id, item.variantIndex));
        }
        return items;
    }

    void EnterHome() {
        Instantiate("core/services");
        TheModel().Load();
        LoadSceneUtility::LoadSceneNew(kHome);
        Step();
    }
};

TEST_F(SaveTest, ANewPlayerGetsTheStartingGoods) {
    EXPECT_EQ(PlayerData::GetLevel(), 10);
    EXPECT_FALSE(TheModel().WriteRecord());
    TheModel().Load();

    EXPECT_EQ(PlayerData::GetLevel(), 1);
    EXPECT_EQ(Player().cointCount, StartingCoins());
    EXPECT_EQ(Player().gemCount, 0);
    EXPECT_EQ(Player().stamina.count, 5);
    EXPECT_EQ(Player().homeDesignData.GetCurrentUnlockedRoomData()->roomId, 1);
    EXPECT_THAT(Player().match3Data.ingameBooster, ElementsAre(2, 2, 2));
    EXPECT_THAT(Player().match3Data.unlockedJewelPackIds, ElementsAre("jp"));
    EXPECT_EQ(Player().localFirstActiveTime, "2027-03-01 10:00:00");
    EXPECT_EQ(files::Read(options.dataFolder + "playerdata.txt"), "");
}

TEST_F(SaveTest, AnOldSaveIsRepairedButGetsNoStartingGoods) {
    WriteFile(R"({"gemCount": 7, "gone": 1, "match3Data": {"level": 9, "ingameBooster": [5, 5]}})");
    TheModel().Load();

    EXPECT_EQ(Player().gemCount, 7);
    EXPECT_EQ(Player().cointCount, 0);
    EXPECT_EQ(Player().stamina.count, 0);
    EXPECT_EQ(Player().weeklyPackPurchaseNo, -5);
    EXPECT_EQ(PlayerData::GetLevel(), 9);
    EXPECT_THAT(Player().match3Data.ingameBooster, ElementsAre(2, 2, 2));
    EXPECT_EQ(Player().homeDesignData.GetCurrentUnlockedRoomData()->roomId, 1);
}

TEST_F(SaveTest, AllPlayerDataIsLoadedAsItWasSaved) {
    TheModel().Load();
    Player().OnAdButtonAdShown();
    Player().tempData.lastTimeKQButonShowAd += 1;
    Player().gardenRaceData.infUser = {{"Зоя \"Z\"", 3, {{4, 12.5f}}}};
    Player().match3Data.showTutorialIngameBooster[3] = true;
    Player().languageType = LanguageType::KOREAN;
    TheModel().WriteRecord();
    const std::string written = TheModel().RecordText();

    Relaunch(Ending::Kill);
    TheModel().Load();
    EXPECT_EQ(TheModel().RecordText(), written);
    EXPECT_THAT(written, testing::StartsWith(R"({"languageType":487,"localFirstActiveTime":)"));
    EXPECT_EQ(Json::Parse(written)->Members().size(), 59u);
}

TEST_F(SaveTest, ADamagedFileIsKeptAndANewPlayerStarts) {
    ExpectError("is damaged");
    int number = 0;
    for (const std::string text :
         {R"({"cointCount": 9)", "[1, 2]", R"({"cointCount": "many"})", "\xff\xfe"}) {
        WriteFile(text);
        TheModel().Load();
        EXPECT_EQ(Player().cointCount, StartingCoins()) << text;
        EXPECT_EQ(files::Read(fmt::format("{}.damaged-{}", PlayerData::GetFilePath(), ++number)), text);
    }
}

TEST_F(SaveTest, TheSpareCopyRestoresADamagedFile) {
    ExpectError("is damaged");
    SaveWithCoins(9000);

    const std::string whole = TheModel().RecordText();
    for (const size_t length : {size_t{0}, whole.size() / 2}) {
        WriteFile(whole.substr(0, length));

        // The second start follows a kill that left no time to write a new file.
        for (int start = 0; start < 2; ++start) {
            Relaunch(Ending::Kill);
            TheModel().Load();
            EXPECT_EQ(Player().cointCount, 9000) << length << " bytes, start " << start;
        }
    }
}

TEST_F(SaveTest, WipingTheSaveWipesItsSpareCopy) {
    const std::function<void()> wipes[] = {[] { TheModel().ClearData(); },
                                           [] { files::Remove(PlayerData::GetFilePath()); }};
    for (const auto& wipe : wipes) {
        SaveWithCoins(9000);
        wipe();
        TheModel().Load();
        EXPECT_EQ(Player().cointCount, StartingCoins());
    }

    TheModel().Reset();
    TheModel().Load();
    EXPECT_EQ(Player().cointCount, 0);
}

TEST_F(SaveTest, AFailedSaveIsReportedAndLeavesTheOldFile) {
    SaveWithCoins(9000);
    files::Replace(PlayerData::GetFilePath() + ".tmp/in_the_way", "");

    ExpectError("Could not write");
    Player().cointCount = 1;
    EXPECT_FALSE(TheModel().WriteRecord());
    EXPECT_EQ(SavedPlayer().cointCount, 9000);
}

TEST_F(SaveTest, APauseOnAFullDiskKeepsTheSettingsForLater) {
    ExpectError("Could not write");
    files::Replace(options.dataFolder + "/preferences.json.tmp/in_the_way", "");
    PlayerPreferences().SetInt("kept", 1);
    game->SetPaused(true);

    files::Remove(options.dataFolder + "/preferences.json.tmp");
    game->SetPaused(false);
    Relaunch(Ending::Quit);
    EXPECT_TRUE(PlayerPreferences().HasKey("kept"));
}

TEST_F(SaveTest, SavingDoesNotWaitForTheDiskAndAFlushedSaveSurvivesAPowerCut) {
    TheModel().Load();
    Player().cointCount = 9000;
    const int flushes = files::FlushesWaitedFor();
    EXPECT_TRUE(TheModel().WriteRecord());
    EXPECT_EQ(files::FlushesWaitedFor(), flushes);

    // Reads the spare copy directly, because `files::Read` would wait for it.
    EXPECT_TRUE(save_file::Flush());
    std::ifstream spare(PlayerData::GetFilePath() + ".spare");
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(spare), {}), TheModel().RecordText());

    // What a power cut leaves of a file that was renamed but not flushed.
    files::Replace(PlayerData::GetFilePath(), "");
    TheModel().Load();
    EXPECT_EQ(Player().cointCount, 9000);
}

TEST_F(SaveTest, SaveDoesNothingUntilARoomIsLoaded) {
    TheModel().Load();
    EXPECT_FALSE(TheModel().UpdatePlayerHomeDesignData());
    EXPECT_FALSE(TheModel().Save());
    LoadRoom(14);
    EXPECT_FALSE(TheModel().Save());
    EXPECT_EQ(files::Read(PlayerData::GetFilePath()), "");

    LoadRoom(15);
    EXPECT_TRUE(TheModel().Save());
    EXPECT_EQ(SavedPlayer().cointCount, StartingCoins());
}

TEST_F(SaveTest, EveryWriteRefreshesQuestTextsAndBoughtItems) {
    Hooks().recordSaving.Add(nullptr, [](PlayerData& player) { player.questData.data = {"today"}; });
    TheModel().Load();
    const auto items = LoadRoom();
    items[2]->Unlock();
    items[2]->variantIndex = 1;
    items[2]->UnlockVariant(1);

    TheModel().WriteRecord();
    EXPECT_THAT(SavedPlayer().questData.data, ElementsAre("today"));

    Relaunch(Ending::Kill);
    TheModel().Load();
    const DesignItemData item = *LoadRoom()[2];
    EXPECT_EQ(TheModel().playRoomData.GetUnlockedItemCount(), 1);
    EXPECT_EQ(item.variantIndex, 1);
    EXPECT_TRUE(item.IsVariantUnlocked(1));
}

TEST_F(SaveTest, PreviewsAreNotSavedButPaidItemsAre) {
    TheModel().Load();
    const auto items = LoadRoom();

    items[0]->Unlock();
    items[0]->variantIndex = 1;
    items[0]->BeginPreview();
    items[0]->variantIndex = 2;

    items[1]->paid = true;
    items[1]->BeginPreview();
    items[1]->variantIndex = 2;

    TheModel().Save();
    EXPECT_THAT(SavedItems(1), ElementsAre("item0:1", "item1:0"));

    items[0]->EndPreview();
    TheModel().Save();
    EXPECT_THAT(SavedItems(1), ElementsAre("item0:2", "item1:0"));
}

TEST_F(SaveTest, APauseWhileSwitchingRoomsKeepsBothRooms) {
    EnterHome();
    Player().homeDesignData.SetUnlockRoom(2);
    Player().homeDesignData.GetUnlockedRoomData(2)->boughtItemData = {{"stove", 2, 4}};
    const auto items = LoadRoom();
    items[0]->Unlock();
    items[0]->variantIndex = 0;

    TheModel().playRoomData.id = 2;
    TheModel().UpdatePlayerHomeDesignData();
    driver.Pause();

    EXPECT_EQ(SavedPlayer().homeDesignData.currentRoomId, 2);
    EXPECT_THAT(SavedItems(1), ElementsAre("item0:0"));
    EXPECT_THAT(SavedItems(2), ElementsAre("stove:2"));
}

TEST_F(SaveTest, PausesCountPlayTimeAndQuittingSaves) {
    EnterHome();
    LoadRoom();
    for (int pause = 0; pause < 2; ++pause) {
        StepSeconds(30);
        driver.Pause();
        driver.Resume();
    }
    EXPECT_NEAR(SavedPlayer().durationPlay, 60, 1);
    EXPECT_THAT(tracker->lines, ElementsAre("unlock_level=1", "unlock_level=1"));

    Player().AddCoin(50);
    Relaunch(Ending::Quit);
    TheModel().Load();
    EXPECT_EQ(Player().cointCount, StartingCoins() + 50);
    EXPECT_EQ(Player().sessionDurationPlay, 0);
}

TEST_F(SaveTest, CurrencyEventsCarryTheRequestedChange) {
    TheModel().Load();
    std::vector<int> changes;
    GlobalEventObserver::Instance().ChangeCoinEvent.Add(nullptr,
                                                        [&](int change) { changes.push_back(change); });

    const int tooMany = StartingCoins() + 150;
    Player().AddCoin(-tooMany);
    EXPECT_EQ(Player().cointCount, 0);
    EXPECT_THAT(changes, ElementsAre(-tooMany));

    Player().AddGem(799);
    Player().AddGem(-700);
    EXPECT_THAT(tracker->lines, IsEmpty());
    Player().AddGem(1);
    Player().AddGem(900);
    EXPECT_THAT(tracker->lines, ElementsAre("Feature_selected_earn_gem_800"));
}

TEST_F(SaveTest, FreeVariantsAreOwnedFromTheStart) {
    DesignItemData item{
        .variantCount = 4,
        .variantCosts = {{CurrencyType::Star, 3}, {CurrencyType::Ads, 1}, {CurrencyType::Gem, 0}}};
    item.UnlockFreeVariants();
    EXPECT_EQ(item.variantUnlockedBits, 0b1101);
    EXPECT_FALSE(item.IsAllVariantUnlocked());
    EXPECT_FALSE(item.IsVariantUnlocked(-1));

    item.UnlockVariant(1);
    EXPECT_TRUE(item.IsAllVariantUnlocked());
}

} // namespace
} // namespace plum
