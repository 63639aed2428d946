/*
 * Checks views that several screens use: the icon table, the goal counter, the collect particles
 * and the tutorial overlay. Each test builds its view from a prefab or JSON or takes the shared
 * instance, drives it, and checks what a player would see, such as sprites, texts, sizes and
 * positions. The overlay tests start the game's services before they ask for the view.
 */
#include "engine/data/resources.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "harness/whole_game_test.h"
#include "match3/stage/stage_enums.h"
#include "ui/effects/collect_particles.h"
#include "ui/tutorial/tutorial_overlay.h"
#include "ui/tutorial/tutorial_queue.h"
#include "ui/widgets/goal_views.h"

namespace plum {
namespace {

using SharedViewsTest = WholeGameTest;

TEST_F(SharedViewsTest, TheIconTablePrefersThePlayersSkinAndTheFirstRowWithAnId) {
    // The error is reported while the table loads, so both the expectation and the replaced data
    // have to come before the first use of the table.
    ExpectError("Duplicate collect icon ID: a");
    resources::Override("data/collect_icons", R"({"elements": [{"id": "a", "sprite": "ui/coin"},
        {"id": "a", "sprite": "ui/star"}, {"id": "a_ice", "sprite": "ui/gem"}]})");
    const CollectIconTable& icons = CollectIconTable::Instance();
    EXPECT_EQ(icons.GetSprite("a").Name(), "ui/coin");
    Player().match3Data.jewelPackId = "ice";
    // With the skin ice, the lookup tries a_ice before plain a, so the third row wins over the
    // first.
    EXPECT_EQ(icons.GetSprite("a").Name(), "ui/gem");
    EXPECT_FALSE(icons.GetSprite("b"));
}

TEST_F(SharedViewsTest, AFinishedGoalThatRisesAgainShowsItsCountAtNormalSize) {
    auto* goal =
        InstantiateNode(*Json::Parse(R"({"style": "goal_in_play"})"))->GetComponent<CollectBlockPlayView>();
    goal->SetData(MissionKind::IceCream, 2, Sprite("ui/coin"));
    // The count goes below zero, and the goal still has to show its check mark instead of a
    // negative number.
    goal->UpdateTargetCount(-3);
    EXPECT_TRUE(goal->check->IsActive());
    EXPECT_FALSE(goal->targetCountText->Owner()->IsActive());

    // Only a few frames pass, so an animation from finishing may still be running when the goal
    // rises again. The scale of 1 at the end shows that it leaves nothing behind.
    Step(5);
    goal->SetData(MissionKind::IceCream, 1, 4, Sprite("ui/coin"));
    StepSeconds(1);
    EXPECT_FALSE(goal->check->IsActive());
    EXPECT_TRUE(goal->targetCountText->Owner()->IsActive());
    EXPECT_EQ(goal->targetCountText->Text(), "1/4");
    EXPECT_EQ(goal->targetImage->Owner()->scale, Vec2(1));
}

TEST_F(SharedViewsTest, CollectParticlesEndAtTheirTarget) {
    auto* stream = Instantiate<CollectParticles>("ui/collect_particles");
    stream->targetPosition = {900, -700, 0};
    stream->FaceTarget();
    stream->Play();
    // The extra 0.2 s gives the first particles time to complete the whole way.
    StepSeconds(stream->GetParticleMoveDuration() + 0.2f);

    const auto particles = stream->particleSystem->Particles();
    ASSERT_FALSE(particles.empty());
    // The oldest particle is the one nearest to the end of its path. Its position is local to the
    // stream, so it is turned into world space before the distance is measured.
    const Vec2 oldest = std::ranges::max(particles, {}, &Particle::Age).position;
    EXPECT_LT(glm::distance(stream->Owner()->LocalToWorld().Point(oldest), Vec2(900, -700)), 30);
}

TEST_F(SharedViewsTest, TheOverlayPassesOnOnlyThePressInItsHoleAndOnlyToTheCurrentStep) {
    StartServices();
    Match3::TutorialView& view = Match3::TutorialView::Instance();
    std::vector<int> triggered;
    for (const int step : {1, 2}) {
        // Both steps use the same button. Clearing the first task before the second is queued must
        // also detach it, or the press below would record 1 as well as 2.
        TutorialManager::Instance().ClearTask();
        auto& task = TutorialManager::Queue<PressButtonTask>();
        task.triggerButton = view.triggerButton;
        task.OnTrigger = [&triggered, step] { triggered.push_back(step); };
        Step(5);
    }

    view.Show();
    view.SetHand({300, 900}, "TutorialHandTouch");
    // The hole's own area becomes the area that takes the press, so the two cannot drift apart.
    view.SetTriggerInvisible(view.PlaceCircleMask({300, 900}, 0.25f));
    // This tap is 400 to the right of the hole's centre; the next is only 20 off in each direction
    // and lands inside.
    driver.Tap(Vec2(700, 900));
    EXPECT_TRUE(triggered.empty());
    driver.Tap(Vec2(320, 920));
    EXPECT_THAT(triggered, testing::ElementsAre(2));

    view.Hide(false);
    StepSeconds(0.3f);
    EXPECT_FALSE(view.IsBlocking());
}

TEST_F(SharedViewsTest, TheOverlaysHolesLieOverTheirCellOrWidget) {
    StartServices();
    Match3::TutorialView& view = Match3::TutorialView::Instance();
    view.Show();

    const Rect slot = view.PlaceSlotMask({300, 500});
    const Rect ofColumn = view.PlaceSlotCombinedMask({300, 500}, Vec2(0), 90);
    EXPECT_LT(glm::distance(slot.Center(), Vec2(300, 500)), 0.1f);
    // The combined hole keeps the slot's width and grows in height alone, so it covers a column
    // and not its neighbours.
    EXPECT_NEAR(ofColumn.Size().x, slot.Size().x, 0.1f);
    EXPECT_GT(ofColumn.Size().y, slot.Size().y);

    // The picture gets the same parent as the trigger button, so that it is laid out in the
    // overlay's own space.
    const auto* picture = InstantiateNode(*Json::Parse(R"({"size": [200, 100], "Image": "ui/coin"})"),
                                          view.triggerButton->Owner()->Parent())
                              ->GetComponent<Image>();
    const Vec2 hole = view.PlaceImageMask({300, 500}, picture).Size();
    // Compares proportions, not sizes: 200 by 100 gives 2 at whatever scale the overlay draws.
    EXPECT_NEAR(hole.x / hole.y, 2, 0.01f);
}

} // namespace
} // namespace plum
