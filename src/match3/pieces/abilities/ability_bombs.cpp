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

/// A bomb glows and trembles, then its blast is seen, and then it hits.
constexpr float kGlowSeconds = 0.3f;
// The hit of a single bomb comes at 0.3 + 0.3 = 0.6 s, which is also how long the piece trembles.
constexpr float kBlastSeconds = 0.3f;

/// Three shots side by side: the neighbours of the centre that they start from, and where they go.
struct WideShot {
    // Directions relative to the centre, not positions on the board.
    std::array<SQR_DIR, 3> starts;
    SQR_DIR direction;
};

using enum SQR_DIR;

// The upward shot runs in three neighbouring columns, starting left of, above and right of the
// centre. With the other three shots this covers three full columns and three full rows.
constexpr std::array<WideShot, 4> kStraightShots{{
    {{LEFT, TOP, RIGHT}, TOP},
    {{LEFT, BOTTOM, RIGHT}, BOTTOM},
    {{TOP, RIGHT, BOTTOM}, RIGHT},
    {{TOP, LEFT, BOTTOM}, LEFT},
}};

// Each shot runs along three neighbouring diagonals. Towards the top right, they start above,
// right of and diagonally next to the centre.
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
    constexpr float kRingPause = 0.08f;

    // Taken before the first wait, because the blast needs the colour 0.3 s later and the piece
    // may be gone by then.
    const ColorType color = item->m_Color;

    Level().effects->SignEffect(item->m_SpriteRender, 1, 0.5f);
    item->Strain(kGlowSeconds + kBlastSeconds);
    co_await Seconds(kGlowSeconds);

    Level().effects->BombEffect(board->GetBoardPos(), color);
    co_await Seconds(kBlastSeconds);

    // The caller is told at the moment of the hit, before the rings spread.
    Invoke(complete);
    StartRoutine(Co_Shake(0.05f));
    PlayLevelSound(LevelClip::Bomb);
    TheHud().ThunderEnergyCharge(board);
    // Runs as a routine of its own, so this one ends without waiting for the outer rings.
    StartRoutine(Wave(RingsAround(board, range), board, ItemType::Bomb, kRingPause));
}

void AbilityManager::Ability_BombBomb(SwappedPair pair, int range, Completion complete) {
    StartRoutine(Co_Ability_BombBomb(pair, range, std::move(complete)));
}

Routine AbilityManager::Co_Ability_BombBomb(SwappedPair pair, int range, Completion complete) {
    constexpr float kRingPause = 0.1f;

    // The swelling piece is the one that was touched, while the blast is centred on the target
    // cell.
    Item* touched = pair.touched->Piece();
    Board* center = pair.target;

    PlayLevelSound(LevelClip::BigBlastWindUp);
    // Tweens still running on the piece would compete with the swelling below.
    KillTweens(touched->Owner());
    co_await NextFrame();
    // Takes 0.3 s to swell, 0.3 s to glow and 0.3 s for the blast, so the hit comes about 0.9 s
    // after the pair starts.
    co_await SwellAndFlash(touched, center);

    PlayLevelSound(LevelClip::Bomb);
    // The centre bursts by itself first; the wave then works through the rings around it.
    center->CombineBrust(ItemType::None);
    Invoke(complete);
    StartRoutine(Wave(RingsAround(center, range), center, ItemType::None, kRingPause));
}

// The piece is held as a `Ref` because the routine uses it again after a wait.
Routine AbilityManager::SwellAndFlash(Ref<Item> piece, Board* center) {
    constexpr float kSwellSeconds = 0.3f;

    // Moves the piece forward, so that at 2.5 times its size it is drawn over its neighbours.
    piece->Owner()->position.z -= 1;
    TweenScale(piece->Owner(), 2.5f, kSwellSeconds).SetEase(Ease::OutBack);
    co_await Seconds(kSwellSeconds);

    Level().effects->SignEffect(piece->m_SpriteRender, 1, 0.5f);
    piece->Strain(kGlowSeconds + kBlastSeconds);
    co_await Seconds(kGlowSeconds);

    Level().effects->BombBigEffect(center->GetBoardPos());
    co_await Seconds(kBlastSeconds);
}

// Lines and crosses share one routine; the flag only selects the shot directions, the effect types
// and an extra sound.
void AbilityManager::Ability_BombLine(SwappedPair pair, ColorType color, Completion complete) {
    StartRoutine(Co_Ability_BombShots(pair, false, color, std::move(complete)));
}

void AbilityManager::Ability_BombCross(SwappedPair pair, ColorType color, Completion complete) {
    StartRoutine(Co_Ability_BombShots(pair, true, color, std::move(complete)));
}

Routine AbilityManager::Co_Ability_BombShots(SwappedPair pair, bool cross, ColorType color,
                                             Completion complete) {
    constexpr float kOpeningPause = 0.1f;
    constexpr float kChargeSeconds = 1.1f;
    constexpr float kShotHeadStart = 0.3f;

    Board* center = pair.target;

    // Lives until the routine ends, so matching is held for 0.1 + 1.1 + 0.3 = 1.5 s. Ending the
    // routine earlier would let the board move before the shots are under way.
    const ActivityHold matching = Level().match->HoldMatching();
    co_await Seconds(kOpeningPause);

    PlayLevelSound(LevelClip::WindUp);
    const Ref<LineEffect> effect = Level().effects->GetLineEffect();
    // The effect may be missing. Only the visuals depend on it; the timing and the hits stay the
    // same.
    if (effect) {
        effect->CombineBrust_Sprite1(center->GetBoardPos(), cross);
    }
    co_await Seconds(kChargeSeconds);

    if (effect) {
        effect->LineShotBigEffect(center->GetBoardPos(), color, cross ? LineType::CrossRT : LineType::LineX);
        effect->LineShotBigEffect(center->GetBoardPos(), color, cross ? LineType::CrossLT : LineType::LineY);
        Level().effects->Play(BoardEffect::BigShotEffect, center->GetBoardPos());
    }
    if (cross) {
        PlayLevelSound(LevelClip::BigShot);
    }
    // The pair is gone before the caller is told and before the first shot starts.
    RemovePair(pair);
    Invoke(complete);

    // Four directions with three starts each make 12 shots, all launched in the same frame without
    // waiting for one another.
    for (const WideShot& shot : cross ? kDiagonalShots : kStraightShots) {
        for (const SQR_DIR start : shot.starts) {
            StartRoutine(
                BigShot_Dir(center->At(start), shot.direction, center->m_IsJamBoard, ItemType::Bomb));
        }
    }
    // Keeps the hold on matching a little longer, which gives the shots their head start.
    co_await Seconds(kShotHeadStart);
}

void AbilityManager::Ability_BonusBomb(Board* board) {
    Level().effects->BonusBombEffect(board->GetBoardPos(), ColorType::None);
    // The effect starts at once, and the hits follow when the fuse has burnt down.
    After(kBonusBombFuse, [this, board] {
        StartRoutine(Co_Shake(0.03f));
        PlayLevelSound(LevelClip::Bomb);
        for (const SQR_DIR side : {TOP, BOTTOM, LEFT, RIGHT}) {
            // Only the four direct neighbours are hit, and not the bomb's own cell. At an edge the
            // missing side is skipped, so a corner bomb hits two cells.
            if (Board* cell = board->At(side)) {
                AreaHit(cell, ItemType::BonusBomb);
            }
        }
    });
}

} // namespace plum
