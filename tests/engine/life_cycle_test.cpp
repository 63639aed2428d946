#include "engine/data/resources.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"
#include "engine/scene/prefab_pool.h"
#include "engine/tween/tween.h"
#include "support/game_test.h"

namespace plum {
namespace {

struct Diary {
    std::string text;

    static void Note(const std::string& entry) { PerGame<Diary>().text += entry + " "; }

    static std::string Take() { return std::exchange(PerGame<Diary>().text, ""); }
};

/// Records every hook as "name.hook".
class Witness : public Component {
public:
    bool keep = false;
    bool unwanted = false;
    bool throwsOnUpdate = false;

    FIELDS(Witness, keep, unwanted, throwsOnUpdate);

    Routine Watch() {
        co_await NextFrame();
        Note("routine");
        co_await EndOfFrame();
        Note("end");
    }

private:
    void Note(const std::string& hook) { Diary::Note(Owner()->name + "." + hook); }

    void OnCreate() override {
        Note("create");
        if (keep) {
            Owner()->KeepAcrossScenes();
        }
        if (unwanted) {
            Owner()->Destroy();
        }
    }

    void OnShow() override { Note("show"); }

    void OnStart() override { Note("start"); }

    void OnUpdate() override {
        if (throwsOnUpdate) {
            throw std::runtime_error("on purpose");
        }
        Note("update");
    }

    void OnLateUpdate() override { Note("late"); }

    void OnHide() override { Note("hide"); }

    void OnDestroy() override { Note("destroy"); }

    void OnPause(bool paused) override { Note(paused ? "pause" : "resume"); }

    void OnQuit() override { Note("quit"); }
};

REGISTER_COMPONENT(Witness);

class LifeCycle : public GameTest {
protected:
    static Witness* AddWitness(const char* name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent)->AddComponent<Witness>();
    }
};

TEST_F(LifeCycle, AFrameRunsItsPhasesInOrder) {
    Witness* witness = AddWitness("a");
    game->frameBegan.Add(nullptr, [] { Diary::Note("input"); });
    DelayedCall(witness, 0, [] { Diary::Note("tween"); });
    witness->StartRoutine(witness->Watch());
    witness->Owner()->Destroy();
    const Ref<Witness> ref = witness;
    EXPECT_EQ(Diary::Take(), "a.create a.show ");

    Step();
    EXPECT_EQ(Diary::Take(), "input a.start a.update a.routine tween a.late a.end a.hide a.destroy ");
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->IsEnabled(), std::logic_error);
}

TEST_F(LifeCycle, WhatARoutineMakesIsStartedBeforeItIsDrawn) {
    SceneObject::Create("maker")->AddComponent<Witness>()->After(0, [] { AddWitness("new"); });
    Step(2);
    EXPECT_THAT(Diary::Take(), testing::HasSubstr("new.create new.show new.start "));
}

TEST_F(LifeCycle, AnInactiveObjectIsCreatedAndStartedOnlyWhenFirstShown) {
    SceneObject* parent = InstantiateNode(*Json::Parse(R"({"name": "a", "active": false, "Witness": {},
        "children": [{"name": "b", "Witness": {}}, {"name": "c", "active": false, "Witness": {}}]})"));
    Step();
    EXPECT_EQ(Diary::Take(), "");

    parent->SetActive(true);
    parent->SetActive(false);
    Step();
    EXPECT_EQ(Diary::Take(), "a.create a.show b.create b.show a.hide b.hide ");

    parent->SetActive(true);
    Step();
    game->SetPaused(true);
    EXPECT_EQ(Diary::Take(),
              "a.show b.show a.start b.start a.update b.update a.late b.late a.pause b.pause ");
}

TEST_F(LifeCycle, TheOldSceneEndsBeforeTheNewBeginsAndOnlyOldTweensAreKilled) {
    resources::Override("scenes/One",
                        R"([{"name": "kept", "Witness": {"keep": true}}, {"name": "old", "Witness": {}}])");
    resources::Override("scenes/Two", R"([{"name": "new", "Witness": {}}])");
    GameScenes().LoadNow("One");
    const Tween early = TweenScale(FindObject("kept"), 2, 10);
    Tween late;
    GameScenes().loaded.Add(nullptr, [&] { late = TweenScale(FindObject("new"), 2, 10); });

    GameScenes().Load("Two", true);
    Step(5);
    EXPECT_FLOAT_EQ(GameScenes().Progress(), 0.9f);
    EXPECT_EQ(GameScenes().ActiveName(), "One");

    GameScenes().AllowActivation();
    Step();
    EXPECT_THAT(Diary::Take(), testing::EndsWith("old.late old.hide old.destroy new.create new.show "));
    EXPECT_FALSE(early.IsActive());
    EXPECT_TRUE(late.IsActive());

    game->Quit();
    EXPECT_EQ(Diary::Take(), "kept.quit new.quit new.hide new.destroy kept.hide kept.destroy ");
}

