#include "match3/engine/piece_search.h"

#include "engine/base/random.h"

#include <algorithm>

namespace plum {

namespace {

bool LetsPieceBurst(const Board* cell) {
    return cell->Piece() && cell->IsPanelItemExist() && cell->IsPanelItemBrust();
}

} // namespace

bool IsPlainAndAtRest(const Board* cell) {
    return cell->Holds(ItemType::Normal) && LetsPieceBurst(cell) && !cell->IsPieceBursting() &&
           !cell->IsPieceMoving();
}

bool FiresInBonusTime(ItemType type) {
    return (type >= ItemType::Butterfly && type <= ItemType::Rainbow) || type == ItemType::BonusCross ||
           type == ItemType::BonusBomb;
}

Board* PickAny(const Cells& cells) {
    return cells.empty() ? nullptr : RulesRandom().Pick(cells);
}

Cells GetItemBoards(const Cells& field, ItemType type) {
    Cells cells;
    std::ranges::copy_if(field, std::back_inserter(cells),
                         [type](const Board* cell) { return cell->Holds(type) && LetsPieceBurst(cell); });
    return cells;
}

Board* GetNormalItemBoard(const Cells& field) {
    return PickAny(GetItemBoards(field, ItemType::Normal));
}

Cells GetNormalItemBoards(const Cells& field, int count) {
    Cells cells;
    std::ranges::copy_if(field, std::back_inserter(cells), IsPlainAndAtRest);
    RulesRandom().Shuffle(cells);
    cells.resize(std::min<size_t>(cells.size(), count));
    return cells;
}

ColorType GetNormalColorType(const Cells& field) {
    const Board* cell = GetNormalItemBoard(field);
    return cell ? cell->Piece()->m_Color : ColorType::None;
}

Board* GetSpecialItem(const Cells& field) {
    const auto first = std::ranges::find_if(field, [](const Board* cell) {
        return LetsPieceBurst(cell) && !cell->IsPieceBursting() &&
               FiresInBonusTime(cell->Piece()->m_ItemType);
    });
    return first == field.end() ? nullptr : *first;
}

} // namespace plum
