#pragma once

#include "decor/room/design_item_view.h"
#include "engine/tween/tween.h"

#include <vector>

namespace plum {

class ParticleSystem;

/// How many sparks a layer emits, by its size.
struct SparkCount {
    int For(const SpriteRenderer& layer) const;

    int minEmitCount = 15;
    int maxEmitCount = 35;
    Curve particleCountEvaluator;

    FIELDS(SparkCount, minEmitCount, maxEmitCount, particleCountEvaluator);
};

/// Emits sparks from all over the layer's picture.
void EmitFromLayer(ParticleSystem& particles, const SpriteRenderer& layer, int count);
/// Wipes from the picture `from` to the layer's current picture.
Tween WipeLayer(SpriteRenderer* layer, Sprite from, float seconds);

/// The effects on one layer: a squash when a look is previewed, and a bigger effect when it is applied.
class DesignItemEffect : public Component {
public:
    /// Remembers the layer's current picture as the start of a wipe.
    void SetTarget(SpriteRenderer* renderer, DesignItemEffectType type);
    void PlayOnChange();
    void PlayOnApply();
    void PlayParticle();

private:
    Ref<ParticleSystem> particleSystem;
    SparkCount sparks;
    /// From 0 to 1 and back.
    Curve bounceScaleCurve;
    Curve changeScaleCurve;
    /// Maps the layer's size (0 to 1) to the amount of squash.
    Curve changeScaleEvaluator;

    FIELDS(DesignItemEffect, particleSystem, sparks, bounceScaleCurve, changeScaleCurve,
           changeScaleEvaluator);

    Ref<SpriteRenderer> targetRenderer;
    Sprite sourceSprite;
    DesignItemEffectType effectType = DesignItemEffectType::OnlyParticle;
};

/// Plays one effect on each layer of the selected item. Layers beyond the number of effects get none.
class DesignItemEffectController : public Component {
public:
    void SetTarget(const std::vector<Ref<SpriteRenderer>>& renderers, DesignItemEffectType type);
    void PlayOnChange();
    void PlayOnApply();

private:
    std::vector<Ref<DesignItemEffect>> collection;

    FIELDS(DesignItemEffectController, collection);

    size_t playingInstanceCount = 0;
};

} // namespace plum
