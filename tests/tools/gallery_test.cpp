#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screenshot.h"
#include "engine/ui/page_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "support/game_test.h"
#include "tools/driver/script.h"

namespace plum {
namespace {

/// The scene that shows all of the engine, played by scripts.
class GalleryTest : public GameTest {
protected:
    GalleryTest() { GameScenes().LoadNow("Gallery"); }

    static void Play(std::string_view script) {
        for (const std::string_view line : Split(script, '\n')) {
            RunScriptLine(line);
        }
    }

    void TurnTo(std::string_view page) {
        game->SetScreenSize({270, 480});
        for (int turns = 0; turns < 10 && driver.TextOf("PageName") != page; ++turns) {
            driver.Press("NextPage");
        }
        Step();
    }

    template <class T>
    static T* Widget(std::string_view name) {
        return FindObject(name)->GetComponent<T>();
    }

    Driver driver;
};

TEST_F(GalleryTest, EveryWidgetRespondsToTouch) {
    const WallTicks start = GameClock().UniversalNow();
    const std::string picture = options.dataFolder + "/gallery.png";
    files::Replace(picture, "");

    Play(R"(until Play
            tap Play
            tap Switch
            tap All time
            tap Volume
            tap Your name
            type Plum Tree
            back
            drag 540 1300 540 1150
            drag 800 1520 300 1520
            wait 1
            pause
            clock 3600
            resume
            tap Acorn
            wait 0.2)");
    Play("shot " + picture);

    EXPECT_EQ(Widget<Slider>("Progress")->Value(), 15);
    EXPECT_TRUE(Widget<Toggle>("Switch")->IsOn());
    EXPECT_FALSE(Widget<Toggle>("Weekly")->IsOn());
    EXPECT_NEAR(Widget<Slider>("Volume")->Value(), 0.5f, 0.01f);
    EXPECT_EQ(Widget<TextField>("Name")->Text(), "Plum Tree");
    EXPECT_LT(Widget<ScrollView>("List")->VerticalPosition(), 0.9f);
    EXPECT_EQ(Widget<PageView>("Pages")->CurrentPage(), 1);
    EXPECT_TRUE(Widget<ParticleSystem>("Burst")->IsPlaying());
    EXPECT_GT(GameClock().UniversalNow() - start, 3600 * kWallTicksPerSecond);
    EXPECT_THAT(files::Read(picture).value_or(""), testing::StartsWith("\x89PNG"));
}

TEST_F(GalleryTest, TheDrawingPageNeedsFewDrawCalls) {
    TurnTo("Drawing");
    CaptureScreen();
    EXPECT_THAT(CurrentDrawStatistics().drawCalls, testing::AllOf(testing::Gt(10), testing::Lt(80)));
}

TEST_F(GalleryTest, EveryTweenMovesItsSample) {
    const auto looks = [] {
        std::map<std::string, std::string> byCard;
        for (const Image* image : FindObject("Tweens")->GetComponentsInChildren<Image>()) {
            const SceneObject* actor = image->Owner();
            if (actor->IsActive() && (actor->name == "Actor" || actor->name == "Dot")) {
                const Label* number = actor->GetComponentInChildren<Label>();
                byCard[actor->Path()] =
                    fmt::format("{} {} {} {} {} {} {} {} {}", actor->position.x, actor->position.y,
                                actor->scale.x, actor->size.x, actor->rotation, image->color.ToHex(),
                                image->brightness, image->fill, number ? number->Text() : "");
            }
        }
        return byCard;
    };
    TurnTo("Tweens");
    const auto before = looks();
    StepSeconds(0.7f);
    const auto after = looks();

    ASSERT_EQ(before.size(), EnumValues<Ease>().size() + 20);
    for (const auto& [card, look] : before) {
        EXPECT_NE(after.at(card), look) << card;
    }
}

TEST_F(GalleryTest, EveryParticleSystemEmitsParticles) {
    TurnTo("Particles");
    Play("wait 1");
    CaptureScreen();

    const auto systems = FindObject("Particles")->GetComponentsInChildren<ParticleSystem>();
    ASSERT_GT(systems.size(), 10u);
    for (ParticleSystem* system : systems) {
        EXPECT_FALSE(system->Particles().empty()) << system->Owner()->Parent()->SiblingIndex();
    }
}

TEST_F(GalleryTest, CamerasShakePanZoomAndDrawIntoPictures) {
    TurnTo("Cameras");
    const Camera* camera = Widget<Camera>("StageCamera");

    Play("tap Shake\nwait 0.1");
    EXPECT_NE(camera->ShakeOffset(), Vec2(0));
    Play("tap Pan\ntap Zoom\nwait 1");
    EXPECT_EQ(camera->ShakeOffset(), Vec2(0));
    EXPECT_NEAR(camera->WorldView().Center().x, 10, 0.1);
    EXPECT_NEAR(camera->HalfExtents().y, 50, 0.1);

    Play("wait 1\ntap Fly");
    EXPECT_LT(glm::distance(driver.MiddleOf(driver.Find("FlyingCoin")), driver.MiddleOf(FindObject("Coin"))),
              1);
    Play("wait 0.95");
    EXPECT_LT(glm::distance(driver.MiddleOf(driver.Find("FlyingCoin")),
                            driver.MiddleOf(FindObject("Counter/Icon"))),
              1);

    Play("tap Blur\ntap Spot");
    CaptureScreen();
    EXPECT_TRUE(Widget<TargetImage>("Monitor")->target->Picture());
    EXPECT_TRUE(Widget<TargetImage>("Blurred")->target->Picture());
    EXPECT_TRUE(Widget<HoleOverlay>("Darkness")->IsOpenAt(FindObject("Monitor")->WorldPosition()));
}

} // namespace
} // namespace plum
