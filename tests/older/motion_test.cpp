/*
 * Checks the older animations by playing them in simulated time and reading positions, scales and
 * rotations at chosen moments. An object is built from JSON, given a frame to start, set off by
 * Actor or by its own loop, and then stepped to a point just before or after a change. Several
 * animations share a registry of effects by name or are run by a manager, so some tests build a
 * whole small scene.
 */
#include "engine/effects/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/scene/prefab.h"
#include "engine/ui/canvas.h"
#include "older/motion/animation_manager.h"
#include "older/motion/backgrounds.h"
#include "older/motion/followers.h"
#include "older/motion/hops.h"
#include "older/motion/motion_path.h"
#include "older/motion/sequences.h"
#include "older/motion/tweeners.h"
#include "support/game_test.h"

namespace plum {

/// Notes the numbers that a sequence hands it.
class SequenceListener : public Component {
public:
    // Keeps each number in the order of arrival, so a test can tell a second call from a single
    // one.
    void Hear(CustomEventArg argument) { heard.push_back(argument.arg_int); }

    std::vector<int> heard;

    // Makes the method reachable by its name, because a sequence names its action as text in the
    // JSON.
    HANDLERS(Hear);
};

// Lets the JSON of the last tests add this component by its name, like the engine's own.
REGISTER_COMPONENT(SequenceListener);

namespace {

class OlderMotionTest : public GameTest {
protected:
    // Only creates the nodes. Tests that call this form directly have to step before anything has
    // started.
    static SceneObject* Build(std::string_view node) { return InstantiateNode(Json::Parse(node).value()); }

