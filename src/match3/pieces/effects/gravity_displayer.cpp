/*
 * Slides an arrow across a cell in the direction of fall and, shortly after its start, starts the
 * arrows of the cells that follow. `Play` and `Disable` share one routine handle and stop the
 * running routine first, so slide and fade never set the colour together. A click on a piece fades
 * the arrows that are shown.
 */
#include "match3/pieces/effects/gravity_displayer.h"

#include "engine/graphics/sprite_renderer.h"
#include "match3/engine/cells/board.h"
#include "match3/pieces/piece_state.h"

namespace plum {

REGISTER_COMPONENT(GravityDisplayer);

namespace {

/// In front of everything else in the cell.
constexpr Vec3 kOffset{0, 0, -10};

} // namespace

void GravityDisplayer::ClearData() {
    Pieces().useDefaultGravity = true;
}

void GravityDisplayer::OnCreate() {
    m_Board = Owner()->GetComponentInParent<Board>();
    // The cell's pointer is how a neighbour's `Slide` finds this arrow.
    m_Board->m_GravityDisplayer = this;
}

void GravityDisplayer::OnShow() {
    Pieces().OnItemClick.Add(this, &GravityDisplayer::OnClickItem);
}

void GravityDisplayer::OnHide() {
    Pieces().OnItemClick.RemoveAllOf(this);
    target->color = kClear;
}

void GravityDisplayer::OnClickItem(Item* /*piece*/) {
    Disable();
}

void GravityDisplayer::Play() {
    // `U` is the ordinary fall from above; a cell with another direction clears the flag that
    // `ClearData` sets.
    if (m_Board->Drop_Dir() != DROP_DIR::U) {
        Pieces().useDefaultGravity = false;
    }
    AnimationRoutine.Stop();
    AnimationRoutine = StartRoutine(Slide());
}

void GravityDisplayer::Disable() {
    AnimationRoutine.Stop();
    AnimationRoutine = StartRoutine(FadeOut());
}

Routine GravityDisplayer::Slide() {
    constexpr float kSeconds = 0.8f;
    constexpr float kDistance = 0.52f;
    constexpr float kRippleAt = 0.15f;

    const Vec3 flow = -m_Board->GetDropVector();
    // The picture points down, so a downward flow, at -90 degrees, needs a rotation of 0.
    target->Owner()->rotation = AngleOf(flow) + 90;
    target->Owner()->position = kOffset;

    bool passedOn = false;
    for (float progress = 0; progress < 1; progress += GameClock().DeltaTime() / kSeconds) {
        // While the panel is fixed the arrow keeps its last look, but time runs on and the wave
        // still passes.
        if (!m_Board->IsPanelFixed()) {
            target->color = kWhite.WithAlpha(alphaCurve.Evaluate(progress));
            target->Owner()->position =
                kOffset + flow * kDistance * Clamp01(positionCurve.Evaluate(progress));
        }
        // The exchange lets this happen once per slide, about 0.12 seconds after the start.
        if (progress > kRippleAt && !std::exchange(passedOn, true)) {
            for (const Board* next : m_Board->GravityReference()) {
                if (next->m_GravityDisplayer) {
                    next->m_GravityDisplayer->Play();
                }
            }
        }
        co_await NextFrame();
    }
    target->color = kWhite.WithAlpha(0);
}

Routine GravityDisplayer::FadeOut() {
    constexpr float kSeconds = 0.3f;

    // Fading from the present alpha avoids a jump when a click interrupts a slide: 0.6 is 0.3 at
    // half time.
    const float start = target->color.a;
    for (float progress = 0; progress < 1; progress += GameClock().DeltaTime() / kSeconds) {
        if (!m_Board->IsPanelFixed()) {
            target->color = kWhite.WithAlpha(start * (1 - progress));
        }
        co_await NextFrame();
    }
    target->color = kWhite.WithAlpha(0);
}

} // namespace plum