TEST_F(LifeCycle, AnErrorEndsOnlyTheCallItIsThrownIn) {
    ExpectError("Witness on bad: on purpose");
    AddWitness("bad")->throwsOnUpdate = true;
    AddWitness("good");
    Step();
    EXPECT_THAT(Diary::Take(), testing::EndsWith("good.update bad.late good.late "));
}

TEST_F(LifeCycle, AHoldStopsAllButOneSubtreeAndTheWallClock) {
    Witness* held = AddWitness("held");
    SceneObject* surface = AddWitness("surface")->Owner();
    const Tween tween = TweenScale(held->Owner(), 2, 0.1f);
    const WallTicks before = GameClock().UniversalNow();
    game->ExemptFromHolds(surface);
    std::optional<GameHold> hold(std::in_place);
    StepSeconds(1);

    EXPECT_THAT(Diary::Take(), testing::Not(testing::HasSubstr("held.start")));
    EXPECT_TRUE(tween.IsActive());
    EXPECT_EQ(GameClock().Time(), 0);
    EXPECT_EQ(GameClock().UniversalNow() - before, kWallTicksPerSecond);

    hold.reset();
    Step();
    EXPECT_THAT(Diary::Take(), testing::StartsWith("held.start "));
}

TEST_F(LifeCycle, WhatOpensWhenAHoldEndsIsStartedBeforeItIsDrawn) {
    std::optional<GameHold> ad(std::in_place);
    Step();
    game->frameBegan.Add(nullptr, [&] {
        ad.reset();
        AddWitness("reward");
    });
    Step();
    EXPECT_EQ(Diary::Take(), "reward.create reward.show reward.start reward.late ");
}

TEST_F(LifeCycle, APooledCopyIsReusedAndTakingItCancelsItsTimer) {
    resources::Override("prefabs/spark", R"({"Witness": {}})");
    PrefabPool* pool = SceneObject::Create("pool")->AddComponent<PrefabPool>();
    pool->Prepare("spark", 1);
    EXPECT_EQ(Diary::Take(), "");

    SceneObject* first = pool->Take("spark");
    pool->RestoreAfter(first, 0.5f);
    first->SetActive(false);
    EXPECT_EQ(pool->Take("spark"), first);

    SceneObject* second = pool->Take("spark");
    pool->RestoreAfter(second, 0.5f);
    StepSeconds(0.5f);
    EXPECT_TRUE(first->IsActive());
    EXPECT_FALSE(second->IsActiveSelf());
}

TEST_F(LifeCycle, ReparentingKeepsThePlaceInTheWorld) {
    SceneObject* parent = SceneObject::Create("parent");
    parent->position = {3, 4, 1};
    parent->scale = Vec2(2);
    parent->rotation = 90;
    parent->size = {10, 10};
    SceneObject* child = SceneObject::Create("child");
    child->position = {1, 1, -1};
    child->anchorMin = child->anchorMax = {1, 0};

    child->SetParent(parent);
    EXPECT_NEAR(glm::distance(child->WorldPosition(), Vec3(1, 1, -1)), 0, 1e-5);
    EXPECT_EQ(child->WorldScale(), Vec2(1));
    EXPECT_EQ(child->WorldRotation(), 0);
}

TEST_F(LifeCycle, ListenersAreCalledFromASnapshotButNeverOnceTheirOwnerIsGone) {
    Event<int> event;
    auto owner = std::make_unique<Object>();
    ListenerList::Id removed = 0;
    event.Add(nullptr, [&](int) {
        event.Remove(removed);
        owner.reset();
    });
    removed = event.Add(nullptr, [](int value) { Diary::Note(std::to_string(value)); });
    event.Add(owner.get(), [](int) { Diary::Note("dead"); });

    event.Raise(1);
    event.Raise(2);
    EXPECT_EQ(Diary::Take(), "1 ");
}

TEST_F(LifeCycle, AnObjectThatDestroysItselfOnCreateNeverStarts) {
    resources::Override("scenes/One", R"([{"name": "copy", "Witness": {"unwanted": true}}])");
    GameScenes().LoadNow("One");
    Step();
    EXPECT_EQ(Diary::Take(), "copy.create copy.show copy.hide copy.destroy ");
}

TEST_F(LifeCycle, APoolCanRestoreTheCopiesAttachedToACopy) {
    resources::Override("prefabs/thing", "{}");
    PrefabPool* blocks = SceneObject::Create("blocks")->AddComponent<PrefabPool>();
    PrefabPool* effects = SceneObject::Create("effects")->AddComponent<PrefabPool>();

    for (const bool restoresAttached : {true, false}) {
        blocks->restoresAttached = restoresAttached;
        SceneObject* block = blocks->Take("thing");
        const SceneObject* glow = effects->Take("thing", block);
        blocks->Restore(block);
        EXPECT_EQ(glow->IsActiveSelf(), !restoresAttached);
        EXPECT_EQ(glow->Parent(), restoresAttached ? effects->Owner() : block);
    }
}

} // namespace
} // namespace plum
