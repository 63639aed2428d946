#include "shop/shops/purchase_booster_popup.h"

#include "core/save/model.h"
#include "core/sound/sound_sfx.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "shop/store/selling.h"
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
    if (!SpendGems(gemCost)) {
        OpenPopup(PopupType::PopupGetMoreGems);
        return;
    }

    PlayerData& player = PlayerData::Current();
    player.match3Data.AddIngameBooster(index, rewardCount);
    Model::Instance().WriteRecord();

    gemCountText->SetNumber(player.gemCount);
    SoundSFX::Play(SFXIndex::BuyBooster);
    Accept();
    Dismiss();
}

} // namespace plum
