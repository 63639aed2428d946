#include "engine/ui/scroll_view.h"

#include "engine/ui/layout.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(ScrollView);

namespace {

// Shares of the speed, and of the distance beyond an end, that are left after one frame.
constexpr float kGlideKept = 0.965f;
constexpr float kOvershootSpeedKept = 0.6f;
constexpr float kOvershootKept = 0.84f;

/// Below this speed, in canvas units a second, the content stands still.
constexpr float kRestSpeed = 12;
/// The weight of the latest frame in the smoothed speed of the finger.
constexpr float kThrowResponse = 0.4f;
constexpr float kWheelSpeed = 450;

/// The rubber-band effect: how far the content moves when it is pulled `pull` beyond its end.
float Stretch(float pull, float viewLength) {
    const float give = std::abs(pull) * 0.55f;
    return give > 0 ? std::copysign(viewLength * give / (viewLength + give), pull) : 0;
}

} // namespace

float ScrollView::VerticalPosition() {
    Measure();
    return 1 - InverseLerp(0, Range().y, offset.y);
}

void ScrollView::SetVerticalPosition(float position) {
    Measure();
    JumpTo({offset.x, (1 - position) * Range().y});
}

Tween ScrollView::TweenVerticalPosition(float position, float seconds) {
    return TweenValue(this, VerticalPosition(), Clamp01(position), seconds,
                      [this](float step) { JumpTo({offset.x, (1 - step) * Range().y}); });
}

void ScrollView::CenterOn(const SceneObject* item) {
    Measure();

    // Computed without world coordinates, because a popup that is just opening may have a scale of 0.
    Vec2 middle = item->LocalRect().Center();
    for (const SceneObject* step = item; step && step != content; step = step->Parent()) {
        middle = step->LocalToParent().Point(middle);
    }

    const Rect all = content->LocalRect();
    JumpTo(Vec2(middle.x - all.min.x, all.max.y - middle.y) - Owner()->RectSize() * 0.5f);
}

void ScrollView::OnLoaded() {
    if (!content && Owner()->ChildCount() > 0) {
        content = Owner()->Child(0);
    }
    Measure();
    PlaceContent();
}

void ScrollView::OnHide() {
    TouchArea::OnHide();
    dragging = false;
    velocity = Vec2(0);
}

void ScrollView::OnLateUpdate() {
    if (dragging) {
        velocity = Lerp(velocity, (offset - lastOffset) / kTickSeconds, kThrowResponse);
        lastOffset = offset;
    } else {
        Coast();
    }

    if (auto* layout = content ? content->GetComponent<LayoutGroup>() : nullptr) {
        layout->Arrange();
    }
    PlaceContent();
}

void ScrollView::OnPointerDown(const PointerEvent&) {
    velocity = Vec2(0);
}

bool ScrollView::OnDragBegin(const PointerEvent& event) {
    const Vec2 moved = glm::abs(event.screen - event.pressScreen);
    const bool alongAnAxis = moved.x > moved.y ? horizontal : vertical;
    // A drag that is not along our axis is still accepted, unless an outer scroll view could use it.
    const SceneObject* outside = Owner()->Parent();
    const bool contested = outside && outside->GetComponentInParent<ScrollView>();
    if (!interactable || (!alongAnAxis && contested)) {
        return false;
    }

    KillTweens(this);
    dragging = true;
    velocity = Vec2(0);
    grabOffset = lastOffset = offset;
    grabPoint = Owner()->WorldToLocal(event.pressWorld);
    return true;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    const Vec2 moved = Owner()->WorldToLocal(event.world) - grabPoint;
    const Vec2 wanted = grabOffset + Vec2(-moved.x, moved.y) * Axes();
    const Vec2 allowed = glm::clamp(wanted, Vec2(0), Range());
    const Vec2 view = Owner()->RectSize();

    offset = allowed + Vec2(Stretch(wanted.x - allowed.x, view.x), Stretch(wanted.y - allowed.y, view.y));
}

void ScrollView::OnDragEnd(const PointerEvent&) {
    dragging = false;
}

bool ScrollView::OnWheel(const PointerEvent& event) {
    if (interactable) {
        KillTweens(this);
        velocity[vertical ? 1 : 0] -= event.wheel * kWheelSpeed;
    }
    return interactable;
}

void ScrollView::Coast() {
    const Vec2 range = Range();

    for (int axis = 0; axis < 2; ++axis) {
        offset[axis] += velocity[axis] * kTickSeconds;

        const float allowed = std::clamp(offset[axis], 0.0f, range[axis]);
        const float overshoot = offset[axis] - allowed;
        offset[axis] = allowed + (std::abs(overshoot) > 0.5f ? overshoot * kOvershootKept : 0);

        velocity[axis] *= overshoot == 0 ? kGlideKept : kOvershootSpeedKept;
        if (std::abs(velocity[axis]) < kRestSpeed) {
            velocity[axis] = 0;
        }
    }
}

void ScrollView::Measure() {
    if (content) {
        ArrangeLayouts(content);
    }
}

Vec2 ScrollView::Range() const {
    return content ? glm::max(content->RectSize() - Owner()->RectSize(), Vec2(0)) * Axes() : Vec2(0);
}

void ScrollView::JumpTo(Vec2 newOffset) {
    offset = glm::clamp(newOffset, Vec2(0), Range());
    velocity = Vec2(0);
    PlaceContent();
}

void ScrollView::PlaceContent() {
    if (!content) {
        return;
    }

    const Rect view = Owner()->LocalRect();
    const Rect now = content->LocalToParent().BoundsOf(content->LocalRect());
    const Vec2 wantedCorner(view.min.x - offset.x, view.max.y + offset.y);
    content->position += Vec3((wantedCorner - Vec2(now.min.x, now.max.y)) * Axes(), 0);
}

} // namespace plum
