/*
 * Stages small scenes from JSON on a tiny screen and judges the renderer by the pixels it gives
 * back. The usual path is that Stage replaces the scene and runs a tick, then ExpectColor captures
 * the screen and compares the pixel at a world position, or ExpectAlike compares two captures. The
 * camera and the staged tree are shared through the fixture, so pointers into a tree are good only
 * until the next Stage. Where background work matters, the tests draw moving frames themselves and
 * poll until a time limit. The frame pacer is tested apart from all this, on made-up times.
 */
#include "engine/base/text.h"
#include "engine/graphics/atlas_set.h"
#include "engine/graphics/atlases.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/draw_rank.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screenshot.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/platform/frame_pacer.h"
#include "engine/platform/stopwatch.h"
#include "engine/scene/prefab.h"
#include "support/game_test.h"

#include <numeric>

namespace plum {
namespace {

constexpr Color kRed{1, 0, 0};
constexpr Color kGreen{0, 1, 0};
constexpr Color kBlue{0, 0, 1};

/// A black screen of 100 x 200 pixels, seen by a camera whose world unit is one pixel.
class Drawing : public GameTest {
protected:
    // The half height of 100 units spans half of the 200 pixels, so world (0, 0) falls on screen
    // (50, 100).
    Drawing() {
        game->SetScreenSize({100, 200});
        camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->halfHeight = 100;
    }

    /// Replaces the objects in the scene.
    void Stage(const std::string& children) {
        if (stage) {
            stage->Destroy();
        }
        stage = InstantiateNode(Json::Parse(R"({"children": [)" + children + "]}").value());
        Step();
    }

    void ExpectColor(Vec2 world, Color expected) {
        const Bitmap picture = CaptureScreen();
        ASSERT_FALSE(picture.pixels.empty());
        const Vec2 screen = camera->WorldToScreen(world);
        // Bitmap rows count from the top but screen y from the bottom: world (0, 0) is screen (50,
        // 100) and so row 200 - 1 - 100 = 99.
        const Pixel pixel = picture.At(screen.x, picture.height - 1 - static_cast<int>(screen.y));
        const Color seen = Color{1.0f * pixel.r, 1.0f * pixel.g, 1.0f * pixel.b, 255} * (1.0f / 255);
        EXPECT_LT(glm::distance(Vec3(seen.r, seen.g, seen.b), Vec3(expected.r, expected.g, expected.b)),
                  0.03f)
            << "at " << world.x << ", " << world.y << ": " << seen.ToHex() << ", not " << expected.ToHex();
    }

    /// Two pictures of the screen may differ in a few pixels along edges.
    static void ExpectAlike(const Bitmap& seen, const Bitmap& expected) {
        int differing = 0;
        int lit = 0;
        for (size_t index = 0; index < expected.pixels.size(); ++index) {
            const Pixel a = seen.pixels.at(index);
            const Pixel b = expected.pixels[index];
            differing += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 60;
            lit += b.r + b.g + b.b > 60;
        }
        // The allowance is a twentieth of the expected picture's lit pixels, rounded down. With
        // fewer than 20 lit pixels it is 0 and the check fails even for equal pictures, so two
        // blank captures can't pass as a match.
        EXPECT_LT(differing, lit / 20);
    }

