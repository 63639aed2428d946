#pragma once

#include "decor/room/design_item_effect.h"
#include "engine/graphics/mesh_renderer.h"

#include <functional>
#include <vector>

namespace plum {

class CanvasGroup;

/// The ribbon of the room-complete show: a picture on a grid, one unit a cell, that blows open from its
/// middle and bounces. `Play` drives the two progress values.
class TextEffectDecorComplete : public MeshRenderer {
public:
    void Play();
    void CalculateAnimation();

    /// How far from the middle (0) to the ends (1) it is wholly open.
    float blowProgress = 0;
    float bounceProgress = 0;

private:
    void OnLoaded() override;

    void OnUpdate() override { CalculateAnimation(); }

    /// By how long a column has been opening, from 0 to 1: how far it has risen, and its height.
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

/// The show for a finished room: a ribbon and confetti, a flash back to the room as it was found, every item
/// returning in turn, and a last golden glow. A save made meanwhile keeps the looks the player chose.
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
