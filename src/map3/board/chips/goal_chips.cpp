/*
 * Decides when a goal piece may leave the board, plays its way out, and breaks the numbered
 * chocolates. An exit piece checks its cell on each update; once it may leave, it marks itself as
 * destroying, lowers the remaining count and starts its own `Leave` routine. Those routines settle
 * the goal and finish by returning the piece to the pool.
 */
#include "map3/board/chips/goal_chips.h"

#include "boards/piece_sprite.h"
#include "engine/graphics/label.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// How long a bring-down piece shines in its exit.
constexpr float kExitShineSeconds = 0.5f;
constexpr float kChocolateBreakSeconds = 0.1f;

} // namespace

REGISTER_COMPONENT(BringDownChip);
REGISTER_COMPONENT(OreoCracker);
REGISTER_COMPONENT(NumberChocolateChip);

void ExitChip::OnUpdate() {
    Chip::OnUpdate();
    // `destroying` is set before the routine starts, so later updates do not count the same piece
    // twice.
    if (!destroying && CanLeave()) {
        destroying = true;
        --game->Goals().targetBringDownRemainCount;
        StartRoutine(Leave());
    }
}

bool ExitChip::CanLeave() const {
    const Slot* cell = Cell();
    return cell && cell->bringDownEndSlot && game->isPlaying && !AnimationAssistant::Main()->Swaping();
}

bool BringDownChip::CanLeave() const {
    // A cracker uses the base check alone and so may leave while it still falls.
    return !move && ExitChip::CanLeave();
}

Routine BringDownChip::Leave() {
    MapGoals& goals = game->Goals();
    goals.PrevThrowCollectItem(CollectBlockType::BringDown);
    canMove = false;
    SetMatching(true);
    ShowPictures(false);

    const Vec2 place = PlaceOf(Cell()->Owner());
    ShowEffect(SpawnStringEffectType::BringDownEffectLight, place, kExitShineSeconds);
    const Ref<SceneObject> piece = SpawnGoalPiece(
        NthOf(SpawnStringEffectType::BringDownEffectSwallowHat, static_cast<int>(spriteType)), place);
    co_await Seconds(kExitShineSeconds);

    ParentRemove();
    co_await NextFrame();
    goals.ThrowCollectItem(piece, CollectBlockType::BringDown, 0, &MapPools::GameEffect());
    ReturnToPool();
}

Routine OreoCracker::Leave() {
    // The place is read first, because `Cell()` is null after `ParentRemove`.
    ShowEffect("CrackerDunk", PlaceOf(Cell()->Owner()), 1);
    ParentRemove();
    co_await NextFrame();

    game->Goals().DecreaseCollect(CollectBlockType::OreoCracker, true);
    ReturnToPool();
}

void NumberChocolateChip::Initialize(int colorId, int order) {
    id = colorId;
    inOrder = order;
    // `at` throws for a colour id that has no sprite in the list.
    face->sprite = activeBlockSprites.at(colorId);
    number->SetNumber(order);
}

Routine NumberChocolateChip::DestroyChipFunction() {
    canMove = false;
    SetMatching(true);
    face->Strain(kChocolateBreakSeconds);
    co_await Seconds(kChocolateBreakSeconds);

    ShowEffect("ChocolateCrush", PlaceOf(Owner()), 1);
    // Breaking number 3 activates the chocolates with number 4.
    game->Specials().ActiveNumberChocolate(inOrder + 1);
    game->Goals().DecreaseCollect(CollectBlockType::NumberChocolate, true);
    ReturnToPool();
}

} // namespace plum
