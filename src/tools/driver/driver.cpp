#include "tools/driver/driver.h"

#include "engine/base/text.h"
#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/draw_rank.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/screenshot.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/input/input.h"
#include "engine/input/pointer_router.h"
#include "engine/ui/button.h"

#include <cmath>
#include <tuple>

namespace plum {

namespace {

/// What moves for longer than this is taken to move forever.
constexpr float kLongestArrival = 0.6f;

int FramesIn(float seconds) {
    return static_cast<int>(std::lround(seconds * kTicksPerSecond));
}

template <class T>
T* Enabled(const SceneObject* object) {
    T* component = object->GetComponent<T>();
    return component && component->IsActiveAndEnabled() ? component : nullptr;
}

Rect LocalBoundsOf(const SceneObject* object) {
    if (const auto* area = Enabled<TouchArea>(object)) {
        return area->Bounds();
    }
    const auto* picture = Enabled<SpriteRenderer>(object);
    return picture ? picture->LocalBounds() : object->LocalRect();
}

Rect ScreenRectOf(const SceneObject* object, const Camera& camera) {
    const Rect world = object->LocalToWorld().BoundsOf(LocalBoundsOf(object));
    return {camera.WorldToScreen(world.min), camera.WorldToScreen(world.max)};
}

/// Where a tap on the object lands: in its own touch area or, if it has no size, in the first one below it.
Vec2 WorldMiddleOf(const SceneObject* object) {
    const TouchArea* area = Enabled<TouchArea>(object);
    if (!area && LocalBoundsOf(object).IsEmpty()) {
        area = object->GetComponentInChildren<TouchArea>();
    }

    if (area && area->IsActiveAndEnabled()) {
        return area->Owner()->LocalToWorld().Point(area->Middle());
    }
    return object->LocalToWorld().Point(LocalBoundsOf(object).Center());
}

bool IsOnScreen(const SceneObject* object) {
    const Camera* camera = Camera::For(object);
    if (!camera || !camera->IsActiveAndEnabled() || object->IsDoomed() || object->WorldScale().x == 0 ||
        CanvasGroup::Above(object).alpha <= 0) {
        return false;
    }

    const Rect seen = ScreenRectOf(object, *camera).Intersection(Viewport());
    return seen.min.x <= seen.max.x && seen.min.y <= seen.max.y &&
           !IsClippedAway(object, camera->ScreenToWorld(seen.Center()));
}

bool IsPressable(SceneObject* object) {
    const TouchArea* area = HitTest(Camera::For(object)->WorldToScreen(WorldMiddleOf(object))).area;
    if (!area || !CanvasGroup::Above(area->Owner()).interactable) {
        return false;
    }

    SceneObject* hit = area->Owner();
    const SceneObject* hearer = HandlerObjectOf(hit);
    const auto* button = hearer ? hearer->GetComponent<Button>() : nullptr;
    if (button && !button->IsInteractable()) {
        return false;
    }

    // A button's caption counts as the button, but a row does not count as its scroll view.
    const bool isPartOfButton = button && object->IsInside(hearer) && !Enabled<TouchArea>(object);
    return hit == object || (hearer && hit->IsInside(object)) || isPartOfButton;
}

bool IsOnTheMove(const SceneObject* object) {
    return object && (IsTweening(object) || IsOnTheMove(object->Parent()));
}

std::string OwnText(const SceneObject* object) {
    const auto* label = Enabled<Label>(object);
    return label ? label->PlainText() : std::string();
}

std::string FirstTextIn(const SceneObject* object) {
    std::string text = OwnText(object);
    for (int index = 0; text.empty() && index < object->ChildCount(); ++index) {
        text = FirstTextIn(object->Child(index));
    }
    return text;
}

/// "Popup/Close" names a "Close" that has a "Popup" somewhere above it.
bool HasPath(const SceneObject* object, std::span<const std::string_view> path) {
    if (object->name != path.back()) {
        return false;
    }

    path = path.first(path.size() - 1);
    for (const SceneObject* above = object->Parent(); above && !path.empty(); above = above->Parent()) {
        if (above->name == path.back()) {
            path = path.first(path.size() - 1);
        }
    }
    return path.empty();
}

template <class Visit>
void ForEachActive(const std::vector<SceneObject*>& objects, const Visit& visit) {
    for (SceneObject* object : objects) {
        if (object->IsActive()) {
            visit(object);
            ForEachActive(object->Children(), visit);
        }
    }
}

} // namespace

void Driver::Step(int frames) {
    for (int frame = 0; frame < frames && !Game::Current().IsQuitRequested(); ++frame) {
        Game::Current().Tick();
    }
}

void Driver::Wait(float seconds) {
    Step(FramesIn(seconds));
}

void Driver::Until(std::string_view name, float maxSeconds) {
    for (int framesLeft = FramesIn(maxSeconds); !CanPress(name); --framesLeft) {
        if (framesLeft <= 0) {
            const char* state = IsVisible(name) ? "is visible but cannot be pressed" : "is not visible";
            throw DriverError(fmt::format("after {} s \"{}\" {}", maxSeconds, name, state));
        }
        Step();
    }

    // A screen that is still opening may ignore presses, so wait for it as a player would.
    const Ref<SceneObject> found = Find(name);
    for (int frame = 0; frame < FramesIn(kLongestArrival) && IsOnTheMove(found); ++frame) {
        Step();
    }
}

void Driver::Tap(std::string_view name) {
    Tap(Require(name));
}

void Driver::Tap(const SceneObject* object) {
    Tap(MiddleOf(object));
}

void Driver::Tap(Vec2 screen, PointerButton button) {
    // Within one frame, so that a moving button cannot slip away between press and release.
    GameInput().QueuePointerDown(screen, button);
    PointerUp(screen, button);
}

void Driver::Press(std::string_view name, float maxSeconds) {
    Until(name, maxSeconds);
    Tap(name);
}

void Driver::Drag(Vec2 from, Vec2 to, float seconds) {
    DragAlong({from, to}, PointerButton::Left, seconds);
}

void Driver::DragAlong(const std::vector<Vec2>& points, PointerButton button, float seconds) {
    if (points.size() < 2) {
        throw DriverError("a drag needs at least two places");
    }
    const int frames = std::max(FramesIn(seconds), 1);

    PointerDown(points.front(), button);
    for (size_t next = 1; next < points.size(); ++next) {
        for (int frame = 1; frame <= frames; ++frame) {
            PointerMove(Lerp(points[next - 1], points[next], static_cast<float>(frame) / frames));
        }
    }
    PointerUp(points.back(), button);
}

void Driver::TurnWheel(Vec2 screen, float notches) {
    GameInput().QueuePointerMove(screen);
    GameInput().QueueWheel(notches);
    Step();
}

void Driver::PointerDown(Vec2 screen, PointerButton button) {
    GameInput().QueuePointerDown(screen, button);
    Step();
}

void Driver::PointerMove(Vec2 screen) {
    GameInput().QueuePointerMove(screen);
    Step();
}

void Driver::PointerUp(Vec2 screen, PointerButton button) {
    GameInput().QueuePointerUp(screen, button);
    Step();
}

void Driver::Type(std::string_view text) {
    GameInput().QueueText(std::string(text));
    Step();
}

void Driver::PressKey(Key key) {
    GameInput().QueueKey(key, true);
    GameInput().QueueKey(key, false);
    Step();
}

void Driver::HoldKey(Key key) {
    GameInput().QueueKey(key, true);
    Step();
}

void Driver::ReleaseKey(Key key) {
    GameInput().QueueKey(key, false);
    Step();
}

void Driver::Back() {
    PressKey(Key::Back);
}

void Driver::Pause() {
    Game::Current().SetFocused(false);
    Game::Current().SetPaused(true);
}

void Driver::Resume() {
    Game::Current().SetPaused(false);
    Game::Current().SetFocused(true);
    Step();
}

void Driver::MoveClock(double seconds) {
    GameClock().MoveWallClock(seconds);
}

void Driver::Shot(const std::string& file) {
    if (!Screenshot(file)) {
        throw DriverError(fmt::format("cannot write the picture \"{}\"", file));
    }
}

SceneObject* Driver::Find(std::string_view name) const {
    const std::vector<std::string_view> path = Split(name, '/');
    SceneObject* best = nullptr;
    std::tuple<bool, bool, DrawRank> bestMerit;

    ForEachActive(RootObjects(), [&](SceneObject* object) {
        const bool named = !name.empty() && HasPath(object, path);
        const bool showsIt = !name.empty() && !named && ReplaceAll(OwnText(object), "\n", " ") == name;
        if ((!named && !showsIt) || !IsOnScreen(object)) {
            return;
        }

        auto merit = std::tuple(IsPressable(object), named, DrawRank::Of(object));
        if (!best || merit > bestMerit) {
            best = object;
            bestMerit = std::move(merit);
        }
    });
    return best;
}

bool Driver::IsVisible(std::string_view name) const {
    return Find(name) != nullptr;
}

bool Driver::CanPress(std::string_view name) const {
    SceneObject* object = Find(name);
    return object && IsPressable(object);
}

std::string Driver::TextOf(std::string_view name) const {
    return FirstTextIn(Require(name));
}

Vec2 Driver::MiddleOf(std::string_view name) const {
    return MiddleOf(Require(name));
}

Vec2 Driver::MiddleOf(const SceneObject* object) const {
    const Camera* camera = object ? Camera::For(object) : nullptr;
    if (!camera) {
        throw DriverError(object ? fmt::format("no camera draws {}", object->Path())
                                 : "there is no such object");
    }
    return camera->WorldToScreen(WorldMiddleOf(object));
}

std::vector<Driver::Widget> Driver::Tree() const {
    std::vector<Widget> widgets;

    ForEachActive(RootObjects(), [&](SceneObject* object) {
        if ((Enabled<TouchArea>(object) || Enabled<Label>(object) || Enabled<Image>(object)) &&
            IsOnScreen(object)) {
            const bool isControl = Enabled<Button>(object);
            widgets.push_back({object, isControl ? FirstTextIn(object) : OwnText(object),
                               ScreenRectOf(object, *Camera::For(object)), IsPressable(object)});
        }
    });
    return widgets;
}

SceneObject* Driver::Require(std::string_view name) const {
    SceneObject* object = Find(name);
    if (!object) {
        throw DriverError(fmt::format("nothing visible is called or shows \"{}\"", name));
    }
    return object;
}

} // namespace plum
