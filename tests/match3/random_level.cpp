#include "match3/random_level.h"

#include "engine/base/random.h"
#include "match3/stage/stage_record.h"

#include <fmt/format.h>

#include <bitset>
#include <vector>

namespace plum {

namespace {

using Words = std::vector<std::string_view>;

class LevelDice {
public:
    explicit LevelDice(uint64_t seed) : random(seed) {}

    std::string Roll() {
        Line("moves {}", random.Range(8, 20));
        Line("colors r y g b {}", Pick({"", "p", "p", "p o"}));
        Line("goal {}",
             Pick({"red 25", "blue 60", "wafer", "bear 3", "food1 2", "jam", "icecream", "bomb 3"}));
        Line("goal green {}", random.Range(5, 50));
        RollLargeThings();
        RollCells();
        RollGates();
        RollFalls();
        return text;
    }

private:
    template <class... Args>
    void Line(fmt::format_string<Args...> format, Args&&... args) {
        text += fmt::format(format, std::forward<Args>(args)...) + '\n';
    }

    std::string_view Pick(const Words& words) { return random.Pick(words); }

    /// The top left cell of a free area, which is then taken.
    std::optional<Point> Claim(int width, int height) {
        const int x = random.Range(0, MatchDefine::MaxX - width + 1);
        const int y = random.Range(0, MatchDefine::MaxY - height + 1);
        std::bitset<kCellCount> area;
        for (int part = 0; part < width * height; ++part) {
            area.set(Point{x + part % width, y + part / width}.Index());
        }
        if ((area & taken).any()) {
            return std::nullopt;
        }
        taken |= area;
        return Point{x, y};
    }

    std::optional<Point> Maybe(float chance, int width, int height) {
        return random.Chance(chance) ? Claim(width, height) : std::nullopt;
    }

    void RollLargeThings() {
        if (const auto at = Maybe(0.3f, 5, 2)) {
            Line("belt {0},{1} > {2},{1} > {2},{3}", at->x, at->y, at->x + 4, at->y + 1);
        }
        if (const auto at = Maybe(0.2f, 3, 3)) {
            Line("belt {0},{1} > {2},{1} > {2},{3} > {0},{3} > {0},{1}", at->x, at->y, at->x + 2, at->y + 2);
        }
        for (const std::string_view name : {"cake", "jeweltree"}) {
            if (const auto at = Maybe(0.3f, 2, 2)) {
                Line("{} {}-{},{}-{}", name, at->x, at->x + 1, at->y, at->y + 1);
            }
        }
        if (const auto at = Maybe(0.3f, 3, 3)) {
            Line("stele {},{} {}", at->x, at->y, Pick({"2x1", "1x2", "2x2", "3x2", "2x3"}));
        }
        for (int warps = 0; warps < 2; ++warps) {
            const auto entry = Maybe(0.3f, 1, 1);
            if (const auto exit = entry ? Claim(1, 1) : std::nullopt) {
                Line("warp {},{} > {},{}", entry->x, entry->y, exit->x, exit->y);
            }
        }
    }

    /// A few kinds, several of each, so that they meet.
    void RollCells() {
        const Words tokens{"..", "..", "##", "__", "*-", "*|", "*x", "*b", "*f", "@@", "GH", "++",
                           "!!", "()", "SP", "*t", "*?", "*c", "*k", "*j", "*m", "F1", "F4", "B1",
                           "B4", "I2", "IC", "T1", "T3", "C*", "O*", "vv", "ff", "ss", "tt", "kk",
                           "fs", "ft", "st", "kf", "kt", "*-", "*b", "*f", "@@"};
        const Words tiles{"wafer {} 2",  "jam {}",   "magic {}", "ice {} 2",     "lolly {} 1",
                          "bottle {} 2", "cover {}", "exit {}",  "bear-start {}"};

        for (int kinds = random.Range(3, 12); kinds > 0; --kinds) {
            const bool isToken = random.Chance(0.7f);
            const std::string line =
                isToken ? fmt::format("put {} {{}}", Pick(tokens)) : std::string(Pick(tiles));
            for (int count = random.Range(1, 6); count > 0; --count) {
                if (const auto at = Claim(1, 1)) {
                    text += fmt::format(fmt::runtime(line), fmt::format("{},{}", at->x, at->y)) + '\n';
                }
            }
        }
    }

    void RollGates() {
        for (const std::string_view kind :
             {"spiral", "donut", "timebomb", "mystery", "chameleon", "key", "food", "bear"}) {
            if (random.Chance(0.25f)) {
                Line("gate {} max {} every {}", kind, random.Range(1, 5), random.Range(0, 3));
            }
        }
        Line("fuse {}", random.Range(4, 20));
        Line("spread {}", random.Range(1, 4));
        Line("mysteries last_test\ntree-gifts last_test\njewels *- *f *b @@\nexit *,8");
    }

    void RollFalls() {
        const Words ways{"down", "up", "left", "right"};
        if (random.Chance(0.2f)) {
            Line("fall *,* {}", Pick(ways));
        }
        for (int areas = random.Chance(0.3f) ? random.Range(1, 5) : 0; areas > 0; --areas) {
            const int first = random.Range(0, MatchDefine::MaxX);
            const int last = random.Range(0, MatchDefine::MaxX);
            const int row = random.Range(0, MatchDefine::MaxY);
            const std::string_view way = Pick(ways);
            const bool forks = random.Chance(0.3f) && way != "down" && text.find("warp") == std::string::npos;
            Line("fall {}-{},{} {} {}", first, last, row, way, forks ? "down" : "");
        }
    }

    Random random;
    std::bitset<kCellCount> taken;
    std::string text;
};

} // namespace

std::string RandomLevel(uint64_t seed) {
    return LevelDice(seed).Roll();
}

} // namespace plum
