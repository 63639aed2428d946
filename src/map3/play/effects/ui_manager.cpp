#include "map3/play/effects/ui_manager.h"

#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/records/player_data.h"

namespace plum {

namespace {

constexpr int kDeveloperGift = 99999;

} // namespace

REGISTER_COMPONENT(UIManager);

void UIManager::hackCoin() {
    PlayerData& player = PlayerData::Current();
    player.AddCoin(kDeveloperGift);
    GlobalEvents().NotifyEvent(GlobalEventId::CoinAnimChange, CountUp{player.cointCount});
}

void UIManager::hackGem() {
    PlayerData& player = PlayerData::Current();
    player.AddGem(kDeveloperGift);
    GlobalEvents().NotifyEvent(GlobalEventId::GemAnimChange, CountUp{player.gemCount});
}

void UIManager::testEvent() {
    AppEventTracker::LogEvent("This is Test");
}

} // namespace plum
