#include "engine/canvas_test.h"
#include "engine/input/event_trigger.h"
#include "engine/input/input.h"
#include "engine/input/touch_area.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Touch : public CanvasTest {
protected:
    /// Records every event that the object's handler receives, as "name:what".
    void Listen(SceneObject* object) {
        auto* trigger = object->AddComponent<EventTrigger>();
        const auto note = [this, name = object->name](const char* what) {
            return [this, line = name + ":" + what](const PointerEvent&) { heard.push_back(line); };
        };
        trigger->down.Add(nullptr, note("down"));
        trigger->up.Add(nullptr, note("up"));
        trigger->clicked.Add(nullptr, note("click"));
        trigger->entered.Add(nullptr, [this, name = object->name](const PointerEvent& event) {
            if (event.held) {
                heard.push_back(name + ":enter");
            }
        });
    }

    static std::string HitAt(Vec2 screen) {
        const TouchArea* area = HitTest(screen).area;
        return area ? area->Owner()->name : "";
    }

    std::vector<std::string> heard;
};

TEST_F(Touch, TheFrontMostAreaThatTakesTouchesIsHit) {
    Build(R"({"name": "Far", "at": [0, 0, 1], "TouchArea": "Box"})");
    Build(R"({"name": "Near", "at": [0, 0, -1], "TouchArea": "Box"})");
    Build(R"({"name": "Between", "TouchArea": "Box"})");

    const std::pair<std::string, std::string> covers[] = {
        {R"("TouchArea": {})", "Cover"},
        {R"("Image": {})", "Near"},
        {R"("TouchArea": {"enabled": false})", "Near"},
        {R"("TouchArea": {}, "active": false)", "Near"},
        {R"("TouchArea": {}, "scale": 0)", "Near"},
        {R"("TouchArea": {}, "CanvasGroup": {"blocksTouches": false})", "Near"},
        {R"("TouchArea": {}, "CanvasGroup": {"interactable": false, "alpha": 0})", "Cover"},
        {R"("TouchArea": {}, "children": [{"name": "Child", "size": 9, "TouchArea": {}}])", "Child"},
        {R"("at": [200, 0], "ClipRect": {}, "children": [{"size": 900, "TouchArea": {}}])", "Near"},
        {R"("at": [70, 0], "TouchArea": {"padding": 25})", "Cover"},
        {R"("at": [60, 0], "rotation": 45, "TouchArea": {})", "Cover"},
        {R"("at": [40, 40], "TouchArea": {"shape": "Circle", "radius": 50})", "Near"},
        {R"("TouchArea": {"shape": "Polygon", "points": [[-9, -9], [9, -9], [0, 9]]})", "Cover"},
        {R"("TouchArea": {"shape": "Polygon", "points": [[-9, 9], [9, 9], [9, -5]]})", "Near"},
    };
    for (const auto& [cover, expected] : covers) {
        SceneObject* object = Add(R"({"name": "Cover", "size": 100, )" + cover + "}");
        EXPECT_EQ(HitAt(At(0, 0)), expected) << cover;
        object->Destroy();
    }
}

TEST_F(Touch, AnEventBubblesUpToTheNearestHandlerOnly) {
    SceneObject* outer = Add(R"({"name": "Outer", "children": [
        {"name": "Item", "children": [{"name": "Shape", "size": 100, "TouchArea": {}}]}]})");
    Listen(outer);
    Listen(outer->Find("Item"));

    driver.Tap("Shape");
    EXPECT_THAT(heard, ElementsAre("Item:down", "Item:up", "Item:click"));
}

TEST_F(Touch, AFastSwipeEntersEverythingOnItsWayAndReleasesWhatItPressed) {
    for (int cell = 0; cell < 4; ++cell) {
        Listen(Build(fmt::format(R"({{"name": "{0}", "at": [{0}, 0], "TouchArea": "Box"}})", cell)));
    }

    driver.PointerDown(At(0, 0));
    driver.PointerUp(At(300, 0));
    EXPECT_THAT(heard, ElementsAre("0:down", "1:enter", "2:enter", "3:enter", "0:up"));
}

