/*
 * Fills the bubble that offers an item, and shows or hides it. For a locked item without a worn
 * look, Setup also creates one ghost per layer. The ghosts are children of the item, not of the
 * bubble, so they don't inherit its fade: OnLateUpdate derives their alpha from the bubble's on
 * each update, and OnHide puts them out.
 */
#include "decor/room/offer_icon.h"

#include "decor/room/design_item_view.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/sprite_renderer.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(OfferIcon);

namespace {

constexpr float kFadeSeconds = 0.25f;
constexpr float kShrinkSeconds = 0.15f;

} // namespace

void ShowPrice(Label& label, int cost) {
    if (cost == kAdPrice) {
        label.SetKey("decor_get");
    } else {
        label.SetNumber(cost);
    }
}

void OfferIcon::Setup(const DesignItemView& item) {
    const Currency& cost = item.Data().costToUnlock;
    preview->sprite = item.PreviewOf(0);
    currency->sprite = SpriteOf(cost.type);
    ShowPrice(*price, cost.value);

    if (item.HasDefaultVariant() || item.IsUnlocked()) {
        return;
    }
    for (size_t layer = 0; layer < item.GetSpriteRenderers().size(); ++layer) {
        const DesignItemView::Variant& look = item.subVisuals[layer].collectionOfVariant.at(0);
        auto* ghost = SceneObject::Create("ghost", item.Owner())->AddComponent<SpriteRenderer>();
        ghost->Owner()->position = look.offset;
        ghost->sprite = look.sprite;
        // Sharing the layer's order draws the ghost at the depth the furniture will have.
        ghost->order = item.GetSpriteRenderers()[layer]->order;
        ghost->brightness = 1.25f;
        ghost->color.a = 0;
        ghosts.emplace_back(ghost);
    }
}

Sprite SpriteOf(CurrencyType type) {
    return Sprite(CurrencyDataTable::Instance().GetCurrencySprite(type));
}

void OfferIcon::SetVisible(bool visible, bool animated) {
    // A hide still in progress would otherwise switch the bubble off after it has been shown
    // again.
    KillTweens(group);
    KillTweens(Owner());

    if (!animated) {
        group->alpha = 1;
        Owner()->SetScale(1);
        Owner()->SetActive(visible);
    } else if (visible) {
        Owner()->SetActive(true);
        TweenAlpha(group, 1, kFadeSeconds).From(0.0f).SetEase(Ease::InSine);
        TweenScale(Owner(), 1, kFadeSeconds).SetEase(Ease::OutBack);
    } else {
        TweenAlpha(group, 0, kFadeSeconds).From(1.0f).SetEase(Ease::InSine);
        // The shrink ends at 0.15 seconds, before the fade does, and decides when the bubble is
        // switched off.
        TweenScale(Owner(), 0, kShrinkSeconds).SetEase(Ease::InSine).OnComplete([this] {
            Owner()->SetActive(false);
        });
    }
}

void OfferIcon::OnHide() {
    FadeGhosts(0);
}

void OfferIcon::OnLateUpdate() {
    // The pulse swings between 0.7 and 1, so with a `ghostAlpha` of 0.4 and a fully visible bubble
    // the ghosts vary from 0.28 to 0.4.
    const float pulse = static_cast<float>(0.85 + 0.15 * std::sin(2.5 * GameClock().Time()));
    FadeGhosts(ghostAlpha * group->alpha * pulse);
}

void OfferIcon::FadeGhosts(float alpha) {
    for (const Ref<SpriteRenderer>& ghost : ghosts) {
        // A ghost goes away with its item, which may happen before the bubble lets go of it.
        if (ghost) {
            ghost->color.a = alpha;
            ghost->SetEnabled(alpha > 0);
        }
    }
}

} // namespace plum
