/*
 * Plays the effects on an item's layers when a look is previewed or applied. The controller pairs
 * layers with its effects by index and passes each play call on to those pairs. SetTarget comes
 * first, while the old look is still shown, because the picture stored then is where a later wipe
 * starts. A preview squashes the layer; applying a look ends in sparks, at once or after a wipe or
 * hop.
 */
#include "decor/room/design_item_effect.h"

#include "engine/effects/particle_system.h"
#include "engine/graphics/sprite_renderer.h"

namespace plum {

REGISTER_COMPONENT(DesignItemEffect);
REGISTER_COMPONENT(DesignItemEffectController);

namespace {

/// A layer emits the most sparks once a quarter of its area reaches this value, in world units.
constexpr float kLargestQuarterArea = 1500;
constexpr float kChangeSeconds = 0.25f;
constexpr float kWipeSeconds = 0.5f;
constexpr float kHopSeconds = 0.325f;
constexpr float kHopHeight = 2.5f;
constexpr float kHopSqueeze = 0.25f;

} // namespace

int SparkCount::For(const SpriteRenderer& layer) const {
    const Vec2 half = layer.WorldBounds().Size() * 0.5f;
    const float share =
        Clamp01(particleCountEvaluator.Evaluate(Clamp01(half.x * half.y / kLargestQuarterArea)));
    return minEmitCount + static_cast<int>(static_cast<float>(maxEmitCount - minEmitCount) * share);
}

void EmitFromLayer(ParticleSystem& particles, const SpriteRenderer& layer, int count) {
    particles.Owner()->SetWorldPosition(Vec2(layer.Owner()->WorldPosition()));
    particles.shape = EmitShape::Picture;
    particles.shapeSprite = layer.sprite;
    particles.Emit(count);
}

// The layer must already hold its new picture. Setting `wipe` to 0 before the tween starts keeps
// the old one in view until the wipe moves.
Tween WipeLayer(SpriteRenderer* layer, Sprite from, float seconds) {
    layer->wipeFrom = from;
    layer->wipe = 0;
    return TweenField(layer, layer->wipe, 1, seconds).SetEase(Ease::InOutSine);
}

void DesignItemEffect::SetTarget(SpriteRenderer* renderer, DesignItemEffectType type) {
    targetRenderer = renderer;
    effectType = type;
    sourceSprite = renderer->sprite;
}

void DesignItemEffect::PlayOnChange() {
    const Vec2 size = targetRenderer->WorldBounds().Size();
    // An average side of 5 or less maps to 0, and 85 or more to 1. A 60 by 30 layer averages 45,
    // so the curve is read at 0.5.
    const float squash = changeScaleEvaluator.Evaluate(Clamp01(((size.x + size.y) * 0.5f - 5) / 80));

    SceneObject* layer = targetRenderer->Owner();
    CompleteTweens(layer);
    TweenScale(layer, 1, kChangeSeconds).From(Vec2(1 + squash, 1 - squash)).SetEase(changeScaleCurve);
}

void DesignItemEffect::PlayOnApply() {
    const auto sparkle = WhileAlive(this, [this] { PlayParticle(); });
    SceneObject* layer = targetRenderer->Owner();

    switch (effectType) {
    case DesignItemEffectType::HorizontalBlendWithParticle:
        WipeLayer(targetRenderer, sourceSprite, kWipeSeconds).OnComplete(sparkle);
        break;
    case DesignItemEffectType::BounceScaleWithParticle:
        // The hop's targets are relative to the current position and scale, so a running tween
        // must reach its end first, or the layer would settle in the wrong place.
        CompleteTweens(layer);
        TweenLocalMoveY(layer, layer->position.y + kHopHeight, kHopSeconds).SetEase(bounceScaleCurve);
        // Both tweens last equally long, and just this one carries the callback, so the sparks
        // come once.
        TweenScale(layer, layer->scale - Vec2(kHopSqueeze, 0), kHopSeconds)
            .SetEase(bounceScaleCurve)
            .OnComplete(sparkle);
        break;
    case DesignItemEffectType::OnlyParticle: PlayParticle(); break;
    }
}

void DesignItemEffect::PlayParticle() {
    EmitFromLayer(*particleSystem, *targetRenderer, sparks.For(*targetRenderer));
}

void DesignItemEffectController::SetTarget(const std::vector<Ref<SpriteRenderer>>& renderers,
                                           DesignItemEffectType type) {
    // With three layers and two effects, this is 2. The play calls stop at this count too, so
    // effects still aimed at a previous, larger item stay quiet.
    playingInstanceCount = std::min(renderers.size(), collection.size());
    for (size_t index = 0; index < playingInstanceCount; ++index) {
        collection[index]->SetTarget(renderers[index], type);
    }
}

void DesignItemEffectController::PlayOnChange() {
    for (size_t index = 0; index < playingInstanceCount; ++index) {
        collection[index]->PlayOnChange();
    }
}

void DesignItemEffectController::PlayOnApply() {
    for (size_t index = 0; index < playingInstanceCount; ++index) {
        collection[index]->PlayOnApply();
    }
}

} // namespace plum
