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

    /// Closes the card once all sounds have faded out: an open one wakes the processor a hundred times a
    /// second, even for silence.
    void Sleep();
    void Wake();

    /// False after the card could not be opened again.
    bool IsHeard() const { return card != 0 || isAsleep; }

private:
    explicit AudioDevice(SoundMix& mix) : mix(mix) {}

    /// False, and logged, when that fails.
    bool OpenCard();

    SoundMix& mix;
    std::uint32_t card = 0;
    bool isAsleep = false;
};

} // namespace plum
