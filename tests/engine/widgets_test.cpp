#include "engine/canvas_test.h"
#include "engine/data/resources.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/page_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"

namespace plum {
namespace {

using testing::ElementsAre;

class Widgets : public CanvasTest {
protected:
    /// A view 400 high, with ten buttons that are each 100 high.
    ScrollView* AddList(const std::string& more = "") {
        auto* view = Add<ScrollView>(R"({"name": "List", "size": 400, "ClipRect": {}, "ScrollView": {}, )" +
                                     more + R"("children": [{"name": "Content", "Column": {"fit": true}}]})");
        for (int row = 0; row < 10; ++row) {
            Build(R"({"name": "Row", "size": [400, 100], "Button": {}})", view->Content())
                ->GetComponent<Button>()
                ->clicked.Add(nullptr, [this, row] { clicks.push_back(row); });
        }
        return view;
    }

    std::vector<int> clicks;
};

TEST_F(Widgets, ACanvasFillsEveryScreenShape) {
    struct Case {
        Vec2 screen;
        std::optional<float> match;
        Vec2 expected;
    };

    const Case cases[] = {{{540, 960}, {}, {1080, 1920}},
                          {{900, 1200}, {}, {1440, 1920}},
                          {{900, 2100}, {}, {1080, 2520}},
                          {{900, 1200}, 0, {1080, 1440}},
                          {{900, 2100}, 1, {822.86f, 1920}}};
    SceneObject* corner = Add(R"({"anchor": "top-right"})");

    for (const Case& shape : cases) {
        canvas->GetComponent<Canvas>()->match = shape.match;
        game->SetScreenSize(shape.screen);
        Step();
        EXPECT_LT(glm::distance(canvas->RectSize(), shape.expected), 0.1f) << shape.screen.y;
        EXPECT_LT(glm::distance(driver.MiddleOf(corner), shape.screen), 0.1f);
    }
}

TEST_F(Widgets, AButtonSoundsThenRunsItsActionThenItsListeners) {
    std::vector<std::string> calls;
    PerGame<ButtonSounds>().play = [&](const std::string& sound) { calls.push_back(sound); };
    auto* button = Add<Button>(R"({"name": "Go", "size": 200, "Button": {}})");
    button->onClick = Action([&] { calls.emplace_back("bound"); });
    button->clicked.Add(nullptr, [&] { calls.emplace_back("listener"); });

    driver.Tap("Go");
    button->clicked.Clear();
    button->sound.clear();
    driver.Tap("Go");
    button->SetInteractable(false);
    driver.Tap("Go");

    EXPECT_THAT(calls, ElementsAre("ButtonClick", "bound", "listener", "bound"));
    EXPECT_TRUE(button->Owner()->GetComponent<CanvasGroup>()->grey);
}

TEST_F(Widgets, AButtonShrinksAndStaysPressedUntilTheFingerLeavesIt) {
    auto* button = Add<Button>(R"({"size": 200, "Button": {}})");
    button->clicked.Add(nullptr, [&] { clicks.push_back(1); });

    driver.PointerDown(At(99, 0));
    StepSeconds(0.3f);
    EXPECT_NEAR(button->Owner()->scale.x, 0.92f, 0.01f);
    driver.PointerUp(At(99, 0));
    EXPECT_EQ(clicks.size(), 1u);

    driver.Drag(At(0, 0), At(300, 0));
    StepSeconds(1);
    EXPECT_EQ(clicks.size(), 1u);
    EXPECT_EQ(button->Owner()->scale, Vec2(1));
}

TEST_F(Widgets, APressDoesNotDisturbAnAnimatedScale) {
    auto* punched = Add<Button>(R"({"size": 200, "Button": {}})");
    punched->clicked.Add(nullptr, [&] { TweenPunchScale(punched->Owner(), Vec2(0.2f), 0.2f); });
    SceneObject* breathing = Add(R"({"at": [0, 400], "size": 200, "Button": {}, "Breathe": 0.02})");

    for (const Vec2 place : {At(0, 0), At(0, 400), At(0, 400)}) {
        driver.Drag(place, place);
        StepSeconds(1);
    }
    EXPECT_NEAR(punched->Owner()->scale.x, 1, 0.001f);
    EXPECT_NEAR(breathing->scale.x, 1, 0.021f);
}

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
    SceneObject* tabs = Add(R"({"name": "Tabs", "Row": 10, "children": [
        {"name": "A", "size": 100, "Toggle": {"isOn": true, "group": "Tabs"}},
        {"name": "B", "size": 100, "Toggle": {"group": "Tabs", "onLook": "Lit"}, "children": [{"name": "Lit"}]}]})");
    EXPECT_FALSE(tabs->Find("Lit")->IsActive());

    driver.Tap("B");
    driver.Tap("B");
    EXPECT_FALSE(tabs->Find("A")->GetComponent<Toggle>()->IsOn());
    EXPECT_TRUE(tabs->Find("Lit")->IsActive());
}

