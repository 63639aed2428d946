#pragma once

#include "engine/scene/binding.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

class CurrencyUIView;
class DesignItemEffectController;
class DesignItemView;
class EditRoomUIView;
class SelectedItemInfoUIView;
class VariantSelectingUIView;

using DesignItems = std::vector<Ref<DesignItemView>>;

/// The rules of furnishing: which items are on offer, what items and looks cost, and when they count as
/// bought. It fills the price panel and the picker, and handles their events.
///
/// An item is paid for first, and unlocked when its first look is applied.
class DesignController : public Component {
public:
    static constexpr size_t kMaxOffers = 4;

    /// Takes the room's items, in the order in which they are offered.
    void Initialize(const DesignItems& items);

    void OnDesignItemTouched(DesignItemView* item);
    void OnDesignIconTouched(DesignItemView* item);

    void SetActiveIconsVisible(bool active, bool fadeAnim);

    void SetActiveIconsVisibleWithAnim(bool active) { SetActiveIconsVisible(active, true); }

    int GetUnlockedItemCount() const { return static_cast<int>(unlockedItems.size()); }

    bool IsAllItemsUnlock() const { return remainingItems.empty(); }

    /// The items whose offer icons are shown.
    const DesignItems& Offers() const { return activeIconList; }

    std::function<void(DesignItemView*)> UnlockItemFinishEvent;
    /// Raised when the player cannot afford the item.
    std::function<void(DesignItemView*)> UnlockItemFailedEvent;
    /// For analytics.
    std::string roomName;
    bool IsTouchEnabled = false;

private:
    void BindItem(DesignItemView* item);
    void BindPanels(const DesignItems& items);
    void Select(DesignItemView* item);

    // Adds offers up to the limit. `paidItem`, if given, counts as unlocked and frees its place.
    void UpdateVisibleIcon(const DesignItemView* paidItem);
    bool CheckPreviousItemUnlocked(const DesignItemView& item, const DesignItemView* paidItem) const;

    // The price panel
    bool ItemUnlockCondition();
    bool ItemUnlockConfirmed();

    // The picker
    void ShowItemVariant();
    void ChangeItemVariant(int variantIndex);
    void ApplyItemVariantValidate(std::function<void()> response);
    void ApplyVariant(DesignItemView& item, int variantIndex, const std::function<void()>& response);
    void LogApplied(const DesignItemView& item, bool bought) const;
    void ExitItemVariant();
    void UnlockItem(DesignItemView& item);

    Ref<VariantSelectingUIView> variantSelectView;
    Ref<SelectedItemInfoUIView> selectedItemInfoView;
    Ref<CurrencyUIView> currencyView;
    Ref<EditRoomUIView> editRoomView;
    Ref<DesignItemEffectController> itemEffectHandler;

    FIELDS(DesignController, variantSelectView, selectedItemInfoView, currencyView, editRoomView,
           itemEffectHandler);

    DesignItems remainingItems;
    DesignItems unlockedItems;
    DesignItems activeIconList;
    Ref<DesignItemView> selectedItem;
    /// The look it had when it was selected.
    int selectedItemVariantIndex = 0;
};

} // namespace plum