    Camera* camera = nullptr;
    Ref<SceneObject> stage;
};

TEST_F(Drawing, DrawRankAgreesWithTheDrawingOrder) {
    const std::string red = R"("name": "Red", "size": 20, "Image": {"color": "#ff0000"})";
    const std::string green = R"("name": "Green", "size": 20, "Image": {"color": "#00ff00"})";
    const std::string raisedGreen =
        R"("name": "Green", "size": 20, "Image": {"color": "#00ff00", "order": 1})";
    // In every case green must win; {0} is red, {1} green and {2} green of order 1.
    const std::pair<const char*, const char*> cases[] = {
        {"tree order", "{{{0}}}, {{{1}}}"},
        {"child over parent", R"({{{0}, "children": [{{{1}}}]}})"},
        {"nearer", R"({{{1}, "at": [0, 0, -1]}}, {{{0}}})"},
        {"depth is inherited", R"({{"at": [0, 0, -2], "children": [{{{1}, "at": [0, 0, 1]}}]}}, {{{0}}})"},
        {"order before depth", R"({{{2}}}, {{{0}, "at": [0, 0, -5]}})"},
        {"group ignores depth", R"({{"DrawGroup": 0, "children": [{{{0}, "at": [0, 0, -5]}}, {{{1}}}]}})"},
        {"group's order", R"({{"DrawGroup": 2, "children": [{{{1}}}]}}, {{{0}, "at": [0, 0, -5]}})"},
        {"inner group", R"({{"DrawGroup": 0, "children": [{{{1}, "DrawGroup": 0}}, {{{0}}}]}})"},
        {"later camera",
         R"({{{1}, "layer": "top"}}, {{{0}}}, {{"Camera": {{"order": 1, "layers": ["top"]}}}})"},
    };
    for (const auto& [name, nodes] : cases) {
        SCOPED_TRACE(name);
        // Doubled braces come out as single ones, so {{{0}}} becomes the red node in its own
        // braces. Arguments that a case doesn't mention are ignored.
        Stage(fmt::format(fmt::runtime(nodes), red, green, raisedGreen));
        ExpectColor({0, 0}, kGreen);
        // The rank is compared for the same scene whose pixel was just checked, so DrawRank can't
        // drift from what the renderer draws.
        EXPECT_TRUE(DrawRank::Of(stage->Find("Red")) < DrawRank::Of(stage->Find("Green")));
    }
}

TEST_F(Drawing, ColourEffectsBlendWithTheBackground) {
    // Red of alpha 0x80 over the blue background leaves half of each, (0.5, 0, 0.5). Nested groups
    // of 0.5 leave a quarter of white over blue, (0.25, 0.25, 1). A group of 1.4 looks like no
    // group at all, so its alpha stops at 1; otherwise red would come out near 0.7.
    const std::pair<const char*, Color> cases[] = {
        {R"("Image": {"color": "#ff000080"})", {0.5f, 0, 0.5f}},
        {R"("Image": {"color": "#ff0000", "blend": "Additive"})", {1, 0, 1}},
        {R"("Image": {"color": "#ff0000", "brightness": 0.5})", {0.5f, 0, 0}},
        {R"("Image": {"color": "#404040", "brightness": 2, "flash": "#00ff00"})", {0.25f, 0.5f, 0.25f}},
        {R"("Image": {"sprite": "ui/white", "color": "#ff0000", "grey": true})", {0.3f, 0.3f, 0.3f}},
        {R"("CanvasGroup": 0.5, "children": [{"size": 9, "CanvasGroup": 0.5, "Image": {}}])",
         {0.25f, 0.25f, 1}},
        {R"("CanvasGroup": 1.4, "Image": {"color": "#ff000080"})", {0.5f, 0, 0.5f}},
        {R"("Image": {"enabled": false})", kBlue},
        {R"("layer": "unseen", "Image": {})", kBlue},
    };
    camera->background = kBlue;
    for (const auto& [node, expected] : cases) {
        SCOPED_TRACE(node);
        Stage(fmt::format(R"({{"size": 20, {}}})", node));
        ExpectColor({0, 0}, expected);
    }
}

TEST_F(Drawing, WhatIsClippedAwayIsNeitherSeenNorTouched) {
    // The holder reaches 30 from the middle and its child 45, so the first two hidden points lie
    // on the child yet outside the opening. (27, 27) is within the holder's square but 38 from the
    // centre of a circle of radius 30. Inverting the mask hides the inside instead.
    const struct {
        const char* holder;
        Vec2 shown;
        Vec2 hidden;
    } cases[] = {
        {R"("ClipRect": {})", {25, 25}, {35, 0}},
        {R"("Mask": "ui/circle")", {0, 20}, {27, 27}},
        {R"("Mask": {"sprite": "ui/circle", "inverted": true})", {40, 0}, {0, 20}},
    };

    for (const auto& [holder, shown, hidden] : cases) {
        SCOPED_TRACE(holder);
        Stage(fmt::format(R"({{"size": 60, {}, "children": [{{"name": "In", "size": 90, "Image": {{}}}}]}},
                             {{"at": [0, 80], "size": 10, "Image": {{"color": "#ff0000"}}}})",
                          holder));
        ExpectColor(shown, kWhite);
        ExpectColor(hidden, kBlack);
        ExpectColor({0, 80}, kRed);
        EXPECT_FALSE(IsClippedAway(stage->Find("In"), shown));
        EXPECT_TRUE(IsClippedAway(stage->Find("In"), hidden));
    }
}

TEST_F(Drawing, MasksNest) {
    Stage(R"({"size": 80, "Mask": "ui/circle", "children": [
               {"size": 30, "Mask": {"inverted": true}, "children": [{"size": 100, "Image": {}}]}]})");
    // The origin lies in the inner hole, which reaches 15 from the middle. (25, 0) is outside the
    // hole but within the circle of radius 40. (37, 37) is 52 away, beyond the circle although the
    // image reaches 50 each way.
    ExpectColor({0, 0}, kBlack);
    ExpectColor({25, 0}, kWhite);
    ExpectColor({37, 37}, kBlack);
}

TEST_F(Drawing, PartlyFilledImagesGrowFromTheirSide) {
    // The image spans -40 to 40, so a quarter from the left ends at x = -20, between the two
    // points. Round fills start at the top: 0.125 clockwise covers 45 degrees, which shows (10,
    // 30) at 18 degrees but not (30, 10) at 72. A fill of 0.75 ends at 270 degrees, between (-20,
    // -10) at 243 and (-20, 10) at 297.
    const struct {
        const char* from;
        float fill;
        Vec2 shown;
        Vec2 hidden;
    } cases[] = {
        {"Left", 0.25f, {-25, 0}, {-15, 0}},
        {"Right", 0.25f, {25, 0}, {15, 0}},
        {"Bottom", 0.75f, {0, 15}, {0, 25}},
        {"Top", 0.5f, {0, 5}, {0, -5}},
        {"Clockwise", 0.125f, {10, 30}, {30, 10}},
        {"Clockwise", 0.75f, {-20, -10}, {-20, 10}},
        {"CounterClockwise", 0.25f, {-20, 20}, {20, 20}},
    };

    for (const auto& [from, fill, shown, hidden] : cases) {
        SCOPED_TRACE(from);
        Stage(fmt::format(R"({{"size": 80, "Image": {{"fillFrom": "{}", "fill": {}}}}})", from, fill));
        ExpectColor(shown, kWhite);
        ExpectColor(hidden, kBlack);
    }
}

TEST_F(Drawing, OverlayOpensAHoleOverAnObjectOfAnotherCamera) {
    camera->background = kWhite;
    Stage(R"({"Camera": {"halfHeight": 10, "layers": ["board"]}},
             {"name": "Cell", "layer": "board", "at": [2, 5], "size": 3},
             {"HoleOverlay": {}})");
    HoleOverlay* overlay = stage->GetComponentInChildren<HoleOverlay>();
    overlay->AddHole(HoleShape::Circle, stage->Find("Cell"));

    // The board camera fits 10 units where the main one fits 100, so the cell at (2, 5) appears at
    // (20, 50) and its size of 3 becomes 30.
    EXPECT_EQ(PositionSeenFrom(overlay->Owner(), stage->Find("Cell")), Vec3(20, 50, 0));
    ExpectColor({20, 60}, kWhite);
    // This point is 18 from the hole's centre, beyond the radius of 15 yet within the square
    // around the circle, so a square hole would fail here.
    ExpectColor({33, 63}, {0.4f, 0.4f, 0.4f});
    EXPECT_TRUE(overlay->IsOpenAt({20, 60}));
    EXPECT_FALSE(overlay->IsOpenAt({33, 63}));
}

TEST_F(Drawing, TheShadeIsEvenRoundItsHoles) {
    camera->background = kWhite;
    Stage(R"({"at": [0.3, 0.7], "scale": 1.13, "HoleOverlay": {"color": "#00000080", "holes": [
               {"center": [-20.2, 31.7], "size": [17.3, 17.3]}, {"center": [14.9, -40.6], "size": [20.7, 20.7]},
               {"center": [-44, -88], "size": [12, 12]}]}})");
    const HoleOverlay& overlay = *stage->GetComponentInChildren<HoleOverlay>();

    const Bitmap picture = CaptureScreen();
    // The top right corner is clear of the holes and serves as the reference. Black of alpha 128
    // over white leaves 255 - 128 = 127.
    const Pixel shade = picture.At(99, 0);
    EXPECT_NEAR(shade.r, 127, 1);
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            const Vec2 world = camera->ScreenToWorld(Vec2(x, picture.height - 1 - y) + 0.5f);
            const bool isNearAHole = std::ranges::any_of(overlay.holes, [&](const Hole& hole) {
                // The 2 units beyond the radius excuse pixels on the rim. Farther out, a pixel
                // must equal the reference exactly.
                return glm::distance(overlay.Owner()->WorldToLocal(world), hole.center) < hole.size.x / 2 + 2;
            });
            ASSERT_TRUE(isNearAHole || picture.At(x, y).r == shade.r) << x << ", " << y;
        }
    }
    ExpectColor(overlay.Owner()->LocalToWorld().Point(overlay.holes[1].center), kWhite);
}

