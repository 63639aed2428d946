#pragma once

#include <cstdint>
#include <memory>

namespace plum {

class SoundMix;

/// The sound card, which plays a mix.
class AudioDevice {
public:
    /// Null when there is no sound card.
    static std::unique_ptr<AudioDevice> Open(SoundMix& mix);
    ~AudioDevice();

    /// Closes the card once all sounds have faded out: an open one wakes the processor many times a second,
    /// even for silence.
    void Sleep();
    /// Call it each frame. Opens a card that sleeps, and tries every few seconds to replace one that is gone.
    void Wake();

    bool IsOpen() const { return card != 0; }

private:
    explicit AudioDevice(SoundMix& mix) : mix(mix) {}

    void OpenCard();

    SoundMix& mix;
    std::uint32_t card = 0;
    bool isMissing = false;
    double nextAttempt = 0;
};

} // namespace plum
