#include "match3/stage/notation/vocabulary.h"

#include <algorithm>

namespace plum {

namespace {

/// Indexed by `ColorType`.
constexpr std::string_view kColorLetters = "?rygbpo*";

using enum TileLevel;
constexpr TileNumber kStrength = TileNumber::Strength;
constexpr TileNumber kNothing = TileNumber::Nothing;
constexpr int kRandomColor = static_cast<int>(ColorType::Rnd);

constexpr TileWord kTileWords[] = {
    {PanelType::Default_Full, "", Ground},
    {PanelType::Default_Empty, "hole", Ground, ".."},
    {PanelType::Stele, "stele", Stele, "", TileNumber::Shape},
    {PanelType::Stele_Hide, "cover", Floor, "", kStrength, 1, 3},
    {PanelType::Wafer_floor, "wafer", Floor, "", kStrength, 1, 3},
    {PanelType::Jam, "jam", Floor, "", kNothing, 1},
    {PanelType::MagicColor, "magic", Block, "", kNothing, 1},
    {PanelType::ConveyerBelt, "belt", Block, "", kNothing, 1},

    {PanelType::Fixed_Block, "block", Block, "##", kStrength, 1, 2},
    {PanelType::Bread_Block, "bread", Block, "B", kStrength, 1, 5},
    {PanelType::IceCream_Creator, "icecream-creator", Block, "IC", kNothing, 1},
    {PanelType::IceCream_Block, "icecream", Block, "I", kStrength, 1, 3},
    {PanelType::S_Tree, "tree", Block, "T", kStrength, 1, 3},
    {PanelType::Cracker, "cracker", Block, "C", TileNumber::Color, kRandomColor},
    {PanelType::Ring, "ring", Block, "O", TileNumber::Color, kRandomColor},
    {PanelType::Cake_A, "cake", Block, "KK", kNothing, 3},
    {PanelType::Cake_B, "cake", Block, "KK", kNothing, 3},
    {PanelType::Cake_C, "cake", Block, "KK", kNothing, 3},
    {PanelType::Cake_D, "cake", Block, "KK", kNothing, 3},
    {PanelType::JewelTree_A, "jeweltree", Block, "JJ", kNothing, 1},
    {PanelType::JewelTree_B, "jeweltree", Block, "JJ", kNothing, 1},
    {PanelType::JewelTree_C, "jeweltree", Block, "JJ", kNothing, 1},
    {PanelType::JewelTree_D, "jeweltree", Block, "JJ", kNothing, 1},

    {PanelType::Ice_Cage, "ice", Cage, "", kStrength, 1, 3},
    {PanelType::Lolly_Cage, "lolly", Cage, "", kStrength, 1, 3},
    {PanelType::Bottle_Cage, "bottle", Cage, "", kStrength, 1, 6},

    {PanelType::Creator_Empty, "creator", Cage, "vv"},
    {PanelType::Creator_Food, "creator-food", Cage, "ff"},
    {PanelType::Creator_Sprial, "creator-spiral", Cage, "ss"},
    {PanelType::Creator_TimeBomb, "creator-timebomb", Cage, "tt"},
    {PanelType::Creator_Key, "creator-key", Cage, "kk"},
    {PanelType::Creator_Food_Sprial, "creator-food-spiral", Cage, "fs"},
    {PanelType::Creator_Food_TimeBomb, "creator-food-timebomb", Cage, "ft"},
    {PanelType::Creator_Sprial_TimeBomb, "creator-spiral-timebomb", Cage, "st"},
    {PanelType::Creator_Key_Food, "creator-key-food", Cage, "kf"},
    {PanelType::Creator_Key_TimeBomb, "creator-key-timebomb", Cage, "kt"},

    {PanelType::Warp_In, "warp", Marker, "", kNothing, 1},
    {PanelType::Warp_Out, "warp", Marker, "", kNothing, 1},
    {PanelType::FoodArrive, "exit", Marker, "", kNothing, 1},
    {PanelType::JellyBearStart, "bear-start", Marker, "", kNothing, 1},
};

/// A token of one character follows the piece's colour.
constexpr std::pair<ItemType, std::string_view> kPieceTokens[] = {
    {ItemType::Normal, "."},        {ItemType::Line_X, "-"},        {ItemType::Line_Y, "|"},
    {ItemType::Line_C, "x"},        {ItemType::Bomb, "b"},          {ItemType::Butterfly, "f"},
    {ItemType::TimeBomb, "t"},      {ItemType::Mystery, "?"},       {ItemType::Chameleon, "c"},
    {ItemType::Key, "k"},           {ItemType::JellyBear, "j"},     {ItemType::JellyMon, "m"},
    {ItemType::None, "__"},         {ItemType::Rainbow, "@@"},      {ItemType::Ghost, "GH"},
    {ItemType::Donut, "()"},        {ItemType::Spiral, "SP"},       {ItemType::BonusCross, "++"},
    {ItemType::BonusBomb, "!!"},    {ItemType::Misson_Food1, "F1"}, {ItemType::Misson_Food2, "F2"},
    {ItemType::Misson_Food3, "F3"}, {ItemType::Misson_Food4, "F4"}, {ItemType::Misson_Food5, "F5"},
    {ItemType::Misson_Food6, "F6"},
};

/// Indexed by `MissionKind`.
constexpr std::string_view kGoalNames[] = {
    "none",         "red",           "yellow",       "green",           "blue",
    "purple",       "orange",        "donut",        "spiral",          "bread",
    "lolly",        "ice",           "cracker",      "bottle",          "tree",
    "line",         "line+line",     "cross",        "cross+line",      "cross+cross",
    "bomb",         "bomb+line",     "bomb+cross",   "bomb+bomb",       "rainbow",
    "rainbow+line", "rainbow+cross", "rainbow+bomb", "rainbow+rainbow", "timebomb",
    "wafer",        "food1",         "food2",        "food3",           "food4",
    "food5",        "food6",         "bear",         "icecream",        "jam",
    "stele",        "score",
};

template <class Key>
const TileWord* FindWord(Key TileWord::* field, Key key) {
    const auto word = std::ranges::find(kTileWords, key, field);
    return word == std::end(kTileWords) ? nullptr : word;
}

} // namespace

const TileWord* WordOf(PanelType type) {
    return FindWord(&TileWord::type, type);
}

const TileWord* FindTileWord(std::string_view name) {
    return FindWord(&TileWord::name, name);
}

std::optional<PanelData> ParseTileToken(std::string_view token) {
    if (token.size() != 2) {
        return std::nullopt;
    }
    if (const TileWord* word = FindWord(&TileWord::token, token)) {
        return PanelData{word->type, word->usual};
    }

    const TileWord* word = FindWord(&TileWord::token, token.substr(0, 1));
    if (word && word->number == TileNumber::Color) {
        const std::optional<ColorType> color = ParseColorLetter(token[1]);
        return color ? std::optional(PanelData{word->type, static_cast<int>(*color)}) : std::nullopt;
    }
    if (word && token[1] >= '1' && token[1] <= '9') {
        return PanelData{word->type, token[1] - '0'};
    }
    return std::nullopt;
}

std::string TileToken(const PanelData& tile) {
    const TileWord& word = *WordOf(tile.paneltype);
    std::string token(word.token);
    if (token.size() == 1) {
        token += word.number == TileNumber::Color ? ColorLetter(static_cast<ColorType>(tile.defence))
                                                  : static_cast<char>('0' + tile.defence);
    }
    return token;
}

std::optional<PieceSpec> ParsePieceToken(std::string_view token) {
    const std::optional<ColorType> color = token.size() == 2 ? ParseColorLetter(token[0]) : std::nullopt;
    for (const auto& [type, text] : kPieceTokens) {
        if (HasColor(type) ? color && text == token.substr(1) : text == token) {
            return PieceSpec{type, color.value_or(ColorType::None)};
        }
    }
    return std::nullopt;
}

std::string PieceToken(PieceSpec piece) {
    for (const auto& [type, text] : kPieceTokens) {
        if (type == piece.type) {
            return HasColor(type) ? ColorLetter(piece.color) + std::string(text) : std::string(text);
        }
    }
    return "??";
}

std::optional<ColorType> ParseColorLetter(char letter) {
    const size_t number = kColorLetters.find(letter, 1);
    return number == std::string_view::npos ? std::nullopt : std::optional(static_cast<ColorType>(number));
}

char ColorLetter(ColorType color) {
    const auto number = static_cast<size_t>(color);
    return kColorLetters[number < kColorLetters.size() ? number : 0];
}

std::optional<MissionKind> ParseGoalName(std::string_view name) {
    const auto found = std::find(std::begin(kGoalNames) + 1, std::end(kGoalNames), name);
    if (found == std::end(kGoalNames)) {
        return std::nullopt;
    }
    return static_cast<MissionKind>(found - std::begin(kGoalNames));
}

std::string GoalName(MissionKind kind) {
    const auto number = static_cast<size_t>(kind);
    return number < std::size(kGoalNames) ? std::string(kGoalNames[number]) : EnumName(kind);
}

} // namespace plum
