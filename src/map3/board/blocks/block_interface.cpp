#include "map3/board/blocks/block_interface.h"

#include "boards/decoration.h"
#include "boards/piece_sprite.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

void BlockInterface::OnLoaded() {
    look = Owner()->Find("Look");
    face = Owner()->GetComponentInChildren<PieceSprite>();
    if (face) {
        face->Calm();
    }
}

void BlockInterface::OnCreate() {
    // Each block of the first board brings one copy of its effect, so that none is built during a blast.
    if (!TemplateCrushPoolObject.empty() && board && board->CurrentMapIndex <= 0 && ShowsDecoration()) {
        PrefabPool& pool = MapPools::GamePlaying();
        pool.Prepare(TemplateCrushPoolObject,
                     static_cast<int>(pool.CopiesOf(TemplateCrushPoolObject).size()) + 1);
    }
}

void BlockInterface::Initialize() {
    slot->gravity = false;
    eventCountBorn = game->eventCount;
}

void BlockInterface::PlayIdleAnimation(IdleAnimationType /*type*/,
                                       const std::shared_ptr<AnimationProperty>& property) {
    PlayIdleInTurn(property);
}

bool BlockInterface::TakeHitOfThisEvent() {
    const int event = game->eventCount;
    return !destroying && std::exchange(eventCountBorn, event) != event;
}

void BlockInterface::Crush() {
    destroying = true;
    if (slot) {
        board->boardData->blocks[slot->Position()] = IBlockType::None;
    }
}

void BlockInterface::LeaveCell() {
    Crush();
    slot->gravity = true;
    slot->SetBlock(nullptr);
    SlotGravity::Reshading();
}

void BlockInterface::Remove() {
    LeaveCell();
    Owner()->Destroy();
}

void BlockInterface::CheckRescue() const {
    game->Specials().CheckRescueGingerMan(slot->x, slot->y);
}

Vec2 BlockInterface::Place() const {
    return PlaceOf(Owner());
}

void BlockInterface::ShowCrushEffect() const {
    constexpr float kSeconds = 1;
    if (!TemplateCrushPoolObject.empty()) {
        ShowEffect(TemplateCrushPoolObject, Place(), kSeconds);
    }
}

void BlockInterface::ShowPictures(bool on) {
    look->SetActive(on);
}

void BlockInterface::Flinch() {
    face->Squash(0.16f);
}

Routine ChipCover::Uncover(float delay) {
    const ActivityHold vanishing = game->vanishingBlocks.Hold();
    ShowPictures(false);
    co_await Seconds(delay);

    Remove();
    CheckRescue();
}

bool LayeredBlock::LoseLevel() {
    ShowCrushEffect();
    if (--level == 0) {
        return true;
    }

    face->sprite = levelSprites.at(level - 1);
    Flinch();
    return false;
}

} // namespace plum
