/*
 * Trades in a gift of coins or gems, then raises the matching global event with the balance to
 * count up to. A third action logs a test event.
 */
#include "map3/play/effects/ui_manager.h"

#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/ledger.h"
#include "core/records/player_data.h"

namespace plum {

namespace {

constexpr int kDeveloperGift = 99999;

} // namespace

REGISTER_COMPONENT(UIManager);

void UIManager::hackCoin() {
    Trade({.goods = {{RewardType::CurrencyCoin, kDeveloperGift}}});
    // Read after the trade, so the event carries the balance that the trade has left.
    GlobalEvents().NotifyEvent(GlobalEventId::CoinAnimChange, CountUp{PlayerData::Current().cointCount});
}

void UIManager::hackGem() {
    Trade({.goods = {{RewardType::CurrencyGem, kDeveloperGift}}});
    GlobalEvents().NotifyEvent(GlobalEventId::GemAnimChange, CountUp{PlayerData::Current().gemCount});
}

void UIManager::testEvent() {
    AppEventTracker::LogEvent("This is Test");
}

} // namespace plum
