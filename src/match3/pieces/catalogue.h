#pragma once

// The tables of piece and tile kinds: `assets/data/match3/pieces.json` and `tiles.json`.

#include "boards/picture_set.h"
#include "match3/engine/level_clips.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/stage/stage_enums.h"

#include <string>
#include <vector>

namespace plum {

/// What a piece may do; the members are those of `Item`.
struct PieceFlags {
    bool Match = true;
    bool Switch = true;
    bool Drop = true;
    bool m_Brust = true;
    bool ArountBrust = false;
    bool HaveNextItem = false;

    FIELDS(PieceFlags, Match, Switch, Drop, m_Brust, ArountBrust, HaveNextItem);
};

NAMED_ENUM(PairAbility, ButterflyButterfly, LineXButterfly, LineYButterfly, LineLine, CrossButterfly,
           CrossLine, BombButterfly, BombLine, BombCross, BombBomb, RainbowNormal, RainbowButterfly,
           RainbowLine, RainbowCross, RainbowBomb, RainbowRainbow, Ghost);

/// What a piece fires when it is swapped with one of these partners.
struct Combination {
    std::vector<ItemType> with;
    PairAbility ability = PairAbility::LineLine;
    /// A second goal that the combination counts for, besides the piece's own.
    MissionKind goal = MissionKind::None;

    FIELDS(Combination, with, ability, goal);
};

struct PieceKind {
    /// Null when it does not accept that partner.
    const Combination* CombinationWith(ItemType partner) const;

    ItemType type = ItemType::None;
    std::string prefab;
    /// Copies made before play begins, so that none is built in the middle of a cascade.
    int prepared = 1;
    PieceFlags flags;
    int score = 0;
    MissionKind goal = MissionKind::None;
    /// One for each colour, or for each state of a kind without colour.
    PictureSet pictures;
    /// The frames of its idle animation.
    PictureSet idleStrip;
    /// The frames of its action animation: flying, changing colour, eating, cheering or calling the owls.
    PictureSet strip;
    float stripRate = 20;
    LevelClip burstSound = LevelClip::None;
    std::vector<Combination> combinations;

    FIELDS(PieceKind, type, prefab, prepared, flags, score, goal, pictures, idleStrip, strip, stripRate,
           burstSound, combinations);
};

/// What is seen and heard when a tile is hit.
struct TileHit {
    /// This entry applies when one of these stages is left after the hit. Empty means any stage.
    std::vector<int> leaving;
    std::vector<BoardEffect> effects;
    LevelClip sound = LevelClip::None;

    FIELDS(TileHit, leaving, effects, sound);
};

struct TileKind {
    /// The first entry of `hits` that fits, or null.
    const TileHit* HitLeaving(int stage) const;

    PanelType type = PanelType::Default_Full;
    std::string prefab;
    int score = 0;
    MissionKind goal = MissionKind::None;
    /// One for each stage, colour or shape.
    PictureSet pictures;
    std::vector<TileHit> hits;

    FIELDS(TileKind, type, prefab, score, goal, pictures, hits);
};

/// Null for an unknown kind. Both work without a level scene.
const PieceKind* FindPieceKind(ItemType type);
const TileKind* FindTileKind(PanelType type);

} // namespace plum
