/*
 * Keeps one render target for each game and returns it from both functions, because the target is
 * created with its blur steps and needs no separate pass.
 */
#include "ui/effects/decor_blur.h"

#include "engine/base/per_game.h"
#include "engine/graphics/render_target.h"

namespace plum::DecorBlurImageManager {

namespace {

constexpr int kSizeDivisor = 4;
constexpr int kBlurSteps = 2;

struct Picture {
    std::shared_ptr<RenderTarget> target = std::make_shared<RenderTarget>(kSizeDivisor, kBlurSteps);
};

} // namespace

std::shared_ptr<RenderTarget> GetSourceTexture() {
    return PerGame<Picture>().target;
}

std::shared_ptr<RenderTarget> ApplyBlur() {
    return GetSourceTexture();
}

} // namespace plum::DecorBlurImageManager
