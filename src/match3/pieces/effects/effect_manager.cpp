/*
 * Plays the board's effects with pooled objects. A table row gives an effect its prefab, pictures
 * and tint; `Take` fetches a copy from the pool, and the caller places and starts it. `Take` gives
 * null while decoration is off, so callers check its result before use. The bolt and the owl also
 * start a timer for what happens on arrival, and the owl's timer runs even when no owl is drawn,
 * because it changes the board.
 */
#include "match3/pieces/effects/effect_manager.h"

#include "boards/decoration.h"
#include "boards/lightning_bolt.h"
#include "boards/particle_manager.h"
#include "boards/picture_set.h"
#include "engine/data/resources.h"
#include "engine/graphics/sprite_renderer.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/effects/effect_objects.h"
#include "match3/pieces/effects/line_effect.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/object_pool.h"

namespace plum {

REGISTER_COMPONENT(EffectManager);

namespace {

/// Effects are drawn this far in front of their position.
constexpr float kEffectDepth = 2;

struct EffectRow {
    BoardEffect effect = BoardEffect::DefaultEffect;
    std::string prefab;
    /// What its particles show, chosen by the caller's index.
    PictureSet pictures;
    // Used only when the caller passes no tint of its own, as `Play` does.
    std::optional<Color> tint;
    /// Copies made before play begins.
    int prepared = 1;

    FIELDS(EffectRow, effect, prefab, pictures, tint, prepared);
};

using Tints = std::array<Color, MatchDefine::MaxColor>;

struct EffectTable {
    static constexpr auto kResource = "data/match3/effects";

    std::vector<EffectRow> effects;
    Tints pieceTints;
    Tints bombTints;
    Tints lineBombTints;

