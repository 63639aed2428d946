#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

class Label;

/// Base of the garden events' introductions. The start button replaces the popup with the event's map.
class GardenIntroPopup : public StandardPopup {
protected:
    /// Saves the started event and opens its map instead of this popup. The close callbacks move to the map.
    void HandOverTo(PopupType mapType);
};

class PopupGardenQuest : public GardenIntroPopup {
public:
    void Close(bool forceDestroying) override;
    void ButtonPressStart();

private:
    void OnStart() override;

    Ref<Label> des;
    Ref<Label> prize;

    FIELDS_EXTENDING(PopupGardenQuest, GardenIntroPopup, des, prize);
    HANDLERS_EXTENDING(GardenIntroPopup, ButtonPressStart);
};

/// Its start button first fetches the rivals' level times. If the popup is closed meanwhile, no race starts.
class PopupGardenRace : public GardenIntroPopup {
public:
    void Show() override;
    void ButtonPressStart();

private:
    void SetWaiting(bool waiting);
    void OnLevelTimes();

    Ref<Label> des;
    Ref<SceneObject> loading;
    Ref<SceneObject> buttonPress;

    FIELDS_EXTENDING(PopupGardenRace, GardenIntroPopup, des, loading, buttonPress);
    HANDLERS_EXTENDING(GardenIntroPopup, ButtonPressStart);
};

/// The garden events need the internet. When offline, this opens a message and returns false.
bool RequireInternetForGarden();

} // namespace plum
