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

/// What a leaderboard's "Name_7#1234" stands for.
struct BoardName {
    std::string name;
    std::optional<int> avatar;
};

/// Nothing without a "#". The name itself may hold both separators.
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
    void Init(const LeaderboardEntry& entry, bool isOwn);

private:
    Ref<LeaderboardPack> parts;
    Ref<Label> ranktext;
    Ref<Image> background;
    Ref<Image> textPanel;
    /// The grounds of the row and of its score: with the 1 for the player's own.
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
