#include "ads/managers/format_managers.h"
#include "ads_test.h"

namespace plum {
namespace {

using testing::ElementsAre;

/// One manager by itself, on the scripted SDK.
class AdLoadingTest : public AdsTest {
protected:
    void SetUp() override {
        StartAtLevel();
        kit = &ScriptedKit::Install();
        manager = SceneObject::Create("Manager")->AddComponent<AppOpenAdManager>(nullptr);
        manager->callbacks.onAdFailToLoad = [this](const std::string&) { ++timesGivenUp; };
    }

    void Init(std::vector<std::string> adUnitIds) {
        manager->Init({{.adUnitIds = std::move(adUnitIds)}}, AdNetwork::ADMOB);
    }

    void Show() {
        manager->Show({.onFailure = [this](AdError error) { errors.push_back(static_cast<int>(error)); }});
    }

    ScriptedKit* kit = nullptr;
    BaseAdManager* manager = nullptr;
    int timesGivenUp = 0;
    std::vector<int> errors;
};

TEST_F(AdLoadingTest, TriesUnitsInOrderTrimmedAndWithoutEmptyOnes) {
    Init({"", " first ", "second", "third"});
    kit->requests.at(0).Fail();
    Step();
    kit->requests.at(1).Fill();
    EXPECT_FALSE(manager->Available()) << "the load went on inside the kit's answer";
    Step();

    EXPECT_TRUE(manager->Available());
    ASSERT_EQ(kit->requests.size(), 2u);
    EXPECT_EQ(kit->requests[0].adUnitId, "first");
    EXPECT_EQ(kit->requests[1].adUnitId, "second");

    Init({"other"});
    EXPECT_TRUE(manager->Available());
    EXPECT_EQ(kit->requests.size(), 2u);
}

TEST_F(AdLoadingTest, GivesUpAfterTenTriesAndIgnoresLoadsMeanwhile) {
    Init({"unit"});
    for (size_t pass = 1; pass <= 10; ++pass) {
        EXPECT_EQ(timesGivenUp, 0);
        kit->requests.back().Fail();
        StepSeconds(9.9f);
        manager->LoadAd();
        ASSERT_EQ(kit->requests.size(), pass < 10 ? pass : 11)
            << "only a load after the last pass starts anew";
        StepSeconds(0.2f);
    }
    EXPECT_EQ(timesGivenUp, 1);
}

TEST_F(AdLoadingTest, TriesAgainAtOnceWhenItsNetworkIsReady) {
    Init({"unit"});
    kit->requests.back().Fail();
    StepSeconds(1);
    Init({"unit"});
    Step(2);
    EXPECT_EQ(kit->requests.size(), 2u);
}

TEST_F(AdLoadingTest, SkipsAUnitThatDoesNotAnswerAndIgnoresItsLateAnswer) {
    Init({"silent", "second"});
    StepSeconds(BaseAdLoader::kAnswerSeconds + 0.1f);
    ASSERT_EQ(kit->requests.size(), 2u);

    kit->requests[0].Fill();
    Step(2);
    EXPECT_FALSE(manager->Available());

    kit->requests[1].Fill();
    kit->requests[1].Fail();
    Step(2);
    EXPECT_TRUE(manager->Available());
}

TEST_F(AdLoadingTest, ReportsErrorCodesAndReloadsAfterAFailure) {
    manager->Init({{.adNetwork = AdNetwork::MAX}}, AdNetwork::ADMOB);
    Show();
    Init({"unit"});
    Show();
    const auto ad = kit->requests.at(0).Fill();
    Step();
    Show();
    Show();
    ad->failedToShow.Raise("broken");
    Step();

    EXPECT_THAT(errors, ElementsAre(401, 403, 402, 404));
    EXPECT_EQ(kit->requests.size(), 2u);
    EXPECT_FALSE(manager->IsShowing());
}

TEST_F(AdLoadingTest, AnAppOpenAdLastsLessThanFourHours) {
    Init({"unit"});
    kit->requests.at(0).Fill();
    Step();

    GameClock().MoveWallClock(4 * kSecondsPerHour - 1);
    EXPECT_TRUE(manager->Available());
    GameClock().MoveWallClock(1);
    EXPECT_FALSE(manager->Available());
}

TEST(AdCornerTest, FollowsAnchorAndMargin) {
    const auto cornerOf = [](AdPosition anchor, Vec2 margin) {
        return BaseBannerAdManager::CornerOf(anchor, margin, {320, 50}, {361.9f, 640.7f});
    };

    EXPECT_EQ(cornerOf(AdPosition::Bottom, {0, 0}), Vec2(20, 590));
    EXPECT_EQ(cornerOf(AdPosition::Top, {5, 10}), Vec2(15, 10));
    EXPECT_EQ(cornerOf(AdPosition::TopRight, {10, 10}), Vec2(31, 10));
    EXPECT_EQ(cornerOf(AdPosition::BottomLeft, {10, 10}), Vec2(10, 580));
    EXPECT_EQ(cornerOf(AdPosition::Center, {0, 5}), Vec2(20, 290));
}

} // namespace
} // namespace plum
