#include "engine/graphics/render_target.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/device/device.h"
#include "engine/graphics/painter.h"

namespace plum {

REGISTER_COMPONENT(TargetImage);

RenderTarget::RenderTarget(int sizeDivisor, int blurSteps)
    : divisor(std::max(sizeDivisor, 1)), levels(1 + std::max(blurSteps, 0)) {}

RenderTarget::~RenderTarget() = default;

Vec2 RenderTarget::Size() const {
    return glm::max(glm::floor(Viewport().Size() / static_cast<float>(divisor)), Vec2(1));
}

const Texture* RenderTarget::Picture() const {
    return levels.front().get();
}

Texture& RenderTarget::Prepare(Device& device) {
    Vec2 size = Size();
    if (!levels.front() || levels.front()->Size() != size) {
        for (std::unique_ptr<Texture>& level : levels) {
            level = std::make_unique<Texture>(device, size.x, size.y, Texture::Use::Target);
            size /= 2;
        }
    }
    return *levels.front();
}

void RenderTarget::Blur(Device& device) {
    const auto copy = [&](size_t from, size_t to) {
        device.SetTarget(levels[to].get());
        device.Stretch(*levels[from], {0, 0, levels[from]->Width(), levels[from]->Height()});
    };
    for (size_t level = 1; level < levels.size(); ++level) {
        copy(level - 1, level);
    }
    for (size_t level = levels.size() - 1; level > 0; --level) {
        copy(level, level - 1);
    }
}

void TargetImage::Draw(Painter& painter) {
    if (!target || !target->Picture()) {
        return;
    }

    Rect area = Owner()->LocalRect();
    if (area.IsEmpty()) {
        painter.SetSpace({});
        area = painter.WorldView();
    }
    painter.DrawRegion(TextureRegion::Of(*target->Picture()), area);
}

} // namespace plum
