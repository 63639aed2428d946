#include "engine/audio/audio_clip.h"

#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

AudioClip::AudioClip(std::string_view name) : AudioClip(Find(name)) {
    if (!entry) {
        LogError("There is no audio clip \"{}\"", name);
    }
}

const std::vector<AudioClip::Entry>& AudioClip::Catalogue() {
    static const std::vector<Entry> catalogue = [] {
        std::vector<Entry> entries;
        const Json& aliases = resources::LoadJson("audio/aliases.json");
        for (const auto& [name, seconds] : resources::LoadJson("audio/clips.json").Members()) {
            const Json* original = aliases.Find(name);
            entries.push_back({name, fmt::format("audio/{}.ogg", original ? original->AsText() : name),
                               static_cast<float>(seconds.AsReal())});
        }
        std::ranges::sort(entries, {}, &Entry::name);
        return entries;
    }();
    return catalogue;
}

AudioClip AudioClip::Find(std::string_view name) {
    const std::vector<Entry>& catalogue = Catalogue();
    const auto found = std::ranges::lower_bound(catalogue, name, std::less<>(), &Entry::name);

    AudioClip clip;
    if (found != catalogue.end() && found->name == name) {
        clip.entry = &*found;
    }
    return clip;
}

std::vector<AudioClip> AudioClip::All() {
    std::vector<AudioClip> clips;
    for (const Entry& each : Catalogue()) {
        clips.emplace_back().entry = &each;
    }
    return clips;
}

const AudioClip::Entry& AudioClip::EntryOrBlank() const {
    static const Entry blank;
    return entry ? *entry : blank;
}

const std::string& AudioClip::Name() const {
    return EntryOrBlank().name;
}

float AudioClip::Length() const {
    return EntryOrBlank().seconds;
}

const std::string& AudioClip::File() const {
    return EntryOrBlank().file;
}

void Codec<AudioClip>::Read(AudioClip& value, const Json& json, ReadContext& context) {
    if (!ExpectKind(json, Json::Kind::Text, context)) {
        return;
    }

    const AudioClip clip = AudioClip::Find(json.AsText());
    if (!clip && !json.AsText().empty()) {
        context.Fail(fmt::format("there is no audio clip \"{}\"", json.AsText()));
        return;
    }
    value = clip;
}

Json Codec<AudioClip>::Write(const AudioClip& value, WriteOptions) {
    return value.Name();
}

} // namespace plum
