#include "engine/audio/audio_device.h"

#include "engine/audio/sound_mix.h"
#include "engine/base/log.h"
#include "engine/platform/stopwatch.h"

#include <SDL.h>

#include <chrono>
#include <fcntl.h>
#include <thread>
#include <unistd.h>

namespace plum {

namespace {

/// 46 ms. With half of that the music has gaps under PulseAudio and PipeWire, and with twice as much a sound
/// comes clearly after its touch.
constexpr int kBufferSamples = 2048;
constexpr double kSecondsBetweenAttempts = 3;

/// Silences standard error for as long as it exists. The system's sound libraries print many lines there when
/// they find no sound card, and SDL reports the reason in one line anyway.
class Hush {
public:
    Hush() {
        const int nowhere = open("/dev/null", O_WRONLY);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }

    Hush(const Hush&) = delete;

    ~Hush() {
        dup2(console, STDERR_FILENO);
        close(console);
    }

private:
    int console = dup(STDERR_FILENO);
};

void FillFrom(void* mix, Uint8* stream, int bytes) {
    static_cast<SoundMix*>(mix)->Fill(
        {reinterpret_cast<StereoSample*>(stream), bytes / sizeof(StereoSample)});
}

/// Starts to play the mix. Returns 0 if that fails.
SDL_AudioDeviceID OpenDefaultCard(SoundMix& mix) {
    const Hush hush;
    if (!SDL_WasInit(SDL_INIT_AUDIO) && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        return 0;
    }

    SDL_AudioSpec format{};
    format.freq = kSampleRate;
    format.format = AUDIO_F32SYS;
    format.channels = 2;
    format.samples = kBufferSamples;
    format.callback = FillFrom;
    format.userdata = &mix;
    // No change of format is allowed: SDL converts for a card that wants another.
    const SDL_AudioDeviceID card = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (card != 0) {
        SDL_PauseAudioDevice(card, 0);
    }
    return card;
}

} // namespace

std::unique_ptr<AudioDevice> AudioDevice::Open(SoundMix& mix) {
    std::unique_ptr<AudioDevice> device(new AudioDevice(mix));
    device->OpenCard();
    return device->IsOpen() ? std::move(device) : nullptr;
}

AudioDevice::~AudioDevice() {
    if (card != 0) {
        SDL_CloseAudioDevice(card);
    }
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::OpenCard() {
    card = OpenDefaultCard(mix);
    nextAttempt = StopwatchSeconds() + kSecondsBetweenAttempts;
    const bool wasMissing = std::exchange(isMissing, card == 0);
    if (isMissing && !wasMissing) {
        LogWarning("Playing without sound: {}", SDL_GetError());
    }
}

void AudioDevice::Sleep() {
    nextAttempt = 0;
    if (card == 0) {
        return;
    }
    constexpr float kOneBuffer = static_cast<float>(kBufferSamples) / kSampleRate;
    std::this_thread::sleep_for(std::chrono::duration<float>(PlayingSound::kFadeSeconds + kOneBuffer));
    SDL_CloseAudioDevice(std::exchange(card, 0));
}

void AudioDevice::Wake() {
    // SDL stops a card that was unplugged.
    if (card != 0 && SDL_GetAudioDeviceStatus(card) == SDL_AUDIO_STOPPED) {
        SDL_CloseAudioDevice(std::exchange(card, 0));
    }
    if (card == 0 && StopwatchSeconds() >= nextAttempt) {
        OpenCard();
    }
}

} // namespace plum
