/*
 * Saves the game when it is paused or quit, and adds up the time played at a pause. OnPause counts
 * the time before it calls SaveAll, so the new totals are in place when the model is saved.
 * Nothing is counted until the model is loaded.
 */
#include "core/analytics/analytics.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/singleton.h"
#include "engine/data/preferences.h"
#include "engine/scene/scenes.h"

namespace plum {

namespace {

bool IsPlayScene(std::string_view scene) {
    return scene == LoadSceneUtility::HomeDesignSceneName || scene == LoadSceneUtility::LevelSceneName();
}

/// Counts the time played, and saves when the game is paused or ends.
class SerializeEventHandler : public ComponentSingleton<SerializeEventHandler> {
    void OnPause(bool paused) override {
        if (paused && Model::Instance().isLoaded) {
            CountSessionTime(PlayerData::Current());
            SaveAll();
        }
    }

    void OnQuit() override { SaveAll(); }

    static void CountSessionTime(PlayerData& player) {
        const DateTime now = DateTimeUtility::GetNow();
        // A start that cannot be parsed is taken as now and adds nothing.
        const DateTime start = DateTime::Parse(player.startSessionTime).value_or(now);
        const auto seconds = static_cast<float>((now - start).TotalSeconds());

        // Moving the start keeps time from being counted twice: a start at 10:00 with pauses at
        // 10:05 and 10:07 adds 300 and then 120 seconds.
        player.startSessionTime = now.ToString();
        player.durationPlay += seconds;
        player.sessionDurationPlay += seconds;
    }

    static void SaveAll() {
        // A returning player reaches the home screen without the scene loader, so both names are checked.
        const bool playing =
            IsPlayScene(LoadSceneUtility::CurrentSceneName()) || IsPlayScene(GameScenes().ActiveName());

        Model& model = Model::Instance();
        // The order matters: the home design is updated only in a play scene with a loaded model,
        // and a false result skips the save.
        if (playing && model.isLoaded && model.UpdatePlayerHomeDesignData()) {
            model.Save();
        }

        PlayerPreferences().Save();
        AppEventTracker::SetUserProperty(Analytics::USER_PROPERTIES_TYPE::unlock_level,
                                         std::to_string(PlayerData::GetLevel()));
    }
};

} // namespace

REGISTER_COMPONENT(SerializeEventHandler);

} // namespace plum
