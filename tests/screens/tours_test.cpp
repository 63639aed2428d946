// Runs the tours in every language, and checks the texts of each screen. To see the same screens, run `./test
// --screens`.

#include "core/text/localization.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/label.h"
#include "engine/graphics/text/font.h"
#include "engine/graphics/text/rich_text.h"
#include "engine/graphics/text/text_layout.h"
#include "engine/ui/button.h"
#include "harness/whole_game_test.h"
#include "services/local/ads/ad_surface.h"
#include "tools/driver/script.h"
#include "tools/driver/source_folder.h"
#include "tools/editor/editor_scene.h"
#include "ui/popup/popup_system.h"

#include <map>
#include <set>

namespace plum {
namespace {

// In pixels of a screen that is 1080 wide; on a phone, 15 of them are about a millimetre.
constexpr float kSmallestLetters = 26;
constexpr float kSmallestButton = 96;

const Vec2 kShapes[] = {{1080, 1920}, {1080, 2520}, {1440, 1920}};

/// Dormant: nothing in the live game opens them.
constexpr const char* kDormantPopups[] = {"PopupGameLose",    "PopupGetMoreGems", "PopupLiteTutorial",
                                          "PopupMission",     "PopupMoreGames",   "PopupPurchaseBooster",
                                          "PopupSelectJewel", "PopupStartUp",     "MissionPop"};

std::string TourFolder() {
    return SourceFolder() + "tests/screens/tours";
}

std::vector<std::string> TourNames() {
    std::vector<std::string> names;
    for (const std::string& file : files::List(TourFolder())) {
        if (file.ends_with(".txt")) {
            names.push_back(file.substr(0, file.rfind('.')));
        }
    }
    return names;
}

/// The characters of a text that no font has.
std::string MissingGlyphs(std::string_view text) {
    const Font& font = PerGame<FontLibrary>().Get(PerGame<Translator>().font);
    std::u32string missing;
    for (const RichCharacter& character : ParseRichText(text)) {
        if (character.code > U' ' && !font.TypefaceFor(character.code)->Has(character.code)) {
            missing += character.code;
        }
    }
    return EncodeUtf8(missing);
}

float PixelsPerUnitOf(const SceneObject* object) {
    return std::abs(object->WorldScale().y) * Camera::For(object)->PixelsPerUnit();
}

/// The bounds of the label's letters, which are smaller than its rectangle.
Rect InkOnScreen(const Label& label) {
    const SceneObject* object = label.Owner();
    const TextLayout& layout = label.Layout();
    const float left = std::ranges::min(layout.characters, {}, [](auto& each) { return each.pen.x; }).pen.x;
    const Vec2 corner = object->LocalRect().min + Vec2(left, layout.characters.back().pen.y);
    const Rect world = object->LocalToWorld().BoundsOf({corner, corner + layout.extent});
    return {Camera::For(object)->WorldToScreen(world.min), Camera::For(object)->WorldToScreen(world.max)};
}

bool LeavesTheScreen(const Rect& rect) {
    const Vec2 screen = Game::Current().ScreenSize();
    return rect.min.x < 0 || rect.min.y < 0 || rect.max.x > screen.x || rect.max.y > screen.y;
}

/// What lies behind a popup may be covered; the popup itself may not.
bool IsUnderAnAd(const Label& label, const std::vector<Rect>& ads) {
    const PopupBase* popup = PopupSystem::Instance().TopPopup();
    const Rect ink = InkOnScreen(label);
    return (!popup || label.Owner()->IsInside(popup->Owner())) &&
           std::ranges::any_of(ads, [&](const Rect& ad) { return !ad.Intersection(ink).IsEmpty(); });
}

/// The widget's faults, each with its details.
std::map<std::string, std::string> FaultsOf(const Driver::Widget& widget, const std::vector<Rect>& ads) {
    std::map<std::string, std::string> faults;
    const auto check = [&](bool isWrong, const char* fault, const std::string& found) {
        if (isWrong) {
            faults[fault] = found;
        }
    };

    // The editor is used with a mouse, and shows the names of files and of their fields.
    const bool isInEditor = widget.object->GetComponentInParent<EditorManager>() != nullptr;

    if (widget.pressable && widget.object->GetComponent<Button>() && !isInEditor) {
        const Vec2 size = widget.screenRect.Size();
        check(std::min(size.x, size.y) < kSmallestButton, "is too small to hit",
              fmt::format("{:.0f} x {:.0f}", size.x, size.y));
    }

    const auto* label = widget.object->GetComponent<Label>();
    if (!label || widget.text.empty()) {
        return faults;
    }

    const std::string text = label->PlainText();
    const float size = label->Layout().size * PixelsPerUnitOf(widget.object);
    const bool lacksText = label->Key().empty() ? text.find('_') != text.npos && !isInEditor
                                                : !CustomLocalization::Get(label->Key()).has_value();
    check(!label->Layout().fits, "does not fit", text);
    check(label->Layout().cutsPhrases, "breaks inside a phrase", text);
    check(LeavesTheScreen(InkOnScreen(*label)), "leaves the screen", text);
    check(IsUnderAnAd(*label, ads), "lies under an ad", text);
    check(size < kSmallestLetters, "is too small to read", fmt::format("{} at {:.0f}", text, size));
    check(!MissingGlyphs(text).empty(), "has letters that no font has", text);
    check(lacksText || text.find('{') != text.npos, "shows a key or a placeholder", text);
    return faults;
}

class Tours : public WholeGameTest {
protected:
    Tours() {
        TurnAdsOn();
        ChangeServices(files::Read(TourFolder() + "/services.json").value());
        options.startTime = ParseWallTime("2027-03-05T10:00:00");
        options.seed = 3;
    }

