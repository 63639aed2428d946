#include "core/scenes/scene_loader.h"
#include "engine/audio/audio_mixer.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"
#include "engine/graphics/render_target.h"
#include "engine/ui/button.h"
#include "tools/driver/script.h"
#include "ui/popup/popup_background.h"
#include "ui/popup_layer_test.h"

namespace plum {
namespace {

constexpr PopupType kA = PopupType::PopupSetting;
constexpr PopupType kB = PopupType::PopupLanguage;
constexpr PopupType kC = PopupType::PopupRating;

struct Diary {
    void Note(PopupType type, std::string_view what) {
        text += fmt::format("{}{}.{}", text.empty() ? "" : " ",
                            type == kA   ? 'A'
                            : type == kB ? 'B'
                                         : 'C',
                            what);
    }

    std::string text;
};

class NotingPopup : public StandardPopup {
public:
    using PopupBase::DelayDo;
    using PopupBase::LoopDelayDo;
    using PopupBase::StartWebRequest;

private:
    void Show() override {
        PerGame<Diary>().Note(type, "show");
        StandardPopup::Show();
    }

    void Reactive() override { PerGame<Diary>().Note(type, "reactive"); }

    void OnStart() override { PerGame<Diary>().Note(type, "start"); }
};

REGISTER_COMPONENT(NotingPopup);

class PopupStack : public PopupLayerTest {
protected:
    PopupStack() {
        for (const PopupType type : {kA, kB, kC}) {
            UsePlainPrefab(type, "NotingPopup");
        }

        Popups().ShowPopupEvent.Add(nullptr, [](PopupBase* popup) {
            popup->OnCloseEvent = [type = popup->type] { PerGame<Diary>().Note(type, "ended"); };
        });
        Popups().ClosePopupEvent.Add(nullptr,
                                     [](PopupBase* popup) { PerGame<Diary>().Note(popup->type, "pop"); });
        Popups().ClearPopupEvent.Add(nullptr, [] { PerGame<Diary>().text += " clear"; });
    }

    static std::string TakeDiary() { return std::exchange(PerGame<Diary>().text, ""); }

    static float Darkness() {
        const SceneObject* sheet = FindObject("DarkSheet");
        return sheet->IsActive() ? sheet->GetComponent<Image>()->color.a : 0;
    }

