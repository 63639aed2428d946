#pragma once

#include "engine/scene/prefab.h"
#include "support/game_test.h"
#include "tools/driver/driver.h"

namespace plum {

/// A 1080 x 1920 screen with a canvas whose pixels are the screen's, and a world camera below it.
class CanvasTest : public GameTest {
protected:
    CanvasTest() {
        Build(R"({"name": "WorldCamera", "Camera": {"halfHeight": 9.6}})");
        Build(R"({"name": "UiCamera", "Camera": {"halfHeight": 1, "order": 1, "layers": ["ui"]}})");
        canvas = Build(R"({"name": "Canvas", "layer": "ui", "Canvas": {}})");
    }

    static SceneObject* Build(const std::string& node, SceneObject* parent = nullptr) {
        return InstantiateNode(Json::Parse(node).value(), parent);
    }

    /// Puts a node on the canvas and returns its component.
    template <class T = SceneObject>
    T* Add(const std::string& node) {
        SceneObject* object = Build(node, canvas);
        if constexpr (std::is_same_v<T, SceneObject>) {
            return object;
        } else {
            return object->GetComponent<T>();
        }
    }

    /// The pixel at this distance from the middle of the screen.
    static Vec2 At(float x, float y) { return Vec2(540 + x, 960 + y); }

    SceneObject* canvas = nullptr;
    Driver driver;
};

} // namespace plum
