#include "match3/scene/level_sound.h"

#include "core/hooks.h"
#include "core/save/secure_prefs.h"
#include "engine/audio/audio_mixer.h"
#include "engine/audio/audio_source.h"
#include "engine/base/log.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kFadeSeconds = 0.5f;
/// The pause between the end of the old track, the start of the new one, and its fade-in.
constexpr float kFadeGap = 0.01f;

AudioSource* MakeSource(std::string name, SceneObject* parent) {
    return SceneObject::Create(std::move(name), parent)->AddComponent<AudioSource>();
}

} // namespace

void Sound::Play(bool loop, float volume) {
    if (std::exchange(Nowtime, GameClock().Time()) == GameClock().Time()) {
        return;
    }

    auto source = std::ranges::find_if(List_Source, [](const auto& each) { return !each->IsPlaying(); });
    if (source == List_Source.end()) {
        // In English: "Too few sound sources; some effects were not played."
        LogInfo("MaxSound 적습니다. 일부 Effect사운드가 출력되지 않았습니다.");
        if (!loop) {
            return;
        }
        source = List_Source.insert(source, MakeSource("MaxSoundOver", host));
    }

    PlayAudio = *source;
    PlayAudio->Owner()->SetActive(true);
    PlayAudio->clip = Clip;
    PlayAudio->loop = loop;
    PlayAudio->volume = volume;
    PlayAudio->Play();
}

void Sound::BGMStop() {
    if (PlayAudio) {
        PlayAudio->Stop();
        PlayAudio->clip = {};
        PlayAudio = nullptr;
    }
}

void Sound::SetSpeed(float speed) {
    for (AudioSource* source : List_Source) {
        source->pitch = speed;
    }
}

namespace pandrel {

REGISTER_COMPONENT(SoundManager);

void SoundManager::OnCreate() {
    BecomeInstance();
    ConnectView<LevelSound>(&voice);
    isBGM = SecurityPlayerPrefs::GetBool("isBGM", true);
    isEffect = SecurityPlayerPrefs::GetBool("isEffect", true);
    Hooks().musicSwitched.Add(this, [this](bool on) { isBGM = on; });
    Hooks().effectsSwitched.Add(this, [this](bool on) { isEffect = on; });

    for (int index = 0; index < MaxSound; ++index) {
        AudioObjs.emplace_back(MakeSource(fmt::format("AuidoSource{}", index), Owner()));
    }
    SoundUpdate();

    for (const AudioClip& clip : List_Sound) {
        if (clip) {
            Dic_Sound.emplace(clip.Name(), Sound{clip, AudioObjs, nullptr, Owner()});
        }
    }
}

void SoundManager::SoundUpdate() {
    for (AudioSource* source : AudioObjs) {
        if (!source->IsPlaying()) {
            source->Owner()->SetActive(false);
        }
    }
}

void SoundManager::PreLoadAudioData() const {
    for (const AudioClip& clip : List_Sound) {
        GameAudio().Preload(clip);
    }
}

Sound* SoundManager::Find(std::string_view name) {
    const auto entry = Dic_Sound.find(name);
    return entry == Dic_Sound.end() ? nullptr : &entry->second;
}

void SoundManager::PlayEffect(std::string_view name, bool loop, float volume) {
    SoundManager* self = Existing();
    if (Sound* sound = self && self->isEffect ? self->Find(name) : nullptr) {
        sound->Play(loop, volume);
    }
}

void SoundManager::PlayBGM(std::string_view name, bool loop, bool useFade, float volume) {
    SoundManager* self = Existing();
    if (!self || name.empty() || !self->isBGM) {
        return;
    }
    if (self->isBGMPlaying && self->curBGM && self->curBGM->Clip.Name() == name) {
        return;
    }

    Sound* next = self->Find(name);
    if (!next) {
        // In English: "There is no such clip. Check its name!"
        LogError("clip이 없습니다. clip 이름을 확인하세요!");
    }
    if (useFade) {
        self->FadeTo(next, loop, volume);
    } else {
        StopBGM(false);
        self->StartTrack(next, loop, volume);
    }
}

void SoundManager::StopBGM(bool useFade, float fadeTime) {
    SoundManager* self = Existing();
    if (!self) {
        return;
    }

    // A fade that went on would start its track after this stop, or raise the volume of a source that an
    // effect now uses.
    self->fade.Kill();
    self->isFading = self->isBGMPlaying = false;
    if (useFade && self->curBGM && self->curBGM->PlayAudio) {
        self->fade =
            TweenVolume(self->curBGM->PlayAudio, 0, fadeTime).OnComplete([self] { self->StopTrack(); });
    } else {
        self->StopTrack();
    }
}

void SoundManager::StartTrack(Sound* track, bool loop, float volume) {
    if (track) {
        track->Play(loop, volume);
        curBGM = track;
        isBGMPlaying = true;
    }
}

void SoundManager::StopTrack() {
    if (curBGM) {
        std::exchange(curBGM, nullptr)->BGMStop();
    }
    isBGMPlaying = false;
}

void SoundManager::FadeTo(Sound* next, bool loop, float volume) {
    fade.Kill();
    isFading = true;
    fade = Sequence(this).OnComplete([this] { isFading = false; });

    float start = 0;
    if (isBGMPlaying && curBGM && curBGM->PlayAudio) {
        fade.Insert(0, TweenVolume(curBGM->PlayAudio, 0, kFadeSeconds));
        start = kFadeSeconds;
    }
    fade.InsertCallback(start, [this] { StopTrack(); });
    if (!next) {
        return;
    }

    fade.InsertCallback(start + kFadeGap, [this, next, loop] { StartTrack(next, loop, 0); });
    fade.Insert(start + 2 * kFadeGap, TweenValue(this, 0, volume, kFadeSeconds, [next](float now) {
                    if (next->PlayAudio) {
                        next->PlayAudio->volume = now;
                    }
                }));
}

void SoundManager::Voice::PlayEffect(std::string_view name, float volume) {
    SoundManager::PlayEffect(name, false, volume);
}

void SoundManager::Voice::PlayBGM(std::string_view name) {
    SoundManager::PlayBGM(name, true, true);
}

void SoundManager::Voice::StopBGM() {
    SoundManager::StopBGM(false);
}

} // namespace pandrel

} // namespace plum
