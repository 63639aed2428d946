// Line pieces, their pairs, and the shots that they and the bomb's pairs fire.

#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/effects/line_effect.h"
#include "match3/pieces/items/item.h"

namespace plum {

namespace {

constexpr float kShotPause = 0.08f;

bool StopsShots(Board* cell) {
    return cell->Holds(ItemType::Spiral) || cell->GetPanel(PanelType::S_Tree);
}

bool IsDiagonal(SQR_DIR dir) {
    return dir != SQR_DIR::TOP && dir != SQR_DIR::BOTTOM && dir != SQR_DIR::LEFT && dir != SQR_DIR::RIGHT;
}

} // namespace

void AbilityManager::Ability_LineX(Board* board, ColorType color) {
    if (LineEffect* beam = Level().effects->GetLineEffect()) {
        beam->LineXEffect(board->GetBoardPos(), color);
    }
    FireLine(board, ItemType::Line_X, {SQR_DIR::LEFT, SQR_DIR::RIGHT});
}

void AbilityManager::Ability_LineY(Board* board, ColorType color) {
    if (LineEffect* beam = Level().effects->GetLineEffect()) {
        beam->LineYEffect(board->GetBoardPos(), color);
    }
    FireLine(board, ItemType::Line_Y, {SQR_DIR::TOP, SQR_DIR::BOTTOM});
}

void AbilityManager::Ability_Cross(Board* board, ColorType color) {
    if (LineEffect* beam = Level().effects->GetLineEffect()) {
        beam->LineCEffect(board->GetBoardPos(), color, false);
    }
    FireLine(board, ItemType::Line_C,
             {SQR_DIR::TOPLEFT, SQR_DIR::TOPRIGHT, SQR_DIR::BOTTOMLEFT, SQR_DIR::BOTTOMRIGHT});
}

void AbilityManager::FireLine(Board* board, ItemType type, std::initializer_list<SQR_DIR> directions) {
    PlayLevelSound(LevelClip::LineShot);
    TheHud().ThunderEnergyCharge(board);
    for (const SQR_DIR dir : directions) {
        StartRoutine(Shot_Dir(board->At(dir), dir, board->m_IsJamBoard, -1, type));
    }
}

void AbilityManager::Ability_LineLine(SwappedPair pair) {
    Board* center = pair.target;
    const ColorType color = pair.target->Piece()->m_Color;

    RemovePair(pair);
    Ability_LineX(center, color);
    Ability_LineY(center, color);
}

void AbilityManager::Ability_CrossLine(SwappedPair pair) {
    Board* center = pair.target;
    const ColorType color = pair.target->Piece()->m_Color;

    Ability_LineLine(pair);
    Ability_Cross(center, color);
}

void AbilityManager::Ability_BonusCross(Board* board) {
    if (LineEffect* beam = Level().effects->GetLineEffect()) {
        beam->LineCEffect(board->GetBoardPos(), board->Piece()->m_Color, true);
    }
    PlayLevelSound(LevelClip::LineShot);

    for (const SQR_DIR dir :
         {SQR_DIR::TOPLEFT, SQR_DIR::TOPRIGHT, SQR_DIR::BOTTOMLEFT, SQR_DIR::BOTTOMRIGHT}) {
        AreaHit(board, ItemType::BonusCross);
        if (Board* corner = board->At(dir)) {
            AreaHit(corner, ItemType::BonusCross, BC_adddelay + kShotPause);
        }
    }
}

Routine AbilityManager::Shot_Dir(Board* board, SQR_DIR dir, bool jam, float brustTime, ItemType type) {
    const float pause = brustTime < 0 ? kShotPause : brustTime;
    return Shot(board, dir, jam, type, pause, pause);
}

Routine AbilityManager::BigShot_Dir(Board* board, SQR_DIR dir, bool jam, ItemType type) {
    constexpr float kFirstDiagonalPause = 0.056f;
    constexpr float kFirstStraightPause = 0.04f;

    return Shot(dir == SQR_DIR::NONE ? nullptr : board, dir, jam, type,
                IsDiagonal(dir) ? kFirstDiagonalPause : kFirstStraightPause, kShotPause);
}

Routine AbilityManager::Shot(Board* board, SQR_DIR dir, bool jam, ItemType type, float firstPause,
                             float pause) {
    for (Board* cell = board; cell; cell = cell->At(dir)) {
        AreaHit(cell, type);
        if (StopsShots(cell)) {
            break;
        }
        jam = cell->JamPanelCreateCountinue(jam);

        // Keeps the board busy while the shot crosses holes. Otherwise the move could end before the shot
        // lands.
        const ActivityHold busy = cell->HoldBusy();
        co_await Seconds(cell == board ? firstPause : pause);
    }
}

} // namespace plum
