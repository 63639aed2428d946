#include "harness/play_test.h"

#include "core/scenes/scene_loader.h"
#include "engine/base/files.h"
#include "engine/base/lists.h"
#include "match3/engine/match_manager.h"
#include "match3/stage/stage_data.h"
#include "shop/store/product_table.h"
#include "tools/bots/bot.h"
#include "tools/staging/staging.h"
#include "ui/popup/popup_system.h"

namespace plum {

std::string PlayTest::OneMoveLevel(const std::string& rules, char color) {
    std::string others = "r y g b p";
    std::ranges::replace(others, color, 'o');
    return fmt::format("colors {}\nput {}. 2,4 3,4 5,4\nput p. 4,4\n{}", others, color, rules);
}

void PlayTest::WriteLevels(const std::string& text, int count) {
    for (int level = kLevel; level < kLevel + count; ++level) {
        files::Replace(fmt::format("{}/{}A/{}.txt", options.dataFolder, DataManager::Path_Stage, level),
                       text);
    }
}

void PlayTest::MakeVeteran(PlayerData& player) {
    player.match3Data.level = kLevel;
    player.piggyBankData.removed = true;
    IntroduceAllEvents(player);
}

void PlayTest::WaitForPopup(PopupType type) {
    if (!StepUntil([type] { return Top() == type; }, 60)) {
        throw DriverError(fmt::format("{} did not come; on top is {}", EnumName(type), EnumName(Top())));
    }
}

void PlayTest::WaitForBoard() {
    const auto waits = [] {
        return !LoadSceneUtility::IsChanging() && Top() == PopupType::None && MatchManager::Instance() &&
               CurrentOutcome() == LevelOutcome::Waiting;
    };
    if (!StepUntil(waits)) {
        throw DriverError("The board does not wait for a move; on top is " + EnumName(Top()));
    }
    StepSeconds(0.2f);
}

void PlayTest::CloseGreetings() {
    constexpr float kSecondsUntilTheNext = 3;

    StepSeconds(kSecondsUntilTheNext);
    while (Top() != PopupType::None) {
        driver.Press("Close");
        StepSeconds(kSecondsUntilTheNext);
    }
}

void PlayTest::MakeOpeningMove() {
    const MatchManager& match = *MatchManager::Instance();
    Bot::MakeByHand({match.GetBoard(5, 4), match.GetBoard(4, 4)}, driver);
}

void PlayTest::AnswerStore(bool confirm) {
    driver.Press(confirm ? "ConfirmPurchase" : "RefusePurchase");
    Step(3);
}

void PlayTest::BuyRescuePackThatComesAfter(int seconds) {
    ChangeServices(fmt::format(R"({{"modes": {{"store": "slow"}}, "slowSeconds": {}}})", seconds));
    driver.Press("BuyRescuePack");
    AnswerStore(true);
}

int PlayTest::InRescuePack(RewardType goods) {
    const Reward* found = FindBy(GetProductDefinition("rescure_pack")->goods, goods, &Reward::type);
    return found ? found->amount : 0;
}

void PlayTest::CollectRescuePack() {
    WaitForPopup(PopupType::PopupReward);
    StepSeconds(2);
    driver.Press("PopupReward/Collect");
}

void PlayTest::TapOutside() {
    driver.Tap(Vec2(12, 600));
}

} // namespace plum
