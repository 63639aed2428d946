#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/tables/prices.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/currency_bar.h"

namespace plum {

/// Sells a refill of the lives for gems, and one life for an ad. `AcceptEvent` follows either.
class PopupStaminaStore : public StandardPopup, public StaminaTimeDisplay {
public:
    void UpdateStaminaTimeText(const std::string& text) override { countdown->label->SetText(text); }

private:
    void OnShow() override { UpdateStamina(); }

    void OnStart() override {
        costText->SetNumber(Prices::Instance().gemPrices.livesRefill);
        // The currency bar may have passed in the countdown text of unlimited lives.
        UpdateStamina();
    }

    void OnPause(bool) override { UpdateStamina(); }

    void OnFocus(bool) override { UpdateStamina(); }

    void UpdateStamina() {
        Stamina& stamina = PlayerData::Current().stamina;
        stamina.AddEarned();
        staminaCountText->SetNumber(stamina.Left());

        // Lives can refill while the popup is open, and full lives must not be sold.
        for (Button* offer : offers) {
            offer->SetInteractable(!stamina.IsFull());
        }

        if (stamina.IsFull()) {
            countdown->Stop();
            UpdateStaminaTimeText(Localize("lives_bar_full"));
        } else {
            countdown->Start([&stamina] { return stamina.GetRemainingTime(); }, [this] { UpdateStamina(); });
        }
    }

    void Refill() {
        if (!GiveLives(Stamina::MaxStaminaCount, Prices::Instance().gemPrices.livesRefill, this)) {
            OpenPopup(PopupType::PopupGemStore);
        }
    }

    void ReceiveLife() {
        OfferForAd({.placement = "stamina_store", .grant = [self = Ref(this)] { GiveLives(1, 0, self); }});
    }

    /// `popup` is null if it was closed during the ad.
    static bool GiveLives(int count, int gems, PopupStaminaStore* popup) {
        if (!Trade({.price = Gems(gems),
                    .goods = {{RewardType::CurrencyStamina, count}},
                    .tell = Tell::PriceAndGoods})) {
            return false;
        }

        AudioManager::Play_SFX(AudioClipId::Purchased);
        if (popup) {
            popup->Accept();
            popup->Dismiss();
        }
        return true;
    }

    Ref<Countdown> countdown;
    Ref<Label> staminaCountText;
    Ref<Label> costText;
    std::vector<Ref<Button>> offers;

    FIELDS_EXTENDING(PopupStaminaStore, StandardPopup, countdown, staminaCountText, costText, offers);
    HANDLERS_EXTENDING(StandardPopup, Refill, ReceiveLife);
};

REGISTER_COMPONENT(PopupStaminaStore);

} // namespace plum
