/*
 * Translates each clip of a level into the name under which its audio is stored. Music and effects
 * share the one table, and PlayLevelSound and PlayLevelMusic both look names up here. The views
 * point at string literals, so they stay valid for the whole run and may be kept.
 */
#include "match3/engine/level_clips.h"

namespace plum {

std::string_view FileNameOf(LevelClip clip) {
    // There is no default label, so compilers that check switches over enums can warn when a new
    // clip has no name.
    switch (clip) {
        using enum LevelClip;
    // Leaves the switch and reaches the empty result at the end.
    case None: break;

    // Music
    case Music1: return "play_bgm1";
    case Music2: return "play_bgm2";
    case BonusTimeMusic: return "clear_bgm";

    // The course of a level
    case Swap: return "blockchange";
    case Popup: return "popup";
    case Button: return "button_click";
    case Shuffle: return "shuffle";
    case BonusTime: return "bonus_time";
    case GoalReached: return "move_make";
    // The name carries the same number as LevelDisplay::kFewMoves, which is 5.
    case FiveMovesLeft: return "5move_reminder";

    // Matches
    case MatchOfFour: return "4m";
    case MatchOfFive: return "5m";
    // The number continues the series 4m, 5m, but the clip belongs to the crossed match and not to
    // a line of six.
    case CrossedMatch: return "6m";
    case Combo1: return "combo1";
    case Combo2: return "combo2";
    case Combo3: return "combo3";
    case Combo4: return "combo4";
    case Combo5: return "combo5";
    case Combo6: return "combo6";
    case Combo7: return "combo7";
    // Combo clips end here, so a caller with a longer combo has to choose one of these eight.
    case Combo8: return "combo8";
    case PraisePerfect: return "compose_perfect";
    case PraiseFantastic: return "compose_fantastic";
    case PraiseAmazing: return "compose_amazing";
    // The space is part of the name.
    case PraiseFollowMe: return "compose_follow me";

    // Special pieces and boosters
    case PieceChange: return "tm";
    case WindUp: return "line_ready";
    case LineShot: return "line";
    case Bomb: return "bomb";
    case CrossBomb: return "bomb2";
    case CrossBombDrop: return "bomb_in";
    case CrossBombFuse: return "bomb_on";
    case BigShotWindUp: return "bigshot_ready";
    case BigShot: return "bigshot";
    case Butterfly: return "butterfly_ready";
    case Lightning: return "lightning";
    // Several names share no word with their enumerator, so search for the string to get from an
    // audio file to its clip.
    case BigBlastWindUp: return "rainbow_rainbow";
    case Owl: return "owl";

    // Other pieces
    case BearJump: return "bear_jump";
    case BearEscape: return "bear_goal";
    case BearBurst: return "bear_destroy";
    case DonutBurst: return "holycup_destroy";
    case SpiralBurst: return "spiral_destroy";
    case MonsterEat: return "jellymon_eat";
    case MonsterJump: return "jellymon_jump";
    case ChameleonChange: return "magicbook_color_change";
    case Collected: return "object_down";
    case TimeBombTick: return "timebomb_ticking";
    case TimeBombBurst: return "timebomb_destroy";
    case TimeBombExplosion: return "timebomb_explode";

    // Tiles
    case BreadHit: return "defense_destroy";
    // The second stage has a number and the first has none, while the cake's two clips below are
    // numbered 1 and 2.
    case BreadBreak: return "defense_destroy2";
    case CageHit: return "cage_destroy";
    case IceHit: return "ice_crush";
    case WaferHit: return "w_crush";
    case CoinTreeHit: return "coinbox_destroy";
    case Spread: return "icecream_grows";
    case IceCreamHit: return "icecream_removed";
    case CakeHit: return "bigJewel_destroy1";
    case CakeExplosion: return "bigJewel_destroy2";
    case JewelGrow: return "cre_candy2";
    case SteleFound: return "slate_find";
    case MagicFloor: return "mcolor";

    // The dormant screens
    case Buy: return "buy";
    case Coin: return "coin";
    case HighScore: return "hiscore";
    case ScoreCount: return "plus";
    case Star1: return "star1";
    case Star2: return "star2";
    case Star3: return "star3";
    case StageClear: return "clear";
    // Keep the capitals, because a file system that tells cases apart would not find the name
    // otherwise.
    case StageClearJewel: return "ClearJewel";
    }
    // Reached for None and for a value outside the enum. The data pointer of this view is null, so
    // test for empty before passing it to a C function.
    return {};
}

} // namespace plum
