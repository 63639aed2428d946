// Reads a board from the text fields of its table record. docs/map_levels.md gives their grammar.

#include "core/tables/table_records.h"
#include "engine/base/text.h"
#include "map3/board/level/board_tokens.h"
#include "map3/board/level/level_text.h"
#include "map3/board/level/map_board_data.h"

#include <fmt/format.h>

namespace plum {

namespace {

// Each coordinate is a single digit: "48" at place 0 gives x 4 and y 8.
BoardPosition PositionAt(std::string_view text, size_t place) {
    return {LenientDigit(text, place), LenientDigit(text, place + 1)};
}

/// Reads the elements of one cell item. A function that returns false has found a fault and changed nothing.
class CellItemReader {
public:
    CellItemReader(MapBoardData& target, BoardPosition position) : board(target), cell(position) {}

    /// `following` is the item's second element, in which a number chocolate has its number.
    bool ReadMainElement(std::string_view element, std::string_view following) {
        // Any other main element, such as "R" or "N-1", leaves the cell's chip at its initial
        // value and is no fault.
        if (element.starts_with('E')) {
            board.chips[cell] = MapBoardData::kNoChip;
        } else if (element.starts_with('N') && !element.starts_with("N-1")) {
            return ReadChip(element);
        } else if (element.starts_with('O')) {
            return ReadMainBlock(element, following);
        }
        return true;
    }

    bool ReadLayerElement(std::string_view element) {
        // The order of the tests matters. "RBN" and "RAIL" must come before the four-character "R"
        // test at the end, or a cut-off "RAIL" would be read as a trapped character instead of
        // being reported as a rail without a target.
        if (element.starts_with("RBN")) {
            return ReadRibbon(element);
        }
        if (element.starts_with("YARN")) {
            return ReadYarn(element);
        }
        if (element.starts_with("RAIL")) {
            return ReadRail(element);
        }
        if (element.starts_with("TN")) {
            return ReadTunnel(element);
        }
        if (element.starts_with('D')) {
            return ReadFallDirection(element);
        }
        if (element.starts_with('O')) {
            return ReadLayerBlock(element);
        }
        if (element.starts_with('R') && element.size() == 4) {
            return ReadTrappedCharacter(element);
        }

        ReadMark(element);
        return true;
    }

private:
    bool ReadChip(std::string_view element) {
        // The colour is one digit, so "N3H" gives chip 3 and the power-up of the letter H. A bare
        // "N" yields an empty piece, which is a fault.
        const std::optional<int> digit = ParseInt(element.substr(1, 1));
        if (!digit) {
            return false;
        }

        board.chips[cell] = *digit;
        if (element.size() > 2) {
            board.powerUps[cell] = GetPowerupFromLetter(element[2]);
        }
        return true;
    }

    bool ReadMainBlock(std::string_view element, std::string_view following) {
        const std::optional<IBlockType> kind = GetBlockTypeFromString(element);
        if (!kind) {
            return false;
        }

        board.blocks[cell] = *kind;
        // The number is only looked up here, not used up: ReadCell hands the same element to
        // ReadLayerElement next, where a bare number matches no prefix and is ignored.
        if (IsNumberChocolate(*kind)) {
            board.inOrder[cell] = LenientNumber(following);
        }
        return true;
    }

    bool ReadLayerBlock(std::string_view element) {
        const std::optional<IBlockType> kind = GetBlockTypeFromString(element);
        if (!kind) {
            return false;
        }

        // Both numbers must be present before anything is stored, so a pastry bag never lands on
        // the board with half of its parameters. Part 0 is the block's own name, hence the count
        // of three.
        if (kind == IBlockType::PastryBag) {
            const std::vector<std::string_view> parts = Split(element, '.');
            if (parts.size() < 3) {
                return false;
            }
            board.param1[cell] = LenientNumber(parts[1]);
            board.param2[cell] = LenientNumber(parts[2]);
        }
        // This is the same field that ReadMainBlock fills, so a block among the layers replaces
        // one from the main element.
        board.blocks[cell] = *kind;
        return true;
    }

