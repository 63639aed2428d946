#include "engine/graphics/device/device.h"

#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>
#include <utility>

namespace plum {
namespace {

/// Leaves room for the title bar and for panels that the desktop does not report.
constexpr float kShareOfDesktop = 0.9f;
constexpr int kSmallestWindow = 240;

SDL_BlendMode Compose(SDL_BlendFactor source, SDL_BlendFactor target) {
    return SDL_ComposeCustomBlendMode(source, target, SDL_BLENDOPERATION_ADD, source, target,
                                      SDL_BLENDOPERATION_ADD);
}

SDL_BlendMode ToSdl(DeviceBlend blend) {
    switch (blend) {
    case DeviceBlend::Over: return Compose(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
    case DeviceBlend::Keep: return Compose(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA);
    case DeviceBlend::Erase: return Compose(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
    case DeviceBlend::Replace: break;
    }
    return SDL_BLENDMODE_NONE;
}

/// Checked before SDL searches for a display, because that search makes the display libraries print errors.
bool MayHaveDisplay() {
#if defined(__linux__) && !defined(__ANDROID__)
    return SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY") || SDL_getenv("SDL_VIDEODRIVER");
#else
    return true;
#endif
}

/// SDL falls back on drivers that show nothing when it finds no display.
bool DriverShowsWindows() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

void SetCommonHints() {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
}

/// Requesting the renderer's kind of context up front keeps SDL from creating the window twice.
void AskForOpenGlEs2() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
}

void SetIcon(SDL_Window* window) {
    SDL_Surface* icon = IMG_Load(resources::Locate("icon.png").c_str());
    if (!icon) {
        LogError("Cannot read the window's icon: {}", SDL_GetError());
        return;
    }
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

Rect RectOf(PixelRect part) {
    return {Vec2(part.x, part.y), Vec2(part.x + part.width, part.y + part.height)};
}

std::array<DeviceVertex, 4> Stretched(const Texture& source, PixelRect part, const Rect& place) {
    const Vec2 from = RectOf(part).min / source.Size();
    const Vec2 to = RectOf(part).max / source.Size();
    const Pixel white{255, 255, 255, 255};
    return {{{place.min, white, from},
             {{place.max.x, place.min.y}, white, {to.x, from.y}},
             {place.max, white, to},
             {{place.min.x, place.max.y}, white, {from.x, to.y}}}};
}

double AreaOf(std::span<const DrawCall> calls) {
    double area = 0;
    for (const DrawCall& call : calls) {
        for (size_t index = 0; index < call.indices.size(); index += 3) {
            const Vec2 corner = call.vertices[call.indices[index]].position;
            const Vec2 one = call.vertices[call.indices[index + 1]].position - corner;
            const Vec2 other = call.vertices[call.indices[index + 2]].position - corner;
            area += std::abs(one.x * other.y - one.y * other.x) / 2;
        }
    }
    return area;
}

} // namespace

Texture::Texture(Device& owner, int width, int height, Use use)
    : device(owner.shared_from_this()), use(use), width(std::max(width, 1)), height(std::max(height, 1)) {
    Create();
    device->textures.push_back(this);
    device->textureBytes += Bytes();
}

void Texture::Create() {
    const int access = use == Use::Target ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC;
    handle = SDL_CreateTexture(device->renderer, SDL_PIXELFORMAT_RGBA32, access, Width(), Height());
    if (!handle) {
        LogError("Cannot make a texture of {} x {}: {}", width, height, SDL_GetError());
    }
}

Texture::Texture(Device& owner, const Bitmap& bitmap)
    : Texture(owner, bitmap.width, bitmap.height, Use::Picture) {
    Write(0, 0, bitmap);
}

Texture::Texture(Device& owner, const DecodedPicture& picture)
    : Texture(owner, picture.Width(), picture.Height(), Use::Picture) {
    if (handle) {
        SDL_UpdateTexture(handle, nullptr, picture.Pixels(), picture.BytesInARow());
    }
}

Texture::~Texture() {
    device->Flush();
    if (device->target == this) {
        device->SetTarget(nullptr);
    }
    device->textureBytes -= Bytes();
    std::erase(device->textures, this);
    if (handle) {
        SDL_DestroyTexture(handle);
    }
}

void Texture::Write(int x, int y, const Bitmap& bitmap) {
    if (handle && !bitmap.pixels.empty()) {
        const SDL_Rect area{x, y, bitmap.width, bitmap.height};
        SDL_UpdateTexture(handle, &area, bitmap.pixels.data(), bitmap.width * sizeof(Pixel));
    }
}

std::shared_ptr<Device> Device::OpenWindow(const std::string& title, Vec2 designSize) {
    SetCommonHints();
    std::shared_ptr<Device> device(new Device);
    if (!MayHaveDisplay() || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || !DriverShowsWindows()) {
        LogError("There is no display to open a window on");
        return nullptr;
    }

    SDL_Rect desktop{0, 0, 1280, 720};
    SDL_GetDisplayUsableBounds(0, &desktop);
    const Vec2 room = kShareOfDesktop * Vec2(desktop.w, desktop.h) / designSize;
    const Vec2 size = glm::round(designSize * std::min({room.x, room.y, 1.0f}));

    AskForOpenGlEs2();
    device->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      static_cast<int>(size.x), static_cast<int>(size.y),
                                      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!device->CreateRenderer()) {
        return nullptr;
    }
    SDL_SetWindowMinimumSize(device->window, kSmallestWindow, kSmallestWindow);
    SetIcon(device->window);
    return device;
}

std::shared_ptr<Device> Device::OpenOffscreen() {
    SetCommonHints();
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    std::shared_ptr<Device> device(new Device);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        AskForOpenGlEs2();
        device->window = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    }
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    return device->CreateRenderer() ? device : nullptr;
}

bool Device::CreateRenderer() {
    // Here, because the threads that decode pictures would race to do it.
    IMG_Init(IMG_INIT_PNG);
    if (window) {
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_TARGETTEXTURE);
    }
    if (!renderer) {
        LogError("Cannot start drawing with OpenGL ES 2: {}", SDL_GetError());
        return false;
    }
    if (SDL_SetRenderDrawBlendMode(renderer, ToSdl(DeviceBlend::Over)) != 0) {
        LogError("Cannot draw without OpenGL ES 2: install libegl1, libgles2 and libgl1-mesa-dri");
        return false;
    }
    return true;
}

