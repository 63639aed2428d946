#include "engine/audio/audio_device.h"

#include "engine/audio/clip_decoder.h"
#include "engine/base/log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <fcntl.h>
#include <optional>
#include <unistd.h>

namespace plum {

namespace {

constexpr int kChannelCount = 64;
constexpr int kBufferFrames = 512;
/// A sound that stops without a fade makes a click.
constexpr int kFadeOutMilliseconds = 60;

/// Sounds are mixed at half volume, so that many at once do not clip.
constexpr int kHeadroom = 2;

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

/// Brings the mix back to full volume, and softens the peaks that would clip.
void RestoreLevel(void*, Uint8* stream, int bytes) {
    constexpr float kFullScale = 32767;
    constexpr float kKnee = 0.6f;
    for (int16_t& sample : std::span(reinterpret_cast<int16_t*>(stream), bytes / sizeof(int16_t))) {
        float size = std::abs(sample) * kHeadroom / kFullScale;
        if (size > kKnee) {
            size = kKnee + (1 - kKnee) * std::tanh((size - kKnee) / (1 - kKnee));
        }
        sample = static_cast<int16_t>(std::copysign(size * kFullScale, sample));
    }
}

std::shared_ptr<const Samples> Repitched(const Samples& samples, float pitch) {
    auto result = std::make_shared<Samples>();
    const size_t frames = samples.size() / 2;
    result->reserve(static_cast<size_t>(samples.size() / pitch) + 2);
    for (double place = 0; place + 1 < frames; place += pitch) {
        const auto frame = static_cast<size_t>(place);
        for (const size_t index : {2 * frame, 2 * frame + 1}) {
            result->push_back(
                static_cast<int16_t>(std::lerp(samples[index], samples[index + 2], place - frame)));
        }
    }
    return result;
}

} // namespace

struct AudioDevice::Channel {
    int number = 0;
    /// 0 while the channel is free or fading out.
    int soundId = 0;
    bool kept = false;
    bool paused = false;
    int volume = 0;
    /// SDL_mixer reads both for as long as the channel plays.
    std::shared_ptr<const Samples> samples;
    Mix_Chunk chunk{};
};

std::unique_ptr<AudioDevice> AudioDevice::Open() {
    std::optional<Hush> hush(std::in_place);
    const bool hasDriver = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    // No change of format is allowed: SDL converts for a card that wants another.
    if (hasDriver && Mix_OpenAudioDevice(kSampleRate, AUDIO_S16SYS, 2, kBufferFrames, nullptr, 0) == 0) {
        return std::unique_ptr<AudioDevice>(new AudioDevice());
    }

    hush.reset();
    LogWarning("Playing without sound: {}", SDL_GetError());
    if (hasDriver) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    return nullptr;
}

AudioDevice::AudioDevice() : decoder(std::make_unique<ClipDecoder>()), channels(kChannelCount) {
    Mix_AllocateChannels(kChannelCount);
    Mix_SetPostMix(RestoreLevel, nullptr);
    for (int number = 0; number < kChannelCount; ++number) {
        channels[number].number = number;
    }
}

AudioDevice::~AudioDevice() {
    Mix_SetPostMix(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::Keep(const Sound& sound) {
    const int volume = static_cast<int>(std::lround(std::clamp(sound.volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
    const auto found = std::ranges::find(channels, sound.id, &Channel::soundId);
    Channel* channel = found != channels.end() ? &*found : Start(sound, volume);
    if (!channel) {
        return;
    }

    channel->kept = true;
    if (std::exchange(channel->volume, volume) != volume) {
        Mix_Volume(channel->number, volume);
    }
    if (std::exchange(channel->paused, sound.paused) != sound.paused) {
        sound.paused ? Mix_Pause(channel->number) : Mix_Resume(channel->number);
    }
}

AudioDevice::Channel* AudioDevice::Start(const Sound& sound, int volume) {
    const auto free = std::ranges::find_if(channels, [](const Channel& channel) { return !channel.samples; });
    if (sound.paused || free == channels.end()) {
        return nullptr;
    }

    const std::shared_ptr<const Samples> samples = decoder->Fetch(sound.clip);
    if (!samples || samples->empty()) {
        return nullptr;
    }

    Channel& channel = *free;
    channel = {.number = channel.number, .soundId = sound.id, .volume = volume};
    channel.samples = sound.pitch == 1 ? samples : Repitched(*samples, sound.pitch);
    channel.chunk.abuf = reinterpret_cast<Uint8*>(const_cast<int16_t*>(channel.samples->data()));
    channel.chunk.alen = static_cast<Uint32>(channel.samples->size() * sizeof(int16_t));
    channel.chunk.volume = MIX_MAX_VOLUME / kHeadroom;

    Mix_Volume(channel.number, volume);
    Mix_PlayChannel(channel.number, &channel.chunk, sound.loop ? -1 : 0);
    return &channel;
}

void AudioDevice::Preload(AudioClip clip) {
    decoder->Fetch(clip);
}

void AudioDevice::FadeOutTheRest() {
    for (Channel& channel : channels) {
        if (!channel.samples || std::exchange(channel.kept, false)) {
            continue;
        }

        if (std::exchange(channel.soundId, 0) != 0) {
            // SDL_mixer fades neither a paused nor a silent channel; it would leave them playing.
            if (channel.paused || Mix_FadeOutChannel(channel.number, kFadeOutMilliseconds) == 0) {
                Mix_HaltChannel(channel.number);
            }
        } else if (!Mix_Playing(channel.number)) {
            // Halting waits for the mixing thread, which may still be reading the last samples.
            Mix_HaltChannel(channel.number);
            channel.samples.reset();
        }
    }
}

} // namespace plum
