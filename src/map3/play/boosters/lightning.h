#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class MeshRenderer;

/// A flickering line between two objects. It follows them, and fades out when one is hidden or gone.
class Lightning : public Component {
public:
    /// Makes one under the board's cell group. `bend` is the number of its kinks.
    static Lightning* CreateLightning(SceneObject* start, SceneObject* end, int bend, Color color);

    /// Fades out, then destroys its object.
    void Remove();

    /// From the start over the kinks to the end, in the world.
    std::vector<Vec2> Points() const;

    Ref<SceneObject> start;
    Ref<SceneObject> end;
    int bend = 2;
    Color color = kWhite;
    /// How often the kinks jump in a second.
    float frequency = 20;
    float width = 12;

    FIELDS(Lightning, bend, frequency, width);

private:
    void OnStart() override;
    void OnUpdate() override;

    /// Takes the places of the two objects. False when one of them is hidden or gone.
    bool Follow();
    void Flicker();
    void DrawLine();
    Routine FadeOut();

    Ref<MeshRenderer> line;
    /// Where the two objects were seen last.
    Vec2 from{0};
    Vec2 to{0};
    /// How far each kink lies off the straight line.
    std::vector<Vec2> bendPoint;
    double lastTime = -100;
    bool isFading = false;
};

} // namespace plum
