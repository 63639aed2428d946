#pragma once

#include "engine/scene/binding.h"
#include "ui/popup/popup_type.h"

#include <functional>
#include <variant>

namespace plum {

class CanvasGroup;

/// What a popup hands its opener with an answer; often nothing.
using PopupValue = std::variant<std::monostate, bool, int>;

/// The designer's note on which counters belong with a popup.
struct CurrencyInfo {
    bool showCurrency = false;
    bool showSetting = false;
    bool showMoreGem = false;
    bool showMoreCoin = false;

    FIELDS(CurrencyInfo, showCurrency, showSetting, showMoreGem, showMoreCoin);
};

/// A screen on the stack of the `PopupSystem`. By itself it appears and goes at once, and never allows
/// closing; most popups derive from `StandardPopup`.
///
/// It hears `OnCreate`, then `Show` inside the opening call; then the opener sets its events and arguments;
/// then it hears `OnStart`. Coming back from a temporary hide it hears `Show` again, but not `OnStart`.
class PopupBase : public Component {
public:
    virtual bool CanClose() const { return canClose && cancelable; }

    virtual void Show();
    /// Plays its closing, which must end in `TerminateInternal`. Only the popup system calls it.
    virtual void Close(bool forceDestroying);

    /// It is on top again, and was showing all along.
    virtual void Reactive() {}

    /// Closes the top popup, whichever that is, if it allows closing.
    void CloseInternal();
    /// Closes this popup wherever it is on the stack, whether or not it allows closing.
    void Dismiss();
    /// Destroys or only hides it, then raises `OnCloseEvent`.
    void TerminateInternal(bool forceDestroying);

    // For the opener to set. Only `OnCloseEvent` is raised here, also on a temporary hide; a class raises
    // those of the others that it offers, with `Invoke(PostAnimateHideEvent)` or `Accept(value)`.

    std::function<void()> PostAnimateShowEvent;
    std::function<void()> PreAnimateHideEvent;
    std::function<void()> PostAnimateHideEvent;
    std::function<void()> OnCloseEvent;
    std::function<void(PopupValue)> AcceptEvent;
    std::function<void(PopupValue)> DenyEvent;

    CurrencyInfo info;
    bool cancelable = true;
    /// Set by the popup itself, as a rule once its opening has ended.
    bool canClose = false;
    PopupType type = PopupType::None;

protected:
    /// Finds `canvasGroup` and `panel`; a subclass that overrides it calls it first.
    void OnLoaded() override;

    /// Springs `panel` up to its size; then it allows closing, and calls `onOpened`.
    void PlayStandardOpening(std::function<void()> onOpened = {});
    /// Fades and shrinks; then it calls `beforeEnding`, and ends.
    void PlayStandardClosing(bool forceDestroying, std::function<void()> beforeEnding = {});

    void Accept(PopupValue value = {}) const;
    void Deny(PopupValue value = {}) const;

    // These do nothing on an inactive popup.

    void DelayDo(std::function<void()> action);
    void DelayDo(Wait wait, std::function<void()> action);
    /// Runs the action as soon as the condition is false: at once, or at the end of a frame.
    void LoopDelayDo(std::function<bool()> condition, std::function<void()> action);

    /// Hands on the answer to a request that is under way, unless the popup has gone by then.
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

    /// Ends a closing that is under way without its consequences, and undoes its fading.
    void CancelClosing();
};

/// A popup with the standard opening and closing, and nothing else: the base of most.
class StandardPopup : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;
};

} // namespace plum
