#include "engine/audio/audio_mixer.h"
#include "engine/graphics/label.h"
#include "ui/effects/collect_flight.h"
#include "ui/effects/flying_coins.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup_layer_test.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/edge_snap.h"
#include "ui/widgets/touch_relays.h"

namespace plum {
namespace {

class SharedWidgets : public PopupLayerTest {
protected:
    /// On the popup canvas.
    static SceneObject* Add(const std::string& node) {
        return InstantiateNode(Json::Parse(node).value(), Popups().rootTransform);
    }
};

TEST_F(SharedWidgets, ACountdownReadsItsTimeOnceTicksEachSecondAndFinishesOnce) {
    auto* countdown =
        Add(R"({"name": "Timer", "style": "timer", "Countdown": {}})")->GetComponent<Countdown>();
    int asked = 0;
    int finished = 0;
    countdown->Start([&] { return ++asked * 2.5; }, [&] { ++finished; });

    const std::pair<float, const char*> readings[] = {
        {0, "00:00:02"}, {1.4f, "00:00:02"}, {0.2f, "00:00:01"}, {0.8f, "00:00:01"}};
    for (const auto& [seconds, text] : readings) {
        StepSeconds(seconds);
        EXPECT_EQ(driver.TextOf("Timer"), text);
    }
    EXPECT_EQ(finished, 0);

    StepSeconds(3);
    EXPECT_EQ(driver.TextOf("Timer"), "00:00:00");
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(finished, 1);
}

TEST_F(SharedWidgets, ACountdownChangesFormatBelowADayAndRestartsAfterAPause) {
    auto* countdown =
        Add(R"({"name": "Timer", "Label": {}, "Countdown": "Shortest"})")->GetComponent<Countdown>();
    double left = 90000;
    countdown->Start([&] { return left; });
    EXPECT_EQ(driver.TextOf("Timer"), "1d:01h");

    driver.MoveClock(3601);
    Step();
    EXPECT_EQ(driver.TextOf("Timer"), "23:59:59");

    left = 61;
    driver.Pause();
    driver.Resume();
    EXPECT_EQ(driver.TextOf("Timer"), "00:01:01");
}

TEST_F(SharedWidgets, ACollectFlightSwingsOutShrinksAndSurvivesKilledTweens) {
    SceneObject* item = SceneObject::Create("Coin", Popups().effectsTransform);
    SceneObject* lost = SceneObject::Create("Lost", Popups().effectsTransform);
    int arrivals = 0;
    FlyToCollect(item, {2, 4, 0}, [&] { ++arrivals; }, 0.5f);
    FlyToCollect(lost, {2, 4, 0}, [&] { arrivals += 10; });
    lost->Destroy();

    StepSeconds(0.5f + kCollectFlightSeconds / 2);
    KillAllTweens();
    EXPECT_LT(glm::distance(Vec2(item->WorldPosition()), Vec2(1.5f, 1)), 0.2f);
    EXPECT_EQ(arrivals, 0);

    Settle();
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Vec2(item->WorldPosition()), Vec2(2, 4));
    EXPECT_EQ(item->scale, Vec2(0.5f));
    EXPECT_EQ(GameAudio().TimesPlayed("AddReward"), 1);
}

TEST_F(SharedWidgets, FlyingCoinsFollowACurveAndTakeLongerWhenFarther) {
    struct Case {
        Vec2 target;
        float seconds;
        Vec2 widestBend;
    };

    const Case cases[] = {{{0, -10}, 0.6f, {-2, 0}},
                          {{0, 50}, 0.75f, {8, 0}},
                          {{36, 0}, 0.675f, {0, -7.2f}},
                          {{-36, 0}, 0.675f, {0, -7.2f}}};
    auto* coins = Instantiate<FlyingCoinsController>("ui/flying_gems");

    for (const Case& flight : cases) {
        bool landed = false;
        coins->SetSourcePosition({0, 0});
        EXPECT_NEAR(coins->StartWithSource(flight.target, [&] { landed = true; }), flight.seconds, 0.001f);

        const Vec2 along = glm::normalize(flight.target);
        Vec2 widest(0);
        for (int frame = 0; frame < 50 && !landed; ++frame) {
            Step();
            const Vec2 place = coins->Owner()->WorldPosition();
            const Vec2 bend = place - along * glm::dot(place, along);
            widest = glm::length(bend) > glm::length(widest) ? bend : widest;
        }
        EXPECT_TRUE(landed);
        EXPECT_LT(glm::distance(widest, flight.widestBend), 0.1f);
        EXPECT_LT(glm::distance(Vec2(coins->Owner()->WorldPosition()), flight.target), 0.001f);
    }
}

TEST_F(SharedWidgets, AnEdgeSnapHidesAtAMultipleOfItsOwnSize) {
    SceneObject* panel = Add(R"({"at": [40, 10], "size": 200})");
    UIEdgeSnapPosition snap(panel, -1.5f, 0);

    snap.Hide(0.2f);
    Settle();
    EXPECT_EQ(Vec2(panel->position), Vec2(-300, 10));

    snap.Hide(1);
    snap.Show(0.2f);
    StepSeconds(1.1f);
    EXPECT_EQ(Vec2(panel->position), Vec2(40, 10));
}

TEST_F(SharedWidgets, AnIconReactsToTheClickAndATriggerToThePress) {
    SceneObject* object =
        Add(R"({"size": 200, "TouchArea": {}, "IconTouchHandler": {}, "PointerDownTrigger": {}})");
    std::string heard;
    object->GetComponent<IconTouchHandler>()->OnPointerClickAction = [&] { heard += "click"; };
    object->GetComponent<PointerDownTrigger>()->OnPointerDownAction = [&] { heard += "down "; };

    driver.PointerDown({540, 960});
    EXPECT_EQ(heard, "down ");
    driver.PointerUp({540, 960});
    EXPECT_EQ(heard, "down click");
}

TEST_F(SharedWidgets, AnAnimatedMoveStartsLocallyAndEndsInTheWorld) {
    SceneObject* widget = Add(R"({"name": "Widget"})");
    PopupAnimationUtility::AnimateMove(widget, Ease::Linear, {100, 50, 0}, {1, 2, 0}, 0.5f);
    EXPECT_EQ(Vec2(widget->position), Vec2(100, 50));
    StepSeconds(0.6f);

    PopupAnimationUtility::AnimateMoveX(widget, Ease::Linear, -40, 3, 0.5f);
    EXPECT_EQ(widget->position.x, -40);
    StepSeconds(0.6f);
    EXPECT_LT(glm::distance(Vec2(widget->WorldPosition()), Vec2(3, 2)), 0.001f);
}

} // namespace
} // namespace plum
