#include "core/scenes/scene_loader.h"
#include "flow/flow_test.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using SidePopupsTest = FlowTest;

TEST_F(SidePopupsTest, ANewBoosterIsShownButNotAddedAndTheOpenerContinuesAfterTheReward) {
    StartWithoutScene([](PlayerData& player) { player.match3Data.level = 18; });
    const std::vector<int> stock = Player().match3Data.ingameBooster;
    int closed = 0;
    PopupSystem::GetOpenBuilder()
        .SetType(PopupType::PopupItemUnlocked)
        .SetDelayTime(1.5f)
        .Open()
        ->OnCloseEvent = [&] { ++closed; };

    driver.Until("Claim");
    TapOutside();
    EXPECT_THAT(driver.TextOf("Content"), testing::HasSubstr("bomb"));
    driver.Press("Claim");
    WaitForText("x2");
    StepSeconds(2);
    EXPECT_EQ(closed, 0);

    driver.Press("PopupReward/Collect");
    StepSeconds(3);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(Player().match3Data.ingameBooster, stock);
}

TEST_F(SidePopupsTest, ASkinIsBoughtOnceAndOnlyANewChoiceReloadsTheLevel) {
    StartWithoutScene();
    Open(PopupType::PopupSelectJewel);

    driver.Press("Bears");
    driver.Press("Bears/Unlock");
    EXPECT_EQ(Top(), PopupType::PopupGetMoreGems);
    driver.Press("PopupGetMoreGems/Close");
    driver.Press("PopupSelectJewel/Select");
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_FALSE(LoadSceneUtility::IsChanging());

    Open(PopupType::PopupSelectJewel);
    driver.Press("Butterflies/Unlock");
    EXPECT_EQ(Player().gemCount, 0);
    EXPECT_EQ(Player().match3Data.jewelPackId, "butterflies");
    EXPECT_TRUE(driver.IsVisible("Butterflies/Chosen") && !driver.IsVisible("Garden/Chosen"));
    EXPECT_FALSE(driver.IsVisible("Butterflies/Unlock"));
    driver.Press("PopupSelectJewel/Select");
    EXPECT_TRUE(LoadSceneUtility::IsChanging());
}

} // namespace
} // namespace plum
