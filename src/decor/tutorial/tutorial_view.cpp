#include "decor/tutorial/tutorial_view.h"

#include "core/text/localization.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/label.h"
#include "engine/input/event_trigger.h"
#include "engine/ui/button.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(Decor::TutorialView);

namespace Decor {

namespace {

constexpr float kHoleRadius = 48;
/// The trigger is a little larger than the hole, so that a tap on the edge counts.
constexpr float kTriggerMargin = 60;
/// How far targets float and breathe at rest. The gardener stands still beside them.
constexpr float kIdleMotion = 24;

} // namespace

void TutorialView::OnLoaded() {
    panelAlpha = std::exchange(panelRenderer->color.a, 0);
}

void TutorialView::SetInvisibleActive() {
    KillTweens(panelRenderer);
    panelRenderer->color.a = 0;
    ShowGuidance(false);
    Owner()->SetActive(true);
}

void TutorialView::Show(const SceneObject* newTarget, const TutorialGuidance& newGuidance) {
    Owner()->SetActive(true);
    ShowGuidance(true);
    target = newTarget;
    guidance = newGuidance;
    HighlightTarget();
    SetText(guidance.text);

    KillTweens(panelRenderer);
    TweenAlpha(panelRenderer, panelAlpha, fadeTime);
}

void TutorialView::Hide(bool active) {
    ShowGuidance(false);
    KillTweens(panelRenderer);
    TweenAlpha(panelRenderer, 0, fadeTime).OnComplete([this, active] { Owner()->SetActive(active); });
}

void TutorialView::OnLateUpdate() {
    if (target && character->IsActive()) {
        HighlightTarget();
    }
}

void TutorialView::ShowGuidance(bool on) {
    triggerButton->SetEnabled(on);
    character->SetActive(on);
    handRoot->SetActive(on);
}

void TutorialView::HighlightTarget() {
    panelRenderer->holes.clear();
    Hole& hole = panelRenderer->AddHole(HoleShape::Rectangle, target);
    hole.center += guidance.offset;
    hole.size += guidance.margin;
    hole.radius = kHoleRadius;

    const Rect reach =
        Rect::Around(hole.center, hole.size + kTriggerMargin).Intersection(Owner()->LocalRect());
    triggerButton->Owner()->SetLocalPosition(reach.Center());
    triggerButton->Owner()->size = reach.Size();
    handRoot->SetActive(guidance.hand.has_value());
    handRoot->SetLocalPosition(hole.center + guidance.hand.value_or(Vec2(0)));
    PlaceCharacter();
}

// Placed relative to the hole, so that she never covers the target on any screen shape.
void TutorialView::PlaceCharacter() {
    const Hole& hole = panelRenderer->holes.front();
    const float distance = characterDistance + hole.size.y / 2;
    const float place = hole.center.y > 0 ? hole.center.y - distance : hole.center.y + distance;
    if (std::abs(place - character->position.y) > kIdleMotion) {
        character->position.y = place;
    }
}

void TutorialView::SetText(const std::string& key) {
    tutorialText->SetText(ColorBrackets(Localize(key), highlightColor));
    KillTweens(textBase);
    TweenScale(textBase, 1, 0.2f).From(0.8f).SetEase(baseTextAnimCur);
}

} // namespace Decor

} // namespace plum
