#include "engine/graphics/device/device.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/screenshot.h"
#include "engine/input/input.h"
#include "engine/platform/window_events.h"
#include "engine/scene/prefab.h"
#include "support/game_test.h"

#include <SDL.h>

namespace plum {
namespace {

using testing::ElementsAre;

class Listener : public Component {
public:
    std::vector<std::string> heard;

private:
    void OnPause(bool paused) override { heard.push_back(paused ? "pause" : "resume"); }

    void OnFocus(bool focused) override { heard.push_back(focused ? "focus" : "blur"); }
};

/// Feeds the game what a system would send to its window.
class WindowTest : public GameTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(device);
        events.emplace(*game, *device);
        events->Poll();
    }

    void Send(const SDL_Event& event) {
        events->Handle(event);
        events->Poll();
        Step();
    }

    void SendToWindow(SDL_WindowEventID what) {
        Send({.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(what)}});
    }

    void SendFinger(Uint32 type, SDL_FingerID finger, float x, float y) {
        Send({.tfinger = {.type = type, .fingerId = finger, .x = x, .y = y}});
    }

    void SendKey(Uint32 type, SDL_Keycode code, bool repeat = false) {
        Send({.key = {.type = type, .repeat = repeat, .keysym = {.sym = code}}});
    }

    const std::shared_ptr<Device> device = Device::OpenOffscreen();
    std::optional<WindowEvents> events;
};

TEST_F(WindowTest, HidingPausesTheGameLosingFocusDoesNotAndClosingQuits) {
    Listener* listener = SceneObject::Create("Listener")->AddComponent<Listener>();
    game->SetFocused(true);

    struct Desktop {
        std::vector<SDL_WindowEventID> leaving;
        std::vector<SDL_WindowEventID> returning;
    };

    const Desktop desktops[] = {
        // A maximised window that is minimised is called maximised once more.
        {{SDL_WINDOWEVENT_HIDDEN, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MAXIMIZED},
         {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_SHOWN, SDL_WINDOWEVENT_MAXIMIZED}},
        // One that stays behind on another workspace is called restored.
        {{SDL_WINDOWEVENT_HIDDEN, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED},
         {SDL_WINDOWEVENT_SHOWN}},
        // Some systems never hide a window.
        {{SDL_WINDOWEVENT_MINIMIZED}, {SDL_WINDOWEVENT_MAXIMIZED}},
    };
    for (const Desktop& desktop : desktops) {
        SCOPED_TRACE(&desktop - desktops);
        listener->heard.clear();
        SendToWindow(SDL_WINDOWEVENT_FOCUS_LOST);
        for (const SDL_WindowEventID what : desktop.leaving) {
            SendToWindow(what);
        }
        EXPECT_TRUE(events->IsOutOfSight());

        for (const SDL_WindowEventID what : desktop.returning) {
            SendToWindow(what);
        }
        SendToWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
        EXPECT_FALSE(events->IsOutOfSight());
        EXPECT_THAT(listener->heard, ElementsAre("blur", "pause", "resume", "focus"));
    }

    Send({.type = SDL_QUIT});
    EXPECT_TRUE(game->IsQuitRequested());
}

TEST_F(WindowTest, OnlyTheFirstFingerCountsAndLosingFocusReleasesIt) {
    SendFinger(SDL_FINGERDOWN, 1, 0.25f, 0.25f);
    SendFinger(SDL_FINGERDOWN, 2, 0.9f, 0.9f);
    SendFinger(SDL_FINGERMOTION, 2, 0.8f, 0.8f);
    SendFinger(SDL_FINGERUP, 2, 0.8f, 0.8f);
    EXPECT_TRUE(GameInput().IsPointerHeld());
    EXPECT_EQ(GameInput().PointerPosition(), Vec2(0.25f, 0.75f) * game->ScreenSize());

    SendToWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_FALSE(GameInput().IsPointerHeld());

    SendFinger(SDL_FINGERDOWN, 3, 0.5f, 0.5f);
    EXPECT_TRUE(GameInput().WasPointerPressed());
}

TEST_F(WindowTest, PuttingThePhonesKeyboardAwayEndsTheEditing) {
    std::vector<Key> heard;
    GameInput().keyPressed.Add(nullptr, [&](Key key) { heard.push_back(key); });
    GameInput().textTyped.Add(nullptr, [](const std::string&) {});
    events->Poll();
    Step();
    ASSERT_TRUE(SDL_IsTextInputActive());
    SDL_StopTextInput();
    events->Poll();
    Step();
    EXPECT_THAT(heard, ElementsAre(Key::Enter));
}

TEST_F(WindowTest, APhoneThatTakesTheGraphicsContextAwayGetsTheSamePictureAgain) {
    PerGame<Renderer>().UseDevice(device);
    // Letters, a mask, and a picture as it is, at half its size and in grey.
    InstantiateNode(*Json::Parse(R"({"Camera": {"halfHeight": 100}, "children": [
        {"at": [0, 50], "Label": {"text": "Plum", "size": 60}},
        {"at": [-60, -40], "size": 60, "Mask": "ui/circle", "children": [{"size": 90, "Image": "ui/white"}]},
        {"at": [-10, -40], "size": 40, "Image": "ui/coin"},
        {"at": [40, -40], "size": 20, "Image": "ui/heart"},
        {"at": [70, -40], "size": 50, "Image": {"sprite": "ui/heart", "grey": true}}]})"));
    Step();
    const auto capture = [&] {
        game->SetScreenSize({200, 200});
        return CaptureScreen();
    };
    const Bitmap before = capture();
    const size_t texturesBefore = device->TextureBytes();

    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    Send({.type = SDL_RENDER_DEVICE_RESET});
    EXPECT_TRUE(std::ranges::equal(capture().pixels, before.pixels, {}, &Pixel::r, &Pixel::r));
    EXPECT_EQ(device->TextureBytes(), texturesBefore);
}

TEST_F(WindowTest, WheelKeysAndTextArriveAndOnlyBackspaceRepeats) {
    std::vector<std::string> heard;
    GameInput().keyPressed.Add(nullptr, [&](Key key) { heard.push_back(EnumName(key)); });
    GameInput().textTyped.Add(nullptr, [&](const std::string& text) { heard.push_back(text); });

    Send({.wheel = {.type = SDL_MOUSEWHEEL, .y = -2, .preciseY = -2}});
    EXPECT_EQ(GameInput().WheelNotches(), -2);
    EXPECT_TRUE(SDL_IsTextInputActive());

    SendKey(SDL_KEYDOWN, SDLK_LCTRL);
    SendKey(SDL_KEYDOWN, SDLK_ESCAPE);
    SendKey(SDL_KEYDOWN, SDLK_ESCAPE, true);
    SendKey(SDL_KEYDOWN, SDLK_BACKSPACE, true);
    Send({.text = {.type = SDL_TEXTINPUT, .text = "é"}});
    EXPECT_THAT(heard, ElementsAre("LeftControl", "Back", "Backspace", "é"));

    EXPECT_TRUE(GameInput().IsKeyHeld(Key::LeftControl));
    SendKey(SDL_KEYUP, SDLK_LCTRL);
    EXPECT_FALSE(GameInput().IsKeyHeld(Key::LeftControl));
}

} // namespace
} // namespace plum
