#include "map3/random_map_level.h"

#include "engine/base/random.h"

#include <fmt/format.h>

namespace plum {

namespace {

class RandomMapMaker {
public:
    explicit RandomMapMaker(int seed) : random(seed) {}

    MapLevelText Make() {
        ChooseMode();
        AddMechanic();
        if (random.Chance(0.25f)) {
            AddYarn();
        }
        AddPieces();
        AddWays();
        AddModeLayers();

        for (int y = kGridSize - 1; y >= 0; --y) {
            for (int x = 0; x < kGridSize; ++x) {
                level.rows += items(x, y) + (items(x, y) == "0" ? "" : layers(x, y)) + " ";
            }
            level.rows += "\n";
        }
        return level;
    }

private:
    template <size_t Count>
    std::string OneOf(const char* const (&texts)[Count]) {
        return random.Pick(texts);
    }

    void ChooseMode() {
        struct Mode {
            GoalTarget target;
            const char* goal;
        };

        static constexpr Mode kModes[] = {
            {GoalTarget::Score, "B:6"},           {GoalTarget::Score, "RB:1"},
            {GoalTarget::BringDown, "N0D:2"},     {GoalTarget::Candlewyn, "O5:1"},
            {GoalTarget::Jelly, "J:30"},          {GoalTarget::Digging, "O8:1"},
            {GoalTarget::CollectCracker, "N0O:2"}};
        const Mode& mode = random.Pick(kModes);
        level.mode = mode.target;
        level.goals =
            fmt::format("{},{}", mode.goal, OneOf({"N1:20", "N3:40", "N5:90", "O4:2", "O1:3", "O13:2"}));
        level.colors =
            OneOf({"20,0,20,20,20,0", "20,0,20,20,20,20", "20,0,20,20,20,20", "20,20,20,20,20,20"});
        level.moves = random.Range(8, 20);
    }

    /// Rails and groups take their cells before anything else is placed.
    void AddMechanic() {
        switch (random.Range(0, 8)) {
        case 0: AddRailRing(random.Range(0, 5), random.Range(0, 5), random.Range(2, 5)); break;
        case 1: AddRailRow(random.Range(0, kGridSize)); break;
        case 2:
            level.rotating = OneOf({"25:3C 76:2R", "44:3R", "12:2C 63:3C"});
            allowsWalls = false;
            break;
        case 3:
            level.moving = "1151:32";
            allowsWalls = false;
            for (int x = 0; x < kGridSize; ++x) {
                items(x, 0) = items(x, 1) = x >= 1 && x <= 3 ? "" : "0";
            }
            break;
        default: break;
        }
    }

    void AddRailRing(int left, int bottom, int size) {
        BoardPosition at(left, bottom);
        for (const Side side : {Side::Right, Side::Top, Side::Left, Side::Bottom}) {
            for (int step = 1; step < size; ++step, at = at.Step(side)) {
                layers[at] += fmt::format(":RAIL{}{}", at.Step(side).x, at.Step(side).y);
                isRail[at] = true;
            }
        }
    }

    void AddRailRow(int y) {
        for (int x = 0; x < kGridSize; ++x) {
            const bool isEnd = x == 0 || x == kGridSize - 1;
            layers(x, y) += fmt::format(":RAIL{}{}{}", (x + 1) % kGridSize, y, isEnd ? "01" : "");
            isRail(x, y) = true;
        }
    }

    void AddYarn() {
        const int y = random.Range(2, 7);
        const int left = random.Range(0, 4);
        const int right = left + random.Range(2, 6);
        for (int x = left; x <= right; ++x) {
            if (isRail(x, y)) {
                return;
            }
        }
        for (int x = left; x <= right; ++x) {
            items(x, y) = x == left || x == right ? fmt::format("E:YARN.{}", random.Range(1, 4)) : "E:YARN";
        }
    }

