#include "engine/audio/playing_sound.h"

#include <algorithm>
#include <cmath>

namespace plum {

PlayingSound::PlayingSound(std::unique_ptr<SampleReader> reader, float volume, float pitch, bool loop)
    : volume(volume), reader(std::move(reader)), pitch(pitch), level(volume), loop(loop) {}

void PlayingSound::MixInto(std::span<StereoSample> mix) {
    constexpr float kStep = 1 / (kFadeSeconds * kSampleRate);
    const float wantedLevel = isPaused || isEnding ? 0 : volume;
    const size_t silent = std::min(wait, mix.size());
    wait -= silent;
    for (StereoSample& sample : mix.subspan(silent)) {
        level += std::clamp(wantedLevel - level, -kStep, kStep);
        if (level == 0 && (isPaused || isEnding)) {
            isOver = isOver || isEnding;
            return;
        }

        for (; phase >= 1; phase -= 1) {
            previous = next;
            if (isOver || !ReadNext()) {
                isOver = true;
                return;
            }
        }
        sample.left += level * std::lerp(previous.left, next.left, phase);
        sample.right += level * std::lerp(previous.right, next.right, phase);
        phase += pitch;
    }
}

bool PlayingSound::ReadNext() {
    if (blockPlace == blockSize) {
        blockPlace = 0;
        blockSize = reader->Read(block);
        if (blockSize == 0 && loop) {
            reader->Rewind();
            blockSize = reader->Read(block);
        }
        if (blockSize == 0) {
            return false;
        }
    }
    next = block[blockPlace++];
    return true;
}

} // namespace plum
