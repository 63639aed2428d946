#include "engine/data/fields.h"

#include "engine/base/text.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace plum {
namespace {

std::string_view NameOf(Json::Kind kind) {
    switch (kind) {
    case Json::Kind::Bool: return "true or false";
    case Json::Kind::Integer: return "a whole number";
    case Json::Kind::Real: return "a number";
    case Json::Kind::Text: return "a text";
    case Json::Kind::List: return "a list";
    case Json::Kind::Map: return "a map";
    default: return "null";
    }
}

template <class Whole>
void ReadWhole(Whole& value, const Json& json, ReadContext& context) {
    const bool isWhole = json.IsNumber() && std::trunc(json.AsReal()) == json.AsReal();
    if (!isWhole) {
        ExpectKind(json, Json::Kind::Integer, context);
    } else if (!std::in_range<Whole>(json.AsInteger())) {
        context.Fail("the number is too large");
    } else {
        value = static_cast<Whole>(json.AsInteger());
    }
}

bool IsListOfNumbers(const Json& json, size_t least, size_t most) {
    const Json::List& items = json.Items();
    return items.size() >= least && items.size() <= most && std::ranges::all_of(items, &Json::IsNumber);
}

} // namespace

bool ExpectKind(const Json& json, Json::Kind kind, ReadContext& context) {
    if (json.GetKind() == kind || (kind == Json::Kind::Real && json.IsNumber())) {
        return true;
    }

    context.Fail(fmt::format("expected {}, found {}", NameOf(kind), NameOf(json.GetKind())));
    return false;
}

void ReadEnum(int& value, const EnumTable* table, const Json& json, ReadContext& context) {
    if (!table || !json.IsText()) {
        ReadWhole(value, json, context);
    } else if (const std::optional<int> member = table->ValueOf(json.AsText())) {
        value = *member;
    } else {
        context.Fail(fmt::format("\"{}\" is not one of its values", json.AsText()));
    }
}

void Codec<bool>::Read(bool& value, const Json& json, ReadContext& context) {
    if (ExpectKind(json, Json::Kind::Bool, context)) {
        value = json.AsBool();
    }
}

Json Codec<bool>::Write(const bool& value, WriteOptions) {
    return value;
}

void Codec<int>::Read(int& value, const Json& json, ReadContext& context) {
    ReadWhole(value, json, context);
}

Json Codec<int>::Write(const int& value, WriteOptions) {
    return value;
}

void Codec<int64_t>::Read(int64_t& value, const Json& json, ReadContext& context) {
    ReadWhole(value, json, context);
}

Json Codec<int64_t>::Write(const int64_t& value, WriteOptions) {
    return value;
}

void Codec<float>::Read(float& value, const Json& json, ReadContext& context) {
    if (ExpectKind(json, Json::Kind::Real, context)) {
        value = static_cast<float>(json.AsReal());
    }
}

Json Codec<float>::Write(const float& value, WriteOptions) {
    // Converted through its shortest text; otherwise 0.1f would be written as 0.10000000149011612.
    return ParseDouble(fmt::to_string(value)).value_or(0);
}

void Codec<double>::Read(double& value, const Json& json, ReadContext& context) {
    if (ExpectKind(json, Json::Kind::Real, context)) {
        value = json.AsReal();
    }
}

Json Codec<double>::Write(const double& value, WriteOptions) {
    return value;
}

void Codec<std::string>::Read(std::string& value, const Json& json, ReadContext& context) {
    if (ExpectKind(json, Json::Kind::Text, context)) {
        value = json.AsText();
    }
}

Json Codec<std::string>::Write(const std::string& value, WriteOptions) {
    return value;
}

void Codec<Json>::Read(Json& value, const Json& json, ReadContext&) {
    value = json;
}

Json Codec<Json>::Write(const Json& value, WriteOptions) {
    return value;
}

void Codec<Vec2>::Read(Vec2& value, const Json& json, ReadContext& context) {
    if (json.IsNumber()) {
        value = Vec2(static_cast<float>(json.AsReal()));
    } else if (IsListOfNumbers(json, 2, 2)) {
        value = Vec2(json[0].AsReal(), json[1].AsReal());
    } else {
        context.Fail("expected [x, y] or one number");
    }
}

Json Codec<Vec2>::Write(const Vec2& value, WriteOptions) {
    return Json::List{ToJson(value.x), ToJson(value.y)};
}

void Codec<Vec3>::Read(Vec3& value, const Json& json, ReadContext& context) {
    if (IsListOfNumbers(json, 2, 3)) {
        value = Vec3(json[0].AsReal(), json[1].AsReal(), json[2].AsReal());
    } else {
        context.Fail("expected [x, y] or [x, y, z]");
    }
}

Json Codec<Vec3>::Write(const Vec3& value, WriteOptions) {
    return Json::List{ToJson(value.x), ToJson(value.y), ToJson(value.z)};
}

void Codec<Color>::Read(Color& value, const Json& json, ReadContext& context) {
    if (const std::optional<Color> color = Color::Parse(json.AsText())) {
        value = *color;
    } else {
        context.Fail("expected a colour such as \"#ffaa00\"");
    }
}

Json Codec<Color>::Write(const Color& value, WriteOptions) {
    return value.ToHex();
}

} // namespace plum
