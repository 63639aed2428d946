#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace plum {

/// A JSON value: keys keep their order, and integers keep all 64 bits.
///
/// Reading never throws: an absent key or index is null, and a value of another kind reads as 0 or empty.
class Json {
public:
    enum class Kind {
        Null,
        Bool,
        Integer,
        Real,
        Text,
        List,
        Map
    };

    using List = std::vector<Json>;
    using Map = std::vector<std::pair<std::string, Json>>;

    Json();
    Json(bool value);
    Json(int value);
    Json(int64_t value);
    Json(double value);
    Json(const char* value);
    Json(std::string value);
    Json(List values);
    Json(Map members);
    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

    /// Accepts a byte-order mark and comments. On failure `error` says what is wrong, and in which line.
    static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr);
    /// Without any white space, unless an indentation is given.
    std::string Dump(int indent = -1) const;

    Kind GetKind() const { return kind; }

    bool IsNull() const { return kind == Kind::Null; }

    bool IsNumber() const { return kind == Kind::Integer || kind == Kind::Real; }

    bool IsText() const { return kind == Kind::Text; }

    bool IsList() const { return kind == Kind::List; }

    bool IsMap() const { return kind == Kind::Map; }

    bool AsBool() const { return kind == Kind::Bool && integer != 0; }

    int64_t AsInteger() const;
    double AsReal() const;

    const std::string& AsText() const { return text; }

    const List& Items() const { return items; }

    const Map& Members() const { return members; }

    const Json& operator[](std::string_view key) const;
    const Json& operator[](size_t index) const;
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);

    /// Replaces or appends the member. A value that is not a map becomes one.
    Json& Set(std::string_view key, Json value);
    void Erase(std::string_view key);
    /// A value that is not a list becomes one.
    Json& Append(Json value);

    bool operator==(const Json& other) const = default;

private:
    Kind kind = Kind::Null;
    int64_t integer = 0;
    double real = 0;
    std::string text;
    List items;
    Map members;
};

} // namespace plum
