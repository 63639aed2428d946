#include "shop/shop_test.h"

#include "engine/graphics/label.h"

namespace plum {

namespace {

int WholeMinutes(int seconds) {
    return (seconds + kSecondsPerMinute - 1) / kSecondsPerMinute * kSecondsPerMinute;
}

} // namespace

void PrintTo(const Reward& reward, std::ostream* out) {
    *out << reward.amount << " " << EnumName(reward.type);
}

void ShopTest::SetUp() {
    GameClock().SetUtcOffset(0);
    StartServices([](PlayerData& player) {
        player.match3Data.level = 20;
        player.cointCount = 0;
        player.gemCount = 0;
        player.spinCount = 0;
        player.match3Data.ingameBooster = {0, 0, 0};
    });
}

PopupBase* ShopTest::Open(PopupType type) {
    PopupBase* popup = OpenPopup(type);
    StepSeconds(1.3f);
    return popup;
}

void ShopTest::Buy(std::string_view button) {
    driver.Press(button);
    AnswerStore(true);
}

void ShopTest::Collect() {
    StepSeconds(0.6f);
    driver.Press("Collect");
    StepSeconds(1.5f);
}

void ShopTest::SetLocalTime(const std::string& time) {
    GameClock().SetLocalNow(DateTime::Parse(time).value().ticks);
}

Rewards ShopTest::Holdings(PlayerData player) {
    using enum RewardType;
    Rewards held = {{CurrencyCoin, player.cointCount},
                    {CurrencyGem, player.gemCount},
                    {CurrencyStaminaInf, WholeMinutes(player.stamina.GetInfinityRemainingTime())},
                    {IngameBoosterHammer, player.match3Data.GetIngameBoosterCount(BoosterType::Hammer)},
                    {IngameBoosterBomb, player.match3Data.GetIngameBoosterCount(BoosterType::Bomb)},
                    {IngameBoosterLighting, player.match3Data.GetIngameBoosterCount(BoosterType::Lighting)},
                    {freeSpinTicket, player.spinCount}};
    std::erase_if(held, [](const Reward& reward) { return reward.amount == 0; });
    return held;
}

Rewards ShopTest::Sum(const std::vector<Rewards>& gifts) {
    std::map<RewardType, int> amounts;
    for (const Rewards& gift : gifts) {
        for (const Reward& item : gift) {
            amounts[item.type] += item.amount;
        }
    }

    Rewards sum;
    for (const auto& [type, amount] : amounts) {
        sum.push_back({type, type == RewardType::CurrencyStaminaInf ? WholeMinutes(amount) : amount});
    }
    return sum;
}

std::vector<std::string> ShopTest::ShownAmounts() {
    std::vector<std::string> amounts;
    for (const Label* label : PopupSystem::Instance().effectsTransform->GetComponentsInChildren<Label>()) {
        if (label->Owner()->IsActive()) {
            amounts.push_back(label->Text());
        }
    }
    return amounts;
}

std::vector<std::string> ShopTest::AmountTexts(const Rewards& rewards) {
    std::vector<std::string> texts;
    std::ranges::transform(rewards, std::back_inserter(texts), RewardAmountText);
    return texts;
}

std::vector<std::string> ShopTest::PurchaseReports() {
    std::vector<std::string> reports;
    for (const Json& report : Sent("analytics", "iap_tracking")) {
        reports.push_back(fmt::format("{} {} {}", report["tracking_position"].AsText(),
                                      report["tracking_id"].AsText(), report["tracking_result"].AsText()));
    }
    return reports;
}

} // namespace plum
