// Makes the block that a kind of the board's data stands for.

#include "map3/board/blocks/breakable_blocks.h"
#include "map3/board/blocks/candy_factory.h"
#include "map3/board/blocks/crow.h"
#include "map3/board/blocks/green_slime.h"
#include "map3/board/blocks/pastry_bag.h"
#include "map3/board/blocks/waiting_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"

#include <fmt/format.h>

namespace plum {

namespace {

// What BlueprintOf tells CompatibleCreateBlock about a kind: which template to make, and how to
// name the object.
struct BlockBlueprint {
    std::string templateName;
    /// The object's name, before the cell's coordinates.
    std::string_view namePrefix = "Block_";
};

// Works out the template from the kind's place in the enum, where each sort of earth takes
// kMostHits kinds in a row, by rising hits. Plain earth at step 0 is "Obstacle_D_normal_lv1", and
// at step kMostHits it is "Obstacle_D_normal_Candy_lv1". Treasure counts from its own first kind.
// Reordering the enum would pick wrong templates, and a further plain sort needs its name in
// kSorts.
std::string EarthTemplateOf(IBlockType kind) {
    constexpr std::string_view kSorts[] = {"normal", "normal_Candy", "Question_b1", "Question_b2",
                                           "Question_b3"};

    const bool isTreasure = IsDigTreasure(kind);
    const int steps =
        StepsFrom(isTreasure ? IBlockType::Digging_HP1_Treasure_G1 : IBlockType::Digging_HP1, kind);
    const int sort = steps / kMostHits;
    const int hits = steps % kMostHits + 1;
    return isTreasure ? fmt::format("Obstacle_D_normal_Treasure_G{}_lv{}", sort + 1, hits)
                      : fmt::format("Obstacle_D_{}_lv{}", kSorts[sort], hits);
}

/// Nothing for the kinds that make no block here.
std::optional<BlockBlueprint> BlueprintOf(IBlockType kind) {
    // Kinds that come in runs are tested by range first, and the switch takes the single ones.
    if (IsCandyFactory(kind)) {
        const int color = StepsFrom(IBlockType::CandyFactory_1, kind);
        return {{fmt::format("Eff_jam_{}", kChipColorLetters[color]), "JamBottle_"}};
    }
    if (IsCrunky(kind)) {
        return {{fmt::format("Obstacle_Crunky_lv{}", StepsFrom(IBlockType::Crunky_HP1, kind) + 1)}};
    }
    if (IsDigKind(kind)) {
        return {{EarthTemplateOf(kind)}};
    }
    if (IsSpriteDrink(kind)) {
        // Only the colour picks the template. The hits, which are the remainder of the same
        // division, reach the drink in InitializeBlock.
        const int color = StepsFrom(IBlockType::SpriteDrink_1_HP1, kind) / kMostHits;
        return {{fmt::format("Obstacle_Sprite_Drink_{}", kChipColorLetters[color]), "SpriteDrink_"}};
    }
    if (IsNumberChocolate(kind)) {
        return {{"Obstacle_Number_Chocolate", "NumberChocolate_"}};
    }

    switch (kind) {
    case IBlockType::ChocolateJail: return {{"ChocolateJail", "ChocolateJail_"}};
    case IBlockType::RescueFriend: return {{"Obstacle_gingerman_idle", "RescueFriend"}};
    case IBlockType::Crow: return {{"Eff_Crow_idle", "Block_"}};
    case IBlockType::MagicalCrow: return {{"Eff_MC_idle", "Block_"}};
    case IBlockType::PastryBag: return {{"Obstacle_pastrybag_idle", "PastryBag_"}};
    case IBlockType::GreenSlime: return {{"Obstacle_Slime_body_idle", "Slime_"}};
    case IBlockType::DiggingBlank: return {{"Obstacle_D_Blank", "DigBlank_"}};
    case IBlockType::MilkCarton: return {{"Obstacle_MilkCarton", "MilkCorton_"}};
    case IBlockType::Pocket: return {{"Obstacle_Pocket", "Pocket_"}};
    default: return std::nullopt;
    }
}

/// Returns the block what its kind and its cell say about it.
void InitializeBlock(BlockInterface& block, IBlockType kind, const MapBoardData& data, BoardPosition cell) {
    // A drink and a numbered chocolate have an Initialize of their own with arguments, so they
    // return before the plain call at the end.
    if (auto* drink = dynamic_cast<SpriteDrink*>(&block)) {
        const int steps = StepsFrom(IBlockType::SpriteDrink_1_HP1, kind);
        drink->Initialize(steps / kMostHits, steps % kMostHits);
        return;
    }

    if (auto* chocolate = dynamic_cast<NumberChocolateBlock*>(&block)) {
        // The kind without a number names no colour, so it is drawn at random. The others count
        // from NumberChocolate_1, which gives colour 0.
        const bool anyColor = kind == IBlockType::NumberChocolate;
        const int color = anyColor ? data.GetRandomChip() : StepsFrom(IBlockType::NumberChocolate_1, kind);
        chocolate->Initialize(color, data.inOrder[cell]);
        return;
    }

    if (auto* bag = dynamic_cast<PastryBag*>(&block)) {
        // The bag has no Initialize with arguments: its fields are filled in, and it goes on to
        // the common call.
        bag->makeTurnCount = data.param1[cell];
        bag->makeChocolateCount = data.param2[cell];
    }
    block.Initialize();
}

// The list is chosen by the class of the block that was made, not by its kind, so one call serves
// several kinds of the same class. A block of another class is passed over.
template <class T>
void ListBlockIfOfClass(BlockInterface* block, std::vector<Ref<T>>& list) {
    if (T* member = dynamic_cast<T*>(block)) {
        list.emplace_back(member);
    }
}

// Cuts a blank cell off from play: no crush, no control, and a wall on each straight side.
void SealBlankCell(Slot& cell) {
    cell.canBeCrush = false;
    cell.canBeControl = false;
    for (const Side side : Utils::straightSides) {
        cell.SetWall(side);
    }
}

} // namespace

void BoardManager::CompatibleCreateBlock(int x, int y, IBlockType kind) {
    Slot* cell = GetSlot(x, y);
    const std::optional<BlockBlueprint> blueprint = BlueprintOf(kind);
    // A cell that does not exist or a kind without a blueprint leaves the board as it is.
    if (!cell || !blueprint) {
        return;
    }
    auto* block = ContentAssistant::GetItem<BlockInterface>(blueprint->templateName, cell->Owner());
    if (!block) {
        return;
    }

    block->Owner()->name = fmt::format("{}{}x{}", blueprint->namePrefix, x, y);
    block->blockType = kind;
    // The kind and the cell must be set before InitializeBlock. A friend's Initialize already
    // clears the rock candy from its slot, and a numbered chocolate overwrites the kind with that
    // of its colour.
    block->slot = cell;
    InitializeBlock(*block, kind, *boardData, {x, y});
    cell->SetBlock(block);

    // The block joins the lists only once it is initialized and stands in its cell.
    ListBlockIfOfClass(block, listCandyFactory);
    ListBlockIfOfClass(block, listCrowBlock);
    ListBlockIfOfClass(block, listPastryBag);
    ListBlockIfOfClass(block, listSlime);
    ListBlockIfOfClass(block, listMilkCarton);
    ListBlockIfOfClass(block, listNumberChocolate);
    if (kind == IBlockType::RescueFriend) {
        // RescueFriend::Rescue takes this one off again.
        ++remainRescueFriendInBoard;
    } else if (kind == IBlockType::DiggingBlank) {
        SealBlankCell(*cell);
    }
}

} // namespace plum
