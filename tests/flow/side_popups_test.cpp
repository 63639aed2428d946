#include "core/scenes/scene_loader.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "engine/scene/prefab.h"
#include "flow/flow_test.h"
#include "match3/stage/stage_record.h"
#include "older/screens/mission_popup.h"
#include "ui/effects/letter_row.h"
#include "ui/effects/word_effects.h"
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

TEST_F(SidePopupsTest, TheDormantGoalCardShowsFourGoalsAtMostOrAScore) {
    StartWithoutScene();
    ExpectError("5");
    auto* popup = PopupSystem::GetOpenBuilder().SetType(PopupType::PopupMission).Open<class PopupMission>();
    Stage stage;
    for (int goal = 1; goal <= 5; ++goal) {
        stage.missionInfo.push_back({MissionType::OrderN, static_cast<MissionKind>(goal), goal * 10});
    }

    popup->MissioninfoSetting(stage);
    StepSeconds(0.5f);
    EXPECT_EQ(driver.TextOf("Row4/Slot4"), "40");

    stage.missionType = MissionType::Score;
    popup->MissioninfoSetting(stage);
    EXPECT_TRUE(driver.IsVisible("10 Score"));
    EXPECT_FALSE(driver.IsVisible("Row4/Slot4"));
}

class WordEffectsTest : public FlowTest {
protected:
    /// The seven letters of "Restart", under this component.
    SceneObject* MakeWord(const std::string& component) {
        StartWithoutScene();
        SceneObject* word = InstantiateNode(*Json::Parse(fmt::format(
            R"({{{}, "children": [{{"name": "Row", "style": "letter_row", "LetterRow": "flow_restart"}}]}})",
            component)));
        letters = word->GetComponentInChildren<LetterRow>()->Letters();
        for (const SceneObject* letter : letters) {
            rest.emplace_back(letter->position);
        }
        return word;
    }

    Vec2 Offset(int letter) const { return Vec2(letters.at(letter)->position) - rest.at(letter); }

    std::vector<Ref<SceneObject>> letters;
    std::vector<Vec2> rest;
};

TEST_F(WordEffectsTest, TheVictoryLettersRiseInAFan) {
    MakeWord(R"("TextEffectVictory": "Row")")->GetComponent<TextEffectVictory>()->Play();
    EXPECT_EQ(letters[6]->scale.x, 0);
    StepSeconds(1);

    for (const auto& [letter, degrees] : {std::pair{0, 75}, {3, 90}, {6, 105}}) {
        EXPECT_NEAR(AngleOf(Offset(letter)), degrees, 0.1f);
        EXPECT_EQ(letters[letter]->scale.x, 1);
    }
}

TEST_F(WordEffectsTest, LevelCompleteDropsToTheSamePlaceEveryTime) {
    auto* effect =
        MakeWord(R"("TextEffectLevelComplete": {"levelCharacters": "Row", "completeCharacters": "Row"})")
            ->GetComponent<TextEffectLevelComplete>();
    const auto* face = letters[0]->GetComponent<CanvasGroup>();

    for (int play = 0; play < 2; ++play) {
        effect->Play();
        EXPECT_NEAR(Offset(0).y, 2, 0.001f);
        StepSeconds(1);
        EXPECT_NEAR(Offset(0).y, 0, 0.001f);
        EXPECT_EQ(face->alpha, 1);
        StepSeconds(2.2f);
        EXPECT_EQ(face->alpha, 0);
    }
}

TEST_F(WordEffectsTest, TheSpaceKeyRaisesWellDoneFromItsMiddle) {
    MakeWord(R"("WellDoneEffectController": "Row")");
    Step();
    driver.PressKey(Key::Space);
    EXPECT_NEAR(Offset(0).y, -3.12f, 0.001f);
    EXPECT_GT(Offset(3).y, -3);

    StepSeconds(1.5f);
    EXPECT_NEAR(Offset(0).y, 0, 0.001f);
    EXPECT_EQ(letters[0]->GetComponentInChildren<Label>()->brightness, 1);
}

TEST_F(WordEffectsTest, TheSpaceKeyDropsTheDormantBannerRowAfterRow) {
    StartWithoutScene();
    SceneObject* word = InstantiateNode(*Json::Parse(R"({
        "LevelCompleteEffectController": {"levelCharacters": "First", "completeCharacters": "Second"},
        "children": [{"name": "First", "style": "letter_row", "LetterRow": "flow_restart"},
                     {"name": "Second", "style": "letter_row", "LetterRow": "flow_restart"}]})"));
    const SceneObject* first = word->Find("First")->GetComponent<LetterRow>()->Letters().at(0);
    const SceneObject* second = word->Find("Second")->GetComponent<LetterRow>()->Letters().at(0);
    const float restY = second->WorldPosition().y;
    Step();

    driver.PressKey(Key::Space);
    StepSeconds(0.2f);
    EXPECT_GT(first->scale.x, 0.5f);
    EXPECT_EQ(second->scale.x, 0);
    EXPECT_NEAR(second->WorldPosition().y, restY + 1.5f, 0.001f);
    StepSeconds(1);
    EXPECT_NEAR(second->WorldPosition().y, restY, 0.001f);
}

} // namespace
} // namespace plum
