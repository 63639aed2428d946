/*
 * Drives the running game with random touches, typed text, clock jumps and changes of screen size.
 * Act draws one deed from a weighted table, performs it through the hand and then rests. Touches
 * aim at a control that Controls finds or at a random point, while two of the deeds let the
 * sensible player act for a while.
 */
#include "whole/monkey.h"

#include "core/text/date_time.h"
#include "engine/game.h"
#include "engine/input/input.h"
#include "engine/scene/scene_object.h"
#include "whole/screen.h"

namespace plum {

void Monkey::Act() {
    // The weights add up to 100, so they read as percentages: TapControl has 50 chances in 100,
    // Type only one.
    constexpr std::pair<int, void (Monkey::*)()> kDeeds[] = {
        {50, &Monkey::TapControl},
        {8, &Monkey::HammerControl},
        {3, &Monkey::HoldControl},
        {10, &Monkey::TapAnywhere},
        {6, &Monkey::Drag},
        {4, &Monkey::PressBack},
        {1, &Monkey::Type},
        {3, &Monkey::LeaveAndReturn},
        {2, &Monkey::JumpClock},
        {1, &Monkey::Resize},
        {4, &Monkey::BehaveForAWhile},
        {8, &Monkey::PlayForAWhile},
    };

    std::vector<int> weights;
    for (const auto& [weight, deed] : kDeeds) {
        weights.push_back(weight);
    }
    (this->*kDeeds[random.Weighted(weights)].second)();
    Rest();
}

void Monkey::TapControl() {
    hand.Tap(PickControl());
}

void Monkey::HammerControl() {
    // The place is picked once, so later taps land there even if the first one has changed the
    // screen.
    const Vec2 place = PickControl();
    for (int taps = random.Range(2, 6); taps > 0; --taps) {
        hand.Tap(place);
        hand.Step(random.Range(0, 8));
    }
}

// The screen may change while the finger is held down.
void Monkey::HoldControl() {
    const Vec2 place = PickControl();
    hand.PointerDown(place);
    if (random.Chance(0.3f)) {
        PressBack();
    }
    hand.Wait(random.Range(0.1f, 3.0f));
    hand.PointerUp(place);
}

void Monkey::TapAnywhere() {
    hand.TapAt({random.Value(), random.Value()});
}

void Monkey::Drag() {
    const Vec2 from = PickPoint();
    // The drag covers a random part of the way to a second point. From 100, 200 towards 300, 600
    // with a share of 0.25, it ends at 150, 300.
    const Vec2 to = Lerp(from, PickPoint(), random.Value());
    LogInfo("> drags from {:.0f}, {:.0f} to {:.0f}, {:.0f}", from.x, from.y, to.x, to.y);
    hand.Drag(from, to, random.Range(0.0f, 0.4f));
}

void Monkey::PressBack() {
    LogInfo("> presses back");
    hand.Back();
}

void Monkey::Type() {
    constexpr std::string_view kTexts[] = {"Ann",  " ",   "<color=red>", "a_b#1",
                                           "\"\\", "{0}", "Žofie 花子",  "%s"};
    const std::string_view text = random.Pick(kTexts);
    LogInfo("> types {}", text);
    hand.Type(text);
    hand.PressKey(random.Chance(0.5f) ? Key::Enter : Key::Backspace);
}

void Monkey::LeaveAndReturn() {
    const double seconds = PickSpan();
    LogInfo("> leaves for {} s", seconds);
    // The clock moves between pause and resume, so the game finds the time gone when it comes
    // back.
    hand.Pause();
    hand.MoveClock(seconds);
    hand.Resume();
}

void Monkey::JumpClock() {
    const double seconds = random.Chance(0.25f) ? -PickSpan() : PickSpan();
    LogInfo("> moves the clock by {} s", seconds);
    hand.MoveClock(seconds);
}

void Monkey::Resize() {
    constexpr Vec2 kScreens[] = {{540, 960}, {600, 800}, {450, 1050}};
    const Vec2 size = random.Pick(kScreens);
    LogInfo("> makes the screen {} x {}", size.x, size.y);
    Game::Current().SetScreenSize(size);
}

void Monkey::BehaveForAWhile() {
    for (int steps = random.Range(1, 20); steps > 0; --steps) {
        sense.ClearTheWay();
    }
}

void Monkey::PlayForAWhile() {
    hand.TryAny({"ButtonPlay", "ButtonNext", "Hud/Play"});
    // A popup, an ad or a scene change also makes IsInLevel false and ends the play early.
    for (int steps = random.Range(1, 300); steps > 0 && IsInLevel(); --steps) {
        sense.AttendToInterruption();
        sense.MakeMove();
    }
}

// Short pauses are the most common: most bugs need a touch during an opening or closing animation.
void Monkey::Rest() {
    // The first draw picks a limit, the second a length within it. 20 and 45 stand twice, so each
    // is the limit in two draws of eight.
    constexpr int kLongestRests[] = {1, 5, 20, 20, 45, 45, 90, 240};
    hand.Step(random.Range(0, random.Pick(kLongestRests)));
}

Vec2 Monkey::PickControl() {
    const std::vector<SceneObject*> controls = Controls();
    if (controls.empty()) {
        return PickPoint();
    }

    const SceneObject* control = random.Pick(controls);
    LogInfo("> touches {}", control->Path());
    return hand.MiddleOf(control);
}

Vec2 Monkey::PickPoint() {
    return Vec2{random.Value(), random.Value()} * Game::Current().ScreenSize();
}

double Monkey::PickSpan() {
    constexpr int kLongestSpans[] = {
        10, kSecondsPerMinute, kSecondsPerHour, 3 * kSecondsPerHour, kSecondsPerDay, 10 * kSecondsPerDay};
    // Drawing the limit first keeps short spans common. A single draw from ten days would fall
    // within the first hour only about once in 240 times.
    return random.Range(0, random.Pick(kLongestSpans));
}

} // namespace plum
