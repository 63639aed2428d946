#include "decor/panels/edit_room_view.h"

#include "core/events.h"
#include "core/sound/audio.h"
#include "decor/room/design_item_view.h"
#include "engine/graphics/shown_sprite.h"
#include "engine/ui/button.h"
#include "ui/popup/popup_utility.h"

namespace plum {

REGISTER_COMPONENT(EditRoomUIView);

namespace {

constexpr float kSlideSeconds = 0.25f;
constexpr float kIconStartScale = 0.2f;

} // namespace

void EditRoomUIView::Initialize(const std::vector<Ref<DesignItemView>>& roomItems) {
    exitSlide = UIEdgeSnapPosition(exitButton, 0, -1.2f);
    exitSlide.SetPositionVisibility(false);

    items = roomItems;
    for (size_t index = 0; index < items.size(); ++index) {
        SceneObject* button = Clone(iconButtonTemplate);
        button->name = "edit_" + items[index]->GetId();
        button->GetComponent<Button>()->clicked.Add(this, [this, index] { OnItemClicked(index); });
        iconButtons.emplace_back(button);
    }
}

void EditRoomUIView::OnItemClicked(size_t index) {
    DesignItemView* item = items[index];
    Invoke(item->IsUnlocked() ? IconClickEvent : IconLockEvent, item);
}

void EditRoomUIView::OnExit() {
    if (canPressOut) {
        AudioManager::Play_SFX(AudioClipId::PanelOut);
        UITransitionEvents().NotifyEvent(UITransitionEventId::HideEdit);
        PopupUtility::ForceClosePopupLiteMessage();
    }
}

void EditRoomUIView::Show() {
    Owner()->SetActive(true);
    ShowAllIconButtons();
    // This also stops a closing slide that is still running, which would turn the edit mode off again.
    exitSlide.Show(kSlideSeconds).SetEase(Ease::OutSine);
}

void EditRoomUIView::Hide() {
    HideAllIconButtons();
    exitSlide.Hide(kSlideSeconds).SetEase(Ease::InSine).OnComplete([this] { Owner()->SetActive(false); });
}

void EditRoomUIView::ShowAllIconButtons() {
    for (size_t index = 0; index < items.size(); ++index) {
        const DesignItemView& item = *items[index];
        SceneObject* button = iconButtons[index];

        button->SetActive(item.IsUnlocked() || item.GetIcon()->IsActiveSelf());
        button->SetWorldPosition(Vec2(item.GetIcon()->WorldPosition()));
        ShowSprite(button->Child(0), item.IsUnlocked() ? unlockedSign : lockedSign);
        if (item.IsUnlocked()) {
            ShowSprite(button, item.Data().IsAllVariantUnlocked() ? unlockedAllSprite : unlockedSprite);
        }
    }

    ScaleIconButtons(kIconStartScale, 1, 0.2f).SetEase(Ease::OutBack).OnComplete([this] {
        canPressOut = true;
    });
}

void EditRoomUIView::HideAllIconButtons() {
    ScaleIconButtons(1, kIconStartScale, 0.16f).SetEase(Ease::InSine).OnComplete([this] {
        for (const Ref<SceneObject>& button : iconButtons) {
            button->SetActive(false);
        }
        canPressOut = true;
    });
}

Tween EditRoomUIView::ScaleIconButtons(float from, float to, float seconds) {
    const auto apply = [this](float scale) {
        for (const Ref<SceneObject>& button : iconButtons) {
            button->SetScale(scale);
        }
    };

    canPressOut = false;
    apply(from);
    scaling.Kill();
    scaling = TweenValue(this, from, to, seconds, apply);
    return scaling;
}

} // namespace plum