TEST_F(Widgets, ASliderClampsFillsAndFollowsTheFinger) {
    auto* slider =
        Add<Slider>(R"({"size": [400, 40], "TouchArea": {}, "Slider": {"maxValue": 20, "fill": "Fill"},
        "children": [{"name": "Fill", "anchor": "fill"}]})");
    const SceneObject* fill = slider->Owner()->Find("Fill");
    EXPECT_FALSE(fill->IsActive());

    slider->SetValue(25);
    EXPECT_EQ(slider->Value(), 20);

    driver.Drag(At(100, 0), At(-100, 300));
    EXPECT_NEAR(slider->Value(), 5, 0.01f);
    EXPECT_NEAR(fill->RectSize().x, 100, 0.1f);
}

TEST_F(Widgets, ATextFieldEditsWholeLettersWhileItHasTheKeyboard) {
    auto* field =
        Add<TextField>(R"({"name": "Field", "style": "text_field", "TextField": {"maxLength": 4}})");
    std::vector<std::string> results;
    field->editingEnded.Add(nullptr, [&](const std::string& text) { results.push_back(text); });

    driver.Type("early");
    driver.Tap("Field");
    driver.Type("Ё<\nжики");
    driver.PressKey(Key::Backspace);
    driver.Tap(At(0, 500));
    driver.Type("late");

    EXPECT_THAT(results, ElementsAre("Ёжи"));
    EXPECT_EQ(driver.TextOf("Field"), "Ёжи");
    EXPECT_TRUE(GameInput().textTyped.IsEmpty());
}

TEST_F(Widgets, AScrollPositionIsRightAtOnceEvenWhileHidden) {
    ScrollView* view = AddList(R"("active": false, )");

    const std::pair<float, int> topRows[] = {{0.5f, 3}, {-2, 6}, {1, 0}};
    for (const auto& [position, row] : topRows) {
        view->SetVerticalPosition(position);
        EXPECT_NEAR(driver.MiddleOf(view->Content()->Child(row)).y, At(0, 150).y, 0.1f) << position;
    }

    view->CenterOn(view->Content()->Child(5));
    EXPECT_NEAR(driver.MiddleOf(view->Content()->Child(5)).y, At(0, 0).y, 0.1f);
}

TEST_F(Widgets, ADragOnAButtonScrollsItsListWhichGlidesAndSpringsBack) {
    ScrollView* view = AddList();
    Step();

    driver.Drag(At(0, -40), At(0, 20));
    const float released = view->VerticalPosition();
    StepSeconds(3);
    EXPECT_LT(released, 0.95f);
    EXPECT_LT(view->VerticalPosition(), released - 0.1f);
    EXPECT_TRUE(clicks.empty());

    view->SetVerticalPosition(1);
    driver.Drag(At(0, 150), At(0, -150));
    EXPECT_LT(driver.MiddleOf(view->Content()->Child(0)).y, At(0, 100).y);
    StepSeconds(2);
    driver.Tap(At(0, 190));
    driver.Tap(At(0, -250));
    EXPECT_THAT(clicks, ElementsAre(0));
}

TEST_F(Widgets, APageViewSnapsAndReportsEachNewPage) {
    auto* view = Add<PageView>(R"({"style": "pages", "set": {"Content": {"children": [{}, {}, {}]}}})");
    view->SetStartingPage(2);
    std::vector<int> pages;
    view->pageChanged.Add(nullptr, [&](int page) { pages.push_back(page); });
    Step();

    driver.Drag(At(0, 0), At(60, 0), 1);
    StepSeconds(0.5f);
    driver.Drag(At(0, 0), At(-300, 0));
    StepSeconds(0.5f);
    driver.Drag(At(0, 0), At(100, 0), 0.1f);
    StepSeconds(1);

    EXPECT_THAT(pages, ElementsAre(2, 1));
    EXPECT_NEAR(driver.MiddleOf(view->Content()->Child(1)).x, At(0, 0).x, 0.1f);
}

