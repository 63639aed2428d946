#include "engine/input/input.h"

#include "engine/game.h"
#include "engine/input/pointer_router.h"

namespace plum {

Input::Input() : router(std::make_unique<PointerRouter>()) {
    Game::Current().frameBegan.Add(this, &Input::HandleQueue);
}

Input::~Input() = default;

Input& GameInput() {
    return PerGame<Input>();
}

void Input::QueuePointerDown(Vec2 screen) {
    queue.push_back({.kind = Kind::Down, .screen = screen});
}

void Input::QueuePointerMove(Vec2 screen) {
    queue.push_back({.kind = Kind::Move, .screen = screen});
}

void Input::QueuePointerUp(Vec2 screen) {
    queue.push_back({.kind = Kind::Up, .screen = screen});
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
        if (!held) {
            position = event.screen;
            held = thisFrame.pressed = true;
            pointerPressed.Raise(position);
            router->Press(position);
        }
        break;

    case Kind::Move: MoveTo(event.screen); break;

    case Kind::Up:
    case Kind::Cancel:
        if (held) {
            MoveTo(event.kind == Kind::Up ? event.screen : position);
            held = false;
            thisFrame.released = true;
            router->Release(event.kind == Kind::Up);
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

void Input::MoveTo(Vec2 screen) {
    if (screen != position) {
        position = screen;
        router->Move(screen);
    }
}

} // namespace plum
