/*
 * Keeps the level of a cell's rock candy and animates its changes with two pictures, one lying
 * still and one scaling over it. Crush and Remove both go through SetLevel, which changes the
 * number at once and lets the pictures follow.
 */
#include "map3/board/blocks/rock_candy.h"

#include "engine/graphics/sprite_renderer.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

REGISTER_COMPONENT(RockCandy);

Sprite RockCandy::PictureOf(int ofLevel) const {
    return ofLevel > 0 ? sprites[ofLevel - 1] : Sprite();
}

void RockCandy::SetLevel(int newLevel) {
    const int before = std::exchange(level, std::clamp(newLevel, 0, static_cast<int>(sprites.size())));
    const auto settle = [this] {
        sr->sprite = PictureOf(level);
        sr->SetEnabled(level > 0);
        effSr->SetEnabled(false);
    };

    SceneObject* changing = effSr->Owner();
    // A change that is still running is stopped first. If the level turns out the same, settle
    // must then finish the pictures, or the upper one would stay half scaled.
    KillTweens(changing);
    if (level == before) {
        settle();
        return;
    }

    // The lower level lies still while the higher one grows or shrinks over it.
    const int lower = std::min(level, before);
    sr->sprite = PictureOf(lower);
    sr->SetEnabled(lower > 0);
    effSr->sprite = PictureOf(std::max(level, before));
    effSr->SetEnabled(true);

    const bool grows = level > before;
    TweenScale(changing, grows ? 1 : 0, effSpeed).From(Vec2(grows ? 0 : 1)).OnComplete(settle);
}

bool RockCandy::Crush() {
    if (level == 0) {
        return false;
    }

    ShowEffect("RockCandyCrush", PlaceOf(Owner()), 1);
    SetLevel(level - 1);
    if (level > 0) {
        return false;
    }
    game->Goals().DecreaseCollect(CollectBlockType::RockCandy, true);
    return true;
}

void RockCandy::Remove() {
    SetLevel(0);
}

} // namespace plum
