/*
 * Turns crushes into damage, sounds, goal progress and removal for four kinds of block. The
 * biscuit, jail and drink first ask `TakeHitOfThisEvent`, so one event costs them at most one hit.
 * The cartons skip that check and share the milk height in `MapGoals`, so a hit on one can end
 * them all.
 */
#include "map3/board/blocks/breakable_blocks.h"

#include "boards/piece_sprite.h"
#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

constexpr float kJailBreakSeconds = 0.5f;

} // namespace

REGISTER_COMPONENT(Crunky);
REGISTER_COMPONENT(ChocolateJail);
REGISTER_COMPONENT(SpriteDrink);
REGISTER_COMPONENT(MilkCarton);

void Crunky::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (!TakeHitOfThisEvent()) {
        return;
    }

    SoundSFX::PlayCap(SFXIndex::CrackerRemove);
    if (LoseLevel()) {
        game->Goals().DecreaseCollect(CollectBlockType::Crunky, true);
        Remove();
    }
}

void ChocolateJail::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (!TakeHitOfThisEvent()) {
        return;
    }

    // Set before the routine starts, so that `SetVisible` cannot show the jail again while it
    // breaks.
    destroying = true;
    game->Goals().DecreaseCollect(CollectBlockType::ChocolateJail, true);
    SoundSFX::PlayCap(SFXIndex::ChocolateJailRemove);
    ShowCrushEffect();
    StartRoutine(Uncover(kJailBreakSeconds));
}

void SpriteDrink::Initialize(int drinkId, int levelIndex) {
    Initialize();
    DrinkID = drinkId;
    Level = levelIndex + 1;
    ShowLevel();
}

void SpriteDrink::ShowLevel() {
    face->sprite = levelSprites.at(Level - 1);
    // The kinds run drink by drink, `kMostHits` apart: drink 2 with 3 hits left is 2 * `kMostHits`
    // + 2 steps after the first.
    blockType = NthOf(IBlockType::SpriteDrink_1_HP1, kMostHits * DrinkID + Level - 1);
}

void SpriteDrink::BlockCrush(int fromCrushId, int subId) {
    // A crush of another colour also counts as this event's one hit.
    if (TakeHitOfThisEvent() && (DrinkID == fromCrushId || DrinkID == subId)) {
        CrushByForce();
    }
}

void SpriteDrink::CrushByForce() {
    if (destroying) {
        return;
    }

    --Level;
    ShowCrushEffect();
    // At level 0 there is no picture to show: `levelSprites.at(-1)` would throw.
    if (Level > 0) {
        ShowLevel();
        Flinch();
        return;
    }

    ShowEffect("GlassCrush", Place(), 1);
    game->Goals().DecreaseCollect(CollectBlockType::CarbonatedDrink, true);
    Remove();
    CheckRescue();
}

void MilkCarton::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (destroying) {
        return;
    }

    MapGoals& goals = game->Goals();
    GenerateMilkTileRow(*board, ++goals.curOreoMilkHeight);
    ShowCrushEffect();
    Flinch();
    // With a target of 5, only the hit that raises the height from 4 to 5 goes on.
    if (goals.curOreoMilkHeight != goals.targetOreoMilkHeight) {
        return;
    }

    goals.canMakeOreoCracker = true;
    // The board's list is emptied first, so the loop walks its own copy whatever destroying a bell
    // does to the board.
    for (SceneObject* bell : std::exchange(board->listCowBell, {})) {
        if (bell) {
            bell->Destroy();
        }
    }
    for (MilkCarton* carton : std::exchange(board->listMilkCarton, {})) {
        if (carton && !carton->Owner()->IsDoomed()) {
            carton->DestroyMilkCarton();
        }
    }
}

void MilkCarton::DestroyMilkCarton() {
    ShowEffect("CartonCrush", Place(), 1);
    Remove();
}

} // namespace plum
