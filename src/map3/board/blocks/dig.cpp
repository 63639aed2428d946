/*
 * Wears down earth blocks hit by hit and releases what the last level hides. `BlockCrush` takes
 * the level and plays the sound; on the last one it starts `DigOut`, which picks the content from
 * `blockType`. Goal pieces, moves and blasts each have their own method, and the block leaves its
 * cell only when that method has finished.
 */
#include "map3/board/blocks/dig.h"

#include "core/sound/sound_sfx.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/blast.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/score.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

constexpr int kDugMoves = 5;
/// How long a dug piece is shown before it flies to its goal.
constexpr float kDugPieceSeconds = 0.5f;

/// The kind of one level that holds the same as `kind`.
IBlockType DigFamilyOf(IBlockType kind) {
    // Treasures are counted from a first kind of their own, apart from the other contents.
    const IBlockType first =
        IsDigTreasure(kind) ? IBlockType::Digging_HP1_Treasure_G1 : IBlockType::Digging_HP1;
    // The division rounds down to a whole family. A kind `kMostHits` + 1 steps after the first
    // gives 1 * `kMostHits`, the one-level kind of the second content.
    return NthOf(first, StepsFrom(first, kind) / kMostHits * kMostHits);
}

} // namespace

REGISTER_COMPONENT(Dig);

void Dig::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (!TakeHitOfThisEvent()) {
        return;
    }

    const bool isDugOut = LoseLevel();
    // Must follow `LoseLevel`, because the sound depends on the levels that are left; 0 means this
    // was the last hit.
    PlayCrushSound();
    if (isDugOut) {
        // Marks the block as going while it still occupies its cell for the length of `DigOut`.
        destroying = true;
        ShowPictures(false);
        StartRoutine(DigOut());
    }
}

void Dig::PlayCrushSound() const {
    if (level == 0) {
        SoundSFX::PlayCap(SFXIndex::DigLastBlock);
    } else if (level == 2 && blockType == IBlockType::Digging_HP3_Bomb2) {
        SoundSFX::PlayCap(SFXIndex::Dig5Move);
    } else {
        SoundSFX::PlayCap(SFXIndex::DigBlock);
    }
}

Routine Dig::DigOut() {
    using Piece = SpawnStringGamePlayingType;
    // Taken before any wait, so the blasts use the cell's jelly state from the moment the block
    // broke.
    const BlastOrigin origin{.cell = slot->Position(), .colorId = 0, .jelly = slot->IsPaintedJelly};

    switch (DigFamilyOf(blockType)) {
    case IBlockType::Digging_HP1_Collect:
        co_await Collect(Piece::EffectDiggingCollect, CollectBlockType::DiggingCandy);
        break;
    case IBlockType::Digging_HP1_Treasure_G1:
        co_await Collect(Piece::EffectDiggingCollectTreasureG1, CollectBlockType::DiggingTreasure_G1);
        break;
    case IBlockType::Digging_HP1_Treasure_G2:
        co_await Collect(Piece::EffectDiggingCollectTreasureG2, CollectBlockType::DiggingTreasure_G2);
        break;
    case IBlockType::Digging_HP1_Treasure_G3:
        co_await Collect(Piece::EffectDiggingCollectTreasureG3, CollectBlockType::DiggingTreasure_G3);
        break;
    case IBlockType::Digging_HP1_Bomb1: co_await BlastAround(origin); break;
    case IBlockType::Digging_HP1_Bomb2: GiveMoves(); break;
    case IBlockType::Digging_HP1_Bomb3: co_await BlastColumn(origin); break;
    // Plain earth hides nothing and is just removed.
    default: break;
    }
    Remove();
}

Routine Dig::Collect(SpawnStringGamePlayingType piece, CollectBlockType goal) {
    // Counts the block among the vanishing ones until the piece has been thrown, the half second
    // on show included.
    const ActivityHold vanishing = game->vanishingBlocks.Hold();
    const Ref<SceneObject> object = SpawnGoalPiece(piece, Place());
    co_await Seconds(kDugPieceSeconds);

    MapGoals& goals = game->Goals();
    // The goal is told of the piece just before the throw, the same order as in
    // `Crow::RemoveCrow`.
    goals.PrevThrowCollectItem(goal);
    goals.ThrowCollectItem(object, goal, 0, &MapPools::GamePlaying());
}

void Dig::GiveMoves() const {
    // With a display, the moves are handed to its effect. Without one they are added directly;
    // doing both would pass them on twice.
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->ThrowPurchasedItemEffectForDigging(SpawnStringEffectType::SuccessBuyMove, kDugMoves,
                                                    slot->WorldPosition());
    } else {
        game->IncreaseMoveCount(kDugMoves);
    }
    game->IsGettingItem = true;
}

Routine Dig::BlastAround(BlastOrigin origin) {
    ShowEffect(SpawnStringEffectType::BombCrushRed, Place(), 1);
    ShowEffect(SpawnStringEffectType::SmallCandyBombMixRemoveRed, Place(), 1);
    co_await Blast::Play(origin, Blast::DugBomb());
    // The floor under the block is crushed only after the blast has played.
    Blast::CrushFloor(origin.cell, ScoreType::CrushItem3x3);
}

Routine Dig::BlastColumn(BlastOrigin origin) {
    ShowEffect("DugColumnBlast", Place(), 1.2f);
    co_await Blast::Play(origin, Blast::DugColumn());
    Blast::CrushFloor(origin.cell, ScoreType::CrushItem4x1);
}

} // namespace plum
