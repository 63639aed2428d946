#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"
#include "ui/popup/popup_base.h"
#include "ui/widgets/edge_snap.h"

#include <string>

namespace plum {

class Image;
class Label;

/// Sells the map engine's boosters for gems, and raises `AcceptEvent` after a purchase.
class PopupPurchaseBooster : public StandardPopup {
public:
    void Show() override;
    /// For the opener to call right after opening; the texts are translated already.
    void SetData(BoosterType booster, std::string title, std::string desc, int cost, int amount,
                 Sprite boosterSprite);

private:
    void OnCreate() override;
    void BuyButtonPressed();

    Ref<Label> titleText;
    Ref<Label> descText;
    Ref<Label> costText;
    Ref<Label> amountText;
    Ref<Image> boosterImage;
    /// The counter, which slides in from above.
    Ref<SceneObject> gem;
    Ref<Label> gemCountText;

    FIELDS_EXTENDING(PopupPurchaseBooster, StandardPopup, titleText, descText, costText, amountText,
                     boosterImage, gem, gemCountText);
    HANDLERS_EXTENDING(StandardPopup, BuyButtonPressed);

    UIEdgeSnapPosition gemSnapPos;
    int rewardCount = 0;
    int gemCost = 0;
    BoosterType index = BoosterType::Hammer;
};

} // namespace plum
