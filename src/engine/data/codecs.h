/*
 * Converts C++ values to and from Json, with the codec chosen by the value's type at compile time.
 * Records, optionals and containers call the codec of what they hold, so a nested type is handled
 * by recursion down to the plain types and enums. Reading returns no result: faults gather in the
 * shared ReadContext. A container checks the JSON's kind before it clears anything, so a value of
 * the wrong kind leaves the old contents standing.
 */
#pragma once

// The types that every field list understands. Included by fields.h.

#include "engine/data/fields.h"

#include <limits>

namespace plum {

// Only declares the two functions; a type added below also needs their definitions in a source
// file, or linking fails.
#define PLUM_DECLARE_CODEC(Type)                                                                             \
    template <>                                                                                              \
    struct Codec<Type> {                                                                                     \
        static void Read(Type& value, const Json& json, ReadContext& context);                               \
        static Json Write(const Type& value, WriteOptions options);                                          \
    }

PLUM_DECLARE_CODEC(bool);
PLUM_DECLARE_CODEC(int);
PLUM_DECLARE_CODEC(int64_t);
PLUM_DECLARE_CODEC(float);
PLUM_DECLARE_CODEC(double);
PLUM_DECLARE_CODEC(std::string);
PLUM_DECLARE_CODEC(Json);
/// [x, y], or one number for both.
PLUM_DECLARE_CODEC(Vec2);
/// [x, y, z] or [x, y].
PLUM_DECLARE_CODEC(Vec3);
PLUM_DECLARE_CODEC(Color);

/// Returns whether `json` is of this kind, and records a fault if it is not.
bool ExpectKind(const Json& json, Json::Kind kind, ReadContext& context);
/// `table` is null for an enum without names.
void ReadEnum(int& value, const EnumTable* table, const Json& json, ReadContext& context);

template <class Enum>
    requires std::is_enum_v<Enum>
struct Codec<Enum> {
    static void Read(Enum& value, const Json& json, ReadContext& context) {
        // Starts from the present value, so the enum stays as it was if ReadEnum assigns nothing.
        // Going through int lets one plain function serve all enums, whose values must therefore
        // fit in an int.
        int number = static_cast<int>(value);
        if constexpr (NamedEnum<Enum>) {
            ReadEnum(number, &TableOf<Enum>(), json, context);
        } else {
            ReadEnum(number, nullptr, json, context);
        }
        value = static_cast<Enum>(number);
    }

    static Json Write(Enum value, [[maybe_unused]] WriteOptions options) {
        if constexpr (NamedEnum<Enum>) {
            if (options.enumsByName) {
                return EnumName(value);
            }
        }
        return static_cast<int>(value);
    }
};

template <Record T>
struct Codec<T> {
    static void Read(T& value, const Json& json, ReadContext& context) {
        FieldsOf(value).Read(json, context);
    }

    static Json Write(const T& value, WriteOptions options) {
        // The type's own choice, true or false, replaces the one handed down. As `options` is a
        // copy, it holds for this record and what is nested in it, but not for its neighbours.
        if constexpr (requires { T::kEnumsByName; }) {
            options.enumsByName = T::kEnumsByName;
        }
        // VisitFields is not const because reading uses it too. The cast is harmless here, as
        // Field::WriteAs only looks at the members through const pointers.
        return FieldsOf(const_cast<T&>(value)).Write(options);
    }
};

/// A missing key leaves the optional empty, and an empty optional is not written.
template <class T>
struct Codec<std::optional<T>> {
    static void Read(std::optional<T>& value, const Json& json, ReadContext& context) {
        if (!json.IsNull()) {
            // A value already there is read in place, so keys missing from a nested record keep
            // their defaults. An empty optional is filled first, and stays filled even if the read
            // records a fault.
            Codec<T>::Read(value ? *value : value.emplace(), json, context);
        }
    }

