#include "core/records/player_data.h"
#include "core/text/localization.h"
#include "engine/base/per_game.h"
#include "engine/scene/prefab.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/tabs.h"
#include "events/leaderboard/score_row.h"
#include "services/player_accounts.h"

namespace plum {

namespace {

constexpr int kTopPlaces = 100;
constexpr int kRowsPerFrame = 10;
constexpr float kScrollDelay = 0.3f;
constexpr float kScrollSeconds = 0.6f;

PlayerAccounts& Accounts() {
    return Service<PlayerAccounts>();
}

bool IsOwn(const LeaderboardEntry& entry) {
    return entry.playerId == PlayerData::Current().mainId || entry.playerId == Accounts().PlayerId();
}

/// The entry of a player who has not won a level since the board was last cleared.
LeaderboardEntry UnrankedEntry() {
    const User& user = PlayerData::Current().userMainData;
    return {.playerId = Accounts().PlayerId(),
            .playerName = fmt::format("{}_{}#11", user.name.empty() ? Localize("you") : user.name, user.avId),
            .rank = PlayerScoreItemUI::kUnknownRank};
}

} // namespace

/// One leaderboard: the best hundred, then the player if not among them. It loads with callbacks, because
/// routines do not run while its tab is hidden.
class LeaderboardTabPage : public TabPage {
public:
    void OnInitialize() override;

private:
    void OnScores(const std::optional<std::vector<LeaderboardEntry>>& page);
    void ShowPlayerScore(const std::optional<LeaderboardEntry>& found);
    void PlaceRows();
    void ScrollToPlayerScore();

    std::string leaderboardId;
    Ref<PlayerScoreItemUI> itemPackTemplate;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> spinner;
    /// Shown when the board could not be fetched.
    Ref<SceneObject> unreachable;

    FIELDS(LeaderboardTabPage, leaderboardId, itemPackTemplate, scrollRect, spinner, unreachable);

    bool initialized = false;
    std::vector<LeaderboardEntry> entries;
    /// The rows placed so far.
    int leaderboardCount = 0;
    /// The place of the player's row.
    int playerRank = 0;
};

REGISTER_COMPONENT(LeaderboardTabPage);

void LeaderboardTabPage::OnInitialize() {
    if (!std::exchange(initialized, true)) {
        Accounts().GetScores(leaderboardId, 0, kTopPlaces,
                             WhileAlive(this, [this](const auto& page) { OnScores(page); }));
    }
}

void LeaderboardTabPage::OnScores(const std::optional<std::vector<LeaderboardEntry>>& page) {
    if (page) {
        entries = *page;
    } else {
        LogWarning("The leaderboard {} could not be fetched", leaderboardId);
        unreachable->SetActive(true);
    }
    Accounts().GetPlayerScore(leaderboardId,
                              WhileAlive(this, [this](const auto& found) { ShowPlayerScore(found); }));
}

void LeaderboardTabPage::ShowPlayerScore(const std::optional<LeaderboardEntry>& found) {
    const LeaderboardEntry own = found ? *found : UnrankedEntry();
    playerRank = own.rank;
    if (!found || own.rank >= kTopPlaces) {
        playerRank = static_cast<int>(entries.size());
        entries.push_back(own);
    }

    if (spinner) {
        spinner->SetActive(false);
    }
    PlaceRows();
}

void LeaderboardTabPage::PlaceRows() {
    const int end = std::min(leaderboardCount + kRowsPerFrame, static_cast<int>(entries.size()));
    for (; leaderboardCount < end; ++leaderboardCount) {
        const LeaderboardEntry& entry = entries[leaderboardCount];
        PlayerScoreItemUI* row = Clone(itemPackTemplate);
        row->Owner()->name = IsOwn(entry) ? "OwnRow" : "Row";
        row->Init(entry, IsOwn(entry));
    }
    ArrangeLayouts(scrollRect->Content());

    if (leaderboardCount < std::ssize(entries)) {
        DelayedCall(this, 0, [this] { PlaceRows(); });
    } else {
        ScrollToPlayerScore();
    }
}

void LeaderboardTabPage::ScrollToPlayerScore() {
    const float listHeight = scrollRect->Content()->RectSize().y;
    const float range = listHeight - scrollRect->Owner()->RectSize().y;
    if (leaderboardCount == 0 || range <= 0) {
        return;
    }

    const float rows = static_cast<float>(leaderboardCount);
    const float rank = static_cast<float>(playerRank);
    // Near the top of a long list, this scroll position alone would move the player's row out of view.
    const float share = 1 - (rank + 2) / rows;
    const float withRowAboveInView = 1 - (rank - 1) / rows * listHeight / range;
    scrollRect->TweenVerticalPosition(Clamp01(std::max(share, withRowAboveInView)), kScrollSeconds)
        .SetDelay(kScrollDelay);
}

} // namespace plum
