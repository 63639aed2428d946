#pragma once

#include "decor/room/design_item_view.h"
#include "engine/tween/tween.h"

#include <vector>

namespace plum {

class ParticleSystem;

/// How many sparks a layer throws, by its size.
struct SparkCount {
    int For(const SpriteRenderer& layer) const;

    int minEmitCount = 15;
    int maxEmitCount = 35;
    Curve particleCountEvaluator;

    FIELDS(SparkCount, minEmitCount, maxEmitCount, particleCountEvaluator);
};

/// Throws sparks from all over the picture that a layer shows.
void EmitFromLayer(ParticleSystem& particles, const SpriteRenderer& layer, int count);
/// Lets the picture that a layer shows take the place of `from`.
Tween WipeLayer(SpriteRenderer* layer, Sprite from, float seconds);

/// The squash of a look that is tried on, and the flourish of one that is kept, on one layer.
class DesignItemEffect : public Component {
public:
    /// Notes the picture that the layer shows now: a wipe starts from it.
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
    /// From the layer's size, 0 to 1, to how far it is squashed.
    Curve changeScaleEvaluator;

    FIELDS(DesignItemEffect, particleSystem, sparks, bounceScaleCurve, changeScaleCurve,
           changeScaleEvaluator);

    Ref<SpriteRenderer> targetRenderer;
    Sprite sourceSprite;
    DesignItemEffectType effectType = DesignItemEffectType::OnlyParticle;
};

/// Plays one effect on each layer of the selected item, as far as it has effects.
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
