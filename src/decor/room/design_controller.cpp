#include "decor/room/design_controller.h"

#include "ads/advertisement_manager.h"
#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/records/player_data.h"
#include "core/save/model.h"
#include "core/sound/audio.h"
#include "core/util/service_utility.h"
#include "decor/panels/edit_room_view.h"
#include "decor/panels/price_panel.h"
#include "decor/panels/variant_picker.h"
#include "decor/room/design_item_effect.h"
#include "decor/room/offer_icon.h"
#include "engine/base/lists.h"
#include "engine/graphics/atlas_set.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_utility.h"
#include "ui/widgets/currency_bar.h"
#include "ui/widgets/touch_relays.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(DesignController);

namespace {

constexpr auto kVariantAdPlacement = "unlock_variant";
constexpr int kFirstLook = 0;

OfferIcon& IconOf(const DesignItemView& item) {
    return *item.GetIcon()->GetComponent<OfferIcon>();
}

std::optional<Currency> PriceOfVariant(const DesignItemData& data, int index) {
    const bool listed = HasIndex(data.variantCosts, index);
    return listed ? std::optional(data.variantCosts[index]) : std::nullopt;
}

/// Gives the player a look whose room may have been left, or loaded anew, since it was ordered.
std::function<void()> GiveLate(const std::string& itemId, int look) {
    return [roomId = Model::Instance().playRoomData.FilledForRoomId(), itemId, look] {
        if (Model::Instance().GiveLook(roomId, itemId, look)) {
            GlobalEventObserver::InvokeDecorUnlockEvent();
        }
    };
}

} // namespace

void DesignController::Initialize(const DesignItems& items) {
    for (const Ref<DesignItemView>& item : items) {
        IconOf(*item).Setup(*item);
        IconOf(*item).SetVisible(false, false);
        if (item->IsUnlocked()) {
            item->SetVariant(std::max(item->Data().variantIndex, 0));
            unlockedItems.push_back(item);
        } else {
            item->ShowUnbought();
            remainingItems.push_back(item);
        }
        BindItem(item);
    }

    UpdateVisibleIcon(nullptr);
    currencyView->stamina = &PlayerData::Current().stamina;
    BindPanels(items);
}

void DesignController::BindItem(DesignItemView* item) {
    item->Owner()->GetComponent<DesignItemTouchTrigger>()->touchAction = [this, item] {
        OnDesignItemTouched(item);
    };
    item->GetIcon()->GetComponent<IconTouchHandler>()->OnPointerClickAction = [this, item] {
        OnDesignIconTouched(item);
    };
}

void DesignController::BindPanels(const DesignItems& items) {
    selectedItemInfoView->UnlockCondition = [this] { return ItemUnlockCondition(); };
    selectedItemInfoView->UnlockConfirmEvent = [this] { return ItemUnlockConfirmed(); };

    variantSelectView->ShowEvent = [this] { ShowItemVariant(); };
    variantSelectView->ChangeEvent = [this](int index) { ChangeItemVariant(index); };
    variantSelectView->ApplyPredicateEvent = [] { return true; };
    variantSelectView->ApplyValidateEvent = [this](auto response) { ApplyItemVariantValidate(response); };
    variantSelectView->ExitEvent = [this] { ExitItemVariant(); };

    editRoomView->Initialize(items);
    editRoomView->IconClickEvent = [this](DesignItemView* item) { OnDesignItemTouched(item); };
    editRoomView->IconLockEvent = [this](DesignItemView* item) { OnDesignIconTouched(item); };
}

// Touches

void DesignController::Select(DesignItemView* item) {
    selectedItem = item;
    selectedItemVariantIndex = item->Data().variantIndex;
    // Other threads decode them while the picker opens.
    Owner()->GetComponent<AtlasSet>()->Hold(item->AllPictures());
}

void DesignController::OnDesignItemTouched(DesignItemView* item) {
    if (!IsTouchEnabled || !item->IsUnlocked()) {
        return;
    }

    Select(item);
    AudioManager::Play_SFX(AudioClipId::ItemSelect);
    UITransitionEvents().NotifyEvent(UITransitionEventId::ShowVariant);
}

