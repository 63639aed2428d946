#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

class Label;

/// What the introductions of the garden events share: their start button turns them into the event's map.
class GardenIntroPopup : public StandardPopup {
protected:
    /// Saves the started event and gives way to its map. Whoever waits for the introduction to close is told
    /// when the map does.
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

    FIELDS_EXTENDING(PopupGardenQuest, PopupBase, des, prize);
    HANDLERS_EXTENDING(PopupBase, ButtonPressStart);
};

/// Its start button first fetches the rivals' level times. It may be closed meanwhile: then no race starts.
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

    FIELDS_EXTENDING(PopupGardenRace, PopupBase, des, loading, buttonPress);
    HANDLERS_EXTENDING(PopupBase, ButtonPressStart);
};

/// The garden events need the internet. Without it this says so, over the popup on top, and gives false.
bool RequireInternetForGarden();

} // namespace plum
