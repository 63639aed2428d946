#include "engine/audio/sample_reader.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace plum {

namespace {

class DecodedReader : public SampleReader {
public:
    explicit DecodedReader(std::shared_ptr<const DecodedClip> clip) : clip(std::move(clip)) {}

    size_t Read(std::span<StereoSample> samples) override {
        const size_t channels = clip->channels;
        const size_t count = std::min(samples.size(), (clip->values.size() - place) / channels);
        for (StereoSample& sample : samples.first(count)) {
            sample.left = static_cast<float>(clip->values[place]) / DecodedClip::kFullScale;
            sample.right = static_cast<float>(clip->values[place + channels - 1]) / DecodedClip::kFullScale;
            place += channels;
        }
        return count;
    }

    void Rewind() override { place = 0; }

    size_t Bytes() const override { return 0; }

private:
    std::shared_ptr<const DecodedClip> clip;
    size_t place = 0;
};

class VorbisReader : public SampleReader {
public:
    explicit VorbisReader(std::string bytes) : file(std::move(bytes)) {
        const ov_callbacks callbacks{ReadFile, SeekFile, nullptr, TellFile};
        isOpen = ov_open_callbacks(this, &vorbis, nullptr, 0, callbacks) == 0;
    }

    VorbisReader(const VorbisReader&) = delete;

    ~VorbisReader() override {
        if (isOpen) {
            ov_clear(&vorbis);
        }
    }

    bool IsPlayable() {
        return isOpen && ov_info(&vorbis, -1)->rate == kSampleRate && ov_info(&vorbis, -1)->channels <= 2;
    }

    size_t Read(std::span<StereoSample> samples) override {
        float** channels = nullptr;
        const long count = ov_read_float(&vorbis, &channels, static_cast<int>(samples.size()), nullptr);
        if (count <= 0) {
            return 0;
        }

        const float* left = channels[0];
        const float* right = channels[ov_info(&vorbis, -1)->channels - 1];
        for (long index = 0; index < count; ++index) {
            samples[index] = {left[index], right[index]};
        }
        return count;
    }

    void Rewind() override { ov_pcm_seek(&vorbis, 0); }

    size_t Bytes() const override { return file.capacity(); }

private:
    static size_t ReadFile(void* target, size_t size, size_t count, void* self) {
        auto& reader = *static_cast<VorbisReader*>(self);
        const size_t read = std::min(size * count, reader.file.size() - reader.place) / size;
        std::memcpy(target, reader.file.data() + reader.place, read * size);
        reader.place += read * size;
        return read;
    }

    static int SeekFile(void* self, ogg_int64_t offset, int origin) {
        auto& reader = *static_cast<VorbisReader*>(self);
        const auto size = static_cast<ogg_int64_t>(reader.file.size());
        const auto place = static_cast<ogg_int64_t>(reader.place);
        const ogg_int64_t target = offset + (origin == SEEK_END ? size : origin == SEEK_CUR ? place : 0);
        if (target < 0 || target > size) {
            return -1;
        }
        reader.place = target;
        return 0;
    }

    static long TellFile(void* self) { return static_cast<long>(static_cast<VorbisReader*>(self)->place); }

    std::string file;
    size_t place = 0;
    OggVorbis_File vorbis{};
    bool isOpen = false;
};

} // namespace

std::unique_ptr<SampleReader> ReadDecoded(std::shared_ptr<const DecodedClip> clip) {
    return std::make_unique<DecodedReader>(std::move(clip));
}

std::unique_ptr<SampleReader> ReadVorbis(std::string file) {
    auto reader = std::make_unique<VorbisReader>(std::move(file));
    return reader->IsPlayable() ? std::move(reader) : nullptr;
}

} // namespace plum