    /// Also lets it start, and gives its first component of that type.
    template <class T>
    T* Build(std::string_view node) {
        // Searches the children as well, so the wanted component may sit below the root of the
        // node. The node must contain one, as callers use the result unchecked.
        T* built = Build(node)->GetComponentInChildren<T>();
        Step();
        return built;
    }
};

TEST_F(OlderMotionTest, ASpringSquashesOnceForEachCall) {
    SceneObject* object = Build(R"({"Spring": {}})");
    Spring* spring = object->GetComponent<Spring>();

    spring->Actor();
    // Caught near the deepest point of the squash, at nine tenths of the height. A second later
    // the scale must be back at exactly 1, so repeated calls can't shrink the object bit by bit.
    StepSeconds(0.38f);
    EXPECT_NEAR(object->scale.y, 0.9f, 0.01f);
    StepSeconds(1);
    EXPECT_FLOAT_EQ(object->scale.y, 1);
    EXPECT_FALSE(spring->IsPlay());
}

TEST_F(OlderMotionTest, LoopingMotionsRunByThemselves) {
    const SceneObject* rocking = Build(R"({"Rocking": {"IsLoop": true}})");
    const SceneObject* turning = Build(R"({"Reverse": {"IsLoop": true}})");

    // The checks fall at 1, 2.05 and 3.15 seconds. By then the turning object has flipped once and
    // back, while the rocking one is still upright at first and then leans to either side.
    StepSeconds(1);
    EXPECT_EQ(rocking->rotation, 0);
    EXPECT_FLOAT_EQ(turning->scale.x, -1);
    StepSeconds(1.05f);
    EXPECT_NEAR(rocking->rotation, -10, 0.1f);
    EXPECT_FLOAT_EQ(turning->scale.x, 1);
    StepSeconds(1.1f);
    EXPECT_NEAR(rocking->rotation, 10, 0.1f);
}

TEST_F(OlderMotionTest, AnEffectActorBorrowsTheRegisteredAnimation) {
    SceneObject* shared = Build(R"({"Spring": {}})");
    // Registered under its name before the borrowers start, so that "pop" can be found and "bang"
    // can't.
    EffectActors()["pop"] = shared->GetComponent<Spring>();
    auto* known = Build(R"({"EffectActpr": "pop"})")->GetComponent<EffectActpr>();
    auto* unknown = Build(R"({"EffectActpr": "bang"})")->GetComponent<EffectActpr>();
    Step();

    known->Actor();
    unknown->Actor();
    EXPECT_TRUE(known->IsPlay());
    // Borrowing moves the shared object itself below the borrower, so there is no copy and one
    // owner at a time. An unknown name does nothing and never counts as playing.
    EXPECT_EQ(shared->Parent(), known->Owner());
    EXPECT_FALSE(unknown->IsPlay());
}

TEST_F(OlderMotionTest, AMapRoadIsTravelledAtEvenSpeed) {
    SceneObject* map = SceneObject::Create("Map");
    MotionPath& path = *map->AddComponent<MotionPath>();
    EXPECT_THAT(path.truckPoints, testing::ElementsAre(Vec3(135, 30, 0), Vec3(145, 30, 0)));

    map->position = {0, 100, 0};
    // The points are spaced unevenly, 100 and then 300 apart, to tell progress by points from
    // progress by distance.
    path.controlPoints = {{0, 0, 0}, {100, 0, 0}, {400, 0, 0}};
    // Has to follow the changes to the map and the points, since the lengths are measured here.
    path.Rebuild();

    EXPECT_NEAR(path.length(), 400, 0.1f);
    // Halfway by points is the middle one, at x 100. Halfway by distance, in the next line, is 200
    // of 400, raised by the map's own height of 100.
    EXPECT_NEAR(path.PointOnPath(0.5f).x, 100, 0.1f);
    EXPECT_LT(glm::distance(path.PointOnNormalizedPath(0.5f), Vec3(200, 100, 0)), 1);
    // Turns the index of a point into a share of the distance: point 1 lies at 100 / 400 = 0.25.
    EXPECT_NEAR(path.GetNormalizedUV(1), 0.25f, 0.001f);
    EXPECT_NEAR(path.NormalOnNormalizedPath(0.7f).x, 1, 0.001f);
    // At the end of the road this gives 260, which is 140 short of the path's end at 400.
    EXPECT_NEAR(path.PointOnNormalizedPathTruck(1).x, 260, 0.1f);
}

TEST_F(OlderMotionTest, AMapDecorationShowsForOneRunOfItsTweeners) {
    SceneObject* decoration = SceneObject::Create("Decoration");
    SceneObject* part = SceneObject::Create("Part", decoration);
    const SpriteRenderer* picture = part->AddComponent<SpriteRenderer>();
    Tweener* tweener = part->AddComponent<Tweener>();
    tweener->duration = 0.5f;
    // Running out and back doubles the time, so one run takes 2 * 0.5 = 1 second.
    tweener->pingPong = true;
    MyTweenerActor* actor = decoration->AddComponent<MyTweenerActor>();
    Step();

    actor->Actor();
    StepSeconds(0.5f);
    EXPECT_NEAR(part->scale.x, 1, 0.05f);
    // Now 1.05 seconds in, the actor is still playing; at 1.15 it has stopped, hidden the picture
    // and switched the tweener off.
    StepSeconds(0.55f);
    EXPECT_TRUE(actor->IsPlay());
    StepSeconds(0.1f);
    EXPECT_FALSE(actor->IsPlay() || picture->IsEnabled() || tweener->IsEnabled());
}

TEST_F(OlderMotionTest, AJumpSquashesRisesAndLandsWhereItBegan) {
    Jump* jump = Build<Jump>(R"({"at": [0, 100], "Jump": {}, "Spring": {}})");
    const SceneObject* body = jump->Owner();

    jump->Actor();
    StepSeconds(0.58f);
    // The squash comes first: the body is already flattened but hasn't left the ground.
    EXPECT_EQ(body->position.y, 100);
    EXPECT_LT(body->scale.y, 0.92f);

    StepSeconds(0.6f);
    EXPECT_NEAR(body->position.y, 110, 0.1f);
    StepSeconds(1);
    EXPECT_FALSE(jump->IsPlay());
    EXPECT_NEAR(body->position.y, 100, 0.01f);

    jump->Actor();
    StepSeconds(0.9f);
    // Switched off in the middle of the second jump, the body must return to its starting height
    // at once or it would begin the next jump from the wrong place.
    jump->Owner()->SetActive(false);
    StepSeconds(1);
    EXPECT_EQ(body->position.y, 100);
}

TEST_F(OlderMotionTest, ABounceAskedTwiceDuringItsRandomDelayRunsOnce) {
    Dounce* bounce =
        Build<Dounce>(R"({"Dounce": {"RandomStartDelay": true, "UpMove": 0, "EffectName": "none"}})");

    // Calls made while the first one still waits must not queue up further runs. One run leaves
    // the object at -5, so the height at the end shows whether more than one took place.
    for (int call = 0; call < 20; ++call) {
        bounce->Actor();
    }
    StepSeconds(8);
    EXPECT_NEAR(bounce->Owner()->position.y, -5, 0.01f);
}

TEST_F(OlderMotionTest, ABounceBorrowsTheSharedEffectOfTheNewestScene) {
    constexpr auto kScenery = R"({"AnimationManager": {"EarlyEffectActors": ["Twinkle"]}, "children": [
        {"name": "Twinkle", "style": "older_twinkle"},
        {"Dounce": {"EffectName": "Twinkle", "EffectSize": 2}}]})";
    // The first scene registers its Twinkle and is destroyed, which leaves room for a stale entry
    // under the same name. The second scene's effect has to replace it.
    Build<AnimationManager>(kScenery)->Owner()->Destroy();
    Step();

    Dounce* bounce = Build<Dounce>(kScenery);
    bounce->Actor();
    StepSeconds(2.2f);

    // Ends the test if nothing was borrowed, since the lines below follow the pointer.
    ASSERT_TRUE(bounce->Effect);
    EXPECT_TRUE(bounce->Effect->IsPlay());
    EXPECT_EQ(bounce->Effect->Owner()->Parent(), bounce->Owner());
    EXPECT_EQ(bounce->Effect->Owner()->scale.x, 2);
    EXPECT_FLOAT_EQ(bounce->Effect->Tweeners.at(0)->duration, 1.1f);
}

