// The bomb and its pairs with lines, crosses and another bomb.

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/effects/line_effect.h"
#include "match3/pieces/items/item.h"

#include <array>

namespace plum {

namespace {

/// Three shots side by side: the neighbours of the centre that they start from, and where they go.
struct WideShot {
    std::array<SQR_DIR, 3> starts;
    SQR_DIR direction;
};

using enum SQR_DIR;

constexpr std::array<WideShot, 4> kStraightShots{{
    {{LEFT, TOP, RIGHT}, TOP},
    {{LEFT, BOTTOM, RIGHT}, BOTTOM},
    {{TOP, RIGHT, BOTTOM}, RIGHT},
    {{TOP, LEFT, BOTTOM}, LEFT},
}};

constexpr std::array<WideShot, 4> kDiagonalShots{{
    {{TOP, RIGHT, TOPRIGHT}, TOPRIGHT},
    {{BOTTOM, LEFT, BOTTOMLEFT}, BOTTOMLEFT},
    {{TOP, LEFT, TOPLEFT}, TOPLEFT},
    {{BOTTOM, RIGHT, BOTTOMRIGHT}, BOTTOMRIGHT},
}};

} // namespace

void AbilityManager::Ability_Bomb(Board* board, Item* item, int range, Completion complete) {
    StartRoutine(Co_Ability_Bomb(board, item, range, std::move(complete)));
}

Routine AbilityManager::Co_Ability_Bomb(Board* board, Ref<Item> item, int range, Completion complete) {
    const ColorType color = item->m_Color;

    EffectManager::Instance()->SignEffect(item->m_SpriteRender, 1, 0.5f);
    item->Strain(0.6f);
    co_await Seconds(0.3f);

    EffectManager::Instance()->BombEffect(board->GetBoardPos(), color);
    co_await Seconds(0.3f);

    Invoke(complete);
    StartRoutine(Co_Shake(0.05f));
    PlayLevelSound("bomb");
    TheHud().ThunderEnergyCharge(board);
    StartRoutine(Wave(RingsAround(board, range), board, ItemType::Bomb, 0.08f));
}

void AbilityManager::Ability_BombBomb(int range, Completion complete) {
    StartRoutine(Co_Ability_BombBomb(range, std::move(complete)));
}

Routine AbilityManager::Co_Ability_BombBomb(int range, Completion complete) {
    Item* touched = Pieces().Swap_A;
    Board* center = Pieces().Swap_B->m_Board;

    PlayLevelSound("rainbow_rainbow");
    KillTweens(touched->Owner());
    co_await NextFrame();
    co_await SwellAndFlash(touched, center);

    PlayLevelSound("bomb");
    center->CombineBrust(ItemType::None);
    Invoke(complete);
    StartRoutine(Wave(RingsAround(center, range), center, ItemType::None, 0.1f));
}

Routine AbilityManager::SwellAndFlash(Ref<Item> piece, Board* center) {
    piece->Owner()->position.z -= 1;
    TweenScale(piece->Owner(), 2.5f, 0.3f).SetEase(Ease::OutBack);
    co_await Seconds(0.3f);

    EffectManager::Instance()->SignEffect(piece->m_SpriteRender, 1, 0.5f);
    piece->Strain(0.6f);
    co_await Seconds(0.3f);

    EffectManager::Instance()->BombBigEffect(center->GetBoardPos());
    co_await Seconds(0.3f);
}

void AbilityManager::Ability_BombLine(ColorType color, Completion complete) {
    StartRoutine(Co_Ability_BombShots(false, color, std::move(complete)));
}

void AbilityManager::Ability_BombCross(ColorType color, Completion complete) {
    StartRoutine(Co_Ability_BombShots(true, color, std::move(complete)));
}

Routine AbilityManager::Co_Ability_BombShots(bool cross, ColorType color, Completion complete) {
    Board* center = Pieces().Swap_B->m_Board;

    const ActivityHold matching = MatchManager::Instance()->HoldMatching();
    co_await Seconds(0.1f);

    PlayLevelSound("line_ready");
    const Ref<LineEffect> effect = EffectManager::Instance()->GetLineEffect();
    if (effect) {
        effect->CombineBrust_Sprite1(center->GetBoardPos(), cross);
    }
    co_await Seconds(1.1f);

    if (effect) {
        effect->LineShotBigEffect(center->GetBoardPos(), color, cross ? LineType::CrossRT : LineType::LineX);
        effect->LineShotBigEffect(center->GetBoardPos(), color, cross ? LineType::CrossLT : LineType::LineY);
        EffectManager::Instance()->Play(BoardEffect::BigShotEffect, center->GetBoardPos());
    }
    if (cross) {
        PlayLevelSound("bigshot");
    }
    RemovePair();
    Invoke(complete);

    for (const WideShot& shot : cross ? kDiagonalShots : kStraightShots) {
        for (const SQR_DIR start : shot.starts) {
            StartRoutine(
                BigShot_Dir(center->At(start), shot.direction, center->m_IsJamBoard, ItemType::Bomb));
        }
    }
    co_await Seconds(0.3f);
}

void AbilityManager::Ability_BonusBomb(Board* board) {
    EffectManager::Instance()->BonusBombEffect(board->GetBoardPos(), ColorType::None);
    After(0.3f, [this, board] {
        StartRoutine(Co_Shake(0.03f));
        PlayLevelSound("bomb");
        for (const SQR_DIR side : {TOP, BOTTOM, LEFT, RIGHT}) {
            if (Board* cell = board->At(side)) {
                AreaHit(cell, ItemType::BonusBomb);
            }
        }
    });
}

} // namespace plum
