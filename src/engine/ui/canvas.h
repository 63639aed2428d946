#pragma once

#include "engine/graphics/draw_group.h"

#include <optional>

namespace plum {

class Camera;

/// The root of a tree of widgets: it makes its object's rectangle fill the view of the camera that draws its
/// layer, measured in design pixels, and is drawn in tree order.
///
/// It is laid out before any creation hook runs, and follows the camera and the screen from then on.
class Canvas : public DrawGroup {
public:
    /// The screen in design pixels.
    Vec2 Size() const { return Owner()->size; }

    /// Design pixels for one world unit.
    float PixelsPerUnit() const { return 1 / Owner()->WorldScale().y; }

    /// Fits the camera's view now; it does so by itself late in every frame.
    void Fit();

    Vec2 referenceSize{1080, 1920};
    /// 0 keeps the reference width, 1 the reference height. If unset, the whole reference rectangle is always
    /// visible, and the canvas grows wider or taller to fill the screen.
    std::optional<float> match;

    FIELDS_EXTENDING(Canvas, DrawGroup, referenceSize, match);

private:
    void OnLoaded() override { Fit(); }

    void OnShow() override { Fit(); }

    void OnResize() override { Fit(); }

    void OnLateUpdate() override { Fit(); }
};

} // namespace plum
