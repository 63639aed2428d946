/*
 * Exercises the two event hubs and the two kinds of singleton. A Listener writes down what reaches
 * it, so the order and number of deliveries can be compared as a list. The cases fix what happens
 * when listeners register, vanish or throw while a notification is running, and which singletons
 * outlive a change of scene.
 */
#include "core/events.h"
#include "core/singleton.h"
#include "engine/data/resources.h"
#include "support/game_test.h"

namespace plum {
namespace {

using testing::ElementsAre;

// Encodes the kind of delivery in one number: the int itself, -1 for an empty argument, and 100
// plus the count for an array. An argument of a type other than int would throw.
struct Listener : Object {
    void Hear(const EventArg& argument) {
        heard.push_back(argument.has_value() ? std::any_cast<int>(argument) : -1);
    }

    void HearAll(const KQEventDispatcher::Arguments& arguments) {
        heard.push_back(100 + static_cast<int>(arguments.size()));
    }

    std::vector<int> heard;
};

class LastingProbe : public FlaggedComponentSingleton<LastingProbe> {};

class PassingProbe : public pandrel::Singleton<PassingProbe> {};

// Registration lets the scene below name the component in its JSON. PassingProbe is created only
// through Instance().
REGISTER_COMPONENT(LastingProbe);

using HubsTest = GameTest;

// Hearing 2, 2, 4 means: 1 came before registration, 2 reached both registrations, 3 had another
// id, 4 reached the one left after a single removal, and 5 came after everything was cleared.
TEST_F(HubsTest, OneRemovalTakesBackOneRegistration) {
    Listener listener;
    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 1);
    GlobalEvents().RegisterEvent(GlobalEventId::CoinChange, &listener, &Listener::Hear);
    GlobalEvents().RegisterEvent(GlobalEventId::CoinChange, &listener, &Listener::Hear);
    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 2);
    GlobalEvents().NotifyEvent(GlobalEventId::GemChange, 3);

    GlobalEvents().RemoveEvent(GlobalEventId::CoinChange, &listener, &Listener::Hear);
    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 4);
    GlobalEvents().ClearEvent();
    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 5);

    EXPECT_THAT(listener.heard, ElementsAre(2, 2, 4));
}

TEST_F(HubsTest, ListenerChangesApplyNextTimeButDestroyedOwnersAreSkipped) {
    constexpr auto kId = GlobalEventId::GemChange;
    Listener removed;
    Listener added;
    auto doomed = std::make_unique<Listener>();

    // Registered first, so it changes the list while the others are still waiting for value 1. The
    // cleared listener still hears 1, the new one starts with 2, and the one whose owner has just
    // been destroyed must not run at all.
    GlobalEvents().RegisterEvent(kId, nullptr, [&](const EventArg&) {
        doomed.reset();
        GlobalEvents().ClearEvent();
        GlobalEvents().RegisterEvent(kId, &added, &Listener::Hear);
    });
    GlobalEvents().RegisterEvent(kId, &removed, &Listener::Hear);
    GlobalEvents().RegisterEvent(kId, doomed.get(), [](const EventArg&) { ADD_FAILURE(); });
    GlobalEvents().NotifyEvent(kId, 1);
    GlobalEvents().NotifyEvent(kId, 2);

    EXPECT_THAT(removed.heard, ElementsAre(1));
    EXPECT_THAT(added.heard, ElementsAre(2));
}

TEST_F(HubsTest, TheServiceHubNotifiesPlainAndArrayListeners) {
    Listener listener;
    KQEventDispatcher::RegisterArray(KQEventId::ClosedAds, &listener, &Listener::HearAll);
    KQEventDispatcher::Register(KQEventId::ClosedAds, &listener, &Listener::Hear);

    KQEventDispatcher::Notify(KQEventId::ClosedAds, 7);
    KQEventDispatcher::NotifyArray(KQEventId::ClosedAds, {});
    // Plain listeners are served before array listeners, although the array one registered first.
    // A single value reaches the array form as one argument, giving 101; an empty array reaches
    // the plain form as an empty argument, giving -1.
    EXPECT_THAT(listener.heard, ElementsAre(7, 101, -1, 100));
}

TEST_F(HubsTest, ASingletonSurvivesScenesAndDestroysItsDuplicates) {
    EXPECT_FALSE(LastingProbe::IsInstanceExisting());
    // A Ref becomes empty when its object is destroyed, which lets the test see below that the
    // scene change ended PassingProbe.
    const Ref<LastingProbe> lasting = &LastingProbe::Instance();
    const Ref<PassingProbe> passing = &PassingProbe::Instance();
    EXPECT_EQ(lasting->Owner()->name, "LastingProbe");

    resources::Override("scenes/WithCopy", R"([{"name": "Copy", "LastingProbe": {}}])");
    GameScenes().LoadNow("WithCopy");
    Step();
    EXPECT_FALSE(FindObject("Copy"));
    EXPECT_FALSE(passing);
    EXPECT_EQ(&LastingProbe::Instance(), lasting);
    EXPECT_TRUE(LastingProbe::IsInstanceExisting());
    // Destroying the duplicate must not mark the singleton as destroyed; that happens only when
    // the real instance goes.
    EXPECT_FALSE(LastingProbe::IsInstanceDestroyed());

    lasting->Owner()->Destroy();
    Step();
    EXPECT_FALSE(LastingProbe::IsInstanceExisting());
    EXPECT_TRUE(LastingProbe::IsInstanceDestroyed());
}

// The exception leaves NotifyEvent at the raiser's call, so listeners registered after the one
// that throws are not reached.
TEST_F(HubsTest, AListenersErrorEndsTheNotificationAndReachesTheRaiser) {
    Listener later;
    GlobalEvents().RegisterEvent(GlobalEventId::GemChange, nullptr,
                                 [](const EventArg&) { throw std::runtime_error("on purpose"); });
    GlobalEvents().RegisterEvent(GlobalEventId::GemChange, &later, &Listener::Hear);

    EXPECT_THROW(GlobalEvents().NotifyEvent(GlobalEventId::GemChange, 1), std::runtime_error);
    EXPECT_THAT(later.heard, ElementsAre());
}

} // namespace
} // namespace plum
