#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

#include <optional>
#include <string>

namespace plum {

class Button;
class EventTrigger;
class HoleOverlay;
class Label;

namespace Decor {

/// What one step of a tutorial looks like. Lengths are canvas units.
struct TutorialGuidance {
    /// A text key; the words in round brackets are coloured.
    std::string text;
    /// Added to the target's size to give the hole's.
    Vec2 margin{0};
    Vec2 offset{0};
    /// Where the hand points, from the target's middle; without it there is no hand.
    std::optional<Vec2> hand;

    FIELDS(TutorialGuidance, text, margin, offset, hand);
};

/// The home screen's tutorial overlay: a dark layer with a hole, a hand, and the gardener with a hint. It
/// takes every touch. The trigger button covers the hole, and receives the taps meant for the target.
class TutorialView : public Component {
public:
    /// Shows nothing, but blocks input.
    void SetInvisibleActive();
    void Show(const SceneObject* target, const TutorialGuidance& guidance);
    /// With `active` it goes on blocking input until the next step.
    void Hide(bool active);

    Ref<EventTrigger> blockingPanel;
    Ref<Button> triggerButton;

private:
    void OnLoaded() override;
    /// Follows the target, which may still be sliding in.
    void OnLateUpdate() override;
    void HighlightTarget();
    void SetText(const std::string& key);
    void PlaceCharacter();
    void ShowGuidance(bool on);

    Ref<HoleOverlay> panelRenderer;
    Ref<SceneObject> handRoot;
    /// The gardener with her text box; she keeps `characterDistance` above or below the hole.
    Ref<SceneObject> character;
    float characterDistance = 0;
    Ref<SceneObject> textBase;
    Ref<Label> tutorialText;
    std::string highlightColor;
    float fadeTime = 0.25f;
    Curve baseTextAnimCur;

    FIELDS(TutorialView, blockingPanel, triggerButton, panelRenderer, handRoot, character, characterDistance,
           textBase, tutorialText, highlightColor, fadeTime, baseTextAnimCur);

    float panelAlpha = 0;
    Ref<const SceneObject> target;
    TutorialGuidance guidance;
};

} // namespace Decor

} // namespace plum
