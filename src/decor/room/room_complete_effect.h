#pragma once

#include "decor/room/design_item_effect.h"
#include "engine/graphics/mesh_renderer.h"

#include <functional>
#include <vector>

namespace plum {

class CanvasGroup;

/// The ribbon of the room-complete animation: a mesh with cells of one unit, which unfolds from the middle
/// and bounces. `Play` animates the two progress values.
class TextEffectDecorComplete : public MeshRenderer {
public:
    void Play();
    void CalculateAnimation();

    /// How far it is fully unfolded, from the middle (0) to the ends (1).
    float blowProgress = 0;
    float bounceProgress = 0;

private:
    void OnLoaded() override;

    void OnUpdate() override { CalculateAnimation(); }

    /// Map a column's unfolding time (0 to 1) to its rise and its height.
    Curve tweenScaleCurve;
    Curve scaleCurve;
    Curve bounceCurve;
    float bounceX = 0;
    float bounceY = 0;
    int width = 30;
    int height = 10;
    float blowSeconds = 0.9f;
    float bounceSeconds = 0.9f;

    FIELDS_EXTENDING(TextEffectDecorComplete, MeshRenderer, tweenScaleCurve, scaleCurve, bounceCurve, bounceX,
                     bounceY, width, height, blowSeconds, bounceSeconds);

    std::vector<Vertex> cachedVertices;
};

/// The animation for a finished room: a ribbon and confetti, a flash back to the old room, the items
/// returning one by one, and a golden glow. A save during the animation keeps the player's chosen looks.
class PostDecorCompleteEffect : public Component {
public:
    void Setup(std::vector<Ref<DesignItemView>> roomItems);
    void Play(float delayTime, std::function<void()> completion);

private:
    Routine Run(float delayTime, std::function<void()> completion);
    Routine ShowBanner();
    Routine FlashBack();
    Routine RevealItems();
    Routine Glow();
    void Reveal(DesignItemView& item, int variantIndex);
    void Sparkle(const SpriteRenderer& layer);
    Tween TweenRoomBrightness(float from, float to, float seconds);
    void SetRoomLight(float brightness, Color tint);

    Ref<CanvasGroup> banner;
    Ref<TextEffectDecorComplete> textEffect;
    Ref<ParticleSystem> sparkParticles;
    SparkCount sparks;
    /// Both from 0 to 1 and back.
    Curve itemBrightCurve;
    Curve brightCurve;
    Ref<SceneObject> brightEffect;
    float brightDuration = 0.5f;

    FIELDS(PostDecorCompleteEffect, banner, textEffect, sparkParticles, sparks, itemBrightCurve, brightCurve,
           brightEffect, brightDuration);

    std::vector<Ref<DesignItemView>> items;
    std::vector<int> cachedVariantIndices;
};

} // namespace plum
