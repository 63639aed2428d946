#include "core/platform/app_review.h"
#include "engine/base/files.h"
#include "harness/core_test.h"
#include "services/local/rivals.h"
#include "services/local/stand_in.h"

namespace plum {
namespace {

using testing::SizeIs;

using StandInTest = CoreTest;

TEST_F(StandInTest, StandInsAnswerLaterAsTheDataFoldersSettingsSay) {
    files::Replace(options.dataFolder + "/services.json",
                   R"({"modes": {"review": "slow"}, "slowSeconds": 2})");
    Relaunch();
    SceneObject::Create("Button")->AddComponent<IARManager>()->StartRequest();

    {
        const GameHold ad;
        StepSeconds(1.9f);
    }
    EXPECT_THAT(Sent("review", "launch"), SizeIs(0));
    StepSeconds(0.2f);
    EXPECT_THAT(Sent("review", "launch"), SizeIs(1));
    EXPECT_THAT(*files::Read(options.dataFolder + "/journal.txt"), testing::HasSubstr("review launch"));

    ChangeServices(R"({"modes": {"review": "fails"}})");
    FindComponent<IARManager>()->StartRequest();
    StepSeconds(1);
    EXPECT_THAT(Sent("review", "launch"), SizeIs(1));
}

TEST_F(StandInTest, TheJournalKeepsOnlyItsLatestEntriesInMemory) {
    constexpr int kSent = 5000;
    for (int number = 1; number <= kSent; ++number) {
        Journal::Instance().Add({"test", std::to_string(number)});
    }
    EXPECT_LT(std::ssize(Journal::Instance().Entries()), kSent / 2);
    EXPECT_EQ(Journal::Instance().Entries().back().name, std::to_string(kSent));
}

TEST_F(StandInTest, TheRivalsStandInLimitsItsWorkForAHugeRace) {
    int levelsRead = 0;
    Rivals::LevelTimes(20, 10020, [&](int) { return ++levelsRead; });
    EXPECT_THAT(levelsRead, testing::AllOf(testing::Gt(10), testing::Le(100)));
}

} // namespace
} // namespace plum
