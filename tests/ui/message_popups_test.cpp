#include "engine/graphics/canvas_group.h"
#include "services/local/stand_in.h"
#include "ui/popup/lite_popups.h"
#include "ui/popup/message_popup.h"
#include "ui/popup/popup_utility.h"
#include "ui/popup_layer_test.h"

namespace plum {
namespace {

using testing::ElementsAre;

class Messages : public PopupLayerTest {
protected:
    static float ToastAlpha() {
        const SceneObject* toast = PopupUtility::GetPopupLiteMessage()->Owner();
        return toast->IsActive() ? CanvasGroup::Above(toast).alpha : 0;
    }

    static void SetOnline(bool online) {
        StandInSettings::Instance().modes["connectivity"] =
            online ? ServiceMode::works : ServiceMode::offline;
    }
};

TEST_F(Messages, ASecondToastReplacesTheFirstAndRestartsTheTime) {
    PopupUtility::OpenPopupLiteMessage("first");
    StepSeconds(1);
    PopupUtility::OpenPopupLiteMessage("second");

    for (int frame = 0; frame < 2 * kTicksPerSecond; ++frame) {
        ASSERT_EQ(ToastAlpha(), 1) << frame;
        Step();
    }
    EXPECT_EQ(driver.TextOf("Toast"), "second");
    EXPECT_FALSE(Popups().IsShowingPopup());

    StepSeconds(0.6f);
    EXPECT_FALSE(Popups().addOnTransform->IsActive());
}

TEST_F(Messages, AToastDoesNotOutliveTheSceneOrAForcedClose) {
    resources::Override("scenes/Empty", "[]");
    PopupUtility::OpenPopupLiteMessage("gone with the scene");
    GameScenes().Load("Empty");
    Step(3);
    EXPECT_EQ(ToastAlpha(), 0);

    PopupUtility::OpenPopupLiteMessage("closed");
    Step(5);
    PopupUtility::ForceClosePopupLiteMessage();
    EXPECT_EQ(ToastAlpha(), 0);

    PopupUtility::OpenPopupLiteMessage("shown");
    Settle();
    EXPECT_EQ(ToastAlpha(), 1);
}

TEST_F(Messages, AMessageDelaysItsButtonsAndAnIntroductionContinuesOnce) {
    struct Case {
        PopupType type;
        bool byButton;
        int expected;
    };

    const Case cases[] = {{PopupType::PopupIntroduceCollector, true, 1},
                          {PopupType::PopupIntroduceCollector, false, 1},
                          {PopupType::PopupIntroduceSeasonPass, false, 1},
                          {PopupType::PopupLoseQuest, true, 1},
                          {PopupType::PopupLoseRaceMassage, false, 0}};

    for (const Case& message : cases) {
        SCOPED_TRACE(EnumName(message.type));
        int wentOn = 0;
        OpenPopup(message.type)->PostAnimateHideEvent = [&] { wentOn += !Popups().IsShowingPopup(); };

        StepSeconds(3.8f);
        TapOutside();
        EXPECT_TRUE(Popups().IsShowingPopup());
        EXPECT_FALSE(driver.IsVisible("Continue"));

        Settle();
        message.byButton ? driver.Tap("Continue") : TapOutside();
        Settle();
        EXPECT_FALSE(Popups().IsShowingPopup());
        EXPECT_EQ(wentOn, message.expected);
    }
}

TEST_F(Messages, ConfirmingTheQuitWarningLosesTheGardenQuest) {
    resources::Override("prefabs/popups/PopupGiveup", R"({"prefab": "ui/message_popup"})");
    GardenQuestData& quest = PlayerData::Current().gardenQuestData;
    quest.isStartedQuest = true;
    std::vector<std::string> calls;

    for (const bool confirm : {false, true}) {
        auto* warning = PopupSystem::GetOpenBuilder().SetType(PopupType::PopupGiveup).Open<UIPopupMessage>();
        warning->PostAnimateShowEvent = [&] { calls.emplace_back("confirmed"); };
        warning->PostAnimateHideEvent = [&] { calls.emplace_back("cancelled"); };
        StepSeconds(4.1f);
        EXPECT_EQ(driver.TextOf("Content"), "You will fail the Garden Quest!");

        confirm ? warning->ClosePopup() : warning->ButtonContinue();
        EXPECT_EQ(quest.isLoseQuest, confirm);
        EXPECT_FALSE(Popups().IsShowingPopup());
    }
    EXPECT_THAT(calls, ElementsAre("cancelled", "confirmed"));
}

TEST_F(Messages, TheNoConnectionPopupClosesOnceOnline) {
    UsePlainPrefab(PopupType::PopupGameStart);
    SetOnline(false);
    OpenPopup(PopupType::PopupGameStart);
    PopupUtility::ShowPopupNoConnection();

    StepSeconds(2);
    driver.Tap("Settings");
    EXPECT_TRUE(WasLogged("network settings"));
    EXPECT_FALSE(driver.IsVisible("PopupGameStart"));

    SetOnline(true);
    driver.Until("PopupGameStart/Close", 1);
}

TEST_F(Messages, TheTutorialCardShowsOneRuleAndAcceptsAsItCloses) {
    auto* card =
        PopupSystem::GetOpenBuilder().SetType(PopupType::PopupLiteTutorial).Open<PopupLiteTutorial>();
    bool accepted = false;
    card->AcceptEvent = [&](PopupValue) { accepted = true; };

    card->SetData(6);
    EXPECT_TRUE(driver.IsVisible("Find the Trowel behind the Tiles"));
    TapOutside();
    EXPECT_TRUE(accepted);
}

} // namespace
} // namespace plum
