// The developer's program: the game with scripts, scenes, bots and benchmarks.

#include "app/compose.h"
#include "app/launch.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/game.h"
#include "engine/platform/window.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/bots/level_ratings.h"
#include "tools/driver/script.h"
#include "tools/staging/record_paths.h"

#include <CLI/CLI.hpp>

#include <random>

namespace plum {

namespace {

// Turns the command line into Arguments and does one of three things, tried in this order:
// benchmarks, level ratings, or the game itself. For the game, OptionsFrom picks the folder, size,
// seed and time, and Play runs it in a window or from a script. Both ways call Start, which begins
// normally or in a named scene with changed record values. The checks in DeclareOptions run while
// parsing, and later code relies on them when it unpacks values without testing.
constexpr auto kDeveloperFolderName = "Plumtarrow-dev";

// Filled by the parser; an option that is not given keeps its default. Run and Start choose what
// to do by whether levels and scene are empty.
struct Arguments {
    bool headless = false;
    bool bench = false;
    bool verbose = false;
    std::vector<std::string> benchLines;
    /// The number of games, then the levels.
    std::vector<int> levels;
    std::string script = "-";
    std::string size = "1080x1920";
    std::optional<uint64_t> seed;
    std::string clock;
    std::string dataFolder;
    std::string scene;
    std::vector<std::pair<std::string, std::string>> recordValues;
};

// Takes exactly two whole numbers from 1 to 8192: 1080x1920 gives (1080, 1920), while 0x1920, 1080
// and 1x2x3 give nothing.
std::optional<Vec2> ParseSize(std::string_view text) {
    constexpr int kLargestSide = 8192;

    const std::vector<std::string_view> sides = Split(text, 'x');
    const auto fits = [](std::string_view side) {
        // Text that is no number becomes 0 and fails the same range test.
        const int pixels = ParseInt(side).value_or(0);
        return pixels > 0 && pixels <= kLargestSide;
    };
    if (sides.size() != 2 || !std::ranges::all_of(sides, fits)) {
        return std::nullopt;
    }
    return Vec2(*ParseInt(sides[0]), *ParseInt(sides[1]));
}

// The parser keeps references to the members and writes to them later, during parsing, so
// arguments must stay alive and in place until then.
void DeclareOptions(CLI::App& app, Arguments& arguments) {
    CLI::Option* headless = app.add_flag("--headless", arguments.headless,
                                         "No window: a stepped clock, and commands from a script");
    // With needs, the parser refuses --script unless --headless is given too.
    app.add_option("--script", arguments.script, "The file of commands; - is standard input")
        ->type_name("FILE")
        ->needs(headless);
    // A check returns an empty text to accept a value and a message to refuse it. It uses the same
    // ParseSize as OptionsFrom, which can then unpack the result.
    app.add_option("--size", arguments.size, "The screen of a headless run, in pixels")
        ->type_name("WxH")
        ->check(
            [](const std::string& text) { return ParseSize(text) ? "" : "expected a size like 1080x1920"; });
    app.add_option("--seed", arguments.seed, "Makes chance repeatable")->type_name("N");
    app.add_option("--clock", arguments.clock, "The local time at which the game starts")
        ->type_name("2027-03-01T10:00:00")
        ->check(
            [](const std::string& text) { return ParseWallTime(text) ? "" : "expected a date and time"; });
    app.add_option("--data", arguments.dataFolder, "The game's data folder; the saved game lies next to it")
        ->type_name("FOLDER");

    CLI::Option* scene = app.add_option("--scene", arguments.scene, "Skips the start screen")
                             ->type_name("NAME")
                             ->check([](const std::string& name) {
                                 // A misspelled scene ends the program here, before a game is set
                                 // up or a data folder is touched.
                                 return resources::Exists("scenes/" + name) ? "" : "there is no such scene";
                             });
    // Without allow_extra_args(false) one --set would go on taking the words that follow. As it
    // is, each takes one pair, and several are applied in the order given.
    app.add_option("--set", arguments.recordValues, "Changes the player record first, as in --set level 20")
        ->type_name("NAME VALUE")
        ->allow_extra_args(false)
        ->needs(scene);
    app.add_flag("--verbose", arguments.verbose, "Prints the whole log, not only warnings and errors");
    CLI::Option* bench = app.add_flag("--bench", arguments.bench, "Runs the benchmarks and ends");
    app.add_option("--only", arguments.benchLines, "Only these lines, as in --only fill slowest_frame")
        ->type_name("LINE...")
        ->needs(bench);
    app.add_option("--levels", arguments.levels,
                   "Checks these levels, or all, lets a bot play them, and ends")
        ->type_name("GAMES [LEVEL...]");
}

/// Scripts and `--scene` change the saved game freely, so they never get the player's folder by default.
std::string DataFolderOf(const Arguments& arguments) {
    // A folder that is named explicitly wins, even for a script or a scene. Otherwise only a plain
    // windowed run gets the player's folder.
    const bool isPlayersGame = !arguments.headless && arguments.scene.empty();
    if (isPlayersGame || !arguments.dataFolder.empty()) {
        return DataFolder(arguments.dataFolder, kGameTitle);
    }

    std::string folder = DataFolder("", kDeveloperFolderName);
    // Goes to standard error, so that it does not mix with what a script prints to standard
    // output.
    fmt::print(stderr, "Using the developer's data folder {}\n", folder);
    return folder;
}

GameOptions OptionsFrom(const Arguments& arguments) {
    // Without --seed, a headless run uses 1 and so repeats itself, while a windowed run draws a
    // random seed.
    return {.dataFolder = DataFolderOf(arguments),
            .screenSize = *ParseSize(arguments.size),
            .seed = arguments.seed.value_or(arguments.headless ? 1 : std::random_device()()),
            .startTime = ParseWallTime(arguments.clock),
            .headless = arguments.headless};
}

void Start(Game& game, const Arguments& arguments) {
    if (arguments.scene.empty()) {
        ComposeGame(game);
        return;
    }

    ComposeGameInScene(game, arguments.scene, [&](PlayerData& player) {
        // Comes before the values of --set, so that one of them can still replace the reduction.
        // Setting the level computes it anew in SetRecordValue.
        TakeMovesOffLevel(player);
        for (const auto& [path, value] : arguments.recordValues) {
            SetRecordValue(player, path, value);
        }
    });
}

bool Play(Game& game, const Arguments& arguments) {
    if (!arguments.headless) {
        // The window runs Start itself through the callback; the headless branch has to call it
        // directly.
        return RunInWindow(game, kGameTitle, [&] { Start(game, arguments); });
    }

    // In a script the wall clock moves with the frames, however long they take.
    GameClock().SetLocalNow(GameClock().LocalNow());
    // The clock is set above so that the game already starts on the stepped time.
    Start(game, arguments);
    return RunScript(arguments.script) == EXIT_SUCCESS;
}

bool Run(const Arguments& arguments) {
    if (arguments.bench) {
        return RunBenchmarks(arguments.benchLines);
    }
    if (const std::vector<int>& numbers = arguments.levels; !numbers.empty()) {
        // The first number is the count of games and the rest are levels: --levels 50 3 7 passes
        // 50 and {3, 7}, and --levels 50 passes an empty list, which stands for all levels.
        return PrintLevelRatings(numbers.front(), {numbers.begin() + 1, numbers.end()});
    }

    return PlayAlone(OptionsFrom(arguments), [&](Game& game) { return Play(game, arguments); });
}

} // namespace

} // namespace plum

int main(int argc, char** argv) {
    CLI::App app("Plumtarrow: match three, and furnish a home.");
    plum::Arguments arguments;
    plum::DeclareOptions(app, arguments);
    // On --help or a wrong argument this macro prints a text and returns from main, so nothing
    // below it runs.
    CLI11_PARSE(app, argc, argv);

    return plum::RunProgram(arguments.verbose, [&] { return plum::Run(arguments); });
}
