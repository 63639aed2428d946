#pragma once

#include "engine/scene/binding.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace plum {

class RenderTarget;

/// The part of the screen that the game fills: all of it from 3:4 to 9:21; other shapes get bars. Screen
/// points are pixels from the screen's bottom left corner.
Rect Viewport();

/// An orthographic camera at its object's position, which draws some of the layers. It fills the viewport.
/// Its conversions also work without a graphics card.
class Camera : public Component {
public:
    Camera();

    /// The camera of the layer "world", or null.
    static Camera* Main();
    /// The camera that draws an object; of several, the last to draw. A disabled camera is returned only if
    /// there is no other. Null if there is none. It works from `OnLoaded` on.
    static Camera* For(const SceneObject* object);
    static Camera* ForLayer(LayerId layer);
    /// Fills a list with those that are active and enabled, in the order in which they draw.
    static void ListActive(std::vector<Camera*>& list);

    bool Draws(LayerId layer) const;

    /// Half the width and height of what it sees, in world units.
    Vec2 HalfExtents() const;
    Rect WorldView() const;
    float PixelsPerUnit() const;
    Vec2 WorldToScreen(Vec2 world) const;
    Vec2 ScreenToWorld(Vec2 screen) const;
    /// The point in this camera's world that appears at the same screen position as `world` does for `other`.
    Vec2 PointSeenBy(const Camera* other, Vec2 world) const;

    /// Shakes by up to `strength` world units, fading out. Only the picture moves; conversions are not
    /// affected.
    void Shake(float strength, float seconds);
    Vec2 ShakeOffset() const;

    /// Draws what it sees now into a texture, once. In a run that has drawn nothing so far, this is put off
    /// until the next picture is taken.
    void Capture(std::shared_ptr<RenderTarget> into);

    float halfHeight = 5;
    /// On a screen too narrow to show this much, the camera sees more than `halfHeight`.
    float minHalfWidth = 0;
    /// A higher one draws later, on top.
    int order = 0;
    std::vector<std::string> layers{"world"};
    /// Painted over all that earlier cameras drew.
    std::optional<Color> background;
    /// While set, it draws into this and not onto the screen.
    std::shared_ptr<RenderTarget> target;

    FIELDS(Camera, halfHeight, minHalfWidth, order, layers, background);

private:
    bool IsSwitchedOn() const;

    float shakeStrength = 0;
    float shakeSeconds = 0;
    double shakeStart = 0;
};

/// The position of `object`, converted into the world of the camera that draws `viewer`, at depth 0. For
/// example, to fly something from a board cell to a counter.
Vec3 PositionSeenFrom(const SceneObject* viewer, const SceneObject* object);

} // namespace plum