    /// "RBN07" or "RBN07.2"
    bool ReadRibbon(std::string_view element) {
        if (element.size() < 5) {
            return false;
        }

        // The number has a fixed width of two digits. "RBN07.2" gives ribbon 7 from places 3 and
        // 4, and knot 2 from place 6; with any length but seven no knot is read.
        board.ribbon[cell] = LenientNumber(element.substr(3, 2));
        if (element.size() == 7) {
            board.knot[cell] = LenientDigit(element, 6);
        }
        return true;
    }

    /// "YARN" or "YARN.2"
    bool ReadYarn(std::string_view element) {
        constexpr int kMaxButtonLevel = 3;

        // "YARN.2" has six characters, with the level at place 5. A level above 3 is refused
        // before the yarn is set, so the cell then gets neither yarn nor button.
        if (element.size() == 6) {
            const int button = LenientDigit(element, 5);
            if (button > kMaxButtonLevel) {
                return false;
            }
            board.clothButton[cell] = button;
        }
        board.yarn[cell] = true;
        return true;
    }

    /// "RAIL34" or "RAIL3405"
    bool ReadRail(std::string_view element) {
        const BoardPosition next = PositionAt(element, 4);
        // The target must be a cell of the grid. "RAIL3405" leads to 3,4 with picture 5, while
        // "RAIL34" sets no picture.
        if (element.size() < 6 || !IsOnGrid(next)) {
            return false;
        }

        board.SetRailNextPosition(cell.x, cell.y, next.x, next.y);
        if (element.size() == 8) {
            board.railImage[cell] = LenientNumber(element.substr(6));
        }
        return true;
    }

    bool ReadTunnel(std::string_view element) {
        if (element.size() < 3) {
            return false;
        }

        board.tunnel[cell] = LenientDigit(element, 2);
        return true;
    }

    /// "DR", or with a lock "DRL"
    bool ReadFallDirection(std::string_view element) {
        if (element.size() < 2) {
            return false;
        }

        switch (element[1]) {
        case 'D': board.dropDirection[cell] = DropDirection::Down; break;
        case 'R': board.dropDirection[cell] = DropDirection::Right; break;
        case 'L': board.dropDirection[cell] = DropDirection::Left; break;
        case 'U': board.dropDirection[cell] = DropDirection::Up; break;
        // An unknown letter is no fault; the cell keeps the direction it had.
        default: break;
        }
        // The lock is looked for at the third place only, because L is also a direction: "DL"
        // falls left without a lock, "DLL" falls left with one.
        if (element.size() == 3 && element[2] == 'L') {
            board.dropLock[cell] = true;
        }
        return true;
    }

    /// "RB24"
    bool ReadTrappedCharacter(std::string_view element) {
        const CellArea area{cell.x, cell.y, LenientDigit(element, 2), LenientDigit(element, 3)};
        // "RB24" is 2 wide and 4 high. A side of 0 means that there is no figure, and it passes
        // without a report.
        if (area.width == 0 || area.height == 0) {
            return true;
        }

        // The edge is checked just for sizes that are a known figure. Any other size is stored by
        // SetRescueBear as Null, which takes no room on the board.
        const bool isFigure =
            Utils::GetRescueGingerManSize(area.width, area.height) != RescueGingerManSize::Null;
        if (isFigure && !area.FitsOnGrid()) {
            return false;
        }
        board.SetRescueBear(cell.x, cell.y, area.width, area.height);
        return true;
    }