TEST_F(Widgets, OneSwipeTurnsOneNarrowPage) {
    auto* view = Add<PageView>(
        R"({"style": "pages", "PageView": {"pageWidth": 150},
            "set": {"Content": {"children": [{}, {}, {}, {}]}}})");
    Step();
    driver.Drag(At(150, 0), At(-150, 0));
    EXPECT_EQ(view->CurrentPage(), 1);
    StepSeconds(0.5f);
    driver.Drag(At(150, 0), At(-150, 0));
    EXPECT_EQ(view->CurrentPage(), 2);
    StepSeconds(0.5f);
    driver.Drag(At(-150, 0), At(150, 0));
    EXPECT_EQ(view->CurrentPage(), 1);
}

TEST_F(Widgets, LayoutGroupsPlaceTheirActiveChildren) {
    const std::pair<std::string, std::vector<Vec2>> cases[] = {
        {R"("Row": 10)", {{-110, 0}, {0, 0}, {110, 0}}},
        {R"("Row": {"alignX": "Start", "alignY": "End", "padding": 20})",
         {{-180, -205}, {-80, -205}, {20, -205}}},
        {R"("pivot": "top", "Column": {"fit": true, "spacing": 10})", {{0, -25}, {0, -85}, {0, -145}}},
        {R"("Grid": {"columns": 2, "alignX": "Start"})", {{-200, 25}, {-100, 25}, {-200, -25}}},
    };

    for (const auto& [group, places] : cases) {
        const SceneObject* object = Add(R"({"size": 500, )" + group + R"(, "children": [
            {"size": [100, 50]}, {"size": [100, 50]}, {"size": [100, 50]}, {"size": 70, "active": false}]})");
        for (int index = 0; index < 3; ++index) {
            EXPECT_EQ(object->Child(index)->LocalToParent().origin, places[index]) << group << index;
        }
    }
}

TEST_F(Widgets, ACaptionHasItsWidthBeforeTheFirstUpdate) {
    const auto* caption = Add<Label>(R"({"size": 60, "FitText": {}, "Label": "Next level"})");
    EXPECT_NEAR(caption->Owner()->size.x, caption->PreferredSize().x, 2);
}

TEST_F(Widgets, ALayoutMovesItsChildrenOnlyWhenTheyChange) {
    SceneObject* row = Add(R"({"Row": 0, "children": [{"size": 100}, {"size": 100}]})");
    SceneObject* first = row->Child(0);

    first->position.y = 30;
    Step(2);
    EXPECT_EQ(Vec2(first->position), Vec2(-50, 30));

    first->SetAsLastSibling();
    Step();
    EXPECT_EQ(Vec2(first->position), Vec2(50, 0));
}

TEST_F(Widgets, TheWheelScrollsTheListUnderThePointerEvenOverAButton) {
    auto* list = Add<ScrollView>(
        R"({"size": 400, "ScrollView": {}, "children": [{"size": [400, 2000], "Button": {}}]})");

    GameInput().QueuePointerMove(At(0, 0));
    GameInput().QueueWheel(-1);
    StepSeconds(2);
    EXPECT_THAT(list->VerticalPosition(), testing::AllOf(testing::Gt(0.5f), testing::Lt(0.95f)));
}

TEST_F(Widgets, DestroyingTheEventSystemBlocksTouchesUntilTheNextScene) {
    resources::Override(
        "scenes/One",
        R"([{"name": "Input", "EventSystem": {}}, {"name": "Go", "Camera": {}, "size": 1, "Button": {}}])");
    GameScenes().LoadNow("One");
    EXPECT_TRUE(driver.CanPress("Go"));

    FindObject("Input")->Destroy();
    Step();
    EXPECT_FALSE(driver.CanPress("Go"));

    GameScenes().LoadNow("One");
    EXPECT_TRUE(driver.CanPress("Go"));
}

} // namespace
} // namespace plum
