#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "engine/base/event.h"
#include "engine/graphics/label.h"
#include "shop/rewards/reward_popup.h"
#include "ui/widgets/social_page.h"

#include <utility>

namespace plum {

/// Sends the player to the game's page on a social network, and pays when they come back.
class PopupLikeFb : public StandardPopup {
    void Close(bool forceDestroying) override {
        Invoke(PreAnimateHideEvent);
        TerminateInternal(forceDestroying);
    }

    void OnCreate() override { rewardText->SetText(fmt::format("+{}", reward.amount)); }

    void OnPause(bool paused) override {
        if (!paused) {
            OnReturn();
        }
    }

    void LikeButtonPress() {
        isLiked = true;
        page->Open();
    }

    void OnReturn() {
        if (!std::exchange(isLiked, false)) {
            return;
        }

        PlayerData::Current().fbLiked = true;
        GiveRewards({reward}, {.replacing = this, .spacing = {2, 0}});
        Tracker::LogEvent("like_fanpage");
    }

    Reward reward;
    Ref<Label> rewardText;
    Ref<SocialPage> page;

    FIELDS_EXTENDING(PopupLikeFb, StandardPopup, reward, rewardText, page);
    HANDLERS_EXTENDING(StandardPopup, LikeButtonPress);

    bool isLiked = false;
};

REGISTER_COMPONENT(PopupLikeFb);

} // namespace plum
