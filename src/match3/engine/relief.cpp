#include "match3/engine/relief.h"

#include <algorithm>
#include <optional>

namespace plum {

namespace {

constexpr size_t kFewestColorsToThin = 5;

/// Indexed by the number of fails. The last row is also used for all higher numbers.
constexpr std::array<Relief, 12> kReliefs{{
    {},
    {},
    {},
    {3, 0, 0},
    {3, 0, 7},
    {3, 0, 5},
    {3, 0, 3},
    {3, 1, 0},
    {5, 1, 7},
    {5, 1, 5},
    {5, 1, 3},
    {5, 2, 0},
}};

/// Removes and returns the highest colour that is not a goal.
std::optional<ColorType> TakeSpareColor(std::vector<ColorType>& colors, const Stage& stage) {
    const auto spare = std::find_if(colors.rbegin(), colors.rend(), [&stage](ColorType color) {
        return !stage.isOrderNMission || !stage.HasGoal(GoalOfColor(color));
    });
    if (colors.size() < kFewestColorsToThin || spare == colors.rend()) {
        return std::nullopt;
    }

    const ColorType color = *spare;
    std::erase(colors, color);
    return color;
}

} // namespace

Relief ReliefAfter(int fails) {
    return kReliefs[std::clamp(fails, 0, static_cast<int>(kReliefs.size()) - 1)];
}

int ThinOutColors(std::vector<ColorType>& colors, const Relief& relief, const Stage& stage) {
    for (int removed = 0; removed < relief.removedColors; ++removed) {
        TakeSpareColor(colors, stage);
    }

    const std::optional<ColorType> rare =
        relief.rareChance > 0 ? TakeSpareColor(colors, stage) : std::nullopt;
    if (!rare) {
        return 0;
    }
    colors.push_back(*rare);
    return relief.rareChance;
}

} // namespace plum
