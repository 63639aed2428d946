#include "tools/driver/script.h"

#include "engine/audio/audio_mixer.h"
#include "engine/base/text.h"
#include "engine/game.h"
#include "engine/input/input.h"
#include "engine/scene/scene_object.h"

#include <cmath>
#include <fstream>
#include <iostream>
#include <map>

namespace plum {

namespace {

/// Filled before `main`, and constant from then on.
std::map<std::string_view, ScriptCommand>& Commands() {
    static std::map<std::string_view, ScriptCommand> commands;
    return commands;
}

void WaitCommand(ScriptCall& call) {
    call.driver.Wait(static_cast<float>(call.Number(0)));
}

/// A number at the end may be the time limit, or belong to a text such as "Level 12": both readings are
/// tried.
void UntilCommand(ScriptCall& call) {
    const std::optional<double> limit = call.words.size() > 1 ? ParseDouble(call.words.back()) : std::nullopt;
    if (!limit) {
        call.driver.Until(call.rest);
        return;
    }

    const std::string_view name = Trim(call.rest.substr(0, call.rest.size() - call.words.back().size()));
    const double frames = std::max<double>(*limit, Driver::kPatience) * kTicksPerSecond;
    for (int frame = 0; frame <= frames; ++frame) {
        if (call.driver.CanPress(call.rest)) {
            return call.driver.Until(call.rest);
        }
        if (frame <= *limit * kTicksPerSecond && call.driver.CanPress(name)) {
            return call.driver.Until(name);
        }
        call.driver.Step();
    }
    throw DriverError(fmt::format("\"{}\" is not visible, or cannot be pressed", name));
}

/// The words from `first` on as one place: two numbers, or a name.
Vec2 PlaceFrom(const ScriptCall& call, size_t first) {
    if (call.words.size() <= first) {
        throw DriverError("a name or two numbers are needed");
    }

    if (call.words.size() == first + 2 && ParseDouble(call.words[first]) && ParseDouble(call.words.back())) {
        return call.Point(first);
    }
    return call.driver.MiddleOf(call.rest.substr(call.words[first].data() - call.rest.data()));
}

/// Names with ">" between them, or pairs of numbers.
std::vector<Vec2> PlacesOf(const ScriptCall& call) {
    std::vector<Vec2> places;
    if (call.rest.find('>') != std::string_view::npos) {
        for (const std::string_view name : Split(call.rest, '>')) {
            places.push_back(call.driver.MiddleOf(Trim(name)));
        }
        return places;
    }

    for (size_t word = 0; word < call.words.size(); word += 2) {
        places.push_back(call.Point(word));
    }
    return places;
}

Key KeyNamed(std::string_view name) {
    const std::optional<Key> key = ParseEnum<Key>(name);
    if (!key) {
        throw DriverError(fmt::format("\"{}\" is no key; try LeftControl", name));
    }
    return *key;
}

template <PointerButton kButton>
void TapCommand(ScriptCall& call) {
    call.driver.Tap(PlaceFrom(call, 0), kButton);
}

template <PointerButton kButton>
void DragCommand(ScriptCall& call) {
    call.driver.DragAlong(PlacesOf(call), kButton);
}

void WheelCommand(ScriptCall& call) {
    const auto notches = static_cast<float>(call.Number(0));
    call.driver.TurnWheel(PlaceFrom(call, 1), notches);
}

void PressCommand(ScriptCall& call) {
    call.driver.Press(call.rest);
}

void TreeCommand(ScriptCall& call) {
    const float screenHeight = Game::Current().ScreenSize().y;

    for (const Driver::Widget& widget : call.driver.Tree()) {
        const Rect& rect = widget.screenRect;
        const std::string text = ReplaceAll(ReplaceAll(widget.text, "\n", " "), "\t", " ");
        call.Print(fmt::format("{}\t{}\t{} {} {} {}\t{}", widget.object->name, text, std::lround(rect.min.x),
                               std::lround(screenHeight - rect.max.y), std::lround(rect.Size().x),
                               std::lround(rect.Size().y), widget.pressable ? "press" : "-"));
    }
}

void SoundsCommand(ScriptCall& call) {
    for (const std::string& name : GameAudio().Played()) {
        call.Print(name);
    }
    GameAudio().ForgetPlayed();
}

const bool kBasicsRegistered = [] {
    Commands().insert({
        {"wait", WaitCommand},
        {"until", UntilCommand},
        {"tap", TapCommand<PointerButton::Left>},
        {"right-tap", TapCommand<PointerButton::Right>},
        {"drag", DragCommand<PointerButton::Left>},
        {"right-drag", DragCommand<PointerButton::Right>},
        {"wheel", WheelCommand},
        {"press", PressCommand},
        {"tree", TreeCommand},
        {"sounds", SoundsCommand},
        {"hover", [](ScriptCall& call) { call.driver.PointerMove(PlaceFrom(call, 0)); }},
        {"hold", [](ScriptCall& call) { call.driver.HoldKey(KeyNamed(call.rest)); }},
        {"release", [](ScriptCall& call) { call.driver.ReleaseKey(KeyNamed(call.rest)); }},
        {"type", [](ScriptCall& call) { call.driver.Type(call.rest); }},
        {"back", [](ScriptCall& call) { call.driver.Back(); }},
        {"pause", [](ScriptCall& call) { call.driver.Pause(); }},
        {"resume", [](ScriptCall& call) { call.driver.Resume(); }},
        {"clock", [](ScriptCall& call) { call.driver.MoveClock(call.Number(0)); }},
        {"shot", [](ScriptCall& call) { call.driver.Shot(std::string(call.rest)); }},
        {"quit", [](ScriptCall&) { Game::Current().RequestQuit(); }},
    });
    return true;
}();

bool IsBlank(std::string_view line) {
    return Trim(line).empty() || Trim(line).starts_with('#');
}

} // namespace

double ScriptCall::Number(size_t index) const {
    const std::optional<double> number = index < words.size() ? ParseDouble(words[index]) : std::nullopt;
    if (!number || !std::isfinite(*number)) {
        throw DriverError(fmt::format("argument {} must be a number", index + 1));
    }
    return *number;
}

Vec2 ScriptCall::Point(size_t index) const {
    const double x = Number(index);
    return Vec2(x, Game::Current().ScreenSize().y - Number(index + 1));
}

void ScriptCall::Print(std::string_view line) {
    answer.append(line).push_back('\n');
}

bool RegisterScriptCommand(std::string_view name, ScriptCommand command) {
    return Commands().emplace(name, command).second;
}

std::string RunScriptLine(std::string_view line) {
    if (IsBlank(line)) {
        return {};
    }

    line = Trim(line);
    const std::string_view name = line.substr(0, line.find(' '));
    const auto command = Commands().find(name);
    if (command == Commands().end()) {
        throw DriverError(fmt::format("there is no command \"{}\"", name));
    }

    ScriptCall call;
    call.rest = Trim(line.substr(name.size()));
    call.words = Split(call.rest, ' ');
    std::erase(call.words, "");
    command->second(call);
    return call.answer;
}

int RunScript(const std::string& path) {
    std::ifstream file;
    if (path != "-") {
        file.open(path);
        if (!file) {
            std::cout << "error: cannot read the script " << path << std::endl;
            return 1;
        }
    }

    std::istream& script = path == "-" ? std::cin : file;
    for (std::string line; !Game::Current().IsQuitRequested() && std::getline(script, line);) {
        if (IsBlank(line)) {
            continue;
        }

        try {
            std::cout << RunScriptLine(line) << "ok" << std::endl;
        } catch (const std::exception& error) {
            std::cout << "error: " << Trim(line) << ": " << error.what() << std::endl;
            return 1;
        }
    }
    return 0;
}

} // namespace plum
