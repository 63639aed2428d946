#pragma once

#include "engine/input/pointer_handler.h"
#include "engine/input/touch_area.h"
#include "engine/tween/tween.h"

namespace plum {

/// A window onto a larger child, which follows the finger, glides on and springs back at its ends.
///
/// The view places `content` itself, whatever its anchors. It does not clip: add a `ClipRect` to its object.
/// Positions are always up to date, even when rows were just added and while the view is hidden.
class ScrollView : public TouchArea, public PointerHandler {
public:
    SceneObject* Content() const { return content; }

    /// 1 at the top, 0 at the bottom.
    float VerticalPosition();
    /// Clamped to 0 … 1.
    void SetVerticalPosition(float position);
    /// The tween's target is the view; a touch ends it.
    Tween TweenVerticalPosition(float position, float seconds);
    /// Brings a descendant of the content as near to the middle of the view as the ends allow.
    void CenterOn(const SceneObject* item);

    /// While false, the player cannot move it.
    bool interactable = true;

protected:
    void OnLoaded() override;
    void OnHide() override;
    void OnLateUpdate() override;
    void OnPointerDown(const PointerEvent& event) override;
    bool OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    bool OnWheel(const PointerEvent& event) override;

    /// One frame of movement while no finger holds the content.
    virtual void Coast();
    /// Brings the content's size up to date.
    virtual void Measure();
    /// How far the content can be moved.
    Vec2 Range() const;
    void JumpTo(Vec2 newOffset);

    Ref<SceneObject> content;
    bool horizontal = false;
    bool vertical = true;

    FIELDS_EXTENDING(ScrollView, TouchArea, content, horizontal, vertical, interactable);

    /// From the content's upper left corner to the view's, rightwards and downwards.
    Vec2 offset{0};
    /// The change of `offset` per second.
    Vec2 velocity{0};
    /// The offset at which the latest drag began.
    Vec2 grabOffset{0};

private:
    void PlaceContent();

    Vec2 Axes() const { return {horizontal, vertical}; }

    Vec2 grabPoint{0};
    Vec2 lastOffset{0};
    bool dragging = false;
};

} // namespace plum
