#pragma once

#include "core/singleton.h"
#include "engine/tween/ease.h"

namespace plum {

class Button;
class EventTrigger;
class HoleOverlay;
class Image;
class Label;
struct Hole;

namespace Match3 {

/// The overlay of scripted tutorials, above the popups: a dark sheet with holes, a pointing hand, and the
/// gardener with her speech box. It outlives scenes. All places and areas are screen pixels.
class TutorialView : public ComponentSingleton<TutorialView> {
public:
    static constexpr auto kPrefab = "ui/tutorial_overlay";

    /// Blocks all touches, and shows nothing.
    void SetInvisibleActive();
    void Show();
    /// Fades out; unless `keepActive`, it then stops blocking.
    void Hide(bool keepActive);
    bool IsBlocking() const;

    void SetText(const std::string& key);
    void ShowText();
    void SetCharacterPosition(Vec2 position);
    /// The clips are "TutorialHandTouch", "TutorialHandMoveBottom" and "TutorialHandMoveLeft".
    void SetHand(Vec2 screenPosition, std::string_view animationClipName);

    // Each of these cuts a hole and gives its area.

    Rect PlaceSlotMask(Vec2 screenPosition);
    /// One cell of a run; `offset` nudges the end cells inwards, `angle` is 90 for a column.
    Rect PlaceSlotCombinedMask(Vec2 screenPosition, Vec2 offset, float angle);
    Rect PlaceCircleMask(Vec2 screenPosition, float size);
    Rect PlaceImageMask(Vec2 screenPosition, const Image* targetImage);
    void ClearMasks();

    /// Lays `triggerButton` over an area, such as a hole's, with a margin in design pixels.
    void SetTriggerInvisible(const Rect& area, Vec2 padding = Vec2(0));
    void SetTriggerInvisible(const Image* targetImage);

    /// Takes the touches of drag and tap steps.
    Ref<EventTrigger> blockingPanel;
    Ref<Button> triggerButton;
    Ref<Button> skipButton;
    bool showSkipButton = false;

private:
    Vec2 ToCanvas(Vec2 screen) const;
    Rect Place(const Hole& hole);
    void ShowSpeaker(bool on);

    Ref<SceneObject> content;
    Ref<HoleOverlay> sheet;
    Ref<SceneObject> handRoot;
    Ref<SceneObject> character;
    Ref<SceneObject> textBaseImage;
    Ref<Label> tutorialText;
    float fadeTime = 0.25f;
    float panelAlpha = 0.6f;
    Curve baseTextAnimCur = Ease::OutBack;
    /// Design pixels for each unit of a character position.
    float characterUnit = 2;
    /// In design pixels: a cell's hole, and a circle of size 1.
    float slotSize = 116;
    float circleSize = 900;

    FIELDS(TutorialView, blockingPanel, triggerButton, skipButton, content, sheet, handRoot, character,
           textBaseImage, tutorialText, fadeTime, panelAlpha, baseTextAnimCur, characterUnit, slotSize,
           circleSize);
};

} // namespace Match3

} // namespace plum
