// The only file that includes the JSON library, which is slow to compile.

#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <stdexcept>

namespace plum {
namespace {

using LibraryJson = nlohmann::ordered_json;

/// Deeper than any real file. The limit keeps a damaged file from overflowing the stack.
constexpr int kMaxDepth = 200;

Json FromLibrary(const LibraryJson& value) {
    if (value.is_object()) {
        Json::Map members;
        members.reserve(value.size());
        for (const auto& [key, member] : value.items()) {
            members.emplace_back(key, FromLibrary(member));
        }
        return members;
    }

    if (value.is_array()) {
        Json::List items;
        items.reserve(value.size());
        for (const LibraryJson& item : value) {
            items.push_back(FromLibrary(item));
        }
        return items;
    }

    switch (value.type()) {
    case LibraryJson::value_t::boolean: return value.get<bool>();
    case LibraryJson::value_t::number_integer:
    case LibraryJson::value_t::number_unsigned: return value.get<int64_t>();
    case LibraryJson::value_t::number_float: return value.get<double>();
    case LibraryJson::value_t::string: return value.get<std::string>();
    default: return {};
    }
}

LibraryJson ToLibrary(const Json& value) {
    if (value.IsMap()) {
        LibraryJson::object_t members;
        members.reserve(value.Members().size());
        for (const auto& [key, member] : value.Members()) {
            members.emplace_back(key, ToLibrary(member));
        }
        return members;
    }

    if (value.IsList()) {
        LibraryJson::array_t items;
        items.reserve(value.Items().size());
        for (const Json& item : value.Items()) {
            items.push_back(ToLibrary(item));
        }
        return items;
    }

    switch (value.GetKind()) {
    case Json::Kind::Bool: return value.AsBool();
    case Json::Kind::Integer: return value.AsInteger();
    case Json::Kind::Real: return value.AsReal();
    case Json::Kind::Text: return value.AsText();
    default: return nullptr;
    }
}

bool RefuseDeepNesting(int depth, LibraryJson::parse_event_t, LibraryJson&) {
    if (depth > kMaxDepth) {
        throw std::runtime_error("nested too deeply");
    }
    return true;
}

} // namespace

std::optional<Json> Json::Parse(std::string_view source, std::string* error) {
    try {
        constexpr bool kThrows = true;
        constexpr bool kAllowsComments = true;
        return FromLibrary(LibraryJson::parse(source, RefuseDeepNesting, kThrows, kAllowsComments));
    } catch (const std::exception& failure) {
        if (error) {
            // The library puts its own error number in brackets in front.
            const std::string_view message = failure.what();
            const size_t bracket = message.find("] ");
            *error = message.substr(bracket == std::string_view::npos ? 0 : bracket + 2);
        }
        return std::nullopt;
    }
}

std::string Json::Dump(int indent) const {
    // A name with a broken character in it must not make the whole save file unreadable.
    return ToLibrary(*this).dump(indent, ' ', false, LibraryJson::error_handler_t::replace);
}

} // namespace plum