    /// The elements that are one fixed word. Any other is ignored.
    void ReadMark(std::string_view element) {
        // The first two marks are matched by their beginning, the others as whole words, which
        // keeps "G" and "GS" apart.
        if (element.starts_with("SAFE")) {
            board.safeObsSlot[cell] = true;
        } else if (element.starts_with('J')) {
            board.jellyTile[cell] = true;
        } else if (element == "MK") {
            board.milkTile[cell] = true;
        } else if (element == "WH") {
            board.wallsH[cell] = true;
        } else if (element == "WV") {
            board.wallsV[cell] = true;
        } else if (element == "G") {
            // An empty list is made here already, because ReadDropList accepts entries just for
            // cells that have one.
            board.AddGeneratorDropList(cell);
        } else if (element == "GS") {
            board.AddGeneratorSpecialDropList(cell);
        } else if (element == "B1" || element == "B2") {
            board.rockCandyTile[cell] = LenientDigit(element, 1);
        } else if (element == "BDS") {
            board.bringDownGenerator[cell] = true;
        } else if (element == "BDE") {
            board.bringDownGoal[cell] = true;
        }
    }

    MapBoardData& board;
    BoardPosition cell;
};

/// Reads the fields of one record. What is faulty is reported and left out.
class BoardRecordReader {
public:
    BoardRecordReader(MapBoardData& target, int levelId) : board(target), level(levelId) {}

    /// "40:48"
    void ReadRoad(std::string_view field) {
        const std::vector<std::string_view> halves = FieldItems(field, ':');
        // "40:48" puts the entrance at 4,0 and the exit at 4,8. A missing half leaves its gate as
        // it was.
        if (!halves.empty()) {
            ReadGate(halves[0], board.gateEnterX, board.gateEnterY);
        }
        if (halves.size() > 1) {
            ReadGate(halves[1], board.gateExitX, board.gateExitY);
        }
    }

    /// Row by row from the bottom, each from the left.
    void ReadCells(std::string_view field) {
        const std::vector<std::string_view> items = FieldItems(field, ',');
        for (int index = 0; index < std::ssize(items); ++index) {
            // With nine cells to a row, item 13 is the cell at x 4, y 1.
            const BoardPosition cell(index % kGridSize, index / kGridSize);
            // Item 81 would be at 0,9, outside the grid. One report covers it and all items after
            // it, while the cells read so far stay.
            if (!IsOnGrid(cell)) {
                Report("the board has more than 81 cells, beginning with", items[index]);
                return;
            }
            ReadCell(cell, items[index]);
        }
    }

    /// "2646:32"
    void ReadMovingGroup(std::string_view item) {
        // The digits are taken by their places: "2646:32" starts at 2,6 and goes to 4,6, and the 3
        // and 2 come from places 5 and 6. The separator at place 4 is not looked at.
        const BoardPosition start = PositionAt(item, 0);
        const BoardPosition target = PositionAt(item, 2);
        const MapDataMovingSlot group(start.x, start.y, target.x, target.y, LenientDigit(item, 5),
                                      LenientDigit(item, 6));

        // This test must come first, since WouldCoverCells looks up the slots of both areas and
        // needs them to lie on the grid.
        if (!group.StartArea().FitsOnGrid() || !group.TargetArea().FitsOnGrid()) {
            Report("a moving group is empty or reaches over the edge", item);
        } else if (WouldCoverCells(group)) {
            Report("a moving group slides onto cells, and not into holes", item);
        } else {
            board.listMovingSlot.push_back(group);
        }
    }

    /// "44:3C"
    void ReadRotatingGroup(std::string_view item) {
        const BoardPosition center = PositionAt(item, 0);
        const int size = LenientDigit(item, 3);
        // "44:3C" is a group of size 3 around 4,4 that turns clockwise. Without the C, or with
        // another letter, it turns the other way.
        const bool isClockwise = item.size() > 4 && item[4] == 'C';
        // An even size has no middle cell, which the first argument records: 3 gives false, 4
        // gives true.
        const MapDataRotationSlot group(size % 2 == 0, center.x, center.y, size, isClockwise);

        if (group.Area().FitsOnGrid()) {
            board.listRotationSlot.push_back(group);
        } else {
            Report("a rotating group is empty or reaches over the edge", item);
        }
    }

