#include "ui/popup/popup_system.h"

#include "core/hooks.h"
#include "core/save/model.h"
#include "core/sound/audio.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/canvas_group.h"
#include "engine/scene/scenes.h"
#include "ui/popup/popup_background.h"
#include "ui/widgets/touch_relays.h"

namespace plum {

REGISTER_COMPONENT(PopupSystem);

namespace {

/// No closing animation takes this long, unless its tweens were killed.
constexpr float kLongestClosing = 2;

} // namespace

PopupBase* OpenPopup(PopupType type, CurrentPopupBehaviour behaviour) {
    return PopupSystem::GetOpenBuilder().SetType(type).SetCurrentPopupBehaviour(behaviour).Open();
}

PopupOpenBuilder PopupSystem::GetOpenBuilder() {
    return PopupOpenBuilder(Instance());
}

void PopupSystem::OnCreate() {
    FlaggedComponentSingleton::OnCreate();
    if (!IsInstance()) {
        return;
    }

    if (backBlocker->Owner()->Parent() != rootTransform) {
        backBlocker->Owner()->SetParent(rootTransform, false);
    }
    PlaceBackBlocker();

    Hooks().loadingScreenClosed.Add(this, &PopupSystem::CloseCoveredPopups);
    GameScenes().leaving.Add(this, &PopupSystem::EndLeftovers);
    PlaySFXOnCloseEvent.Add(this, [](PopupType) { AudioManager::Play_SFX(AudioClipId::PopupClose); });
}

// Opening

PopupBase* PopupSystem::Open(const PopupOpenBuilder& builder, bool showBlocker) {
    PopupBase* popup = Create(builder.type);
    if (!popup) {
        return nullptr;
    }

    popup->cancelable = builder.cancelable.value_or(popup->cancelable);
    if (builder.delayTime > 0) {
        popup->Owner()->SetActive(false);
    }

    ShowPopupEvent.Raise(popup);
    HandleCurrentPopup(builder.currentPopupBehaviour);

    // Any popup that the old one opened while closing stays below this one.
    popup->Owner()->SetAsLastSibling();
    popupInfoStack.push_back(
        {builder.type, popup, builder.backgroundEffectEnabled, builder.backBlockerEvent});
    PlaceBackBlocker();
    backBlocker->Owner()->SetActive(showBlocker);

    if (builder.delayTime > 0) {
        After(builder.delayTime, WhileAlive(popup, [this, popup] { Reveal(popup); }));
    } else {
        Reveal(popup);
    }
    return popup;
}

PopupBase* PopupSystem::ShowPopup(PopupType type, CurrentPopupBehaviour behaviour, bool exitByBackBlocker,
                                  bool enableBackgroundEffect, float delayTime) {
    auto action = exitByBackBlocker ? PopupOpenBuilder(*this).backBlockerEvent : nullptr;
    return ShowPopup(type, behaviour, std::move(action), enableBackgroundEffect, delayTime);
}

PopupBase* PopupSystem::ShowPopup(PopupType type, CurrentPopupBehaviour behaviour,
                                  std::function<void()> backBlockerPressedEvent, bool enableBackgroundEffect,
                                  float delayTime) {
    PopupOpenBuilder builder(*this);
    builder.cancelable.reset();
    return Open(builder.SetType(type)
                    .SetCurrentPopupBehaviour(behaviour)
                    .SetBackBlockerEvent(std::move(backBlockerPressedEvent))
                    .SetBackgroundEffectEnabled(enableBackgroundEffect)
                    .SetDelayTime(delayTime));
}

PopupBase* PopupSystem::Create(PopupType type) {
    SceneObject* object = Instantiate("popups/" + EnumName(type), rootTransform);
    if (!object) {
        return nullptr;
    }

    auto* popup = object->GetComponent<PopupBase>();
    if (!popup) {
        LogError("The prefab popups/{} has no popup component on its root", EnumName(type));
        object->Destroy();
        return nullptr;
    }

    object->name = EnumName(type);
    popup->type = type;
    return popup;
}

void PopupSystem::HandleCurrentPopup(CurrentPopupBehaviour behaviour) {
    PopupBase* popup = TopPopup();
    if (!popup || behaviour == CurrentPopupBehaviour::KeepShowing) {
        return;
    }

    if (behaviour == CurrentPopupBehaviour::Close) {
        popupInfoStack.pop_back();
        BeginClosing(popup, true);
    } else if (std::exchange(popupInfoStack.back().presence, Presence::Hidden) == Presence::Shown) {
        BeginClosing(popup, false);
    }
}

void PopupSystem::Reveal(const PopupBase* popup) {
    // During its delay it may have been closed or hidden.
    PopupInfo* entry = InfoOf(popup);
    if (!entry || entry->presence != Presence::Waiting) {
        return;
    }

    entry->presence = Presence::Shown;
    const PopupInfo shown = *entry;
    shown.instance->Owner()->SetActive(true);
    Guarded("showing a popup", [&] { shown.instance->Show(); });

    if (InfoOf(popup)) {
        bgEffect->SetActive(shown.enableBackgroundEffect);
    }
    PlaySFXOnShowEvent.Raise(shown.type);
}

// Closing

void PopupSystem::ClosePopup() {
    if (const PopupBase* popup = TopPopup(); popup && popup->CanClose()) {
        Dismiss(popup);
    }
}

void PopupSystem::ClosePopup(PopupBase* popup, bool forceDestroying) {
    popup->Close(forceDestroying);
}

void PopupSystem::Dismiss(const PopupBase* popup) {
    const PopupInfo* entry = InfoOf(popup);
    if (!entry) {
        return;
    }

    const PopupInfo closed = *entry;
    const bool wasOnTop = popup == TopPopup();
    popupInfoStack.erase(popupInfoStack.begin() + (entry - popupInfoStack.data()));
    backBlocker->PointerDownAction = nullptr;

    ClosePopupEvent.Raise(closed.instance);
    BeginClosing(closed.instance, true);
    PlaySFXOnCloseEvent.Raise(closed.type);

    // Closing may have opened and closed other popups: only the stack as it is now counts.
    if (wasOnTop) {
        ResumeTopPopup();
    }
    if (IsShowingPopup()) {
        PlaceBackBlocker();
    }
}

void PopupSystem::ResumeTopPopup() {
    if (PopupBase* popup = TopPopup(); !popup) {
        ClearPopupEvent.Raise();
    } else if (popupInfoStack.back().presence == Presence::Shown) {
        popup->Reactive();
    } else if (popupInfoStack.back().presence == Presence::Hidden) {
        popupInfoStack.back().presence = Presence::Shown;
        popup->CancelClosing();
        popup->Owner()->SetActive(true);
        Guarded("showing a popup", [&] { popup->Show(); });
    }

    // A scene that is being covered stays dark.
    if (!isSceneClosing) {
        const bool topIsShown = IsShowingPopup() && popupInfoStack.back().presence == Presence::Shown;
        bgEffect->SetActive(topIsShown && popupInfoStack.back().enableBackgroundEffect);
    }
}

void PopupSystem::BeginClosing(PopupBase* popup, bool forceDestroying) {
    // A second tap during the fade must not buy or claim again.
    popup->canvasGroup->interactable = false;

    if (forceDestroying) {
        leaving.emplace_back(popup);
        leftoverWatch.Stop();
        leftoverWatch = After(kLongestClosing, [this] { EndLeftovers(); });
    }
    Guarded("closing a popup", [&] { popup->Close(forceDestroying); });
}

void PopupSystem::CloseAllPopupsImmediately() {
    CloseEach(std::exchange(popupInfoStack, {}));
    bgEffect->SetActiveImmediately(IsShowingPopup());
}

void PopupSystem::CloseAllPopups() {
    CloseEach(std::exchange(popupInfoStack, {}));
    bgEffect->SetActive(IsShowingPopup());
}

void PopupSystem::CloseAllPopupsWithScene() {
    isSceneClosing = true;
    for (const PopupInfo& entry : popupInfoStack) {
        // A late answer must not lead on from it any more.
        if (entry.instance) {
            entry.instance->canvasGroup->interactable = false;
        }
    }
    std::ranges::move(std::exchange(popupInfoStack, {}), std::back_inserter(covered));
    PlaceBackBlocker();
}

void PopupSystem::CloseCoveredPopups() {
    isSceneClosing = false;
    CloseEach(std::exchange(covered, {}));
    bgEffect->SetActiveImmediately(IsShowingPopup());
}

void PopupSystem::CloseEach(const std::vector<PopupInfo>& popups) {
    for (auto entry = popups.rbegin(); entry != popups.rend(); ++entry) {
        if (entry->instance) {
            BeginClosing(entry->instance, true);
        }
    }
    PlaceBackBlocker();
}

void PopupSystem::OnPopupTerminate() {
    // A popup may destroy itself directly; its stack entry must then be removed.
    std::erase_if(popupInfoStack, [](const PopupInfo& entry) {
        return !entry.instance || entry.instance->Owner()->IsDoomed();
    });
    PlaceBackBlocker();
}

void PopupSystem::EndLeftovers() {
    for (const Ref<PopupBase>& popup : std::exchange(leaving, {})) {
        if (popup) {
            popup->TerminateInternal(true);
        }
    }
    if (!IsShowingPopup()) {
        bgEffect->SetActiveImmediately(false);
    }
}

// The blocker, and the rest

void PopupSystem::PlaceBackBlocker() {
    SceneObject* blocker = backBlocker->Owner();
    const PopupBase* top = TopPopup();

    blocker->SetActive(top != nullptr);
    backBlocker->PointerDownAction = top ? popupInfoStack.back().backBlockerPressedEvent : nullptr;
    if (top) {
        blocker->SetAsLastSibling();
        blocker->SetSiblingIndex(top->Owner()->SiblingIndex());
    }

    const size_t count = popupInfoStack.size();
    const bool coversAnother = count > 1 && popupInfoStack[count - 2].presence == Presence::Shown &&
                               popupInfoStack.back().enableBackgroundEffect;
    blocker->Find("Shade")->SetActive(coversAnother);
}

void PopupSystem::SetBackBlockerPressedEventOfCurrentPopup(std::function<void()> action) {
    if (IsShowingPopup()) {
        backBlocker->PointerDownAction = popupInfoStack.back().backBlockerPressedEvent = std::move(action);
    }
}

void PopupSystem::ForceBackgroundEffectActive(bool on) {
    bgEffect->SetActive(on);
}

void PopupSystem::Save() {
    Model::Instance().WriteRecord();
}

PopupBase* PopupSystem::TopPopup() const {
    return IsShowingPopup() ? popupInfoStack.back().instance.Get() : nullptr;
}

PopupBase* PopupSystem::FindPopup(PopupType type) const {
    const auto entry = std::ranges::find(popupInfoStack, type, &PopupInfo::type);
    return entry == popupInfoStack.end() ? nullptr : entry->instance.Get();
}

PopupSystem::PopupInfo* PopupSystem::InfoOf(const PopupBase* popup) {
    const auto entry = std::ranges::find_if(
        popupInfoStack, [popup](const PopupInfo& info) { return info.instance == popup; });
    return popup && entry != popupInfoStack.end() ? &*entry : nullptr;
}

} // namespace plum
