#pragma once

// What only the older shell asks of the platform. Unless something else was provided, a stand-in answers and
// writes to the journal.

#include "engine/base/math.h"
#include "engine/graphics/sprite.h"

#include <functional>
#include <optional>
#include <string>

namespace plum {

struct LocalPlayer {
    std::string id;
    std::string userName;
    Sprite image;
};

/// The platform's sign-in, achievements and leaderboards. Its stand-in is called "gameServices".
class GameServices {
public:
    using Done = std::function<void(bool succeeded)>;

    virtual ~GameServices() = default;

    /// Nothing while nobody is signed in.
    virtual std::optional<LocalPlayer> SignedInPlayer() const = 0;
    virtual void SignIn(std::function<void(bool succeeded, const std::string& error)> done) = 0;

    virtual void ReportProgress(const std::string& achievement, double progress, Done done) = 0;
    virtual void ReportScore(const std::string& leaderboard, int64_t score, Done done) = 0;
    virtual void ShowAchievements() = 0;
    virtual void ShowLeaderboards() = 0;
};

/// Its stand-in is called "movies".
class MoviePlayer {
public:
    virtual ~MoviePlayer() = default;

    virtual void PlayFullScreen(const std::string& file, Color background, bool showControls) = 0;
};

GameServices& TheGameServices();
MoviePlayer& TheMoviePlayer();

} // namespace plum
