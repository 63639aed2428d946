#include "decor/home/touch_effect.h"

#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"
#include "engine/input/input.h"

namespace plum {

REGISTER_COMPONENT(TouchEffect);

void TouchEffect::OnUpdate() {
    if (GameInput().WasPointerPressed()) {
        MoveParticlePosition();
        particles->Play();
        // A tap may end in the frame in which it began.
        particles->Emit(6);
    }
    if (GameInput().WasPointerReleased()) {
        particles->Stop();
    }
}

void TouchEffect::MoveParticlePosition() {
    particles->Owner()->SetWorldPosition(camera->ScreenToWorld(GameInput().PointerPosition()));
}

void TouchEffect::Play(const SceneObject* target) {
    particles->Owner()->SetWorldPosition(PositionSeenFrom(particles->Owner(), target));
    particles->Play();
}

void TouchEffect::Clear() {
    particles->Clear();
}

} // namespace plum
