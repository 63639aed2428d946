/*
 * Runs the paged level tutorial inside a played level, mostly with page tables written here as
 * JSON. Start loads a level with its pages; the tests then press buttons, swap pieces or call the
 * manager directly, and read the current page through Page. They step time after each change of
 * page before they look at the result. The last test reads the shipped pages instead and checks
 * their texts.
 */
#include "match3/scene/page_tutorial.h"

#include "ads/advertisement_manager.h"
#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "harness/level_scene_test.h"
#include "match3/scene/hud.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

// The three pages of stage 30 have no cell to touch, so a button moves them on. The row for stage
// 323 is there for the jelly monster's page, which is started during another stage.
constexpr auto kThreeTalks = R"([
    {"m_Stage": 30, "m_Page": 1, "m_TextTableIndex": 48, "List_Seed": ["RED"]},
    {"m_Stage": 30, "m_Page": 2, "m_TextTableIndex": 49, "List_MaskTarget": [{"index": 3}]},
    {"m_Stage": 30, "m_Page": 3, "m_TextTableIndex": 50},
    {"m_Stage": 323, "m_Page": 11, "m_TextTableIndex": 42, "List_MaskBoard": [{"touch": true}]}])";

// The first page lights four cells, but only (4, 7) and (4, 8) are marked for touch. The pair (8,
// 0) and (8, 1) is there to be refused.
constexpr auto kSwapThenTalk = R"([
    {"m_Stage": 30, "m_Page": 1, "m_TextTableIndex": 48, "List_MaskBoard": [
        {"coordinate": [4, 7], "touch": true}, {"coordinate": [4, 8], "touch": true},
        {"coordinate": [8, 0]}, {"coordinate": [8, 1]}]},
    {"m_Stage": 30, "m_Page": 2, "m_TextTableIndex": 49}])";

class PageTutorialTest : public LevelSceneTest {
protected:
    static PageTutorialManager& Tutorial() { return *PageTutorialManager::Instance(); }

    // Gives 0 when no tutorial is running, and asks for the current page only when one is.
    static int Page() { return Tutorial().InTutorial() ? Tutorial().CurrentInfo()->m_Page : 0; }
};

TEST_F(PageTutorialTest, TutorialPagesComeOneByOneAndThenTheBoardTakesTouches) {
    Start({.pages = kThreeTalks});
    EXPECT_EQ(driver.TextOf("NextPage"), "Next");
    driver.Tap("Pause");
    EXPECT_FALSE(IsOpen(PopupType::PopupPause));

    // Two ends in a row, with no time between them, must turn one page: from 1 to 2, not to 3.
    Tutorial().Tutorial_End();
    Tutorial().Tutorial_End();
    StepSeconds(1);
    EXPECT_EQ(Page(), 2);
    const SceneObject* spot = FindObject("GoalsSpot");
    // Remembers the parent, so that the check below can tell whether the spot is back in its place
    // after the highlight.
    const SceneObject* itsPlace = spot->Parent();
    EXPECT_TRUE(spot->IsActive());

    driver.Press("NextPage");
    StepSeconds(1);
    EXPECT_FALSE(spot->IsActive());
    EXPECT_EQ(spot->Parent(), itsPlace);
    EXPECT_EQ(driver.TextOf("NextPage"), "Got it");

    driver.Press("NextPage");
    StepSeconds(1);
    MakeReadyMove();
    StepSeconds(1);
    // The level starts with 20 moves, so 19 shows that the board has accepted the swap.
    EXPECT_EQ(MovesLeft(), 19);
}

TEST_F(PageTutorialTest, ItsButtonsAndTheLevelsTitleAreInThePlayersLanguage) {
    Start({.pages = kThreeTalks, .language = LanguageType::FRENCH});
    EXPECT_EQ(driver.TextOf("LevelTitle"), "Niveau 30");
    EXPECT_EQ(driver.TextOf("NextPage"), "Suivant");
    EXPECT_EQ(driver.TextOf("SkipPages"), "Passer");
}

TEST_F(PageTutorialTest, ASwapPageAllowsOnlyItsSwap) {
    Start({.pages = kSwapThenTalk});
    // A swap page has no button to go on, since the swap itself turns the page.
    EXPECT_FALSE(driver.IsVisible("NextPage"));
    Drag(8, 0, 8, 1);
    StepSeconds(1);
    EXPECT_EQ(MovesLeft(), 20);

    MakeReadyMove();
    ASSERT_TRUE(StepUntil([] { return Page() == 2; }));
    EXPECT_EQ(MovesLeft(), 19);
    // By the time the second page is up, the board has to be at rest again.
    EXPECT_EQ(Match().m_StepType, StepType::Wait);
}

