#include "shop/shops/purchase_booster_popup.h"

#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/sound/sound_sfx.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupPurchaseBooster);

void PopupPurchaseBooster::OnCreate() {
    gemSnapPos = UIEdgeSnapPosition(gem, 0, 1.2f);
}

void PopupPurchaseBooster::Show() {
    gemCountText->SetNumber(PlayerData::Current().gemCount);
    gemSnapPos.SetPositionVisibility(false);
    gemSnapPos.Show(0.35f).SetEase(Ease::OutBack);
    PlayStandardOpening();
}

void PopupPurchaseBooster::SetData(BoosterType booster, std::string title, std::string desc, int cost,
                                   int amount, Sprite boosterSprite) {
    index = booster;
    gemCost = cost;
    rewardCount = amount;

    titleText->SetText(std::move(title));
    descText->SetText(std::move(desc));
    costText->SetNumber(cost);
    amountText->SetText(fmt::format("x{}", amount));
    boosterImage->sprite = boosterSprite;
}

void PopupPurchaseBooster::BuyButtonPressed() {
    if (!Trade({.price = Gems(gemCost), .goods = {{RewardOf(index), rewardCount}}})) {
        OpenPopup(PopupType::PopupGetMoreGems);
        return;
    }

    gemCountText->SetNumber(PlayerData::Current().gemCount);
    SoundSFX::Play(SFXIndex::BuyBooster);
    Accept();
    Dismiss();
}

} // namespace plum
