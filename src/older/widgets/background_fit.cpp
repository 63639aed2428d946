#include "older/widgets/background_fit.h"

#include "engine/ui/canvas.h"

namespace plum {

REGISTER_COMPONENT(BackgroundFitCamera);

namespace {

constexpr float kSpare = 0.02f;

} // namespace

void BackgroundFitCamera::Execute() {
    const auto* canvas = Owner()->GetComponentInParent<Canvas>();
    if (!canvas || Owner()->LocalRect().IsEmpty()) {
        return;
    }

    const Vec2 needed = canvas->Size() / Owner()->size;
    Owner()->size *= std::max(needed.x, needed.y) + kSpare;
}

void BackgroundFitCamera::OnResize() {
    // The canvas may not have been resized yet.
    After(0, [this] { Execute(); });
}

} // namespace plum