    /// Nothing of the layer is left to see or to touch.
    static void ExpectEmptyLayer() {
        EXPECT_FALSE(Popups().IsShowingPopup());
        EXPECT_EQ(Popups().rootTransform->ChildCount(), 1);
        EXPECT_FALSE(HitTest({540, 960}).area);
        EXPECT_EQ(Darkness(), 0);
    }
};

TEST_F(PopupStack, OpeningKeepsHidesOrClosesThePopupBelow) {
    struct Case {
        CurrentPopupBehaviour behaviour;
        std::string opening;
        std::string closing;
    };

    const Case cases[] = {
        {CurrentPopupBehaviour::Close, "B.show B.start A.ended", "B.pop clear B.ended"},
        {CurrentPopupBehaviour::HideTemporary, "B.show B.start A.ended",
         "B.pop A.show B.ended A.pop clear A.ended"},
        {CurrentPopupBehaviour::KeepShowing, "B.show B.start",
         "B.pop A.reactive B.ended A.pop clear A.ended"},
    };

    for (const Case& sequence : cases) {
        SCOPED_TRACE(EnumName(sequence.behaviour));
        OpenPopup(kA);
        Settle();
        EXPECT_EQ(TakeDiary(), "A.show A.start");

        OpenPopup(kB, sequence.behaviour);
        Settle();
        EXPECT_EQ(TakeDiary(), sequence.opening);
        EXPECT_FALSE(driver.CanPress("PopupSetting/Close"));
        EXPECT_NEAR(Darkness(), 0.647f, 0.001f);

        driver.Tap("PopupLanguage/Close");
        Settle();
        TapOutside();
        Settle();
        EXPECT_EQ(TakeDiary(), sequence.closing);
        ExpectEmptyLayer();
    }
    EXPECT_EQ(GameAudio().TimesPlayed("PopupClose"), 5);
}

TEST_F(PopupStack, TheSheetStaysDarkWhenOnePopupFollowsAnother) {
    const Image* sheet = Popups().Owner()->Find("DarkSheet")->GetComponent<Image>();
    OpenPopup(kA);
    StepSeconds(1);
    const float dark = sheet->color.a;
    ASSERT_GT(dark, 0.5f);

    const std::function<void()> changes[] = {
        [] { OpenPopup(kB); },
        [] { OpenPopup(kC, CurrentPopupBehaviour::HideTemporary); },
        [] { Popups().ClosePopup(); },
    };
    for (const auto& change : changes) {
        change();
        for (int frame = 0; frame < 30; ++frame) {
            Step();
            ASSERT_FLOAT_EQ(sheet->color.a, dark);
        }
    }
}

TEST_F(PopupStack, ATapClosesOnlyAPopupThatAllowsClosing) {
    OpenPopup(kA);
    TapOutside();
    Settle();
    driver.Tap(Vec2(540, 960));
    EXPECT_TRUE(Popups().FindPopup(kA)) << "neither while it opens, nor by a tap on its panel";

    PopupSystem::GetOpenBuilder().SetType(kB).SetCancelable(false).Open();
    Settle();
    TapOutside();
    EXPECT_TRUE(Popups().FindPopup(kB));

    Popups().ShowPopup(kC, CurrentPopupBehaviour::Close, false);
    Settle();
    TapOutside();
    EXPECT_TRUE(Popups().FindPopup(kC));

    int taps = 0;
    Popups().SetBackBlockerPressedEventOfCurrentPopup([&] { ++taps; });
    OpenPopup(kA, CurrentPopupBehaviour::KeepShowing);
    Settle();
    TapOutside();
    TapOutside();
    EXPECT_EQ(taps, 1) << "its own action is back once it is on top again";
}

TEST_F(PopupStack, ADelayedPopupIsOnTheStackBeforeItShows) {
    PopupSystem::GetOpenBuilder().SetType(kA).SetDelayTime(1).Open();
    StepSeconds(0.9f);
    EXPECT_TRUE(Popups().IsShowingPopup());
    EXPECT_EQ(TakeDiary(), "");

    Settle();
    EXPECT_EQ(TakeDiary(), "A.show A.start");
}

TEST_F(PopupStack, ADelayedPopupThatWasCoveredWaitsForItsTurn) {
    PopupSystem::GetOpenBuilder().SetType(kA).SetDelayTime(1).Open();
    OpenPopup(kB, CurrentPopupBehaviour::HideTemporary);
    StepSeconds(2);
    EXPECT_FALSE(driver.IsVisible("PopupSetting"));

    TapOutside();
    driver.Press("PopupSetting/Close");
    EXPECT_FALSE(Popups().IsShowingPopup());
}

TEST_F(PopupStack, APopupThatReturnsWhileItIsStillFadingStays) {
    OpenPopup(kA);
    Settle();
    OpenPopup(kB, CurrentPopupBehaviour::HideTemporary)->Dismiss();
    Settle();

    driver.Tap("PopupSetting/Close");
    Settle();
    ExpectEmptyLayer();
}

TEST_F(PopupStack, ClosingMayCloseAndOpenOthers) {
    UsePlainPrefab(PopupType::PopupReward, "PopupBase");
    OpenPopup(kA);
    Settle();

    PopupBase* reward = OpenPopup(PopupType::PopupReward, CurrentPopupBehaviour::KeepShowing);
    reward->canClose = true;
    reward->OnCloseEvent = [] {
        Popups().ClosePopup();
        OpenPopup(kB);
    };
    TapOutside();
    Settle();

    EXPECT_FALSE(Popups().FindPopup(kA));
    EXPECT_GT(Darkness(), 0.6f);
    TapOutside();
    Settle();
    ExpectEmptyLayer();
}

TEST_F(PopupStack, DismissingFromTheMiddleLeavesTheTopAlone) {
    PopupBase* lower = OpenPopup(kA);
    OpenPopup(kB, CurrentPopupBehaviour::KeepShowing);
    Settle();
    TakeDiary();

    lower->Dismiss();
    lower->Dismiss();
    Settle();
    TapOutside();
    EXPECT_EQ(TakeDiary(), "A.pop A.ended B.pop clear");
}

TEST_F(PopupStack, AClosingPopupTakesNoSecondPress) {
    const PopupBase* popup = OpenPopup(kA);
    int presses = 0;
    popup->Owner()->Find("Close")->GetComponent<Button>()->clicked.Add(nullptr, [&] { ++presses; });
    Settle();

    driver.Tap("Close");
    driver.Tap("Close");
    EXPECT_EQ(presses, 1);
}

TEST_F(PopupStack, APopupOffTheStackEndsEvenWhenItsFadeIsKilled) {
    resources::Override("scenes/Empty", "[]");

    for (const bool changeScene : {false, true}) {
        OpenPopup(kA);
        Settle();
        TapOutside();
        KillAllTweens();
        if (changeScene) {
            GameScenes().Load("Empty");
        }

        StepSeconds(changeScene ? 0.05f : 2.1f);
        EXPECT_EQ(TakeDiary(), "A.show A.start A.pop clear A.ended");
        ExpectEmptyLayer();
    }
}

TEST_F(PopupStack, ClosingAllIgnoresCanCloseAndRaisesNoEvent) {
    OpenPopup(kA);
    OpenPopup(kB, CurrentPopupBehaviour::KeepShowing);
    Step();
    TakeDiary();

    Popups().CloseAllPopupsImmediately();
    Settle();
    EXPECT_EQ(TakeDiary(), "B.ended A.ended");
    ExpectEmptyLayer();
}

TEST_F(PopupStack, ATypeWithoutAUsablePrefabChangesNothing) {
    resources::Override("prefabs/popups/PopupRating", R"({"style": "panel"})");
    const PopupBase* open = OpenPopup(kA);

    ExpectError("popups/None");
    ExpectError("has no popup component");
    EXPECT_FALSE(PopupSystem::GetOpenBuilder().Open());
    EXPECT_FALSE(OpenPopup(kC));
    EXPECT_THROW(RunScriptLine("popup Nonsense"), DriverError);
    EXPECT_EQ(Popups().TopPopup(), open);

    RunScriptLine("popup Language");
    EXPECT_TRUE(driver.CanPress("PopupLanguage/Close"));
}

TEST_F(PopupStack, DelayedActionsNeedAnActivePopup) {
    auto* popup = PopupSystem::GetOpenBuilder().SetType(kA).Open<NotingPopup>();
    std::string done;
    const Answer<std::string> request;

    popup->DelayDo([&] { done += "late "; });
    popup->LoopDelayDo([] { return false; }, [&] { done += "now "; });
    popup->StartWebRequest(request, [&](const std::string& response) { done += response; });
    Step(3);
    request.Give("answer");
    Step();

    popup->Owner()->SetActive(false);
    popup->DelayDo([&] { done += " never"; });
    Step(3);
    EXPECT_EQ(done, "now late answer");
}

TEST_F(PopupStack, APopupThatOpensDuringASceneChangeFinishesOpening) {
    const Ref<PopupBase> early = OpenPopup(kA);
    LoadSceneUtility::LoadScene("Gallery");
    StepSeconds(0.7f);
    const Ref<PopupBase> late = OpenPopup(kB, CurrentPopupBehaviour::KeepShowing);

    WaitForScene("Gallery");
    EXPECT_TRUE(early->CanClose());
    EXPECT_TRUE(late->CanClose());
}

TEST_F(PopupStack, TheLoadingScreenClosesOverThePopupsAndALateOneStays) {
    OpenPopup(kA);
    PopupBase* top = OpenPopup(kB, CurrentPopupBehaviour::HideTemporary);
    Settle();
    LoadSceneUtility::LoadScene("Gallery", [] { Popups().CloseAllPopupsWithScene(); });
    top->Dismiss();
    StepSeconds(0.7f);
    EXPECT_TRUE(driver.IsVisible(EnumName(kB)));
    EXPECT_FALSE(top->Owner()->GetComponent<CanvasGroup>()->interactable) << "an ad's late reward leads on";
    EXPECT_GT(Darkness(), 0);

    const PopupBase* late = OpenPopup(kC, CurrentPopupBehaviour::KeepShowing);
    WaitForScene("Gallery");
    EXPECT_EQ(Popups().TopPopup(), late);
    EXPECT_FALSE(FindObject(EnumName(kA)) || FindObject(EnumName(kB)));
}

TEST_F(PopupStack, TheBlurEffectUsesTheMainCamera) {
    const SceneObject* root = InstantiateNode(*Json::Parse(R"({"Camera": {}, "PopupBlurEffect": "Blur",
        "children": [{"name": "Blur", "active": false, "layer": "popup", "TargetImage": {}}]})"));
    auto* blur = root->GetComponent<PopupBlurEffect>();

    blur->SetActive(true);
    ASSERT_TRUE(Camera::Main()->target);
    EXPECT_EQ(Camera::Main()->target->Size(), Vec2(270, 480));

    blur->SetActive(false);
    EXPECT_FALSE(Camera::Main()->target);
    EXPECT_FALSE(blur->IsActive());
}

} // namespace
} // namespace plum
