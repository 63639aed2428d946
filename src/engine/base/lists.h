#pragma once

#include <algorithm>
#include <functional>
#include <iterator>

namespace plum {

/// Whether the list holds `value`, or an element whose `member` is that value:
///
///     Contains(goals, MissionKind::Bottle, &MissionInfo::kind)
template <class List, class Value, class Member = std::identity>
bool Contains(const List& list, const Value& value, Member member = {}) {
    return std::ranges::find(list, value, member) != std::ranges::end(list);
}

/// The first element whose `member` is `value`, or null.
template <class List, class Value, class Member>
auto* FindBy(List& list, const Value& value, Member member) {
    const auto found = std::ranges::find(list, value, member);
    return found == std::ranges::end(list) ? nullptr : &*found;
}

template <class List>
bool HasIndex(const List& list, int index) {
    return index >= 0 && index < std::ssize(list);
}

} // namespace plum
