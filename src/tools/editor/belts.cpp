#include "tools/editor/belts.h"

namespace plum {

namespace {

/// The columns decide first, also for cells that are no neighbours.
ConveyerBeltDir BeltSideTowards(int fromIndex, int toIndex) {
    const Point from = Point::OfIndex(fromIndex);
    const Point to = Point::OfIndex(toIndex);
    if (from.x != to.x) {
        return to.x < from.x ? ConveyerBeltDir::Left : ConveyerBeltDir::Right;
    }
    return to.y < from.y ? ConveyerBeltDir::Top : ConveyerBeltDir::Bottom;
}

bool IsOfBelt(const CellRecord& cell, int number) {
    return cell.Has(PanelType::ConveyerBelt) && cell.m_ConveyerBeltInfo.WaropIndex == number;
}

std::optional<int> FindBeltEnd(const CellRecords& cells, int number, ConveyerBeltType end) {
    for (int index = 0; index < kCellCount; ++index) {
        if (IsOfBelt(cells[index], number) && cells[index].m_ConveyerBeltInfo.Type == end) {
            return index;
        }
    }
    return std::nullopt;
}

/// A belt whose two ends face each other becomes a loop, which has no ends.
void CloseBeltLoop(CellRecords& cells, int number) {
    const std::optional<int> start = FindBeltEnd(cells, number, ConveyerBeltType::Start);
    const std::optional<int> end = FindBeltEnd(cells, number, ConveyerBeltType::End);
    if (!start || !end) {
        return;
    }

    ConveyerBeltInfo& first = cells[*start].m_ConveyerBeltInfo;
    ConveyerBeltInfo& last = cells[*end].m_ConveyerBeltInfo;
    if (Point::OfIndex(*start) + StepOf(first.Dir_In) == Point::OfIndex(*end) &&
        last.Dir_Out == Opposite(first.Dir_In)) {
        first.Type = last.Type = ConveyerBeltType::Mid;
    }
}

/// Level text numbers its belts 1, 2, 3, and a painted belt takes the index of its first cell. A belt that
/// has that number already gets one that is no cell's index, or the two would share their ends.
void FreeBeltNumber(CellRecords& cells, int number) {
    int spare = kCellCount;
    while (std::ranges::any_of(cells, [&](const CellRecord& cell) { return IsOfBelt(cell, spare); })) {
        ++spare;
    }

    for (CellRecord& cell : cells) {
        if (IsOfBelt(cell, number)) {
            cell.m_ConveyerBeltInfo.WaropIndex = spare;
        }
    }
}

} // namespace

ConveyerBeltInfo LooseBelt() {
    return {
        .Type = ConveyerBeltType::Mid, .Dir_In = ConveyerBeltDir::Left, .Dir_Out = ConveyerBeltDir::Right};
}

void ConveyerBeltSetting(CellRecords& cells, std::span<const int> path) {
    if (path.size() < 2) {
        return;
    }

    const int number = path.front();
    FreeBeltNumber(cells, number);

    for (size_t step = 0; step < path.size(); ++step) {
        ConveyerBeltInfo belt = LooseBelt();
        belt.WaropIndex = number;
        if (step == 0) {
            belt.Type = ConveyerBeltType::Start;
        } else {
            belt.Dir_In = BeltSideTowards(path[step], path[step - 1]);
        }
        if (step + 1 == path.size()) {
            belt.Type = ConveyerBeltType::End;
        } else {
            belt.Dir_Out = BeltSideTowards(path[step], path[step + 1]);
        }
        cells[path[step]].m_ConveyerBeltInfo = belt;
    }
    CloseBeltLoop(cells, number);
}

void TurnBeltEnd(CellRecords& cells, int index, int notches) {
    ConveyerBeltInfo& belt = cells[index].m_ConveyerBeltInfo;

    for (int notch = 0; notch < std::abs(notches) && belt.Type != ConveyerBeltType::Mid; ++notch) {
        ConveyerBeltDir& open = belt.Type == ConveyerBeltType::Start ? belt.Dir_In : belt.Dir_Out;
        open = Turned(open, notches < 0 ? 1 : 3);
        CloseBeltLoop(cells, belt.WaropIndex);
    }
}

} // namespace plum
