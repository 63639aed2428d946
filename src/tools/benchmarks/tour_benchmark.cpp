// Benchmarks of every screen of the live game. They follow the tours of tests/screens, which pass them all.

#include "app/compose.h"
#include "engine/base/files.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/game.h"
#include "services/local/stand_in.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/benchmarks/frame_meter.h"
#include "tools/driver/script.h"
#include "tools/driver/source_folder.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace plum {

namespace {

/// Not for players.
constexpr std::array kOtherTours{"editor", "map_level", "older"};
/// A tall phone, for which cutouts and masks need the largest textures.
constexpr Vec2 kPhone{1080, 2400};

struct ScreenCost {
    std::string name;
    /// The area of all triangles, in screens.
    double fill = 0;
    /// The highest since the screen before this one.
    double textureMegabytes = 0;
};

std::string TourFolder() {
    return SourceFolder() + "tests/screens/tours/";
}

class TourWalker {
public:
    std::vector<ScreenCost> Walk(const std::string& tour) {
        constexpr int kFramesBetweenLooks = 6;

        StandInSettings::Instance().Apply(
            Json::Parse(files::Read(TourFolder() + "services.json").value()).value(), "services.json");
        ComposeGame(*game);
        int frame = 0;
        game->frameBegan.Add(&watcher, [&] {
            if (++frame % kFramesBetweenLooks == 0) {
                Look();
            }
        });

        RunScriptLine("until Play 30");
        const std::string script = files::Read(TourFolder() + tour).value();
        for (const std::string_view line : Split(script, '\n')) {
            if (line.starts_with("shot ")) {
                screen.name = line.substr(line.find(' ') + 1);
                screen.fill = Look();
                screens.push_back(std::exchange(screen, {}));
            } else {
                RunScriptLine(line);
            }
        }
        return std::move(screens);
    }

private:
    double Look() {
        const FrameCost cost = meter.Measure([] {});
        screen.textureMegabytes = std::max(screen.textureMegabytes, cost.textureMegabytes);
        return cost.fill;
    }

    ScratchGame game{{.screenSize = kPhone, .seed = 3, .startTime = ParseWallTime("2027-03-05T10:00:00")}};
    FrameMeter meter;
    Object watcher;
    ScreenCost screen;
    std::vector<ScreenCost> screens;
};

const std::vector<ScreenCost>& CostOfScreens() {
    static const std::vector<ScreenCost> costs = [] {
        std::vector<ScreenCost> all;
        for (const std::string& file : files::List(TourFolder())) {
            const std::string name = file.substr(0, file.find('.'));
            if (file.ends_with(".txt") && !Contains(kOtherTours, name)) {
                std::ranges::move(TourWalker().Walk(file), std::back_inserter(all));
            }
        }
        return all;
    }();
    return costs;
}

/// The screens of a kind, and the most that they may fill.
struct FillLimit {
    const char* kind;
    double most;
    std::vector<std::string> screens;
};

const FillLimit kFillLimits[] = {
    {"level", 2, {"board"}},
    {"home", 2.8, {"room_1", "room_2", "room_3"}},
    {"lesson", 3, {"swap_page", "goal_page", "booster_page"}},
    {"prize", 3, {"wheel", "reward", "room_reward", "welcome_back", "quest_won", "race_won", "win"}},
};

} // namespace

/// Of each kind of screen, and of all others, the one that fills most.
BENCHMARK(fill) {
    constexpr double kMostOfAny = 4.2;

    std::vector<ScreenCost> others = CostOfScreens();
    std::string text;
    bool isMet = true;
    const auto check = [&](const std::string& kind, double most, const auto& screens) {
        const ScreenCost& worst = *std::ranges::max_element(screens, {}, &ScreenCost::fill);
        text += fmt::format("{} {:.2f}, ", kind.empty() ? worst.name : kind, worst.fill);
        isMet &= worst.fill <= most;
    };

    for (const FillLimit& limit : kFillLimits) {
        const auto isOther = [&](const ScreenCost& screen) { return !Contains(limit.screens, screen.name); };
        const auto ofThisKind = std::ranges::stable_partition(others, isOther);
        if (std::ranges::size(ofThisKind) != limit.screens.size()) {
            throw std::runtime_error(fmt::format("a tour has lost a screen of the kind \"{}\"", limit.kind));
        }
        check(limit.kind, limit.most, ofThisKind);
        others.erase(ofThisKind.begin(), ofThisKind.end());
    }
    check("", kMostOfAny, others);
    return {text + "in screens", isMet};
}

BENCHMARK(textures) {
    constexpr double kMostMegabytes = 175;

    const ScreenCost& heaviest = std::ranges::max(CostOfScreens(), {}, &ScreenCost::textureMegabytes);
    return {fmt::format("{:.0f} MB before {}", heaviest.textureMegabytes, heaviest.name),
            heaviest.textureMegabytes <= kMostMegabytes};
}

} // namespace plum
