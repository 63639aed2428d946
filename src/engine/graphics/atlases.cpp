#include "engine/graphics/atlases.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/scene/scenes.h"

#include <algorithm>
#include <array>
#include <chrono>

namespace plum {
namespace {

/// Bilinear filtering reads 2 x 2 texels; below this scale it visibly skips some.
constexpr float kSmallestSmoothScale = 0.42f;
/// Each needs up to 16 MB.
constexpr int kMostDecoders = 3;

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

void StartDecoding(AtlasPage& page) {
    if (!page.texture && !page.decoding.valid()) {
        const std::string path = resources::Locate(page.file);
        // When the system has no thread left, the work is put off until the page is loaded.
        page.decoding = std::async(&DecodedPicture::Read, path.empty() ? page.file : path);
    }
}

/// Whether no other thread is busy with it any more.
bool IsDecoded(const AtlasPage& page) {
    return page.decoding.valid() &&
           page.decoding.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
}

} // namespace

template <class Visit>
void Atlases::ForEachPage(Visit visit) {
    for (auto& [name, atlas] : atlases) {
        for (AtlasPage& page : atlas.pages) {
            visit(page);
        }
    }
}

template <class Visit>
void Atlases::ForEachPageOf(const std::string& name, Visit visit) {
    if (name.find('/') == std::string::npos) {
        std::ranges::for_each(AtlasNamed(name).pages, visit);
    } else if (const SpriteEntry& entry = Require(name); entry.atlas) {
        visit(entry.atlas->pages[entry.page]);
    }
}

Atlases::Atlases() {
    GameScenes().loaded.Add(this, [this] {
        ForEachPage([](AtlasPage& page) { page.isAbandoned = true; });
        isSceneNew = true;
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
            atlas.pages.emplace_back().file = "art/" + page["file"].AsText();
        }
    }
    return atlas;
}

void Atlases::Hold(const std::string& name, bool isUrgent) {
    if (name.find('/') == std::string::npos && !AtlasNamed(name).index) {
        LogError("There is no atlas \"{}\"", name);
    }
    ForEachPageOf(name, [&](AtlasPage& page) {
        ++page.holders;
        page.isUrgent |= isUrgent;
    });
}

void Atlases::Release(const std::string& name) {
    ForEachPageOf(name, [](AtlasPage& page) {
        --page.holders;
        page.isAbandoned = true;
    });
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
    if (std::exchange(isSceneNew, false) || kind == FrameKind::Still) {
        LoadUrgent(device);
    } else {
        LoadAhead(device);
    }

    for (const Sprite sprite : std::exchange(greysToPrepare, {})) {
        if (sprite && kind == FrameKind::Moving) {
            GreyRegionOf(sprite, device);
        }
    }
}

void Atlases::StartAgain() {
    ForEachPage([](AtlasPage& page) { page.texture.reset(); });
    copies.Clear();
    // As in a scene's first frame, several threads decode what is needed at once.
    isSceneNew = true;
}

std::vector<std::string> Atlases::LoadedPages() const {
    return FilesOf([](const AtlasPage& page) { return page.texture != nullptr; });
}

std::vector<std::string> Atlases::HeldPages() const {
    return FilesOf([](const AtlasPage& page) { return page.holders > 0; });
}

std::vector<std::string> Atlases::FilesOf(const std::function<bool(const AtlasPage&)>& isWanted) const {
    std::vector<std::string> files;
    for (const auto& [name, atlas] : atlases) {
        for (const AtlasPage& page : atlas.pages) {
            if (isWanted(page)) {
                files.push_back(page.file);
            }
        }
    }
    return files;
}

void Atlases::LoadUrgent(Device& device) {
    std::vector<AtlasPage*> missing;
    ForEachPage([&](AtlasPage& page) {
        if (page.holders > 0 && page.isUrgent && !page.texture) {
            missing.push_back(&page);
        }
    });
    for (size_t index = 0; index < missing.size(); ++index) {
        for (size_t next = index; next < std::min(index + kMostDecoders, missing.size()); ++next) {
            StartDecoding(*missing[next]);
        }
        Load(*missing[index], device);
    }
}

void Atlases::LoadAhead(Device& device) {
    int decoding = 0;
    bool hasLoaded = false;
    ForEachPage([&](AtlasPage& page) {
        if (page.holders == 0 || page.texture) {
            return;
        }
        // Uploading takes its time too, so each frame has only one.
        if (!hasLoaded && IsDecoded(page)) {
            Load(page, device);
            hasLoaded = true;
        } else if (decoding < kMostDecoders) {
            StartDecoding(page);
            ++decoding;
        }
    });
}

void Atlases::UnloadAbandoned() {
    ForEachPage([this](AtlasPage& page) {
        // An old look may still be fading. And dropping a page that is being decoded would wait for that.
        const bool isInUse = std::exchange(page.wasDrawn, false) && !isSceneNew;
        const bool isBusy = page.decoding.valid() && !IsDecoded(page);
        if (!page.isAbandoned || isInUse || isBusy) {
            return;
        }
        page.isAbandoned = false;
        if (page.holders == 0) {
            page.texture.reset();
            page.decoding = {};
            page.isUrgent = false;
        }
    });
}

/// A page that cannot be read becomes one clear texel, so that it is reported only once.
Texture& Atlases::Load(AtlasPage& page, Device& device) {
    if (!page.texture) {
        StartDecoding(page);
        const DecodedPicture picture = page.decoding.get();
        if (!picture.Fault().empty()) {
            LogError("{}", picture.Fault());
        }
        page.texture = std::make_unique<Texture>(device, picture);
        decodedBytes += page.texture->Bytes();
    }
    return *page.texture;
}

const Texture& Atlases::PageToDraw(const SpriteEntry& entry, Device& device) {
    AtlasPage& page = entry.atlas->pages[entry.page];
    page.wasDrawn = true;
    return Load(page, device);
}

TextureRegion Atlases::RegionOf(Sprite sprite, Device& device, float pixelsPerTexel) {
    SpriteEntry& entry = *sprite.entry;
    const Texture& page = PageToDraw(entry, device);
    return pixelsPerTexel < kSmallestSmoothScale
               ? copies.HalfSize(entry.halfSizeCopy, page, entry.texels, device)
               : TextureRegion::Of(page, entry.texels);
}

TextureRegion Atlases::GreyRegionOf(Sprite sprite, Device& device) {
    SpriteEntry& entry = *sprite.entry;
    return copies.Grey(entry.greyCopy, PageToDraw(entry, device), entry.texels, device);
}

} // namespace plum
