// The scene `Gallery` shows developers what the engine offers. This file has its pages, and the samples that
// need a little code.

#include "engine/effects/particle_system.h"
#include "engine/graphics/label.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/slider.h"

namespace plum {
namespace {

/// Shows one page at a time; each is a prefab in `assets/prefabs/gallery`.
class Gallery : public Component {
    void OnCreate() override { Turn(0); }

    void Turn(int by) {
        const int count = static_cast<int>(pages.size());
        index = (index + by + count) % count;
        if (page) {
            page->Destroy();
        }
        page = Instantiate("gallery/" + pages.at(index));
        title->SetText(page->name);
    }

    std::vector<std::string> pages;
    Ref<Label> title;

    FIELDS(Gallery, pages, title);
    HANDLERS(Turn);

    Ref<SceneObject> page;
    int index = 0;
};

/// Gives some of the widgets something to do.
class WidgetSamples : public Component {
    void FillBar() { bar->TweenTo(bar->Value() < bar->MaxValue() ? bar->MaxValue() : 0, 0.5f); }

    void Burst() { burst->Play(); }

    Ref<Slider> bar;
    Ref<ParticleSystem> burst;

    FIELDS(WidgetSamples, bar, burst);
    HANDLERS(FillBar, Burst);
};

/// Animates the samples whose shape is made in code.
class ShapeSamples : public Component {
    void OnCreate() override {
        band->AddBand(bandLine, bandWidth, bandWidth, true);
        wiped->wipeFrom = wipeFrom;
        TweenField(wiped, wiped->wipe, 0, 1.5f).SetEase(Ease::Linear).SetLoops(kForever, Loop::Yoyo);
    }

    void OnUpdate() override {
        constexpr int kCells = 8;
        const auto phase = static_cast<float>(GameClock().Time()) * 2 * kPi;

        flag->SetGrid(flag->Owner()->LocalRect(), kCells, kCells);
        for (Vertex& vertex : flag->vertices) {
            vertex.position.y += flagSwing * std::sin(phase - 2 * kPi * vertex.uv.x);
        }
    }

    Ref<MeshRenderer> band;
    std::vector<Vec2> bandLine;
    float bandWidth = 1;
    Ref<MeshRenderer> flag;
    float flagSwing = 0;
    Ref<SpriteRenderer> wiped;
    Sprite wipeFrom;

    FIELDS(ShapeSamples, band, bandLine, bandWidth, flag, flagSwing, wiped, wipeFrom);
};

} // namespace

REGISTER_COMPONENT(Gallery);
REGISTER_COMPONENT(WidgetSamples);
REGISTER_COMPONENT(ShapeSamples);

} // namespace plum
