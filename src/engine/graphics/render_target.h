#pragma once

#include "engine/graphics/graphic.h"

#include <memory>
#include <vector>

namespace plum {

class Device;
class Texture;

/// A picture that a camera draws into and a `TargetImage` shows. It has the viewport's size divided by a
/// whole number, and takes no memory until it is drawn.
class RenderTarget {
public:
    /// `blurSteps` softens the picture by halving its size that many times and enlarging it again.
    explicit RenderTarget(int sizeDivisor = 1, int blurSteps = 0);
    ~RenderTarget();

    /// In pixels.
    Vec2 Size() const;
    /// Null until a camera has drawn into it.
    const Texture* Picture() const;

private:
    friend class Renderer;

    Texture& Prepare(Device& device);
    void Blur(Device& device);

    int divisor = 1;
    /// The picture, followed by its ever smaller copies.
    std::vector<std::unique_ptr<Texture>> levels;
};

/// Shows a render target in its object's rectangle, or over its camera's whole view when that is empty.
class TargetImage : public Graphic {
public:
    void Draw(Painter& painter) override;

    std::shared_ptr<RenderTarget> target;

    FIELDS_EXTENDING(TargetImage, Graphic);
};

} // namespace plum
