#include "map3/play/boosters/line_rocket.h"

#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/spawn_tables.h"

namespace plum {

namespace {

/// Until its two pictures have left the screen.
constexpr float kRocketShownSeconds = 0.9f;

/// Red for a block, an empty cell, or a chip without a colour.
int RocketColorIn(const Slot& cell) {
    const Chip* chip = cell.GetBlock() ? nullptr : cell.GetChip();
    return chip && IsChipColor(chip->id) ? chip->id : 0;
}

} // namespace

Routine LineRocket::Strike(Ref<Slot> target) {
    ShowSelected(false);
    SoundSFX::Play(SFXIndex::GameItemUseHammer);

    const int colorId = RocketColorIn(*target);
    Chip* setAside = MakeRoomIn(*target);

    Chip* bomb = SpawnBomb(colorId)->GetComponent<Chip>();
    target->SetChip(bomb);
    bomb->Owner()->SetLocalPosition(Vec2(0));
    if (SceneObject* rockets = ShowEffect("Eff_item_rocket", PlaceOf(target->Owner()), kRocketShownSeconds)) {
        rockets->rotation = bomb->chipType == ChipType::VBomb ? 90 : 0;
    }
    // A block that has survived its hit must not keep the bomb from going off.
    bomb->DestroyChip(-1, Side::Null, true);

    if (setAside) {
        target->SetChip(setAside);
    }
    co_return;
}

SceneObject* BoosterHBomb::SpawnBomb(int colorId) const {
    return SpawnStringBlock::GetSpawnBlockObjectHBomb(colorId);
}

SceneObject* BoosterVBomb::SpawnBomb(int colorId) const {
    return SpawnStringBlock::GetSpawnBlockObjectVBomb(colorId);
}

} // namespace plum
