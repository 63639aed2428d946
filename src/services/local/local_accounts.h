#pragma once

#include "services/local/rivals.h"
#include "services/local/stand_in.h"
#include "services/player_accounts.h"

namespace plum {

/// One account, kept in `account.json` in the data folder, among the invented rivals of `data/rivals`.
class LocalAccounts : public PlayerAccounts, public StandIn {
public:
    explicit LocalAccounts(Rivals::MovesOfLevel moves)
        : StandIn("accounts"), movesOfLevel(std::move(moves)) {}

    void Initialize(const std::string& environment, Done done) override;
    void SignInAnonymously(Done done) override;

    bool IsSignedIn() const override { return signedIn; }

    std::string PlayerId() const override { return signedIn ? account.playerId : ""; }

    void SetDisplayName(const std::string& displayName, Done done) override;
    void SaveData(const Json::Map& values, Done done) override;
    /// Supports only the script "GetDataLevel". The option "scriptAnswer" replaces every answer.
    void CallScript(const std::string& script, const Json::Map& arguments, Reply<std::string> reply) override;
    void AddScore(const std::string& board, double score, Done done) override;
    void GetScores(const std::string& board, int offset, int limit,
                   Reply<std::vector<LeaderboardEntry>> reply) override;
    void GetPlayerScore(const std::string& board, Reply<LeaderboardEntry> reply) override;

private:
    struct Score {
        double best = 0;
        /// The leaderboard's round in which the score was set.
        int round = 0;

        FIELDS(Score, best, round);
    };

    struct Account {
        std::string playerId;
        std::string displayName = "Player";
        Json savedData = Json::Map();
        std::map<std::string, Score> scores;

        FIELDS(Account, playerId, displayName, savedData, scores);
    };

    bool Accepts() const { return signedIn && Succeeds(); }

    /// Makes the change when the answer is due, and keeps it on disk.
    void Change(std::function<void()> change, Done done);
    void Store() const;
    /// The rivals, and the player if they have a score, in rank order.
    std::vector<LeaderboardEntry> Standings(const std::string& board) const;

    Rivals::MovesOfLevel movesOfLevel;
    Account account;
    bool signedIn = false;
};

} // namespace plum