void DesignController::OnDesignIconTouched(DesignItemView* item) {
    if (!IsTouchEnabled) {
        return;
    }

    Select(item);
    AudioManager::Play_SFX(AudioClipId::ItemSelect);
    if (item->Data().paid) {
        UITransitionEvents().NotifyEvent(UITransitionEventId::ShowVariant);
        return;
    }

    const Currency& price = item->Data().costToUnlock;
    const bool inGems = price.type != CurrencyType::Coin;
    PlayerData::Current().costGem = inGems;
    selectedItemInfoView->Setup(item->LocalizedName(), price.value, SpriteOf(price.type),
                                item->GetIcon()->WorldRect().Center());
    selectedItemInfoView->PayLateEvent = GiveLate(item->GetId(), kFirstLook);
    selectedItemInfoView->PlayDecreaseCoinEffectEvent = [this, inGems](float duration, int delta) {
        if (inGems) {
            currencyView->PlayChangeGemAnim(duration, delta);
        } else {
            currencyView->PlayChangeCoinAnim(duration, delta);
        }
    };

    UITransitionEvents().NotifyEvent(UITransitionEventId::ItemInfoOpen);
    UITransitionEvents().NotifyEvent(UITransitionEventId::HideEdit);
}

// Offers

void DesignController::UpdateVisibleIcon(const DesignItemView* paidItem) {
    const size_t room = paidItem ? kMaxOffers + 1 : kMaxOffers;

    for (const Ref<DesignItemView>& item : remainingItems) {
        const bool offered = Contains(activeIconList, item.Get(), &Ref<DesignItemView>::Get);
        if (activeIconList.size() < room && !offered && item->IsDependenciesUnlocked(paidItem) &&
            CheckPreviousItemUnlocked(*item, paidItem)) {
            activeIconList.push_back(item);
            // After a purchase the picker opens next. The new icons appear with the others when it closes.
            IconOf(*item).SetVisible(!paidItem, false);
        }
    }
}

bool DesignController::CheckPreviousItemUnlocked(const DesignItemView& item,
                                                 const DesignItemView* paidItem) const {
    return std::ranges::none_of(remainingItems, [&](const Ref<DesignItemView>& other) {
        return other != paidItem && other->GetId() == item.Data().previousId;
    });
}

void DesignController::SetActiveIconsVisible(bool active, bool fadeAnim) {
    for (const Ref<DesignItemView>& item : activeIconList) {
        IconOf(*item).SetVisible(active, fadeAnim);
    }
}

// Paying for an item

bool DesignController::ItemUnlockCondition() {
    if (CanAfford(selectedItem->Data().costToUnlock)) {
        return true;
    }

    Invoke(UnlockItemFailedEvent, selectedItem.Get());
    return false;
}

bool DesignController::ItemUnlockConfirmed() {
    DesignItemData& data = selectedItem->Data();
    if (data.unlocked || data.paid) {
        return true;
    }

    // An item paid with an ad still raises both change events, with 0.
    const Currency& price = data.costToUnlock;
    const Rewards noChange{{RewardType::CurrencyGem, 0}, {RewardType::CurrencyCoin, 0}};
    const bool costsMoney = price.type == CurrencyType::Coin || price.type == CurrencyType::Gem;
    // Once `paid` is set the item is in every save, so it is never charged twice.
    const auto markPaid = [&data] { data.paid = true; };
    if (!Trade({.price = price, .goods = costsMoney ? Rewards() : noChange, .grant = markPaid})) {
        // The money was spent elsewhere during the flight, for which the counter has already counted down.
        TellCounter(RewardType::CurrencyCoin);
        TellCounter(RewardType::CurrencyGem);
        return false;
    }

    UpdateVisibleIcon(selectedItem);
    GlobalEventObserver::InvokeDecorUnlockEvent();
    return true;
}

// Choosing a look

void DesignController::ShowItemVariant() {
    DesignItemData& data = selectedItem->Data();
    data.BeginPreview();

    std::vector<VariantOffer> offers;
    for (int index = 0; index < selectedItem->GetVariantCount(); ++index) {
        const auto price = data.IsVariantUnlocked(index) ? std::nullopt : PriceOfVariant(data, index);
        offers.push_back({selectedItem->PreviewOf(index), price});
    }

    variantSelectView->Setup(offers, selectedItem->GetIcon()->WorldPosition(), data.unlocked);
    StartRoutine(variantSelectView->SelectVariantLater(std::max(data.variantIndex, 0)));

    selectedItem->SetVisualActive(true);
    if (itemEffectHandler) {
        itemEffectHandler->SetTarget(selectedItem->GetSpriteRenderers(), selectedItem->effectType);
    }
}

