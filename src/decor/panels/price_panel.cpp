#include "decor/panels/price_panel.h"

#include "core/events.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "decor/panels/panel_placement.h"
#include "decor/room/offer_icon.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "shop/store/selling.h"
#include "ui/effects/flying_coins.h"
#include "ui/widgets/touch_relays.h"

namespace plum {

REGISTER_COMPONENT(SelectedItemInfoUIView);

namespace {

constexpr auto kAdPlacement = "unlock_item";
constexpr float kSeconds = 0.25f;

} // namespace

void SelectedItemInfoUIView::Setup(std::string name, int price, Sprite currencySprite, Vec2 position) {
    cost = price;
    iconPosition = position;
    nameText->SetText(std::move(name));
    ShowPrice(*costText, cost);
    currencyImage->sprite = currencySprite;
    PlaceBesideIcon(Owner(), position, distance);
}

void SelectedItemInfoUIView::Show() {
    isMoving = true;
    Owner()->SetActive(true);
    exitPanel->Owner()->SetActive(true);
    exitPanel->OnPointerDownAction = [this] {
        // The second half of a double tap on the icon does not count.
        if (!isMoving) {
            UITransitionEvents().NotifyEvent(UITransitionEventId::ItemInfoClose);
        }
    };

    KillTweens(canvasGroup);
    KillTweens(Owner());
    TweenAlpha(canvasGroup, 1, 0.2f).From(0.25f);
    TweenScale(Owner(), 1, kSeconds).From(0.0f).SetEase(Ease::OutBack).OnComplete([this] {
        isMoving = false;
    });
}

void SelectedItemInfoUIView::Hide(bool deactivateExitPanel) {
    isMoving = true;
    exitPanel->OnPointerDownAction = nullptr;

    KillTweens(canvasGroup);
    KillTweens(Owner());
    TweenScale(Owner(), 0.25f, kSeconds).From(1.0f).SetEase(Ease::InQuad);
    TweenAlpha(canvasGroup, 0, kSeconds).OnComplete([this, deactivateExitPanel] {
        isMoving = false;
        if (deactivateExitPanel) {
            exitPanel->Owner()->SetActive(false);
        }
        Owner()->SetActive(false);
    });
}

void SelectedItemInfoUIView::OnPointerClick() {
    if (isMoving || (UnlockCondition && !UnlockCondition())) {
        return;
    }

    UITransitionEvents().NotifyEvent(UITransitionEventId::ItemInfoUnlockConfirmed);
    AudioManager::Play_SFX(AudioClipId::CoinFly);
    if (cost == kAdPrice) {
        WatchAd();
        return;
    }

    FlyingCoinsController& flight = PlayerData::Current().costGem ? *flyingGem : *flyingCoin;
    const float duration = flight.StartWithTarget(iconPosition, [this] { CompletePurchase(); });
    Invoke(PlayDecreaseCoinEffectEvent, duration, -cost);
}

void SelectedItemInfoUIView::WatchAd() {
    const auto waits = std::make_shared<bool>(true);
    const auto watched = [waits, self = Ref(this), payLate = PayLateEvent] {
        if (self && *waits) {
            self->CompletePurchase();
        } else {
            Invoke(payLate);
        }
    };
    // No picker opens after a failed ad, so the exit area that was kept for it must be closed.
    const auto failed = WhileAlive(this, [waits] {
        *waits = false;
        UITransitionEvents().NotifyEvent(UITransitionEventId::ItemInfoClose);
    });
    if (!OfferForAd({.placement = kAdPlacement, .grant = watched, .onFailed = failed})) {
        failed();
    }
}

void SelectedItemInfoUIView::CompletePurchase() {
    if (!UnlockConfirmEvent()) {
        UITransitionEvents().NotifyEvent(UITransitionEventId::ItemInfoClose);
        return;
    }

    AudioManager::Play_SFX(AudioClipId::CoinFlyUnlock);
    UITransitionEvents().NotifyEvent(UITransitionEventId::ShowVariant);
}

} // namespace plum
