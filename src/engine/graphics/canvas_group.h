#pragma once

#include "engine/graphics/graphic.h"

namespace plum {

/// Fades or greys its object's whole subtree, and sets how it reacts to touches. Nested groups combine.
class CanvasGroup : public DrawComponent {
public:
    CanvasGroup() : DrawComponent(Role::CanvasGroup) {}

    /// The combined effect of all groups on an object and above it.
    struct Combined {
        float alpha = 1;
        bool interactable = true;
        bool blocksTouches = true;
    };

    static Combined Above(const SceneObject* object);

    float alpha = 1;
    /// If false, its widgets ignore touches, but still block them from what is behind.
    bool interactable = true;
    /// If false, touches pass through.
    bool blocksTouches = true;
    bool grey = false;

    FIELDS(CanvasGroup, alpha, interactable, blocksTouches, grey);
};

Tween TweenAlpha(CanvasGroup* group, float to, float seconds);

} // namespace plum
