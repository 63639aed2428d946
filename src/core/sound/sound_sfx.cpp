/*
 * Plays effects on a growing pool of audio sources, so that they can overlap, loop or start late.
 * The SoundSFX functions look up the clip and pass it to EffectSources, which takes an idle slot
 * or adds one. PlayCap first asks whether a busy slot has the same cap id, and then plays nothing.
 * At a scene change loops are stopped, while other effects ring out.
 */
#include "core/sound/sound_sfx.h"

#include "core/singleton.h"
#include "engine/data/resources.h"
#include "engine/scene/scenes.h"

namespace plum {

namespace {

/// A pool of audio sources for effects. A source is reused once it has finished playing.
class EffectSources : public ComponentSingleton<EffectSources> {
public:
    AudioSource* Play(AudioClip clip, bool loop, float delay, std::string capId) {
        Slot& slot = FreeSlot();
        slot.capId = std::move(capId);
        // A reused slot still has the settings of its last effect, so each one is set again.
        slot.source->clip = clip;
        slot.source->loop = loop;
        slot.source->volume = 1;
        slot.source->mute = muted;

        if (delay > 0) {
            // The source is captured, not the slot, because the vector may move its slots when it
            // grows during the delay.
            slot.waiting = After(delay, [source = slot.source] { source->Play(); });
        } else {
            slot.source->Play();
        }
        return slot.source;
    }

    bool IsCapTaken(const std::string& capId) const {
        // An idle slot keeps its old cap id, so the id counts only while the slot is busy.
        return std::ranges::any_of(slots,
                                   [&](const Slot& slot) { return slot.capId == capId && slot.IsBusy(); });
    }

    void StopAll() {
        for (Slot& slot : slots) {
            // A delayed effect is not playing yet; without this it would still start after the
            // stop.
            slot.waiting.Stop();
            slot.source->Stop();
        }
    }

    void SetMuted(bool on) {
        // Remembered for sources that are added or reused later.
        muted = on;
        for (Slot& slot : slots) {
            slot.source->mute = on;
        }
    }

private:
    struct Slot {
        // A slot that waits for its delay is busy too, or another effect could take its source
        // before it starts.
        bool IsBusy() const { return source->IsPlaying() || waiting.IsRunning(); }

        Ref<AudioSource> source;
        std::string capId;
        RoutineHandle waiting;
    };

    void OnCreate() override {
        ComponentSingleton::OnCreate();
        GameScenes().leaving.Add(this, &EffectSources::StopLoops);
    }

    /// The objects that could stop these loops are destroyed with the scene.
    void StopLoops() {
        for (Slot& slot : slots) {
            if (slot.source->loop) {
                slot.waiting.Stop();
                slot.source->Stop();
            }
        }
    }

    // Three overlapping effects use three slots, and a fourth reuses the first that has finished.
    // The reference holds only until the pool grows again.
    Slot& FreeSlot() {
        const auto free = std::ranges::find_if_not(slots, &Slot::IsBusy);
        return free != slots.end() ? *free : slots.emplace_back(Owner()->AddComponent<AudioSource>());
    }

    std::vector<Slot> slots;
    bool muted = false;
};

AudioClip ClipOf(SFXIndex index) {
    const auto& clips = Asset<SoundTable>().data;
    const auto entry = clips.find(index);
    return entry == clips.end() ? AudioClip() : entry->second;
}

} // namespace

REGISTER_COMPONENT(EffectSources);

namespace SoundSFX {

AudioSource* Play(SFXIndex index, bool loop, float delay) {
    const AudioClip clip = ClipOf(index);
    return clip ? EffectSources::Instance().Play(clip, loop, delay, "") : nullptr;
}

AudioSource* PlayCap(SFXIndex index, std::string cappedId) {
    const AudioClip clip = ClipOf(index);
    if (!clip) {
        return nullptr;
    }
    // By default a clip is capped by its own name; clips given a common id keep each other from
    // playing.
    if (cappedId.empty()) {
        cappedId = clip.Name();
    }

    EffectSources& sources = EffectSources::Instance();
    return sources.IsCapTaken(cappedId) ? nullptr : sources.Play(clip, false, 0, std::move(cappedId));
}

void PlayCapDelay(Component* host, float delay, SFXIndex index, std::string cappedId) {
    // The cap is checked when the delay ends, not now. The timer is the host's, so StopAll does
    // not cancel it.
    host->After(delay, [index, cappedId] { PlayCap(index, cappedId); });
}

void StopAll() {
    EffectSources::Instance().StopAll();
}

void SetMuted(bool muted) {
    EffectSources::Instance().SetMuted(muted);
}

} // namespace SoundSFX

} // namespace plum
