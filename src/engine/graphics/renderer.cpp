#include "engine/graphics/renderer.h"

#include "engine/base/lists.h"
#include "engine/game.h"
#include "engine/graphics/atlases.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/text/glyph_cache.h"

namespace plum {

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

void Renderer::UseDevice(std::shared_ptr<Device> newDevice) {
    device = std::move(newDevice);
    glyphs = std::make_unique<GlyphCache>(*device);
    painter = std::make_unique<Painter>(*device, *glyphs);
    GameScenes().loaded.Add(this, [this] { glyphs->MakeRoom(); });
}

Device* Renderer::RequireDevice() {
    if (!device) {
        if (std::shared_ptr<Device> offscreen = Device::OpenOffscreen()) {
            UseDevice(std::move(offscreen));
        }
    }
    return device.get();
}

void Renderer::StartAgain() {
    glyphs->Clear();
    PerGame<Atlases>().StartAgain();
    device->StartAgain();
}

void Renderer::DrawFrame(Texture* screen, FrameKind kind) {
    const int callsBefore = device->DrawCalls();
    glyphs->BeginFrame(kind);
    PerGame<Atlases>().BeginFrame(*device, kind);
    list.Collect();
    Camera::ListActive(cameras);

    for (const PendingCapture& capture : std::exchange(pendingCaptures, {})) {
        if (capture.camera) {
            DrawIntoTarget(*capture.camera, *capture.into);
        }
    }
    for (const Camera* camera : cameras) {
        if (camera->target) {
            DrawIntoTarget(*camera, *camera->target);
        }
    }

    device->SetTarget(screen);
    device->Clear({0, 0, 0, 255});
    const Rect viewport = Viewport();
    const float height = Game::Current().ScreenSize().y;
    const Rect fromTop{{viewport.min.x, height - viewport.max.y}, {viewport.max.x, height - viewport.min.y}};
    for (const Camera* camera : cameras) {
        if (!camera->target) {
            DrawView(*camera, fromTop);
        }
    }
    device->Flush();
    glyphs->EndFrame();

    drawCalls = device->DrawCalls() - callsBefore;
    painter->DropIdleSheets();
}

void Renderer::Capture(Camera& camera, std::shared_ptr<RenderTarget> into) {
    if (!device) {
        std::erase_if(pendingCaptures,
                      [&](const PendingCapture& old) { return !old.camera || old.into == into; });
        pendingCaptures.push_back({&camera, std::move(into)});
        return;
    }
    glyphs->BeginFrame(FrameKind::Still);
    list.Collect();
    DrawIntoTarget(camera, *into);
}

void Renderer::DrawIntoTarget(const Camera& camera, RenderTarget& target) {
    device->SetTarget(&target.Prepare(*device));
    device->Clear({});
    DrawView(camera, {Vec2(0), target.Size()});
    device->Flush();
    target.Blur(*device);
}

void Renderer::DrawView(const Camera& camera, const Rect& pixels) {
    const Rect view =
        Rect::Around(camera.WorldView().Center() + camera.ShakeOffset(), camera.WorldView().Size());
    painter->BeginCamera(view, pixels);
    if (camera.background) {
        painter->BeginGraphic({.color = *camera.background}, Affine(), view);
        painter->DrawSprite({}, view);
    }

    layers.clear();
    for (const std::string& name : camera.layers) {
        layers.push_back(LayerNamed(name));
    }

    list.ForEach([&](const DrawList::Item& item) {
        if (!Contains(layers, item.state.layer)) {
            return;
        }
        SwitchMask(item.state.mask);

        Graphic& graphic = *item.graphic;
        const Painter::Look look{.color = graphic.color,
                                 .opacity = item.state.opacity,
                                 .brightness = graphic.brightness,
                                 .flash = graphic.flash,
                                 .grey = graphic.grey || item.state.grey,
                                 .additive = graphic.blend == Blend::Additive};
        painter->BeginGraphic(look, item.state.toWorld, item.state.clip);
        Guarded("drawing", [&] { graphic.Draw(*painter); });
    });
    SwitchMask(DrawList::kNoMask);
}

// The content of a mask is drawn onto a sheet. When the mask ends, its shape is drawn onto a second sheet,
// which cuts the first, and the result is drawn over the picture.
void Renderer::SwitchMask(int wanted) {
    while (!IsMaskWithin(wanted, openMask)) {
        const DrawList::MaskUse& use = list.MaskAt(openMask);
        painter->BeginSheet(WorldAreaOfMask(openMask));
        painter->BeginGraphic({}, use.state.toWorld, use.state.clip);
        use.mask->DrawShape(*painter);
        painter->CloseSheet(use.mask->inverted ? DeviceBlend::Erase : DeviceBlend::Keep);
        painter->CloseSheet(DeviceBlend::Over);
        openMask = use.state.mask;
    }

    if (wanted != openMask) {
        SwitchMask(list.MaskAt(wanted).state.mask);
        const DrawList::MaskUse& use = list.MaskAt(wanted);
        painter->BeginSheet(use.mask->inverted ? use.state.clip : WorldAreaOfMask(wanted));
        openMask = wanted;
    }
}

bool Renderer::IsMaskWithin(int inner, int outer) const {
    while (inner != outer && inner != DrawList::kNoMask) {
        inner = list.MaskAt(inner).state.mask;
    }
    return inner == outer;
}

Rect Renderer::WorldAreaOfMask(int index) const {
    const DrawList::MaskUse& use = list.MaskAt(index);
    return use.state.toWorld.BoundsOf(use.mask->Area());
}

} // namespace plum
