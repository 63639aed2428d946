#pragma once

#include "core/singleton.h"
#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "match3/engine/level_member.h"
#include "match3/stage/stage_enums.h"

namespace plum {

class Board;
class Item;
class LineEffect;
class SpriteRenderer;

/// The effects of the board. `assets/data/match3/effects.json` names the prefab of each.
NAMED_ENUM(BoardEffect, DefaultEffect, DefaultPiece, NormalEffect, BombEffect, BombBigEffect, BonusBombEffect,
           SpiralEffect, DonutEffect, TimeBombEffect, TimeBombEffect2, CashItemEffect, RainbowEffect,
           OwlEffect, SmokeEffect, ButterflyEffect, RainBowX2Effect, ChameleonEffect, HammerEffect,
           WaferEffect, WaferEffect2, BreadEffect, BreadEffect2, LollyCageEffect, LollyCageEffect2,
           IceCageEffect, IceCreamEffect, CakeEffect, JamEffect, CrackerEffect, BottleEffect, BottleEffect2,
           BottleEffect3, BottleShine, MagicColorEffect, S_TreeEffect, JewelTreeEffect, SteleHideEffect,
           LineEffect, LineBombEffect, BigShotEffect, ItemChangeEffect, BigBrustEffect, BlockEffect,
           GenBoosterEffect);

/// Plays the board's effects. They are pooled objects that return to the pool by themselves. Positions are in
/// world space.
///
/// Only the owl changes the board. All other effects are skipped while `ShowsDecoration()` is false.
class EffectManager : public OptionalSingleton<EffectManager>, public LevelMember {
public:
    /// Plays particles with the picture `index` of their set. That is a tile's stage, or a colour's number
    /// minus 1.
    void Play(BoardEffect effect, Vec3 position, int index = 0);

    void SwitchEffect(Vec3 position);
    /// Powder and shards.
    void BrustEffect(Vec3 position, ColorType color);
    /// Powder alone, in any colour for `None`.
    void PounderEffect(Vec3 position, ColorType color);
    /// Powder alone, white for `None`.
    void BrustEffet_NotPiece(Vec3 position, ColorType color);
    /// Shards alone.
    void PieceEffect(Vec3 position, ColorType color);
    /// The piece's own picture, which swells and pops.
    void NormalEffect(const Item* piece);
    void GenBoosterEffect(Vec3 position, ColorType color);
    void BombEffect(Vec3 position, ColorType color);
    void BonusBombEffect(Vec3 position, ColorType color);
    void TimeBombEffect(Vec3 position, ColorType color);
    /// The spark of a piece that an ability hit.
    void LineBombEffect(Vec3 position, ColorType color);
    void ChameleonEffect(Vec3 position);

    void BombBigEffect(Vec3 position) { Play(BoardEffect::BombBigEffect, position); }

    void BigBrustEffect(Vec3 position) { Play(BoardEffect::BigBrustEffect, position); }

    void BlockEffect(Vec3 position) { Play(BoardEffect::BlockEffect, position); }

    void CashItemEffect(Vec3 position) { Play(BoardEffect::CashItemEffect, position); }

    void HammerEffect(Vec3 position) { Play(BoardEffect::HammerEffect, position); }

    void ItemChangeEffect(Vec3 position) { Play(BoardEffect::ItemChangeEffect, position); }

    void MagicColorEffect(Vec3 position) { Play(BoardEffect::MagicColorEffect, position); }

    /// The trail of a flying butterfly.
    void ButterflyEffect(SceneObject* parent, ColorType color);
    /// The trail of a flying key.
    void BottleShine(SceneObject* parent, ColorType color);
    /// A bolt from `parent` that reaches the piece after `time`.
    void RainbowEffect(SceneObject* parent, Item* target, float time);
    /// An owl that reaches the cell after `time`, turns its piece into a bomb and sets that off.
    void OwlEffect(SceneObject* parent, Board* target, float time);
    /// Lets a picture flash for `time`.
    void SignEffect(SpriteRenderer* sprite, float brightness, float time);
    /// A line effect for the caller to start; null while `ShowsDecoration()` is false.
    LineEffect* GetLineEffect();

    /// The colour that stands for pieces of `color`.
    static Color GetColor(ColorType color);

private:
    void OnStart() override;
};

} // namespace plum
