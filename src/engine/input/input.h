#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/input/pointer_handler.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace plum {

class PointerRouter;

/// `Back` is the phone's back key, and Escape on a desktop.
NAMED_ENUM(Key, Back, Enter, Backspace, Space, LeftControl, LeftShift, Left, Right, Up, Down, A, B, C, D, E,
           F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z);

/// The game's one pointer and its keys.
///
/// The window or the driver queues what happens at any time; it is handled, in order, at the start of the
/// next frame. Touches go to `TouchArea`s. Positions are pixels from the lower left corner of the screen.
class Input : public Object {
public:
    Input();
    ~Input() override;

    /// One button counts at a time: the one that went down first.
    void QueuePointerDown(Vec2 screen, PointerButton button = PointerButton::Left);
    void QueuePointerMove(Vec2 screen);
    void QueuePointerUp(Vec2 screen, PointerButton button = PointerButton::Left);
    /// Ends a press without a click, for when the window loses the pointer.
    void QueuePointerCancel();
    void QueueWheel(float notches);
    void QueueKey(Key key, bool down);
    void QueueText(std::string utf8);

    // The state in this frame, whatever is under the pointer. The right button is ignored here.

    Vec2 PointerPosition() const { return position; }

    bool IsPointerHeld() const { return heldButton == PointerButton::Left; }

    bool WasPointerPressed() const { return thisFrame.pressed; }

    bool WasPointerReleased() const { return thisFrame.released; }

    float WheelNotches() const { return thisFrame.wheel; }

    bool IsKeyHeld(Key key) const { return heldKeys.contains(key); }

    bool WasKeyPressed(Key key) const { return thisFrame.keys.contains(key); }

    /// Raised for every press, before the touch area under it receives the press.
    Event<Vec2> pointerPressed;
    /// Not raised while the game is held; `Key::Back` arrives here too.
    Event<Key> keyPressed;
    /// While this has a listener, the window shows the on-screen keyboard, if there is one.
    Event<const std::string&> textTyped;

private:
    enum class Kind {
        Down,
        Move,
        Up,
        Cancel,
        Wheel,
        KeyDown,
        KeyUp,
        Text
    };

    struct Queued {
        Kind kind = Kind::Move;
        Vec2 screen{0};
        PointerButton button = PointerButton::Left;
        float notches = 0;
        Key key = Key::Back;
        std::string text;
    };

    struct FrameState {
        bool pressed = false;
        bool released = false;
        float wheel = 0;
        std::set<Key> keys;
    };

    void HandleQueue();
    void Handle(const Queued& event);
    void Press(Vec2 screen, PointerButton button);
    void MoveTo(Vec2 screen);
    void Release(bool mayClick);

    std::unique_ptr<PointerRouter> router;
    std::vector<Queued> queue;
    FrameState thisFrame;
    std::set<Key> heldKeys;
    Vec2 position{0};
    std::optional<PointerButton> heldButton;
};

/// The running game's input.
Input& GameInput();

} // namespace plum
