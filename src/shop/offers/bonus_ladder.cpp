#include "shop/offers/bonus_ladder.h"

#include "core/records/player_data.h"
#include "core/tables/progression.h"
#include "engine/graphics/label.h"
#include "shop/offers/rolling_day.h"
#include "shop/store/store_manager.h"
#include "ui/widgets/countdown.h"

namespace plum {

REGISTER_COMPONENT(UIADsIAPBonusPack);
REGISTER_COMPONENT(PopupADsIAPBonus);

namespace {

constexpr int kSteps = 6;

} // namespace

bool ADsIAPBonusUtility::Available() {
    return PlayerData::Current().match3Data.level >= Progression::Instance().features.bonusLadder;
}

int ADsIAPBonusUtility::GetCurrentBonusCounter() {
    return PlayerData::Current().adsIAPBonusCounter;
}

void ADsIAPBonusUtility::IncreaseADsIAPBonusCounter() {
    PlayerData::Current().adsIAPBonusCounter = (GetCurrentBonusCounter() + 1) % kSteps;
}

int ADsIAPBonusUtility::GetRemainingTimeInSeconds() {
    return SecondsOfRollingDay(PlayerData::Current().adsIAPBonusExpiredTime);
}

void UIADsIAPBonusPack::Init() {
    if (type == BonusPackType::ADS) {
        costText->SetKey("free");
    } else if (const StoreProduct* product = IAPManager::Instance().GetProduct(productId)) {
        costText->SetText(product->localizedPriceString);
    }
}

void UIADsIAPBonusPack::ShowOnly(const SceneObject* look) {
    for (SceneObject* candidate : {claimedObj.Get(), currentObj.Get(), lockedObj.Get()}) {
        candidate->SetActive(candidate == look);
    }
}

void PopupADsIAPBonus::OnStart() {
    if (ADsIAPBonusUtility::Available()) {
        countdown->Start(ADsIAPBonusUtility::GetRemainingTimeInSeconds);
    }
    UpdateRewardPack();
}

void PopupADsIAPBonus::UpdateRewardPack() {
    const int current = ADsIAPBonusUtility::GetCurrentBonusCounter();
    int index = 0;
    for (UIADsIAPBonusPack* step : bonusPacks->GetComponentsInChildren<UIADsIAPBonusPack>()) {
        step->Init();
        if (index < current) {
            step->SetAsClaimed();
        } else if (index == current) {
            step->SetAsCurrent();
        } else {
            step->SetAsNext();
        }
        ++index;
    }
}

} // namespace plum
