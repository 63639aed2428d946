#include "match3/stage/notation/level_rules.h"

#include "engine/base/text.h"
#include "match3/stage/notation/vocabulary.h"

#include <algorithm>

namespace plum {

namespace {

/// A member of `Enum` by its name in any case, without `prefix`.
template <class Enum>
Enum TakeMember(LevelWords& words, std::string_view prefix, std::string_view what) {
    const std::string_view word = words.Take(what);
    for (const Enum value : EnumValues<Enum>()) {
        if (ToLower(EnumName(value)) == fmt::format("{}{}", prefix, word)) {
            return value;
        }
    }
    FailLevelText("\"{}\" is not {}", word, what);
}

void ReadMoves(LevelWords& words, Stage& stage) {
    stage.limit_Move = words.TakeNumber();
}

void ReadColors(LevelWords& words, Stage& stage) {
    stage.appearColor.fill(false);
    do {
        const std::string_view word = words.Take("a colour");
        const ColorType color = ParseColorLetter(word.front()).value_or(ColorType::None);
        if (!IsRealColor(color) || (word.size() > 1 && word != GoalName(GoalOfColor(color)))) {
            FailLevelText("\"{}\" is no colour", word);
        }
        stage.appearColor[static_cast<size_t>(color) - 1] = true;
    } while (!words.AtEnd());
}

void ReadGoal(LevelWords& words, Stage& stage) {
    const std::string_view name = words.Take("a goal");
    const std::optional<MissionKind> kind = ParseGoalName(name);
    if (!kind) {
        FailLevelText("\"{}\" is no goal", name);
    }

    const MissionType family = FamilyOf(*kind);
    if (stage.missionInfo.empty()) {
        stage.missionType = family;
    }
    stage.missionInfo.push_back({family, *kind, words.AtEnd() ? 0 : words.TakeNumber()});
    stage.SetCountsFamily(family, true);
    stage.isScoreMission |= family == MissionType::Score;
}

void ReadSpawn(LevelWords& words, Stage& stage) {
    const bool byRow = words.Skip("rows");
    words.Skip("columns");
    (byRow ? stage.defaultSpawnLineY : stage.defaultSpawnLine) = words.TakeLines();
}

SpawnGateFields TakeGate(LevelWords& words) {
    if (words.Skip("food")) {
        return {kAnyFood,
                nullptr,
                &Stage::food_MaxExist,
                &Stage::food_Interval,
                &Stage::food_SpawnCnt,
                &Stage::foodSpawnLine};
    }
    if (words.Skip("bear")) {
        return {ItemType::JellyBear, nullptr, &Stage::Bear_MaxExist, &Stage::Bear_Interval};
    }

    const std::string_view name = words.Peek();
    const SpawnGateFields* gate = FindSpawnGate(TakeMember<ItemType>(words, "", "a kind of piece"));
    if (!gate) {
        FailLevelText("\"{}\" has no gate", name);
    }
    return *gate;
}

void ReadGate(LevelWords& words, Stage& stage) {
    const SpawnGateFields gate = TakeGate(words);
    const std::pair<std::string_view, int Stage::*> numbers[] = {
        {"min", gate.minExist}, {"max", gate.maxExist}, {"every", gate.interval}, {"count", gate.spawnCnt}};

    for (const auto& [name, field] : numbers) {
        if (field) {
            stage.*field = name == "min" ? 0 : 1;
        }
    }
    if (gate.columns) {
        stage.*gate.columns = kEveryLine;
    }

    while (!words.AtEnd()) {
        const std::string_view name = words.Take("a setting");
        const auto number = std::ranges::find(numbers, name, [](const auto& entry) { return entry.first; });
        if (name == "columns" && gate.columns) {
            stage.*gate.columns = words.TakeLines();
        } else if (number != std::end(numbers) && number->second) {
            stage.*number->second = words.TakeNumber();
        } else {
            FailLevelText("this gate has no \"{}\"", name);
        }
    }
}

void ReadFuse(LevelWords& words, Stage& stage) {
    stage.TimeBomb_FirstCount = words.TakeNumber();
}

void ReadSpread(LevelWords& words, Stage& stage) {
    stage.IceCream_Interval = words.TakeNumber();
    stage.IceCreamCreator_Interval = words.AtEnd() ? stage.IceCream_Interval : words.TakeNumber();
}

void ReadMysteries(LevelWords& words, Stage& stage) {
    stage.Mystery_SettingType = TakeMember<MysterySettingType>(words, "mystery_", "a row of mystery weights");
}

void ReadTreeGifts(LevelWords& words, Stage& stage) {
    stage.S_Tree_SettingType = TakeMember<S_TreeSettingType>(words, "", "a row of tree weights");
}

void ReadJewels(LevelWords& words, Stage& stage) {
    for (size_t index = 0; index < stage.JewelTreeItem.size(); ++index) {
        const std::string_view token = words.Take("one of four pieces");
        const std::optional<PieceSpec> piece = ParsePieceToken(token);
        if (!piece) {
            FailLevelText("\"{}\" is no piece", token);
        }
        stage.JewelTreeItem[index] = piece->type;
        stage.JewelTreeItemColor[index] = piece->color;
    }
}

void ReadFocus(LevelWords& words, Stage& stage) {
    std::ranges::transform(words.TakeCells(), std::back_inserter(stage.focus), &Point::Index);
}

constexpr std::pair<std::string_view, void (*)(LevelWords&, Stage&)> kRules[] = {
    {"moves", ReadMoves},          {"colors", ReadColors}, {"goal", ReadGoal},
    {"spawn", ReadSpawn},          {"gate", ReadGate},     {"fuse", ReadFuse},
    {"spread", ReadSpread},        {"focus", ReadFocus},   {"mysteries", ReadMysteries},
    {"tree-gifts", ReadTreeGifts}, {"jewels", ReadJewels},
};

} // namespace

bool ReadLevelRule(std::string_view keyword, LevelWords& words, Stage& stage) {
    for (const auto& [name, read] : kRules) {
        if (name == keyword) {
            read(words, stage);
            return true;
        }
    }
    return false;
}

} // namespace plum
