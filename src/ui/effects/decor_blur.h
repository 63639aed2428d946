#pragma once

#include <memory>

namespace plum {

class RenderTarget;

/// A small, blurred picture of the home screen. It is taken when a level loads, as the board's background.
namespace DecorBlurImageManager {

/// The target for the room's camera. It has a quarter of the screen's width and height.
std::shared_ptr<RenderTarget> GetSourceTexture();
/// The picture for a `TargetImage`; it was blurred as it was taken.
std::shared_ptr<RenderTarget> ApplyBlur();

} // namespace DecorBlurImageManager

} // namespace plum
