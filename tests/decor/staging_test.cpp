#include "decor/home_test.h"
#include "tools/driver/script.h"

namespace plum {

namespace {

using StagingTest = HomeTest;

TEST_F(StagingTest, TheFurnishCommandAlsoChangesTheRoomOnTheScreen) {
    StartHome(1, 1);

    RunScriptLine("furnish 1 3");
    RunScriptLine("scene HomeDesignScene");

    EXPECT_TRUE(Item("sofa").Data().unlocked);
}

} // namespace

} // namespace plum
