#pragma once

#include "engine/graphics/graphic.h"

namespace plum {

/// Fades or greys its object's whole subtree, and says how that takes touches. Nested groups combine.
class CanvasGroup : public DrawComponent {
public:
    CanvasGroup() : DrawComponent(Role::CanvasGroup) {}

    /// What all the groups on an object and above it come to.
    struct Combined {
        float alpha = 1;
        bool interactable = true;
        bool blocksTouches = true;
    };

    static Combined Above(const SceneObject* object);

    float alpha = 1;
    /// Off: its widgets do not react, but still keep touches from what lies behind.
    bool interactable = true;
    /// Off: touches pass through.
    bool blocksTouches = true;
    bool grey = false;

    FIELDS(CanvasGroup, alpha, interactable, blocksTouches, grey);
};

Tween TweenAlpha(CanvasGroup* group, float to, float seconds);

} // namespace plum
