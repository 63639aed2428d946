#include "engine/graphics/sprite.h"

#include "engine/base/per_game.h"
#include "engine/graphics/atlases.h"

namespace plum {
namespace {

const SpriteEntry& OrNothing(const SpriteEntry* entry) {
    static const SpriteEntry nothing;
    return entry ? *entry : nothing;
}

} // namespace

Sprite::Sprite(std::string_view name) : entry(name.empty() ? nullptr : &PerGame<Atlases>().Require(name)) {}

bool Sprite::Exists(std::string_view name) {
    return PerGame<Atlases>().Find(name).atlas != nullptr;
}

Sprite::operator bool() const {
    return entry && entry->atlas;
}

const std::string& Sprite::Name() const {
    return OrNothing(entry).name;
}

Vec2 Sprite::Size() const {
    return OrNothing(entry).size;
}

Vec2 Sprite::WorldSize() const {
    return Size() / OrNothing(entry).pixelsPerUnit;
}

Vec2 Sprite::Pivot() const {
    return OrNothing(entry).pivot;
}

Rect Sprite::WorldBounds() const {
    return {-Pivot() * WorldSize(), (1.0f - Pivot()) * WorldSize()};
}

SpriteBorder Sprite::Border() const {
    return OrNothing(entry).border;
}

std::span<const Vec2> Sprite::Outline() const {
    return OrNothing(entry).outline;
}

bool Sprite::Covers(const Rect& area, Vec2 point) const {
    return !area.IsEmpty() && PolygonContains(Outline(), (point - area.min) / area.Size());
}

void Codec<Sprite>::Read(Sprite& value, const Json& json, ReadContext& context) {
    if (!ExpectKind(json, Json::Kind::Text, context)) {
        return;
    }

    const std::string& name = json.AsText();
    value.entry = name.empty() ? nullptr : &PerGame<Atlases>().Find(name);
    if (value.entry && !value) {
        context.Fail(fmt::format("there is no picture \"{}\"", name));
    }
}

Json Codec<Sprite>::Write(const Sprite& value, WriteOptions) {
    return value.Name();
}

} // namespace plum
