#pragma once

#include "engine/graphics/mesh_renderer.h"

namespace plum {

/// The picture of a word on a grid, one unit a cell, that unfolds from its right half while a wave runs along
/// it. Other code moves `t` from 0 to 1.
class TextGridAnimationController : public MeshRenderer {
public:
    void Animate(float wavePlace);

    float t = 0;

private:
    void OnStart() override;

    void OnUpdate() override { Animate(t); }

    /// The height of a column by its distance from the wave, which is at 0.5.
    Curve scaleCurve;
    /// How far a column has unfolded by the time since the wave passed it.
    Curve translateCurve;
    int width = 30;
    int height = 10;
    /// Stretch the distance on either side of the wave.
    float leftScale = 1;
    float rightScale = 1;
    float delay = 0;

    FIELDS_EXTENDING(TextGridAnimationController, MeshRenderer, scaleCurve, translateCurve, width, height, t,
                     leftScale, rightScale, delay);

    std::vector<Vertex> cachedVertices;
};

} // namespace plum