TEST_F(PageTutorialTest, AWinEndsTheTutorial) {
    // Three orange pieces are few enough for the ready move to win the level while page 1 is up.
    Start({.rules = "moves 20\ngoal orange 3\n", .pages = kSwapThenTalk});
    MakeReadyMove();
    // Waits for any change from page 1, so that a wrong step to page 2 fails the next check
    // instead of running out of time.
    ASSERT_TRUE(StepUntil([] { return Page() != 1; }));
    EXPECT_EQ(Page(), 0);
}

TEST_F(PageTutorialTest, SkippingEndsTheTutorialAndItsChosenColoursEndWithTheLevel) {
    TurnAdsOn();
    Start({.pages = kThreeTalks});
    // Closing a popup must not bring the banner back while the pages are still up.
    OpenPopup(PopupType::PopupQuitGame)->Dismiss();
    StepSeconds(1);
    EXPECT_FALSE(Ads().IsBannerAdShowing());
    driver.Press("SkipPages");
    StepSeconds(1);
    EXPECT_TRUE(Ads().IsBannerAdShowing());
    EXPECT_EQ(Page(), 0);
    EXPECT_TRUE(driver.CanPress("Pause"));
    // Page 1 chose the colour RED. Skipping leaves that choice in force for the rest of the level;
    // Tutorial_Stage_Init is what clears it.
    EXPECT_TRUE(Board::Lists().isTutorialSeed);

    Tutorial().Tutorial_Stage_Init();
    EXPECT_FALSE(Board::Lists().isTutorialSeed);
    EXPECT_TRUE(Board::Lists().List_Seed.empty());
    // The table has no page for stage 31, so there is nothing to start.
    EXPECT_FALSE(Tutorial().Tutorial_Start(31, 0, 10));
}

TEST_F(PageTutorialTest, TheJellyMonstersPageTakesOverFromARunningTutorial) {
    Start({.pages = kThreeTalks});
    // The row for page 11 marks a touch but gives no coordinate; the cell passed here becomes the
    // one that can be touched.
    Tutorial().StartJellyMonPage(Cell(2, 3));
    EXPECT_EQ(Page(), 11);
    EXPECT_TRUE(Tutorial().CanTouchingItem(Cell(2, 3)));
    EXPECT_FALSE(Tutorial().CanTouchingItem(Cell(0, 0)));
}

TEST_F(PageTutorialTest, ABoostersPageIsEndedByThatBoosterAlone) {
    Start({.level = 18, .pages = R"([{"m_Stage": 18, "m_TextTableIndex": 18001,
                                      "List_MaskTarget": [{"index": 0}, {"index": 1, "arrow": true}]}])"});
    EXPECT_THAT(TutorialText(18001), testing::StartsWith("The <color=#ff0000ff>bomb</color> clears"));
    driver.Tap("HammerSlot/Booster");
    EXPECT_EQ(Hud().SelectCashItem, CashItem::None);

    driver.Press("BombSlot/Booster");
    StepSeconds(0.5f);
    EXPECT_EQ(Page(), 0);
    TapCell(0, 0);
    EXPECT_EQ(Player().match3Data.ingameBooster[1], 1);
}

TEST_F(PageTutorialTest, AMissingTargetIsReportedAndThePageGoesOn) {
    // Has to be set before Start, because the page looks for its target as it opens. No target has
    // the index 99.
    ExpectError("Target not found");
    Start({.pages = R"([{"m_Stage": 30, "m_TextTableIndex": 48, "List_MaskTarget": [{"index": 99}]}])"});
    EXPECT_TRUE(driver.CanPress("NextPage"));
}

TEST_F(PageTutorialTest, EveryShippedPageHasItsTextInEveryLanguage) {
    StartServices();
    for (const TutorialInfo& page : Asset<TutorialPages>().pages) {
        for (const LanguageType language : CustomLocalization::Languages()) {
            CustomLocalization::SetLanguage(language);
            // An opening bracket in the result is taken as the sign that a text is missing, so
            // shipped texts cannot contain one.
            EXPECT_THAT(TutorialText(page.m_TextTableIndex), testing::Not(testing::HasSubstr("[")));
        }
    }
}

} // namespace
} // namespace plum
