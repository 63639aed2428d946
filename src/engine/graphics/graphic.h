#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/tween.h"

namespace plum {

class Painter;

/// The base of all components that affect drawing, so that a walk over the tree needs only one type check.
class DrawComponent : public Component {
public:
    enum class Role {
        Graphic,
        DrawGroup,
        CanvasGroup,
        ClipRect,
        Mask
    };

    const Role role;

protected:
    explicit DrawComponent(Role drawRole) : role(drawRole) {}
};

/// An object's component of that type, unless it is disabled.
template <std::derived_from<DrawComponent> T>
T* EnabledOn(const SceneObject* object) {
    T* component = object->GetComponent<T>();
    return component && component->IsEnabled() ? component : nullptr;
}

NAMED_ENUM(Blend, Normal, Additive);

/// A component that draws something. A camera draws graphics by `order`, then from far to near, then in tree
/// order; inside a `DrawGroup` only tree order counts.
class Graphic : public DrawComponent {
public:
    Graphic() : DrawComponent(Role::Graphic) {}

    /// The painter is already set to the object's own space, and to the colour and other members below.
    virtual void Draw(Painter& painter) = 0;

    /// Multiplies the picture; its alpha is clamped when it is drawn.
    Color color = kWhite;
    int order = 0;
    /// Below 1 darkens; what is above 1 is added as light of the colour `flash`.
    float brightness = 1;
    Color flash = kWhite;
    bool grey = false;
    Blend blend = Blend::Normal;

    FIELDS(Graphic, color, order, brightness, flash, grey, blend);
};

Tween TweenColor(Graphic* graphic, Color to, float seconds);
Tween TweenAlpha(Graphic* graphic, float to, float seconds);
Tween TweenBrightness(Graphic* graphic, float to, float seconds);

} // namespace plum