    FIELDS(EffectTable, effects, pieceTints, bombTints, lineBombTints);
};

// The member pointer selects one of the table's three tint arrays, so one function serves pieces,
// bombs and line bombs. The check comes before the indexing: a value that is not a real colour has
// no place in the array and gives white.
Color TintOf(Tints EffectTable::* tints, ColorType color) {
    return IsRealColor(color) ? (Asset<EffectTable>().*tints)[IndexOf(color)] : kWhite;
}

// A linear search in which the first row for an effect wins. A missing row is logged and gives
// null, which `Take` passes on, so the effect is left out and play continues.
const EffectRow* RowOf(BoardEffect effect) {
    for (const EffectRow& row : Asset<EffectTable>().effects) {
        if (row.effect == effect) {
            return &row;
        }
    }
    LogError("The effect table lacks {}", EnumName(effect));
    return nullptr;
}

/// A pooled copy of the effect on the game field; null while no decoration is shown.
SceneObject* Take(BoardEffect effect) {
    const EffectRow* row = ShowsDecoration() ? RowOf(effect) : nullptr;
    return row ? ObjectPool::Instance()->GetObject(row->prefab, MatchManager::Instance()->GameField)
               : nullptr;
}

// Also null when the prefab lacks the component `T`, so a null result does not prove that
// decoration is off.
template <class T>
T* Take(BoardEffect effect) {
    SceneObject* object = Take(effect);
    return object ? object->GetComponent<T>() : nullptr;
}

ParticleManager* PlayParticles(BoardEffect effect, Vec3 position, int index, std::optional<Color> tint) {
    auto* particles = Take<ParticleManager>(effect);
    if (particles) {
        // This second lookup cannot give null: `Take` has just found the same row, or `particles`
        // would be null.
        const EffectRow* row = RowOf(effect);
        particles->Play(InFront(position, kEffectDepth), row->pictures.Nearest(index),
                        tint ? tint : row->tint);
    }
    return particles;
}

// The colour is used twice: its index selects the picture and its tint colours the particles. The
// early check spares the table lookup for the tint while decoration is off.
void PlayColored(BoardEffect effect, Vec3 position, ColorType color, Tints EffectTable::* tints) {
    if (ShowsDecoration()) {
        PlayParticles(effect, position, IndexOf(color), TintOf(tints, color));
    }
}

/// Particles that follow `leader` for as long as it is on the field, and then fade where they are.
void PlayTrail(BoardEffect effect, SceneObject* leader, ColorType color) {
    const Vec3 start = leader->WorldPosition();
    // The picture index is fixed at 0, so trails of different colours differ only in their tint.
    if (ParticleManager* trail = PlayParticles(effect, start, 0, EffectManager::GetColor(color))) {
        trail->Follow(leader);
    }
}

/// Lets a piece swell and settle as something strikes it.
void Pulse(Item* piece) {
    // Two yoyo loops of 0.1 seconds go from 1 to 1.5 and back, so the piece ends at its normal
    // size after 0.2 seconds. The fixed start keeps a second strike during a pulse from growing
    // out of an already enlarged scale.
    TweenScale(piece->Owner(), 1.5f, 0.1f).From(1.0f).SetLoops(2, Loop::Yoyo);
}

} // namespace

void EffectManager::OnStart() {
    if (!ShowsDecoration()) {
        return;
    }
    // Copies are made here for every row, so a large `prepared` value costs time at the start of
    // the level and not during a cascade.
    for (const EffectRow& row : Asset<EffectTable>().effects) {
        Level().pool->Prepare(row.prefab, row.prepared);
    }
}

Color EffectManager::GetColor(ColorType color) {
    return TintOf(&EffectTable::pieceTints, color);
}

void EffectManager::Play(BoardEffect effect, Vec3 position, int index) {
    PlayParticles(effect, position, index, {});
}

void EffectManager::SwitchEffect(Vec3 position) {
    if (auto* effect = Take<ItemEffect>(BoardEffect::DefaultEffect)) {
        effect->SwitchEffect(position);
    }
}

void EffectManager::BrustEffect(Vec3 position, ColorType color) {
    PounderEffect(position, color);
    PieceEffect(position, color);
}

void EffectManager::PounderEffect(Vec3 position, ColorType color) {
    if (auto* effect = Take<ItemEffect>(BoardEffect::DefaultEffect)) {
        effect->BrustEffect(position, color);
    }
}

void EffectManager::BrustEffet_NotPiece(Vec3 position, ColorType color) {
    if (auto* effect = Take<ItemEffect>(BoardEffect::DefaultEffect)) {
        effect->BrustEffect_NotPiece(position, color);
    }
}

void EffectManager::PieceEffect(Vec3 position, ColorType color) {
    PlayColored(BoardEffect::DefaultPiece, position, color, &EffectTable::pieceTints);
}

// Shows the sprite that the piece has at this moment, not a picture from the effect's row, so it
// has to be called while the piece still wears the right one.
void EffectManager::NormalEffect(const Item* piece) {
    if (auto* pop = Take<ParticleManager>(BoardEffect::NormalEffect)) {
        pop->Play(piece->Owner()->WorldPosition(), piece->m_SpriteRender->sprite);
    }
}

void EffectManager::GenBoosterEffect(Vec3 position, ColorType color) {
    PlayColored(BoardEffect::GenBoosterEffect, position, color, &EffectTable::pieceTints);
}

void EffectManager::BombEffect(Vec3 position, ColorType color) {
    PlayColored(BoardEffect::BombEffect, position, color, &EffectTable::bombTints);
}

void EffectManager::BonusBombEffect(Vec3 position, ColorType color) {
    PlayColored(BoardEffect::BonusBombEffect, position, color, &EffectTable::bombTints);
}

// Two layers at the same place: the first takes the piece tint and the second the bomb tint of the
// same colour.
void EffectManager::TimeBombEffect(Vec3 position, ColorType color) {
    PlayColored(BoardEffect::TimeBombEffect, position, color, &EffectTable::pieceTints);
    PlayColored(BoardEffect::TimeBombEffect2, position, color, &EffectTable::bombTints);
}

void EffectManager::LineBombEffect(Vec3 position, ColorType color) {
    PlayColored(BoardEffect::LineBombEffect, position, color, &EffectTable::lineBombTints);
}

void EffectManager::ChameleonEffect(Vec3 position) {
    if (auto* effect = Take<SprAnimManager>(BoardEffect::ChameleonEffect)) {
        effect->Play(InFront(position));
    }
}

void EffectManager::ButterflyEffect(SceneObject* parent, ColorType color) {
    PlayTrail(BoardEffect::ButterflyEffect, parent, color);
}

void EffectManager::BottleShine(SceneObject* parent, ColorType color) {
    PlayTrail(BoardEffect::BottleShine, parent, color);
}

// Without a bolt the function ends early, so the target's pulse, strain and powder are left out
// too. Nothing here hits the target; the caller has to do that.
void EffectManager::RainbowEffect(SceneObject* parent, Item* target, float time) {
    auto* bolt = Take<LightningBolt>(BoardEffect::RainbowEffect);
    if (!bolt) {
        return;
    }

    // The negative distance puts the bolt slightly behind its source instead of in front of it.
    bolt->Owner()->SetWorldPosition(InFront(parent->WorldPosition(), -0.1f));
    bolt->color = GetColor(target->m_Color);
    // `Strike` returns a duration, which decides when the bolt goes back to the pool. It need not
    // equal `time`, the moment of arrival.
    Level().pool->RestoreAfter(bolt->Owner(), bolt->Strike(target->Owner()->WorldPosition(), time));

    target->After(time, [this, target] {
        Pulse(target);
        target->Strain(0.3f);
        PounderEffect(target->Owner()->WorldPosition(), target->m_Color);
    });
}

// A cell that is empty at the start gets neither an owl nor a later hit.
void EffectManager::OwlEffect(SceneObject* parent, Board* target, float time) {
    if (!target->Piece()) {
        return;
    }

    if (SceneObject* owl = Take(BoardEffect::OwlEffect)) {
        const Vec3 start = InFront(parent->WorldPosition());
        owl->SetWorldPosition(start);
        // The target's position has only x and y, so the start's depth is kept and the owl stays
        // in front during the whole flight.
        TweenMove(owl, Vec3(Vec2(target->GetBoardPos()), start.z), time);
        Level().pool->RestoreAfter(owl, time);
    }

    // The timer belongs to the ability manager and not to the owl, which does not exist while
    // decoration is off. It holds the cell, not the piece, so the piece found there on arrival is
    // the one replaced, even if another has moved in during the flight.
    Level().abilities->After(time, [this, target] {
        // A piece that has burst in the meantime is about to be removed, and a bomb in its place would be
        // removed too.
        if (!target->Piece() || !target->Piece()->IsVisible()) {
            return;
        }
        // The colour is requested as `Rnd`, so the powder below reads the bomb's own colour.
        Item* bomb = target->GenItem(ItemType::Bomb, ColorType::Rnd);
        Pulse(bomb);
        PounderEffect(target->GetBoardPos(), bomb->m_Color);
        // Comes last, because the bomb has to be in the cell before the hit can set it off.
        PlainHit(target);
    });
}

void EffectManager::SignEffect(SpriteRenderer* sprite, float brightness, float time) {
    constexpr float kFlashTime = 0.2f;

    if (!ShowsDecoration()) {
        return;
    }
    // Rounding up keeps each flash at 0.2 seconds or less while the whole still fills `time`. For
    // 0.5 seconds, 2.5 becomes 3 flashes, which are 6 loops of about 0.083 seconds. `time` must be
    // above 0, because the number of flashes is a divisor.
    const int flashes = static_cast<int>(std::ceil(time / kFlashTime));
    // Stops an earlier flash of the same sprite, which would otherwise set the brightness at the
    // same time. The new one starts from 1 and has an even number of loops, so it also ends at 1.
    KillTweens(sprite);
    TweenBrightness(sprite, 1 + 0.7f * brightness, time / static_cast<float>(2 * flashes))
        .From(1.0f)
        .SetLoops(2 * flashes, Loop::Yoyo);
}

// The object has been taken from the pool but nothing is visible yet. It goes back only once
// `Fire` or `LineShotBigEffect` has booked its return.
LineEffect* EffectManager::GetLineEffect() {
    return Take<LineEffect>(BoardEffect::LineEffect);
}

} // namespace plum
