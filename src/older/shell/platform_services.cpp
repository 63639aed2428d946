/*
 * Supplies local answers for the platform's sign-in, scores and movies when no other service is
 * found. The two accessors at the end look for a provided service first and otherwise provide the
 * local one. The local game service notes a request at once but gives its result later, through
 * the caller's callback. The signed-in player is the state that links the calls: a sign-in sets
 * it, and the reports depend on it.
 */
#include "older/shell/platform_services.h"

#include "engine/base/per_game.h"
#include "services/local/stand_in.h"

namespace plum {

namespace {

class LocalGameServices : public GameServices, StandIn {
public:
    LocalGameServices() : StandIn("gameServices") {}

    std::optional<LocalPlayer> SignedInPlayer() const override { return player; }

    void SignIn(std::function<void(bool, const std::string&)> done) override {
        Note("signIn");
        AnswerLater([this, done] {
            // The player is stored before `done` runs, so a callback that asks `SignedInPlayer`
            // already sees the new player. A failed sign-in leaves an earlier player in place.
            if (Succeeds()) {
                player = LocalPlayer{.id = "local", .userName = "Gardener", .image = Sprite("avatars/avt")};
            }
            done(Succeeds(), Succeeds() ? "" : "the service did not let the player in");
        });
    }

    void ReportProgress(const std::string& achievement, double progress, Done done) override {
        Report("progress", Json::Map{{achievement, progress}}, std::move(done));
    }

    void ReportScore(const std::string& leaderboard, int64_t score, Done done) override {
        Report("score", Json::Map{{leaderboard, score}}, std::move(done));
    }

    void ShowAchievements() override { Note("showAchievements"); }

    void ShowLeaderboards() override { Note("showLeaderboards"); }

private:
    // Whether a player is signed in is read when the answer is given, not when the report is made.
    // `done` must hold a function, since calling an empty `std::function` throws.
    void Report(std::string what, Json details, Done done) {
        Note(std::move(what), std::move(details));
        AnswerLater([this, done] { done(player && Succeeds()); });
    }

    std::optional<LocalPlayer> player;
};

class LocalMoviePlayer : public MoviePlayer, StandIn {
public:
    LocalMoviePlayer() : StandIn("movies", Reach::OnDevice) {}

    void PlayFullScreen(const std::string& file, Color background, bool showControls) override {
        Note("play",
             Json::Map{{"file", file}, {"background", background.ToHex()}, {"controls", showControls}});
    }
};

template <class Interface, class Local>
Interface& ProvidedOrLocal() {
    Interface* provided = FindService<Interface>();
    return provided ? *provided : Provide<Interface>(std::make_shared<Local>());
}

} // namespace

GameServices& TheGameServices() {
    return ProvidedOrLocal<GameServices, LocalGameServices>();
}

MoviePlayer& TheMoviePlayer() {
    return ProvidedOrLocal<MoviePlayer, LocalMoviePlayer>();
}

} // namespace plum
