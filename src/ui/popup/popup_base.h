#pragma once

#include "engine/scene/binding.h"
#include "ui/popup/popup_type.h"

#include <functional>
#include <variant>

namespace plum {

class CanvasGroup;

/// The value that a popup passes to `AcceptEvent` or `DenyEvent`; often empty.
using PopupValue = std::variant<std::monostate, bool, int>;

/// Which currency counters the designer wants shown with a popup.
struct CurrencyInfo {
    bool showCurrency = false;
    bool showSetting = false;
    bool showMoreGem = false;
    bool showMoreCoin = false;

    FIELDS(CurrencyInfo, showCurrency, showSetting, showMoreGem, showMoreCoin);
};

/// A screen on the stack of the `PopupSystem`. This base class has no animation and never allows closing;
/// most popups derive from `StandardPopup`.
///
/// `OnCreate` and then `Show` run inside the opening call. Then the opener sets events and arguments, and
/// then `OnStart` runs. After a temporary hide, `Show` runs again, but `OnStart` does not.
class PopupBase : public Component {
public:
    virtual bool CanClose() const { return canClose && cancelable; }

    virtual void Show();
    /// Plays the closing animation, which must end in `TerminateInternal`. Only the popup system calls it.
    virtual void Close(bool forceDestroying);

    /// Called when it becomes the top popup again without having been hidden.
    virtual void Reactive() {}

    /// Closes the top popup, whichever that is, if it allows closing.
    void CloseInternal();
    /// Closes this popup wherever it is on the stack, whether or not it allows closing.
    void Dismiss();
    /// Destroys or only hides it, then raises `OnCloseEvent`.
    void TerminateInternal(bool forceDestroying);

    // Set by the opener. This class raises only `OnCloseEvent`, also on a temporary hide. A subclass raises
    // the others that it supports, with `Invoke(PostAnimateHideEvent)` or `Accept(value)`.

    std::function<void()> PostAnimateShowEvent;
    std::function<void()> PreAnimateHideEvent;
    std::function<void()> PostAnimateHideEvent;
    std::function<void()> OnCloseEvent;
    std::function<void(PopupValue)> AcceptEvent;
    std::function<void(PopupValue)> DenyEvent;

    CurrencyInfo info;
    bool cancelable = true;
    /// Set by the popup itself, usually when its opening animation has ended.
    bool canClose = false;
    PopupType type = PopupType::None;

protected:
    /// Finds `canvasGroup` and `panel`; a subclass that overrides it calls it first.
    void OnLoaded() override;

    /// Springs `panel` up to its size; then it allows closing, and calls `onOpened`.
    void PlayStandardOpening(std::function<void()> onOpened = {});
    /// Fades and shrinks the popup, calls `beforeEnding`, and terminates it.
    void PlayStandardClosing(bool forceDestroying, std::function<void()> beforeEnding = {});

    void Accept(PopupValue value = {}) const;
    void Deny(PopupValue value = {}) const;

    // These do nothing on an inactive popup.

    void DelayDo(std::function<void()> action);
    void DelayDo(Wait wait, std::function<void()> action);
    /// Runs the action as soon as the condition is false: at once, or at the end of a frame.
    void LoopDelayDo(std::function<bool()> condition, std::function<void()> action);

    /// Passes the response of a running request to `handler`, unless the popup is gone by then.
    template <class Response, class Handler>
    void StartWebRequest(Answer<Response> request, Handler handler) {
        LoopDelayDo([request] { return !request.IsGiven(); },
                    [request, handler] { handler(request.Value()); });
    }

    Ref<CanvasGroup> canvasGroup;
    /// What the standard opening and closing scale; by default the whole popup.
    Ref<SceneObject> panel;

    FIELDS(PopupBase, cancelable, panel, info);
    HANDLERS(CloseInternal);

private:
    friend class PopupSystem;

    /// Stops a running closing animation without raising its events, and makes the popup opaque again.
    void CancelClosing();
};

/// A popup with the standard opening and closing, and nothing else: the base of most.
class StandardPopup : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;
};

} // namespace plum
