#pragma once

#include "ui/popup/popup_base.h"

#include <string>

namespace plum {

class Countdown;
class Label;

/// Six bonus steps, each for an ad or a purchase, beside a rolling day. So far it can only be shown: it has
/// no rewards and no popup type.
namespace ADsIAPBonusUtility {

bool Available();
int GetCurrentBonusCounter();
void IncreaseADsIAPBonusCounter();
/// Starts a new day when the last is over.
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
