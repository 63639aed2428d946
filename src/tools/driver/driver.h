#pragma once

#include "engine/base/math.h"
#include "engine/input/pointer_handler.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

class SceneObject;
enum class Key;

/// Thrown when the driver cannot do what it was told; the text says why. It fails a test.
struct DriverError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Plays the running game for scripts and tests: steps its frames and touches its screen as a player would.
///
/// A `name` is an object's name, a path ("PopupPause/Close"), or the text that a label shows. Of several
/// visible objects that match, one that can be pressed is taken, and then the one drawn last. Positions are
/// pixels from the lower left corner, as cameras give them.
class Driver {
public:
    /// How many seconds it waits for something, unless told otherwise.
    static constexpr float kPatience = 10;

    /// A visible label, picture or touch area.
    struct Widget {
        SceneObject* object = nullptr;
        /// Its own text, or for a button that of the first label inside it.
        std::string text;
        Rect screenRect;
        /// A touch at its middle would reach a handler on it, or on the control it is part of.
        bool pressable = false;
    };

    void Step(int frames = 1);
    void Wait(float seconds);
    /// Steps until it is visible and can be pressed.
    void Until(std::string_view name, float maxSeconds = kPatience);

    /// A real touch at the object's middle; anything that covers it gets the touch instead.
    void Tap(std::string_view name);
    void Tap(const SceneObject* object);
    void Tap(Vec2 screen, PointerButton button = PointerButton::Left);
    /// `Until`, then `Tap`.
    void Press(std::string_view name, float maxSeconds = kPatience);
    void Drag(Vec2 from, Vec2 to, float seconds = 0.2f);
    /// In straight lines from each point to the next; `seconds` is the time of each line.
    void DragAlong(const std::vector<Vec2>& points, PointerButton button = PointerButton::Left,
                   float seconds = 0.2f);
    /// Moves the mouse there first. Positive notches turn the wheel away from the player.
    void TurnWheel(Vec2 screen, float notches);
    /// The parts of a touch; each takes one frame.
    void PointerDown(Vec2 screen, PointerButton button = PointerButton::Left);
    void PointerMove(Vec2 screen);
    void PointerUp(Vec2 screen, PointerButton button = PointerButton::Left);

    void Type(std::string_view text);
    void PressKey(Key key);
    void HoldKey(Key key);
    void ReleaseKey(Key key);
    void Back();
    void Pause();
    void Resume();
    void MoveClock(double seconds);
    void Shot(const std::string& file);

    /// Null when nothing visible matches.
    SceneObject* Find(std::string_view name) const;
    bool IsVisible(std::string_view name) const;
    bool CanPress(std::string_view name) const;
    /// The text of its label, or of the first visible one inside it.
    std::string TextOf(std::string_view name) const;
    /// Where a tap on it lands.
    Vec2 MiddleOf(std::string_view name) const;
    Vec2 MiddleOf(const SceneObject* object) const;
    /// In tree order.
    std::vector<Widget> Tree() const;

private:
    SceneObject* Require(std::string_view name) const;
};

} // namespace plum
