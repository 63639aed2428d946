#include "ui/tutorial/tutorial_overlay.h"

#include "core/text/localization.h"
#include "engine/effects/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/input/event_trigger.h"
#include "engine/ui/button.h"

namespace plum::Match3 {

using Match3TutorialView = TutorialView;
REGISTER_COMPONENT(Match3TutorialView);

namespace {

/// The colour of the words in brackets in a lesson's text.
constexpr auto kKeyWordColor = "e0342c";
constexpr float kSlotCornerShare = 0.2f;
/// How far the cells of a run overlap, so that no dark seam shows: a share of the screen's height.
constexpr float kRunNudge = 15.0f / 1080;

Rect ScreenArea(const SceneObject* seenBy, const Rect& world) {
    const Camera* camera = Camera::For(seenBy);
    return {camera->WorldToScreen(world.min), camera->WorldToScreen(world.max)};
}

} // namespace

void TutorialView::SetInvisibleActive() {
    KillTweens(sheet);
    content->SetActive(true);
    ShowSpeaker(false);
    handRoot->SetActive(false);
    sheet->color.a = 0;
}

void TutorialView::Show() {
    content->SetActive(true);
    ShowSpeaker(true);
    TweenAlpha(sheet, panelAlpha, fadeTime).OnComplete([this] {
        skipButton->Owner()->SetActive(showSkipButton && CurrentSpeaker().character->IsActiveSelf());
    });
}

void TutorialView::Hide(bool keepActive) {
    triggerButton->Owner()->SetActive(false);
    skipButton->Owner()->SetActive(false);
    handRoot->SetActive(false);
    ShowSpeaker(false);
    TweenAlpha(sheet, 0, fadeTime).OnComplete([this, keepActive] {
        if (!keepActive) {
            content->SetActive(false);
        }
    });
}

bool TutorialView::IsBlocking() const {
    return content->IsActive();
}

void TutorialView::ShowSpeaker(bool on) {
    CurrentSpeaker().character->SetActive(on);
}

void TutorialView::EnterBoardMode(float cellSize) {
    isBoardMode = true;
    maskScaleRatio = ToCanvasLength(cellSize) / slotSize;
}

void TutorialView::LeaveBoardMode() {
    isBoardMode = false;
    maskScaleRatio = 1;
}

void TutorialView::SetText(const std::string& key) {
    Label* text = CurrentSpeaker().tutorialText;
    if (isBoardMode) {
        text->SetText(ColorBrackets(Localize(key), kKeyWordColor));
    } else {
        text->SetKey(key);
    }
    ShowText();
}

void TutorialView::ShowText() {
    SceneObject* box = CurrentSpeaker().textBaseImage;
    KillTweens(box);
    TweenScale(box, 1, 0.2f).From(Vec2(0.8f)).SetEase(baseTextAnimCur);
}

void TutorialView::SetCharacterPosition(Vec2 position) {
    const Speaker& speaker = CurrentSpeaker();
    speaker.character->SetLocalPosition(position * speaker.characterUnit);
}

void TutorialView::SetHand(Vec2 screenPosition, std::string_view animationClipName) {
    handRoot->SetLocalPosition(ToCanvas(screenPosition));
    handRoot->SetScale(maskScaleRatio);
    handRoot->SetActive(true);
    handRoot->Child(0)->SetLocalPosition(Vec2(0));
    handRoot->Child(0)->GetComponent<Animator>()->Play(animationClipName);
}

Vec2 TutorialView::ToCanvas(Vec2 screen) const {
    return content->WorldToLocal(Camera::For(content)->ScreenToWorld(screen));
}

float TutorialView::ToCanvasLength(float screenLength) const {
    return ToCanvas({screenLength, 0}).x - ToCanvas({0, 0}).x;
}

Rect TutorialView::Place(const Hole& hole) {
    sheet->holes.push_back(hole);
    return ScreenArea(content, content->LocalToWorld().BoundsOf(hole.Area()));
}

Rect TutorialView::PlaceSlotMask(Vec2 screenPosition) {
    const float cell = slotSize * maskScaleRatio;
    return Place({HoleShape::Rectangle, ToCanvas(screenPosition), Vec2(cell), cell * kSlotCornerShare, {}});
}

Rect TutorialView::PlaceSlotCombinedMask(Vec2 screenPosition, Vec2 offset, float angle) {
    const float cell = slotSize * maskScaleRatio;
    const float nudge = ToCanvasLength(Viewport().Size().y * kRunNudge);
    const Vec2 center = ToCanvas(screenPosition) + offset * nudge;
    const Vec2 size = glm::abs(Rotated({cell + 2 * nudge, cell}, angle));
    return Place({HoleShape::Rectangle, center, size, cell * kSlotCornerShare, {}});
}

Rect TutorialView::PlaceCircleMask(Vec2 screenPosition, float size) {
    const Vec2 diameter(CurrentSpeaker().circleSize * size);
    return Place({HoleShape::Circle, ToCanvas(screenPosition), diameter, 0, {}});
}

Rect TutorialView::PlaceImageMask(Vec2 screenPosition, const Image* targetImage) {
    const Rect area = ScreenArea(targetImage->Owner(), targetImage->Owner()->WorldRect());
    const Vec2 size = ToCanvas(area.max) - ToCanvas(area.min);
    // A nine-sliced picture stretched as a whole would not match its widget.
    if (!targetImage->sprite || !targetImage->sprite.Border().IsEmpty()) {
        return Place(
            {HoleShape::Rectangle, ToCanvas(screenPosition), size, std::min(size.x, size.y) / 3, {}});
    }
    return Place({HoleShape::Picture, ToCanvas(screenPosition), size, 0, targetImage->sprite});
}

void TutorialView::ClearMasks() {
    sheet->holes.clear();
}

void TutorialView::SetTriggerInvisible(const Rect& area, Vec2 padding) {
    SceneObject* trigger = triggerButton->Owner();
    trigger->SetLocalPosition(ToCanvas(area.Center()));
    trigger->size = ToCanvas(area.max) - ToCanvas(area.min) + padding;
    trigger->SetActive(true);
}

void TutorialView::SetTriggerInvisible(const Image* targetImage) {
    SetTriggerInvisible(ScreenArea(targetImage->Owner(), targetImage->Owner()->WorldRect()));
}

} // namespace plum::Match3