    static Json Write(const std::optional<T>& value, WriteOptions options) {
        return value ? ToJson(*value, options) : Json();
    }
};

template <class Element, class Elements>
Json WriteList(const Elements& elements, WriteOptions options) {
    Json::List list;
    list.reserve(elements.size());
    for (const Element& element : elements) {
        // An empty optional stays in the list as null, unlike in FieldList::Write, so later
        // elements keep their places: 1, empty, 3 becomes [1,null,3].
        list.push_back(ToJson(element, options));
    }
    return list;
}

// Reads one element into a fresh T, so nothing of a container's earlier contents shows through.
// Null gives T{} without a fault. `key` is an index or a name and picks the matching Step
// constructor for the fault's path.
template <class T, class Key>
T ReadElement(Key key, const Json& json, ReadContext& context) {
    const ReadContext::Step step(context, key);
    T element{};
    if (!json.IsNull()) {
        Codec<T>::Read(element, json, context);
    }
    return element;
}

/// A list that is present replaces the whole default.
template <class T>
struct Codec<std::vector<T>> {
    static void Read(std::vector<T>& value, const Json& json, ReadContext& context) {
        if (!ExpectKind(json, Json::Kind::List, context)) {
            return;
        }

        value.clear();
        for (const Json& item : json.Items()) {
            // The size before the push is the index of this item. An element with a fault is still
            // added, so the indices keep matching those in the JSON.
            value.push_back(ReadElement<T>(value.size(), item, context));
        }
    }

    static Json Write(const std::vector<T>& value, WriteOptions options) {
        return WriteList<T>(value, options);
    }
};

/// Keeps its length: missing elements are cleared, surplus ones dropped.
template <class T, size_t Length>
struct Codec<std::array<T, Length>> {
    static void Read(std::array<T, Length>& value, const Json& json, ReadContext& context) {
        if (!ExpectKind(json, Json::Kind::List, context)) {
            return;
        }

        for (size_t index = 0; index < Length; ++index) {
            // An index past the end of the JSON list yields null, and so T{}: with Length 3, [5]
            // is read as 5, 0, 0.
            value[index] = ReadElement<T>(index, json[index], context);
        }
    }

    static Json Write(const std::array<T, Length>& value, WriteOptions options) {
        return WriteList<T>(value, options);
    }
};

/// Keyed by texts, by numbers, or by the members of a named enum.
template <class Key, class T, class Order>
struct Codec<std::map<Key, T, Order>> {
    static void Read(std::map<Key, T, Order>& value, const Json& json, ReadContext& context) {
        if (!ExpectKind(json, Json::Kind::Map, context)) {
            return;
        }

        value.clear();
        for (const auto& [name, member] : json.Members()) {
            // JSON keys are texts, so for a numeric Key the name "12" is parsed to the number 12.
            // A name that does not parse is passed on as text, for the key's codec to judge.
            const Json keyJson = std::is_integral_v<Key> ? Json::Parse(name).value_or(name) : name;
            // Read returns nothing, so a bad key shows only in the number of faults. Its member is
            // then skipped; otherwise it would land under a default key and could replace a real
            // entry.
            const size_t faultsBefore = context.faults.size();
            Key key = ReadElement<Key>(std::string_view(name), keyJson, context);
            if (context.faults.size() == faultsBefore) {
                value.insert_or_assign(std::move(key),
                                       ReadElement<T>(std::string_view(name), member, context));
            }
        }
    }

    static Json Write(const std::map<Key, T, Order>& value, WriteOptions options) {
        Json::Map members;
        for (const auto& [key, element] : value) {
            // Enum keys are written by name whatever the options say. A text is taken as it is,
            // since Dump would put quotes around it; a number 7 becomes "7".
            const Json name = ToJson(key, {.enumsByName = true});
            members.emplace_back(name.IsText() ? name.AsText() : name.Dump(), ToJson(element, options));
        }
        return members;
    }
};

} // namespace plum