void DesignController::ChangeItemVariant(int variantIndex) {
    const int shown = selectedItem ? selectedItem->Data().variantIndex : 0;
    if (!selectedItem || (shown != variantIndex && shown != DesignItemView::DefaultVariantIndex)) {
        AudioManager::Play_SFX(AudioClipId::ItemSelect);
    }

    if (selectedItem) {
        selectedItem->SetVariant(variantIndex);
    }
    if (itemEffectHandler) {
        itemEffectHandler->PlayOnChange();
    }
}

void DesignController::ApplyItemVariantValidate(std::function<void()> response) {
    if (!selectedItem) {
        return;
    }

    const DesignItemData& data = selectedItem->Data();
    const auto apply = WhileAlive(this, [this, item = selectedItem, index = data.variantIndex, response] {
        ApplyVariant(*item, index, response);
    });

    const std::optional<Currency> price = PriceOfVariant(data, data.variantIndex);
    if (data.IsVariantUnlocked(data.variantIndex) || (price && price->type == CurrencyType::None)) {
        Trade({.grant = apply});
    } else if (!price) {
        return;
    } else if (price->type == CurrencyType::Gem) {
        if (!Trade({.price = *price, .grant = apply})) {
            variantSelectView->Refuse();
        }
    } else if (price->type == CurrencyType::Ads && !Ads().IsRewardedVideoAvailable() &&
               !ServiceUtility::InternetAvailable()) {
        PopupUtility::ShowPopupNoConnection();
    } else if (price->type == CurrencyType::Ads) {
        // `LogApplied` reports a watched ad, so only the failure is reported here.
        const auto failed = [] {
            AppEventTracker::LogEventRewardAd(kVariantAdPlacement, false);
            LogInfo("fail video reward unlock variant");
        };
        const auto giveLate = GiveLate(data.id, data.variantIndex);
        const auto grant = [self = Ref(this), apply, giveLate] { self ? apply() : giveLate(); };
        OfferForAd(
            {.placement = kVariantAdPlacement, .grant = grant, .onFailed = failed, .reportsResult = false});
    }
}

void DesignController::ApplyVariant(DesignItemView& item, int variantIndex,
                                    const std::function<void()>& response) {
    // Apply the look that was paid for, even if another was tapped while the ad was loading.
    item.SetVariant(variantIndex);
    item.Data().UnlockVariant(variantIndex);
    item.Data().EndPreview();
    if (selectedItem && selectedItem != &item) {
        // The ad's reward came late, and the player is choosing a look for something else.
        return;
    }
    selectedItem = nullptr;

    Guarded("applying a look", [&] {
        AudioManager::Play_SFX(AudioClipId::ItemApply);
        if (itemEffectHandler) {
            itemEffectHandler->PlayOnApply();
        }
        Invoke(response);
    });

    const bool bought = !item.IsUnlocked();
    if (bought) {
        UnlockItem(item);
        Guarded("unlocking an item", [&] { Invoke(UnlockItemFinishEvent, &item); });
        GlobalEventObserver::InvokeDecorApplyEvent();
    }
    LogApplied(item, bought);
}

void DesignController::LogApplied(const DesignItemView& item, bool bought) const {
    using namespace Analytics;

    const DesignItemData& data = item.Data();
    const std::optional<Currency> price = PriceOfVariant(data, data.variantIndex);
    UnlockType unlockType = UnlockType::NONE;
    if (price && price->type == CurrencyType::Ads) {
        AppEventTracker::LogEventRewardAd(kVariantAdPlacement, true);
        unlockType = UnlockType::_watch_ads;
    } else if (price && price->type == CurrencyType::Gem) {
        unlockType = UnlockType::_gem;
    }

    const auto action = bought ? DecorationAction::_buy_decoration : DecorationAction::_swap_decoration;
    AppEventTracker::LogEventDecoration(action, unlockType, roomName, data.id, data.variantIndex);
}

void DesignController::ExitItemVariant() {
    if (selectedItem) {
        selectedItem->SetVariant(selectedItemVariantIndex);
        selectedItem->Data().EndPreview();
    }
    selectedItem = nullptr;
}

void DesignController::UnlockItem(DesignItemView& item) {
    const auto isItem = [&item](const Ref<DesignItemView>& other) { return other == &item; };
    std::erase_if(remainingItems, isItem);
    std::erase_if(activeIconList, isItem);
    unlockedItems.emplace_back(&item);

    item.SetVisualActive(true);
    IconOf(item).SetVisible(false, false);
    item.Data().Unlock();
}

} // namespace plum