TEST_F(OlderMotionTest, TheManagerLoopsAtMostOneAnimationOfEachObject) {
    // At 0 nothing may loop, and at 9 exactly one of the tree's two animations must. Which one is
    // left to chance, so the test adds up the flags of both.
    for (const int percent : {0, 9}) {
        // Doubled braces stand for single ones in the finished JSON; only the lone pair after
        // LoopPercent takes the number.
        const Spring* spring = Build<Spring>(fmt::format(
            R"({{"AnimationManager": {{"RandomLoop": true, "LoopPercent": {}, "AnimationObjs": ["Tree"]}},
                "children": [{{"name": "Tree", "Spring": {{}}, "Rocking": {{}}}}]}})",
            percent));
        const Rocking* rocking = spring->Owner()->GetComponent<Rocking>();

        EXPECT_EQ(spring->IsPlay() + rocking->IsPlay(), percent == 0 ? 0 : 1);
        EXPECT_EQ(spring->IsCantLoop + rocking->IsCantLoop, percent == 0 ? 0 : 1);
    }
}

TEST_F(OlderMotionTest, TheManagerPlaysOnlyDecorationsNearTheCamera) {
    auto* manager = Build<AnimationManager>(R"({
        "Camera": {}, "AnimationManager": {"AnimationObjs": ["Near", "Far", "Shared"]}, "children": [
        {"name": "Near", "at": [9, 1.2], "Rocking": {}},
        {"name": "Far", "at": [0, -1.3], "Rocking": {}},
        {"name": "Shared", "style": "older_twinkle"}]})");
    // Near is 9 to the side but only 1.2 up and counts, while Far is straight below by 1.3 and
    // doesn't. So the height decides here, not the full distance.
    EXPECT_THAT(manager->FIndNearObject(), testing::ElementsAre(manager->AnimationObjs[0].Get()));

    manager->OnPlay();
    StepSeconds(0.6f);
    EXPECT_TRUE(manager->AnimationObjs[0]->IsPlay());
}

TEST_F(OlderMotionTest, APathFollowerWrapsRoundOrStopsAtTheEnd) {
    for (const bool loop : {true, false}) {
        // Starts at 0.9 of a path of 100 and travels 30 * 0.5 = 15, which makes 105. A looping
        // follower wraps round to 5; the other stops at 100 and disables itself.
        const auto* follower = Build<FollowMotionPath>(fmt::format(
            R"({{"name": "Path", "MotionPath": [[0, 0], [0, 100]], "children": [{{"FollowMotionPath":
                {{"motionPath": "Path", "startPosition": 0.9, "speed": 30, "loop": {}}}}}]}})",
            loop));
        StepSeconds(0.5f);

        EXPECT_EQ(follower->IsEnabled(), loop);
        EXPECT_NEAR(follower->Owner()->position.y, loop ? 5 : 100, 1);
        // The path leads straight up, so the object is turned by 90 to point along it.
        EXPECT_NEAR(follower->Owner()->rotation, 90, 0.1f);
    }
}

