/*
 * Implements the Json value: a kind, with separate storage for numbers, text, items and members.
 * Storage that does not belong to the kind stays at zero or empty, which is why lookups on a value
 * of the wrong kind find nothing instead of failing.
 */
#include "engine/data/json.h"

#include <algorithm>
#include <cmath>

namespace plum {
namespace {

// One null shared by all failed lookups, so that operator[] can return a reference that stays
// valid.
const Json& Null() {
    static const Json null;
    return null;
}

} // namespace

Json::Json() = default;
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;

// Shares `integer` with the numbers, but the kind is compared too, so true does not equal 1.
Json::Json(bool value) : kind(Kind::Bool), integer(value) {}

Json::Json(int value) : kind(Kind::Integer), integer(value) {}

Json::Json(int64_t value) : kind(Kind::Integer), integer(value) {}

Json::Json(double value) : kind(Kind::Real), real(value) {}

// Without this overload a string literal would turn into a bool, which C++ prefers to a
// std::string.
Json::Json(const char* value) : kind(Kind::Text), text(value) {}

Json::Json(std::string value) : kind(Kind::Text), text(std::move(value)) {}

Json::Json(List values) : kind(Kind::List), items(std::move(values)) {}

Json::Json(Map pairs) : kind(Kind::Map), members(std::move(pairs)) {}

int64_t Json::AsInteger() const {
    constexpr double kLargest = 9e18;
    if (kind == Kind::Real && !std::isnan(real)) {
        // Casting a double beyond the range of int64_t is undefined, hence the clamp: 1e30 gives
        // 9000000000000000000, and 2.7 gives 2. NaN falls through to 0.
        return static_cast<int64_t>(std::clamp(real, -kLargest, kLargest));
    }
    return kind == Kind::Integer ? integer : 0;
}

double Json::AsReal() const {
    return kind == Kind::Integer ? static_cast<double>(integer) : real;
}

const Json& Json::operator[](std::string_view key) const {
    const Json* member = Find(key);
    return member ? *member : Null();
}

const Json& Json::operator[](size_t index) const {
    return index < items.size() ? items[index] : Null();
}

const Json* Json::Find(std::string_view key) const {
    // Searches backwards: if a key occurs twice, the last one counts.
    for (auto member = members.rbegin(); member != members.rend(); ++member) {
        if (member->first == key) {
            return &member->second;
        }
    }
    return nullptr;
}

Json* Json::Find(std::string_view key) {
    // as_const picks the const overload; without it this function would call itself forever.
    return const_cast<Json*>(std::as_const(*this).Find(key));
}

Json& Json::Set(std::string_view key, Json value) {
    if (kind != Kind::Map) {
        *this = Map();
    }

    if (Json* member = Find(key)) {
        return *member = std::move(value);
    }
    // The returned reference holds only until another member is added or erased, as the vector may
    // move its elements.
    return members.emplace_back(key, std::move(value)).second;
}

void Json::Erase(std::string_view key) {
    // Removes every occurrence, or an earlier duplicate would come to light in Find.
    std::erase_if(members, [key](const auto& member) { return member.first == key; });
}

Json& Json::Append(Json value) {
    if (kind != Kind::List) {
        *this = List();
    }
    return items.emplace_back(std::move(value));
}

} // namespace plum
