#include "decor/room/room_complete_effect.h"

#include "core/sound/audio.h"
#include "engine/base/event.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/atlas_set.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/sprite_renderer.h"

namespace plum {

REGISTER_COMPONENT(TextEffectDecorComplete);
REGISTER_COMPONENT(PostDecorCompleteEffect);

namespace {

/// The width of the part that is unfolding, as a fraction of half the ribbon.
constexpr float kBlowFront = 0.65f;
constexpr float kBannerBrightness = 1.075f;
constexpr float kItemBrightness = 1.15f;
constexpr float kGlowBrightness = 1.135f;
constexpr Color kGlowTint{1, 1, 0.82f, 1};

} // namespace

void TextEffectDecorComplete::OnLoaded() {
    SetGrid(Rect::Around(Vec2(0), Vec2(width, height)), width, height);
    cachedVertices = vertices;
    CalculateAnimation();
}

void TextEffectDecorComplete::Play() {
    blowProgress = -kBlowFront;
    bounceProgress = 0;
    CalculateAnimation();
    Sequence(this)
        .Append(TweenField(this, blowProgress, 1, blowSeconds))
        .Append(TweenField(this, bounceProgress, 1, bounceSeconds).SetEase(Ease::Linear));
}

void TextEffectDecorComplete::CalculateAnimation() {
    const Vec2 bounce = Vec2(bounceX, bounceY) * bounceCurve.Evaluate(bounceProgress);

    for (size_t index = 0; index < vertices.size(); ++index) {
        const Vec2 rest = cachedVertices[index].position;
        const float outwards = std::abs(rest.x) / (static_cast<float>(width) / 2);
        const float blown = 1 - Clamp01((outwards - blowProgress) / kBlowFront);
        const Vec2 side(rest.x >= 0 ? 1 : -1, rest.y >= 0 ? 1 : -1);

        Vec2 place = rest + bounce * side * outwards;
        place.y = scaleCurve.Evaluate(blown) * place.y - 2 * (1 - tweenScaleCurve.Evaluate(blown));
        vertices[index].position = place;
    }
}

void PostDecorCompleteEffect::Setup(std::vector<Ref<DesignItemView>> roomItems) {
    items = std::move(roomItems);
    cachedVariantIndices.clear();
    std::vector<std::string> wornLooks;
    for (const Ref<DesignItemView>& item : items) {
        cachedVariantIndices.push_back(item->Data().variantIndex);
        for (const DesignItemView::SubVisual& layer : item->subVisuals) {
            if (layer.defaultVariant.sprite) {
                wornLooks.push_back(layer.defaultVariant.sprite.Name());
            }
        }
    }
    // The banner gives other threads the time to decode them.
    Owner()->GetComponent<AtlasSet>()->Hold(std::move(wornLooks));
}

void PostDecorCompleteEffect::Play(float delayTime, std::function<void()> completion) {
    StartRoutine(Run(delayTime, std::move(completion)));
}

Routine PostDecorCompleteEffect::Run(float delayTime, std::function<void()> completion) {
    co_await Seconds(delayTime);
    co_await ShowBanner();
    co_await FlashBack();
    co_await RevealItems();
    co_await Glow();
    Owner()->GetComponent<AtlasSet>()->Hold({});
    Invoke(completion);
}

Routine PostDecorCompleteEffect::ShowBanner() {
    banner->alpha = 1;
    banner->Owner()->SetActive(true);
    textEffect->Play();
    TweenRoomBrightness(1, kBannerBrightness, 0.5f).SetDelay(0.35f).OnComplete([] {
        AudioManager::Play_SFX(AudioClipId::DecorComplete);
    });
    co_await Seconds(5.5f);
}

Routine PostDecorCompleteEffect::FlashBack() {
    TweenRoomBrightness(kBannerBrightness, 2, 1).OnComplete([this] { TweenRoomBrightness(2, 1, 1); });
    TweenAlpha(banner, 0, 1).OnComplete([this] { banner->Owner()->SetActive(false); });
    co_await Seconds(0.5f);

    for (const Ref<DesignItemView>& item : items) {
        item->Data().BeginPreview();
        item->ShowUnbought();
    }
    co_await Seconds(3);
}

Routine PostDecorCompleteEffect::RevealItems() {
    float interval = 0.5f;
    for (size_t index = 0; index < items.size(); ++index) {
        Guarded("revealing an item", [&] { Reveal(*items[index], cachedVariantIndices[index]); });
        co_await Seconds(interval);
        interval = std::max(0.25f, interval - 0.1f);
    }
    co_await Seconds(0.5f);
}

void PostDecorCompleteEffect::Reveal(DesignItemView& item, int variantIndex) {
    item.SetVisualActive(true);
    item.SetVariant(variantIndex);
    item.Data().EndPreview();

    const bool wipes = item.effectType == DesignItemEffectType::HorizontalBlendWithParticle;
    const float seconds = wipes ? 0.6f : 0.5f;

    for (size_t index = 0; index < item.GetSpriteRenderers().size(); ++index) {
        SpriteRenderer* layer = item.GetSpriteRenderers()[index];
        TweenBrightness(layer, kItemBrightness, seconds).SetEase(itemBrightCurve);

        if (wipes) {
            WipeLayer(layer, item.subVisuals[index].defaultVariant.sprite, seconds).OnComplete([this, layer] {
                Sparkle(*layer);
            });
        } else if (item.effectType == DesignItemEffectType::BounceScaleWithParticle) {
            TweenScale(layer->Owner(), 1, 0.25f).From(0.8f).SetEase(Ease::OutBack);
            Sparkle(*layer);
        }
    }
}

void PostDecorCompleteEffect::Sparkle(const SpriteRenderer& layer) {
    EmitFromLayer(*sparkParticles, layer, sparks.For(layer));
    AudioManager::Play_SFX(AudioClipId::ItemApply);
}

Routine PostDecorCompleteEffect::Glow() {
    TweenValue(this, 0, 1, brightDuration, [this](float amount) {
        SetRoomLight(Lerp(1.0f, kGlowBrightness, amount), Lerp(kWhite, kGlowTint, amount));
    }).SetEase(brightCurve);
    co_await Seconds(0.15f);

    AudioManager::Play_SFX(AudioClipId::BrightStart);
    brightEffect->SetActive(true);
    co_await Seconds(4.5f);

    brightEffect->SetActive(false);
    SetRoomLight(1, kWhite);
}

Tween PostDecorCompleteEffect::TweenRoomBrightness(float from, float to, float seconds) {
    return TweenValue(this, from, to, seconds,
                      [this](float brightness) { SetRoomLight(brightness, kWhite); });
}

void PostDecorCompleteEffect::SetRoomLight(float brightness, Color tint) {
    for (const Ref<DesignItemView>& item : items) {
        for (const Ref<SpriteRenderer>& layer : item->GetSpriteRenderers()) {
            layer->brightness = brightness;
            layer->flash = tint;
        }
    }
}

} // namespace plum
