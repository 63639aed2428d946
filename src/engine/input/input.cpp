#include "engine/input/input.h"

#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/input/pointer_router.h"
#include "engine/input/touch_area.h"

namespace plum {

Input::Input() : router(std::make_unique<PointerRouter>()) {
    Game::Current().frameBegan.Add(this, &Input::HandleQueue);
}

Input::~Input() = default;

Input& GameInput() {
    return PerGame<Input>();
}

void Input::QueuePointerDown(Vec2 screen, PointerButton button) {
    queue.push_back({.kind = Kind::Down, .screen = screen, .button = button});
}

void Input::QueuePointerMove(Vec2 screen) {
    queue.push_back({.kind = Kind::Move, .screen = screen});
}

void Input::QueuePointerUp(Vec2 screen, PointerButton button) {
    queue.push_back({.kind = Kind::Up, .screen = screen, .button = button});
}

void Input::QueuePointerCancel() {
    queue.push_back({.kind = Kind::Cancel});
}

void Input::QueueWheel(float notches) {
    queue.push_back({.kind = Kind::Wheel, .notches = notches});
}

void Input::QueueKey(Key key, bool down) {
    queue.push_back({.kind = down ? Kind::KeyDown : Kind::KeyUp, .key = key});
}

void Input::QueueText(std::string utf8) {
    queue.push_back({.kind = Kind::Text, .text = std::move(utf8)});
}

void Input::HandleQueue() {
    thisFrame = {};
    for (const Queued& event : std::exchange(queue, {})) {
        Handle(event);
    }
}

void Input::Handle(const Queued& event) {
    const bool gameIsHeld = Game::Current().IsHeld();

    switch (event.kind) {
    case Kind::Down:
        if (!heldButton) {
            Press(event.screen, event.button);
        }
        break;

    case Kind::Move: MoveTo(event.screen); break;

    case Kind::Up:
        if (heldButton == event.button) {
            MoveTo(event.screen);
            Release(true);
        }
        break;

    case Kind::Cancel:
        if (heldButton) {
            Release(false);
        }
        break;

    case Kind::Wheel:
        thisFrame.wheel += event.notches;
        router->TurnWheel(event.notches);
        break;

    case Kind::KeyDown:
        heldKeys.insert(event.key);
        thisFrame.keys.insert(event.key);
        if (!gameIsHeld) {
            keyPressed.Raise(event.key);
        }
        break;

    case Kind::KeyUp: heldKeys.erase(event.key); break;

    case Kind::Text:
        if (!gameIsHeld) {
            textTyped.Raise(event.text);
        }
        break;
    }
}

void Input::Press(Vec2 screen, PointerButton button) {
    position = screen;
    heldButton = button;
    if (IsPointerHeld()) {
        thisFrame.pressed = true;
        pointerPressed.Raise(position);
    }
    router->Press(position, button);
    if (Game::Current().IsHeld() && Viewport().Contains(position) && !HitTest(position).area) {
        Game::Current().playerReturned.Raise();
    }
}

void Input::Release(bool mayClick) {
    thisFrame.released |= IsPointerHeld();
    heldButton.reset();
    router->Release(mayClick);
}

void Input::MoveTo(Vec2 screen) {
    if (screen != position) {
        position = screen;
        router->Move(screen);
    }
}

} // namespace plum
