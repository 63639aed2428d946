#pragma once

#include "app/areas.h"
#include "app/startup.h"
#include "core/analytics/analytics.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "engine/data/resources.h"
#include "harness/whole_game_test.h"
#include "services/local/local_services.h"

namespace plum {

/// Records what reaches the trackers, one line for each call.
class RecordingTracker : public EventTracker {
public:
    void LogEvent(const std::string& name) override { lines.push_back(name); }

    void LogRecord(const Json& record) override { records.push_back(record); }

    void SetUserProperties(const Analytics::USER_PROPERTIES& property) override {
        lines.push_back(EnumName(property.user_properties) + "=" + property.value);
    }

    void TrackLevelStart(int level) override { lines.push_back(fmt::format("start {}", level)); }

    void TrackLevelWin(int level, DateTime) override { lines.push_back(fmt::format("win {}", level)); }

    void TrackLevelFail(int level, int failCount, DateTime) override {
        lines.push_back(fmt::format("fail {} x{}", level, failCount));
    }

    std::vector<std::string> lines;
    std::vector<Json> records;
};

/// The core on its own: no other area is composed, and the home and level scenes are bare.
class CoreTest : public WholeGameTest {
protected:
    static constexpr auto kHome = LoadSceneUtility::HomeDesignSceneName;
    static constexpr auto kLevel = LoadSceneUtility::Match3SceneName;

    CoreTest() { ComposeCoreAlone(); }

    /// Ends the game and creates a new one, in which nothing has been started yet.
    void Relaunch(Ending ending = Ending::Quit, double secondsLater = 0) {
        NewGame(ending, secondsLater);
        ComposeCoreAlone();
    }

    void OpenStartScene() {
        GameScenes().LoadNow(LoadSceneUtility::StartSceneName);
        Step();
    }

    /// Loads a room of items named "item0", "item1", ... as the home scene would.
    static PlayRoomData::Items LoadRoom(size_t itemCount = Model::kMinRoomItems) {
        PlayRoomData::Items items;
        for (size_t index = 0; index < itemCount; ++index) {
            const DesignItemData item{.variantIndex = -1, .id = fmt::format("item{}", index)};
            items.push_back(std::make_shared<DesignItemData>(item));
        }
        Model::Instance().UpdateCurrentRoomItemData(items);
        return items;
    }

    RecordingTracker* tracker = nullptr;

private:
    void ComposeCoreAlone() {
        ProvideLocalServices();
        ComposeCore();
        tracker =
            static_cast<RecordingTracker*>(&Provide<EventTracker>(std::make_shared<RecordingTracker>()));

        resources::Override("scenes/HomeDesignScene", R"([{"name": "Home"}])");
        resources::Override("scenes/Threematch", R"([{"name": "Level"}])");
        resources::Override("prefabs/core/services", R"({
            "LastingServices": {},
            "children": [
                {"prefab": "core/scene_loader"},
                {"name": "Audio", "AudioManager": {}},
                {"name": "SaveHandler", "SerializeEventHandler": {}},
                {"name": "RemoteConfig", "RemoteConfig": {}}
            ]
        })");
    }
};

} // namespace plum
