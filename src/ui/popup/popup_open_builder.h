#pragma once

#include "ui/popup/popup_base.h"
#include "ui/popup/popup_type.h"

#include <functional>

namespace plum {

class PopupSystem;

/// One request to open a popup:
///
///     PopupBase* popup = PopupSystem::GetOpenBuilder()
///                            .SetType(PopupType::PopupGemStore)
///                            .SetCurrentPopupBehaviour(CurrentPopupBehaviour::HideTemporary)
///                            .Open();
class PopupOpenBuilder {
public:
    explicit PopupOpenBuilder(PopupSystem& popupSystem);

    PopupOpenBuilder& SetType(PopupType popupType);
    PopupOpenBuilder& SetCurrentPopupBehaviour(CurrentPopupBehaviour behaviour);
    PopupOpenBuilder& SetBackgroundEffectEnabled(bool enabled);
    /// What a tap outside the popup does, in place of closing it; with null it does nothing.
    PopupOpenBuilder& SetBackBlockerEvent(std::function<void()> action);
    PopupOpenBuilder& SetDelayTime(float seconds);
    PopupOpenBuilder& SetCancelable(bool canCancel);

    /// Null, and logged, when the type has no prefab.
    PopupBase* Open() const;

    /// `T` is the popup's class, or an interface that it implements for callers in a lower layer. If the
    /// popup is not a `T`, it still opens, but the result is null.
    template <class T>
    T* Open() const {
        return dynamic_cast<T*>(Open());
    }

private:
    friend class PopupSystem;

    PopupType type = PopupType::None;
    CurrentPopupBehaviour currentPopupBehaviour = CurrentPopupBehaviour::Close;
    bool backgroundEffectEnabled = true;
    /// Empty leaves the prefab's own value.
    std::optional<bool> cancelable = true;
    std::function<void()> backBlockerEvent;
    float delayTime = 0;
};

} // namespace plum
