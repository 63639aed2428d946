/*
 * Feeds new chips into the board by running one generator for each cell that has been given one.
 * On each update an empty, unblocked cell is first offered a piece that the level's goal asks for,
 * and otherwise a chip from its weighted table or its drop list, with plain chips once the list is
 * used up. Each new chip is then shifted one cell upstream, so that it is seen to fall in. The
 * tables are looked up by the cell's current position, while the place in the drop list belongs to
 * the component.
 */
#include "map3/board/cells/slot_generator.h"

#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/board/level/board_tokens.h"
#include "map3/board/level/map_data.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

// Switching off only disables the component, so its place in the drop list is still there when the
// cell is switched on again. A cell that never had a generator gets none by being switched off.
void SlotGenerator::Switch(Slot* cell, bool on) {
    SlotGenerator* generator = cell->Owner()->GetComponent<SlotGenerator>();
    if (!generator && on) {
        generator = cell->Owner()->AddComponent<SlotGenerator>();
        generator->slot = cell;
    }

    if (generator) {
        generator->SetEnabled(on);
    }
    cell->generator = on;
}

void SlotGenerator::OnUpdate() {
    game->isJustGenerateChip = false;
    if (slot->GetChip() || slot->GetBlock() || slot->isPausingGravity || !game->CanIGravity()) {
        return;
    }
    // A cell that is turning with its group is not in the table, and its chip would have nowhere to go.
    if (board->GetSlot(slot->Position()) != slot) {
        return;
    }

    // A goal piece takes the place of the ordinary chip in this update, so the drop list does not
    // advance for it.
    if (Chip* piece = MakeBringDownPiece()) {
        StartUpstream(piece);
        return;
    }

    if (Chip* chip = MakeNextChip()) {
        StartUpstream(chip);
        board->spawner.SetChipPositionNextDownChip(slot->x, slot->y);
    }
    game->isJustGenerateChip = true;
}

/// Null unless the cell is an entry, and the board has fewer pieces than it should show.
Chip* SlotGenerator::MakeBringDownPiece() const {
    if (!board->bringDownGenerator[slot->Position()]) {
        return nullptr;
    }

    const MapData& level = MapData::Main();
    const MapGoals& goals = game->Goals();
    // Pieces on the board are those created less those collected. With 5 to collect, 4 remaining,
    // 3 created and 2 to be shown, 1 is collected and 3 - 1 = 2 are out, so none is made. After
    // the next is collected, 3 - 2 = 1 is below 2 and a fourth may come. The second test stops at
    // 5 created.
    const int collected = goals.targetBringDownCount - goals.targetBringDownRemainCount;
    if (goals.createdBringDownCount - collected >= level.keepShowBringDownObjectCount ||
        goals.createdBringDownCount >= goals.targetBringDownCount) {
        return nullptr;
    }

    if (level.target == GoalTarget::BringDown) {
        return board->spawner.GetBringDownChip(slot->x, slot->y);
    }
    if (level.target == GoalTarget::CollectCracker && goals.canMakeOreoCracker) {
        return board->spawner.GetOreoCrackerChip(slot->x, slot->y);
    }
    return nullptr;
}

// The weighted table wins over the drop list and never moves `generatorDropIndex`.
Chip* SlotGenerator::MakeNextChip() {
    const auto special = board->dicGeneratorSpecialDrop.find(slot->Position());
    if (special != board->dicGeneratorSpecialDrop.end()) {
        return MakeWeightedChip(special->second);
    }
    if (generatorDropIndex >= MapDataGeneratorDrop::MaxDropList) {
        return board->spawner.GetNewSimpleChip(slot->x, slot->y);
    }

    const auto list = board->dicGeneratorDrop.find(slot->Position());
    // The index stays as it is here, so a cell with neither table gets no chip, however often it
    // asks.
    if (list == board->dicGeneratorDrop.end()) {
        return nullptr;
    }
    const MapDataDropBlock& entry = list->second.dropBlocks[generatorDropIndex++];
    // Colours in the list count from 1 and 0 asks for a random one: an entry of 3 gives colour id
    // 2.
    const int colorId = entry.chipColor == 0 ? board->boardData->GetRandomChip() : entry.chipColor - 1;
    return MakeChip(ChipTypeToPowerup(entry.chipType), colorId);
}

Chip* SlotGenerator::MakeWeightedChip(const MapDataGeneratorSpecialDrop& table) const {
    const ChipSpawner& spawner = board->spawner;
    if (table.totalProb == 0 || game->isGameResult) {
        return spawner.GetNewSimpleChip(slot->x, slot->y);
    }

    // Each entry owns a stretch as long as its weight. With weights 20, 30 and 50, a draw of 35
    // leaves 15 after the first entry and -15 after the second, so the second is taken. A draw of
    // 20 leaves 0, which also passes the first entry by.
    int draw = RulesRandom().Range(0, table.totalProb);
    for (const MapDataDropProbBlock& entry : table.dropBlocks) {
        draw -= entry.prob;
        if (draw >= 0) {
            continue;
        }

        // A special generator makes no chameleons: their weight goes to plain chips.
        const Powerup powerup = ChipTypeToPowerup(entry.chipType);
        // Unlike in the drop list, colour 0 is not random here: both 0 and 1 give colour id 0.
        return powerup == Powerup::Chameleon ? spawner.GetNewSimpleChip(slot->x, slot->y)
                                             : MakeChip(powerup, std::max(entry.chipColor - 1, 0));
    }
    return nullptr;
}

Chip* SlotGenerator::MakeChip(Powerup powerup, int colorId) const {
    const ChipSpawner& spawner = board->spawner;
    return powerup == Powerup::None ? spawner.GetNewSimpleChip(slot->x, slot->y, colorId)
                                    : spawner.AddPowerup(slot->x, slot->y, powerup, colorId);
}

void SlotGenerator::StartUpstream(Chip* chip) const {
    const Side upstream = slot->GetSideSlotHead();
    chip->Owner()->SetLocalPosition(BoardManager::OffsetTowards(upstream, BoardManager::slotoffset));
    chip->ClipAtEntrance(upstream);
}

} // namespace plum
