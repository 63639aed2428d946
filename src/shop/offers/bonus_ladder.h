#pragma once

#include "ui/popup/popup_base.h"

#include <string>

namespace plum {

class Countdown;
class Label;

/// Dormant: six bonus steps, each for an ad or a purchase, with a 24-hour countdown. It has no rewards and no
/// popup type, and can only be shown.
namespace ADsIAPBonusUtility {

bool Available();
int GetCurrentBonusCounter();
void IncreaseADsIAPBonusCounter();
/// Restarts the 24 hours when they are over.
int GetRemainingTimeInSeconds();

} // namespace ADsIAPBonusUtility

NAMED_ENUM(BonusPackType, ADS = 0, IAP = 1);

/// One step, in one of its three looks.
class UIADsIAPBonusPack : public Component {
public:
    void Init();

    void SetAsClaimed() { ShowOnly(claimedObj); }

    void SetAsCurrent() { ShowOnly(currentObj); }

    void SetAsNext() { ShowOnly(lockedObj); }

private:
    void ShowOnly(const SceneObject* look);

    BonusPackType type = BonusPackType::ADS;
    std::string productId;
    Ref<Label> costText;
    Ref<SceneObject> claimedObj;
    Ref<SceneObject> currentObj;
    Ref<SceneObject> lockedObj;

    FIELDS(UIADsIAPBonusPack, type, productId, costText, claimedObj, currentObj, lockedObj);
};

/// The prefab is "shop/bonus_ladder".
class PopupADsIAPBonus : public PopupBase {
public:
    void UpdateRewardPack();

private:
    void OnStart() override;

    Ref<SceneObject> bonusPacks;
    Ref<Countdown> countdown;

    FIELDS_EXTENDING(PopupADsIAPBonus, PopupBase, bonusPacks, countdown);
};

} // namespace plum
