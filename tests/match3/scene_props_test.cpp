/*
 * Checks small scene components: the object pool, effects that end by themselves, and helpers that
 * show, shake, flatten or order objects. Build makes each scene from a line of JSON, with
 * components as keys and children nested inside. Tests that need a pooled prefab replace its
 * resource before the pool first asks for it, then step time and look at the objects' state.
 */
#include "match3/pieces/effects/scene_props.h"

#include "engine/data/resources.h"
#include "engine/graphics/draw_group.h"
#include "engine/scene/prefab.h"
#include "match3/pieces/effects/effect_objects.h"
#include "match3/pieces/object_pool.h"
#include "support/game_test.h"

namespace plum {
namespace {

class ScenePropsTest : public GameTest {
protected:
    static SceneObject* Build(std::string_view node) { return InstantiateNode(*Json::Parse(node)); }
};

TEST_F(ScenePropsTest, PoolHandsOutFreeCopiesBeforeItMakesNewOnes) {
    resources::Override("prefabs/spark", "{}");
    ObjectPool* pool = Build(R"({"ObjectPool": {}})")->GetComponent<ObjectPool>();
    SceneObject* field = SceneObject::Create("Field");

    EXPECT_TRUE(pool->CreatePool("spark", 2));
    // A name that already has a pool is refused, whatever the count, and so is an empty name.
    EXPECT_FALSE(pool->CreatePool("spark", 5));
    EXPECT_FALSE(pool->CreatePool("", 1));

    SceneObject* first = pool->GetObject("spark", field);
    SceneObject* second = pool->GetObject("spark", field);
    EXPECT_NE(first, second);
    pool->Restore(first);
    // Both copies were handed out, so the restored one is the only free copy. Getting the same
    // pointer back shows that the pool reuses it.
    EXPECT_EQ(pool->GetObject("spark", field), first);

    pool->Restore_Obj("spark");
    // Copies taken back must also leave the parent they were given.
    EXPECT_EQ(field->ChildCount(), 0);
}

TEST_F(ScenePropsTest, AnEffectReturnsToThePoolAfterItsTime) {
    resources::Override("prefabs/spark", R"({"EffectRestore": 0.5})");
    ObjectPool* pool = Build(R"({"ObjectPool": {}})")->GetComponent<ObjectPool>();

    const SceneObject* spark = pool->GetObject("spark", nullptr);
    // The effect lasts 0.5 s: it is still there at 0.4 s and gone at 0.6 s.
    StepSeconds(0.4f);
    EXPECT_TRUE(spark->IsActive());
    StepSeconds(0.2f);
    EXPECT_FALSE(spark->IsActive());
}

TEST_F(ScenePropsTest, ObjectControlShowsOneAfterAnotherAndHidesAllAtOnce) {
    SceneObject* row = Build(
        R"({"ObjectControl": ["A", "B", "C"], "children": [{"name": "A"}, {"name": "B"}, {"name": "C"}]})");

    StepSeconds(0.15f);
    EXPECT_TRUE(row->Find("B")->IsActiveSelf());
    EXPECT_FALSE(row->Find("C")->IsActiveSelf());

    // Disabling the component has to cancel the turns still to come as well as hide what is shown.
    // The second of waiting would let C appear if its turn were still pending.
    row->GetComponent<ObjectControl>()->SetEnabled(false);
    StepSeconds(1);
    for (const SceneObject* child : row->Children()) {
        EXPECT_FALSE(child->IsActiveSelf()) << child->name;
    }
}

TEST_F(ScenePropsTest, AShakeEndsWhereItBegan) {
    const SceneObject* object = Build(R"({"at": [10, 20], "Shake": {}})");

    // The first offset is there as soon as the object is built, before any time has passed.
    EXPECT_GE(std::abs(object->position.x - 10), 1);
    StepSeconds(1.3f);
    // The comparison is exact, so the shake has to put the starting position back; adding opposite
    // offsets could leave a rounding error.
    EXPECT_EQ(object->position, Vec3(10, 20, 0));
}

TEST_F(ScenePropsTest, ABeamsEndPointStaysOnItsTargetUntilItsTimeIsUp) {
    resources::Override("prefabs/beam",
                        R"({"RainbowEffect": {"m_Point": "Point"}, "children": [{"name": "Point"}]})");
    ObjectPool* pool = Build(R"({"ObjectPool": {}})")->GetComponent<ObjectPool>();
    SceneObject* beam = pool->GetObject("beam", nullptr);
    SceneObject* target = SceneObject::Create("Target");

    beam->GetComponent<RainbowEffect>()->SetInfo(beam, target, 0.5f);
    // The target moves after SetInfo, so a position copied once at the start would fail. The end
    // point takes the target's x and y and lies 2 lower in z.
    target->position = {3, 4, 0};
    Step(2);
    EXPECT_EQ(beam->Find("Point")->WorldPosition(), Vec3(3, 4, -2));

    // Together with the two steps above, this goes past the beam's 0.5 s.
    StepSeconds(0.5f);
    EXPECT_FALSE(beam->IsActive());
}

TEST_F(ScenePropsTest, TheEdgeFixerFlattensOnlyItsTopList) {
    SceneObject* screen = Build(R"({
        "SpriteAutoFixScreenEdge": {"topObj": [{"fixObject": "Top"}], "leftObj": [{"fixObject": "Left"}]},
        "children": [{"name": "Top", "at": [1, 2, 3]}, {"name": "Left", "at": [1, 2, 3]}]})");

    screen->GetComponent<SpriteAutoFixScreenEdge>()->Execute();

    // Only z changes, from 3 to 0; x and y stay. The object in the left list keeps its depth.
    EXPECT_EQ(screen->Find("Top")->position, Vec3(1, 2, 0));
    EXPECT_EQ(screen->Find("Left")->position, Vec3(1, 2, 3));
}

TEST_F(ScenePropsTest, ParticlesOnAPanelAreDrawnJustAboveIt) {
    const SceneObject* panel = Build(
        R"({"DrawGroup": {"order": 7}, "children": [{"name": "Sparks", "ParticleOnWidgetPanel": {}}]})");
    // Gives the component a frame to set up the draw group that is looked up next.
    Step();

    const auto* group = panel->Find("Sparks")->GetComponent<DrawGroup>();
    ASSERT_TRUE(group);
    // One above the panel's 7, so the particles cover the panel and stay below whatever is ordered
    // higher.
    EXPECT_EQ(group->order, 8);
}

} // namespace
} // namespace plum