    void ReadColorWeights(std::string_view field) {
        const std::vector<std::string_view> items = FieldItems(field, ',');
        // With too many weights none is read, rather than the first six.
        if (items.size() > kChipColors) {
            Report("there are more than six colour weights", field);
        } else if (!ReadWeights(items, board.dropBlockProb, true)) {
            Report("the colour weights are all 0, or one is out of range", field);
        }
    }

    /// "48=N1:0:N3H" or "GS|48=N1-30:N0W-2". A cell without such a generator takes no list.
    void ReadDropList(std::string_view item) {
        constexpr std::string_view kSpecialMark = "GS|";
        constexpr size_t kEntriesStart = 3;

        const bool isSpecial = item.starts_with(kSpecialMark);
        const std::string_view list = isSpecial ? item.substr(kSpecialMark.size()) : item;
        // A list with nothing after "48=" is passed over without a report.
        if (list.size() <= kEntriesStart) {
            return;
        }

        const BoardPosition cell = PositionAt(list, 0);
        const std::vector<std::string_view> entries = Split(list.substr(kEntriesStart), ':');
        // The prefix must match the kind of generator that ReadCells found in the cell.
        // "GS|48=N1-30" needs a "GS" at 4,8; a plain "G" there makes the list be ignored in
        // silence.
        if (isSpecial && board.dicGeneratorSpecialDropBlock.contains(cell)) {
            ReadWeightedEntries(cell, entries);
        } else if (!isSpecial && board.dicGeneratorDropBlock.contains(cell)) {
            ReadOrderedEntries(cell, entries, item);
        }
    }

    /// "Tutorial:4,5,4,4"
    void ReadParameter(std::string_view item) {
        const std::vector<std::string_view> parts = Split(item, ':');
        // Parameters of other names, and a tutorial without exactly four numbers, are skipped
        // without a report.
        if (parts.size() != 2 || parts[0] != "Tutorial") {
            return;
        }
        const std::vector<std::string_view> numbers = Split(parts[1], ',');
        if (numbers.size() != 4) {
            return;
        }

        const BoardPosition first(LenientNumber(numbers[0]), LenientNumber(numbers[1]));
        const BoardPosition second(LenientNumber(numbers[2]), LenientNumber(numbers[3]));
        // Both cells are checked before any of the four fields is set, so the board never holds
        // half a swap. "4,5,4,4" teaches the swap of 4,5 with 4,4.
        if (!IsOnGrid(first) || !IsOnGrid(second)) {
            Report("the taught swap lies outside the board", item);
            return;
        }
        board.tutorial1X = first.x;
        board.tutorial1Y = first.y;
        board.tutorial2X = second.x;
        board.tutorial2Y = second.y;
    }

private:
    void Report(std::string_view problem, std::string_view item) const {
        ReportLevelFault(level, problem, item);
    }

    bool WouldCoverCells(const MapDataMovingSlot& group) const {
        // Each position of the start area is shifted by the way from start to target: from 2,6 to
        // 4,6 that is two to the right. A cell that lands on another cell is a clash, unless that
        // one lies in the start area, because it moves away with the group.
        return std::ranges::any_of(group.StartArea().Positions(), [&](BoardPosition from) {
            const BoardPosition to(from.x + group.targetX - group.startX,
                                   from.y + group.targetY - group.startY);
            return board.slots[from] && board.slots[to] && !group.StartArea().Contains(to.x, to.y);
        });
    }

    void ReadGate(std::string_view half, int& gateX, int& gateY) {
        // A board without that gate writes "-1-1".
        if (half.size() > 2) {
            return;
        }

        const BoardPosition gate = PositionAt(half, 0);
        // A half of one character, or a position such as "90" beyond the nine columns, is
        // reported, and the gate keeps its former value.
        if (half.size() < 2 || !IsOnGrid(gate)) {
            Report("a gate of the road names no cell", half);
            return;
        }
        gateX = gate.x;
        gateY = gate.y;
    }

