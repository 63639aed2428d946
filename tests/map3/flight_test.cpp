#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "map3/map_test.h"
#include "map3/play/boosters/button_active_object.h"
#include "map3/play/flights/particles_follow_target.h"
#include "map3/play/flights/throw_collect_item.h"
#include "map3/play/flights/thrown_bonus_coin.h"
#include "map3/play/hud/collect_block_by_game_over.h"
#include "map3/play/results/end_bonus.h"

namespace plum {
namespace {

class MapFlightTest : public MapTest {
protected:
    template <class T>
    static T* Build(std::string_view node) {
        return InstantiateNode(*Json::Parse(node))->GetComponent<T>();
    }

    static void ExpectAt(const Component* flyer, Vec2 place, float tolerance) {
        EXPECT_NEAR(flyer->Owner()->position.x, place.x, tolerance);
        EXPECT_NEAR(flyer->Owner()->position.y, place.y, tolerance);
    }
};

TEST_F(MapFlightTest, EachKindOfGoalFlightPassesItsOwnMiddleAndEndsOnTheTarget) {
    struct Case {
        const char* kind;
        Vec2 middle;
        float middleScale;
        float endScale;
        float endRotation;
    };

    // From (0, 0) to (400, 200). The figure's picture is 240 high.
    const Case cases[] = {{"ThrownCollectCandy", {230, 252.5f}, 1.4f, 1, 720},
                          {"ThrownCollectLiteChip", {100, 162.5f}, 1.4f, 1, 0},
                          {"ThrownCollectGinger", {160, 155}, 1.25f, 0.25f, 0},
                          {"ThrownCollectBringdown", {300, 150}, 1, 1, 0}};
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.kind);
        auto* flight = Build<ThrowCollectItem>(fmt::format(
            R"({{"{}": {{}}, "children": [{{"SpriteRenderer": {{"sprite": "ui/coin", "size": 240}}}}]}})",
            expected.kind));
        const SceneObject* piece = flight->Owner();

        flight->SetupAnimation({0, 0, 0}, {400, 200, 0}, 0.7f, 0.2f);
        Step(11);
        ExpectAt(flight, {0, 0}, 0);

        Step(21);
        ExpectAt(flight, expected.middle, 0.1f);
        EXPECT_NEAR(piece->scale.x, expected.middleScale, 0.01f);

        Step(30);
        ExpectAt(flight, {400, 200}, 0.001f);
        EXPECT_NEAR(piece->scale.x, expected.endScale, 0.001f);
        EXPECT_NEAR(piece->rotation, expected.endRotation, 18);
    }
}

TEST_F(MapFlightTest, ABonusCoinArcsForASecondAndPaysTenOnLanding) {
    StartOnFiller("");
    auto* coin = Instantiate<ThrownBonusCoin>(ThrownBonusCoin::kPrefab);
    coin->Owner()->SetActive(true);

    coin->Play({0, 0, 0}, {400, 0, 0});
    Step(30);
    ExpectAt(coin, {250, 75}, 0.1f);
    EXPECT_NEAR(coin->Owner()->scale.x, 1.25f, 0.01f);
    Step(29);
    EXPECT_EQ(Level().Bonus().currentBonusCoin, 0);

    Step(4);
    EXPECT_EQ(Level().Bonus().currentBonusCoin, 10);
    EXPECT_FALSE(coin->Owner()->IsActive());
}

TEST_F(MapFlightTest, AParticleThatFollowsATargetBowsToTheLeftHalfway) {
    auto* stream = Build<ParticlesFollowTarget>(R"({
        "ParticleSystem": {"autoplay": false, "burst": 1, "lifetime": 1},
        "ParticlesFollowTarget": {"targetTransform": "Target", "minBow": 30, "maxBow": 30},
        "children": [{"name": "Target", "at": [200, 0]}]})");

    stream->Play();
    Step(30);
    const std::span<Particle> particles = stream->Owner()->GetComponent<ParticleSystem>()->Particles();
    ASSERT_EQ(particles.size(), 1u);
    EXPECT_NEAR(particles[0].position.x, 100, 4);
    EXPECT_NEAR(particles[0].position.y, 30, 0.5f);
}

TEST_F(MapFlightTest, TheGameOverLineShowsWhatIsMissingOrACheckMark) {
    auto* line = Build<CollectBlockByGameOver>(R"({
        "CollectBlockByGameOver": {"ImageTarget": "Icon", "ObjCheck": "Check", "TextTargetCount": "Count"},
        "children": [{"name": "Icon", "Image": {}}, {"name": "Check"}, {"name": "Count", "Label": {}}]})");

    line->SetData(CollectBlockType::NormalRed, 2, 5, Sprite("ui/coin"));
    EXPECT_EQ(line->TextTargetCount->Text(), "<color=#ff0000ff>2 </color>/5");
    EXPECT_FALSE(line->ObjCheck->IsActive());

    line->UpdateTargetCount(0, 0);
    EXPECT_TRUE(line->ObjCheck->IsActive());
    EXPECT_FALSE(line->TextTargetCount->Owner()->IsActive());
    EXPECT_FLOAT_EQ(line->ImageTarget->Owner()->scale.x, 1.3f);
}

TEST_F(MapFlightTest, AButtonWithTwoLooksShowsTheOneOfItsState) {
    auto* button = Build<ButtonActiveObject>(R"({
        "ButtonActiveObject": {"ObjNormalState": "On", "ObjDisabledState": "Off"},
        "children": [{"name": "On"}, {"name": "Off"}]})");

    for (const bool interactable : {true, false, true}) {
        button->SetInteractable(interactable);
        Step();
        EXPECT_EQ(button->ObjNormalState->IsActive(), interactable);
        EXPECT_EQ(button->ObjDisabledState->IsActive(), !interactable);
    }
}

} // namespace
} // namespace plum
