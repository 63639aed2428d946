/*
 * Translates between the short tokens of level texts and the enums for blocks, chips and
 * power-ups, in both directions. A block token is split at its dots: the first part picks the
 * family, and later parts give numbers that become an offset from the family's first kind, so the
 * order of the enum members matters. Writing a block turns that offset back into numbers. Chip
 * tokens are read by character position instead, and their lookups share one table with the
 * conversions between chip types and power-ups.
 */
#include "map3/board/level/board_tokens.h"

#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "map3/board/level/level_text.h"

#include <fmt/format.h>

namespace plum {

namespace {

/// The letter of a special chip in level texts, and its two other numberings.
struct SpecialChipToken {
    char letter;
    ChipType chipType;
    Powerup powerUp;
    // When true, the token carries the chip's colour digit, as in "N3H"; otherwise it is written
    // with 0, as in "N0W".
    bool hasColor;
};

// Lookups start from the letter, the chip type or the power-up, so no value may occur twice within
// one of these columns.
constexpr SpecialChipToken kSpecialChipTokens[] = {
    {'B', ChipType::SimpleBomb, Powerup::SimpleBomb, true},
    {'H', ChipType::HBomb, Powerup::ColorHBomb, true},
    {'V', ChipType::VBomb, Powerup::ColorVBomb, true},
    {'W', ChipType::RainbowBomb, Powerup::RainbowBomb, false},
    {'L', ChipType::CandyChip, Powerup::CandyChip, false},
    {'D', ChipType::BringDown, Powerup::BringDownObject, false},
    {'R', ChipType::ChamelonChip, Powerup::Chameleon, false},
    {'O', ChipType::OreoCracker, Powerup::OreoCracker, false},
};

struct PlainBlockToken {
    std::string_view token;
    IBlockType kind;
};

/// The blocks whose token has no numbers.
constexpr PlainBlockToken kPlainBlockTokens[] = {
    {"O1", IBlockType::ChocolateJail}, {"O4", IBlockType::Crow},        {"O5", IBlockType::RescueFriend},
    {"O6", IBlockType::PastryBag},     {"O7", IBlockType::MagicalCrow}, {"O9", IBlockType::GreenSlime},
    {"O10", IBlockType::MilkCarton},   {"O12", IBlockType::Pocket},
};

/// A sort of earth, written "O8.<letter><hits>.<content>".
struct EarthToken {
    // The kinds for more hits must follow this one directly in the enum, because the reader adds
    // hits - 1 to it and the writer subtracts it again.
    IBlockType oneHit;
    char letter;
    std::string_view content;
};

constexpr EarthToken kEarthTokens[] = {
    {IBlockType::Digging_HP1, 'H', ""},
    {IBlockType::Digging_HP1_Collect, 'H', "C1"},
    {IBlockType::Digging_HP1_Bomb1, 'H', "B1"},
    {IBlockType::Digging_HP1_Bomb2, 'H', "B2"},
    {IBlockType::Digging_HP1_Bomb3, 'H', "B3"},
    {IBlockType::Digging_HP1_Treasure_G1, 'G', "T1"},
    {IBlockType::Digging_HP1_Treasure_G2, 'S', "T1"},
    {IBlockType::Digging_HP1_Treasure_G3, 'B', "T1"},
};

using TokenParts = std::vector<std::string_view>;

/// The number in one part of a token, after `skip` letters; nothing unless it lies in the range.
std::optional<int> NumberInPart(const TokenParts& parts, size_t part, size_t skip, int min, int max) {
    // At least one character must remain after the skipped ones, so "H" with a skip of 1 gives
    // nothing.
    if (part >= parts.size() || parts[part].size() <= skip) {
        return std::nullopt;
    }

    const std::optional<int> number = ParseInt(parts[part].substr(skip));
    return number && *number >= min && *number <= max ? number : std::nullopt;
}

/// The member of a family whose first kind has the number `min`.
std::optional<IBlockType> NumberedKind(const TokenParts& parts, IBlockType first, int min, int max) {
    // Subtracting `min` lets a family count from 0 or from 1: "O3.2" is one step after
    // CandyFactory_1, while "O13.2" is two steps after NumberChocolate.
    const std::optional<int> number = NumberInPart(parts, 1, 0, min, max);
    return number ? std::optional(NthOf(first, *number - min)) : std::nullopt;
}

// The treasure sorts share the content "T1", so only the letter tells them apart, and a letter
// other than G or S gives the third. For other contents the letter is ignored, and an unknown
// content falls back to plain earth.
IBlockType SortOfEarth(char letter, std::string_view content) {
    if (content.starts_with("T1")) {
        switch (letter) {
        case 'G': return IBlockType::Digging_HP1_Treasure_G1;
        case 'S': return IBlockType::Digging_HP1_Treasure_G2;
        default: return IBlockType::Digging_HP1_Treasure_G3;
        }
    }

    const EarthToken* earth = FindBy(kEarthTokens, content, &EarthToken::content);
    return earth ? earth->oneHit : IBlockType::Digging_HP1;
}

std::optional<IBlockType> EarthKind(const TokenParts& parts) {
    // Success here also proves that the second part has a letter before its number, which the read
    // of `parts[1][0]` below relies on.
    const std::optional<int> hits = NumberInPart(parts, 1, 1, 1, kMostHits);
    if (!hits) {
        return std::nullopt;
    }
    // "O8.H2.B1" gives the kind one step after Digging_HP1_Bomb1. The content counts only when
    // there are exactly three parts.
    return NthOf(SortOfEarth(parts[1][0], parts.size() == 3 ? parts[2] : ""), *hits - 1);
}

std::optional<IBlockType> DrinkKind(const TokenParts& parts) {
    const std::optional<int> color = NumberInPart(parts, 1, 0, 1, kChipColors);
    const std::optional<int> hits = NumberInPart(parts, 2, 1, 1, kMostHits);
    if (!color || !hits) {
        return std::nullopt;
    }
    // The kinds run through the hits of one colour before the next colour starts, so "O11.2.H1"
    // lies kMostHits steps after the first kind.
    return NthOf(IBlockType::SpriteDrink_1_HP1, (*color - 1) * kMostHits + *hits - 1);
}

} // namespace

std::optional<IBlockType> GetBlockTypeFromString(std::string_view token) {
    const TokenParts parts = Split(token, '.');
    const std::string_view family = parts[0];

    if (family == "O2") {
        return NumberedKind(parts, IBlockType::Crunky_HP1, 1, kMostHits);
    }
    if (family == "O3") {
        return NumberedKind(parts, IBlockType::CandyFactory_1, 1, kChipColors);
    }
    if (family == "O8") {
        return EarthKind(parts);
    }
    if (family == "O11") {
        return DrinkKind(parts);
    }
    // This family starts at 0, so it has one member more than there are colours.
    if (family == "O13") {
        return NumberedKind(parts, IBlockType::NumberChocolate, 0, kChipColors);
    }

    // Only the first part is compared here, so anything after a dot is ignored for these blocks.
    const PlainBlockToken* plain = FindBy(kPlainBlockTokens, family, &PlainBlockToken::token);
    return plain ? plain->kind : IBlockType::None;
}

std::string GetBlockJsonFormat(IBlockType kind) {
    if (IsCrunky(kind)) {
        return fmt::format("O2.{}", StepsFrom(IBlockType::Crunky_HP1, kind) + 1);
    }
    if (IsCandyFactory(kind)) {
        return fmt::format("O3.{}", StepsFrom(IBlockType::CandyFactory_1, kind) + 1);
    }
    if (IsSpriteDrink(kind)) {
        const int steps = StepsFrom(IBlockType::SpriteDrink_1_HP1, kind);
        // Undoes the sum in DrinkKind: a distance of kMostHits gives colour 2 and hit 1, written
        // "O11.2.H1".
        return fmt::format("O11.{}.H{}", steps / kMostHits + 1, steps % kMostHits + 1);
    }
    if (IsNumberChocolate(kind)) {
        return fmt::format("O13.{}", StepsFrom(IBlockType::NumberChocolate, kind));
    }

    for (const EarthToken& earth : kEarthTokens) {
        // The kind belongs to a row when it lies less than kMostHits steps after that row's first
        // kind; one step after Digging_HP1_Collect gives "O8.H2.C1".
        const int hits = StepsFrom(earth.oneHit, kind) + 1;
        if (hits >= 1 && hits <= kMostHits) {
            return fmt::format("O8.{}{}{}{}", earth.letter, hits, earth.content.empty() ? "" : ".",
                               earth.content);
        }
    }

    const PlainBlockToken* plain = FindBy(kPlainBlockTokens, kind, &PlainBlockToken::kind);
    return plain ? std::string(plain->token) : "";
}

ChipType GetChipTypeFromString(std::string_view token) {
    if (token == "E") {
        return ChipType::Empty;
    }

    // Digits count from 1 and colour ids from 0, so a missing colour, read as 0, becomes -1 and is
    // no colour.
    const bool hasColor = IsChipColor(GetChipColorFromString(token) - 1);
    if (token.size() == 2 && hasColor) {
        return ChipType::SimpleChip;
    }
    if (token.size() == 3) {
        const SpecialChipToken* special = FindBy(kSpecialChipTokens, token[2], &SpecialChipToken::letter);
        // The digit has to suit the letter: "N3H" is accepted, but "N0H" and "N3W" both end as
        // ChipType::None.
        if (special && (special->hasColor ? hasColor : token.starts_with("N0"))) {
            return special->chipType;
        }
    }
    return ChipType::None;
}

int GetChipColorFromString(std::string_view token) {
    return token.starts_with('N') ? LenientDigit(token, 1) : 0;
}

std::string GetChipJsonFormat(ChipType chipType, int colorDigit) {
    if (chipType == ChipType::Empty) {
        return "E";
    }
    if (chipType == ChipType::None) {
        return "0";
    }
    // The given digit is replaced by 0 for a chip without colour, since the reader accepts such a
    // letter only after "N0".
    if (const SpecialChipToken* special = FindBy(kSpecialChipTokens, chipType, &SpecialChipToken::chipType)) {
        return fmt::format("N{}{}", special->hasColor ? colorDigit : 0, special->letter);
    }
    // Reached by plain chips and by types that are not in the table; digit 3 gives "N3".
    return fmt::format("N{}", colorDigit);
}

Powerup GetPowerupFromLetter(char letter) {
    const SpecialChipToken* special = FindBy(kSpecialChipTokens, letter, &SpecialChipToken::letter);
    return special ? special->powerUp : Powerup::None;
}

ChipType GetChipTypeFromPower(Powerup powerUp) {
    // No power-up means a plain chip, whereas a power-up missing from the table gives
    // ChipType::None. The way back is not exact: ChipTypeToPowerup gives Powerup::None for plain
    // and empty chips alike.
    if (powerUp == Powerup::None) {
        return ChipType::SimpleChip;
    }

    const SpecialChipToken* special = FindBy(kSpecialChipTokens, powerUp, &SpecialChipToken::powerUp);
    return special ? special->chipType : ChipType::None;
}

Powerup ChipTypeToPowerup(ChipType chipType) {
    const SpecialChipToken* special = FindBy(kSpecialChipTokens, chipType, &SpecialChipToken::chipType);
    return special ? special->powerUp : Powerup::None;
}

} // namespace plum
