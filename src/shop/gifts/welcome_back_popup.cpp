#include "core/events.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/rewards/reward_popup.h"

namespace plum {

/// The gift for a player who has been away for days. It is credited when it first shows.
class PopupWelcomeBack : public PopupReward {
public:
    void Show() override {
        PopupReward::Show();
        if (std::exchange(hasPaid, true)) {
            return;
        }

        const Rewards& gift = GiftTable::Instance().welcomeBack;
        Trade({.goods = gift, .grant = [] { WelcomeBackUtility::Postpone(PlayerData::Current()); }});
        AudioManager::Play_SFX(AudioClipId::DailyBonus);

        for (const Reward& reward : gift) {
            RewardItemController* item = AddReward(reward);
            if (reward.type == RewardType::IngameBoosterHammer) {
                item->CompleteAction = TellHammerCounter;
            }
        }
        Align(1.2f, 3.5f);
    }

private:
    static void TellHammerCounter() {
        const int hammers = PlayerData::Current().match3Data.GetIngameBoosterCount(BoosterType::Hammer);
        GlobalEvents().NotifyEvent(GlobalEventId::HammerChange, hammers);
    }

    bool hasPaid = false;
};

REGISTER_COMPONENT(PopupWelcomeBack);

} // namespace plum
