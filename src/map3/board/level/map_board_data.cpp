/*
 * Prepares a board for play and draws its random chips. InitForGamePlay expands weights into bags
 * that hold one entry for each unit of weight, so it has to run before anything is drawn.
 * FirstChipGeneration then fills the open cells, avoiding finished patterns where it can, and
 * converts colour digits to ids. AddChipTypeInRandomList brings a further colour into the bag and
 * the special generators. The bag for bring-down chips lies in the main MapData, not in the board.
 */
#include "map3/board/level/map_board_data.h"

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "map3/board/level/map_data.h"

#include <algorithm>
#include <optional>

namespace plum {

namespace {

int DrawFromBag(const std::vector<int>& bag) {
    // The bag must not be empty. A value comes up in proportion to how often it is in the bag.
    return bag.at(RulesRandom().Range(0, static_cast<int>(bag.size())));
}

/// The cell's chip completes a line of three or a square of four.
bool CompletesPattern(const MapBoardData& board, int x, int y) {
    const auto alike = [&](int dx, int dy) { return board.GetChip(x + dx, y + dy) == board.GetChip(x, y); };

    // Each pass looks to one side, left or right, for rows and squares, and below or above for
    // columns. Together they cover lines that end at this cell and all four squares around it.
    for (const int way : {-1, 1}) {
        const bool endsRow = alike(way, 0) && alike(2 * way, 0);
        const bool endsColumn = alike(0, way) && alike(0, 2 * way);
        const bool closesUpperSquare = alike(way, 0) && alike(way, 1) && alike(0, 1);
        const bool closesLowerSquare = alike(way, 0) && alike(way, -1) && alike(0, -1);
        if (endsRow || endsColumn || closesUpperSquare || closesLowerSquare) {
            return true;
        }
    }
    // The remaining case is a cell in the middle of a line.
    return (alike(-1, 0) && alike(1, 0)) || (alike(0, -1) && alike(0, 1));
}

/// One of the colour ids that are not in use, at random.
std::optional<int> PickUnusedColor(const std::vector<int>& used) {
    std::vector<int> unused;
    for (int id = 0; id < kChipColors; ++id) {
        if (!Contains(used, id)) {
            unused.push_back(id);
        }
    }
    return unused.empty() ? std::nullopt : std::optional(DrawFromBag(unused));
}

/// The weight of a colour that joins others: at most a third of all. Beside small weights nearly every new
/// chip would otherwise have that colour, and the cascade would run for minutes.
int CappedWeight(int wanted, int weightOfOthers) {
    // With 20 wanted and 12 units of others the result is 6, a third of the new total of 18. The
    // lower bound of 1 keeps the colour in play when half of the others rounds to 0.
    return std::clamp(weightOfOthers / 2, 1, wanted);
}

} // namespace

bool MapBoardData::HasTutorialCells() const {
    return tutorial1X != -1 && tutorial1Y != -1 && tutorial2X != -1 && tutorial2Y != -1;
}

bool MapBoardData::IsTutorialPair(BoardPosition a, BoardPosition b) const {
    const BoardPosition first(tutorial1X, tutorial1Y);
    const BoardPosition second(tutorial2X, tutorial2Y);
    // The order of the two cells does not matter.
    return (a == first && b == second) || (a == second && b == first);
}

void MapBoardData::InitForGamePlay() {
    MapData& level = MapData::Main();

    chipCount = GetChipCount();
    dropRandomChipColor = GenerateRandomList(dropBlockProb);
    level.dropRandomBringDown = GenerateRandomList(level.dropBringDownProb);
    ForEachGroup([](CellGroup& group) { group.InitForGamePlay(); });
    if (level.target == GoalTarget::Digging) {
        level.InitForDiggingMode();
    }
}

void MapBoardData::FirstChipGeneration() {
    for (const BoardPosition cell : kGridPositions) {
        const IBlockType block = blocks[cell];
        if (!slots[cell] || (block != IBlockType::None && !IsBlockTypeIncludingChip(block))) {
            chips[cell] = kNoChip;
        }
        if (IsBlockTypeIncludingChip(block) && chips[cell] == kNoChip) {
            chips[cell] = kRandomChip;
        }
        // The first chocolate opens at once, so its neighbours must not match it.
        if (IsNumberChocolate(block) && inOrder[cell] == 1) {
            // The chocolate's number is a colour digit like those of the other chips here: number
            // 3 stores 3, which the last loop turns into id 2.
            chips[cell] = StepsFrom(IBlockType::NumberChocolate, block);
        }
    }

    // Runs after the fixed chips are settled, so that each draw is compared with them and with the
    // random chips already placed.
    for (const auto [x, y] : kGridPositions) {
        if (chips(x, y) == kRandomChip) {
            NewRandomChipFirstGeneration(x, y);
        }
    }

    for (const BoardPosition cell : kGridPositions) {
        // Changes digits 1 and up into ids from 0. This has to wait until the drawing is over,
        // because the comparisons need one numbering across the board. Reserved values are not
        // colours and stay.
        if (chips[cell] > 0 && !IsReservedChipValue(chips[cell])) {
            --chips[cell];
        }
    }
}

void MapBoardData::NewRandomChipFirstGeneration(int x, int y) {
    // With too few colours there may be none that fits.
    constexpr int kMaxRedraws = 100;

    chips(x, y) = GetRandomChip() + 1;
    // After the last redraw the chip stays even if it still completes a pattern.
    for (int redraws = 0; redraws < kMaxRedraws && CompletesPattern(*this, x, y); ++redraws) {
        chips(x, y) = GetRandomChip() + 1;
    }
}

int MapBoardData::GetRandomChip() const {
    return DrawFromBag(dropRandomChipColor);
}

int MapBoardData::GetRandomChipExceptOneColor(int exceptColorId) const {
    std::vector<int> others = dropRandomChipColor;
    std::erase(others, exceptColorId);
    // If the bag holds no other colour, the excepted one is returned after all.
    return others.empty() ? exceptColorId : DrawFromBag(others);
}

int MapBoardData::GetRandomBringDown() {
    return DrawFromBag(MapData::Main().dropRandomBringDown);
}

void MapBoardData::AddChipTypeInRandomList(
    std::map<BoardPosition, MapDataGeneratorSpecialDrop>& specialGenerators) {
    constexpr int kWeightInBag = 20;
    constexpr int kWeightInGenerators = 30;

    if (const std::optional<int> id = PickUnusedColor(dropRandomChipColor)) {
        // The weight depends on the bag's size before the new entries go in.
        const int weight = CappedWeight(kWeightInBag, static_cast<int>(dropRandomChipColor.size()));
        dropRandomChipColor.insert(dropRandomChipColor.end(), weight, *id);
    }
    if (specialGenerators.empty()) {
        return;
    }

    std::vector<int> dropped;
    for (const auto& [cell, generator] : specialGenerators) {
        for (const MapDataDropProbBlock& entry : generator.dropBlocks) {
            if (entry.prob > 0) {
                // A chip without colour has digit 0 and becomes -1, which matches no colour id.
                dropped.push_back(entry.chipColor - 1);
            }
        }
    }
    // This draw is separate from the one for the bag, so the two may add different colours. One
    // colour is chosen for all the generators together, and it must be unused in every one of
    // them.
    if (const std::optional<int> id = PickUnusedColor(dropped)) {
        for (auto& [cell, generator] : specialGenerators) {
            const int weight = CappedWeight(kWeightInGenerators, generator.totalProb);
            // The first places of `dropBlocks` are the plain chips in colour order, so id 2 is the
            // place of "N3".
            generator.dropBlocks[*id] = {{ChipType::SimpleChip, *id + 1}, weight};
            // The replaced entry had no weight, so adding the new one keeps the total equal to the
            // sum of the weights.
            generator.totalProb += weight;
        }
    }
}

int MapBoardData::GetChipCount() const {
    return static_cast<int>(std::ranges::count_if(dropBlockProb, [](int weight) { return weight > 0; }));
}

std::vector<int> MapBoardData::GenerateRandomList(std::span<const int> weights) {
    std::vector<int> bag;
    for (int index = 0; index < std::ssize(weights); ++index) {
        // Weights 2, 0, 1 give the bag 0, 0, 2. A negative weight adds nothing.
        bag.insert(bag.end(), std::max(weights[index], 0), index);
    }
    return bag;
}

} // namespace plum