    /// Runs a tour as a new player in a new game. `look` gets the name of each screen.
    void Walk(const std::string& tour, LanguageType language,
              const std::function<void(std::string_view)>& look) {
        if (tour == "older") {
            ExpectError("Popup_Manager has started");
        }

        game.reset();
        options.dataFolder += "+";
        game = std::make_unique<Game>(options);
        StartGame();
        driver.Until("Play", 30);
        CustomLocalization::SetLanguage(language);

        const std::string script = files::Read(fmt::format("{}/{}.txt", TourFolder(), tour)).value();
        for (const std::string_view line : Split(script, '\n')) {
            if (line.starts_with("shot ")) {
                look(line.substr(line.find(' ') + 1));
            } else {
                ASSERT_NO_THROW(RunScriptLine(line)) << tour << " in " << EnumName(language) << ": " << line;
            }
        }
    }
};

class Screens : public Tours, public testing::WithParamInterface<std::string> {
protected:
    void Proofread(const std::string& place) {
        std::vector<Driver::Widget> widgets;
        std::vector<Rect> ads;
        for (const Driver::Widget& widget : driver.Tree()) {
            if (widget.object->GetComponent<AdPanel>()) {
                ads.push_back(widget.screenRect);
            } else if (!widget.object->GetComponentInParent<AdPanel>()) {
                widgets.push_back(widget);
            }
        }

        for (const Driver::Widget& widget : widgets) {
            for (const auto& [fault, detail] : FaultsOf(widget, ads)) {
                faults[widget.object->Path() + " " + fault] += fmt::format("\n    {}: {}", place, detail);
            }
        }
    }

    /// For each object and kind of fault, the places where it was seen.
    std::map<std::string, std::string> faults;
};

TEST_P(Screens, AreLegibleInEveryLanguage) {
    StartServices();
    const std::vector<LanguageType> languages = CustomLocalization::Languages();
    ASSERT_THAT(languages, testing::SizeIs(12));

    // Text layout is the same on every screen shape, so each language uses only one shape.
    for (size_t index = 0; index < languages.size() && !HasFatalFailure(); ++index) {
        options.screenSize = kShapes[index % std::size(kShapes)];
        Walk(GetParam(), languages[index], [&](std::string_view screen) {
            Proofread(fmt::format("{} in {}", screen, EnumName(languages[index])));
        });
    }
    for (const auto& [fault, places] : faults) {
        ADD_FAILURE() << fault << places;
    }
}

INSTANTIATE_TEST_SUITE_P(Each, Screens, testing::ValuesIn(TourNames()),
                         [](const auto& tour) { return tour.param; });

TEST_F(Tours, ShowEveryPopupThatAPlayerCanReach) {
    std::set<std::string> accountedFor(std::begin(kDormantPopups), std::end(kDormantPopups));
    for (const std::string& tour : TourNames()) {
        Walk(tour, LanguageType::ENGLISH, [&](std::string_view) {
            if (const PopupBase* popup = PopupSystem::Instance().TopPopup()) {
                accountedFor.insert(EnumName(popup->type));
            }
        });
    }

    for (const std::string& popup : resources::List("prefabs/popups")) {
        EXPECT_TRUE(accountedFor.contains(popup)) << popup << " is in no tour";
    }
}

using Texts = WholeGameTest;

const Json& TextTable(std::string_view name) {
    return resources::LoadJson(fmt::format("data/texts/{}", name));
}

// A tour shows only one or two of these texts.
TEST_F(Texts, EveryLinePageAndNameIsLegibleInItsBox) {
    struct Box {
        const char* scene;
        const char* label;
        const char* table;
        float smallestSize;
    };

    const Box boxes[] = {{"HomeDesignScene", "Dialogue/Line", "story", 38},
                         {"HomeDesignScene", "PricePanel/Name", "furniture", 30},
                         {"Threematch", "TalkBox/TalkText", "level_pages", 30},
                         {"Threematch", "TalkBox/TalkText", "booster_pages", 30}};

    for (const Box& box : boxes) {
        NewGame();
        StartInScene(box.scene);
        const SceneObject* object = FindObject(box.label);
        ASSERT_TRUE(object) << box.label;
        Label& label = *object->GetComponent<Label>();

        for (const LanguageType language : CustomLocalization::Languages()) {
            CustomLocalization::SetLanguage(language);
            for (const auto& [key, texts] : TextTable(box.table).Members()) {
                label.SetKey(key);
                EXPECT_GE(label.Layout().size, box.smallestSize) << key << " in " << EnumName(language);
                EXPECT_FALSE(label.Layout().cutsPhrases) << key << " in " << EnumName(language);
            }
        }
    }
}

TEST_F(Texts, TheFontsHaveEveryLetter) {
    StartServices();
    const std::vector<std::string> tables = resources::List("data/texts");
    ASSERT_FALSE(tables.empty());

    for (const LanguageType language : CustomLocalization::Languages()) {
        CustomLocalization::SetLanguage(language);
        for (const std::string& table : tables) {
            for (const auto& [key, texts] : TextTable(table).Members()) {
                EXPECT_EQ(MissingGlyphs(Localize(key)), "") << key << " in " << EnumName(language);
            }
        }
    }
}

} // namespace
} // namespace plum
