// The script command that records the game's sound.

#include "engine/audio/audio_mixer.h"
#include "engine/audio/sound_mix.h"
#include "engine/base/per_game.h"
#include "engine/game.h"
#include "tools/driver/script.h"

#include <fstream>

namespace plum {

namespace {

/// Takes the mix that would go to the sound card, frame by frame.
class SoundRecorder : public Object {
public:
    SoundRecorder() { Game::Current().frameBegan.Add(this, &SoundRecorder::OnFrame); }

    void Start(const std::string& path) {
        mix = &GameAudio().MixWithoutCard();
        file = std::ofstream(path, std::ios::binary);
        if (!file) {
            throw DriverError("cannot write " + path);
        }
    }

private:
    void OnFrame() {
        const std::vector<StereoSample> samples = mix->RecordFrame();
        file.write(reinterpret_cast<const char*>(samples.data()), samples.size() * sizeof(StereoSample));
    }

    SoundMix* mix = nullptr;
    std::ofstream file;
};

/// `record FILE` writes all sound from now on: raw stereo, 32-bit floating point, 44100 Hz.
void RecordSound(ScriptCall& call) {
    // The mixer must be there first, so that in each frame it chooses what plays before the recorder takes
    // it.
    GameAudio();
    PerGame<SoundRecorder>().Start(std::string(call.rest));
}

} // namespace

REGISTER_SCRIPT_COMMAND("record", RecordSound);

} // namespace plum
