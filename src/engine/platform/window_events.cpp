#include "engine/platform/window_events.h"

#include "engine/game.h"
#include "engine/graphics/renderer.h"
#include "engine/input/input.h"

#include <SDL.h>

namespace plum {
namespace {

std::optional<Key> KeyOf(SDL_Keycode code) {
    if (code >= SDLK_a && code <= SDLK_z) {
        return static_cast<Key>(static_cast<int>(Key::A) + code - SDLK_a);
    }
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_SPACE: return Key::Space;
    case SDLK_LCTRL: return Key::LeftControl;
    case SDLK_LSHIFT: return Key::LeftShift;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    default: return std::nullopt;
    }
}

std::optional<PointerButton> ButtonOf(Uint8 button) {
    switch (button) {
    case SDL_BUTTON_LEFT: return PointerButton::Left;
    case SDL_BUTTON_RIGHT: return PointerButton::Right;
    default: return std::nullopt;
    }
}

} // namespace

void WindowEvents::Poll() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        Handle(event);
    }

    if (device.WindowPixels() != game.ScreenSize()) {
        game.SetScreenSize(device.WindowPixels());
    }
    OfferKeyboard();
}

void WindowEvents::Handle(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT:
    case SDL_APP_TERMINATING: game.RequestQuit(); break;
    case SDL_APP_WILLENTERBACKGROUND: SetOutOfSight(true); break;
    case SDL_APP_DIDENTERFOREGROUND: SetOutOfSight(false); break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET: PerGame<Renderer>().StartAgain(); break;
    case SDL_WINDOWEVENT: HandleWindow(event); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEMOTION: HandleMouse(event); break;
    case SDL_MOUSEWHEEL: GameInput().QueueWheel(event.wheel.preciseY); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION: HandleFinger(event); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: HandleKey(event); break;
    case SDL_TEXTINPUT: GameInput().QueueText(event.text.text); break;
    default: break;
    }
}

void WindowEvents::HandleWindow(const SDL_Event& event) {
    switch (event.window.event) {
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_SHOWN:
        isHidden = event.window.event == SDL_WINDOWEVENT_HIDDEN;
        SetOutOfSight(isHidden);
        break;
    case SDL_WINDOWEVENT_MINIMIZED: SetOutOfSight(true); break;
    // Many desktops also send these two to a window that they have just hidden.
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED: SetOutOfSight(isHidden); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: game.SetFocused(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        finger.reset();
        GameInput().QueuePointerCancel();
        game.SetFocused(false);
        break;
    default: break;
    }
}

void WindowEvents::HandleMouse(const SDL_Event& event) {
    const auto toScreen = [&](int x, int y) {
        const Vec2 fromTop = (Vec2(x, y) + 0.5f) * device.PixelDensity();
        return Vec2(fromTop.x, game.ScreenSize().y - fromTop.y);
    };

    if (event.type == SDL_MOUSEMOTION) {
        GameInput().QueuePointerMove(toScreen(event.motion.x, event.motion.y));
        return;
    }

    const std::optional<PointerButton> button = ButtonOf(event.button.button);
    if (button && event.type == SDL_MOUSEBUTTONDOWN) {
        GameInput().QueuePointerDown(toScreen(event.button.x, event.button.y), *button);
    } else if (button) {
        GameInput().QueuePointerUp(toScreen(event.button.x, event.button.y), *button);
    }
}

void WindowEvents::HandleFinger(const SDL_Event& event) {
    const SDL_TouchFingerEvent& touch = event.tfinger;
    // A touchpad reports fingers too, but those move the mouse.
    const SDL_TouchDeviceType kind = SDL_GetTouchDeviceType(touch.touchId);
    if (kind == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || kind == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE) {
        return;
    }

    const Vec2 screen = Vec2(touch.x, 1 - touch.y) * game.ScreenSize();
    if (event.type == SDL_FINGERDOWN && !finger) {
        finger = touch.fingerId;
        GameInput().QueuePointerDown(screen);
    } else if (event.type == SDL_FINGERMOTION && finger == touch.fingerId) {
        GameInput().QueuePointerMove(screen);
    } else if (event.type == SDL_FINGERUP && finger == touch.fingerId) {
        finger.reset();
        GameInput().QueuePointerUp(screen);
    }
}

void WindowEvents::HandleKey(const SDL_Event& event) {
    // Holding Backspace should go on deleting; holding Escape must not close popup after popup.
    const std::optional<Key> key = KeyOf(event.key.keysym.sym);
    if (key && (!event.key.repeat || key == Key::Backspace)) {
        GameInput().QueueKey(*key, event.type == SDL_KEYDOWN);
    }
}

void WindowEvents::SetOutOfSight(bool on) {
    outOfSight = on;
    game.SetPaused(on);
}

void WindowEvents::OfferKeyboard() {
    const bool wanted = !GameInput().textTyped.IsEmpty();
    const bool wasOffered = std::exchange(isKeyboardOffered, wanted);
    if (wanted && !SDL_IsTextInputActive()) {
        if (wasOffered) {
            // The player has put the phone's keyboard away.
            GameInput().QueueKey(Key::Enter, true);
            GameInput().QueueKey(Key::Enter, false);
            return;
        }
        SDL_StartTextInput();
    } else if (!wanted && SDL_IsTextInputActive()) {
        SDL_StopTextInput();
    }
}

} // namespace plum