Device::~Device() {
    if (renderer) {
        SDL_DestroyRenderer(renderer);
    }
    if (window) {
        SDL_DestroyWindow(window);
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Device::SetTarget(Texture* texture) {
    isPassOpen &= texture == target;
    target = texture;
}

Vec2 Device::TargetPixels() const {
    return target ? target->Size() : WindowPixels();
}

DrawQueue& Device::Queue() {
    if (!std::exchange(isPassOpen, true)) {
        queue.Begin({target, TargetPixels()});
    }
    return queue;
}

void Device::Clear(Pixel color) {
    queue.Begin({target, TargetPixels(), color});
    isPassOpen = true;
}

void Device::AddPolygon(const Texture* texture, DeviceBlend blend, std::span<const DeviceVertex> corners) {
    Queue().Add(texture, blend, corners);
}

void Device::Cover(std::span<const Vec2> polygon) {
    Queue().Cover(polygon);
}

void Device::Stretch(const Texture& source, PixelRect part) {
    AddPolygon(&source, DeviceBlend::Replace, Stretched(source, part, {Vec2(0), TargetPixels()}));
}

void Device::CopyAhead(const Texture& source, PixelRect part, Texture& into, PixelRect place) {
    if (std::exchange(copyTarget, &into) != &into) {
        copies.Begin({&into, into.Size()});
    }
    copies.Add(&source, DeviceBlend::Replace, Stretched(source, part, RectOf(place)));
}

void Device::Flush() {
    copyTarget = nullptr;
    Drain(copies);
    isPassOpen = false;
    Drain(queue);
}

void Device::Drain(DrawQueue& waiting) {
    waiting.Drain([this](const DrawQueue::Pass& pass, std::span<const DrawCall> calls) {
        drawCalls += static_cast<int>(calls.size());
        if (countsOnly) {
            pixelsFilled += AreaOf(calls);
        } else {
            Send(pass, calls);
        }
    });
}

void Device::Send(const DrawQueue::Pass& pass, std::span<const DrawCall> calls) {
    SDL_SetRenderTarget(renderer, pass.target ? pass.target->handle : nullptr);
    if (const std::optional<Pixel> color = pass.clear) {
        SDL_SetRenderDrawColor(renderer, color->r, color->g, color->b, color->a);
        SDL_RenderClear(renderer);
    }

    for (const DrawCall& call : calls) {
        SDL_Texture* texture = call.texture ? call.texture->handle : nullptr;
        if (texture) {
            SDL_SetTextureBlendMode(texture, ToSdl(call.blend));
        } else {
            SDL_SetRenderDrawBlendMode(renderer, ToSdl(call.blend));
        }

        static_assert(sizeof(DeviceVertex) == sizeof(SDL_Vertex));
        SDL_RenderGeometry(renderer, texture, reinterpret_cast<const SDL_Vertex*>(call.vertices.data()),
                           static_cast<int>(call.vertices.size()), call.indices.data(),
                           static_cast<int>(call.indices.size()));
    }
}

void Device::Present() {
    Flush();
    SDL_RenderPresent(renderer);
}

void Device::StartAgain() {
    // It frees all textures.
    SDL_DestroyRenderer(std::exchange(renderer, nullptr));
    CreateRenderer();
    for (Texture* texture : textures) {
        texture->Create();
        // New memory may hold noise, and a captured picture is shown until its next capture.
        texture->Write(0, 0, Bitmap(texture->width, texture->height));
    }
}

Bitmap Device::Read(PixelRect part) {
    Flush();
    return Fetch(target, part);
}

Bitmap Device::ReadCopy(Texture& texture, PixelRect part) {
    copyTarget = nullptr;
    Drain(copies);
    return Fetch(&texture, part);
}

Bitmap Device::Fetch(Texture* from, PixelRect part) {
    SDL_SetRenderTarget(renderer, from ? from->handle : nullptr);
    Bitmap bitmap(part.width, part.height);
    const SDL_Rect area{part.x, part.y, part.width, part.height};
    if (SDL_RenderReadPixels(renderer, &area, SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(),
                             part.width * sizeof(Pixel)) != 0) {
        LogError("Cannot read back what was drawn: {}", SDL_GetError());
    }
    return bitmap;
}

void Device::ResizeWindow(Vec2 pixels) {
    // The system measures windows in points, which on a dense display are larger than pixels.
    int widthInPoints = 0;
    SDL_GetWindowSize(window, &widthInPoints, nullptr);
    const Vec2 points = pixels * static_cast<float>(widthInPoints) / WindowPixels().x;
    SDL_SetWindowSize(window, static_cast<int>(points.x), static_cast<int>(points.y));
}

Vec2 Device::WindowPixels() const {
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return Vec2(std::max(width, 1), std::max(height, 1));
}

float Device::PixelDensity() const {
    int width = 0;
    SDL_GetWindowSize(window, &width, nullptr);
    return WindowPixels().x / std::max(width, 1);
}

} // namespace plum
