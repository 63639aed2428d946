/*
 * Drives the developers' scene through its buttons and the space key, and checks what happens to
 * prices, the player's data and the objects on screen. The price test builds its own small tool
 * from JSON and clicks it, while the others start the scene, press by name, let time pass and then
 * read the result.
 */
#include "core/text/date_time.h"
#include "decor/room/design_item_view.h"
#include "engine/input/input.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "harness/whole_game_test.h"

namespace plum {

namespace {

class DeveloperToolsTest : public WholeGameTest {
protected:
    // Builds a fresh tool for each call, so items of an earlier call can't join the sum. Prices
    // are taken by value because the same vector is reused for the result.
    static std::vector<int> Reduced(std::vector<int> prices) {
        SceneObject* tool = InstantiateNode(*Json::Parse(R"({"ReduceItemCost": {}, "Button": "Execute"})"));
        for (const int price : prices) {
            SceneObject::Create("Item", tool)->AddComponent<DesignItemView>()->Data().costToUnlock.value =
                price;
        }

        tool->GetComponent<Button>()->Click();
        // Overwrites the prices in place, which relies on the tool having one item below it for
        // each price, found in the order of their creation.
        std::ranges::transform(tool->GetComponentsInChildren<DesignItemView>(), prices.begin(),
                               [](const DesignItemView* item) { return item->Data().costToUnlock.value; });
        return prices;
    }
};

TEST_F(DeveloperToolsTest, PricesAreReducedOnlyWhenSomeAreTooHighAndNotAllEqual) {
    using testing::ElementsAre;

    // The expected numbers fit a straight line from lowest and highest price onto 300 and 1800,
    // cut down to tens, that raises no price. In the second case 1234 gives 300 + 1134 / 1900 *
    // 1500 = 1195.3, so 1190, while 100 stays as it is.
    EXPECT_THAT(Reduced({500, 2000, 3500}), ElementsAre(300, 1050, 1800));
    EXPECT_THAT(Reduced({100, 1234, 2000}), ElementsAre(100, 1190, 1800));
    // A highest price of 1800 is not too high yet, so nothing changes. Equal prices leave no span
    // to spread over and stay too.
    EXPECT_THAT(Reduced({500, 1800}), ElementsAre(500, 1800));
    EXPECT_THAT(Reduced({2500, 2500}), ElementsAre(2500, 2500));
    EXPECT_THAT(Reduced({}), ElementsAre());
}

TEST_F(DeveloperToolsTest, TheButtonsSetTheLevelAndMoveTheirObjects) {
    StartInScene("DeveloperTools");
    for (const char* button : {"SetLevel", "Spread", "Convert", "Turn"}) {
        driver.Press(button);
    }
    StepSeconds(1.8f);

    EXPECT_EQ(Player().match3Data.level, 30);
    EXPECT_NEAR(FindObject("Sweets/Blue")->position.x, 190.5f, 0.1f);
    // Compares the middles on the screen, since the two objects need not share a parent or a
    // coordinate system.
    EXPECT_LT(
        glm::distance(driver.MiddleOf(FindObject("OverlayStar")), driver.MiddleOf(FindObject("Converted"))),
        1);
    EXPECT_NEAR(FindObject("TurningCoin")->scale.x, -1, 0.02f);

    // Leaving comes last, because the checks above look up objects of this scene.
    driver.Press("GoHome");
    WaitForScene("HomeDesignScene");
}

TEST_F(DeveloperToolsTest, ThePiggyBankPanelShowsAndResetsTheBank) {
    StartInScene("DeveloperTools");
    driver.Press("ShowPiggyBank");
    driver.Press("Smash");
    EXPECT_TRUE(WasLogged("Can not smash"));
    EXPECT_EQ(driver.TextOf("BankTime"), "Not enough gem to smash");

    Player().piggyBankData.level = 3;
    // Two hours ahead, less the moment that passes before the panel is read, leaves 01:59:5x.
    // Hence only the start of the text is compared.
    Player().piggyBankData.nextLevelAvailaibleTime = DateTimeUtility::GetUtcNow().AddHours(2).ToString();
    Step();
    EXPECT_EQ(driver.TextOf("BankLevel"), "Lvl 3");
    EXPECT_THAT(driver.TextOf("BankTime"), testing::StartsWith("Next level available in : 01:59:5"));

    driver.Press("Reset");
    EXPECT_EQ(Player().piggyBankData.level, 1);
}

TEST_F(DeveloperToolsTest, TheSpaceKeyOpensAWinThatPaysItsBonus) {
    StartInScene("DeveloperTools");
    // Read before the win opens, so that the difference at the end includes the whole bonus.
    const int before = Player().cointCount;
    Step();

    driver.PressKey(Key::Space);
    // Stops the test here if no win is on top, since the tap below is meant for that popup.
    ASSERT_EQ(TopPopupType(), PopupType::PopupGameWin);
    StepSeconds(6);
    driver.Tap(Vec2(5, 960));
    StepSeconds(5);
    EXPECT_GE(Player().cointCount, before + 320);
}

} // namespace

} // namespace plum
