// What the game keeps in memory after a long time, and how much it decodes while the player waits.

#include "app/compose.h"
#include "core/scenes/scene_loader.h"
#include "engine/audio/audio_mixer.h"
#include "engine/audio/sound_mix.h"
#include "engine/base/files.h"
#include "engine/game.h"
#include "engine/graphics/atlases.h"
#include "engine/graphics/renderer.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/benchmarks/frame_meter.h"
#include "tools/driver/script.h"

#include <stdexcept>

namespace plum {

namespace {

constexpr double kMegabyte = 1 << 20;

/// What this process has in memory that is not a part of any file. The software driver keeps its textures
/// there too.
double PrivateMegabytes() {
    constexpr std::string_view kLine = "RssAnon:";

    const std::string status = files::Read("/proc/self/status").value_or("");
    const size_t line = status.find(kLine);
    if (line == std::string::npos) {
        throw std::runtime_error("the system does not tell");
    }
    return std::stod(status.substr(line + kLine.size())) / 1024;
}

void Visit(FrameMeter& meter, const std::string& scene) {
    LoadSceneUtility::LoadScene(scene);
    while (LoadSceneUtility::IsChanging()) {
        meter.Measure();
    }
    for (int frame = 0; frame < kTicksPerSecond; ++frame) {
        meter.Measure();
    }
}

} // namespace

/// After ten trips from home to a level, without textures.
BENCHMARK(memory) {
    constexpr double kMostMegabytes = 60;
    constexpr double kMostForSound = 13;

    const ScratchGame game;
    FrameMeter meter;
    SoundMix& mix = GameAudio().MixWithoutCard();
    const Object ear;
    game->frameBegan.Add(&ear, [&] { mix.RecordFrame(); });
    ComposeGameInScene(*game, "");
    for (const char* line : {"veteran 31", "furnish 1 9"}) {
        RunScriptLine(line);
    }
    for (int trip = 0; trip < 10; ++trip) {
        Visit(meter, LoadSceneUtility::HomeDesignSceneName);
        Visit(meter, LoadSceneUtility::Match3SceneName);
    }

    const double sound = mix.LoadedBytes() / kMegabyte;
    const double own = PrivateMegabytes() - PerGame<Renderer>().OpenDevice()->TextureBytes() / kMegabyte;
    return {fmt::format("{:.0f} MB, {:.1f} of them for sound", own, sound),
            own <= kMostMegabytes && sound > 0 && sound <= kMostForSound};
}

/// For a new player, in megabytes of texture.
BENCHMARK(decode) {
    constexpr double kMostBeforeThePicture = 50;
    constexpr double kMostFromPlayToHome = 110;

    const ScratchGame game;
    FrameMeter meter;
    Driver driver;
    const auto decoded = [] { return PerGame<Atlases>().DecodedBytes() / kMegabyte; };
    ComposeGame(*game);
    meter.Measure();
    const double beforeThePicture = decoded();

    while (!driver.CanPress("Play")) {
        meter.Measure();
    }
    const double beforePlay = decoded();
    driver.Press("Play");
    while (LoadSceneUtility::IsChanging()) {
        meter.Measure();
    }
    const double fromPlayToHome = decoded() - beforePlay;
    return {fmt::format("{:.0f} MB before the first picture, {:.0f} from Play to home", beforeThePicture,
                        fromPlayToHome),
            beforeThePicture <= kMostBeforeThePicture && fromPlayToHome <= kMostFromPlayToHome};
}

} // namespace plum
