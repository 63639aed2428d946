#include "engine/platform/window.h"

#include "engine/game.h"
#include "engine/graphics/renderer.h"
#include "engine/platform/frame_pacer.h"
#include "engine/platform/stopwatch.h"
#include "engine/platform/window_events.h"

#include <SDL.h>

#include <chrono>
#include <csignal>
#include <thread>

namespace plum {
namespace {

/// How often a paused game checks whether it should quit.
constexpr int kPausedWaitMilliseconds = 100;

/// Global, because a signal handler can safely set only such a flag.
volatile std::sig_atomic_t toldToEnd = 0;

struct WantedWindowSize {
    std::optional<Vec2> pixels;
};

void ListenForSignals() {
    toldToEnd = 0;
    for (const int signal : {SIGTERM, SIGINT, SIGHUP}) {
        std::signal(signal, [](int) { toldToEnd = 1; });
    }
}

void SetInputHints() {
    // Each touch is to count once: as a finger or as the mouse, never as both.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Otherwise a phone turns a resizable window with it.
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
}

} // namespace

bool RunInWindow(Game& game, const std::string& title, const std::function<void()>& start) {
    SetInputHints();
    const std::shared_ptr<Device> device = Device::OpenWindow(title, game.ScreenSize());
    if (!device) {
        return false;
    }

    ListenForSignals();
    Renderer& renderer = PerGame<Renderer>();
    renderer.UseDevice(device);
    game.SetScreenSize(device->WindowPixels());
    if (start) {
        start();
    }

    // A new scene is not drawn until its start hooks have set it up, one frame after its creation.
    const Object loop;
    int64_t sceneFrame = GameClock().Frame();
    GameScenes().loaded.Add(&loop, [&] { sceneFrame = GameClock().Frame(); });

    WindowEvents events(game, *device);
    FramePacer pacer(StopwatchSeconds());
    while (!game.IsQuitRequested() && !toldToEnd) {
        if (const auto pixels = std::exchange(PerGame<WantedWindowSize>().pixels, std::nullopt)) {
            device->ResizeWindow(*pixels);
        }
        events.Poll();
        if (events.IsOutOfSight()) {
            SDL_WaitEventTimeout(nullptr, kPausedWaitMilliseconds);
            pacer = FramePacer(StopwatchSeconds());
            continue;
        }

        for (int due = pacer.TakeDueTicks(StopwatchSeconds()); due > 0 && !game.IsQuitRequested(); --due) {
            game.Tick();
        }
        if (GameClock().Frame() != sceneFrame || game.IsHeld()) {
            renderer.DrawFrame(nullptr, FrameKind::Moving);
            device->Present();
        }
        std::this_thread::sleep_for(std::chrono::duration<double>(pacer.NextTickTime() - StopwatchSeconds()));
    }

    game.Quit();
    return true;
}

void RequestWindowSize(Vec2 pixels) {
    if (Game::Current().Options().headless) {
        Game::Current().SetScreenSize(pixels);
    } else {
        PerGame<WantedWindowSize>().pixels = pixels;
    }
}

} // namespace plum
