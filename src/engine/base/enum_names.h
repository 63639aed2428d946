#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Declares an `enum class` whose member names can be used in data files and by `EnumName`:
///
///     NAMED_ENUM(CurrencyType, None = 0, Coin = 125, Gem = 256);
///
/// Use it at namespace scope. Explicit values must be plain decimal numbers.
#define NAMED_ENUM(Name, ...)                                                                                \
    enum class Name {                                                                                        \
        __VA_ARGS__                                                                                          \
    };                                                                                                       \
    [[maybe_unused]] constexpr const char* EnumDeclaration(Name) {                                           \
        return #__VA_ARGS__;                                                                                 \
    }                                                                                                        \
    static_assert(true)

namespace plum {

template <class Enum>
concept NamedEnum = std::is_enum_v<Enum> && requires(Enum value) { EnumDeclaration(value); };

/// The members of one enum, read from the text of its declaration.
class EnumTable {
public:
    struct Member {
        std::string_view name;
        int value = 0;
    };

    explicit EnumTable(std::string_view declaration);

    std::span<const Member> Members() const { return members; }

    /// The member's name, or the number as text when no member has that value.
    std::string NameOf(int value) const;
    std::optional<int> ValueOf(std::string_view name) const;

private:
    std::vector<Member> members;
};

template <NamedEnum Enum>
const EnumTable& TableOf() {
    static const EnumTable table(EnumDeclaration(Enum{}));
    return table;
}

template <NamedEnum Enum>
std::string EnumName(Enum value) {
    return TableOf<Enum>().NameOf(static_cast<int>(value));
}

template <NamedEnum Enum>
std::optional<Enum> ParseEnum(std::string_view name) {
    const std::optional<int> value = TableOf<Enum>().ValueOf(name);
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

/// All members, in the order of their declaration.
template <NamedEnum Enum>
std::vector<Enum> EnumValues() {
    std::vector<Enum> values;
    for (const EnumTable::Member& member : TableOf<Enum>().Members()) {
        values.push_back(static_cast<Enum>(member.value));
    }
    return values;
}

} // namespace plum
