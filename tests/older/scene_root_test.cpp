#include "core/save/secure_prefs.h"
#include "harness/level_test.h"
#include "match3/engine/root/game_manager.h"
#include "match3/engine/root/network_time.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace plum {

namespace {

using testing::ElementsAre;

struct RecordingShell : Object, OlderShell {
    RecordingShell() { ConnectView<OlderShell>(this); }

    std::vector<int> AchievementThresholds(AchievementType type) const override {
        return type == AchievementType::Stage ? std::vector{10, 20} : std::vector<int>();
    }

    void StartSuperSaleTime() override { ++sales; }

    int sales = 0;
};

struct RecordingScreen : UI_Base {
    RecordingScreen(GAMESTATE state, std::vector<std::string>& journal) : calls(journal) {
        m_GameState = state;
    }

    void StartUI() override { calls.push_back("start " + EnumName(m_GameState)); }

    void EndUI() override { calls.push_back("end " + EnumName(m_GameState)); }

    void OnDestroy() override {}

    std::vector<std::string>& calls;
};

using SceneRootTest = LevelTest;

TEST_F(SceneRootTest, OneScreenEndsBeforeTheNextStarts) {
    std::vector<std::string> calls;
    Load("");
    GameManager& root = *GameManager::Instance();
    for (const GAMESTATE state : {GAMESTATE::WorldMap, GAMESTATE::ThreeMatch}) {
        root.m_UIRootInfo.emplace_back(
            SceneObject::Create("Screen")->AddComponent<RecordingScreen>(state, calls));
    }

    Settle();
    root.SetGameState(GAMESTATE::ThreeMatch);
    Match().EndGame();

    EXPECT_THAT(calls, ElementsAre("start ThreeMatch", "end ThreeMatch", "start WorldMap"));
    EXPECT_FALSE(root.m_UIRootInfo[1]->Owner()->IsActive());
    EXPECT_FALSE(SecurityPlayerPrefs::GetBool("GamePalyFirst", true));
}

TEST_F(SceneRootTest, AchievementsClimbTheirThresholdsOnceSignedIn) {
    const RecordingShell shell;
    Start("");
    GameManager& root = *GameManager::Instance();

    root.GPGS_AchivenmentCompare(AchievementType::Stage, 10);
    EXPECT_THAT(root.AcvNext, ElementsAre(10, -1, -1, -1));

    root.m_GameData.LoginChk = true;
    for (const int value : {9, 10, 25, 99}) {
        root.GPGS_AchivenmentCompare(AchievementType::Stage, value);
    }
    EXPECT_EQ(root.AcvNext[0], -1);
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("AcvStageIndex", 0), 2);
}

TEST_F(SceneRootTest, HotTimesOpenByTheNetworksHourAndResetEachDay) {
    const RecordingShell shell;
    Start("");
    GameManager& root = *GameManager::Instance();

    TimePacket reply{};
    reply[42] = 0x8C; // 36000 seconds
    reply[43] = 0xA0;
    reply[44] = 0x80; // and a half
    EXPECT_EQ(TimeOfReply(reply), DateTime::Of(1900, 1, 1, 10).AddSeconds(0.5));

    root.ApplyHotTime(TimeOfReply(reply));
    EXPECT_THAT(root.m_GameData.HotTimeHour, ElementsAre(false, true, false));
    root.ApplyHotTime(DateTime::Of(1900, 1, 2, 13));
    EXPECT_THAT(root.m_GameData.HotTimeHour, ElementsAre(false, false, false));
    EXPECT_EQ(shell.sales, 1);
}

TEST_F(SceneRootTest, TheOlderMapStartsThePlayersLevelUnlessAStageWasJustCleared) {
    Start("");
    GameManager& root = *GameManager::Instance();

    for (const bool justCleared : {true, false}) {
        root.newstageclear = justCleared;
        root.PlayLevel();
        Step(2);
        EXPECT_EQ(view.Count("banner"), justCleared ? 1 : 2);
    }
}

TEST_F(SceneRootTest, ATimeServerIsAskedAsAClientAndItsReplyRead) {
    const int server = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* place = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof(address);
    ASSERT_EQ(bind(server, place, size), 0);
    ASSERT_EQ(getsockname(server, place, &size), 0);
    const std::string port = std::to_string(ntohs(address.sin_port));

    TimePacket request{};
    std::thread answering([&] {
        TimePacket reply{};
        reply[43] = 60;
        recvfrom(server, request.data(), request.size(), 0, place, &size);
        sendto(server, reply.data(), reply.size(), 0, place, size);
    });
    const std::optional<DateTime> time = GetNetworkTime("127.0.0.1", port);
    // Also wakes the thread, should no request have come.
    shutdown(server, SHUT_RDWR);
    answering.join();
    close(server);

    EXPECT_EQ(request, TimePacket{27});
    ASSERT_TRUE(time);
    EXPECT_EQ(time->ticks, DateTime::Of(1900, 1, 1).ticks + 60 * kWallTicksPerSecond);
    EXPECT_FALSE(GetNetworkTime("127.0.0.1", port)) << "nobody listens any more";
}

} // namespace

} // namespace plum
