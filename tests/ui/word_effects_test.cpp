#include "ui/effects/word_effects.h"

#include "core/text/localization.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "engine/scene/prefab.h"
#include "harness/whole_game_test.h"
#include "ui/effects/letter_row.h"

namespace plum {
namespace {

class WordEffectsTest : public WholeGameTest {
protected:
    /// The seven letters of "Restart", under this component.
    SceneObject* MakeWord(const std::string& component) {
        StartServices();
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

TEST_F(WordEffectsTest, LettersOfABoldFontAreNotThickenedTwice) {
    const auto inkOutline = [this](LanguageType language) {
        StartServices();
        CustomLocalization::SetLanguage(language);
        const SceneObject* row = InstantiateNode(
            *Json::Parse(R"({"name": "Row", "style": "letter_row", "LetterRow": "flow_restart"})"));
        return *row->GetComponent<LetterRow>()
                    ->Letters()
                    .at(0)
                    ->Find("Ink")
                    ->GetComponent<Label>()
                    ->outlineWidth;
    };

    const float latin = inkOutline(LanguageType::ENGLISH);
    for (const LanguageType bold : {LanguageType::KOREAN, LanguageType::CHINESE, LanguageType::JAPANESE}) {
        NewGame();
        EXPECT_LT(inkOutline(bold), latin / 2);
    }
}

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

TEST_F(WordEffectsTest, TheSpaceKeyDropsLevelCompleteRowAfterRow) {
    StartServices();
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
