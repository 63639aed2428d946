#pragma once

#include "engine/base/math.h"
#include "engine/graphics/device/bitmap.h"
#include "engine/graphics/device/draw_queue.h"

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace plum {

class Device;

/// A picture on the graphics card. It keeps its device alive, so the two may end in any order.
class Texture {
public:
    enum class Use {
        Picture,
        Target
    };

    Texture(Device& device, int width, int height, Use use);
    Texture(Device& device, const Bitmap& bitmap);
    Texture(Device& device, const DecodedPicture& picture);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    void Write(int x, int y, const Bitmap& bitmap);

    int Width() const { return width; }

    int Height() const { return height; }

    Vec2 Size() const { return Vec2(width, height); }

    std::size_t Bytes() const { return sizeof(Pixel) * width * height; }

private:
    friend class Device;

    void Create();

    std::shared_ptr<Device> device;
    Use use;
    SDL_Texture* handle = nullptr;
    int width = 0;
    int height = 0;
};

/// The graphics card and the window it draws to, seen through SDL's 2D renderer on OpenGL ES 2. Everything
/// drawn waits in a `DrawQueue` until it is flushed.
class Device : public std::enable_shared_from_this<Device> {
public:
    /// A resizable window, as large as fits the desktop. Logs an error and returns null if there is no
    /// display.
    static std::shared_ptr<Device> OpenWindow(const std::string& title, Vec2 designSize);
    /// A device for pictures only, which needs no display.
    static std::shared_ptr<Device> OpenOffscreen();

    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;
    ~Device();

    /// Null means the window.
    void SetTarget(Texture* texture);

    Texture* Target() const { return target; }

    void Clear(Pixel color);
    /// Adds a convex polygon; without a texture it is drawn in its vertices' colours.
    void AddPolygon(const Texture* texture, DeviceBlend blend, std::span<const DeviceVertex> corners);
    /// A promise that what is added next will cover this convex polygon with opaque colour.
    void Cover(std::span<const Vec2> polygon);
    /// Replaces the whole target by a part of a texture.
    void Stretch(const Texture& source, PixelRect part);
    /// Stretches a part of one texture over a part of another. It runs before all queued drawing, so that the
    /// GPU does not have to switch targets in between.
    void CopyAhead(const Texture& source, PixelRect part, Texture& into, PixelRect place);
    void Flush();
    void Present();
    /// For when the system has taken the graphics card's memory away, as a phone may do to a game in the
    /// background. All textures are empty after it.
    void StartAgain();

    /// Waits for the GPU and reads back a part of the target.
    Bitmap Read(PixelRect part);
    /// The same for what `CopyAhead` has put into a texture. All other drawing stays queued.
    Bitmap ReadCopy(Texture& texture, PixelRect part);

    Vec2 WindowPixels() const;
    void ResizeWindow(Vec2 pixels);
    /// Pixels for each unit in which the desktop reports pointer positions.
    float PixelDensity() const;

    int DrawCalls() const { return drawCalls; }

    std::size_t TextureBytes() const { return textureBytes; }

    /// For benchmarks: from now on draw calls are prepared and counted, and so is the area of their
    /// triangles, but they are not sent. A software driver would draw them on the CPU.
    void CountOnly() { countsOnly = true; }

    /// Since `CountOnly`.
    double PixelsFilled() const { return pixelsFilled; }

private:
    friend class Texture;

    Device() = default;
    bool CreateRenderer();
    Vec2 TargetPixels() const;
    /// The queue, with a pass begun on the current target.
    DrawQueue& Queue();
    void Drain(DrawQueue& waiting);
    Bitmap Fetch(Texture* from, PixelRect part);
    void Send(const DrawQueue::Pass& pass, std::span<const DrawCall> calls);

    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::vector<Texture*> textures;
    Texture* target = nullptr;
    DrawQueue queue;
    bool isPassOpen = false;
    DrawQueue copies;
    /// The target of the open pass of `copies`.
    Texture* copyTarget = nullptr;
    bool countsOnly = false;
    double pixelsFilled = 0;
    int drawCalls = 0;
    std::size_t textureBytes = 0;
};

} // namespace plum
