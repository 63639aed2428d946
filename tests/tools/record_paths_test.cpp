#include "tools/staging/record_paths.h"

#include "core/records/player_data.h"
#include "engine/data/resources.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_data.h"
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

TEST_F(PlayerDataPathsTest, ANewLevelHasThePlayersMovesUnlessTheyAreSet) {
    PlayerData& player = PlayerData::Current();
    SetRecordValue(player, "level", "27");
    const Stage stage = DataManager::LoadLevelStage(27);
    EXPECT_EQ(stage.LimitMove(), ParseLevel(resources::Text("data/Stage/27")).limit_Move);

    SetRecordValue(player, "giam_limitmove", "-20");
    SetRecordValue(player, "coins", "5");
    EXPECT_EQ(player.giam_limitmove, -20);
}

} // namespace
} // namespace plum
