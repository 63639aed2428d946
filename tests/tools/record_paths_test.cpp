#include "tools/staging/record_paths.h"

#include "core/records/player_data.h"
#include "support/game_test.h"
#include "tools/driver/driver.h"

namespace plum {
namespace {

using testing::ElementsAre;

using PlayerDataPathsTest = GameTest;

TEST_F(PlayerDataPathsTest, OneValueIsReadAndSetByItsPath) {
    PlayerData player;
    player.match3Data.turnPlay = 4;
    SetRecordValue(player, "level", "20");
    SetRecordValue(player, "userMainData.name", "Ada");

    EXPECT_EQ(GetRecordValue(player, "match3Data.level"), 20);
    EXPECT_EQ(player.match3Data.turnPlay, 4);
    EXPECT_EQ(player.userMainData.name, "Ada");
    SetRecordValue(player, "match3Data.ingameBooster", "[1, 2, 3]");
    SetRecordValue(player, "match3Data.ingameBooster.1", "9");
    EXPECT_THAT(player.match3Data.ingameBooster, ElementsAre(1, 9, 3));

    EXPECT_THROW(SetRecordValue(player, "match3Data.ingameBooster.3", "9"), DriverError);
    EXPECT_THROW(SetRecordValue(player, "levle", "20"), DriverError);
    EXPECT_THROW(SetRecordValue(player, "coins", "many"), DriverError);
}

} // namespace
} // namespace plum
