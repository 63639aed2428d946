/*
 * Plants damaged player files on disk and checks what loading makes of them. A file can parse and
 * still have lost data, so the spare copy beside it is compared by progress and set aside under a
 * numbered name if it holds more. Values that parse but lie out of range are corrected on loading.
 */
#include "core/save/model.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "harness/whole_game_test.h"

namespace plum {

using DamagedSaveTest = WholeGameTest;

TEST_F(DamagedSaveTest, ASpareWithMoreProgressThanAFileThatStillParsesIsKept) {
    StartServices([](PlayerData& player) {
        player.match3Data.level = 30;
        player.gemCount = 1500;
    });
    Model::Instance().WriteRecord();
    const std::string path = PlayerData::GetFilePath();
    const std::string good = files::Read(path).value();

    int number = 0;
    // All three texts are valid JSON. The misspelled keys make only the level or only the gems go
    // missing, so losing either must be enough to keep the spare.
    for (const std::string& damaged : {std::string("{}"), ReplaceAll(good, "match3Data", "match3Dbta"),
                                       ReplaceAll(good, "gemCount", "gemCounu")}) {
        NewGame(Ending::Kill);
        // Both files are planted after the old game has ended and before the services start, so
        // that loading meets exactly this pair.
        files::Replace(path, damaged);
        files::Replace(path + ".spare", good);
        StartServices();
        Model::Instance().WriteRecord();
        // The number rises with each kept spare, so kept-1 to kept-3 stand side by side and none
        // replaces another.
        EXPECT_EQ(files::Read(fmt::format("{}.spare.kept-{}", path, ++number)), good);
    }
    EXPECT_TRUE(WasLogged("holds more progress"));

    Model::Instance().Load();
    EXPECT_FALSE(files::Exists(path + ".spare.kept-4")) << "an equal spare is not kept";
}

TEST_F(DamagedSaveTest, LoadingBringsLanguageAndLevelIntoRange) {
    // Levels below 1 become 1, 700 stays as it is, and the largest int is cut to kHighestLevel.
    // The unknown language 99 becomes UNKNOWN.
    for (const auto& [saved, loaded] :
         {std::pair{0, 1}, {-1, 1}, {700, 700}, {2147483647, PlayerMatch3Data::kHighestLevel}}) {
        files::Replace(PlayerData::GetFilePath(),
                       fmt::format(R"({{"languageType": 99, "match3Data": {{"level": {}}}}})", saved));
        Model::Instance().Load();
        EXPECT_EQ(Player().match3Data.level, loaded);
        EXPECT_EQ(Player().languageType, LanguageType::UNKNOWN);
    }
}

} // namespace plum
