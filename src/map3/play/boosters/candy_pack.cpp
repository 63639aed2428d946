#include "map3/play/boosters/candy_pack.h"

#include "core/sound/sound_sfx.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/rainbow_mix_effects.h"
#include "map3/play/effects/board_effects.h"

namespace plum {

namespace {

/// The origin of its picture lies this far above the cell.
constexpr Vec2 kCandyPackOffset{0, 107};
constexpr float kCandyPackFallSeconds = 0.16f;
constexpr float kCandyPackFuseSeconds = 2.14f;
/// Until the last candies of the burst have fallen.
constexpr float kCandyPackShownSeconds = 4.5f;
constexpr float kCandyPackShakeStrength = 3;
constexpr float kCandyPackShakeSeconds = 0.3f;

} // namespace

Routine BoosterCandyPack::Strike(Ref<Slot> target) {
    ShowSelected(false);
    SoundSFX::Play(SFXIndex::GameItemUseCandyBomb);
    ShowEffect("Eff_item_candypack_bomb", PlaceOf(target->Owner()) + kCandyPackOffset,
               kCandyPackShownSeconds);
    co_await Seconds(kCandyPackFallSeconds);

    ShakeBoard(kCandyPackShakeStrength, kCandyPackShakeSeconds);
    co_await Seconds(kCandyPackFuseSeconds);
    if (!target) {
        co_return;
    }

    const Ref<Chip> setAside = MakeRoomIn(*target);
    auto* blast = static_cast<RainbowRainbowMixEffect*>(
        BombMixEffect::SpawnIn(SpawnStringBlockType::RainbowRainbowMixEffect, *target));

    // As a part of this routine, so that no frame passes in which another chip could take the empty cell.
    co_await blast->BoosterKingCandyEffect();
    if (target && setAside) {
        target->SetChip(setAside);
    }
}

} // namespace plum
