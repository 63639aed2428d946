#pragma once

#include "engine/base/math.h"
#include "engine/graphics/device/bitmap.h"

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
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    void Write(int x, int y, const Bitmap& bitmap);

    int Width() const { return width; }

    int Height() const { return height; }

    Vec2 Size() const { return Vec2(width, height); }

private:
    friend class Device;

    std::size_t Bytes() const { return sizeof(Pixel) * width * height; }

    std::shared_ptr<Device> device;
    SDL_Texture* handle = nullptr;
    int width = 0;
    int height = 0;
};

/// A corner of a triangle, in the target's pixels from its top left corner.
struct DeviceVertex {
    Vec2 position;
    Pixel color;
    Vec2 uv;
};

/// How triangles combine with what the target already holds.
enum class DeviceBlend {
    /// Covers by its alpha. With an alpha of 0 this adds light, so glows need no batch of their own.
    Over,
    Replace,
    /// Keeps the target only where the source is opaque.
    Keep,
    /// Keeps the target only where the source is clear.
    Erase
};

/// One batch of triangles.
struct DrawCall {
    const Texture* texture = nullptr;
    DeviceBlend blend = DeviceBlend::Over;
    std::vector<DeviceVertex> vertices;
    std::vector<int> indices;
};

/// The graphics card and the window it draws to, seen through SDL's 2D renderer on OpenGL ES 2.
/// Polygons are gathered and sent in one call for as long as texture, blending and target stay the same.
class Device : public std::enable_shared_from_this<Device> {
public:
    /// A resizable window, as large as fits the desktop. Null, after one error line, without a display.
    static std::shared_ptr<Device> OpenWindow(const std::string& title, Vec2 designSize);
    /// A device for pictures only, which needs no display.
    static std::shared_ptr<Device> OpenOffscreen();

    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;
    ~Device();

    /// Null stands for the window.
    void SetTarget(Texture* texture);

    Texture* Target() const { return target; }

    void Clear(Pixel color);
    /// Adds a convex polygon; without a texture it is drawn in its vertices' colours.
    void AddPolygon(const Texture* texture, DeviceBlend blend, std::span<const DeviceVertex> corners);
    /// Replaces the whole target by a part of a texture.
    void Stretch(const Texture& source, PixelRect part);
    void Flush();
    void Submit(const DrawCall& call);
    void Present();

    /// Waits for the card and fetches a part of the target.
    Bitmap Read(PixelRect part);

    Vec2 WindowPixels() const;
    void ResizeWindow(Vec2 pixels);
    /// Pixels for each unit in which the desktop reports pointer positions.
    float PixelDensity() const;

    int DrawCalls() const { return drawCalls; }

    std::size_t TextureBytes() const { return textureBytes; }

    /// While set, a copy of every batch is added to the list.
    void RecordInto(std::vector<DrawCall>* list) { recording = list; }

private:
    friend class Texture;

    Device() = default;
    bool CreateRenderer();

    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    Texture* target = nullptr;
    DrawCall batch;
    std::vector<DrawCall>* recording = nullptr;
    int drawCalls = 0;
    std::size_t textureBytes = 0;
};

} // namespace plum
