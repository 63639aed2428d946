#pragma once

#include <memory>

namespace plum {

class RenderTarget;

/// A small, soft picture of the home screen, taken as a level is loaded, for a board to stand on.
namespace DecorBlurImageManager {

/// What the room's camera is to draw into. It has a quarter of the screen's width and height.
std::shared_ptr<RenderTarget> GetSourceTexture();
/// The picture for a `TargetImage`; it was blurred as it was taken.
std::shared_ptr<RenderTarget> ApplyBlur();

} // namespace DecorBlurImageManager

} // namespace plum
