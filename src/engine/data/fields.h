#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "engine/data/json.h"

#include <array>
#include <concepts>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// Names a type's stored members once, for save files, tables, scenes and prefabs alike:
///
///     struct Currency {
///         CurrencyType type = CurrencyType::None;
///         int value = 0;
///         FIELDS(Currency, type, value);
///     };
///
/// A record's other members stand below this line, and a test finds those that were forgotten here.
///
/// Keys are the members' names, written in this order. Enums are written as numbers, unless the type
/// declares `static constexpr bool kEnumsByName = true`; both forms are read.
#define FIELDS(Type, ...)                                                                                    \
    template <class Visitor>                                                                                 \
    void VisitFields(Visitor& visit) {                                                                       \
        visit(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                                      \
    }                                                                                                        \
    friend struct ::plum::FieldAccess

/// As `FIELDS`, followed by the fields of the base class.
#define FIELDS_EXTENDING(Type, Base, ...)                                                                    \
    template <class Visitor>                                                                                 \
    void VisitFields(Visitor& visit) {                                                                       \
        visit(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                                      \
        Base::VisitFields(visit);                                                                            \
    }                                                                                                        \
    friend struct ::plum::FieldAccess

namespace plum {

class Component;
class SceneObject;

/// The state of one read: the current path in the JSON, and the faults found so far.
class ReadContext {
public:
    /// Data we wrote ourselves is read strictly: an unknown key is a fault. Saved files and what a server
    /// sends are read leniently: unknown keys are ignored.
    enum class Mode {
        Lenient,
        Strict
    };

    ReadContext(std::string_view origin, Mode mode) : mode(mode), origin(origin) {}

    /// Records a fault as one line with file and path. The faulty value is left unchanged.
    void Fail(std::string_view reason);
    void LogFaults() const;

    /// Extends the path while a member or an element is read.
    class Step {
    public:
        Step(ReadContext& context, std::string_view key);
        Step(ReadContext& context, size_t index);
        ~Step();

    private:
        ReadContext& context;
    };

    const Mode mode;
    std::vector<std::string> faults;
    /// While a scene or prefab is read: the current object, from which references are looked up.
    SceneObject* object = nullptr;

private:
    struct PathEntry {
        std::string_view key;
        size_t index = 0;
    };

    std::string_view origin;
    std::vector<PathEntry> path;
};

struct WriteOptions {
    bool enumsByName = false;
};

/// How values of one type are read and written. To teach the field lists a new type, specialise it:
///
///     template <> struct Codec<Sprite> {
///         static void Read(Sprite& value, const Json& json, ReadContext& context);
///         static Json Write(const Sprite& value, WriteOptions options);   // may be left out
///     };
template <class T>
struct Codec;

/// One member of a type that has `FIELDS`, with its type erased.
struct Field {
    std::string_view name;
    void* value = nullptr;
    void (*read)(void* value, const Json& json, ReadContext& context) = nullptr;
    Json (*write)(const void* value, WriteOptions options) = nullptr;

    template <class T>
    static Field Of(T& member) {
        return {{}, &member, &ReadAs<T>, &WriteAs<T>};
    }

private:
    template <class T>
    static void ReadAs(void* value, const Json& json, ReadContext& context) {
        Codec<T>::Read(*static_cast<T*>(value), json, context);
    }

    template <class T>
    static Json WriteAs(const void* value, WriteOptions options);
};

/// The members of one struct or class, in the order of its `FIELDS`.
class FieldList {
public:
    template <class... Members>
    void operator()(std::string_view names, Members&... members) {
        Add(names, {Field::Of(members)...});
    }

    std::span<const Field> All() const { return fields; }

    /// Sets the members whose keys are present; `null` counts as absent.
    void Read(const Json& json, ReadContext& context) const;
    /// Members that write as `null` (an empty optional) are left out.
    Json Write(WriteOptions options) const;

private:
    void Add(std::string_view names, std::initializer_list<Field> members);

    std::vector<Field> fields;
};

/// A friend of every type that has `FIELDS`, so the macro may be in a private section.
struct FieldAccess {
    template <class T>
    static constexpr bool kHasFields = requires(T& record, FieldList& list) { record.VisitFields(list); };

    /// Calls `visit("a, b", a, b)`, once for each class of the hierarchy.
    template <class T, class Visitor>
    static void Visit(T& record, Visitor& visit) {
        record.VisitFields(visit);
    }
};

template <class T>
concept Record = FieldAccess::kHasFields<T>;

template <Record T>
FieldList FieldsOf(T& record) {
    FieldList list;
    FieldAccess::Visit(record, list);
    return list;
}

template <class T>
Json ToJson(const T& value, WriteOptions options = {}) {
    if constexpr (requires { Codec<T>::Write(value, options); }) {
        return Codec<T>::Write(value, options);
    } else {
        return {};
    }
}

template <class T>
Json Field::WriteAs(const void* value, WriteOptions options) {
    return ToJson(*static_cast<const T*>(value), options);
}

/// Reads `json` into `value`; missing keys keep their values. Logs each fault with `origin` and its path, and
/// returns true if there was none.
template <class T>
bool FromJson(T& value, const Json& json, std::string_view origin,
              ReadContext::Mode mode = ReadContext::Mode::Lenient) {
    ReadContext context(origin, mode);
    Codec<T>::Read(value, json, context);
    context.LogFaults();
    return context.faults.empty();
}

/// Parses a text leniently, without logging. Empty if it is not JSON or any value has the wrong type.
template <class T>
std::optional<T> ParseRecord(std::string_view text, std::string* error = nullptr) {
    const std::optional<Json> json = Json::Parse(text, error);
    if (!json) {
        return std::nullopt;
    }

    std::optional<T> value(std::in_place);
    ReadContext context("", ReadContext::Mode::Lenient);
    Codec<T>::Read(*value, *json, context);
    if (context.faults.empty()) {
        return value;
    }
    if (error) {
        *error = context.faults.front();
    }
    return std::nullopt;
}

} // namespace plum

#include "engine/data/codecs.h"
