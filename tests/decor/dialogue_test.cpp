#include "decor/dialogue/dialogue_controller.h"
#include "decor/home_test.h"
#include "engine/graphics/label.h"

namespace plum {

namespace {

class Dialogues : public HomeTest {
protected:
    Dialogues() {
        StartHome();
        driver.Until("Hud/Play");
        controller = FindComponent<DialogueController>();
        controller->FinishEvent.Add(nullptr, [this] { ++finished; });
        line = FindObject("Dialogue/Line")->GetComponent<Label>();
    }

    void TapAndWait(float seconds = 0.25f) {
        driver.Tap(Vec2(540, 1000));
        StepSeconds(seconds);
    }

    const std::vector<Dialogue> lines{{"room1_start_2", DialogueSide::Right}, {"room1_start_3"}, {"unknown"}};
    DialogueController* controller = nullptr;
    Label* line = nullptr;
    int finished = 0;
};

TEST_F(Dialogues, ATapCompletesTheLineAndTheNextAdvances) {
    controller->ShowDialogues(lines, 0);
    StepSeconds(1);
    EXPECT_THAT(line->visibleCharacters, testing::AllOf(testing::Gt(0), testing::Lt(line->CharacterCount())));
    EXPECT_THAT(line->Text(), testing::HasSubstr(">Lord Marmalade</color>"));
    EXPECT_TRUE(driver.IsVisible("Cat/Portrait"));
    EXPECT_FALSE(driver.CanPress("Hud/Play"));

    TapAndWait(0.05f);
    TapAndWait();
    EXPECT_EQ(line->visibleCharacters, -1);
    EXPECT_THAT(line->PlainText(), testing::StartsWith("You are late"));

    TapAndWait(0.6f);
    EXPECT_THAT(line->PlainText(), testing::StartsWith("The cat talks"));
    EXPECT_FALSE(driver.IsVisible("Cat/Portrait"));

    TapAndWait();
    TapAndWait(1);
    EXPECT_EQ(line->PlainText(), "_");
    TapAndWait(1);
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(driver.CanPress("Hud/Play"));
}

TEST_F(Dialogues, ImpatientTapsNeitherShowALineEarlyNorFinishTwice) {
    for (int run = 1; run <= 2; ++run) {
        controller->ShowDialogues({lines[0]}, 1.5f);
        for (int tap = 0; tap < 5; ++tap) {
            TapAndWait();
            EXPECT_FALSE(driver.IsVisible("Dialogue/Paper"));
        }

        StepSeconds(1);
        driver.Tap("Dialogue/Skip");
        driver.Tap("Dialogue/Skip");
        TapAndWait(3);
        EXPECT_EQ(finished, run);
    }
}

TEST_F(Dialogues, ANewLineStopsTheTypingOfTheOneBefore) {
    controller->ShowDialogues(lines, 0);
    StepSeconds(0.55f);
    TapAndWait(0.4f);
    EXPECT_THAT(line->PlainText(), testing::StartsWith("The cat talks"));
    EXPECT_EQ(line->visibleCharacters, 0);
}

using DialoguePlaces = HomeTest;

TEST_F(DialoguePlaces, ThePaperLeavesInViewWhatTheLineIsAbout) {
    StartHome(3, 14);
    auto* controller = FindComponent<DialogueController>();
    for (const char* id : {"bed", "telescope", "window", "armchair", "rug"}) {
        const Rect thing = Item(id).WorldBounds();
        controller->ShowDialogues({{"room1_start_2"}}, 0, thing);
        StepSeconds(1);
        const Rect hidden = thing.Intersection(FindObject("Dialogue/Paper")->WorldRect());
        EXPECT_LT(hidden.IsEmpty() ? 0 : hidden.Size().y / thing.Size().y, 0.1f) << id;
        SkipDialogue();
    }
}

} // namespace

} // namespace plum
