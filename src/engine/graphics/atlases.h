#pragma once

#include "engine/base/ref.h"
#include "engine/graphics/device/device.h"
#include "engine/graphics/picture_copies.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture_region.h"

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace plum {

struct Atlas;

/// Where a picture is clear and where it is opaque, from (0, 0) at the bottom left to (1, 1).
struct SpriteShape {
    /// A convex polygon round all that is not clear. Empty when it would save too little.
    std::vector<Vec2> hull;
    std::vector<Rect> opaque;
};

/// What is known about one sprite name. `atlas` is null if there is no such picture.
struct SpriteEntry {
    std::string name;
    Atlas* atlas = nullptr;
    int page = 0;
    PixelRect texels;
    Vec2 size{0};
    Vec2 pivot{0.5f};
    float pixelsPerUnit = 100;
    SpriteBorder border;
    std::vector<Vec2> outline;
    SpriteShape shape;
    PictureCopies::Copy halfSizeCopy;
    PictureCopies::Copy greyCopy;
};

struct AtlasPage {
    std::string file;
    std::unique_ptr<Texture> texture;
    /// While another thread reads the file.
    std::future<DecodedPicture> decoding;
    int holders = 0;
    /// Somebody needs it in the first frame of the scene.
    bool isUrgent = false;
    /// Nothing holds it any more. It is unloaded before the next frame, unless it is held again or still
    /// drawn.
    bool isAbandoned = false;
    bool wasDrawn = false;
};

struct Atlas {
    /// Null when there is no such atlas.
    const Json* index = nullptr;
    std::vector<AtlasPage> pages;
};

/// The running game's baked pictures. Their sizes are always known; textures are loaded only while needed.
/// What is held when a scene begins is loaded before its first frame. What is held later, or is not urgent,
/// is decoded by other threads; drawing it before that is done waits for them.
class Atlases : public Object {
public:
    Atlases();

    /// An unknown name gives an entry without an atlas, and logs nothing.
    SpriteEntry& Find(std::string_view name);
    /// Like `Find`, but logs an unknown name once.
    SpriteEntry& Require(std::string_view name);

    /// Takes the name of an atlas, or of one picture, which holds only the page that it is on.
    void Hold(const std::string& name, bool isUrgent);
    void Release(const std::string& name);
    /// Their grey copies are made as the next frame begins, if it is a `FrameKind::Moving` one.
    void PrepareGrey(std::span<const Sprite> pictures);
    /// Unloads abandoned atlases before it loads held ones, so that two scenes are never in memory together.
    void BeginFrame(Device& device, FrameKind kind);
    /// Reads all pictures again.
    void StartAgain();
    /// The files of the pages that are on the graphics card.
    std::vector<std::string> LoadedPages() const;
    /// The files of the pages that somebody has asked for. Any other page is loaded by the frame that draws
    /// from it.
    std::vector<std::string> HeldPages() const;

    /// All that was decoded since the game began, in bytes of texture.
    std::size_t DecodedBytes() const { return decodedBytes; }

    /// Loads the page if needed. `pixelsPerTexel` says how large it is going to appear.
    TextureRegion RegionOf(Sprite sprite, Device& device, float pixelsPerTexel);
    TextureRegion GreyRegionOf(Sprite sprite, Device& device);

    static Vec2 TexelsOf(Sprite sprite) {
        return Vec2(sprite.entry->texels.width, sprite.entry->texels.height);
    }

    static const SpriteShape& ShapeOf(Sprite sprite) { return sprite.entry->shape; }

private:
    Atlas& AtlasNamed(std::string_view name);
    template <class Visit>
    void ForEachPage(Visit visit);
    std::vector<std::string> FilesOf(const std::function<bool(const AtlasPage&)>& isWanted) const;
    template <class Visit>
    void ForEachPageOf(const std::string& name, Visit visit);
    void UnloadAbandoned();
    /// Waits for all pages that are needed at once.
    void LoadUrgent(Device& device);
    /// Takes over what the other threads have decoded, and gives them the next pages.
    void LoadAhead(Device& device);
    Texture& Load(AtlasPage& page, Device& device);
    const Texture& PageToDraw(const SpriteEntry& entry, Device& device);

    std::map<std::string, Atlas, std::less<>> atlases;
    std::map<std::string, SpriteEntry, std::less<>> sprites;
    std::vector<const SpriteEntry*> reported;
    PictureCopies copies;
    std::vector<Sprite> greysToPrepare;
    bool isSceneNew = true;
    std::size_t decodedBytes = 0;
};

} // namespace plum
