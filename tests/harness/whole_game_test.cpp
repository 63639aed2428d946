#include "harness/whole_game_test.h"

#include "app/compose.h"
#include "app/startup.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "engine/base/files.h"
#include "services/local/stand_in.h"

namespace plum {

WholeGameTest::WholeGameTest() {
    // Designers may change these in services.json, so the tests have their own.
    ChangeServices(R"({"remoteValues": {"levelUnlockSpin": 6, "levelUnlockLeaderboard": 10,
                                        "levelUnlockCollector": 14, "levelUnlockGardenRace": 17,
                                        "levelUnlockPiggyBank": 20, "levelUnlockSeasonPass": 21,
                                        "levelUnlockGardenQuest": 25, "coinReward": 300}})");
    ChangeServices(R"({"remoteValues": {"appShowAds": false},
                       "options": {"admob": {"loadSeconds": 0}, "max": {"loadSeconds": 0}}})");
}

void WholeGameTest::StartGame() {
    ApplyServiceChanges();
    ComposeAreas();
    Invoke(replaceServices);
    GameScenes().LoadNow(LoadSceneUtility::StartSceneName);
    Step();
}

void WholeGameTest::StartAsNewPlayer() {
    constexpr float kLongestStart = 30;
    constexpr float kButtonsSettle = 0.6f;

    StartGame();
    driver.Until("Play", kLongestStart);
    StepSeconds(kButtonsSettle);
}

void WholeGameTest::StartAsReturningPlayer(const Prepare& prepare) {
    Model::Instance().Load();
    Invoke(prepare, Player());
    Model::Instance().WriteRecord();
    MarkAsReturningPlayer();
    Restart();
}

void WholeGameTest::StartInScene(const std::string& sceneName, const Prepare& prepare) {
    ApplyServiceChanges();
    ComposeGameInScene(*game, sceneName, prepare);
    Step();
}

void WholeGameTest::StartServices(const Prepare& prepare) {
    StartInScene("", prepare);
}

void WholeGameTest::Restart(Ending ending, double secondsLater) {
    NewGame(ending, secondsLater);
    StartGame();
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
}

void WholeGameTest::WaitForScene(const std::string& sceneName, float maxSeconds) {
    const auto isUp = [&] {
        return GameScenes().ActiveName() == sceneName && !LoadSceneUtility::IsChanging();
    };
    ASSERT_TRUE(StepUntil(isUp, maxSeconds))
        << sceneName << " did not come; " << GameScenes().ActiveName() << " is up";
    Step();
}

void WholeGameTest::ChangeServices(const std::string& json) {
    std::string fault;
    const std::optional<Json> changes = Json::Parse(json, &fault);
    ASSERT_TRUE(changes) << fault;

    serviceChanges.push_back(*changes);
    StandInSettings::Instance().Apply(*changes, "ChangeServices");
}

void WholeGameTest::ApplyServiceChanges() const {
    for (const Json& changes : serviceChanges) {
        StandInSettings::Instance().Apply(changes, "ChangeServices");
    }
}

std::vector<Json> WholeGameTest::Sent(std::string_view service, std::string_view name) {
    return Journal::Instance().Find(service, name);
}

void WholeGameTest::TurnAdsOn() {
    ChangeServices(R"({"remoteValues": {"appShowAds": true, "appOpenAd": true}})");
}

void WholeGameTest::WatchRewardedAd() {
    LeaveAdBy("AdCollect");
}

void WholeGameTest::LeaveRewardedAdEarly() {
    LeaveAdBy("AdClose");
    // For this long a late reward is awaited.
    StepSeconds(1);
}

void WholeGameTest::CloseInterstitial() {
    LeaveAdBy("AdClose");
}

std::shared_ptr<ScriptedAd> WholeGameTest::WatchInVain(const std::function<void()>& ask) {
    const auto ad = static_cast<ScriptedKit&>(Service<AdObjectKit>()).Latest(AdFormat::REWARDED).Fill();
    Step(2);
    ask();
    ad->closed.Raise();
    StepSeconds(2);
    return ad;
}

bool WholeGameTest::IsAdShowing() {
    return Game::Current().IsHeld();
}

void WholeGameTest::LeaveAdBy(std::string_view button) {
    // Time for the SDK's answer, and for the next ad to load.
    constexpr int kSettlingFrames = 6;

    driver.Press(button);
    Step(kSettlingFrames);
}

PlayerData WholeGameTest::SavedPlayer() {
    const std::string text = files::Read(PlayerData::GetFilePath()).value_or("");
    return ParseRecord<PlayerData>(text).value_or(PlayerData());
}

} // namespace plum
