#include "core/records/player_data.h"
#include "core/text/localization.h"
#include "engine/base/text.h"
#include "engine/graphics/label.h"
#include "engine/ui/slider.h"
#include "shop/offers/piggy_bank.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

/// Shows the bank's gems. With enough gems it sells them, and a purchase raises `AcceptEvent`. Otherwise it
/// sends the player to a level.
class PopupPiggyBank : public StandardPopup {
    void OnStart() override {
        const PiggyBankData& bank = PlayerData::Current().piggyBankData;
        const IntegerRange range = PiggyBankUtility::GetSmashRange(bank.level);
        productId = PiggyBankUtility::GetIapProductId();
        shownGems = bank.gemCount;

        gemText->SetNumber(shownGems);
        minGemText->SetNumber(range.min);
        maxGemText->SetNumber(range.max);
        progress->SetMaxValue(static_cast<float>(range.max));
        progress->SetValue(static_cast<float>(shownGems));
        threshold->SetMaxValue(static_cast<float>(range.max));
        threshold->SetValue(static_cast<float>(range.min));

        const bool full = PiggyBankUtility::CanSmash();
        fullState->SetActive(full);
        normalState->SetActive(!full);
        if (full) {
            ShowPrice(productId, priceText);
            countdown->Start(PiggyBankUtility::Get_RemainingTime_To_PeriodExpired);
        } else {
            // In every language, "300" is the placeholder for the threshold.
            normalText->SetText(ReplaceAll(Localize(normalText->Key()), "300", std::to_string(range.min)));
        }
    }

    void PressPlayButton() { OpenPopup(PopupType::PopupRequirePlayMatch3); }

    void BuyButtonPress() {}

    void PressBuyButton() {
        // The player gets the gems that are shown, even if the period ends and empties the bank meanwhile.
        const Rewards stash = {{RewardType::CurrencyGem, shownGems}};
        const auto celebrate = [stash, accept = AcceptEvent] {
            Invoke(accept, PopupValue());
            ShowRewardsOfOffer(PopupType::PopupPiggyBank, stash);
        };
        Sell(
            {.productId = productId, .position = "popup_piggy_bank", .goods = stash, .celebrate = celebrate});
    }

    /// Each holds the pig, the caption and the button of its state.
    Ref<SceneObject> fullState;
    Ref<SceneObject> normalState;
    Ref<Label> normalText;
    Ref<Label> priceText;
    Ref<Countdown> countdown;
    Ref<Label> gemText;
    Ref<Label> minGemText;
    Ref<Label> maxGemText;
    Ref<Slider> progress;
    /// Its handle marks the threshold on the bar.
    Ref<Slider> threshold;

    FIELDS_EXTENDING(PopupPiggyBank, StandardPopup, fullState, normalState, normalText, priceText, countdown,
                     gemText, minGemText, maxGemText, progress, threshold);
    HANDLERS_EXTENDING(StandardPopup, PressPlayButton, PressBuyButton, BuyButtonPress);

    std::string productId;
    int shownGems = 0;
};

REGISTER_COMPONENT(PopupPiggyBank);

} // namespace plum
