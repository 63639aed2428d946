#include "decor/panels/variant_picker.h"

#include "ads/advertisement_manager.h"
#include "core/events.h"
#include "core/sound/audio.h"
#include "decor/panels/panel_placement.h"
#include "decor/room/offer_icon.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "ui/widgets/touch_relays.h"

namespace plum {

REGISTER_COMPONENT(VariantElementUIView);
REGISTER_COMPONENT(VariantSelectingUIView);

namespace {

constexpr float kSmallScale = 0.25f;

void RaiseLeft() {
    UITransitionEvents().NotifyEvent(UITransitionEventId::ApplyOrExitVariant);
}

} // namespace

void VariantElementUIView::Setup(const VariantOffer& offer) {
    image->sprite = offer.preview;

    const Currency price = offer.price.value_or(Currency{CurrencyType::None, 0});
    const bool priced = price.type != CurrencyType::None && price.type != CurrencyType::Star;
    priceTag->SetActive(priced);
    if (priced) {
        currencyImage->sprite = SpriteOf(price.type);
        costText->Owner()->SetActive(price.type != CurrencyType::Ads && price.value > 0);
        costText->SetNumber(price.value);
    }
}

void VariantSelectingUIView::OnLoaded() {
    for (int index = 0; index < std::ssize(elements); ++index) {
        elements[index]->button->clicked.Add(this, [this, index] { SelectVariant(index); });
    }
}

void VariantSelectingUIView::Setup(std::vector<VariantOffer> variants, Vec2 position, bool isItemUnlocked) {
    offers = std::move(variants);
    offers.resize(std::min(offers.size(), elements.size()));
    for (size_t index = 0; index < elements.size(); ++index) {
        elements[index]->Owner()->SetActive(index < offers.size());
        if (index < offers.size()) {
            elements[index]->Setup(offers[index]);
        }
    }

    PlaceBesideIcon(Owner(), position, distance);
    predicateResult = false;

    exitButton->SetActive(isItemUnlocked);
    exitPanel->OnPointerDownAction = [this] {
        if (canExit && exitButton->IsActiveSelf()) {
            OnExit();
        }
    };
}

Routine VariantSelectingUIView::SelectVariantLater(int index) {
    co_await NextFrame();
    SelectVariant(index);
}

void VariantSelectingUIView::SelectVariant(int index) {
    index = std::clamp(index, 0, static_cast<int>(offers.size()) - 1);
    selectedOutline->SetLocalPosition(elements[index]->Owner()->position);
    Invoke(ChangeEvent, index);
    predicateResult = ApplyPredicateEvent();

    const std::optional<Currency>& price = offers[index].price;
    const bool showsAd = price && price->type == CurrencyType::Ads && Ads().IsRewardedVideoAvailable();
    applyImage->sprite = !predicateResult ? applySpriteDisable : showsAd ? applySpriteAd : applySpriteNormal;
}

void VariantSelectingUIView::OnApply() {
    if (predicateResult) {
        ApplyValidateEvent(RaiseLeft);
    }
}

void VariantSelectingUIView::Refuse() {
    AudioManager::Play_SFX(AudioClipId::ClickFailed);
    refusal.Complete();
    refusal = TweenShake(applyImage->Owner()->Parent(), Vec2(14, 0), 0.3f, 5);
}

void VariantSelectingUIView::OnExit() {
    Invoke(ExitEvent);
    RaiseLeft();
}

void VariantSelectingUIView::Show() {
    canExit = false;
    Owner()->SetActive(true);
    exitPanel->Owner()->SetActive(true);

    KillTweens(Owner());
    TweenScale(Owner(), 1, 0.25f).From(kSmallScale).SetEase(Ease::OutBack).OnComplete([this] {
        canExit = true;
    });
    Invoke(ShowEvent);
}

void VariantSelectingUIView::Hide() {
    exitPanel->OnPointerDownAction = nullptr;
    KillTweens(Owner());
    TweenScale(Owner(), kSmallScale, 0.15f).SetEase(Ease::InSine).OnComplete([this] {
        Owner()->SetActive(false);
        exitPanel->Owner()->SetActive(false);
    });
}

} // namespace plum
