#include "events/leaderboard/score_row.h"

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "events/players/character_names.h"
#include "services/player_accounts.h"
#include "ui/widgets/avatars.h"

#include <fmt/format.h>

namespace plum {

REGISTER_COMPONENT(LeaderboardPack);
REGISTER_COMPONENT(PlayerScoreItemUI);

namespace {

constexpr auto kDash = "\u2013";

} // namespace

std::optional<BoardName> ParseBoardName(const std::string& playerName) {
    const size_t suffix = playerName.rfind('#');
    if (suffix == std::string::npos) {
        return std::nullopt;
    }

    const std::string displayName = OnlyPlainLetters(playerName.substr(0, suffix));
    const size_t separator = displayName.rfind('_');
    if (separator == std::string::npos) {
        return BoardName{displayName, std::nullopt};
    }
    return BoardName{displayName.substr(0, separator), ParseInt(displayName.substr(separator + 1))};
}

void PlayerScoreItemUI::Init(const LeaderboardEntry& entry, bool isOwn) {
    const bool hasBadge = HasIndex(badges, entry.rank);
    parts->rank->Owner()->SetActive(hasBadge);
    ranktext->Owner()->SetActive(!hasBadge);
    if (hasBadge) {
        parts->rank->sprite = badges[entry.rank];
    }

    const bool isRanked = entry.rank != kUnknownRank;
    ranktext->SetText(isRanked ? fmt::to_string(int64_t{entry.rank} + 1) : kDash);
    parts->level->SetText(isRanked ? fmt::to_string(entry.score) : kDash);

    background->sprite = isOwn ? sprite1 : sprite;
    textPanel->sprite = isOwn ? textSprite1 : textSprite;

    if (const std::optional<BoardName> shown = ParseBoardName(entry.playerName)) {
        const int avatar =
            shown->avatar ? *shown->avatar : LooksRandom().Range(1, CharacterNameJson::kAvatarCount);
        parts->name->SetText(shown->name);
        parts->avatar->sprite = InforUserTable::Instance().GetSprite(avatar);
    }
}

} // namespace plum
