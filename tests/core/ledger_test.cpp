/*
 * Runs deals through Trade and records the order of their side effects. The fixture listens to the
 * quest event, the save hook and the counter event and appends a word for each to one shared list.
 * Comparing that list with the saved player shows that a deal is complete on disk before the
 * counter hears of it.
 */
#include "core/ledger.h"

#include "core/events.h"
#include "core/hooks.h"
#include "harness/whole_game_test.h"

namespace plum {

// Deriving from Object lets the fixture itself be the owner of its listeners.
class LedgerTest : public WholeGameTest, public Object {
protected:
    void SetUp() override {
        // The 30 gems are set before the listeners are added, so starting up leaves no entries in
        // steps.
        StartServices([](PlayerData& player) { player.gemCount = 30; });
        Hooks().recordSaving.Add(this, [this](PlayerData&) { steps.emplace_back("save"); });
        GlobalEventObserver::Instance().ChangeGemEvent.Add(this,
                                                           [this](int) { steps.emplace_back("quests"); });
        GlobalEvents().RegisterEvent(GlobalEventId::GemChange, this,
                                     [this](const EventArg&) { steps.emplace_back("counter"); });
    }

    std::vector<std::string> steps;
};

TEST_F(LedgerTest, ADealPaysGrantsSavesOnceAndThenUpdatesTheCounter) {
    // A deal inside a deal: its own save must merge with the outer one, so "save" appears once and
    // already includes the 7 tickets.
    const auto grant = [this] {
        Trade({.goods = {{RewardType::freeSpinTicket, 7}}});
        steps.emplace_back("grant");
    };
    // One gem too dear: the deal is refused before it charges, grants or notifies.
    EXPECT_FALSE(Trade({.price = Gems(31), .grant = grant}));
    EXPECT_THAT(steps, testing::IsEmpty());

    EXPECT_TRUE(Trade({.price = Gems(30), .grant = grant}));
    EXPECT_THAT(steps, testing::ElementsAre("quests", "grant", "save", "counter"));
    EXPECT_EQ(SavedPlayer().gemCount, 0);
    EXPECT_EQ(SavedPlayer().spinCount, 7);
}

TEST_F(LedgerTest, AListenerThatThrowsCostsThePlayerNothing) {
    const auto fail = [](const auto&) { throw std::runtime_error("a broken listener"); };
    // The two failing listeners sit on either side of the save, at the quest event and at the
    // counter event. Neither may stop the deal: 30 - 10 + 5 = 25 gems are stored, together with
    // the tickets and noAds.
    GlobalEventObserver::Instance().ChangeGemEvent.Add(this, fail);
    GlobalEvents().RegisterEvent(GlobalEventId::GemChange, this, fail);
    ExpectError("a broken listener");

    EXPECT_TRUE(Trade({.price = Gems(10),
                       .goods = {{RewardType::CurrencyGem, 5}, {RewardType::freeSpinTicket, 7}},
                       .grant = [] { Player().noAds = true; }}));
    EXPECT_EQ(SavedPlayer().gemCount, 25);
    EXPECT_EQ(SavedPlayer().spinCount, 7);
    EXPECT_TRUE(SavedPlayer().noAds);
}

TEST_F(LedgerTest, ADealCanSkipQuestsCountersAndSaving) {
    // A negative amount takes gems away, 30 - 10 = 20. With both switches off, the counter stays
    // quiet too.
    Trade({.goods = {{RewardType::CurrencyGem, -10}}, .countsForQuests = false, .saves = false});
    EXPECT_EQ(Player().gemCount, 20);
    EXPECT_THAT(steps, testing::IsEmpty());
}

} // namespace plum
