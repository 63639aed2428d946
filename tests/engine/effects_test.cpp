#include "engine/effects/animator.h"
#include "engine/effects/frame_animation.h"
#include "engine/effects/idle_motion.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/shown_sprite.h"
#include "engine/scene/prefab.h"
#include "support/game_test.h"

namespace plum {
namespace {

class Effects : public GameTest {
protected:
    template <class T>
    T* Make(const std::string& node) {
        return InstantiateNode(Json::Parse(node).value())->GetComponent<T>();
    }

    ParticleSystem* MakeParticles(const std::string& fields) {
        return Make<ParticleSystem>(R"({"ParticleSystem": {)" + fields + "}}");
    }
};

TEST_F(Effects, TheParticleCountDoesNotDependOnHowOftenItIsRead) {
    const struct {
        const char* fields;
        float seconds;
        size_t alive;
    } cases[] = {
        {R"("burst": 12)", 0.5f, 12},
        {R"("burst": 12)", 1.1f, 0},
        {R"("burst": 12, "delay": 0.6)", 0.5f, 0},
        {R"("burst": 12, "maxParticles": 5)", 0.5f, 5},
        {R"("rate": 20, "duration": 0.5)", 0.9f, 10},
        {R"("rate": 10, "loop": true)", 30.05f, 10},
        {R"("burst": 3, "duration": 0.4, "loop": true)", 4.1f, 9},
    };

    for (const auto& [fields, seconds, alive] : cases) {
        SCOPED_TRACE(fields);
        ParticleSystem* watched = MakeParticles(fields);
        ParticleSystem* unwatched = MakeParticles(fields);
        for (long frame = std::lround(seconds * kTicksPerSecond); frame > 0; --frame) {
            Step();
            watched->Particles();
        }
        EXPECT_EQ(watched->Particles().size(), alive);
        EXPECT_EQ(unwatched->Particles().size(), alive);
    }
}

TEST_F(Effects, ParticleDurationsAreCorrectWithoutSimulation) {
    ParticleSystem* system =
        MakeParticles(R"("rate": 50, "duration": 1, "lifetime": [0.2, 0.5], "speed": [1, 2])");
    Random untouched = LooksRandom();
    EXPECT_FLOAT_EQ(ParticlesDuration(system->Owner()), 1.5f);

    StepSeconds(1.4f);
    EXPECT_FALSE(system->IsEmitting());
    EXPECT_TRUE(system->IsPlaying());
    StepSeconds(0.2f);
    EXPECT_FALSE(system->IsPlaying());
    EXPECT_EQ(LooksRandom().Next(), untouched.Next());
}

TEST_F(Effects, StoppingLetsParticlesFlyAndHidingClearsThem) {
    ParticleSystem* system = MakeParticles(R"("rate": 10, "loop": true, "lifetime": 5)");
    StepSeconds(1);
    system->Stop();
    StepSeconds(1);
    EXPECT_EQ(system->Particles().size(), 10u);

    system->Owner()->SetActive(false);
    system->Owner()->SetActive(true);
    EXPECT_TRUE(system->Particles().empty());
    EXPECT_TRUE(system->IsEmitting());
}

TEST_F(Effects, CodeCanMoveWorldSpaceParticles) {
    ParticleSystem* system = MakeParticles(R"("burst": 1, "speed": 6, "spread": 0, "worldSpace": true)");
    system->Owner()->rotation = -90;
    system->Particles()[0].position = {0, 10};
    system->Owner()->position.y = -50;
    StepSeconds(0.5f);
    EXPECT_NEAR(glm::distance(system->Particles()[0].position, Vec2(3, 10)), 0, 1e-3f);
    EXPECT_NEAR(system->Particles()[0].remainingLifetime, 0.5f, 1e-3f);
}

TEST_F(Effects, FrameAnimationRunsEitherWayAndSwitchesItselfOff) {
    const struct {
        float rate;
        bool loop;
        const char* shown;
    } cases[] = {
        {30, true, "00112200"}, {30, false, "001122--"}, {-30, false, "221100--"}, {-120, true, "20120120"}};

    for (const auto& [rate, loop, shown] : cases) {
        FrameAnimation* animation = Make<FrameAnimation>(fmt::format(
            R"({{"SpriteRenderer": {{}}, "FrameAnimation":
                 {{"frames": ["ui/coin", "ui/gem", "ui/heart"], "rate": {}, "loop": {}}}}})",
            rate, loop));
        std::string seen;
        for (int frame = 0; frame < 8; ++frame) {
            seen += animation->IsPlaying() ? std::to_string(animation->FrameIndex()) : "-";
            EXPECT_EQ(ShownSprite(animation->Owner()), animation->frames[animation->FrameIndex()]);
            Step();
        }
        EXPECT_EQ(seen, shown);
    }
}