TEST_F(Drawing, CaptureKeepsThePictureUpright) {
    Stage(
        R"({"name": "Mark", "at": [0, 60], "size": 40, "Image": {"color": "#ff0000"}}, {"TargetImage": {}})");
    CaptureScreen();
    const auto target = std::make_shared<RenderTarget>(3);
    camera->Capture(target);
    // With the mark switched off after the capture, red can come only from the target. The mark
    // stood above the middle, so red at (0, 60) and black at (0, -60) rule out a flipped picture.
    stage->Find("Mark")->SetActive(false);
    stage->GetComponentInChildren<TargetImage>()->target = target;

    EXPECT_EQ(target->Size(), Vec2(33, 66));
    ExpectColor({0, 60}, kRed);
    ExpectColor({0, -60}, kBlack);
}

TEST_F(Drawing, OnlyScreensBeyondThePhoneShapesGetBars) {
    // Viewports are given as lowest and highest corner. A screen of 500 x 400 keeps 400 * 3 / 4 =
    // 300 pixels of width, from 100 to 400. One of 90 x 250 keeps 90 * 7 / 3 = 210 of height, from
    // 20 to 230.
    const std::pair<Vec2, Rect> cases[] = {
        {{300, 400}, {{0, 0}, {300, 400}}},
        {{90, 210}, {{0, 0}, {90, 210}}},
        {{500, 400}, {{100, 0}, {400, 400}}},
        {{90, 250}, {{0, 20}, {90, 230}}},
    };
    camera->background = kRed;
    for (const auto& [screen, viewport] : cases) {
        game->SetScreenSize(screen);
        EXPECT_EQ(Viewport(), viewport);
        EXPECT_NEAR(glm::distance(camera->WorldToScreen(camera->WorldView().max), viewport.max), 0, 0.01f);
    }
    // On the last screen 100 units span 105 pixels from the middle at 125. So 95 units reach about
    // 225, below the viewport's edge at 230, and 105 units reach about 235, in the bar.
    ExpectColor({0, 95}, kRed);
    ExpectColor({0, 105}, kBlack);

    camera->minHalfWidth = 90;
    EXPECT_NEAR(camera->HalfExtents().y, 210, 0.01f);
}

TEST_F(Drawing, ImagesTakeAMissingWidthOrHeightFromTheirSprite) {
    Stage(
        R"({"Image": "ui/heart"}, {"size": [50, 0], "Image": "ui/heart"}, {"size": 7, "Image": "ui/heart"})");
    const Vec2 heart = Sprite("ui/heart").Size();
    EXPECT_EQ(stage->Child(0)->size, heart);
    EXPECT_FLOAT_EQ(stage->Child(1)->size.y, 50 * heart.y / heart.x);

    for (Image* image : stage->GetComponentsInChildren<Image>()) {
        image->SetSprite("ui/panel");
    }
    // The first node took its size from its sprite, so it follows the new one. The third was given
    // a size of its own and keeps it.
    EXPECT_EQ(stage->Child(0)->size, Sprite("ui/panel").Size());
    EXPECT_EQ(stage->Child(2)->size, Vec2(7));
    EXPECT_EQ(CurrentDrawStatistics().textureMegabytes, 0) << "measures must need no texture";
}

TEST_F(Drawing, AMissingPictureIsReportedAndDrawsNothing) {
    ExpectError("ui/no_such_picture");
    Stage(R"({"size": 20, "Image": "ui/no_such_picture"})");
    ExpectColor({0, 0}, kBlack);
    EXPECT_FALSE(Sprite::Exists("../ui/heart"));
}

TEST_F(Drawing, AtlasesStayWhileTheyAreHeld) {
    const auto megabytesAfterAFrame = [] {
        CaptureScreen();
        return CurrentDrawStatistics().textureMegabytes;
    };
    Stage(R"({"AtlasSet": ["ui"]})");
    EXPECT_GT(megabytesAfterAFrame(), 1);
    Stage(R"({"AtlasSet": ["ui"]})");
    EXPECT_GT(megabytesAfterAFrame(), 1);
    Stage("");
    EXPECT_EQ(megabytesAfterAFrame(), 0);
}

TEST_F(Drawing, WhatMayComeLateIsDecodedByOtherThreads) {
    Renderer& renderer = PerGame<Renderer>();
    const Atlases& atlases = PerGame<Atlases>();
    renderer.RequireDevice();
    Texture screen(*renderer.OpenDevice(), 100, 200, Texture::Use::Target);
    const auto drawAFrame = [&] { renderer.DrawFrame(&screen, FrameKind::Moving); };

    Stage(R"({"AtlasSet": {"atlases": ["home"], "late": true}})");
    drawAFrame();
    EXPECT_THAT(atlases.LoadedPages(), testing::IsEmpty());
    const double start = StopwatchSeconds();
    // Decoding runs on other threads at its own speed, so frames are drawn until the pages held
    // are the pages loaded. The limit of 30 seconds ends a wait that would otherwise hang, and the
    // check after the loop reports it.
    while (atlases.LoadedPages() != atlases.HeldPages() && StopwatchSeconds() < start + 30) {
        drawAFrame();
    }
    EXPECT_EQ(atlases.LoadedPages(), atlases.HeldPages());

    // One picture holds only its own page, and what nobody holds is loaded when it is drawn.
    Stage(R"({"AtlasSet": ["shop/pig"]}, {"size": 20, "Image": "home/free_gifts"})");
    EXPECT_THAT(atlases.HeldPages(), testing::SizeIs(1));
    drawAFrame();
    EXPECT_THAT(atlases.LoadedPages(), testing::Contains("art/home_0.png"));
}

TEST_F(Drawing, GlyphsDoNotPileUpAndAFullCacheStillDrawsRight) {
    constexpr float kOnePageAndASpare = 20;
    constexpr char32_t kFirstIdeograph = U'一';
    constexpr int kAtOnce = 4;

    Stage(R"({"name": "Flood", "at": [5000, 0], "Label": {"size": 170, "outline": "#000000"}},
             {"Label": {"text": "■", "size": 170, "color": "#00ff00"}})");
    for (int round = 0; round < 40; ++round) {
        std::u32string text(kAtOnce, 0);
        // Rounds take consecutive characters without repeats: round 0 uses offsets 0 to 3, round 1
        // offsets 4 to 7. After 40 rounds the label has asked for 160 different characters.
        std::iota(text.begin(), text.end(), kFirstIdeograph + round * kAtOnce);
        stage->Find("Flood")->GetComponent<Label>()->SetText(EncodeUtf8(text));

        ExpectColor({0, 0}, kGreen);
        EXPECT_LE(CurrentDrawStatistics().textureMegabytes, kOnePageAndASpare);
    }
}

TEST_F(Drawing, InMovingFramesANewTextComesLateAndAChangedOneNeverBlinks) {
    Renderer& renderer = PerGame<Renderer>();
    Device& device = *renderer.RequireDevice();
    Texture screen(device, 100, 200, Texture::Use::Target);
    const auto litInNextFrame = [&] {
        Step();
        renderer.DrawFrame(&screen, FrameKind::Moving);
        return std::ranges::count_if(device.Read({0, 0, 100, 200}).pixels, &Pixel::r);
    };
    const auto litAfterChangeFrom = [&](auto before) {
        auto lit = litInNextFrame();
        EXPECT_EQ(lit, before) << "the glyphs must be left to the other thread";
        // Stops at the first count that differs. Were the old text to vanish before the new one is
        // ready, 0 would be returned and the later comparison with thin would fail.
        for (const double end = StopwatchSeconds() + 20; lit == before && StopwatchSeconds() < end;) {
            lit = litInNextFrame();
        }
        return lit;
    };

    Stage(R"({"Label": {"text": "il", "size": 30}})");
    const auto thin = litAfterChangeFrom(0);
    EXPECT_GT(thin, 0);

    stage->GetComponentInChildren<Label>()->SetText("WM");
    const auto wide = litAfterChangeFrom(thin);
    EXPECT_GT(wide, thin);
    EXPECT_EQ(wide, std::ranges::count_if(CaptureScreen().pixels, &Pixel::r));
}

TEST_F(Drawing, OnlyAnOpaquePictureHidesWhatLiesBehindIt) {
    // A red picture fills the screen behind these. In all but the first look red must still
    // contribute at the middle, so it mustn't be skipped as hidden. A fill of 0.3, for instance,
    // stops short of the middle.
    const std::pair<const char*, Color> looks[] = {
        {R"("Image": {"sprite": "ui/white", "color": "#0000ff"})", kBlue},
        {R"("Image": {"sprite": "ui/white", "color": "#0000ff80"})", {0.5f, 0, 0.5f}},
        {R"("Image": {"sprite": "ui/white", "color": "#0000ff", "blend": "Additive"})", {1, 0, 1}},
        {R"("Image": {"color": "#0000ff"}, "CanvasGroup": {"alpha": 0.5})", {0.5f, 0, 0.5f}},
        {R"("Image": {"color": "#0000ff", "fill": 0.3})", kRed}};
    for (const auto& [look, expected] : looks) {
        SCOPED_TRACE(look);
        Stage(fmt::format(R"({{"size": 300, "Image": {{"color": "#ff0000"}}}}, {{"size": 90, {}}})", look));
        ExpectColor({0, 0}, expected);
    }
}

TEST_F(Drawing, ClippedSpritesShareOneDrawCallAndLabelsAnother) {
    Stage(R"({"size": 9, "ClipRect": {}, "SpriteRenderer": {"sprite": "ui/white", "size": 20}},
             {"SpriteRenderer": {"sprite": "ui/white", "size": 20, "blend": "Additive", "brightness": 2}},
             {"Label": {"text": "One", "size": 20, "outline": "#000000"}}, {"Label": "二"})");
    CaptureScreen();
    EXPECT_EQ(CurrentDrawStatistics().drawCalls, 2);
}

TEST_F(Drawing, LettersAreTypedInTheirFinalPlaces) {
    Stage(R"({"Label": {"text": "<color=#ff0000>H</color>\nH", "size": 80, "color": "#00ff00"}})");
    const Vec2 upperBar(0, 51);
    const Vec2 lowerBar(0, -49);
    ExpectColor(upperBar, kRed);
    ExpectColor(lowerBar, kGreen);

    // Laid out anew with one letter, the text would be a single line and the red H would move
    // towards the middle. It has to stay in the upper place while the second letter is missing.
    // The colour tag doesn't count as characters.
    stage->GetComponentInChildren<Label>()->visibleCharacters = 1;
    ExpectColor(upperBar, kRed);
    ExpectColor(lowerBar, kBlack);
}

TEST_F(Drawing, PicturesAreFittedCoveredAndFlipped) {
    // Each pair reaches one look by two routes. A coin fitted into 80 x 160 is 80 wide, and
    // covering 40 x 90 takes a coin of 90 with its sides clipped. The flipped heart stands on its
    // pivot, from 0 to 80, so its twin is mirrored about y = 40.
    const std::pair<const char*, const char*> sameLooks[] = {
        {R"({"size": [80, 160], "Image": {"sprite": "ui/coin", "keepAspect": true}})",
         R"({"size": 80, "Image": "ui/coin"})"},
        {R"({"size": [40, 90], "Image": {"sprite": "ui/coin", "cover": true}})",
         R"({"size": [40, 90], "ClipRect": {}, "children": [{"size": 90, "Image": "ui/coin"}]})"},
        {R"({"size": 80, "pivot": "bottom", "Image": {"sprite": "ui/heart", "flipY": true}})",
         R"({"size": 80, "at": [0, 40], "scale": [1, -1], "Image": "ui/heart"})"},
        {R"({"SpriteRenderer": {"sprite": "ui/booster_hammer", "size": 80, "flipX": true}})",
         R"({"size": 80, "Image": {"sprite": "ui/booster_hammer", "flipX": true}})"},
        // A nine-sliced picture has the same corner at every size.
        {R"({"at": [-50, -100], "pivot": "bottom-left", "size": [600, 700], "Image": "ui/panel"})",
         R"({"at": [-50, -100], "pivot": "bottom-left", "size": [3000, 4000], "Image": "ui/panel"})"},
    };

    for (const auto& [one, other] : sameLooks) {
        SCOPED_TRACE(one);
        Stage(one);
        const Bitmap first = CaptureScreen();
        Stage(other);
        ExpectAlike(first, CaptureScreen());
    }
}

TEST_F(Drawing, MeshesShowTheirPictureUprightAndBandsRepeatIt) {
    Stage(R"({"size": [90, 30], "Image": {"sprite": "ui/heart_small", "tiled": true}})");
    Image* tiles = stage->GetComponentInChildren<Image>();
    tiles->borderScale = 30 / tiles->sprite.Size().x;
    const Bitmap threeHearts = CaptureScreen();
    Stage(R"({"size": 90, "Image": "ui/heart_small"})");
    const Bitmap oneHeart = CaptureScreen();

    Stage(R"({"MeshRenderer": "ui/heart_small"})");
    MeshRenderer* mesh = stage->GetComponentInChildren<MeshRenderer>();
    // The middle point is off centre, 50 units along a path of 90, so the three hearts come out
    // even only if the picture repeats by length and not by segment.
    mesh->AddBand(std::array{Vec2(-45, 0), Vec2(5, 0), Vec2(45, 0)}, 30, 30);
    ExpectAlike(CaptureScreen(), threeHearts);
    mesh->SetGrid(Rect::Around(Vec2(0), Vec2(90)), 3, 4);
    ExpectAlike(CaptureScreen(), oneHeart);
}

TEST_F(Drawing, AWipeBringsTheNewPictureFromBelow) {
    Stage(R"({"SpriteRenderer": {"sprite": "ui/white", "size": 80}})");
    SpriteRenderer* picture = stage->GetComponentInChildren<SpriteRenderer>();
    picture->wipe = 0.5f;
    ExpectColor({0, -20}, kWhite);
    ExpectColor({0, 20}, kBlack);

    // The sprite shown so far becomes the old picture and an empty one the new. The lower half,
    // already wiped, turns black while the upper half still shows the old.
    picture->wipeFrom = std::exchange(picture->sprite, Sprite());
    ExpectColor({0, -20}, kBlack);
    ExpectColor({0, 20}, kWhite);
}

TEST_F(Drawing, ATrailFollowsItsObjectsRecentPath) {
    Stage(
        R"({"at": [0, -80], "Trail": {"sprite": "ui/white", "seconds": 0.5, "startWidth": 20, "endWidth": 20, "endColor": "white"}})");
    // The object covers 160 units in one second, so half a second of trail spans the last 80, from
    // y = 0 to 80. At (15, 40) the point is outside the half width of 10, and y = -20 was passed
    // too long ago.
    TweenMoveY(stage->Child(0), 80, 1).SetEase(Ease::Linear);
    StepSeconds(1);

    ExpectColor({5, 40}, kWhite);
    ExpectColor({15, 40}, kBlack);
    ExpectColor({0, -20}, kBlack);
}

TEST_F(Drawing, ABlurredCaptureMixesNeighbours) {
    Stage(R"({"name": "Half", "at": [0, 50], "size": 100, "Image": {}}, {"TargetImage": {}})");
    CaptureScreen();
    const auto target = std::make_shared<RenderTarget>(1, 3);
    camera->Capture(target);
    stage->Find("Half")->SetActive(false);
    stage->GetComponentInChildren<TargetImage>()->target = target;

    ExpectColor({0, 60}, kWhite);
    const Bitmap picture = CaptureScreen();
    // The edge lies between rows 99 and 100. Rows 97 and 102 are each the third from it, so grey
    // in both shows that the blur reaches into the white and the black side.
    for (const int row : {97, 102}) {
        EXPECT_THAT(picture.At(50, row).r, testing::AllOf(testing::Gt(30), testing::Lt(225))) << row;
    }
}

TEST_F(Drawing, AShakeMovesThePictureButNotTheTouches) {
    Stage(R"({"size": 6, "Image": {}})");
    camera->Shake(30, 1);
    Step();
    const Vec2 offset = camera->ShakeOffset();

    ExpectColor({0, 0}, kBlack);
    // WorldToScreen leaves the shake out, so ExpectColor looks at fixed pixels and finds the image
    // moved by the opposite of the camera's offset.
    ExpectColor(-offset, kWhite);
    EXPECT_EQ(camera->WorldToScreen({0, 0}), Vec2(50, 100));
}

TEST(FramePacer, KeepsTheGamesSpeedButDropsAStall) {
    FramePacer pacer(0);
    int ticks = 0;
    for (int frame = 0; frame < 25; ++frame) {
        ticks += pacer.TakeDueTicks(frame / 25.0);
    }
    // The frames run from 0 to 0.96 seconds. At 60 ticks a second, with the first due at 0, that
    // makes ticks 0 to 57. The next is due at 0.967, so 0.961 brings none.
    EXPECT_EQ(ticks, 58);
    EXPECT_EQ(pacer.TakeDueTicks(0.961), 0);
    EXPECT_EQ(pacer.TakeDueTicks(30), FramePacer::kMostTicksAFrame);
    // The time beyond the cap was dropped. Were it still owed, this call would return the cap
    // again instead of the one tick that 0.02 seconds bring.
    EXPECT_EQ(pacer.TakeDueTicks(30.02), 1);
}

} // namespace
} // namespace plum
