#include "engine/base/text.h"
#include "engine/graphics/label.h"
#include "engine/graphics/text/font.h"
#include "engine/graphics/text/rich_text.h"
#include "engine/graphics/text/text_layout.h"
#include "support/game_test.h"

namespace plum {
namespace {

class Labels : public GameTest {
protected:
    Labels() : label(SceneObject::Create("Label")->AddComponent<Label>()) { label->size = 100; }

    /// The text with a bar wherever a new line begins.
    std::string Lines() const {
        std::u32string lines;
        const std::vector<PlacedCharacter>& characters = label->Layout().characters;
        for (size_t index = 0; index < characters.size(); ++index) {
            if (index > 0 && characters[index].pen.y != characters[index - 1].pen.y) {
                lines += U'|';
            }
            lines += characters[index].code;
        }
        return EncodeUtf8(lines);
    }

    Label* label;
};

TEST_F(Labels, LinesBreakOnlyWhereTheLanguageAllows) {
    const std::pair<const char*, const char*> cases[] = {
        {"one two six", "one |two |six"}, {"a\nb", "a |b"},
        {"top-itup", "top-|itup"},        {"ab lo-los!", "ab |lo-los!"},
        {"同じ色のピ", "同じ|色のピ"},    {"好，再来", "好，|再来"},
        {"集めよ。次", "集め|よ。次"},    {"하트 모으기", "하트 |모으기"},
        {"oooooooo", "oooo|oooo"},        {"大ピース", "大|ピース"},
        {"好再“来", "好再|“来"},          {"好好来”吧", "好好|来”吧"},
    };
    label->Owner()->size = {330, 0};
    label->shrink = false;
    for (const auto& [text, lines] : cases) {
        label->SetText(text);
        EXPECT_EQ(Lines(), lines);
    }
}

TEST_F(Labels, CentredLinesAreAboutEquallyLong) {
    label->SetText("one one one one");
    label->Owner()->size = {0.9f * label->PreferredSize().x, 0};
    EXPECT_EQ(Lines(), "one one |one one");

    label->align = TextAlign::Left;
    EXPECT_EQ(Lines(), "one one one |one");
}

TEST_F(Labels, TextShrinksBeforeCuttingAWordAndReportsWhenItDoesNotFit) {
    label->Owner()->size = {400, 300};
    label->SetText("Play");
    EXPECT_EQ(label->Layout().size, 100);

    label->SetText("Einstellungen");
    EXPECT_EQ(label->Layout().lineCount, 1);
    EXPECT_THAT(label->Layout().extent.x, testing::AllOf(testing::Gt(370), testing::Le(401)));
    EXPECT_TRUE(label->Layout().fits);

    label->SetText(std::string(300, 'm'));
    EXPECT_FALSE(label->Layout().fits);
}

TEST_F(Labels, ARectangleOfThePreferredSizeHoldsTheTextUnshrunk) {
    label->SetText("Collect all the plums in time");
    for (const float width : {0.0f, 700.0f}) {
        label->Owner()->size = label->PreferredSize(width);
        EXPECT_EQ(label->Layout().size, 100);
        EXPECT_EQ(label->Layout().lineCount > 1, width > 0);
    }
}

TEST_F(Labels, AKeyFollowsTheLanguageUntilATextIsSet) {
    std::string language = "en";
    Translator& translator = PerGame<Translator>();
    translator.translate = [&](const std::string& key) { return language + ":" + key; };
    label->SetKey("play");
    EXPECT_EQ(Lines(), "en:play");

    language = "fr";
    translator.TextsChanged();
    EXPECT_EQ(Lines(), "fr:play");

    label->SetNumber(5);
    translator.TextsChanged();
    EXPECT_EQ(Lines(), "5");
}

TEST_F(Labels, AMissingFontOrCharacterFallsBack) {
    ExpectError("NoSuchFont");
    label->font = "NoSuchFont";
    label->SetText("aЖử爱あ한");
    for (const PlacedCharacter& character : label->Layout().characters) {
        EXPECT_TRUE(character.typeface->Has(character.code));
    }
}

TEST_F(Labels, JapaneseAndKoreanHaveTheirOwnTypefacesAndKeepTheLatinDigits) {
    FontLibrary& fonts = PerGame<FontLibrary>();
    const Font& standard = fonts.Get("");
    for (const auto& [name, letter] : {std::pair{"MTLmr3m.ttf", U'直'}, {"NanumSquareRoundB.ttf", U'한'}}) {
        EXPECT_NE(fonts.Get(name).TypefaceFor(letter), standard.TypefaceFor(letter)) << name;
        EXPECT_EQ(fonts.Get(name).TypefaceFor(U'…'), fonts.Get(name).TypefaceFor(letter)) << name;
        EXPECT_EQ(fonts.Get(name).TypefaceFor(U'7'), standard.TypefaceFor(U'7')) << name;
    }
}

TEST(RichText, TagsNestAndAnythingElseIsText) {
    const auto text = ParseRichText("a<color=yellow>b<color=#00ff0080>c</color>d</color>e");
    ASSERT_EQ(text.size(), 5u);
    EXPECT_FALSE(text[0].color);
    EXPECT_EQ(text[1].color, Color::Parse("yellow"));
    EXPECT_EQ(text[2].color, Color::Parse("#00ff0080"));
    EXPECT_EQ(text[3].color, text[1].color);
    EXPECT_FALSE(text[4].color);

    for (const char* plain : {"1 < 2 > 0", "<color=nonsense>x", "<color=#ff", "x</color>"}) {
        EXPECT_EQ(WithoutTags(plain), plain);
    }
}

} // namespace
} // namespace plum
