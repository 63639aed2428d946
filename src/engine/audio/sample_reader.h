#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace plum {

inline constexpr int kSampleRate = 44100;

/// What both ears hear at one moment. Full scale is 1.
struct StereoSample {
    float left = 0;
    float right = 0;
};

/// Reads the samples of one clip, from its start to its end.
class SampleReader {
public:
    virtual ~SampleReader() = default;

    /// Fills the front of `samples`, and returns how many it has filled: 0 at the clip's end.
    virtual size_t Read(std::span<StereoSample> samples) = 0;
    virtual void Rewind() = 0;
    /// The memory that this reader does not share with others.
    virtual size_t Bytes() const = 0;
};

/// A clip that was decoded as a whole. An effect has one channel; both ears hear it.
struct DecodedClip {
    static constexpr float kFullScale = 32767;

    std::vector<int16_t> values;
    int channels = 1;
};

std::unique_ptr<SampleReader> ReadDecoded(std::shared_ptr<const DecodedClip> clip);

/// Decodes an Ogg Vorbis file while it plays. Null for any other file, or another rate than `kSampleRate`.
std::unique_ptr<SampleReader> ReadVorbis(std::string file);

} // namespace plum
