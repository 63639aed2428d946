#pragma once

#include "engine/data/json.h"
#include "services/callback.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

struct LeaderboardEntry {
    std::string playerId;
    /// The display name, then "#" and a suffix that the service adds.
    std::string playerName;
    /// The first place is 0.
    int rank = 0;
    double score = 0;
};

/// The player's anonymous account with its cloud save, cloud code and leaderboards. Everything but the first
/// two calls fails while nobody is signed in. Threads are as callback.h says.
class PlayerAccounts {
public:
    /// Whether the request has succeeded.
    using Done = Callback<bool>;
    /// Empty when the request has failed.
    template <class T>
    using Reply = Callback<std::optional<T>>;

    virtual ~PlayerAccounts() = default;

    virtual void Initialize(const std::string& environment, Done done) = 0;
    virtual void SignInAnonymously(Done done) = 0;
    virtual bool IsSignedIn() const = 0;
    /// Empty while nobody is signed in.
    virtual std::string PlayerId() const = 0;
    virtual void SetDisplayName(const std::string& name, Done done) = 0;

    virtual void SaveData(const Json::Map& values, Done done) = 0;
    virtual void CallScript(const std::string& script, const Json::Map& arguments,
                            Reply<std::string> reply) = 0;

    /// The leaderboard keeps the player's best score.
    virtual void AddScore(const std::string& board, double score, Done done) = 0;
    virtual void GetScores(const std::string& board, int offset, int limit,
                           Reply<std::vector<LeaderboardEntry>> reply) = 0;
    /// Fails also when the player has no score on that board.
    virtual void GetPlayerScore(const std::string& board, Reply<LeaderboardEntry> reply) = 0;
};

} // namespace plum