TEST_F(Touch, ANonInteractableGroupBlocksTheTouch) {
    Listen(Add(R"({"name": "Behind", "size": 100, "TouchArea": {}})"));
    Listen(Add(R"({"name": "Deaf", "size": 100, "TouchArea": {}, "CanvasGroup": {"interactable": false}})"));

    driver.Tap(At(0, 0));
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Touch, NoClickFollowsACancelOrADestroyedTarget) {
    SceneObject* target = Add(R"({"name": "A", "size": 100, "TouchArea": {}})");
    Listen(target);

    driver.PointerDown(At(0, 0));
    driver.PointerDown(At(5, 5));
    GameInput().QueuePointerCancel();
    driver.PointerUp(At(0, 0));
    EXPECT_THAT(heard, ElementsAre("A:down", "A:up"));

    heard.clear();
    driver.PointerDown(At(0, 0));
    target->Destroy();
    Listen(Add(R"({"name": "Successor", "size": 100, "TouchArea": {}})"));
    Step();
    driver.PointerUp(At(0, 0));
    EXPECT_THAT(heard, ElementsAre("A:down"));
}

TEST_F(Touch, TheRightButtonReachesOnlyAHandlerThatAsksForIt) {
    struct RightClicks : Component, PointerHandler {
        bool HearsRightButton() const override { return true; }

        void OnPointerClick(const PointerEvent& event) override {
            count += event.button == PointerButton::Right;
        }

        int count = 0;
    };

    SceneObject* target = Add(R"({"name": "A", "size": 100, "TouchArea": {}})");
    Listen(target);
    const RightClicks* rightClicks = target->AddComponent<RightClicks>();
    target->GetComponent<EventTrigger>()->dragged.Add(nullptr, [&](auto&) { heard.push_back("A:drag"); });

    driver.PointerDown(At(0, 0), PointerButton::Right);
    EXPECT_FALSE(GameInput().IsPointerHeld());
    driver.Tap("A");
    driver.PointerMove(At(200, 0));
    driver.PointerUp(At(0, 0), PointerButton::Right);
    EXPECT_EQ(rightClicks->count, 1);
    EXPECT_THAT(heard, IsEmpty());

    driver.Tap("A");
    EXPECT_EQ(rightClicks->count, 1);
    EXPECT_THAT(heard, ElementsAre("A:down", "A:up", "A:click"));
}

TEST_F(Touch, AFaultyHandlerEndsOnlyItsOwnCall) {
    SceneObject* target = Add(R"({"name": "A", "size": 100, "TouchArea": {}})");
    target->AddComponent<EventTrigger>()->onDown = Action([] { throw std::runtime_error("broken handler"); });
    Listen(target);

    ExpectError("broken handler");
    driver.Tap("A");
    EXPECT_THAT(heard, ElementsAre("A:down", "A:up", "A:click"));
}

TEST_F(Touch, KeysAreHandledInTheNextFrameAndNotBehindAFullScreenAd) {
    int backs = 0;
    GameInput().keyPressed.Add(nullptr, [&](Key key) { backs += key == Key::Back; });

    GameInput().QueueKey(Key::Back, true);
    EXPECT_EQ(backs, 0);
    Step();
    EXPECT_TRUE(GameInput().WasKeyPressed(Key::Back));
    Step();
    EXPECT_FALSE(GameInput().WasKeyPressed(Key::Back));
    EXPECT_TRUE(GameInput().IsKeyHeld(Key::Back));

    const GameHold ad;
    driver.Back();
    EXPECT_EQ(backs, 1);
}

TEST_F(Touch, AHeldGameTakesNoTouchesButReportsThem) {
    int reports = 0;
    game->playerReturned.Add(nullptr, [&] { ++reports; });
    Listen(Add(R"({"name": "A", "size": 100, "TouchArea": {}})"));

    const GameHold ad;
    const auto tap = [&](Vec2 place) {
        GameInput().QueuePointerDown(place);
        GameInput().QueuePointerUp(place);
        Step();
    };
    tap(At(0, 0));
    EXPECT_THAT(heard, testing::IsEmpty());
    EXPECT_EQ(reports, 1);

    game->ExemptFromHolds(canvas);
    tap(At(0, 0));
    EXPECT_THAT(heard, ElementsAre("A:down", "A:up", "A:click"));
    EXPECT_EQ(reports, 1);

    // The bars on both sides of a wide window do not belong to the game.
    game->SetScreenSize({4000, 1920});
    tap({9, 960});
    EXPECT_EQ(reports, 1);
}

} // namespace
} // namespace plum
