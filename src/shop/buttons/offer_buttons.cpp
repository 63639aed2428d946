// The home screen's buttons of the timed packs, the wheel, the free gifts and remove-ads.

#include "ads/tracking/tracker.h"
#include "core/sound/audio.h"
#include "shop/gifts/gift_rules.h"
#include "shop/offers/timed_packs.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

/// Counts a timed pack's offer down, and hides when it is over or bought.
class TimedPackButton : public Component {
    void OnCreate() override {
        ProductDelivered().Add(this, [this](const std::string& productId) {
            if (productId == TimedPack::Of(pack).productId) {
                Hide();
            }
        });
    }

    void OnShow() override {
        const TimedPack& offer = TimedPack::Of(pack);
        if (offer.Available()) {
            countdown->Start([&offer] { return offer.SecondsOnOffer(); }, [this] { Hide(); });
        } else {
            Hide();
        }
    }

    void ButtonPressed() {
        AudioManager::Play_SFX(AudioClipId::PopupOpen);
        OpenPopup(TimedPack::Of(pack).popup);
    }

    void Hide() { Owner()->SetActive(false); }

    PackId pack = PackId::Starter;
    Ref<Countdown> countdown;

    FIELDS(TimedPackButton, pack, countdown);
    HANDLERS(ButtonPressed);
};

/// Shows a badge while the player has a wheel ticket.
class SpinButton : public Component {
    /// A ticket may be won at home, and a new day brings one.
    void OnUpdate() override { warningObject->SetActive(SpinUtility::Available()); }

    void ButtonPressed() {
        AudioManager::Play_SFX(AudioClipId::PopupOpen);
        OpenPopup(PopupType::PopupSpin);
    }

    Ref<SceneObject> warningObject;

    FIELDS(SpinButton, warningObject);
    HANDLERS(ButtonPressed);
};

class FreeGemAdsButton : public Component {
    void ButtonPressed() {
        OpenPopup(PopupType::PopupFreeGemAds);
        Tracker::LogEvent("free_gift_button");
    }

    HANDLERS(ButtonPressed);
};

class RemoveAdsButton : public Component {
    void ButtonPress() {
        AudioManager::Play_SFX(AudioClipId::PopupOpen);
        OpenPopup(PopupType::PopupRemoveAds);
    }

    HANDLERS(ButtonPress);
};

REGISTER_COMPONENT(TimedPackButton);
REGISTER_COMPONENT(SpinButton);
REGISTER_COMPONENT(FreeGemAdsButton);
REGISTER_COMPONENT(RemoveAdsButton);

} // namespace plum
