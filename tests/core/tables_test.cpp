#include "core/records/design_item_data.h"
#include "core/tables/booster_table.h"
#include "core/tables/local_data.h"
#include "core/tables/prices.h"
#include "core/tables/progression.h"
#include "core/tables/server_data_table.h"
#include "engine/base/files.h"
#include "engine/data/resources.h"
#include "engine/graphics/sprite.h"
#include "support/game_test.h"

namespace plum {
namespace {

using testing::ElementsAre;

class TablesTest : public GameTest {
protected:
    static ServerDataTable& Tables() { return ServerDataTable::Instance(); }

    static void Ship(const std::string& name, const std::string& text) {
        resources::Override("table_decrypt/" + name, text);
    }
};

TEST_F(TablesTest, TheShippedTablesLoadAndNameRealPictures) {
    Tables().LoadTableFromLocalFile();
    EXPECT_THAT(Tables().listLoadedTable, ElementsAre("Option.txt", "SpecCoin.txt", "SpecItem.txt"));

    for (const CashItem booster :
         {CashItem::Hammer, CashItem::Bomb, CashItem::Lightning, CashItem::ExtraMove}) {
        EXPECT_TRUE(Sprite::Exists(BoosterTable::Instance().SpriteOf(booster))) << EnumName(booster);
    }
    for (const CurrencyType kind : {CurrencyType::Coin, CurrencyType::Gem, CurrencyType::Ads}) {
        EXPECT_TRUE(Sprite::Exists(CurrencyDataTable::Instance().GetCurrencySprite(kind))) << EnumName(kind);
    }

    ExpectError("no entry for None");
    EXPECT_EQ(BoosterTable::Instance().SpriteOf(CashItem::None), "");
    EXPECT_EQ(BoosterUtility::GetHeadStartUnlockLevel(3), 0);
}

TEST_F(TablesTest, NoPriceOrUnlockLevelIsLeftOut) {
    const std::function<void(const Json&, const Json&)> compare = [&](const Json& shipped, const Json& all) {
        for (const auto& [name, value] : all.Members()) {
            EXPECT_TRUE(shipped.Find(name)) << "without " << name << " in its file, the game takes it as 0";
            compare(shipped[name], value);
        }
    };
    compare(resources::LoadJson(Prices::kResource), ToJson(Prices()));
    compare(resources::LoadJson(Progression::kResource)["features"], ToJson(Progression::Features()));
}

TEST_F(TablesTest, OptionsSetTheirFields) {
    Ship("Option", R"([{"option_id": "MAX_LEVEL", "option_value": "abc"},
                       {"option_id": "TUTORIAL_LV_3", "option_value": "12"}])");
    Tables().LoadTableSpecOption();

    EXPECT_EQ(Tables().MAX_LEVEL, 0);
    EXPECT_EQ(Tables().SessionTimeMinute, 10);
    EXPECT_EQ(Tables().GetTutorialIndex(12), 2);
    EXPECT_EQ(Tables().GetTutorialIndex(13), -1);
}

TEST_F(TablesTest, AFaultyTableStaysEmptyAndTheOthersLoad) {
    Ship("SpecCoin", R"([{"lid": 1}, {"lid": 2}, {"lid": 1}])");
    Ship("Option", R"([{"option_id": )");
    ExpectError("the id 1 is given twice");
    ExpectError("Option.txt ex:");
    Tables().LoadTableFromLocalFile();

    EXPECT_TRUE(Tables().m_dicTableCoin.empty());
    EXPECT_EQ(Tables().MAX_LEVEL, 40);
    EXPECT_FALSE(Tables().m_dicTableItemShop.empty());
}

TEST_F(TablesTest, LevelsAndBoardsComeBareOrWrapped) {
    std::vector<int> ids;
    Tables().levelsReceived.Add(nullptr, [&](const auto& levels) { ids.push_back(levels.at(0).gid); });
    Tables().boardsReceived.Add(nullptr, [&](const auto& boards) { ids.push_back(boards.at(0).gid); });

    Ship("LevelData", R"([{"gid": 1}])");
    Ship("MapData", R"({"map": [{"gid": 2, "mid": 1}]})");
    Tables().LoadTableFromLocalFile();
    Ship("LevelData", R"({"game": [{"gid": 3}], "result": "success"})");
    Ship("MapData", R"([{"gid": 4, "mid": 1}])");
    Tables().LoadTableFromLocalFile();

    EXPECT_THAT(ids, ElementsAre(1, 2, 3, 4));
}

TEST_F(TablesTest, TheServersCopyIsPreferredUnlessItCannotBeDecrypted) {
    Tables().SetTable({.options = {{{"MAX_LEVEL", "99"}}}});
    Tables().LoadTableFromLocalFile();
    NewGame();
    Tables().LoadTableFromLocalFile();
    EXPECT_EQ(Tables().MAX_LEVEL, 99);

    const std::string copy = options.dataFolder + "/Option.txt";
    files::Replace(copy, "AAAAAAAAAAAAAAAAAAAAAA==");
    Ship("Option", R"([{"option_id": "MAX_LEVEL", "option_value": "7"}])");
    Tables().InitTable();
    Tables().LoadTableFromLocalFile();
    EXPECT_EQ(Tables().MAX_LEVEL, 7);
    EXPECT_TRUE(files::Exists(copy));
}

TEST_F(TablesTest, TheServersTextsHavePlaceholders) {
    Tables().LoadLangTable({{"next", " [LEVEL]\\n[LEVEL] [CURRENCY] "}, {"next", "later"}});
    EXPECT_EQ(Tables().GetLangValueParam("next", {.level = 7}), "7\n7 [CURRENCY]");
    EXPECT_EQ(Tables().GetLangValue("missing"), "");
    EXPECT_EQ(LocalDataString::GetString(StringIndex::OCCID), "OCC_ID");
    EXPECT_EQ(LocalDataString::GetString(StringIndex::LastPlayedGid), "LastPlayedGid");
}

TEST_F(TablesTest, ABoardsTwoKindsOfDropAreJoinedByAComma) {
    struct Board {
        std::string GetGeneratorDropJsonFormat() const { return drop; }

        std::string GetGeneratorSpecialDropJsonFormat() const { return "special"; }

        std::string GetBoardJsonFormat(int) const { return ""; }

        std::string GetDropBlockProbJsonFormat() const { return ""; }

        std::string GetMapParamJsonFormat() const { return ""; }

        std::string GetMovingJsonFormat() const { return ""; }

        std::string GetRoadJsonFormat() const { return ""; }

        std::string GetRotaitonJsonFormat() const { return ""; }

        std::string drop;
    };

    EXPECT_EQ(PacketGameMapData::FromBoard(1, 1, 0, Board{"plain"}).drop, "plain,special");
    EXPECT_EQ(PacketGameMapData::FromBoard(1, 1, 0, Board{""}).drop, "special");
}

} // namespace
} // namespace plum
