/*
 * Starts the small pooled effects: each call places the object, starts its animation and books its
 * return to the pool, so callers keep no handle.
 */
#include "match3/pieces/effects/effect_objects.h"

#include "boards/decoration.h"
#include "engine/base/random.h"
#include "engine/effects/frame_animation.h"
#include "engine/effects/particle_system.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/object_pool.h"

namespace plum {

REGISTER_COMPONENT(ItemEffect);
REGISTER_COMPONENT(SprAnimManager);
REGISTER_COMPONENT(RainbowEffect);

// `seconds` is chosen by the caller and not read from the particle system, so it has to cover the
// life of the particles.
void ItemEffect::Play(ParticleSystem* system, Vec3 position, float seconds) {
    Owner()->SetWorldPosition(position);
    system->Play();
    Level().pool->RestoreAfter(Owner(), seconds);
}

void ItemEffect::SwitchEffect(Vec3 position) {
    Play(Switching_Shine, InFront(position), 1);
}

void ItemEffect::TouchEffect(const SceneObject* target) {
    Play(touch, InFront(target->WorldPosition()), 1);
}

void ItemEffect::BrustEffect(Vec3 position, ColorType color) {
    // Colours count from 1, hence the shifted range.
    const auto anyColor = static_cast<ColorType>(LooksRandom().Range(1, MatchDefine::MaxColor + 1));
    BrustEffect_NotPiece(position, IsRealColor(color) ? color : anyColor);
}

void ItemEffect::BrustEffect_NotPiece(Vec3 position, ColorType color) {
    Powder->color = EffectManager::GetColor(color);
    Play(Powder, Vec3(position.x, position.y, -1), 1.5f);
}

void SprAnimManager::Play(Vec3 position) {
    Owner()->SetWorldPosition(position);
    spranim->Restart();
    // The return follows the strip's own length, so a longer strip needs no change here.
    Level().pool->RestoreAfter(Owner(), spranim->Duration());
}

void RainbowEffect::SetInfo(SceneObject* start, SceneObject* end, float time) {
    m_Start = start;
    m_End = end;
    // Places the end point at once; otherwise it would show for a frame where its last use left
    // it.
    OnUpdate();
    Level().pool->RestoreAfter(Owner(), time);
}

void RainbowEffect::OnUpdate() {
    if (m_End) {
        m_Point->SetWorldPosition(InFront(m_End->WorldPosition(), 2));
    }
}

} // namespace plum
