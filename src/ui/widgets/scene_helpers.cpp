#include "ui/widgets/scene_helpers.h"

#include "engine/ui/canvas.h"

namespace plum {

REGISTER_COMPONENT(BackgroundFitCamera);
REGISTER_COMPONENT(InvertMaskImage);
REGISTER_COMPONENT(PreventDestroyingOnLoad);
REGISTER_COMPONENT(FlexibleUIComponent);
REGISTER_COMPONENT(Demo);
REGISTER_COMPONENT(TestPopup);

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
    // The canvas may not have heard of the new size yet.
    After(0, [this] { Execute(); });
}

} // namespace plum
