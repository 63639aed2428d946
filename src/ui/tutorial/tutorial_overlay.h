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

    /// For lessons on a board with this cell size: holes and hand are scaled to the cells, the gardener
    /// appears on a card, and her position is relative to the middle of the screen. Call it before `Show`.
    void EnterBoardMode(float cellSize);
    void LeaveBoardMode();

    /// There is nothing to do when the main camera changes, since all places are screen pixels.
    void OnUpdateMainCamera() {}

    void SetText(const std::string& key);
    void ShowText();
    void SetCharacterPosition(Vec2 position);
    /// The clips are "TutorialHandTouch", "TutorialHandMoveBottom" and "TutorialHandMoveLeft".
    void SetHand(Vec2 screenPosition, std::string_view animationClipName);

    // Each of these cuts a hole and returns its area.

    Rect PlaceSlotMask(Vec2 screenPosition);
    /// One cell of a run; `offset` nudges the end cells inwards, `angle` is 90 for a column.
    Rect PlaceSlotCombinedMask(Vec2 screenPosition, Vec2 offset, float angle);
    Rect PlaceCircleMask(Vec2 screenPosition, float size);
    Rect PlaceImageMask(Vec2 screenPosition, const Image* targetImage);
    void ClearMasks();

    /// Places `triggerButton` over an area, such as a hole's, with a margin in design pixels.
    void SetTriggerInvisible(const Rect& area, Vec2 padding = Vec2(0));
    void SetTriggerInvisible(const Image* targetImage);

    /// Takes the touches of drag and tap steps.
    Ref<EventTrigger> blockingPanel;
    Ref<Button> triggerButton;
    /// It is on the card of board mode.
    Ref<Button> skipButton;
    bool showSkipButton = false;

private:
    /// The gardener and her words.
    struct Speaker {
        Ref<SceneObject> character;
        Ref<SceneObject> textBaseImage;
        Ref<Label> tutorialText;
        /// Design pixels for each unit of her position, and for a round hole of size 1.
        float characterUnit = 1;
        float circleSize = 1;

        FIELDS(Speaker, character, textBaseImage, tutorialText, characterUnit, circleSize);
    };

    const Speaker& CurrentSpeaker() const { return isBoardMode ? boardSpeaker : edgeSpeaker; }

    Vec2 ToCanvas(Vec2 screen) const;
    float ToCanvasLength(float screenLength) const;
    Rect Place(const Hole& hole);
    void ShowSpeaker(bool on);

    Ref<SceneObject> content;
    Ref<HoleOverlay> sheet;
    Ref<SceneObject> handRoot;
    /// She stands on the screen's bottom edge, except in board mode.
    Speaker edgeSpeaker;
    Speaker boardSpeaker;
    float fadeTime = 0.25f;
    float panelAlpha = 0.6f;
    Curve baseTextAnimCur = Ease::OutBack;
    /// The cell, in design pixels, for which the hand's slides are drawn.
    float slotSize = 116;

    FIELDS(TutorialView, blockingPanel, triggerButton, skipButton, content, sheet, handRoot, edgeSpeaker,
           boardSpeaker, fadeTime, panelAlpha, baseTextAnimCur, slotSize);

    bool isBoardMode = false;
    /// The size of the board's cells, as a multiple of `slotSize`.
    float maskScaleRatio = 1;
};

} // namespace Match3

} // namespace plum
