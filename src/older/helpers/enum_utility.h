#pragma once

#include "engine/base/enum_names.h"

#include <algorithm>
#include <cstddef>
#include <unordered_map>
#include <vector>

namespace plum {

namespace EnumUtil {

/// The members in ascending order, with negative ones last.
template <NamedEnum Enum>
std::vector<Enum> GetValues() {
    std::vector<Enum> values = EnumValues<Enum>();
    std::ranges::stable_sort(values, {}, [](Enum value) { return static_cast<unsigned>(value); });
    return values;
}

} // namespace EnumUtil

/// `Next` and `Before` cycle through `EnumUtil::GetValues`. For a value that is not a member, `Next` returns
/// the first member and `Before` the last.
namespace Extensions {

template <NamedEnum Enum>
Enum Next(Enum value) {
    const std::vector<Enum> values = EnumUtil::GetValues<Enum>();
    const auto place = std::ranges::find(values, value);
    return values.end() - place <= 1 ? values.front() : *(place + 1);
}

template <NamedEnum Enum>
Enum Before(Enum value) {
    const std::vector<Enum> values = EnumUtil::GetValues<Enum>();
    const auto place = std::ranges::find(values, value);
    return place == values.begin() ? values.back() : *(place - 1);
}

} // namespace Extensions

/// Hashes and compares keys by their integer value.
template <class Key>
struct EnumComparer {
    static bool Equals(Key x, Key y) { return x == y; }

    static int GetHashCode(Key key) { return static_cast<int>(key); }

    size_t operator()(Key key) const { return GetHashCode(key); }
};

using IntKeyComparer = EnumComparer<int>;

/// A table keyed by the numbers of an enum's members.
template <class Value>
using DictEnumKeyGenericVal = std::unordered_map<int, Value, IntKeyComparer>;

} // namespace plum
