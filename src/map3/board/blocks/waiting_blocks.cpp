/*
 * Turns blocks that wait for an event into a chip or into a piece flying to the goal panel. A
 * numbered chocolate swaps itself for a chip in its cell. A friend, a connector and a pocket hand
 * a piece to MapGoals::ThrowCollectItem: the friend sends a spawned piece and goes, the connector
 * is itself the piece, and the pocket sends one for each candy and stays.
 */
#include "map3/board/blocks/waiting_blocks.h"

#include "core/sound/sound_sfx.h"
#include "engine/graphics/label.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/goal_chips.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"

#include <fmt/format.h>

namespace plum {

namespace {

constexpr float kFriendCheerSeconds = 1;
/// Seconds before a rescued or caught piece starts its flight.
constexpr float kTakeOffDelay = 0.1f;

/// A candy that rolls towards one side comes in from the opposite one.
SpawnStringEffectType PocketEntryEffect(Side travel) {
    switch (travel) {
    case Side::Top: return SpawnStringEffectType::PocketGoalInBottom;
    case Side::Bottom: return SpawnStringEffectType::PocketGoalInTop;
    case Side::Right: return SpawnStringEffectType::PocketGoalInLeft;
    default: return SpawnStringEffectType::PocketGoalInRight;
    }
}

} // namespace

REGISTER_COMPONENT(NumberChocolateBlock);
REGISTER_COMPONENT(RescueFriend);
REGISTER_COMPONENT(ConnectionObj);
REGISTER_COMPONENT(Pocket);
REGISTER_COMPONENT(DigBlank);

void NumberChocolateBlock::Initialize(int colorId, int order) {
    Initialize();
    colorID = colorId;
    inOrder = order;
    // Replaces the kind that the builder wrote: a chocolate of no fixed colour gets the kind of
    // the colour picked for it. Colour 0 gives NumberChocolate_1.
    blockType = NthOf(IBlockType::NumberChocolate_1, colorId);
    number->SetNumber(order);
}

void NumberChocolateBlock::ActiveNumberChocolate(int order) {
    if (order != inOrder || destroying) {
        return;
    }

    SceneObject* object = SpawnStringBlock::GetSpawnBlockObject(SpawnStringBlockType::NumberChocolate);
    object->name = fmt::format("NumberChocolate_{}x{}", slot->x, slot->y);
    auto* chip = object->GetComponent<NumberChocolateChip>();
    chip->Initialize(colorID, order);
    // The chip goes into the cell first and is then moved to position 0, while the wrapped block
    // is still there to give its slot and colour.
    slot->SetChip(chip);
    object->position = Vec3(0);

    ShowCrushEffect();
    Remove();
}

void RescueFriend::Initialize() {
    BlockInterface::Initialize();
    // The slot must be set before Initialize is called, as the builder does.
    slot->RockCandyRemove();
}

void RescueFriend::Rescue() {
    // The exchange lets only the first call through, so the board's count drops once for each
    // friend, however often the milk reports.
    if (!std::exchange(destroying, true)) {
        --board->remainRescueFriendInBoard;
        StartRoutine(CheerAndFly());
    }
}

Routine RescueFriend::CheerAndFly() {
    MapGoals& goals = game->Goals();
    goals.PrevThrowCollectItem(CollectBlockType::RescueFriend);
    ShowPictures(false);
    ShowEffect(SpawnStringEffectType::RescueFriendCrush, Place(), kFriendCheerSeconds);
    SoundSFX::Play(SFXIndex::RescueBlockRemove);
    // The piece is made now but thrown a second later. It is held by a Ref because it has to
    // outlast that wait.
    const Ref<SceneObject> piece = SpawnGoalPiece(SpawnStringEffectType::RescueFriendCollect, Place());
    co_await Seconds(kFriendCheerSeconds);

    goals.ThrowCollectItem(piece, CollectBlockType::RescueFriend, kTakeOffDelay, nullptr);
    Remove();
}

void ConnectionObj::Initialize() {
    BlockInterface::Initialize();
    slot->RockCandyRemove();
}

void ConnectionObj::Rescue() {
    if (destroying) {
        return;
    }

    // The flight destroys the object when it arrives.
    LeaveCell();
    // No Remove follows, as it would take away the object that is flying.
    game->Goals().ThrowCollectItem(Owner(), CollectBlockType::CandlewynConnect, kTakeOffDelay, nullptr);
}

// `side` is where the candy is heading, so one that rolls to the top enters at the bottom of the
// pocket.
void Pocket::GoalIn(Side side) {
    MapGoals& goals = game->Goals();
    goals.PrevThrowCollectItem(CollectBlockType::PocketCandy);
    ShowEffect(PocketEntryEffect(side), Place(), 1.667f);
    Flinch();
    SoundSFX::PlayCap(SFXIndex::PocketballGoalIn);

    goals.ThrowCollectItem(SpawnGoalPiece(SpawnStringGamePlayingType::PocketCollect, Place()),
                           CollectBlockType::PocketCandy, kTakeOffDelay, &MapPools::GamePlaying());
    // Without the game's display there is no icon to aim at, and only the arrival effects are left
    // out.
    if (const Match3GameUI* display = Match3GameUI::Instance()) {
        StartRoutine(ShowArrival(display->GetCollectObjectGameCameraPosition(CollectBlockType::PocketCandy)));
    }
}

// Runs beside the flight and meets it by time alone. For a flight of 0.8 seconds, the sound starts
// at 0.65 and the sparkle at 0.8.
Routine Pocket::ShowArrival(Vec3 goalIcon) {
    constexpr float kSoundLead = 0.15f;
    const float flightSeconds = MapGoals::CalculateThrowingTime(Owner()->WorldPosition(), goalIcon);
    SoundSFX::PlayCapDelay(this, flightSeconds - kSoundLead, SFXIndex::PocketballReachedTarget);
    co_await Seconds(flightSeconds);

    if (SceneObject* sparkle = ShowEffect(SpawnStringEffectType::PocketCollectFinish, Place(), 0.8f)) {
        // The world position is set after the parent, so that it holds under the new one.
        sparkle->SetParent(game->flights);
        sparkle->SetWorldPosition(goalIcon);
    }
}

} // namespace plum
