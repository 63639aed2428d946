#pragma once

#include "engine/data/fields.h"

#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// A cheap handle to a baked sound or piece of music; may be empty. In data it is written as its name.
class AudioClip {
public:
    AudioClip() = default;
    /// An unknown name is logged as an error and gives an empty clip.
    explicit AudioClip(std::string_view name);

    /// For names that may be missing: returns an empty clip and logs nothing.
    static AudioClip Find(std::string_view name);

    static bool Exists(std::string_view name) { return static_cast<bool>(Find(name)); }

    /// Every name, aliases included, in alphabetical order.
    static std::vector<AudioClip> All();

    explicit operator bool() const { return entry != nullptr; }

    bool operator==(const AudioClip&) const = default;

    const std::string& Name() const;
    /// In seconds.
    float Length() const;
    /// The resource that holds its samples; a clip shares it with its aliases.
    const std::string& File() const;

private:
    struct Entry {
        std::string name;
        std::string file;
        float seconds = 0;
    };

    static const std::vector<Entry>& Catalogue();
    const Entry& EntryOrBlank() const;

    const Entry* entry = nullptr;
};

PLUM_DECLARE_CODEC(AudioClip);

} // namespace plum