TEST_F(OlderMotionTest, LavaReusesASlotOnlyWhenItsBubbleHasGone) {
    // One blob and one bubble make a single slot, so its next blob can only be this same one.
    const auto* lava = Build<Older::csEffLava>(R"({
        "Older::csEffLava": {"LavaUps": ["Blob"], "LavaBubbles": ["Bubble"], "bubbleScale": 2},
        "children": [{"name": "Blob"}, {"name": "Bubble", "Image": {}}]})");
    const SceneObject* blob = lava->LavaUps[0];
    const SceneObject* bubble = lava->LavaBubbles[0];

    StepSeconds(0.5f);
    // The blob is about halfway through its growth and the bubble hasn't appeared. At 1.4 seconds
    // the roles have changed, and at 1.6 the bubble is gone and the slot starts again.
    EXPECT_NEAR(blob->scale.x, 0.55f, 0.04f);
    EXPECT_FALSE(bubble->IsActive());

    StepSeconds(0.9f);
    EXPECT_FALSE(blob->IsActive());
    EXPECT_GT(bubble->scale.x, 1.9f);

    StepSeconds(0.2f);
    EXPECT_TRUE(blob->IsActive() && !bubble->IsActive());
}

TEST_F(OlderMotionTest, ACloudDriftsItsDistanceOnceAndALotusComesBackWhenShown) {
    const auto* cloud = Build<Older::Cloud>(R"({"style": "older_cloud"})");
    // Equal limits fix the random distance at 9. The side remains random, hence the absolute value
    // below.
    SceneObject* lotus =
        Build<Older::csLotusAnim>(R"({"Older::csLotusAnim": {"minMoveRange": 9, "maxMoveRange": 9}})")
            ->Owner();

    StepSeconds(1);
    EXPECT_NEAR(std::abs(lotus->position.x), 9, 0.1f);
    lotus->SetActive(false);
    lotus->SetActive(true);
    // Showing it again resets the position straight away, without waiting for a frame.
    EXPECT_EQ(lotus->position.x, 0);

    // Long enough for the cloud to finish its drift. It must then rest at the end that belongs to
    // its direction and not set out again.
    Step(3600);
    EXPECT_NEAR(cloud->Owner()->position.x, cloud->dir == 0 ? -400 : 700, 1);
}

TEST_F(OlderMotionTest, ASequenceCallsItsHandlersWithTheirArgumentsOnTime) {
    auto* sequence =
        Build<EnhancedAnimationSequences>(R"json({"SequenceListener": {}, "EnhancedAnimationSequences": [
        {"StartDelay": 0.5, "Action": "Hear", "Argument": {"arg_int": 4}, "Duration": 1}, {"Duration": 2}]})json");
    const std::vector<int>& heard = sequence->Owner()->GetComponent<SequenceListener>()->heard;
    bool ended = false;

    sequence->StartRoutine(sequence->RunAnimation([&] { ended = true; }));
    // The handler is due at 0.5 seconds, the end at 0.5 + 1 + 2 = 3.5. The checks at 0.4, 3.4 and
    // 3.55 seconds lie closely round both.
    StepSeconds(0.4f);
    EXPECT_THAT(heard, testing::IsEmpty());
    StepSeconds(3);
    EXPECT_THAT(heard, testing::ElementsAre(4));
    EXPECT_FALSE(ended);
    StepSeconds(0.15f);
    EXPECT_TRUE(ended);
    EXPECT_EQ(sequence->GetAllDelay(), 3.5f);
}

TEST_F(OlderMotionTest, TheCanvasFitsTheHeightOnlyOnAListedShapeOfScreen) {
    // The test's screen has the shape 9 to 16. It is on the first list, which gives a match of 1
    // for the height, and missing from the second, which leaves 0 for the width.
    EXPECT_EQ(Build<Canvas>(R"({"Canvas": {}, "FitController": [[3, 4], [9, 16]]})")->match, 1);
    EXPECT_EQ(Build<Canvas>(R"({"Canvas": {}, "FitController": [[3, 4]]})")->match, 0);
}

} // namespace

} // namespace plum
