#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

class Image;
class Label;
struct LeaderboardEntry;

/// The parts of a leaderboard name such as "Name_7#1234".
struct BoardName {
    std::string name;
    std::optional<int> avatar;
};

/// No value if there is no "#". The name itself may contain both separators.
std::optional<BoardName> ParseBoardName(const std::string& playerName);

/// The parts of a leaderboard's row.
class LeaderboardPack : public Component {
public:
    /// The medal.
    Ref<Image> rank;
    Ref<Image> avatar;
    Ref<Label> name;
    Ref<Label> level;
    Ref<SceneObject> gift;

    FIELDS(LeaderboardPack, rank, avatar, name, level, gift);
};

/// Fills in one row of a leaderboard.
class PlayerScoreItemUI : public Component {
public:
    /// Its row shows dashes in place of rank and score.
    static constexpr int kUnknownRank = -1;

    void Init(const LeaderboardEntry& entry, bool isOwn);

private:
    Ref<LeaderboardPack> parts;
    Ref<Label> ranktext;
    Ref<Image> background;
    Ref<Image> textPanel;
    /// Backgrounds of the row and of its score. Those ending in 1 are for the player's own row.
    Sprite sprite;
    Sprite sprite1;
    Sprite textSprite;
    Sprite textSprite1;
    /// For the first places.
    std::vector<Sprite> badges;

    FIELDS(PlayerScoreItemUI, parts, ranktext, background, textPanel, sprite, sprite1, textSprite,
           textSprite1, badges);
};

} // namespace plum
