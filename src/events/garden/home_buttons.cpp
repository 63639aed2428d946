#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "engine/graphics/label.h"
#include "events/garden/intro_popups.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

namespace {

/// A garden event's home button. Events start and end only in popups, so it refreshes whenever a popup opens
/// or closes.
class GardenButton : public Component {
public:
    void ButtonPressed() {
        if (RequireInternetForGarden()) {
            AudioManager::Play_SFX(AudioClipId::PopupOpen);
            Open();
        }
    }

    Ref<Countdown> countdown;
    Ref<SceneObject> noti;
    /// The caption while the event waits to be started.
    std::string invitationKey;

    FIELDS(GardenButton, countdown, noti, invitationKey);
    HANDLERS(ButtonPressed);

protected:
    struct Status {
        bool available = false;
        bool started = false;
        bool decided = false;
        /// The map has something new to show.
        bool changed = false;
    };

    virtual Status Read() const = 0;
    virtual float SecondsLeft() const = 0;
    virtual void Open() const = 0;

private:
    void OnStart() override {
        const auto refresh = [this](PopupBase*) { RefreshUI(); };
        PopupSystem::Instance().ShowPopupEvent.Add(this, refresh);
        PopupSystem::Instance().ClosePopupEvent.Add(this, refresh);
        RefreshUI();
    }

    void RefreshUI() {
        const Status status = Read();
        Owner()->SetActive(status.available);
        noti->SetActive(status.changed);

        countdown->Stop();
        if (!status.started) {
            countdown->label->SetKey(invitationKey);
        } else if (status.decided) {
            ShowFinished();
        } else {
            countdown->Start([this] { return SecondsLeft(); }, [this] { ShowFinished(); });
        }
    }

    void ShowFinished() { countdown->label->SetKey("garden_finished"); }
};

class GardenQuestButton : public GardenButton {
    Status Read() const override {
        const PlayerData& player = PlayerData::Current();
        const GardenQuestData& quest = player.gardenQuestData;
        return {.available = GardenQuestUtility::IsAvailable(),
                .started = quest.isStartedQuest,
                .decided = quest.isLoseQuest || player.questCount >= GardenQuestUtility::kLevelsToWin,
                .changed = quest.questCanChange};
    }

    float SecondsLeft() const override { return GardenQuestUtility::GetRemainingTimeInSeconds(); }

    void Open() const override {
        OpenPopup(Read().started ? PopupType::PopupGardenQuestMap : PopupType::PopupGardenQuest);
    }
};

class GardenRaceButton : public GardenButton {
    Status Read() const override {
        const GardenRaceData& race = PlayerData::Current().gardenRaceData;
        return {.available = GardenRaceUtility::IsAvailable(),
                .started = race.isStartedRace,
                .decided = GardenRaceUtility::HasFinished(PlayerData::Current()),
                .changed = race.raceCanChange};
    }

    float SecondsLeft() const override { return GardenRaceUtility::GetRemainingTimeInSeconds(); }

    void Open() const override {
        if (Read().started) {
            Tracker::LogEvent("garden_race_start_race");
            OpenPopup(PopupType::PopupGardenRaceMap);
        } else {
            OpenPopup(PopupType::PopupGardenRace);
        }
    }
};

} // namespace

REGISTER_COMPONENT(GardenQuestButton);
REGISTER_COMPONENT(GardenRaceButton);

} // namespace plum