TEST_F(Effects, AnimatorPlaysAClipToItsEndAndGoesOnToTheNext) {
    Animator* animator = Make<Animator>(R"({
        "children": [{"name": "Arm", "Image": {}}],
        "Animator": {"clips": {
            "wave": {"next": "rest", "tracks": [
                {"path": "Arm", "rotation": [[0, 10], [1, 90, "Linear"]], "active": [[0, true], [0.75, false]]}]},
            "rest": {"loop": true, "tracks": [{"scale": [[0, 1], [1, 2, "Linear"]]}]}}}})");
    const SceneObject* arm = animator->Owner()->Child(0);
    std::vector<std::string> finished;
    animator->finished.Add(nullptr, [&](const std::string& clip) { finished.push_back(clip); });

    animator->Play("wave");
    EXPECT_EQ(arm->rotation, 10);
    StepSeconds(0.5f);
    EXPECT_NEAR(arm->rotation, 50, 0.01f);
    EXPECT_FALSE(animator->Play("unknown"));
    EXPECT_TRUE(animator->IsPlaying("wave"));

    animator->speed = 59;
    Step();
    EXPECT_EQ(arm->rotation, 90);
    EXPECT_FALSE(arm->IsActiveSelf());

    animator->speed = 1;
    StepSeconds(2.25f);
    EXPECT_NEAR(animator->Owner()->scale.x, 1.25f, 0.01f);
    EXPECT_THAT(finished, testing::ElementsAre("wave"));
}

TEST_F(Effects, AClipThatNamesAMissingObjectIsReported) {
    ExpectError("\"Leg\"");
    Make<Animator>(
        R"({"Animator": {"autoplay": "a", "clips": {"a": {"tracks": [{"path": "Leg", "alpha": [[1, 0]]}]}}}})");
    Step();
}

TEST_F(Effects, BreatheAddsToTweensAndRestoresThePose) {
    Breathe* breathe =
        Make<Breathe>(R"({"at": [5, 5], "Breathe": {"scale": 0.1, "bob": [0, 3], "phase": 0}})");
    SceneObject* object = breathe->Owner();
    TweenScale(object, 2, 0.2f);
    StepSeconds(0.5f);
    EXPECT_NEAR(object->scale.x, 2.2f, 0.01f);
    EXPECT_NEAR(object->position.y, 8, 0.01f);

    breathe->SetEnabled(false);
    EXPECT_EQ(object->scale, Vec2(2));
    EXPECT_EQ(object->position, Vec3(5, 5, 0));
}

TEST_F(Effects, ParticlesSpawnInsideAPicturesOutline) {
    ParticleSystem* system =
        MakeParticles(R"("burst": 200, "shape": "Picture", "shapeSprite": "ui/heart", "area": 10)");
    Step();

    const Rect area = Rect::Around(Vec2(0), Vec2(10));
    Rect reached;
    ASSERT_EQ(system->Particles().size(), 200u);
    for (const Particle& particle : system->Particles()) {
        EXPECT_TRUE(system->shapeSprite.Covers(area, particle.position));
        reached = {glm::min(reached.min, particle.position), glm::max(reached.max, particle.position)};
    }
    EXPECT_GT(std::min(reached.Size().x, reached.Size().y), 6);
}

} // namespace
} // namespace plum
