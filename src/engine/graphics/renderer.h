#pragma once

#include "engine/graphics/device/device.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/frame_kind.h"

#include <memory>
#include <vector>

namespace plum {

class Camera;
class GlyphCache;
class Painter;
class RenderTarget;

/// Draws the running game's scene, camera by camera. It is reached with `PerGame<Renderer>()`, and costs
/// nothing until it is given a window's device or asked for a picture.
class Renderer : public Object {
public:
    Renderer();
    ~Renderer();

    /// Must come before anything is drawn.
    void UseDevice(std::shared_ptr<Device> newDevice);

    /// Null while there is none.
    Device* OpenDevice() const { return device.get(); }

    /// Opens an offscreen device if there is none; null when that fails.
    Device* RequireDevice();

    /// For when the graphics card has forgotten all textures.
    void StartAgain();

    /// Draws one frame into a texture of the screen's size, or with null into the window.
    void DrawFrame(Texture* screen, FrameKind kind);
    void Capture(Camera& camera, std::shared_ptr<RenderTarget> into);

    int DrawCallsOfLastFrame() const { return drawCalls; }

private:
    struct PendingCapture {
        Ref<Camera> camera;
        std::shared_ptr<RenderTarget> into;
    };

    void DrawIntoTarget(const Camera& camera, RenderTarget& target);
    void DrawView(const Camera& camera, const Rect& pixels);
    /// Ends and begins masks until exactly this one and those around it are open.
    void SwitchMask(int wanted);
    bool IsMaskWithin(int inner, int outer) const;
    Rect WorldAreaOfMask(int index) const;

    std::shared_ptr<Device> device;
    std::unique_ptr<GlyphCache> glyphs;
    std::unique_ptr<Painter> painter;
    DrawList list;
    std::vector<Camera*> cameras;
    std::vector<LayerId> layers;
    std::vector<PendingCapture> pendingCaptures;
    int openMask = DrawList::kNoMask;
    int drawCalls = 0;
};

} // namespace plum
