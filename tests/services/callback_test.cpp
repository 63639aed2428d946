#include "services/callback.h"

#include "engine/game.h"
#include "support/game_test.h"

#include <atomic>
#include <thread>

namespace plum {
namespace {

using testing::ElementsAre;

using CallbackTest = GameTest;

TEST_F(CallbackTest, OnlyTheFirstAnswerCountsAndComesInALaterFrame) {
    std::vector<int> heard;
    const Callback<int> answer = [&](int value) { heard.push_back(value); };
    answer(1);
    answer(2);
    EXPECT_THAT(heard, testing::IsEmpty());

    const GameHold ad;
    Step();
    answer(3);
    Step();
    EXPECT_THAT(heard, ElementsAre(1));
}

TEST_F(CallbackTest, AnAnswerToAnEarlierGameIsIgnored) {
    int heard = 0;
    const Callback<> answer = [&] { ++heard; };
    const ServiceEvent<> news;
    NewGame();
    answer();
    news.Raise();
    Step();
    EXPECT_EQ(heard, 0);
}

/// Run it under a thread sanitizer too: the listeners count their `Ref`s without a lock.
TEST_F(CallbackTest, KitsMayAnswerRaiseAndDropOnThreadsOfTheirOwn) {
    constexpr int kThreads = 4;
    constexpr int kRequests = 500;

    const auto listener = std::make_unique<Object>();
    const std::thread::id gameThread = std::this_thread::get_id();
    int answers = 0;
    int raised = 0;
    int strayed = 0;
    const auto count = [&](int& counter) {
        ++counter;
        strayed += std::this_thread::get_id() != gameThread;
    };

    const auto news = std::make_shared<ServiceEvent<std::string>>();
    news->Add(listener.get(), [&](const std::string&) { count(raised); });

    std::atomic<int> running = kThreads;
    std::vector<std::jthread> kits;
    for (int kit = 0; kit < kThreads; ++kit) {
        std::vector<Callback<std::string>> requests;
        for (int request = 0; request < kRequests; ++request) {
            requests.emplace_back(WhileAlive(listener.get(), [&](const std::string&) { count(answers); }));
        }
        kits.emplace_back([&running, news, requests = std::move(requests)]() mutable {
            for (Callback<std::string>& request : requests) {
                const Callback<std::string> copy = request;
                request("answer");
                copy("once more");
                news->Raise("news");
                request = {};
            }
            --running;
        });
    }

    while (running > 0) {
        // The game copies and drops references to the same listener meanwhile.
        const Ref<Object> reference = listener.get();
        Step();
    }
    kits.clear();
    Step();

    EXPECT_EQ(answers, kThreads * kRequests);
    EXPECT_EQ(raised, kThreads * kRequests);
    EXPECT_EQ(strayed, 0);
}

} // namespace
} // namespace plum
