#pragma once

// From which episode on a level tool may offer a block, a chip or a goal. Nothing in the game asks.

#include "map3/board/level/map_enums.h"

#include <optional>
#include <vector>

namespace plum {

struct EnableEpisodeBlockType {
    /// Nothing for a kind that no tool places.
    static constexpr std::optional<int> FirstEpisode(IBlockType kind) {
        constexpr int kTreasureEpisode = 45001;

        if (kind == IBlockType::DiggingBlock || kind == IBlockType::GreenSlimeChild ||
            kind == IBlockType::DiggingBlank) {
            return std::nullopt;
        }
        return IsDigTreasure(kind) ? kTreasureEpisode : 0;
    }

    /// Blocks are not held back, whatever their first episode.
    static constexpr bool IsEnable(IBlockType /*kind*/, int /*episodeNo*/) { return true; }
};

struct EnableEpisodeChip {
    static constexpr bool IsEnable(ChipType chipType, int episodeNo) {
        return chipType >= ChipType::None && chipType <= ChipType::NumberChocolate && episodeNo >= 0;
    }
};

struct EnableEpisodeCollect {
    static constexpr bool IsEnable(CollectBlockType kind, int episodeNo) {
        return kind >= CollectBlockType::Null && kind <= CollectBlockType::NumberChocolate && episodeNo >= 0;
    }
};

/// Pairs of numbers for the normal and the bonus balls of an episode. Nothing in the game builds one.
struct LevelBallJSON {
    LevelBallJSON(size_t normalCount, size_t bonusCount) : normal(2 * normalCount), bonus(2 * bonusCount) {}

    std::vector<int> normal;
    std::vector<int> bonus;
};

} // namespace plum