    std::string RandomBlock(bool onRail) {
        const int color = random.Range(1, 7);
        const int hits = random.Range(1, 4);
        switch (random.Range(0, onRail ? 9 : 11)) {
        case 0: return fmt::format("O2.{}", hits);
        case 1: return fmt::format("O3.{}", color);
        case 2: return OneOf({"O4", "O7"});
        case 3: return fmt::format("E:O6.{}.1", hits - 1);
        case 4: return fmt::format("O8.H{}{}", hits, OneOf({"", ".C1", ".B1", ".B3", ".T1"}));
        case 5: return fmt::format("O11.{}.H{}", color, hits);
        case 6: return fmt::format("O13.{}:{}", color, std::min(++chocolates, 9));
        case 7: return OneOf({"O12", "O8.H1.B2", "O2.1"});
        case 8:
            if (level.mode == GoalTarget::Candlewyn) {
                return "O5";
            }
            return level.mode == GoalTarget::CollectCracker ? "O10" : "O2.2";
        case 9: return "O9";
        default: return fmt::format("{}:O1", OneOf({"R", "R", "N1H", "N3B", "N0W"}));
        }
    }

    void AddPieces() {
        const float holes = random.Range(0.0f, 0.1f);
        const float blocks = random.Range(0.0f, 0.2f);
        const float specials = random.Range(0.0f, 0.2f);
        const float rock = level.mode == GoalTarget::Jelly ? 0 : random.Range(0.0f, 0.4f);

        for (const BoardPosition at : kGridPositions) {
            if (!items[at].empty()) {
                continue;
            }
            if (!isRail[at] && level.moving.empty() && level.rotating.empty() && random.Chance(holes)) {
                items[at] = "0";
            } else if (random.Chance(blocks)) {
                items[at] = RandomBlock(isRail[at]);
            } else if (random.Chance(specials)) {
                items[at] = OneOf({"N1H", "N3V", "N4B", "N5B", "N0W", "N0R"});
            } else {
                items[at] = "R";
            }
            if (!isRail[at] && random.Chance(rock)) {
                layers[at] += OneOf({":B1", ":B2"});
            }
        }
    }

    /// Chips fall one way, and in some locked cells to one side of it, so that they can never run in a
    /// circle.
    void AddWays() {
        struct Way {
            const char* main;
            const char* sideways;
            Side source;
        };

        static constexpr Way kWays[] = {{"", ":DRL", Side::Top},     {"", ":DLL", Side::Top},
                                        {"", ":DLL", Side::Top},     {":DU", ":DRL", Side::Bottom},
                                        {":DR", ":DDL", Side::Left}, {":DL", ":DUL", Side::Right}};
        const Way& way = kWays[level.rotating.empty() ? random.Range(0, 6) : 0];
        const float turns = level.rotating.empty() && random.Chance(0.3f) ? 0.1f : 0;
        const float walls = allowsWalls && random.Chance(0.3f) ? 0.06f : 0;

        for (const BoardPosition at : kGridPositions) {
            layers[at] += random.Chance(turns) ? way.sideways : way.main;
            const std::string before = items.Get(at.Step(way.source));
            if ((before.empty() || before == "0") && random.Chance(0.9f)) {
                layers[at] += ":G:BDS";
            }
            if (items.Get(at.Step(Utils::MirrorSide(way.source))).empty() &&
                level.mode == GoalTarget::BringDown) {
                layers[at] += ":BDE";
            }
            if (random.Chance(walls)) {
                layers[at] += OneOf({":WH", ":WV", ":TN2", ":SAFE"});
            }
        }
    }

    void AddModeLayers() {
        switch (level.mode) {
        case GoalTarget::Candlewyn: level.road = "48:40"; break;
        case GoalTarget::Jelly: layers(random.Range(0, kGridSize), random.Range(2, kGridSize)) += ":J"; break;
        case GoalTarget::CollectCracker:
            for (int x = 0; x < kGridSize; ++x) {
                layers(x, 2) += ":MK";
                layers(x, 3) += ":BDE";
            }
            break;
        default:
            if (items(3, 5) != "0") {
                layers(3, 5) += OneOf({":RB12", ":RB21", ":RB24"});
            }
            break;
        }
    }

    Random random;
    MapLevelText level;
    CellGrid<std::string> items;
    CellGrid<std::string> layers;
    CellGrid<bool> isRail;
    bool allowsWalls = true;
    int chocolates = 0;
};

} // namespace

MapLevelText RandomMapLevel(int seed) {
    return RandomMapMaker(seed).Make();
}

} // namespace plum