    void ReadCell(BoardPosition cell, std::string_view item) {
        // A hole ends the item at once, so whatever follows the 0 is dropped.
        if (item.starts_with('0')) {
            board.slots[cell] = false;
            return;
        }

        const std::vector<std::string_view> elements = Split(item, ':');
        const std::string_view second = elements.size() > 1 ? elements[1] : "";
        CellItemReader reader(board, cell);
        for (size_t index = 0; index < elements.size(); ++index) {
            const std::string_view element = elements[index];
            // The first element has its own grammar, as a cell has one main content and then any
            // number of layers. A fault costs just the element it is in; the rest of the cell is
            // still read.
            if (!(index == 0 ? reader.ReadMainElement(element, second) : reader.ReadLayerElement(element))) {
                Report(fmt::format("in cell {},{} a number is missing or out of range", cell.x, cell.y),
                       element);
            }
        }
    }

    void ReadOrderedEntries(BoardPosition cell, std::span<const std::string_view> entries,
                            std::string_view item) {
        // The whole list is refused, since SetGeneratorDropBlock would throw for an index past the
        // end.
        if (entries.size() > MapDataGeneratorDrop::MaxDropList) {
            Report("a drop list has more than seven entries", item);
            return;
        }

        for (int index = 0; index < std::ssize(entries); ++index) {
            // A "0" holds a place without filling it: "N1:0:N3H" sets entries 0 and 2 and leaves
            // entry 1 as it is.
            if (entries[index] != "0") {
                board.SetGeneratorDropBlock(cell, index, entries[index]);
            }
        }
    }

    void ReadWeightedEntries(BoardPosition cell, std::span<const std::string_view> entries) {
        for (const std::string_view entry : entries) {
            // "N0W-2" splits into the name "N0W" and the weight 2. Without a dash the whole entry
            // is the name, and the weight is 0.
            const size_t dash = entry.find('-');
            const std::string_view name = entry.substr(0, dash);
            const int weight = dash == std::string_view::npos ? 0 : LenientNumber(entry.substr(dash + 1));
            // The place in the list comes from the name, not from the order of the entries, so a
            // name that is repeated overwrites its earlier weight.
            const int index = MapDataGeneratorSpecialDrop::GetGeneratorSpecialBlockIndex(name);

            if (index < 0 || !IsSoundWeight(weight)) {
                Report("a special generator has an unknown chip or a weight out of range", entry);
            } else {
                board.SetGeneratorSpecialDropBlock(cell, index, name, weight);
            }
        }
    }

    MapBoardData& board;
    int level;
};

} // namespace

MapBoardData::MapBoardData(const PacketGameMapData& packetData) {
    BoardRecordReader reader(*this, packetData.gid);
    // Splits a field and hands each item to one of the reader's methods. Empty items, as after a
    // trailing separator, are skipped.
    const auto readItems = [&reader](std::string_view field, char separator, auto readItem) {
        for (const std::string_view item : FieldItems(field, separator)) {
            if (!item.empty()) {
                (reader.*readItem)(item);
            }
        }
    };

    reader.ReadRoad(packetData.road);
    // The cells must be read before the moving groups, which are checked against the holes, and
    // before the drop lists, which need the generators found in the cells.
    reader.ReadCells(packetData.board_data);
    readItems(packetData.moving, ',', &BoardRecordReader::ReadMovingGroup);
    readItems(packetData.rotation, ',', &BoardRecordReader::ReadRotatingGroup);
    reader.ReadColorWeights(packetData.drop_block_prob);
    readItems(packetData.drop, ',', &BoardRecordReader::ReadDropList);
    readItems(packetData.map_param, '/', &BoardRecordReader::ReadParameter);
}

} // namespace plum
