#include "engine/graphics/atlases.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/scene/scenes.h"

#include <array>

namespace plum {
namespace {

/// Bilinear filtering reads 2 x 2 texels; below this scale it visibly skips some.
constexpr float kSmallestSmoothScale = 0.42f;

struct BakedSprite {
    int page = 0;
    std::array<int, 4> rect{};
    Vec2 size{0};
    Vec2 pivot{0.5f};
    float pixelsPerUnit = 100;
    std::array<float, 4> border{};
    std::vector<Vec2> outline;
    std::vector<Vec2> hull;
    std::vector<std::array<float, 4>> opaque;

    FIELDS(BakedSprite, page, rect, size, pivot, pixelsPerUnit, border, outline, hull, opaque);
};

void ReadEntry(SpriteEntry& entry, Atlas& atlas, const Json& json) {
    BakedSprite baked;
    FromJson(baked, json, entry.name);
    if (!HasIndex(atlas.pages, baked.page) || baked.pixelsPerUnit <= 0 || baked.size.x <= 0 ||
        baked.size.y <= 0) {
        return;
    }

    entry.atlas = &atlas;
    entry.page = baked.page;
    entry.texels = {baked.rect[0], baked.rect[1], baked.rect[2], baked.rect[3]};
    entry.size = baked.size;
    entry.pivot = baked.pivot;
    entry.pixelsPerUnit = baked.pixelsPerUnit;
    entry.border = {baked.border[0], baked.border[1], baked.border[2], baked.border[3]};
    entry.outline = std::move(baked.outline);
    if (entry.outline.size() < 3) {
        entry.outline = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    }

    entry.shape.hull = std::move(baked.hull);
    for (const auto& [left, bottom, right, top] : baked.opaque) {
        entry.shape.opaque.push_back({{left, bottom}, {right, top}});
    }
}

/// A page that cannot be read becomes one clear texel, so that it is reported only once.
void LoadPages(std::span<AtlasPage* const> pages, Device& device) {
    std::vector<std::string> paths;
    for (const AtlasPage* page : pages) {
        const std::string path = resources::Locate(page->file);
        paths.push_back(path.empty() ? page->file : path);
    }
    Bitmap::LoadPngs(paths, [&](size_t index, const Bitmap& bitmap) {
        const Bitmap clear(1, 1);
        pages[index]->texture = std::make_unique<Texture>(device, bitmap.pixels.empty() ? clear : bitmap);
    });
}

Texture& Load(AtlasPage& page, Device& device) {
    if (!page.texture) {
        LoadPages(std::array{&page}, device);
    }
    return *page.texture;
}

} // namespace

Atlases::Atlases() {
    GameScenes().loaded.Add(this, [this] {
        for (auto& [name, atlas] : atlases) {
            atlas.abandoned = true;
        }
        copies.MakeRoom();
    });
}

SpriteEntry& Atlases::Find(std::string_view name) {
    if (const auto known = sprites.find(name); known != sprites.end()) {
        return known->second;
    }

    SpriteEntry& entry = sprites[std::string(name)];
    entry.name = name;
    if (const size_t slash = name.find('/'); slash != std::string_view::npos) {
        Atlas& atlas = AtlasNamed(name.substr(0, slash));
        if (const Json* json =
                atlas.index ? (*atlas.index)["sprites"].Find(name.substr(slash + 1)) : nullptr) {
            ReadEntry(entry, atlas, *json);
        }
    }
    return entry;
}

SpriteEntry& Atlases::Require(std::string_view name) {
    SpriteEntry& entry = Find(name);
    if (!entry.atlas && !Contains(reported, &entry)) {
        reported.push_back(&entry);
        LogError("There is no picture \"{}\"", name);
    }
    return entry;
}

Atlas& Atlases::AtlasNamed(std::string_view name) {
    const auto [place, isNew] = atlases.try_emplace(std::string(name));
    Atlas& atlas = place->second;
    const std::string path = fmt::format("art/{}.json", name);
    if (isNew && resources::Exists(path)) {
        atlas.index = &resources::LoadJson(path);
        for (const Json& page : (*atlas.index)["pages"].Items()) {
            atlas.pages.push_back({"art/" + page["file"].AsText()});
        }
    }
    return atlas;
}

void Atlases::Hold(const std::string& name) {
    Atlas& atlas = AtlasNamed(name);
    if (!atlas.index) {
        LogError("There is no atlas \"{}\"", name);
    }
    ++atlas.holders;
}

void Atlases::Release(const std::string& name) {
    Atlas& atlas = AtlasNamed(name);
    --atlas.holders;
    atlas.abandoned = true;
}

void Atlases::PrepareGrey(std::span<const Sprite> pictures) {
    for (const Sprite sprite : pictures) {
        if (!Contains(greysToPrepare, sprite)) {
            greysToPrepare.push_back(sprite);
        }
    }
}

void Atlases::BeginFrame(Device& device, FrameKind kind) {
    copies.BeginFrame(device, kind);
    UnloadAbandoned();
    LoadHeld(device);

    for (const Sprite sprite : std::exchange(greysToPrepare, {})) {
        if (sprite && kind == FrameKind::Moving) {
            GreyRegionOf(sprite, device);
        }
    }
}

std::vector<std::string> Atlases::LoadedPages() const {
    std::vector<std::string> files;
    for (const auto& [name, atlas] : atlases) {
        for (const AtlasPage& page : atlas.pages) {
            if (page.texture) {
                files.push_back(page.file);
            }
        }
    }
    return files;
}

void Atlases::LoadHeld(Device& device) {
    std::vector<AtlasPage*> missing;
    for (auto& [name, atlas] : atlases) {
        for (AtlasPage& page : atlas.pages) {
            if (atlas.holders > 0 && !page.texture) {
                missing.push_back(&page);
            }
        }
    }
    if (!missing.empty()) {
        LoadPages(missing, device);
    }
}

void Atlases::UnloadAbandoned() {
    for (auto& [name, atlas] : atlases) {
        if (!std::exchange(atlas.abandoned, false) || atlas.holders > 0) {
            continue;
        }
        for (AtlasPage& page : atlas.pages) {
            page.texture.reset();
        }
    }
}

TextureRegion Atlases::RegionOf(Sprite sprite, Device& device, float pixelsPerTexel) {
    SpriteEntry& entry = *sprite.entry;
    const Texture& page = Load(entry.atlas->pages[entry.page], device);
    return pixelsPerTexel < kSmallestSmoothScale
               ? copies.HalfSize(entry.halfSizeCopy, page, entry.texels, device)
               : TextureRegion::Of(page, entry.texels);
}

TextureRegion Atlases::GreyRegionOf(Sprite sprite, Device& device) {
    SpriteEntry& entry = *sprite.entry;
    return copies.Grey(entry.greyCopy, Load(entry.atlas->pages[entry.page], device), entry.texels, device);
}

} // namespace plum
