#pragma once

#include "core/singleton.h"
#include "engine/base/event.h"
#include "ui/popup/popup_open_builder.h"
#include "ui/tutorial/tutorial_target.h"

#include <vector>

namespace plum {

class BlockingImage;
class Camera;
class PopupBackgroundEffect;

/// Canvas pixels in one world unit of the popup layer, on every screen.
inline constexpr float kPopupPixelsPerUnit = 192;

/// Keeps the open popups on a stack, with a touch blocker below the top one and a dark sheet behind all.
///
/// It has its own camera and canvas above the scenes, and outlives them. Any callback that it runs may open
/// and close other popups.
class PopupSystem : public FlaggedComponentSingleton<PopupSystem> {
public:
    static constexpr auto kPrefab = "ui/popup_system";

    static PopupOpenBuilder GetOpenBuilder();

    PopupBase* Open(const PopupOpenBuilder& builder, bool showBlocker = true);
    /// Opens a popup without a builder. The popup keeps the `cancelable` of its prefab.
    PopupBase* ShowPopup(PopupType type, CurrentPopupBehaviour behaviour, bool exitByBackBlocker,
                         bool enableBackgroundEffect = true, float delayTime = 0);
    PopupBase* ShowPopup(PopupType type, CurrentPopupBehaviour behaviour,
                         std::function<void()> backBlockerPressedEvent, bool enableBackgroundEffect = true,
                         float delayTime = 0);

    /// Closes the top popup, if it allows closing.
    void ClosePopup();
    /// Only plays the popup's closing animation; the stack is not changed.
    void ClosePopup(PopupBase* popup, bool forceDestroying);
    /// Closes this popup wherever it is on the stack, ignoring `CanClose`. Harmless if it is not there.
    void Dismiss(const PopupBase* popup);
    /// Ignores `CanClose` and raises no event.
    void CloseAllPopupsImmediately();
    void CloseAllPopups();
    /// For a scene change: the popups stay in view until the loading screen has closed over them, or the bare
    /// scene would flash up. One that opens meanwhile, such as a late reward, is still there afterwards.
    void CloseAllPopupsWithScene();

    /// True also while a delayed popup waits.
    bool IsShowingPopup() const { return !popupInfoStack.empty(); }

    /// Null when there is none.
    PopupBase* TopPopup() const;
    PopupBase* FindPopup(PopupType type) const;

    void SetBackBlockerPressedEventOfCurrentPopup(std::function<void()> action);
    void ForceBackgroundEffectActive(bool on);
    /// Saves the player data.
    void Save();

    Ref<Camera> popupCamera;
    /// The parent of the popups.
    Ref<SceneObject> rootTransform;
    /// Holds the toast, and hides with it.
    Ref<SceneObject> addOnTransform;
    /// For sprites that fly above the popups and outlive them; its space is the popup camera's world.
    Ref<SceneObject> effectsTransform;
    std::vector<TutorialTarget> List_Tutorial_Target;

    /// A popup has been created.
    Event<PopupBase*> ShowPopupEvent;
    Event<PopupBase*> ClosePopupEvent;
    /// `ClosePopup` has emptied the stack.
    Event<> ClearPopupEvent;
    Event<PopupType> PlaySFXOnShowEvent;
    Event<PopupType> PlaySFXOnCloseEvent;

private:
    friend class PopupBase;

    enum class Presence {
        Waiting,
        Shown,
        Hidden
    };

    struct PopupInfo {
        PopupType type = PopupType::None;
        Ref<PopupBase> instance;
        bool enableBackgroundEffect = true;
        std::function<void()> backBlockerPressedEvent;
        Presence presence = Presence::Waiting;
    };

    void OnCreate() override;

    PopupBase* Create(PopupType type);
    void HandleCurrentPopup(CurrentPopupBehaviour behaviour);
    void Reveal(const PopupBase* popup);
    void ResumeTopPopup();
    void BeginClosing(PopupBase* popup, bool forceDestroying);
    void CloseCoveredPopups();
    void CloseEach(const std::vector<PopupInfo>& popups);
    void OnPopupTerminate();
    void PlaceBackBlocker();
    void EndLeftovers();
    PopupInfo* InfoOf(const PopupBase* popup);

    Ref<PopupBackgroundEffect> bgEffect;
    Ref<BlockingImage> backBlocker;

    FIELDS(PopupSystem, popupCamera, bgEffect, backBlocker, rootTransform, addOnTransform, effectsTransform,
           List_Tutorial_Target);

    /// The top is last.
    std::vector<PopupInfo> popupInfoStack;
    /// Popups that are off the stack, and close once the loading screen covers them.
    std::vector<PopupInfo> covered;
    /// From `CloseAllPopupsWithScene` until then.
    bool isSceneClosing = false;
    /// Popups that are off the stack but still playing their closing animation.
    std::vector<Ref<PopupBase>> leaving;
    RoutineHandle leftoverWatch;
};

/// Opens a popup with the builder's defaults. Null, and logged, when the type has no prefab.
PopupBase* OpenPopup(PopupType type, CurrentPopupBehaviour behaviour = CurrentPopupBehaviour::Close);

namespace Popup {
template <class T>
using ComponentSingleton = FlaggedComponentSingleton<T>;
}

} // namespace plum
