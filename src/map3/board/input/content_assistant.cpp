/*
 * Builds a copy of a template under a parent; the longer form also places and turns it, and passes
 * a null on untouched.
 */
#include "map3/board/input/content_assistant.h"

#include "map3/play/effects/templates.h"

namespace plum::ContentAssistant {

SceneObject* GetItem(std::string_view key, SceneObject* parent) {
    return BuildTemplate(key, parent);
}

SceneObject* GetItem(std::string_view key, SceneObject* parent, Vec2 position, float degrees) {
    SceneObject* copy = GetItem(key, parent);
    if (copy) {
        copy->SetLocalPosition(position);
        copy->rotation = degrees;
    }
    return copy;
}

} // namespace plum::ContentAssistant
