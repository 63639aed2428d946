#include "services/local/local_accounts.h"

#include "engine/base/files.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>
#include <random>

namespace plum {

namespace {

constexpr auto kAccountFile = "account.json";
constexpr auto kNameSuffix = "#1000";

std::string NewPlayerId() {
    std::random_device chance;
    return fmt::format("local{:08x}{:08x}", chance(), chance());
}

} // namespace

void LocalAccounts::Initialize(const std::string& environment, Done done) {
    Note("initialize", environment);
    AnswerLater([this, done] { done(Succeeds()); });
}

void LocalAccounts::SignInAnonymously(Done done) {
    Note("signIn");
    AnswerLater([this, done] {
        if (Succeeds() && !signedIn) {
            account =
                ParseRecord<Account>(files::Read(FilePath(kAccountFile)).value_or("")).value_or(Account());
            if (account.playerId.empty()) {
                account.playerId = NewPlayerId();
                Store();
            }
            signedIn = true;
        }
        done(Accepts());
    });
}

void LocalAccounts::SetDisplayName(const std::string& displayName, Done done) {
    Note("displayName", displayName);
    Change([this, displayName] { account.displayName = displayName; }, std::move(done));
}

void LocalAccounts::SaveData(const Json::Map& values, Done done) {
    Note("saveData", values);
    const auto save = [this, values] {
        for (const auto& [key, value] : values) {
            account.savedData.Set(key, value);
        }
    };
    Change(save, std::move(done));
}

void LocalAccounts::CallScript(const std::string& script, const Json::Map& arguments,
                               Reply<std::string> reply) {
    Note(script, arguments);
    AnswerLater([this, script, given = Json(arguments), reply] {
        if (!Accepts() || script != "GetDataLevel") {
            reply(std::nullopt);
        } else if (const Json& forced = Option("scriptAnswer"); forced.IsText()) {
            reply(forced.AsText());
        } else {
            const int first = static_cast<int>(given["level_client"].AsInteger());
            const int last = static_cast<int>(std::min<int64_t>(given["level_limit"].AsInteger(), INT_MAX));
            reply(Json(Json::Map{{"dataLevel", Rivals::LevelTimes(first, last, movesOfLevel)}}).Dump());
        }
    });
}

void LocalAccounts::AddScore(const std::string& board, double score, Done done) {
    Note("addScore", Json::Map{{board, score}});
    const auto add = [this, board, score] {
        const int round = Rivals::CurrentRound(board);
        Score& kept = account.scores[board];
        kept = {.best = kept.round == round ? std::max(kept.best, score) : score, .round = round};
    };
    Change(add, std::move(done));
}

void LocalAccounts::GetScores(const std::string& board, int offset, int limit,
                              Reply<std::vector<LeaderboardEntry>> reply) {
    AnswerLater([this, board, offset, limit, reply] {
        if (!Accepts()) {
            reply(std::nullopt);
            return;
        }

        std::vector<LeaderboardEntry> page = Standings(board);
        std::erase_if(page,
                      [&](const auto& entry) { return entry.rank < offset || entry.rank >= offset + limit; });
        reply(std::move(page));
    });
}

void LocalAccounts::GetPlayerScore(const std::string& board, Reply<LeaderboardEntry> reply) {
    AnswerLater([this, board, reply] {
        const std::vector<LeaderboardEntry> standings = Standings(board);
        const auto own = std::ranges::find(standings, account.playerId, &LeaderboardEntry::playerId);
        reply(Accepts() && own != standings.end() ? std::optional(*own) : std::nullopt);
    });
}

void LocalAccounts::Change(std::function<void()> change, Done done) {
    AnswerLater([this, change, done] {
        if (!Accepts()) {
            done(false);
            return;
        }

        // No frame may wait for the disk, so the answer comes a moment later.
        change();
        Store();
        AnswerSoon([this, done] { done(files::FinishWriting(FilePath(kAccountFile))); });
    });
}

void LocalAccounts::Store() const {
    files::ReplaceLater(FilePath(kAccountFile), ToJson(account).Dump(2));
}

std::vector<LeaderboardEntry> LocalAccounts::Standings(const std::string& board) const {
    std::vector<LeaderboardEntry> entries = Rivals::On(board);

    const auto own = account.scores.find(board);
    if (own != account.scores.end() && own->second.round == Rivals::CurrentRound(board)) {
        entries.push_back({.playerId = account.playerId,
                           .playerName = account.displayName + kNameSuffix,
                           .score = own->second.best});
    }

    std::ranges::stable_sort(entries, std::greater(), &LeaderboardEntry::score);
    int rank = 0;
    for (LeaderboardEntry& entry : entries) {
        entry.rank = rank++;
    }
    return entries;
}

} // namespace plum
