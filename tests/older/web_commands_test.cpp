#include "older/server/web_commands.h"

#include "older/server/account_packets.h"
#include "older/server/world_records.h"
#include "support/game_test.h"

namespace plum {

namespace {

using testing::HasSubstr;

using WebCommandTest = GameTest;

/// Its address, whether it retries, and the fields that follow those of every request.
template <class Response>
std::string Describe(WebCommand<Response> command) {
    constexpr auto kFirstField = R"({"device":"goi ham get store market",)";
    command.Pack();
    EXPECT_THAT(command.RequestString, testing::StartsWith(kFirstField));

    const std::string& text = command.RequestString;
    const std::string_view lastCommonField = R"("zip":0)";
    return fmt::format("{}{} {}", command.URL, command.IsRetry ? " retry" : "",
                       text.substr(text.find(lastCommonField) + lastCommonField.size()));
}

TEST_F(WebCommandTest, EachRequestHasItsAddressAndItsFields) {
    NetworkManager& network = NetworkManager::Instance();
    EXPECT_EQ(network.URL, BuildSettings::Instance().gameServerUrls[0]);
    network.URL = "game/";
    network.MapToolURL = "tool/";
    const MapData level(
        {.collect_data = "N1:20", .game_mode = 1, .gid = 12, .map_mode = "Prob:50/50/0", .move_count = 25},
        {{}});
    ReqPacketSaveMapData board;
    board.mid = 2;

    const std::pair<std::string, std::string> requests[] = {
        {Describe(NetRequestLanguage::Request("DE", {})), R"(game/m_json_lang.php ,"lang":"DE"})"},
        {Describe(NetRequestLoadGameData::Request({})),
         R"(tool/load_game?is_mobile=m retry ,"ab_test":"a"})"},
        {Describe(NetRequestLoadGameData::Request(4, {})),
         R"(tool/load_game?is_mobile=m ,"ab_test":"a","gid":4})"},
        {Describe(NetRequestLoadGameTable::RequestCheckTableVersion({})),
         R"(game/game_data ,"data_info":"","patch":1})"},
        {Describe(NetRequestLoadGameTable::Request({}, "coin")),
         R"(game/game_data ,"data_info":"coin","patch":0})"},
        {Describe(NetRequestLoadMapData::Request({})), R"(tool/load_map?is_mobile=m retry ,"ab_test":"a"})"},
        {Describe(NetRequestLoadMapData::Request(5, {})),
         R"(tool/load_map?is_mobile=m ,"ab_test":"a","gid":5})"},
        {Describe(NetRequestResume::Request()), "game/resume }"},
        {Describe(NetRequestSaveGameData::Request(ReqPacketSaveGameData::FromLevel(level), {})),
         R"(tool/save_game?is_mobile=m ,"collect_data":"N1:20","game_mode":1,"gid":12,)"
         R"("map_mode":"KeepShow:3,Prob:50/50/0","move_count":25,"type":""})"},
        {Describe(NetRequestSaveMapData::Request(board, {})),
         R"(tool/save_map?is_mobile=m ,"ab_test":"a","board_data":"","drop":"","drop_block_prob":"","gid":0,)"
         R"("map_param":"","mid":2,"moving":"","road":"","rotation":""})"},
        {Describe(NetRequestSaveMapData::RequestClearAllMap(ReqPacketClearAllMapData(6), {})),
         R"(tool/save_map?is_mobile=m ,"ab_test":"a","del":1,"gid":6,"mid":999999})"},
    };

    for (const auto& [built, expected] : requests) {
        EXPECT_EQ(built, expected);
    }
    EXPECT_TRUE(network.IsConnecting);
}

TEST_F(WebCommandTest, ASavedBoardCarriesItsNumbersAndItsText) {
    const MapBoardData board({.board_data = "R:G,R:G,R:GS", .road = "48:40"});
    const auto request = ReqPacketSaveMapData::FromBoard(12, 2, GoalTarget::Score, board);

    EXPECT_THAT(request.JsonText(),
                AllOf(HasSubstr(R"("board_data":"R:G,R:G,R:GS,R,)"), HasSubstr(R"("gid":12)"),
                      HasSubstr(R"("mid":2)"), HasSubstr(R"("road":"48:40")")));
}

TEST_F(WebCommandTest, CommandsAreNumberedAndGetThePacketKeyOnlyWhenEncryptionIsOn) {
    NetworkManager::Instance().packetKey = "key";
    const auto plain = NetRequestResume::Request();
    NetworkManager::Instance().EncryptOn = true;
    const auto enciphered = NetRequestResume::Request();

    EXPECT_EQ(enciphered.CommandKey, plain.CommandKey + 1);
    EXPECT_EQ(plain.AES128Key, "");
    EXPECT_EQ(enciphered.AES128Key, "key");
    EXPECT_EQ(WebCommandBase::GetBytes("a€"), std::string("a\0\xac\x20", 4));
}

TEST_F(WebCommandTest, CompleteCallsBackUnlessTheAnswerIsAnErrorOrTheAskerIsGone) {
    int calls = 0;
    SceneObject* asker = SceneObject::Create("Asker");
    auto command = NetRequestLanguage::Request("EN", {[&](const ResPacketLanguage*) { ++calls; }, asker});
    const auto callsBack = [&](const char* answer) {
        command.res =
            answer ? std::make_shared<ResPacketLanguage>(ParseRecord<ResPacketLanguage>(answer).value())
                   : nullptr;
        calls = 0;
        command.Complete();
        return calls == 1;
    };

    EXPECT_TRUE(callsBack(nullptr));
    EXPECT_TRUE(callsBack(R"({"m_SPEC_LANG": {"result": "success"}})"));
    EXPECT_FALSE(callsBack(R"({"m_SPEC_LANG": {"result": "no"}})"));
    EXPECT_TRUE(callsBack(R"({"m_SPEC_LANG": {"result": "no"}, "crypt_fail": 1})"));

    asker->Destroy();
    Step();
    EXPECT_FALSE(callsBack(nullptr));
}

using OlderRecordTest = GameTest;

TEST_F(OlderRecordTest, ABackupCarriesAnyJsonAndAPayloadKeepsItsSixtyFourBits) {
    constexpr auto kBackup = R"({"uid":"7","data":{"a":[1,true]}})";
    constexpr auto kPayload = R"({"developerPayLoad":"p","create_time":9007199254740993})";

    EXPECT_EQ(ToJson(ParseRecord<Req_DataBackup>(kBackup).value()).Dump(), kBackup);
    EXPECT_EQ(ToJson(ParseRecord<Ack_DevPayLoad>(kPayload).value()).Dump(), kPayload);
}

TEST_F(OlderRecordTest, AThemeReadsItsSaveDataOnceAndStoresItWhenTold) {
    Older::Theme first;
    Older::Theme second;
    first.sd_Key = second.sd_Key = "theme";

    EXPECT_EQ(first.m_SD().imsi, 0);
    EXPECT_EQ(SecurityPlayerPrefs::GetString("theme", "none"), "none");

    first.m_SD().imsi = 5;
    first.SaveData();
    EXPECT_EQ(second.m_SD().imsi, 5);

    SecurityPlayerPrefs::DeleteKey("theme");
    EXPECT_EQ(second.m_SD().imsi, 5);
}

} // namespace

} // namespace plum
