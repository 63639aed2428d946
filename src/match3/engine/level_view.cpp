/*
 * Supplies display routines that end at once, and forwards sounds and music to the current
 * LevelSound by file name.
 */
#include "match3/engine/level_view.h"

#include "engine/base/random.h"

namespace plum {

Routine LevelDisplay::GetMissionItemAnim(GoalFlight) {
    co_return;
}

Routine LevelDisplay::GetMissionItemAnim_Stele(GoalFlight) {
    co_return;
}

Routine LevelDisplay::CO_ADMoveLimitSetting(int, int) {
    co_return;
}

Routine LevelDisplay::Co_BonusTimeEffect(Board*, bool) {
    co_return;
}

void PlayLevelSound(LevelClip clip, float volume) {
    // Only effects are filtered here: PlayLevelMusic passes None on as an empty name.
    if (clip != LevelClip::None) {
        CurrentView<LevelSound>().PlayEffect(FileNameOf(clip), volume);
    }
}

void PlayLevelMusic(LevelClip track) {
    CurrentView<LevelSound>().PlayBGM(FileNameOf(track));
}

void PlayRandomLevelMusic() {
    // Both tracks are equally likely on each call, so one may repeat.
    PlayLevelMusic(LooksRandom().Chance(0.5f) ? LevelClip::Music1 : LevelClip::Music2);
}

void StopLevelMusic() {
    CurrentView<LevelSound>().StopBGM();
}

} // namespace plum
